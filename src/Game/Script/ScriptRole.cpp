/*
 * Gives scripts their view of roles and things. The two lists at the end bind names to the
 * wrappers, to methods of Role or to the small functions in between. The Of adapters fetch the
 * role at every call and answer with an empty value if there is none, so those functions can take
 * a Role& without testing it. `n`, `n_sex` and `betray` return only a count and leave the ids in
 * numbered variables of the active story, where the script finds them and where `betrayThem` picks
 * up what `betray` left.
 */
#include "Game/Script/ScriptRole.h"

#include "Framework/System/Script/ScriptClass.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

// Only a ThingItem has a level or a star. For other things the answer is 0, and setting a level
// does nothing.
int ScriptThing::lv() const {
  auto item = As<ThingItem>(_t);
  return item ? item->Level() : 0;
}
void ScriptThing::SetLv(int level) {
  if (auto item = As<ThingItem>(_t)) item->SetLevel(level);
}
int ScriptThing::star() const {
  auto item = As<ThingItem>(_t);
  return item ? item->Star() : 0;
}

// Here the role itself is asked and not an item; without a role the level is 0.
int ScriptRole::lv() const { return ok() ? role()->Lv() : 0; }
void ScriptRole::SetLv(int level) {
  if (ok()) role()->SetLv(level);
}
int ScriptRole::star() const { return ok() ? role()->Star() : 0; }

namespace {
using Text = std::string;

// Lists go into the variables of the story, from the first on.
constexpr size_t kTold = 5;
// At most five ids are stored, but the full number is returned: 7 ids fill variables 1 to 5 and
// answer 7. With 2 ids, variables 3 to 5 keep their old content, so a script has to go by the
// answer.
int Tell(const Ids& ids) {
  for (size_t i = 0; i < std::min(ids.size(), kTold); ++i)
    GameEventSystem::active->SetVar(static_cast<int>(i) + 1, ids[i]);
  return static_cast<int>(ids.size());
}

Found<RoleRelation> BookOf(Role& role) { return RelationSystem::active->GetRelation(role.tid); }
// Null both when the role has no book of relations and when the book holds nothing about the
// other, so callers need a single test.
Ref<RoleFeel> FeelToward(Role& role, const Text& other) {
  auto book = BookOf(role);
  return book ? book->GetFeel(other, false) : nullptr;
}

// --- What the members answer

Text Home(Role& role) { return role.Column("home").ToStr(); }
Text Hometown(Role& role) {
  const Text place = role.Column("place").ToStr();
  // The `place` column counts only for somebody who lives somewhere and only if it names a class;
  // otherwise the home is the hometown.
  return ConfigRowUtil::LivesSomewhere(role.ConfigRow()) && Place::IsClass(place) ? place : Home(role);
}

int LeastSkillStar(Role& role) {
  int least = INT_MAX;
  for (int kind = 0; kind < 5; ++kind) {
    auto skill = role.GetSkill(kind);
    // A missing skill counts as 0, so one gap among the five decides the answer: stars 3, 5, 2, 4
    // and a gap give 0. INT_MAX is only the start and never comes out.
    least = std::min(least, skill ? skill->Star() : 0);
  }
  return least;
}
// Looks at kinds 0 to 2 only, while LeastSkillStar goes up to 4. A missing skill means no.
bool SkillsAtTop(Role& role) {
  for (int kind = 0; kind < 3; ++kind)
    if (auto skill = role.GetSkill(kind); !skill || !skill->IsTopSkill()) return false;
  return true;
}
int LeastEquipmentLevel(Role& role) {
  int least = INT_MAX;
  for (int slot : ScriptRole::equipTypes) {
    auto piece = role.GetEquipment(slot);
    // An empty slot counts as level 0, just as a missing skill does above.
    least = std::min(least, piece ? piece->Level() : 0);
  }
  return least;
}
bool EquipmentAtTop(Role& role) {
  return std::ranges::all_of(ScriptRole::equipTypes, [&](int slot) {
    auto piece = role.GetEquipment(slot);
    return piece && piece->IsTop();
  });
}
bool PoolsFull(Role& role) {
  return role.FullSkillsReached(0) && role.FullSkillsReached(1) && role.FullSkillsReached(2);
}

// 0 when the role lacks the thing, and also when the thing is of a sort that has no level.
int LevelOf(Role& role, const Text& key) {
  auto item = As<ThingItem>(Ref<Thing>(role.GetThing(key)));
  return item ? item->Level() : 0;
}
int HighestForbidden(Role& role) {
  int most = 0;
  for (const Text& tid : ScriptRole::forbidTalentTids) most = std::max(most, LevelOf(role, tid));
  return most;
}

// The role plays no part; the parameter is there because Of expects it. A kind without a list
// counts as fought, and so does an empty list.
bool AllFought(Role&) {
  auto fights = FightSystem::active.Get();
  return std::ranges::all_of(ScriptRole::fightTypes, [&](int kind) {
    const Ids* ids = fights->GetRoleIds(kind);
    return !ids || std::ranges::all_of(*ids, [&](auto& id) { return fights->HasFighted(id); });
  });
}

Text Pet(Role& role) {
  auto pet = role.TeamPet();
  return pet ? pet->id : "";
}

// --- What they do

void EnterClass(Role& role, const Text& placeId) {
  // Whoever already belongs to a class stays there: `place` is then null, just as for an unknown
  // id, and nothing happens.
  if (auto place = role.ClassPlace() ? nullptr : PlaceSystem::active->GetPlace(placeId)) role.JoinClass(place, placeId);
}

Text Promote(Role& role, int code, const Text& placeId) {
  // An empty id means the role's own class. A member there only changes position; anybody else
  // first leaves the old class and joins this one. The text of the new position comes back, or an
  // empty one if there is none to give.
  Ref<Place> place = placeId.empty() ? role.ClassPlace() : PlaceSystem::active->GetPlace(placeId);
  if (!place) return "";
  Ref<PlaceMember> member = place->GetMember(role.tid);
  if (!member) {
    Ref<Place> left = role.ClassPlace();
    if (left && PlaceSystem::IsPlaceNew(left->tid) && role.IsClassLeader()) return "";  // who founded it stays
    // Has to come before JoinClass, so that the role is not entered in two classes at once.
    if (left) left->RemoveMember(role.tid);
    member = role.JoinClass(place.Get(), place->tid);
  }
  if (!member) return "";
  place->SetMemberPos(member.Get(), code);
  return member->PosText();
}

// The question is part of the variable's name: question 2 reads "class2".
Text ClassAnswer(Role& role, ScriptId question) { return role.GetVar("class" + question); }

int Related(Role& role, int kinds) {
  auto book = BookOf(role);
  return book ? Tell(book->GetRoleIds(kinds)) : 0;
}
int RelatedBySex(Role& role, int kinds, int same) {
  auto book = BookOf(role);
  if (!book) return 0;
  Ids ids = book->GetRoleIds(kinds);
  // With `same` at 1 those of the role's own sex stay, and with any other value, such as the
  // default 0, those of the other sex. For 1 and an id of the same sex the test is true != true,
  // so the id is kept.
  std::erase_if(ids, [&](auto& id) { return (Role::SexOf(id) == role.Sex()) != (same == 1); });
  return Tell(ids);
}

// Friends, lovers, masters and family whom it has come to hate.
int Betray(Role& role) {
  auto book = BookOf(role);
  if (!book) return 0;
  constexpr int kClose = RoleFeel::Master | RoleFeel::Lover | RoleFeel::Relative | RoleFeel::Friend;
  Ids ids;
  for (const Text& id : book->GetRoleIds(RoleFeel::Hatred))
    if (book->GetFeel(id, false)->relation & kClose) ids.push_back(id);
  auto story = GameEventSystem::active;
  // Laid out differently from Tell: the count goes into variable 1 and all ids follow from 2 on,
  // so three ids fill variables 1 to 4. BetrayThem relies on this order.
  story->SetVar(1, static_cast<int64_t>(ids.size()));
  for (size_t i = 0; i < ids.size(); ++i) story->SetVar(static_cast<int>(i) + 2, ids[i]);
  return static_cast<int>(ids.size());
}

// Works on what Betray left in the story's variables. Nothing may write to them in between; `n`
// and `n_sex` would, as they fill the same ones from 1 on.
void BetrayThem(Role& role, ScriptId textId) {
  constexpr int kRelations = 3009;
  constexpr int kClose = RoleFeel::Master | RoleFeel::Lover | RoleFeel::Relative | RoleFeel::Friend;
  auto story = GameEventSystem::active;
  // Never more than 1000 rounds, whatever the variable holds. A count of 3 reads variables 2, 3
  // and 4.
  const int count = static_cast<int>(std::min<int64_t>(story->GetVar(1), 1000));
  for (int i = 2; i < 2 + count; ++i) {
    const Text id = story->GetVarString(i);
    Ref<Role> other = C::IsSet(id) ? Ref<Role>(RoleSystem::active->GetRole(id)) : nullptr;
    Ref<RoleFeel> feel = other ? FeelToward(role, id) : nullptr;
    // Skipped before Begin, so that each Begin below is met by its End.
    if (!feel) continue;
    EventLog::Begin();
    EventLog::Good(C::FormatCell(textId, {other->DisplayName(), role.DisplayName()}), C::Text(kRelations));
    const int before = feel->relation;
    // Clears the four close kinds and leaves the other bits as they were, the hatred among them.
    feel->SetRelationFlags(before & ~kClose);
    std::vector<int> added, removed;
    // The relation is read back after the change, so the lists show what really came and went. The
    // buffers are then brought into line with it, kind by kind.
    RelationText::DiffKinds(feel->relation, before, added, removed);
    for (int kind : removed) RelationSystem::RemoveRelationBuffer(role.tid, id, kind);
    for (int kind : added) RelationSystem::AddRelationBuffer(role.tid, id, kind);
    EventLog::End();
  }
}

// --- The lists. Without a role every member answers 0, false or "" and does nothing.

template <class R, class... A>
auto Of(R (*f)(Role&, A...)) {
  // The arguments are held by value, although `f` may take them by reference, so they last for the
  // whole call. A function that returns nothing skips the second line, as there is no empty value
  // to make.
  return [f](ScriptRole& s, std::remove_cvref_t<A>... a) -> R {
    if (Ref<Role> role = s.role()) return f(*role, a...);
    if constexpr (!std::is_void_v<R>) return R();
  };
}
// The parameters of a lambda cannot be deduced from the lambda itself, so they are read from its
// call operator. That operator has to be const, which rules out mutable lambdas.
template <class F, class R, class... A>
auto OfLambda(F f, R (F::*)(Role&, A...) const) {
  return [f](ScriptRole& s, std::remove_cvref_t<A>... a) -> R {
    if (Ref<Role> role = s.role()) return f(*role, a...);
    if constexpr (!std::is_void_v<R>) return R();
  };
}
template <class F>
auto Of(F f) {
  return OfLambda(f, &F::operator());
}
// For methods that Role already has, getters and setters alike; only those not declared const fit
// this pattern. A returned reference becomes a copy, which also makes an empty value possible when
// there is no role.
template <class R, class C, class... A>
auto Of(R (C::*method)(A...)) {
  return [method](ScriptRole& s, std::remove_cvref_t<A>... a) -> std::remove_cvref_t<R> {
    if (Ref<Role> role = s.role()) return (role.Get()->*method)(a...);
    if constexpr (!std::is_void_v<R>) return std::remove_cvref_t<R>();
  };
}

[[maybe_unused]] const auto& thing = ScriptClass::Of<ScriptThing>("ScriptThing")
                                         .New([](Ref<Thing> inside) { return Make<ScriptThing>(inside); })
                                         .Read("ok", &ScriptThing::ok)
                                         .Read("tid", &ScriptThing::tid)
                                         .Read("name", &ScriptThing::name)
                                         .Read("lv", &ScriptThing::lv)
                                         .Write("lv", &ScriptThing::SetLv)
                                         .Read("star", &ScriptThing::star)
                                         .Read("p", &ScriptThing::p)
                                         .Field("_t", &ScriptThing::_t);

// `step` takes the stars in pairs: 0 gives 0, 1 and 2 give 1, 3 and 4 give 2. `r` and `rela` are
// two names for the same answer.
[[maybe_unused]] const auto& role =
    ScriptClass::Of<ScriptRole>("ScriptRole", "ScriptThing")
        .New([](Ref<Role> inside) { return Make<ScriptRole>(inside); })
        .Read("role", &ScriptRole::role)
        .Read("m", Of(&Role::Money))
        .Read("fame", Of(&Role::Fame))
        .Read("layer", Of([](Role& r) { return GameUtil::TitleLayer(r.Power()); }))
        .Read("step", Of([](Role& r) { return r.Star() < 1 ? 0 : (r.Star() - 1) / 2 + 1; }))
        .Read("home", Of(&Home))
        .Read("homeName", Of([](Role& r) { return Place::GetPlaceName(Home(r)); }))
        .Read("hometown", Of(&Hometown))
        .Read("fateOK", Of(&Role::FateOK))
        .Read("fateRoles", Of(&Role::FateRoles))
        .Read("fateFull", Of(&Role::FateFull))
        .Read("iq", Of([](Role& r) { return r.GetInt("iq"); }))
        .Read("evd", Of([](Role& r) { return r.GetInt("evd"); }))
        .Read("fpmax", Of(&Role::FpMax))
        .Write("fpmax", Of(&Role::SetFpMax))
        .Read("fp", Of(&Role::Fp))
        .Write("fp", Of(&Role::SetFp))
        .Read("fps", Of(&Role::FpState))
        .Read("fpp", Of(&Role::Fpp))
        .Write("fpp", Of(&Role::SetFpp))
        .Read("fpn", Of(&Role::Fpn))
        .Write("fpn", Of(&Role::SetFpn))
        .Read("pass", Of(&Role::FullPassCount))
        .Read("skillMinStar", Of(&LeastSkillStar))
        .Read("skillTop", Of(&SkillsAtTop))
        .Read("equipMinLv", Of(&LeastEquipmentLevel))
        .Read("equipTop", Of(&EquipmentAtTop))
        .Read("fpMakeMax", Of([](Role& r) { return r.FpMax() >= r.FpLimit(); }))
        .Read("skillPoolFull", Of(&PoolsFull))
        .Read("forbidTalentMax", Of(&HighestForbidden))
        .Read("fightOK", Of(&AllFought))
        .Read("titlep", Of(&Role::TitlePowerId))
        .Read("title", Of(&Role::Title))
        .Read("placeLv", Of([](Role& r) {
                auto place = r.ClassPlace();
                // 0 for a role without a class, the same as without a role.
                return place ? place->Level() : 0;
              }))
        .Read("pet", Of(&Pet))
        .Method("t", Of([](Role& r, ScriptId id) { return r.CountOf(id); }))
        .Method("t_lv", Of([](Role& r, ScriptId id) { return LevelOf(r, id); }))
        .Method("r", Of([](Role& r, ScriptId id) {
                  auto feel = FeelToward(r, id);
                  // The answer is the set of relation bits, and 0 when there is no feeling at all.
                  return feel ? feel->relation : 0;
                }))
        .Method("rela", Of([](Role& r, ScriptId id) {
                  auto feel = FeelToward(r, id);
                  return feel ? feel->relation : 0;
                }))
        .Method("feel", Of([](Role& r, ScriptId id) {
                  // Without an id the question is what the role feels for the player.
                  auto feel = FeelToward(r, id.empty() ? GameUtil::PlayerId : Text(id));
                  return feel ? feel->FeelValue() : 0;
                }),
                {""})
        .Method("team", Of([](Role& r, ScriptId id) { return r.InTeam(id); }))
        .Method("gt",
                [](ScriptRole& s, ScriptId id) {
                  // Does not go through Of, which would answer null without a role. This way the
                  // script gets a ScriptThing in either case and can ask it for `ok`.
                  return Make<ScriptThing>(s.ok() ? Ref<Thing>(s.role()->GetThing(id)) : nullptr);
                })
        .Method("thing", Of([](Role& r, Text things) { r.AddThingsByText(things); }))
        .Method("leaveClass", Of([](Role& r, ScriptId text) { r.LeaveClass(r.ClassId(), text); }))
        .Method("enterClass", Of([](Role& r, ScriptId place) { EnterClass(r, place); }))
        .Method("placePromote", Of([](Role& r, int code, ScriptId place) { return Promote(r, code, place); }), {""})
        .Method("cls", Of(&ClassAnswer), {0})
        .Method("n", Of(&Related))
        .Method("n_sex", Of(&RelatedBySex), {0})
        .Method("betray", Of(&Betray))
        .Method("betrayThem", Of(&BetrayThem))
        .Method("hasTitle", Of(&Role::HasTitle))
        .Method("rmTitle", Of(&Role::RemoveTitle));
}  // namespace
