/*
 * Answers who exists, where they live and who is to be met at a place. Configured rows and those
 * in randomRows are merged by AllRoleData into byPower, a list sorted by power that stays until
 * somebody clears it; FindRoles filters a copy of it, and most other questions go through
 * FindRoles. Where somebody lives is settled by NewHome first and by the row after that. Selection
 * works on rows, and GetRole turns just the chosen ones into roles at the end.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// Whom a place shows beside its own people: how many, by their power in percent of the player's.
struct Band {
  int from, to, count;
};
// Neighbouring bands share their bounds, so somebody with exactly 50 percent fits two of them; the
// list is checked for duplicates when they are added.
constexpr Band kBands[]{{0, 50, 2}, {50, 70, 2}, {70, 100, 2}, {100, 130, 1}, {130, 200, 1}, {200, 400, 1}};
constexpr size_t kShownOfPlace = 7;

constexpr int kFirstSearched = 100001;  // configured people from here on can be searched

// Rows of equal power keep the order they came in, so the result is the same each time.
void StrongestFirst(Rows& rows) {
  std::stable_sort(rows.begin(), rows.end(),
                   [](const auto& a, const auto& b) { return a->Int("power") > b->Int("power"); });
}
}  // namespace

// Random people have ids up to the start id, from which NewRandomRoleId counts down; the
// configured ones that can be searched lie above.
bool RoleSystem::IsRoleRandom(const std::string& tid) { return ModUtil::IdNumber(tid) <= randomRoleStartId; }

Ref<JsonObject> RoleSystem::GetRoleData(const std::string& tid) {
  if (auto* row = randomRows.Find(tid)) return *row;
  return IsRoleRandom(tid) ? nullptr : C::Table("role", tid);  // a random person may be gone, which is no mistake
}

bool RoleSystem::HasRoleData(const std::string& tid) {
  return IsRoleRandom(tid) ? randomRows.Has(tid) : C::FindRow("role", tid) != nullptr;
}

Rows RoleSystem::RandomRoleData() {
  Rows rows;
  for (auto [id, row] : randomRows.Each()) rows.push_back(row);
  return rows;
}

Rows RoleSystem::AllRoleData() {
  // Whoever adds a row or changes a power must clear this list, or the searches go on with the old
  // order.
  if (!byPower.empty()) return byPower;
  struct Entry {
    int power, id;
    Ref<JsonObject> row;
  };
  std::vector<Entry> entries;
  // Power and id are read once, so sorting compares plain numbers.
  auto add = [&](Ref<JsonObject> row, int id) { entries.push_back({row->Int("power"), id, std::move(row)}); };
  if (auto table = C::Table("role"))
    for (auto [id, row] : table->Each())
      if (int n = ModUtil::IdNumber(id); n >= kFirstSearched && !gone.contains(id.Str())) add(row.To<JsonObject>(), n);
  for (auto [id, row] : randomRows.Each()) add(row, ModUtil::IdNumber(id));
  // Whatever was added when: the order decides who is drawn, and must be the same after loading.
  std::stable_sort(entries.begin(), entries.end(),
                   [](const Entry& a, const Entry& b) { return std::pair(a.power, a.id) < std::pair(b.power, b.id); });
  for (auto& entry : entries) byPower.push_back(std::move(entry.row));
  return byPower;
}

Rows RoleSystem::FindRoles(const std::function<bool(const Ref<JsonObject>&)>& accepts) {
  Rows found = AllRoleData();
  // What is thrown out is missing from the copy alone. The order by rising power remains.
  std::erase_if(found, [&](const Ref<JsonObject>& row) { return !accepts(row); });
  return found;
}

Rows RoleSystem::AllHumanData() { return FindRoles(ConfigRowUtil::LivesSomewhere); }

std::string RoleSystem::NewHome(const Ref<JsonObject>& row) {
  auto role = ConfigRowUtil::LivesSomewhere(row) ? active->GetRoleCreated(row->Text("id")) : nullptr;
  // Empty means that nobody has moved, or that no role was made yet; then the row decides.
  return role && role->ChoseClass() ? role->ClassId() : "";
}

std::string RoleSystem::HomeOf(const Ref<JsonObject>& row) {
  const std::string moved = NewHome(row);
  return moved.empty() ? row->Text("place") : moved;
}

std::string RoleSystem::HomeName(const Ref<JsonObject>& row) {
  // This must come before the home is looked up, since a child's row does hold a place.
  if (row->Has("born")) return "";  // one’s children live wherever one is
  constexpr int kOnceOf = 24586;
  const std::string home = HomeOf(row);
  // Values such as "-4" or "0" are no places with a name.
  if (ModUtil::IdNumber(home) <= 0) return "";
  const std::string name = Place::GetPlaceName(home);
  // A place that is destroyed is named within a text of its own.
  return PlaceSystem::active && PlaceSystem::active->PlaceDie(home) ? C::Format(kOnceOf, {name}) : name;
}

bool RoleSystem::LivesAt(const Ref<JsonObject>& row, const std::string& placeId) {
  // After a move the row no longer counts, neither its place nor its home.
  if (const std::string moved = NewHome(row); !moved.empty()) return moved == placeId;
  // A person can be found at two places, the present one and the home; a pet only at the first.
  return row->Text("place") == placeId || (row->Text("home") == placeId && Role::KindOfRow(row) != RoleKind::Pet);
}

Rows RoleSystem::GetPlaceRoles(const std::string& placeId, bool withMasters) {
  auto rows = active->FindRoles([&](auto& row) { return LivesAt(row, placeId); });
  auto player = active->g ? active->player() : nullptr;
  if (withMasters && player)
    for (auto& id : RelationSystem::Related(player->tid, RoleFeel::Master))
      if (auto row = Role::RoleConfig(id); row && LivesAt(row, placeId)) rows.push_back(row);
  // Sorting comes after the masters were added. FindModel and the list of those present rely on
  // the strongest being first.
  StrongestFirst(rows);
  return rows;
}

Ids RoleSystem::GetRoles(const std::string& id) {
  // Numbers from 1 to 99 are places, and everything else is taken as the id of one person:
  // "100005" comes back alone, without a check that it exists.
  if (const int n = ModUtil::IdNumber(id); n < 1 || n > 99) return {id};
  Ids ids;
  for (auto& row : GetPlaceRoles(id, true)) ids.push_back(row->Text("id"));
  return ids;
}

std::vector<Ref<Role>>& RoleSystem::GetRoles(Place* place, std::vector<Ref<Role>>& list) {
  // This may add and remove people, so it must run before the rows are gathered.
  CheckPlayerPower();
  ResetFought();
  auto relations = RelationSystem::active;
  Rows rows;
  size_t strangers = 0;
  for (auto& row : GetPlaceRoles(place->tid, false)) {
    const std::string id = row->Text("id");
    const bool known = IsPlayerClose(id) || (relations && relations->GetFeel(id, GameUtil::PlayerId) > 0);
    // Acquaintances are shown in any number and don't use up the seven. As the rows come strongest
    // first, the strangers shown are the strongest ones.
    if (known || strangers++ < kShownOfPlace) rows.push_back(row);
  }
  const int64_t power = player()->Power();
  for (const Band& band : kBands) {
    // For a player with 2000 the band from 50 to 70 reaches from 1000 to 1400. The product is made
    // in 64 bits.
    const int64_t min = band.from * power / 100, max = band.to * power / 100;
    auto others = FindRoles([&](auto& row) {
      const int has = row->Int("power");
      // Whoever has chosen a new home isn't drawn as a passer-by elsewhere.
      return has >= min && has <= max && ConfigRowUtil::LivesSomewhere(row) && NewHome(row).empty();
    });
    for (int i : Common::DrawIndices(static_cast<int>(others.size()), band.count))
      if (!Contains(rows, others[i])) rows.push_back(others[i]);
  }
  // The household is present everywhere, unless it is already in the list.
  if (relations)
    for (auto& id : relations->Household())
      if (auto row = Role::RoleConfig(id); row && ConfigRowUtil::LivesSomewhere(row) && !Contains(rows, row))
        rows.push_back(row);
  StrongestFirst(rows);
  // Making somebody may bring others to ask who is here.
  std::vector<Ref<Role>> present;
  for (auto& row : rows)
    if (Ref<Role> role = GetRole(row->Text("id"))) present.push_back(role);
  list = std::move(present);
  return list;
}

bool RoleSystem::CheckRoleToClass(const Ref<JsonObject>& row, const std::string& placeId, int minStar, int maxStar) {
  auto role = GetRoleCreated(row->Text("id"));
  // A role that was made knows best where it belongs; for the others the row is asked. Who is
  // already there can't join.
  if (role ? role->ClassId() == placeId : LivesAt(row, placeId)) return false;
  const int star = row->Int("star");
  // The upper bound is left out: 2 and 4 accept 2 and 3 stars.
  return star >= minStar && star < maxStar && ConfigRowUtil::LivesSomewhere(row) && ConfigRowUtil::IsAdult(row);
}

std::vector<Ref<Role>> RoleSystem::GetRolesToClass(Place* place, int count, int minStar, int maxStar) {
  auto rows = FindRoles([&](auto& row) { return CheckRoleToClass(row, place->tid, minStar, maxStar); });
  std::vector<Ref<Role>> drawn;
  // Just those drawn are made into roles. There can be fewer than asked for, when too few fit or a
  // role can't be made.
  for (int i : Common::DrawIndices(static_cast<int>(rows.size()), count))
    if (Ref<Role> role = GetRole(rows[i]->Text("id"))) drawn.push_back(role);
  std::stable_sort(drawn.begin(), drawn.end(), [](auto& a, auto& b) { return a->Star() > b->Star(); });
  return drawn;
}
