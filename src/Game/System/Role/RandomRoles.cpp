/*
 * Makes new people out of existing ones and keeps their number in step with the player's power.
 * BuildNamePools has to run first, as the random names and icons are drawn from its pools.
 * RandomRoleConfig then picks a model, copies its row under a free id, scales the values to the
 * wanted power and replaces what was personal; RandomChild starts from such a row and clears far
 * more. The rows live in randomRows, while byPower is a sorted list built from them elsewhere, so
 * it is cleared whenever a row is added or its power may have changed. CheckPlayerPower adds a
 * batch when the player becomes too strong and removes some whom the player has no tie to.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kIds = 9000;                // 99000 down to 90001; below that they are no ids of roles
constexpr int kBatch = 10;                // people made when the player has outgrown the country
constexpr int64_t kFirstBound = 1000000;  // the configured people reach so far
// With 51 people who may go, 20 are removed and 31 stay; with 50 nobody goes.
constexpr int kManyUnknown = 50, kForgottenAtOnce = 20;

// The other Chinese family names are one character long.
constexpr std::string_view kLongSurnames[]{"尉迟", "诸葛", "欧阳", "司马", "上官", "慕容", "夏侯", "东方", "皇甫",
                                           "公孙", "令狐", "长孙", "宇文", "司徒", "南宫", "端木", "独孤", "轩辕",
                                           "百里", "呼延", "申屠", "钟离", "司空", "太史", "闻人", "赫连", "澹台",
                                           "濮阳", "淳于", "西门", "东郭", "拓跋", "万俟", "鲜于", "闾丘", "第五"};

// The first byte decides: in UTF-8 a Chinese character begins at 0x80 or above. An empty name
// doesn't count as Latin.
bool IsLatin(const std::string& name) { return !name.empty() && static_cast<uint8_t>(name[0]) < 0x80; }

// The family name and the rest. An English one ends at the blank.
std::pair<std::string, std::string> PartName(const std::string& name, const std::string& family = "") {
  // The order of the tests matters. A blank decides first, then the family name that the row
  // itself gives, which also covers long ones missing from the list, and then the list.
  if (size_t blank = name.find(' '); blank != std::string::npos) return {name.substr(0, blank), name.substr(blank + 1)};
  if (!family.empty() && name.starts_with(family)) return {family, name.substr(family.size())};
  for (std::string_view surname : kLongSurnames)
    if (name.starts_with(surname) && name.size() > surname.size())
      return {std::string(surname), name.substr(surname.size())};
  // What is left has a family name of one character, or is a Latin word without a blank, which is
  // all family name and leaves the given name empty. "欧阳" alone also ends here, since a listed
  // surname needs something after it, and is parted into "欧" and "阳".
  std::string first(IsLatin(name) ? name : CutChars(name, 0, 1));
  return {first, name.substr(first.size())};
}

std::string FirstName(const Ref<JsonObject>& row) {
  std::string text = row->Text("first_name");
  // The column holds either a text id or the family name itself. An id is always looked up in
  // simplified Chinese, whatever language is being played.
  return Common::HasTextId(text) ? Common::GetText(text, Language::ChineseSimplified, false) : text;
}

// A coat grows with whoever wears it, and less with somebody weaker.
std::string GrownLess(const std::string& things, double ratio) {
  std::vector<std::string> entries = Split(things, ";");
  for (std::string& entry : entries) {
    std::vector<std::string> parts = Split(entry, "-");  // "+2005-1-3": of level 3
    // Other things, and entries without a level, stay as they are.
    if (parts.size() < 3 || !parts[0].starts_with('+')) continue;
    if (Thing::GetTypeOfId(parts[0].substr(1)) != ThingType::Equipment) continue;
    // The level is cut, not rounded: "+2005-1-3" at a ratio of 0.5 becomes "+2005-1-1".
    parts[2] = std::to_string(Truncate(Value(parts[2]).ToFloat() * ratio));
    entry = Join("-", parts);
  }
  return Join(";", entries);
}

std::string RandomPlace() { return PlaceSystem::active ? Common::OneOf(PlaceSystem::active->PlaceIds()) : ""; }
}  // namespace

// Names and faces.

void RoleSystem::BuildNamePools() {
  surnames.clear();
  givenNames.clear();
  icons.clear();
  std::unordered_set<std::string> known;
  // The kind in front of the key keeps the pools apart, so that one word can be both a family name
  // and a given name. Duplicates are judged by the Chinese part alone.
  auto add = [&](std::vector<NamePart>& pool, const char* kind, NamePart part) {
    if (!part.chinese.empty() && known.insert(kind + part.chinese).second) pool.push_back(std::move(part));
  };
  auto table = C::Table("role");
  if (!table) return;
  for (auto [id, value] : table->Each()) {
    auto row = value.To<JsonObject>();
    if (!row || !ConfigRowUtil::LivesSomewhere(row)) continue;
    auto [surname, given] = PartName(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, row), FirstName(row));
    auto [surname2, given2] = PartName(ConfigRowUtil::GetNameIn(Language::English, row), FirstName(row));
    add(surnames, "1", {surname, surname2});
    add(givenNames, "2", {given, given2});
    // Icons aren't checked for duplicates, so one that many people share is also drawn more often.
    icons.push_back(row->Int("icon"));
  }
}

void RoleSystem::SetRandomName(const Ref<JsonObject>& row) {
  // Both languages of a part are drawn together, so the Chinese and the English name belong to the
  // same person.
  const NamePart family = Common::OneOf(surnames), given = Common::OneOf(givenNames);
  // The family name is kept by itself, so that PartName can later split the full name at the right
  // place.
  row->Set("first_name", family.chinese);
  ConfigRowUtil::SetName(row, family.chinese + given.chinese, family.english + " " + given.english);
}

std::string RoleSystem::RandomName() {
  // This row just carries the name; it gets no id and doesn't enter randomRows.
  auto row = Make<JsonObject>();
  SetRandomName(row);
  return ConfigRowUtil::GetName(row);
}

// What was typed stands in one language. Where the country has that family name, the other one is known too.
RoleSystem::NamePart RoleSystem::FamilyNameOf(Role* who) {
  auto row = who->ConfigRow();
  auto family = [&](const std::string& name) { return PartName(name, FirstName(row)).first; };
  if (who->customName.empty())
    return {family(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, row)),
            family(ConfigRowUtil::GetNameIn(Language::English, row))};
  const std::string typed = family(who->customName);
  auto known = std::ranges::find_if(surnames, [&](auto& s) { return s.chinese == typed || s.english == typed; });
  // An unknown name is given back twice, and SetFamilyName takes the equal halves as a sign that
  // one language is missing.
  return known == surnames.end() ? NamePart{typed, typed} : *known;
}

void RoleSystem::SetFamilyName(const Ref<JsonObject>& row, Role* parent) {
  auto given = [&](int language) { return PartName(ConfigRowUtil::GetNameIn(language, row), FirstName(row)).second; };
  const NamePart family = FamilyNameOf(parent);
  std::string chinese = family.chinese + given(Language::ChineseSimplified),
              english = family.english + " " + given(Language::English);
  // Then the whole name is used for both. With "Miller" as family and "明" or "Ming" as given name,
  // "Miller明" would mix the scripts, so both become "Miller Ming". A Chinese family name replaces
  // the English one in the same way.
  if (family.chinese == family.english) {  // known in one language only
    if (IsLatin(chinese))
      chinese = english;
    else
      english = chinese;
  }
  // This has to wait until both given names were taken, as they are split off with the old family
  // name in this column.
  row->Set("first_name", family.chinese);
  ConfigRowUtil::SetName(row, chinese, english);
}

std::string RoleSystem::RandomIcon(int sex) {
  std::vector<int> fitting;
  for (int icon : icons)
    if (sex == RoleSex::Male ? icon < 100 : icon > 100) fitting.push_back(icon);
  // Icons below 100 are male and those above it female; 100 itself fits nobody. If none fits the
  // result is empty, and RandomRoleConfig leaves the model's icon in place.
  return fitting.empty() ? "" : std::to_string(Common::OneOf(fitting));
}

// Rows of their own.

int RoleSystem::NewRandomRoleId() {
  // After thousands of people the ids of those who are long gone come round again.
  for (int tries = 0; tries < kIds; ++tries) {
    // The counter runs on and the remainder brings it back: with a start of 99000, 0 gives 99000,
    // 8999 gives 90001 and 9000 gives 99000 again.
    int id = randomRoleStartId - randomRoleId++ % kIds;
    std::string text = std::to_string(id);
    // An id is in use as long as it has a row or a role.
    if (randomRows.Has(text) || roles.Has(text)) continue;
    // What is still kept under this id belongs to its former bearer.
    frames.Remove(text);
    return id;
  }
  throw std::runtime_error("the country is full");
}

void RoleSystem::AddRandomRow(const Ref<JsonObject>& row) {
  // The id must be set by now, since it is the key.
  randomRows[row->Text("id")] = row;
  byPower.clear();
}

Ref<JsonObject> RoleSystem::CopyRoleData(const Ref<JsonObject>& row) {
  // The model's row is shared by all who read it, so changes go to a copy.
  auto copy = row->Copy();
  copy->Set("id", NewRandomRoleId());
  AddRandomRow(copy);
  return copy;
}

Found<Role> RoleSystem::CopyRole(const Ref<JsonObject>& row, GameCallback change) {
  auto copy = CopyRoleData(row);
  // The change comes before GetRole, so that the role is made from the finished row. It may also
  // touch the power, which is why the sorted list is cleared once more.
  if (change) change({copy});
  byPower.clear();
  return GetRole(copy->Text("id"));
}

Found<Role> RoleSystem::RandomRole(Role* like, float factor) {
  auto row = RandomRoleConfig(like, factor);
  return row ? GetRole(row->Text("id")) : nullptr;
}

Ref<JsonObject> RoleSystem::RandomRoleConfig(Role* like, float factor) {
  // No place is given, because that of the model is taken.
  return RandomRoleConfig(TruncateLong(static_cast<float>(like->Power()) * factor), "", like);
}

Ref<JsonObject> RoleSystem::FindModel(int power, const std::string& placeId) {
  auto near = [&](const Ref<JsonObject>& row) {
    // The distance is measured by the wanted power: for 10000, rows from 7000 to 13000 are near.
    return std::abs(static_cast<float>(row->Long("power") - power)) <= static_cast<float>(power) * 0.3f;
  };
  auto find = [&](auto accepts) {
    return FindRoles(
        [&](auto& row) { return ConfigRowUtil::LivesSomewhere(row) && ConfigRowUtil::IsAdult(row) && accepts(row); });
  };
  // Below this bound there are people of similar strength to copy. Above it, or when none is
  // found, the people of the place serve as models, however far their power is from the wanted
  // one.
  if (power < monsterMaxPower) {
    auto rows = find([&](auto& row) { return near(row) || (power < 2000 && row->Int("power") < 5000); });
    if (!rows.empty()) return Common::OneOf(rows);
  }
  auto rows = GetPlaceRoles(placeId, false);
  std::erase_if(rows, [](auto& row) { return !ConfigRowUtil::IsAdult(row); });
  if (rows.empty())
    rows = find([&](auto& row) {
      const int has = row->Int("power");
      return near(row) || (power < 2000 && has < 5000) || (power > 100000 && has > 800000);
    });
  if (rows.empty()) rows = find([](auto&) { return true; });
  // GetPlaceRoles puts the strongest first, so of a place's people the three strongest remain to
  // draw from.
  if (rows.size() > 3) rows.resize(3);
  return Common::OneOf(rows);
}

// The same skills and gear turn out differently on everybody. So it is made once without values of its own, and those
// then fill in what is missing.
void RoleSystem::Scale(const Ref<JsonObject>& row, Role* model, double ratio) {
  std::vector<::Name> keys(BaseBattleObject::BaseKeys.begin(), BaseBattleObject::BaseKeys.end());
  keys.push_back("fpmax");
  // With these values at 0, the frame made below shows what skills and gear give by themselves.
  for (const ::Name& key : keys) row->Set(key, 0);
  // Gear is made weaker before it is measured, and isn't raised for somebody stronger.
  if (ratio < 1) row->Set("thing", GrownLess(row->Text("thing"), ratio));
  const std::string id = row->Text("id");
  Ref<Role> bare = GetRoleFrame(id);
  // If the model has 200 of something, a ratio of 0.5 asks for 100; when skills and gear already
  // give 30, the row gets the remaining 70.
  for (const ::Name& key : keys)
    row->Set(key, GameUtil::CapToInt(TruncateLong(ratio * model->GetInt(key)) - bare->GetInt(key), true));
  // The frame was made while the values were 0, so it must not be used for the finished person.
  frames.Remove(id);
}

Ref<JsonObject> RoleSystem::RandomRoleConfig(int64_t wanted, const std::string& placeId, Role* like) {
  const int power = GameUtil::CapToInt(wanted, true);
  std::string place = like ? like->ConfigRow()->Text("place") : placeId;
  // People without a fixed place, and a call that names none, get one at random.
  if (!C::IsSet(place) || (like && ConfigRowUtil::IsPlaceless(like->ConfigRow()))) place = RandomPlace();
  auto model = like ? like->ConfigRow() : FindModel(power, place);
  if (!model) return nullptr;
  // The reference keeps the role alive while its values are read in Scale.
  Ref<Role> role = like ? like : GetRole(model->Text("id")).Get();

  auto row = CopyRoleData(model);
  SetRandomName(row);
  row->Set("place", place);
  row->Set("power", power);
  // The power is measured on the role, with all that it has, not taken from the row. For 5000
  // wanted and 20000 measured the ratio is 0.25; a role without power is copied at 1, which avoids
  // a division by zero.
  const int has = role->Power();
  Scale(row, role.Get(), has > 0 ? static_cast<double>(power) / has : 1);

  if (Role::KindOfRow(row) == RoleKind::Role && !ConfigRowUtil::IsAdult(row)) row->Set("age", Common::Rand(20, 18));
  // The sex is drawn before the icon, which has to match it.
  const int sex = Common::Rand(2);
  row->Set("sex", sex);
  if (auto icon = RandomIcon(sex); !icon.empty()) row->Set("icon", icon);
  const int modelPower = model->Int("power");
  // Wealth keeps its relation to power: a model with power 1000 and money 500 gives 0.5, so
  // somebody with 300 gets 150. The test below is written so that NaN also falls back to 0.1.
  float rate = modelPower < 1 ? 0 : model->Float("money") / static_cast<float>(modelPower);
  if (!(rate > 0)) rate = 0.1f;
  row->Set("money", GameUtil::CapToInt(TruncateLong(rate * static_cast<float>(power)), true));
  // Half of them turn out bad: a power of 5000 gives 50 or -50.
  row->Set("good", Common::Rand(2) == 1 ? power / -100 : power / 100);

  // What is said of the model is not true of somebody else, nor does he speak of his own affairs.
  row->Remove("note");
  row->Set("desc", "");
  for (auto* column : {"talk", "wish", "spouse", "kin"}) row->Set(std::string_view(column), "");
  // Picking a model and making the frame may have filled the list again since the row was added,
  // before its power was final.
  byPower.clear();
  return row;
}

// It takes nothing over from its model but where it lives: a child is no fighter.
Ref<JsonObject> RoleSystem::RandomChild(Role* parent) {
  constexpr int power = 10;
  auto game = GameUtil::CurGame();
  // The place is that of the parent, or where the player is if the parent belongs to none. With
  // neither, RandomRoleConfig draws one.
  auto row = RandomRoleConfig(power, parent->ClassId().empty() && game ? game->PlaceId() : parent->ClassId());
  if (!row) return nullptr;
  for (auto& column : Role::BabyClearedKeys) row->Set(column, "");
  for (auto* column : {"level", "star", "exp", "marry"}) row->Set(std::string_view(column), 0);
  const float divisor = C::GlobalFloat(Constant::NewbornDivisor);
  // A divisor of 0 in the configuration gives children without strength instead of an infinite
  // value.
  const float value = divisor != 0 ? C::GlobalFloat(Constant::NewbornProperty) / divisor : 0;
  for (const ::Name& key : BaseBattleObject::BaseKeys) row->Set(key, value);
  row->Set("iq", 0);
  row->Set("fpmax", power);
  row->Set("rank", Common::Rand(5, 100));
  // The round of birth also marks the row as somebody's child: HomeName shows no home for it.
  if (auto game = GameUtil::CurGame()) row->Set("born", game->round);
  // SetFamilyName keeps the given name that was just drawn, so the order matters. A child named
  // exactly like its parent is drawn again, but only if there is another given name, as the loop
  // could otherwise run forever.
  do {
    SetRandomName(row);
    SetFamilyName(row, parent);
  } while (ConfigRowUtil::GetName(row) == parent->DisplayName() && givenNames.size() > 1);
  return row;
}

// Keeping the country peopled.

void RoleSystem::CheckPlayerPower() {
  // -1 stands for a bound that was not set yet.
  if (monsterMaxPower == -1) monsterMaxPower = kFirstBound;
  const int64_t power = player()->Power();
  if (monsterMaxPower >= power || !PlaceSystem::active || PlaceSystem::active->PlaceIds().empty()) return;

  const Ids places = PlaceSystem::active->PlaceIds();
  const auto order = Common::DrawIndices(static_cast<int>(places.size()));
  // With a bound of 1000000 and a player of 2000000, the new bound is 3000000 and the step 200000,
  // so the ten get 1200000, 1400000 and so on up to 3000000.
  const int64_t bound = TruncateLong(static_cast<double>(power) * 1.5), step = (bound - monsterMaxPower) / kBatch;
  // The places are shuffled and come round again when there are fewer than ten.
  for (int i = 0; i < kBatch; ++i) RandomRoleConfig(monsterMaxPower + (i + 1) * step, places[order[i % order.size()]]);
  // The bound may rise only now: the loop counts from the old one, and FindModel compares with it
  // to take models from the place.
  monsterMaxPower = bound;

  // The ids are collected first, as removing somebody would change the map while it is walked
  // through.
  Ids unknown;
  for (auto [id, row] : randomRows.Each())
    if (CanRemoveRole(row)) unknown.push_back(id.Str());
  if (unknown.size() <= kManyUnknown) return;
  unknown.resize(kForgottenAtOnce);
  for (auto& id : unknown) RemoveRole(id);
}

bool RoleSystem::CanRemoveRole(const Ref<JsonObject>& row, const std::string& tid) {
  // A given tid takes the place of the id in the row.
  const std::string id = tid.empty() ? row->Text("id") : tid, place = row->Text("place");
  if (place == "-4" || place == "0") return false;  // a monster of a dungeon; what a place owns hangs on its own role
  if (GameEventSystem::active && GameEventSystem::active->GetVarString("7013") == id) return false;
  // Whoever belongs to the player's place, is close to the player or has a fight arranged with the
  // player must stay.
  return !IsInPlayerPlace(id) && !IsPlayerClose(id) && !player()->FindFightAppoint(id, FightAppoint::AnyRound);
}

bool RoleSystem::IsInPlayerPlace(const std::string& roleId) {
  auto player = active->player();
  if (!PlaceSystem::IsPlaceNew(player->ClassId())) return false;
  auto place = player->ClassPlace();
  // The role that stands for the place itself counts like a member.
  return place && (place->HasMember(roleId) || place->PlaceRoleId() == roleId);
}

bool RoleSystem::IsPlayerClose(const std::string& roleId) {
  auto player = active->player();
  if (player->InTeam(roleId)) return true;
  return RelationSystem::active &&
         RelationText::HasCloseRelation(RelationSystem::active->GetSpecialRelation(player->tid, roleId));
}
