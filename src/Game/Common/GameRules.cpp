/*
 * Plays out rules that reach into several systems at once: a cure bought for money, the loss of a
 * made skill, fights between stored players, finding who has a thing, and paying to seek somebody.
 * A search runs from SeekRole through AskSeekName and BringNamed to BringRole, and SeekBlockText
 * is asked at both ends of it. A stored fight makes temporary roles out of records and takes them
 * away again when it is over or can't start. Questions here only prepare an act; the callback of
 * the answer carries it out. Curing, seeking and fights need a running game.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "GameFramework/Small/GameSmall.h"

using namespace GameUtil;

// The player

Ref<JsonObject> GameUtil::PlayerSummary() {
  auto player = Player();
  // Before there is a player the object is empty rather than null, so its keys may be missing.
  if (!player) return Make<JsonObject>();
  return Make<JsonObject>({{"money", player->Money()}, {"level", player->Lv()}, {"power", player->Power()}});
}

float GameUtil::PlayGainFactor() { return static_cast<float>(Common::Rand(2, C::GlobalInt(Constant::CopiesWon) - 1)); }

float GameUtil::TitlePower(int power, bool withFactor) {
  Title* title = AchieveSystem::active->GetTitlePower(power);
  // Without a title the factor is 1, which leaves a product as it was. Rela only comes in with
  // withFactor.
  return !title ? 1 : withFactor ? title->Mp() * title->Rela() : title->Mp();
}

int GameUtil::TitleLayer(int power) {
  Title* title = AchieveSystem::active->GetTitlePower(power);
  return title ? title->Layer() : 0;
}

// Curing

namespace {
// Medicines against a lack, the strongest first. Only the weakest may give more than is missing.
void AddCure(Role::Gifts& plan, int lack, int weakest, int kinds) {
  // Ids count down, so weakest 3001 with 8 kinds begins at 3008. If two medicines had the steps
  // 1000 and 100, a lack of 1250 would take one of the first, then two of the second for 200 of
  // the 250 left, and a third for the last 50.
  for (int id = weakest + kinds - 1; id >= weakest && lack > 0; --id) {
    auto row = Thing::GetConfigData(std::to_string(id));
    int step = row ? row->Int("param2") : 0;
    // A missing row leaves step at 0, which must not reach the division below. A medicine that
    // gives more than the lack is passed over.
    if (step < 1 || lack < step) continue;
    int count = lack / step;
    lack %= step;
    if (id == weakest && lack > 0) ++count;
    plan.push_back(Make<ThingGetEntry>(std::to_string(id), count));
  }
}

int64_t PriceOf(ThingGetEntry& entry) {
  // The count is widened before the multiplication, so a large plan can't overflow an int.
  return static_cast<int64_t>(entry.Count()) * Thing::GetPrice(Thing::GetConfigData(entry.id));
}

void Cure(Role& player, const Role::Gifts& plan) {
  OnOnePage("a cure", [&] {
    for (auto& entry : plan) {
      // The stock from before marks where using must stop. With 2 at hand and 3 bought there are
      // 5, and three uses lead back to 2. If the new ones were used up on arrival, the count is
      // still 2 and the loop doesn't run.
      int had = player.CountOf(entry->id);
      Ref<Thing> medicine = player.AddThing(entry->id, entry->Count());
      // What couldn't be added is neither paid for nor used.
      if (!medicine) continue;
      player.SpendMoney(ClampToInt(PriceOf(*entry)));
      // Some are used at once when they come.
      for (int i = 0; i < entry->Count() && player.CountOf(entry->id) > had; ++i) medicine->Use(&player);
    }
  });
}
}  // namespace

// Plans the cure for both lacks, then either carries it out at once or asks with the price.
// Without `ask` there is no question and the money isn't compared with the price.
void GameUtil::CurePlayer(bool ask) {
  Ref<Role> player = Player();
  Role::Gifts plan;
  AddCure(plan, player->HpMax() - player->Hp(), 3001, 8);
  // Sp is measured against HpMax too, just as MakeRecordRole fills it.
  AddCure(plan, player->HpMax() - player->Sp(), 3031, 4);
  if (!ask) return Cure(*player, plan);

  int64_t cost = 0;
  for (auto& entry : plan) cost += PriceOf(*entry);
  const bool hasShop = App::UI()->HasWindow("UIShop");
  // With nothing to pay, as when nothing is missing, there is no purchase to confirm.
  if (cost < 1) return hasShop ? OpenShop() : UITip::ShowTip(20541);
  // Plan and price are kept as they were shown, but the money is looked at only on the answer,
  // since it may have changed while the question stood open.
  auto buy = [player, plan, cost] {
    if (player->Money() < cost)
      TipNotEnough();
    else
      Cure(*player, plan);
  };
  UIDialog::ShowDialog2(C::Format(3841, {BigNumText(cost)}), "", hasShop ? C::Text(2060) : "",
                        hasShop ? GameCallback(nullptr, OpenShop) : GameCallback(), "", {player.Get(), buy});
}

// Made skills

void GameUtil::DeleteSkill(Skill* skill, GameCallback callback) {
  // Id and name are copied because the answer comes later, and the callback then works without the
  // skill pointer. The refund, too, is fixed now, so that the sum in the question is the sum paid.
  std::string id = skill->tid, name = skill->DisplayName();
  if (!ThingSystem::active->HasData(id)) return;
  int refund = SkillDeleteRefund();
  auto remove = [=] {
    UITip::ShowTip(C::Format(4245, {name}));
    SkillSystem::active->RemoveSkill(id);
    Role& player = *Player();
    player.SetPot(Common::SaturatingAdd(player.Pot(), refund));
    callback();
  };
  UIDialog::ShowDialog2(C::Format(4244, {name, refund}), "", "", nullptr, "", {nullptr, remove});
}

// Fights between stored players

namespace {
// What comes from other players may neither run scripts nor pass for something else.
void CheckRecord(const Value& value, int depth = 0) {
  // The record itself has depth 0, so 16 levels below it pass and the 17th is refused. This also
  // bounds the recursion.
  if (depth > 16 || value.View().starts_with(StringUtil::scriptMark))
    throw std::runtime_error("not the record of a role");
  if (auto object = value.To<JsonObject>())
    for (auto [key, member] : object->Each()) CheckRecord(member, depth + 1);
  if (auto array = value.To<JsonArray>())
    for (const Value& item : *array) CheckRecord(item, depth + 1);
}
}  // namespace

// Copies the player's config row under a new id, dresses it with the given name and icon, and
// loads the record over it. A record that is refused throws, so callers must catch. The role stays
// in RoleSystem until somebody removes it.
Ref<Role> GameUtil::MakeRecordRole(const std::string& record, const std::string& name, const std::string& icon) {
  constexpr size_t longest = 1 << 20;
  // The length, at most 1048576 bytes, is tested before parsing, so an oversized record costs no
  // work.
  auto json = record.size() > longest ? nullptr : Json::ParseObject(record, "the record of a role");
  if (!json) throw std::runtime_error("not the record of a role");
  CheckRecord(json);

  auto dress = [&](Args& args) {
    auto row = args[0].To<JsonObject>();
    row->Set("name", CleanName(name));
    row->Set("icon", icon);
  };
  Ref<Role> role = RoleSystem::active->CopyRole(Role::RoleConfig(PlayerId), {nullptr, dress});
  std::string id = role->id;
  // The record brings the ids of the role it was taken from. They are replaced before Load and set
  // once more after it, so that the copy keeps its own.
  json->Set("tid", id);
  json->Set("id", id);
  role->Load("", json);
  role->tid = role->id = id;
  // Whatever state the record was saved in, the role begins with full Hp and Sp.
  role->SetHp(role->HpMax());
  role->SetSp(role->HpMax());

  if (role->Team().empty()) role->Seats().Clear();
  // The loop walks a copy, because it changes the role's seats. Team members keep theirs,
  // strangers lose theirs, and a seat held by PlayerId passes to the new id: if 99998 sat on seat
  // 3, the copy sits there now.
  SeatMap seats = role->Seats();
  for (auto& [seat, member] : seats) {
    if (member != PlayerId && role->InTeam(member)) continue;
    role->RemoveSeat(member);
    if (member == PlayerId) role->SetSeat(id, seat);
  }
  return role;
}

// An empty recordA stands for the player's own record of the given kind, and a side without a
// record is left out. If anything throws, a tip is shown and the callback isn't called.
void GameUtil::StartRecordFight(const std::string& recordA, const std::string& recordB, const std::string& nameB,
                                const std::string& iconB, ResultCallback callback, int kind) {
  auto roles = std::make_shared<std::vector<Ref<Role>>>();
  // The list is shared with the end of the battle and emptied by the exchange, so a second call
  // removes nothing. The player's real role is never removed.
  auto leave = [roles] {
    for (auto& role : std::exchange(*roles, {}))
      if (role->id != PlayerId) RoleSystem::active->RemoveRole(role->id);
  };
  try {
    GameSmall& game = *CurGame();
    std::string own = recordA.empty() ? game.GetPlayerRec(static_cast<GameSmall::PlayerRecKind>(kind)) : recordA;
    if (!own.empty()) roles->push_back(MakeRecordRole(own, game.PlayerName(), game.PlayerIcon()));
    if (!recordB.empty()) roles->push_back(MakeRecordRole(recordB, nameB, iconB));
    auto over = [leave, callback](Args& args) {
      leave();
      callback(args);
    };
    BattleSystem::active->StartBattle({nullptr, over},
                                      Make<BattleInfo>(BattleInfo::Params{{"type", BattleType::NetPvp}}, *roles));
  } catch (...) {
    Log::Failure("a fight between stored players");
    leave();
    UITip::ShowTip(3904);
  }
}

// Lists of things, and who has one

int GameUtil::CompareThings(Thing* a, Thing* b) {
  auto order = [](int64_t x, int64_t y) { return x < y ? -1 : x > y; };
  if (a->type != b->type) {
    // Special things come before all other types; the rest go by the number of their type.
    if (a->type == ThingType::Special) return -1;
    return b->type == ThingType::Special ? 1 : order(a->type, b->type);
  }
  if (int kind = order(a->Param0(), b->Param0())) return kind;
  // The arguments are swapped, so greater power comes first: 30 against 20 gives order(20, 30),
  // which is -1. The two comparisons below do the same.
  if (int power = order(b->Power(), a->Power())) return power;
  if (int rank = order(b->Column("power").ToInt(), a->Column("power").ToInt())) return rank;
  return order(b->Price(), a->Price());
}

namespace {
// Whether "+2001-1-3;5001-20" names one of them.
bool Lists(const std::string& things, const Ids& ids) {
  for (const std::string& entry : Split(things, ";")) {
    // The plus sign and all from the first dash on are cut off, which leaves 2001 and 5001. Whole
    // ids are compared, so 200 doesn't match 2001.
    std::string_view own = entry;
    if (own.starts_with('+')) own.remove_prefix(1);
    if (Contains(ids, std::string(own.substr(0, own.find('-'))))) return true;
  }
  return false;
}
}  // namespace

Rows GameUtil::FindRolesWithThing(const std::string& thingId, int order) {
  return FindRolesWithThing(Ids{thingId}, order);
}

Rows GameUtil::FindRolesWithThing(const Ids& anyOf, int order) {
  Rows rows = RoleSystem::active->FindRoles([&](const Ref<JsonObject>& row) {
    if (ConfigRowUtil::IsPlaceless(row)) return false;
    // For a role already created, what he carries now decides; his row may list things he has
    // since lost.
    if (Role* role = RoleSystem::active->GetRoleCreated(row->Text("id")))
      return std::any_of(anyOf.begin(), anyOf.end(), [&](auto& id) { return role->CountOf(id) > 0; });
    return Lists(row->Text("thing"), anyOf) || Lists(row->Text("talent"), anyOf);
  });
  // Roles of equal power keep the order in which they were found.
  std::stable_sort(rows.begin(), rows.end(), [order](auto& a, auto& b) {
    return order < 0 ? b->Long("power") < a->Long("power") : a->Long("power") < b->Long("power");
  });
  return rows;
}

// Asking where somebody is

std::string GameUtil::SeekBlockText(const std::string& roleId) {
  GameSmall& game = *CurGame();
  for (auto& role : game.place->GetRoles())
    if (role->id == roleId) return C::Format(4190, {Role::GetRoleName(roleId)});
  // A role not created yet can't be busy, so null counts as free.
  Role* role = RoleSystem::active->GetRoleCreated(roleId);
  bool busy = role && (role->Fought() || game.player->FindFightAppoint(roleId, kMaxInt));
  return busy ? C::Format(4191, {role->DisplayName()}) : "";
}

GameUtil::SeekResult GameUtil::SeekRole(Role* payer, const std::string& roleId, bool quiet) {
  constexpr int mostUses = 5;
  if (std::string refusal = SeekBlockText(roleId); !refusal.empty()) {
    if (!quiet) EventLog::Bad(refusal, C::Text(3181));
    return SeekResult::RoleFail;
  }
  int uses = ThingSystem::active->GetUseThing(SeekThingId);
  // Counts 0 to 4 pass and the fifth use is the last. This is logged even when `quiet`, which only
  // silences a refusal over the role.
  if (uses >= mostUses) {
    EventLog::Bad(C::Text(4429), C::Text(3181));
    return SeekResult::UseMax;
  }
  // The use counts as soon as the question is put, before any fee is paid. OK therefore means
  // asked, not paid.
  ThingSystem::active->SetUseThing(SeekThingId, uses + 1);

  int fee = ThingFactory::Create(SeekThingId)->Price();
  auto pay = [=] {
    if (payer->Money() < fee) return TipNotEnough();
    payer->SpendMoney(fee);
    AskSeekName(roleId, "");
  };
  UIDialog::ShowDialog2(C::Format(4063, {fee}), "", "", nullptr, "", {payer, pay});
  return SeekResult::OK;
}

void GameUtil::SeekFirstRole(const Ids& roleIds) {
  // Goes on only while the role is the obstacle. Only the last refusal is shown, and since
  // addresses are compared, an id listed twice does no harm.
  for (const std::string& id : roleIds)
    if (SeekRole(Player(), id, &id != &roleIds.back()) != SeekResult::RoleFail) return;
}

namespace {
void BringNamed(const std::string& title, const std::string& name) {
  if (name.empty()) return EventLog::Bad(C::Text(3820), title);
  std::vector<Ref<Role>> found;
  for (auto& row : RoleSystem::active->AllHumanData())
    if (ConfigRowUtil::GetName(row) == name) found.push_back(RoleSystem::active->GetRole(row->Text("id")));
  // Nobody of that name goes on as an empty id, which BringRole reports; a single one comes
  // without a choice.
  if (found.size() < 2) return BringRole(found.empty() ? "" : found[0]->id, title, found.empty() ? "" : name);
  auto bring = [title, name](Args& chosen) { BringRole(chosen[0].To<Role>()->id, title, name); };
  GameUtil::ChooseRole(found, {nullptr, bring});
}
}  // namespace

void GameUtil::AskSeekName(const std::string& roleId, const std::string& givenTitle) {
  std::string title = givenTitle.empty() ? C::Text(3818) : givenTitle;
  std::string name = roleId.empty() ? "" : ConfigRowUtil::GetName(RoleSystem::active->GetRoleData(roleId));
  auto dialog = UIDialogInput::ShowInput(title, C::Text(3819), name, nullptr, 0);
  dialog->inputField->characterLimit = Common::CurrentLanguage() == Language::English ? 30 : 6;
  dialog->SetTouchHide(false);
  dialog->SetNeutralButton(3818, {nullptr, [title] { BringNamed(title, UIDialogInput::input); }});
}

void GameUtil::BringRole(const std::string& roleId, const std::string& title, const std::string& name) {
  if (roleId.empty()) return EventLog::Bad(C::Text(3821), title);
  // Asked again, because the name typed may belong to somebody other than the role the fee was
  // paid for.
  if (std::string refusal = SeekBlockText(roleId); !refusal.empty()) return EventLog::Bad(refusal, title);
  GameSmall& game = *CurGame();
  Ref<Role> role = game.place->AddRoundRole(roleId);
  if (!role) return EventLog::Bad(C::Text(3821), title);
  // A tenth of what the role owns, rounded down: 1999 costs 199, and less than 10 costs nothing.
  // It is taken only once he has come.
  int cost = role->Money() / 10;
  game.player->SpendMoney(cost);
  std::string price = BaseBattleObject::GetPropName("money") + "*" + std::to_string(cost);
  EventLog::Good(C::Format(3822, {name, price}), title);
}
