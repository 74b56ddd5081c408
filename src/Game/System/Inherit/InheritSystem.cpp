/*
 * Carries a family from one life to the next. When a life ends, _Over picks the heir and leaves
 * its record in the family; when the next player is set up, PassGeneration brings that heir back,
 * or else the backup, hands over its things and tells the story. Apart from the family of the
 * slot, the account keeps souls and talents that every slot shares, loaded in _Init and written
 * with each save. Rowless takes out of a record what has no row at present, so that it can be put
 * back later.
 */
#include "Game/System/Inherit/InheritSystem.h"

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Life/Rowless.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(InheritSystem, GameSystem)

namespace {
// Somebody as a record of a life holds them.
Ref<JsonObject> AsLife(const Ref<JsonObject>& kept) {
  auto inside = kept->Object("role");
  // Wrapped from the inside out, so the result reads system, role, roles, heir, and the role lies
  // at the bottom.
  for (const char* name : {"heir", "roles", "role", "system"}) {
    auto around = Make<JsonObject>();
    around->Set(std::string_view(name), inside);
    inside = around;
  }
  return inside;
}
}  // namespace

void InheritSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::SaveCurrent, {this, &InheritSystem::OnSaveCurrent});
  handle(Event::GamePlayerInit, {this, &InheritSystem::OnGamePlayerInit});
  handle(NetHandler::EVENT_SHOP_BUY, {this, &InheritSystem::OnBought});
}

void InheritSystem::_Init() {
  GameSystem::_Init();
  Name = "inherit";
  active = this;
  family = Family::Of(GameSmall::recIndex);
  // Souls have to exist before the account is read: TakeOver marks the owned ones among them and
  // treats every id that no soul claims as rowless.
  LoadSouls();
  LoadAccount();
}

void InheritSystem::SetWeek(int value) {
  // The event goes out only when the number really changes.
  if (std::exchange(family.week, value) != value) Common::Emit(Event::InheritWeek);
}

const Family* InheritSystem::Origin() {
  auto game = GameUtil::CurGame();
  return active && (!game || game->overResult.empty()) ? &active->family : nullptr;
}

// --- A life ends

void InheritSystem::_Over(const std::string& reason) {
  GameSystem::_Over(reason);
  // Chosen before the old child is cleared and the family rewritten. LeaveTo comes last and fills
  // child again, so without an heir it stays null.
  baby = ChooseChild(reason);
  family.child = nullptr;
  family.last = player()->DisplayName();
  family.home = g->PlaceId();
  if (auto story = GameEventSystem::active.Get()) {
    family.road = static_cast<int>(story->GetVar("road"));
    family.RememberNews(story->NewsTold());
  }
  if (auto people = RelationSystem::active.Get()) family.talk = people->TalkHeard();
  if (baby) LeaveTo(*baby);
}

// The one that is marked. Whoever goes before old age can't be sure of it.
Found<Role> InheritSystem::ChooseChild(const std::string& reason) {
  const Ids marked = RelationSystem::Related(GameUtil::PlayerId, RoleFeel::RelativeChildInherit);
  if (marked.empty()) return nullptr;
  if (reason != "age") {
    const float start = player()->Column("age").ToFloat(), life = player()->Column("life").ToFloat();
    // The share of the possible years that was lived: starting at 16 with a life of 76, dying at
    // 46 gives 30 / 60 = 0.5. A life no longer than the start counts as 1, which also avoids
    // dividing by zero.
    const float lived = life > start ? (static_cast<float>(player()->Age()) - start) / (life - start) : 1;
    // The base chance is added to that share, and the clamp leaves a risk of at least 5 percent
    // and a hope of at least 10.
    if (!Common::Chance(std::clamp(C::GlobalFloat(Constant::HeirBaseChance) + lived, 0.1f, 0.95f), 1)) return nullptr;
  }
  return RoleSystem::active->GetRole(marked[0]);
}

// On the last page nobody lives any more, so it is made from what was kept.
Ref<Role> InheritSystem::Heir() {
  if (!family.child) return nullptr;
  // TakeOut is given a copy, because the family's own record is still needed for the next life.
  auto kept = family.child->Copy();
  Rowless rowless;
  rowless.TakeOut(AsLife(kept));
  Ref<Role> heir;
  Guarded([&] { heir = Family::BringBack(kept); }, "looking at who is to carry on");
  return heir;
}

void InheritSystem::LeaveTo(Role& child) {
  family.child = Family::Keep(child);
  auto remembered = [](Ids ids) {  // random people are others in another life
    std::erase_if(ids, [](auto& id) { return id == GameUtil::PlayerId || RoleSystem::IsRoleRandom(id); });
    return ids;
  };
  // This must come before parents is overwritten, since Forebears reads the old parents and
  // grandparents together.
  family.grandparents = family.Forebears();
  family.parents = remembered(RelationSystem::Related(child.tid, RoleFeel::RelativeChild));
  Ids courted = RelationSystem::ParentsWith(GameUtil::PlayerId);  // also whom that came to nothing with
  for (auto& lover : RelationSystem::Related(GameUtil::PlayerId, RoleFeel::Lover)) courted.push_back(lover);
  family.courted = remembered(courted);
}

void InheritSystem::_Stop() {
  GameSystem::_Stop();
  // The family is left alone here, as it outlasts the life. The three values reset are the same
  // that Fields records, so a new one belongs in both places.
  importedCounts.Clear();
  loginBonus = false;
  pvp = 0;
}

// --- Another begins

void InheritSystem::OnGamePlayerInit() {
  PassGeneration();
  PayBonusMoney();
}

void InheritSystem::PassGeneration() {
  const int before = family.week;
  baby = nullptr;
  Rowless rowless;  // what the heir has of mods that are off waits for the next one
  // The backup is tried only when there is no child or it can't be brought back. Both share one
  // Rowless, whose contents go into the new backup below.
  Ref<Role> child = BringBack(family.child, rowless), source = child ? child : BringBack(family.backup, rowless);
  // An heir takes a line at week 3 to 4. Starting from the backup still counts as a stranger and
  // begins at 0, though its things are handed over.
  SetWeek(child ? before + 1 : 0);
  if (auto people = RelationSystem::active.Get()) people->HeardBefore(family.talk);
  if (child) {
    player()->SetCustomName(child->DisplayName());
    player()->SetIcon(child->Icon());
    player()->SetSex(child->Sex());
  } else {
    LetStrangerSetOut();
  }
  std::vector<std::string> given;
  if (source) {
    given = TransferThings(player(), source.Get(), !!child);
    // The source has given what it could by now, so only its talents stay for a later life that
    // has no heir.
    family.backup = Family::KeepTalents(*source);
    rowless.PutBack(AsLife(family.backup));
  }
  // Cleared so that the same child is not used for a second generation.
  family.child = nullptr;
  ApplyPropertySouls(player());
  if (family.Lost()) EventLog::Warn(C::Text(28004), C::Text(3585));
  // Comes last because it names the things given, and it relies on family.last and road, which
  // only a stranger's start clears.
  if (child) TellTheStory(given);
}

// Strangers choose their road, but the ducks have seen the last one; and they are told who went before them.
void InheritSystem::LetStrangerSetOut() {
  // The story variables are set before the fields they come from are cleared.
  if (auto story = GameEventSystem::active.Get()) {
    if (family.road) story->SetVar("last", family.road);
    if (!family.last.empty()) {
      story->SetVar("stranger", 1);
      story->SetVar("gone", family.last);
    }
  }
  family.last.clear();
  family.road = 0;
  family.parents.clear();
  family.grandparents.clear();
  family.courted.clear();
}

// None when there is nobody, or nobody who can be brought back; the player is told.
Ref<Role> InheritSystem::BringBack(Ref<JsonObject>& kept, Rowless& rowless) {
  if (!kept) return nullptr;
  Ref<Role> role;
  // TakeOut changes the record, so the copy keeps it as it was read, for PutAside to store if the
  // role fails.
  auto asRead = kept->Copy();
  rowless.TakeOut(AsLife(kept));
  if (Guarded([&] { role = Family::BringBack(kept); }, "bringing back who was to carry on")) return role;
  family.PutAside(asRead);
  // The argument is the family's own field, so a record that failed is dropped there and not tried
  // again.
  kept = nullptr;
  return nullptr;
}

// The story knows whose child this is, and which road the family has not taken yet.
void InheritSystem::TellTheStory(const std::vector<std::string>& given) {
  constexpr int kRoads = 3;
  EventLog::Moment("承", C::Format(28000, {player()->DisplayName()}),
                   given.empty() ? "" : C::Format(28001, {family.last, C::List(given)}));
  auto story = GameEventSystem::active.Get();
  if (!story) return;
  story->SetVar("heir", family.week);
  story->SetVar("kin", family.last);
  if (family.road < 1) return;
  story->SetVar("pre", family.road);
  // Goes round the three roads: after 1 comes 2, after 2 comes 3, and after 3 comes 1.
  story->SetVar("road", family.road % kRoads + 1);
}

int InheritSystem::AddBonusMoney(const std::string& range) {
  const auto ends = C::Fields(range, ' ');
  // For "50 150" that is a span of 101 starting at 50. An upper end below the lower one is raised
  // to it, so the span is never less than 1.
  const int least = ends.Int(0), money = Common::Rand(std::max(least, ends.Int(1)) - least + 1, least);
  family.bonusMoney = GameUtil::AddClamp(family.bonusMoney, money);
  return money;
}

void InheritSystem::PayBonusMoney() {
  // Emptied as it is read, so the money is paid once.
  const int money = std::exchange(family.bonusMoney, 0);
  if (money < 1) return;
  EventLog::Good(C::Format(3593, {money}), C::Text(3585));
  player()->AddMoney(money);
}

// --- What is kept

void InheritSystem::OnSaveCurrent() {
  SaveAccount();
  family.Store();
}

void InheritSystem::SaveAccount() {
  // Starts from the rowless souls, so that saving while a mod is off does not lose what was bought
  // from it.
  auto owned = rowlessSouls ? rowlessSouls->Copy() : Make<JsonObject>();
  for (auto& soul : souls) soul->SaveOwned(owned.Get());
  auto json =
      Make<JsonObject>({{"version", App::Data()->UserAchieveVersion()}, {"souls", owned}, {"soul", SoulValueOld}});
  if (!talents.Empty()) json->Set("talent", ToValue(talents));
  // Write may hand back a record, which then replaces what is held here, so souls and talents can
  // change during a save.
  if (auto more = kept.Write(json)) TakeOver(*more);
}

void InheritSystem::LoadAccount() {
  auto json = kept.Read();
  if (json && App::Data()->CheckAchieveVersion(json->Int("version"))) TakeOver(*json);
}

void InheritSystem::TakeOver(const JsonObject& json) {
  if (auto owned = json.Object("souls")) {
    for (auto& soul : souls) soul->LoadOwned(owned.Get());
    // What remains after removing the ids of all present souls is owned but has no entry now;
    // SaveAccount writes it back.
    rowlessSouls = owned->Copy();
    for (auto& soul : souls) rowlessSouls->Remove(soul->Id());
  }
  SoulValueOld = json.Int("soul");
  talents = FromValue<OrderedMap<float>>(json.Get("talent"));
}

void InheritSystem::Fields(Record& r) {
  r("import", importedCounts, {});
  r("loginBonus", loginBonus, false);
  r("pvp", pvp, 0);
}
