/*
 * Turns values into what the game shows and stores: limited numbers, short amounts, coloured
 * words, lists of counts, icons and packed tables. The number helpers calculate in a wider type
 * and cut down to int at the end. ParseCounts and JoinCounts read and write the same "id-count"
 * text, and MoreOfEach is built from the two. The methods on the player at the end go through
 * Player, which gets the role from the running GameSmall.
 */
#include "Game/Common/GameUtil.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
std::string Piece(const std::string& text, int i) { return i < 0 ? "" : C::Fields(text, ';').Text(i); }
}  // namespace

namespace GameUtil {
// TableColor limits its index to 0 to 4 to match these five. The float divisor matters: 165 / 255
// in whole numbers would be 0.
const std::array<Color, 5> TableColors{Color{1, 1, 0}, Color{0, 1, 1}, Color{0, 1, 0}, Color{1, 0, 0},
                                       Color{1, 165 / 255.0f, 0}};
// ColorText limits the grade to 0 to 6, so its limit must change along with this table.
const std::array<Color, 7> GradeColors{Color{1, 1, 1},
                                       Color{1, 1, 1},
                                       Color{4 / 255.0f, 1, 89 / 255.0f},
                                       Color{4 / 255.0f, 141 / 255.0f, 1},
                                       Color{1, 4 / 255.0f, 217 / 255.0f},
                                       Color{249 / 255.0f, 187 / 255.0f, 24 / 255.0f},
                                       Color{1, 0, 0}};

// The cast gives null when no game is active or the active one is not a GameSmall, and Player
// passes that on.
Found<GameSmall> CurGame() { return dynamic_cast<GameSmall*>(GameBase::active.Get()); }
Found<Role> Player() {
  auto game = CurGame();
  return game ? game->player.Get() : nullptr;
}

int CapToInt(int64_t value, bool jitter) {
  if (value < kMaxInt) return ClampToInt(value);
  // Values from kMaxInt up end here. Without jitter each of them becomes kMaxInt - 100000000.
  return kMaxInt - (jitter ? Common::Rand(100000000, 50000000) : 100000000);
}

// Works in thousandths: 1.2346 becomes 1234.6, is rounded to 1235 and gives 1.235.
float Round3(float value) { return static_cast<float>(Truncate(RoundEven(value * 1000))) / 1000; }

int AddClamp(int a, int b) {
  // Summed in 64 bits, since 2000000000 + 2000000000 is more than an int holds. As b is positive
  // here, only the upper end needs a limit.
  return b < 1 ? a : static_cast<int>(std::min<int64_t>(static_cast<int64_t>(a) + b, MaxValue));
}
int SubClamp(int a, int b) {
  return b < 1 ? a : static_cast<int>(std::max<int64_t>(static_cast<int64_t>(a) - b, MinValue));
}
int AtLeastOne(int64_t value) { return ClampToInt(std::max<int64_t>(value, 1)); }
int MulClamp(const std::vector<float>& factors) {
  // No factors give 0, not the 1 of an empty product.
  double product = factors.empty() ? 0 : 1;
  for (float factor : factors) product *= factor;
  // The limit comes before the conversion, because turning a double that is out of range into an
  // int is undefined.
  return Truncate(std::clamp(product, static_cast<double>(MinValue), static_cast<double>(kMaxInt)));
}

const std::vector<float>& EquipQualityFactors() {
  // Made at the first call and never destroyed, so it can still be used while other statics are
  // torn down.
  static auto& factors =
      *new C::FromTable<std::vector<float>>("global", [] { return C::Numbers(C::Global(Constant::GearShareByGrade)); });
  return factors.Get();
}

std::string BigNumText(int64_t value, int decimals, bool plus) {
  std::string sign = value < 0 ? "-" : plus ? "+" : "";
  // Converted before abs, as the lowest int64_t has no positive counterpart.
  double size = std::abs(static_cast<double>(value));
  if (size < 10000) return sign + std::to_string(static_cast<int>(size));
  // English counts in thousands, millions and billions, Chinese in ten thousands. There are no "1000.0K".
  if (Common::CurrentLanguage() == Language::English) {
    // The limit lies just below the unit because of rounding: 999960 would be "1000.0K", but is
    // above 999950 and becomes "1.0M".
    for (auto [unit, letter] : {std::pair{1e9, "B"}, {1e6, "M"}})
      if (size >= unit * 0.99995) return sign + FixedText(size / unit, decimals) + letter;
    return sign + FixedText(size / 1000, decimals) + "K";
  }
  // From a hundred million on the larger unit is used, so 250000000 is written as 2.5 of it.
  return size > 99999999 ? sign + FixedText(size / 1e8, decimals) + C::Text(3505)
                         : sign + FixedText(size / 1e4, decimals) + C::Text(3504);
}

std::string QualityName(int quality, bool colored) {
  // The names must stand one after another in the texts from 3924 on. Only the colour is limited
  // to a known quality, not this number.
  std::string name = C::Text(3924 + quality);
  return colored ? QualityColor(quality, name) : name;
}

std::string QualityColor(int quality, const std::string& text) {
  // An empty text gives the bare name of the colour, for callers that write the tag themselves.
  std::string name = QualityColorNames[std::clamp(quality, 0, 4)];
  return text.empty() ? name : "<color=" + name + ">" + text + "</color>";
}

std::string ColorText(int grade, const std::string& text) {
  std::string code = Common::ColorToHex(GradeColors[std::clamp(grade, 0, 6)]) + "FF";
  return text.empty() ? code : "<color=#" + code + ">" + text + "</color>";
}

Color TableColor(int index) { return TableColors[std::clamp(index, 0, 4)]; }
std::string StarText(int n) { return C::Text(3630 + n); }
std::string GradeChar(int i) { return std::string(CutChars(C::Text(4255), i, 1)); }
std::string NamePart(int i) { return Piece(C::Text(4237), i); }

// Where names are written into texts, these would be read as a tag, a list or a script.
bool IsPlainName(const std::string& name) { return name.find_first_of(";$<>\r\n") == name.npos; }

std::string CleanName(const std::string& name) {
  // A name of digits alone is refused as well, since it would look like an id.
  return !IsPlainName(name) || !C::IsValidName(name) || Common::IsDigits(name) ? C::Text(3336) : name;
}

std::string JoinCounts(const std::vector<Ref<ThingGetEntry>>& entries, char separator) {
  std::vector<std::string> parts;
  for (auto& entry : entries)
    if (entry->Count() > 0) parts.push_back(entry->id + separator + std::to_string(entry->Count()));
  return Join(";", parts);
}

std::string JoinCounts(const OrderedMap<int>& counts, char separator) {
  std::vector<std::string> parts;
  for (auto [id, count] : counts.Each())
    if (count > 0) parts.push_back(id.Str() + separator + std::to_string(count));
  return Join(";", parts);
}

OrderedMap<int> ParseCounts(const std::string& text, char separator) {
  OrderedMap<int> counts;
  for (auto& entry : C::Entries(text, separator)) {
    const std::string id = entry.Text(0);
    // Added in 64 bits and then limited, so "3001-2;3001-3" gives 5 and huge counts can't
    // overflow. A count of 0 makes no entry.
    if (int count = entry.Int(1, 1)) counts[id] = ClampToInt(static_cast<int64_t>(counts.Get(id)) + count);
  }
  return counts;
}

std::string MoreOfEach(const std::string& a, const std::string& b) {
  auto all = ParseCounts(a, '-');
  const auto other = ParseCounts(b, '-');
  // The larger count wins, they aren't added: "3001-2;2005-1" and "3001-5;3002-1" give 3001 five
  // times and the other two once.
  for (auto [id, count] : other.Each()) all[id] = std::max(all[id], count);
  return JoinCounts(all, '-');
}

Ref<Sprite> GetSprite(const std::string& name, const std::string& atlas, const std::string& folder) {
  auto* textures = TextureSystem::instance.Get();
  return textures ? textures->getSprite(folder + "/" + atlas + "/" + name) : nullptr;
}

Ref<Sprite> HeadIcon(const std::string& name) {
  int n = ModUtil::IdNumber(name);
  // The number decides the atlas: up to 999 role, then a thousand each for skill and equip, and
  // item from 3000. So "3001" is looked up as "Icon/item/3001".
  return GetSprite(name, n < 1000 ? "role" : n < 2000 ? "skill" : n < 3000 ? "equip" : "item", "Icon");
}

Ref<Sprite> NamedIcon(const std::string& icon, std::string_view name) {
  return TextureSystem::WithName(HeadIcon(icon), name);
}

namespace {
// Mods can name tables, and no name may lead out of their folder.
bool IsTableName(std::string_view name) {
  // Neither dot nor slash passes, so no path can be built from a name. The unsigned char is needed
  // because isalnum is undefined for negative values.
  return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char c) {
    return c < 128 && (std::isalnum(c) || c == '_' || c == '-');
  });
}
}  // namespace

void LoadTable(const std::string& name, GameCallback callback) {
  if (IsTableName(name)) {
    App::Instance()->StartRoutine(App::Config()->LoadJson("en_" + name, std::move(callback)));
    return;
  }
  Log::Error("no name of a table: {0}", {name});
  // The callback is called for a refused name too, with an empty value, so that whoever waits for
  // the table can go on.
  callback({Value()});
}

void EncodeTable(const std::string& name, const std::string& json) {
  auto config = App::Config();
  std::string file = name.starts_with("en_") ? name : "en_" + name;
  // Takes the name with or without prefix and ending: "role" and "en_role.json" both become
  // "en_role". This has to come before IsTableName, which refuses the dot.
  if (file.ends_with(".json")) file.resize(file.size() - 5);
  if (!App::Instance()->testVersion || !IsTableName(file)) return;
  std::string path = FileUtility::StreamDir() + config->configPath + file + ".json";

  auto crypt = CryptoUtility::CreateCrypt(config->encodeAlg, config->enPwd);
  std::string bytes = crypt->Encrypt(json);
  // The packed bytes are unpacked again and compared before anything is written, so a table that
  // doesn't come back the same never replaces the old one.
  if (crypt->Decrypt(bytes) != json) return Log::Error("encode check failed:{0}", {path});
  // The good file stays until the new one is whole.
  FileUtility::WriteBytes(path + ".new", bytes);
  FileUtility::MoveFile(path + ".new", path);
  Log::Info("encode ok:{0}", {path});
}
}  // namespace GameUtil

// The player

Ref<JsonObject> GameUtil::PlayerSummary() {
  auto player = Player();
  if (!player) return Make<JsonObject>();
  return Make<JsonObject>({{"money", player->Money()}, {"level", player->Lv()}, {"power", player->Power()}});
}

float GameUtil::PlayGainFactor() { return static_cast<float>(Common::Rand(2, C::GlobalInt(Constant::CopiesWon) - 1)); }

float GameUtil::TitlePower(int power, bool withFactor) {
  Title* title = AchieveSystem::active->GetTitlePower(power);
  return !title ? 1 : withFactor ? title->Mp() * title->Rela() : title->Mp();
}

int GameUtil::TitleLayer(int power) {
  Title* title = AchieveSystem::active->GetTitlePower(power);
  // Layer 0 means that there is no title for this power.
  return title ? title->Layer() : 0;
}

// Made skills

void GameUtil::DeleteSkill(Skill* skill, GameCallback callback) {
  std::string id = skill->tid, name = skill->DisplayName();
  // An id without data ends this silently: no question, and the callback isn't called.
  if (!ThingSystem::active->HasData(id)) return;
  int refund = C::GlobalInt(Constant::DeletedSkillInklings);
  auto remove = [=] {
    UITip::ShowTip(C::Format(4245, {name}));
    SkillSystem::active->RemoveSkill(id);
    Role& player = *Player();
    player.SetPot(Common::SaturatingAdd(player.Pot(), refund));
    callback();
  };
  UIDialog::Ask(C::Format(4244, {name, refund}), {nullptr, remove});
}
