#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
// What a thing made in another life is called in this one.
std::string IdHere(Thing& thing) {
  return thing.IsGeneratedId() && ThingSystem::active ? ThingSystem::active->AddData(thing.ConfigRow()) : thing.tid;
}

bool IsBetter(Thing& thing, Thing& than) {
  auto worth = [](Thing& t) { return std::tuple(t.BasePower(), t.Price(), t.Column("level").ToInt()); };
  return worth(thing) > worth(than);
}

// A child passes on all it was born with; of somebody who carried on long ago some of it comes back.
void PassTalents(Role& target, Role& source, bool fromChild, std::vector<std::string>& given) {
  if (fromChild)
    if (Ref<Talent> element = target.GetTalent(TalentKind::FiveElements)) target.RemoveThing(element.Get(), 1);
  for (auto& talent : source.ThingsOf<Talent>()) {
    if (fromChild) {
      if (target.AddTalent(talent.Get()) && talent->Param0() != TalentKind::FiveElements)
        given.push_back(talent->DisplayName());
    } else if (Common::Chance(talent->ChildChance(), 1)) {
      if (auto got = target.AddTalent(talent.Get())) got->RollValue();
    } else {
      source.RemoveThing(talent.Get(), 1);
    }
  }
}

// It begins anew, at the level that the souls allow. What there is only one of stays the thing it was.
bool HandOver(Role& target, const Ref<Thing>& thing, int count, int level) {
  Ref<Thing> got = thing;
  if (thing->IsUnique()) {
    thing->eq = false;
    thing->id = ThingFactory::NewTempId();
    target.AddThing(thing, 1, false);
  } else {
    got = target.AddThing(IdHere(*thing), count);
  }
  if (auto grown = As<ThingItem>(got)) {
    constexpr int kLevelsOfAStar = 4;
    grown->SetLevel(level);
    grown->SetStar(level / kLevelsOfAStar);
  }
  return !!got;
}
}  // namespace

// Of all but talents as much as the souls allow, and of each kind of skills and worn things the best one.
std::vector<std::pair<Ref<Thing>, int>> InheritSystem::GoesAlong(Role& source) {
  const auto leave = GetSouls(SoulKind::Thing, "", true);
  OrderedMap<Ref<Thing>> chosen;
  for (auto& thing : source.GetThingsExcept(ThingType::Talent)) {
    if (thing->count < 1 || GetSoulValue(thing.Get(), "count", &leave) < 1) continue;
    const bool grows = dynamic_cast<ThingItem*>(thing.Get());
    auto& best =
        chosen[grows ? "kind" + std::to_string(thing->KindCodeOf(thing->type, thing->Param0(), 0)) : thing->tid];
    if (!best || IsBetter(*thing, *best)) best = thing;
  }
  std::vector<std::pair<Ref<Thing>, int>> along;
  for (auto [key, thing] : chosen.Each())
    along.emplace_back(thing, std::min(thing->count, GetSoulValue(thing.Get(), "count", &leave)));
  return along;
}

std::vector<std::string> InheritSystem::TransferThings(Role* target, Role* source, bool fromChild) {
  std::vector<std::string> given;
  PassTalents(*target, *source, fromChild, given);
  for (auto& [thing, count] : GoesAlong(*source))
    if (HandOver(*target, thing, count, GetSoulValue(thing.Get(), "lv"))) given.push_back(thing->DisplayName());
  return given;
}

// What everybody has from the beginning was given by nobody.
int InheritSystem::GivenOf(Thing& thing) {
  if (thing.type & (ThingType::Talent | ThingType::RoleState) || (thing.Price() < 1 && !thing.inherit)) return 0;
  return thing.count - GameUtil::ParseCounts(C::Global(Constant::EverybodyCarries), '-').Get(thing.tid);
}

std::vector<std::string> InheritSystem::StaysBehind() {
  constexpr int kCoppers = 22005;
  auto heir = Heir();
  if (!heir) return {};
  const auto along = GoesAlong(*heir);
  auto things = heir->GetThings(ThingType::All);
  std::ranges::stable_sort(things, std::greater(), [](auto& thing) { return int64_t{thing->Price()} * thing->count; });
  std::vector<std::string> names;
  for (auto& thing : things) {
    auto goes = std::ranges::find(along, thing, &std::pair<Ref<Thing>, int>::first);
    const int left = GivenOf(*thing) - (goes == along.end() ? 0 : goes->second);
    if (left < 1) continue;
    const std::string name = thing->DisplayName();
    names.push_back(thing->tid == Counter::Money ? C::Format(kCoppers, {left})
                    : left > 1                   ? StringUtil::Counted(name, left)
                                                 : name);
  }
  return names;
}
