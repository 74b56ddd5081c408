/*
 * Finds the people from whom a thing can be had, through a fight, time together, their shop or a
 * child. AddPeople makes the source for one of these ways. Its Search narrows down those who have
 * the thing and hands them to Pick, which adds them until there are enough. Go then meets one who
 * is in the same place, or starts seeking. While a Together lives, the sources share one search
 * for the same thing.
 */
#include <optional>

#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Role/Seeking.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingSources.h"

using namespace ThingSources;

namespace {
bool DropGives(const std::string& dropId, const std::string& tid) {
  return C::IsSet(dropId) && ThingsOfDrop(dropId).contains(tid);
}

// A skill is learned from a fight by whoever fights in the same way, and at least as well.
bool CanFollow(const std::string& skill) {
  auto row = Thing::GetConfigData(skill);
  // `param0` of the row says which of the player's skills to compare, and that skill's quality
  // must reach the row's `level`. An unknown skill, or none of that sort, means no.
  auto own = row ? GameUtil::Player()->GetSkill(row->Int("param0")) : nullptr;
  return own && own->Quality() >= row->Int("level");
}

// Everybody who has it, the weakest first.
struct Search {
  std::string tid;
  Rows people;
};
// Empty unless a Together is alive. It remembers one thing at a time, so asking for another
// replaces it.
std::optional<Search> shared;

Rows PeopleWith(const std::string& tid) {
  if (!shared) return GameUtil::FindRolesWithThing(tid, 1);
  if (shared->tid != tid) *shared = {tid, GameUtil::FindRolesWithThing(tid, 1)};
  // Callers get a copy, which they may sort, extend or turn round without spoiling the shared one.
  return shared->people;
}

// People, each by name. Whoever is here is a step away, and others can be asked after.
class PersonSource : public ThingGetInfo {
 public:
  using ThingGetInfo::ThingGetInfo;

  void Go() override {
    auto place = GameUtil::CurGame()->place;
    // The order of the sources goes first, not the order of those in the room: if the second and
    // third source are both here, the second is met.
    for (const std::string& id : Sources())
      for (auto& role : place->GetRoles())
        if (role && role->id == id) return Meet(id);
    GameUtil::SeekFirstRole(Sources());
  }

 protected:
  virtual void Meet(const std::string& id) { GameUtil::ShowWindow("UIDialogAppoint", id); }
  std::string GetSourceName(const std::string& id) override {
    return RoleSystem::active->HasRoleData(id) ? Role::GetRoleName(id) : "";
  }

  // In this order, until there are enough.
  void Pick(const Rows& people, const std::function<bool(const Ref<JsonObject>&, Role*)>& fits) {
    for (auto& row : people) {
      const std::string id = row->Text("id");
      // The role is null for somebody who hasn't been created yet, and `fits` must then judge by
      // the row alone. Add is asked only about those who fit, and its false ends the search.
      if (fits(row, RoleSystem::active->GetRoleCreated(id)) && !Add(id)) return;
    }
  }
};

class GetFightAppoint : public PersonSource {
 public:
  GetFightAppoint() : PersonSource(ThingGetType::FightAppoint, 4074) {}
  bool IsOpen() override { return GameUtil::Player()->MayFight(); }
  void Init() override {
    // Gathered once, so that a search needn't go through the whole role table. Children and people
    // who live nowhere are left out.
    for (auto& row : C::Rows("role"))
      if (C::IsSet(row->Text("drop_id")) && ConfigRowUtil::LivesSomewhere(row) && ConfigRowUtil::IsAdult(row))
        withMore.push_back(row);
  }

 protected:
  bool Repeats(const std::string& tid) override {  // unless it passes from hand to hand
    auto row = Thing::GetConfigData(tid);
    return !row || row->Int("drop_delete") != 1;
  }
  void Search(const std::string& tid) override {
    const bool skill = Thing::GetTypeOfId(tid) == ThingType::Skill, follows = skill && CanFollow(tid);
    Rows people = PeopleWith(tid);
    // Somebody who also has the thing openly is in the list already and must not come twice.
    for (auto& row : withMore)
      if (DropGives(row->Text("drop_id"), tid) && !Contains(people, row)) people.push_back(row);
    // The newcomers stand at the end whatever their power, and Pick stops when it has enough, so
    // without sorting the weakest could be missed.
    std::stable_sort(people.begin(), people.end(),
                     [](auto& a, auto& b) { return a->Long("power") < b->Long("power"); });
    Pick(people, [&](const Ref<JsonObject>& row, Role* person) {
      // Before somebody exists, a skill needs both a way to follow it and a chance in the row.
      // Once they exist, either the thing is left behind, or the player can follow and the person
      // has the skill with a chance above 0.
      if (!person) return (!skill || follows) && LeavesThing(row, tid);
      return LeavesThing(*person, tid) || (follows && person->GetThing(tid) && person->DropRatioOld(tid) > 0);
    });
  }

 private:
  Rows withMore;  // who leaves things that nobody sees on them
};

class GetRolePlay : public PersonSource {
 public:
  GetRolePlay() : PersonSource(ThingGetType::RolePlay, 4077) {}

 protected:
  void Search(const std::string& tid) override {
    if (Thing::GetTypeOfId(tid) != ThingType::Skill || !CanFollow(tid)) return;
    Pick(PeopleWith(tid), [&](const Ref<JsonObject>& row, Role* person) {
      return person ? person->GetThing(tid) && person->DropRatioOld(tid) > 0 : LeavesThing(row, tid);
    });
  }
};

class GetShopRole : public PersonSource {
 public:
  GetShopRole() : PersonSource(ThingGetType::ShopRole, 4075) {}

 protected:
  void Meet(const std::string& id) override { GameUtil::ShowWindow("UIRoleShop", ";" + id); }
  void Search(const std::string& tid) override {
    if (!ShopSystem::MaySellAsPerson(tid)) return;
    Pick(PeopleWith(tid), [&](const Ref<JsonObject>& row, Role* person) {
      // Without a role there is only the list in the row to go by. With one, the things really
      // held are asked about, and a single one for sale is enough.
      if (!person) return ConfigRowUtil::Lists(row, "thing", tid);
      auto held = person->GetThingsByTid(tid);
      return std::any_of(held.begin(), held.end(), [](auto& one) { return ShopSystem::active->SellsAsPerson(*one); });
    });
  }
};

// What a child may have from its other parent.
class GetRoleMakeLove : public PersonSource {
 public:
  GetRoleMakeLove() : PersonSource(ThingGetType::RoleMakeLove, 4174, 5) {}

 protected:
  void Search(const std::string& tid) override {
    auto row = Thing::GetConfigData(tid);
    // Only talents can pass on, and `param4` has to be at least 1.
    if (Thing::GetTypeOfId(tid) != ThingType::Talent || !row || row->Int("param4") < 1) return;
    Rows people = PeopleWith(tid);  // the strongest first
    std::reverse(people.begin(), people.end());
    Pick(people, [&](const Ref<JsonObject>& who, Role* person) {
      return RelationSystem::MayLove(GameUtil::PlayerId, who->Text("id")) && (!person || person->GetThing(tid));
    });
  }
};
}  // namespace

// Keep just one alive at a time: the end of one clears the search for another as well.
ThingSources::Together::Together() { shared.emplace(); }
ThingSources::Together::~Together() { shared.reset(); }

bool ThingSources::LeavesThing(const Ref<JsonObject>& person, const std::string& tid) {
  // The drop list is enough by itself. Otherwise the row must name the thing and give it a chance
  // above 0, which is "drop_old" for skills and "drop" for the rest.
  if (DropGives(person->Text("drop_id"), tid)) return true;
  if (!ConfigRowUtil::Lists(person, "thing", tid)) return false;
  if (Thing::GetTypeOfId(tid) == ThingType::Skill) return Role::DropRatioOf(person, tid, "drop_old") > 0;
  return Role::IsDroppable(tid) && Role::DropRatioOf(person, tid, "drop") > 0;
}

bool ThingSources::LeavesThing(Role& person, const std::string& tid) {
  if (DropGives(person.Column("drop_id").ToStr(), tid)) return true;
  // A role that exists is judged by what it holds now, not by its row, so a thing it has lost no
  // longer counts.
  return Role::IsDroppable(tid) && person.FindThingByTid(tid) && person.DropRatio(tid, "") > 0;
}

void ThingSources::AddPeople(std::vector<Ref<ThingGetInfo>>& to, ThingGetType type) {
  switch (type) {
    case ThingGetType::FightAppoint: return to.push_back(Make<GetFightAppoint>());
    case ThingGetType::ShopRole: return to.push_back(Make<GetShopRole>());
    case ThingGetType::RolePlay: return to.push_back(Make<GetRolePlay>());
    case ThingGetType::RoleMakeLove: return to.push_back(Make<GetRoleMakeLove>());
    default: return;
  }
}
