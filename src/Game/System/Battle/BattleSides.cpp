#include <unordered_set>

#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/RoleGroup.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleRecord.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// Those who come along with the roles that a battle names: companions, the band of a leader, the people whom a member
// of a place leads. A crowd of bands stands as so many sides of its own.
class Gathering {
 public:
  struct Side {
    Ref<BattleGroup> group;
    size_t of;  // the side of the battle that it belongs to
  };

  Gathering(const BattleSystem::Groups& given, BattleType type) : type_(type) {
    for (size_t i = 0; i < given.size(); ++i) sides.push_back({given[i], i});
    for (size_t i = 0; i < sides.size(); ++i) Gather(i);  // also those that come meanwhile
  }

  std::vector<Side> sides;

 private:
  void Gather(size_t at) {
    Ref<BattleGroup> group = sides[at].group;
    if (group->roles.empty()) return;
    if (Role& first = *group->roles[0]; first.HasSeats()) group->SetSeats(&first.Seats());
    const BattleGroup::Roles present = group->roles;
    for (auto role = present.rbegin(); role != present.rend(); ++role) {
      group->SeatUniqueRole(role->Get());
      if (type_ != BattleType::Single || at > 0) AddTeam(*group, **role);
      AddBand(at, **role);
      if (type_ == BattleType::Class || type_ == BattleType::ClassMember) AddPeople(*group, **role);
    }
    // Who stands for those he brings is not there himself.
    std::erase_if(group->roles, [](auto& role) {
      const RoleKind kind = role->Kind();
      return kind == RoleKind::Team || kind == RoleKind::Groups;
    });
  }

  static void Add(BattleGroup& group, const Ref<Role>& role) {
    group.roles.push_back(role);
    group.SeatUniqueRole(role.Get());
  }

  void AddTeam(BattleGroup& group, Role& leader) {
    for (auto& id : leader.Team())
      if (Ref<Role> member = RoleSystem::active->GetRole(id)) Add(group, member);
  }

  void AddBand(size_t at, Role& leader) {
    if (!leader.HasThingOfKind(ThingType::Role)) return;
    std::vector<Ref<Role>> band;
    for (auto& thing : leader.GetThings(ThingType::Role))
      if (auto role = As<Role>(thing)) band.push_back(role);
    std::stable_sort(band.begin(), band.end(), [](auto& a, auto& b) { return a->Power() < b->Power(); });
    for (auto& role : band)
      if (leader.Kind() == RoleKind::Groups)
        sides.push_back({Make<BattleGroup>(BattleGroup::Roles{role}, 0), sides[at].of});
      else
        Add(*sides[at].group, role);
  }

  void AddPeople(BattleGroup& group, Role& leader) {
    if (leader.Kind() != RoleKind::Role || leader.ClassId().empty()) return;
    auto place = leader.ClassPlace();
    auto member = place ? place->GetMember(leader.tid) : nullptr;
    if (member && member->LeadValue() >= 1)
      group.roles.push_back(RoleGroup::Create(place->PlaceRoleId(), member->LeadValue()));
  }

  const BattleType type_;
};

// Whoever is on two sides fights on the last one that lists him. Between stored players it is the first, whose company
// is the player's own.
void KeepOnce(std::vector<Gathering::Side>& sides, BattleType type) {
  std::unordered_set<std::string> seen;
  for (size_t n = 0; n < sides.size(); ++n) {
    auto& roles = sides[type == BattleType::NetPvp ? n : sides.size() - 1 - n].group->roles;
    for (size_t i = roles.size(); i--;)
      if (!dynamic_cast<RoleGroup*>(roles[i].Get()) && !seen.insert(roles[i]->id).second)
        roles.erase(roles.begin() + static_cast<ptrdiff_t>(i));
  }
}

// The others are as strong as the story needs them to be.
void ScaleFoes(const BattleSystem::Groups& groups, const BattleInfo& battle) {
  for (auto& group : groups) {
    const int64_t own = group->Power();
    if (battle.enemyPower <= 0 || group->index == battle.playerGroup || own < 1) continue;
    const float factor = battle.enemyPower * static_cast<float>(GameUtil::Player()->Power()) / static_cast<float>(own);
    for (Fighter& fighter : group->Fighters()) fighter.SetScale(factor);
  }
}
}  // namespace

bool BattleSystem::SetupGroups(const Groups& given) {
  if (!CacheMode || !LoadCache()) {
    // A description may be fought more than once: what is added here stays out of it.
    Groups copies;
    for (auto& group : given) copies.push_back(Make<BattleGroup>(group->roles, 0));
    auto sides = Gathering(copies, curBattle->type).sides;

    int withPlayer = -1;
    for (size_t i = sides.size(); i--;)
      for (auto& role : sides[i].group->roles)
        if (role->IsPlayer) withPlayer = static_cast<int>(i);
    KeepOnce(sides, curBattle->type);

    groups.clear();
    curBattle->playerGroup = -1;
    std::vector<bool> manned(given.size());
    for (size_t i = 0; i < sides.size(); ++i) {
      auto& group = sides[i].group;
      std::erase_if(group->roles, [](auto& role) { return !role->MayFight(); });
      if (group->roles.empty()) continue;
      manned[sides[i].of] = true;
      group->index = static_cast<int>(groups.size());
      if (static_cast<int>(i) == withPlayer) {
        curBattle->playerGroup = group->index;
        if (group->roles.size() > Role::TeamMax) group->roles.resize(Role::TeamMax);
      }
      group->BuildSeats();
      groups.push_back(group);
    }
    if (std::find(manned.begin(), manned.end(), false) != manned.end()) return false;
    if (CacheMode) SaveCache();
  }
  curBattle->SaveRoleStates(groups);
  ScaleFoes(groups, *curBattle);
  record->groups.clear();
  for (auto& group : groups) record->groups[group->index] = group;
  return !groups.empty();
}
