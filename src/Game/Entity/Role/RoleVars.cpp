// What stories ask of a role and tell it to do. A name may carry a parameter: "t3001" is "t" of the thing 3001.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Growth/BetterGear.h"
#include "Game/Growth/Forging.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
using Text = std::string;

constexpr int kRetired = 4380, kSpecialEvent = 3025;
constexpr size_t kTold = 5;  // of a list, so many stand in variables 1 to 5

Text Number(int64_t value) { return std::to_string(value); }

template <class T>
void Tell(const Text& variable, const T& value) {
  if (auto story = GameEventSystem::active.Get()) story->SetVar(variable, value);
}

Text Counted(const Ids& ids) {
  for (size_t i = 0; i < std::min(ids.size(), kTold); ++i) Tell(Number(static_cast<int64_t>(i) + 1), ids[i]);
  return Number(static_cast<int64_t>(ids.size()));
}

Found<RoleRelation> BookOf(const Text& roleId) {
  return RelationSystem::active ? RelationSystem::active->GetRelation(roleId) : nullptr;
}
Found<RoleFeel> FeelToward(const Text& roleId, const Text& other) {
  auto book = BookOf(roleId);
  return book ? book->GetFeel(other, false) : nullptr;
}
// People: no story of theirs is told of an animal.
Ids Related(Role& role, int kinds) {
  Ids ids = RelationSystem::Related(role.tid, kinds);
  std::erase_if(ids, [](const Text& id) { return Role::KindOfId(id) == RoleKind::Pet; });
  return ids;
}

// Those who are here this year, or who aren't; each time another one comes first.
Text CountedHere(Role& role, const Text& kinds, bool here) {
  auto place = GameUtil::CurGame() ? GameUtil::CurGame()->place : nullptr;
  Ids ids = Related(role, Value(kinds).ToInt());
  constexpr int family = RoleFeel::Lover | RoleFeel::Relative;  // they are told of by other lines than friends
  std::erase_if(ids, [&](const Text& id) {
    if (kinds == "16" && FeelToward(role.tid, id)->relation & family) return true;
    if ((kinds == "16" || kinds == "1") && !Role::IsAdultId(id)) return true;  // their lines are about grown-ups
    if (kinds == "2" && FeelToward(role.tid, id)->relation & RoleFeel::MasterTeacher) return true;
    const bool met =
        role.InTeam(id) ||
        (place && std::ranges::any_of(place->GetRoles(), [&](auto& one) { return one && one->tid == id; }));
    return met != here;
  });
  if (ids.size() > 1) std::rotate(ids.begin(), ids.begin() + Common::Rand(static_cast<int>(ids.size())), ids.end());
  return Counted(ids);
}

// A sect that is no more counts as none.
Text ClassVar(Role& role, const Text& which) {
  if (which == "0") return role.ClassId();
  auto place = role.ClassPlace();
  if (which == "1") return place ? Number(place->EnterLover()) : "999";
  if (which == "2") {
    auto member = place ? place->GetMember(role.tid) : nullptr;
    return Number(member ? member->type : MemberType::None);
  }
  if (which == "3") {
    Ids others;
    if (place)
      for (auto& member : place->GetMembers())
        if (member->tid != role.tid) others.push_back(member->tid);
    return Counted(others);
  }
  return which == "4" && place ? place->PlaceRoleId() : "";
}

// What the best paid work of all brings, in percent of what one earns now, perhaps with some stars more; 0 for who
// isn't out for money, or has fights that keep back all effort. Variables 1 to 7 have its place and itself, their
// names, the coppers in words and as a number, and its star.
Text BetterPaid(const Text& moreStars) {
  auto places = PlaceSystem::active.Get();
  auto now = places ? places->GetAction() : nullptr;
  if (!now || !now->MindGain().empty() || GameUtil::Player()->NextMind().second < 1) return "0";
  const auto best = places->BestPaid(Value(moreStars).ToInt());
  auto work = places->GetAction(best.work);
  Tell("1", best.place);
  Tell("2", best.work);
  Tell("3", Place::GetPlaceName(best.place));
  Tell("4", work->DisplayName());
  Tell("5", work->GetResultText());
  Tell("6", TruncateLong(best.coppers));
  Tell("7", work->Star());
  return Number(TruncateLong(100 * best.coppers / std::max(1.0, now->UsualGain(true))));
}

// What the place where one is takes at its door, if one could easily pay it; 0 when it would take nobody for money, or
// for nothing. Variables 1 and 2 have it and its name.
Text DoorMoney(Role& role) {
  constexpr int kEasily = 2;  // one has so many times as much
  auto place = GameUtil::CurGame()->place;
  const int price = place ? place->EntryPrice(role).value_or(0) : 0;
  if (int64_t{price} * kEasily > role.Money()) return "0";
  if (place) Tell("1", place->tid), Tell("2", place->DisplayName());
  return Number(price);
}

// The wages of the highest post that one's place would give one now, short of leading it. Variables 1 and 2 have the
// names of both.
Text BetterPost(Role& role) {
  auto place = role.ClassPlace();
  auto member = place ? place->GetMember(role.tid) : nullptr;
  const int post = member ? member->PostInReach() : 0;
  if (!member || post == member->PosCode()) return "0";
  Tell("1", place->DisplayName());
  Tell("2", place->GetPosName(post));
  return Number(place->PosPay(post, role.Power(), true));
}

// What the best piece of gear that one could easily pay would add to one's power, in percent. Variables 1 and 2 have it
// and its name.
Text BetterGearFor(Role& role) {
  const auto better = BetterGear::For(role);
  if (!better.piece) return "0";
  Tell("1", better.piece->tid);
  Tell("2", better.piece->DisplayName());
  return Number(better.gain);
}

// The grade of a far better skill of attack that the pedlar has for one's weapon and one could easily pay; 0 for none.
// Variables 1 and 2 have it and its name.
Text BetterManual(Role& role) {
  const auto manual = BetterGear::ManualFor(role);
  if (!manual) return "0";
  Tell("1", manual->tid);
  Tell("2", manual->DisplayName());
  return Number(manual->Quality());
}

// Whether what lies unused in the bag would take their weapon or coat a level further, at a price that they have, and
// is none better itself. Variable 1 has the piece that it would.
Text ForgedFurther(Role& role) {
  for (const int kind : {Equipment::Weapon, Equipment::Shield}) {
    Ref<Equipment> worn = role.GetEquipment(kind).Get();
    if (!worn) continue;
    const Forging forging(*worn);
    const auto given = forging.Enough();
    const Step step = forging.Next(given);
    bool better = false;  // than what they wear: that is no material
    for (auto [key, count] : given.Each())
      better |= BetterGear::PowerGain(role, *role.GetThing(key.Str())).value_or(0) > 0;
    if (better || forging.LevelWith(given) <= worn->Level() || !step.refusal.empty() || !step.Payable(role)) continue;
    Tell("1", worn->id);
    return "1";
  }
  return "0";
}

Text BreathPercent(Role& role) {
  const int64_t now = role.FpMax(), most = role.FpLimitMax();
  if (most != 0) return Number(now * 100 / most);
  return now > 500000 ? "200" : now > 100000 ? "100" : "";
}

Text SameOrOtherSex(Role& role, const Text& kindAndFlag) {
  const bool same = kindAndFlag.substr(std::min<size_t>(2, kindAndFlag.size())) == "1";
  Ids ids = Related(role, Value(kindAndFlag.substr(0, 2)).ToInt());
  std::erase_if(ids, [&](const Text& id) { return (Role::SexOf(id) == role.Sex()) != same; });
  return Counted(ids);
}

using Reader = Text (*)(Role&, const Text& parameter);
const OrderedMap<Reader>& Readers() {
  static const auto& readers = *new OrderedMap<Reader>([] {
    OrderedMap<Reader> all;
    all["t"] = [](Role& r, const Text& id) { return Number(r.CountOf(id)); };
    all["t_lv"] = [](Role& r, const Text& key) {
      auto item = As<ThingItem>(Ref<Thing>(r.GetThing(key)));
      return Number(item ? item->Level() : 0);
    };
    all["m"] = [](Role& r, const Text&) { return Number(r.Money()); };
    all["step"] = [](Role& r, const Text&) { return Number(r.Star() > 0 ? (r.Star() - 1) / 2 + 1 : 0); };
    all["layer"] = [](Role& r, const Text&) { return Number(r.PowerGrade()); };
    all["poison"] = [](Role& r, const Text&) { return Number(static_cast<int64_t>(r.ThingsOf<Poison>().size())); };
    all["pass"] = [](Role& r, const Text&) { return Number(r.FullPassCount()); };
    all["fet"] = [](Role& r, const Text&) { return Number(r.Element()); };
    all["fe"] = [](Role& r, const Text&) { return r.MainProp(); };

    all["fpmax"] = [](Role& r, const Text&) { return Number(r.FpMax()); };
    all["fp_limit_max"] = [](Role& r, const Text&) { return Number(r.FpLimitMax()); };
    all["fps"] = [](Role& r, const Text&) { return Number(r.FpState()); };
    all["fpr"] = [](Role& r, const Text&) { return BreathPercent(r); };

    all["r"] = [](Role& r, const Text& id) {
      auto feel = FeelToward(r.tid, id);
      return Number(feel ? feel->relation : 0);
    };
    all["f"] = [](Role& r, const Text& id) {
      auto feel = FeelToward(r.tid, id);
      return Number(feel ? feel->FeelValue() : 0);
    };
    all["n"] = [](Role& r, const Text& kind) { return Counted(Related(r, Value(kind).ToInt())); };
    all["met"] = [](Role& r, const Text&) {
      auto book = BookOf(r.tid);
      return Number(book ? static_cast<int64_t>(book->feels.Size()) : 0);
    };
    all["seen"] = [](Role&, const Text&) {
      return Number(ThingSystem::active ? ThingSystem::active->ThingsInBook() : 0);
    };
    all["shop"] = [](Role&, const Text&) { return Number(ShopSystem::active && ShopSystem::active->Seller()); };
    all["pays"] = [](Role&, const Text& moreStars) { return BetterPaid(moreStars); };
    all["door"] = [](Role& r, const Text&) { return DoorMoney(r); };
    all["post"] = [](Role& r, const Text&) { return BetterPost(r); };
    all["gear"] = [](Role& r, const Text&) { return BetterGearFor(r); };
    all["manual"] = [](Role& r, const Text&) { return BetterManual(r); };
    all["forge"] = [](Role& r, const Text&) { return ForgedFurther(r); };
    all["near"] = [](Role& r, const Text& kinds) { return CountedHere(r, kinds, true); };
    all["far"] = [](Role& r, const Text& kinds) { return CountedHere(r, kinds, false); };
    all["here"] = [](Role& r, const Text&) {  // whom it could fight
      Ids ids;
      if (auto place = GameUtil::CurGame()->place)
        for (auto& one : place->GetRoles())
          if (one && one->MayFight() && one->Power() <= r.Mind()) ids.push_back(one->tid);
      return Counted(ids);
    };
    all["n_sex"] = SameOrOtherSex;
    all["fights"] = [](Role& r, const Text&) {
      return Number(static_cast<int64_t>(r.GetFightAppointsExcept(0).size()));
    };
    all["team"] = [](Role& r, const Text& id) {
      return Number(id.empty() ? static_cast<int64_t>(r.Team().size()) : r.InTeam(id));
    };
    all["class"] = ClassVar;
    all["class_fame"] = [](Role& r, const Text&) {
      auto place = r.ClassPlace();
      return place ? Number(place->Fame()) : "";
    };
    return all;
  }());
  return readers;
}

// --- What it is told to do

void Condense(Role& role, const Text& ratio) {
  const int64_t positive = role.Fpp(), negative = role.Fpn();
  int64_t gathered = 0;
  switch (role.FpType()) {
    case 1: gathered = positive - negative; break;
    case -1: gathered = negative - positive; break;
    case 0: gathered = (positive + negative) / 2; break;
  }
  const double factor = ratio.empty() ? 1 : Value(ratio).ToFloat();
  const int64_t gain = std::min<int64_t>(std::max<int64_t>(TruncateLong(factor * static_cast<double>(gathered)), 1),
                                         Value(C::Global(Constant::ScriptBreathMost)).ToInt());
  role.SetFpMax(ClampToInt(role.FpMax() + gain));
  role.SetFpn(0);
  role.SetFpp(0);
  Tell("1", gain);
}

// A farewell present for a good name, and the end.
void Retire(Role& role) {
  const auto steps = C::Fields(C::Global(Constant::RetirementFame), ';'),
             gifts = C::Fields(C::Global(Constant::RetirementBonus), ';');
  size_t i = 0;
  while (i + 1 < steps.Size() && role.Good() >= steps.Int(i + 1)) ++i;
  const int present = gifts.Int(std::min(i, gifts.Size() - 1));
  const int percent = std::min(present + std::min((role.Life() - role.Age()) / 10, 15), 100);
  const int64_t added = role.AddProp(PropSource::Event, 0, "p", std::max(percent, 1), true);
  EventLog::Good(C::Format(kRetired, {BaseBattleObject::GetPropName("p") + " " + StringUtil::SignedText(added)}),
                 C::Text(kSpecialEvent));
  role.SetAge(role.Life());
}

// That one, or any that is not yet open; nothing once all are.
void OpenPass(Role& role, Text id) {
  auto table = C::Table("role_pass");
  if (id.empty()) {
    Ids closed;
    for (auto [passId, row] : table->Each()) {
      auto pass = role.FindPass(passId.Str());
      if (!pass || pass->Level() < pass->MaxLevel()) closed.push_back(passId.Str());
    }
    id = Common::OneOf(closed);
  }
  if (!table->Has(id)) return;
  Ref<RolePass> pass = role.GetPass(id);
  pass->SetLevel(pass->MaxLevel());
  role.SetPowerDirty(true);
  Tell("1", pass->DisplayName());
}

void Reconcile(Role& role) {
  for (const Text& id : Related(role, RoleFeel::Hatred))
    if (auto feel = FeelToward(id, role.tid)) feel->SetFeel(0);
}

void ListRelated(Role& role, int kinds, const Text& value) {
  const auto most = static_cast<size_t>(std::max(0, C::Fields(value, ' ').Int(0)));
  Ids ids = Related(role, kinds);
  std::erase_if(ids, [](const Text& id) { return RoleSystem::active->IsRoleRemoving(id); });
  if (most > 0 && most < ids.size()) ids.resize(most);
  int64_t power = 0;
  for (const Text& id : ids)
    if (auto other = RoleSystem::active->GetRole(id)) power += other->Power();
  Tell("1", Join(" ", ids));
  Tell("2", power);
}

void TellSkill(Role& role, int kind, const Text& variable) {
  static const Text usual[] = {"", "1005", "1001", "1002"};
  auto skill = role.GetSkill(kind - 1);
  Tell(variable, skill ? skill->tid : kind >= 1 && kind <= 3 ? usual[kind] : "");
}

using Writer = void (*)(Role&, const Text& parameter, const Text& value);
const OrderedMap<Writer>& Writers() {
  static const auto& writers = *new OrderedMap<Writer>([] {
    OrderedMap<Writer> all;
    all["make_fp"] = [](Role& r, const Text&, const Text& ratio) { Condense(r, ratio); };
    all["retire"] = [](Role& r, const Text&, const Text&) { Retire(r); };
    all["pass"] = [](Role& r, const Text& id, const Text&) { OpenPass(r, id); };
    all["thing"] = [](Role& r, const Text&, const Text& things) { r.AddThingsByText(things); };
    all["play"] = [](Role& r, const Text& kind, const Text& variable) { TellSkill(r, Value(kind).ToInt(), variable); };
    all["pet"] = [](Role& r, const Text&, const Text& id) {
      if (auto* animal = dynamic_cast<Pet*>(RoleSystem::active->GetRole(id).Get())) animal->FollowHome(r);
    };
    all["poison_clear"] = [](Role& r, const Text&, const Text&) {
      for (auto& state : r.ThingsOf<Poison>()) r.RemoveThing(state->tid, state->count);
    };
    all["clear_hatred"] = [](Role& r, const Text&, const Text&) { Reconcile(r); };
    all["get_role"] = [](Role& r, const Text& kinds, const Text& most) { ListRelated(r, Value(kinds).ToInt(), most); };
    all["class_leave"] = [](Role& r, const Text&, const Text& text) { r.LeaveClass(r.ClassId(), text); };
    all["class_fame"] = [](Role& r, const Text&, const Text& more) {
      if (auto place = r.ClassPlace()) place->SetFame(ClampToInt(int64_t{place->Fame()} + Value(more).ToInt()));
    };
    return all;
  }());
  return writers;
}
}  // namespace

std::string Role::GetVar(const std::string& name) {
  std::string parameter;
  const Reader* read = Readers().Find(StringUtil::SplitAtNumber(name, parameter));
  return read ? (*read)(*this, parameter) : Thing::GetVar(name);
}

void Role::SetVar(const std::string& name, const std::string& value) {
  std::string parameter;
  const Writer* write = Writers().Find(StringUtil::SplitAtNumber(name, parameter));
  if (!write) return Thing::SetVar(name, value);
  Ref<Role> keep(this);
  (*write)(*this, parameter, value);
}
