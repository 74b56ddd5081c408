/*
 * Works out from the config tables and the current life which shops, tasks, fights and places can
 * bring a thing. The free functions turn a drop, person, event, map figure or fight into a set of
 * thing ids. Finders built on TableSource gather such sets by source in Init; a later Check runs
 * Search, which hands matching sources to Add until that says there are enough. Init therefore has
 * to come before the first question. PlaceSource uses places as its sources and passes over those
 * that have died, while GetShop and GetShopClass also look at what is on offer at the moment.
 */
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/Stores.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingSources.h"

using namespace ThingSources;

// --- What fights may bring

ThingIds ThingSources::ThingsOfDrop(const std::string& dropId) {
  ThingIds ids;
  // An id that is not set, an absent drop system and a drop without sub drops all give an empty
  // set, so callers may pass a table cell on unchecked.
  if (!C::IsSet(dropId) || !DropSystem::active || !DropSystem::active->GetSubDropIds(dropId)) return ids;
  for (auto& entry : DropSystem::active->GetDropThingItems(dropId)) ids.insert(entry->id);
  return ids;
}

namespace {
// What somebody of the table may leave, all of it.
void AddPerson(ThingIds& ids, const std::string& roleId) {
  auto person = Role::RoleConfig(roleId);
  if (!person) return;
  // Two ways lead to a thing here: the person's drop, and the "thing" column, whose entries count
  // only if LeavesThing agrees.
  ids.merge(ThingsOfDrop(person->Text("drop_id")));
  for (auto& entry : C::Entries(person->Get("thing"), '-')) {
    std::string tid = entry.Text(0);
    // A leading plus is not part of the id: "+3001" is looked up and added as "3001".
    if (tid.starts_with('+')) tid.erase(0, 1);
    if (LeavesThing(person, tid)) ids.insert(tid);
  }
}

// "1001 1002,5;1003,2": an event may give these.
void AddEvent(ThingIds& ids, const std::string& eventId) {
  auto row = C::FindRow("event", eventId);
  if (!row || row->Int("type") != static_cast<int>(GameEvent::Kind::Thing)) return;
  // Only the part before the comma is read, and it may hold several ids: the example above gives
  // 1001, 1002 and 1003.
  for (auto& entry : C::Entries(row->Get("param0"), ','))
    for (const std::string& tid : C::Words(entry.Text(0), ' ')) ids.insert(tid);
}

// A figure on a floor is an event, a thing lying there or a role; other kinds add nothing. For a
// role only its drop is followed, not the "thing" column that AddPerson reads.
void AddFigure(ThingIds& ids, const std::string& figureId) {
  auto row = C::FindRow("map_obj", figureId);
  if (!row) return;
  const std::string kind = row->Text("obj"), tid = row->Text("tid");
  if (kind == "event") return AddEvent(ids, row->Text("eid"));
  if (kind == "thing" && C::IsSet(tid)) ids.insert(tid);
  if (kind != "role") return;
  auto person = C::IsSet(tid) ? Role::RoleConfig(tid) : nullptr;
  const std::string own = row->Text("drop_id");
  // The figure's own drop replaces that of its person. Without a person there is nothing to fall
  // back on, so the unset id goes to ThingsOfDrop, which answers with an empty set.
  ids.merge(ThingsOfDrop(C::IsSet(own) || !person ? own : person->Text("drop_id")));
}
}  // namespace

// A fight with a role is settled by that person alone and its map is not read. Otherwise the
// floors are walked from "map" along "next", adding the figures and the drop of each.
ThingIds ThingSources::ThingsOfFight(const std::string& fightId) {
  ThingIds ids;
  auto fight = C::FindRow("fight", fightId);
  if (!fight) return ids;
  if (const std::string role = fight->Text("role"); !role.empty()) return AddPerson(ids, role), ids;
  // One floor leads to the next.
  Ids seen;
  // Floors may lead back to an earlier one: with 1 to 2 and 2 to 1 the walk ends when 1 comes up
  // again. Without the list of seen floors it would not end.
  for (std::string id = fight->Text("map"); C::IsSet(id) && !Contains(seen, id);) {
    seen.push_back(id);
    auto floor = C::FindRow("map", id);
    if (!floor) break;
    // Only what stands before a dash names the figure: "12-3" is figure 12. Without a dash, find
    // gives npos and substr keeps the whole word.
    for (const Name& column : {Name("role"), Name("thing")})
      for (const std::string& word : C::Words(floor->Get(column), ' ')) AddFigure(ids, word.substr(0, word.find('-')));
    ids.merge(ThingsOfDrop(floor->Text("drop_id")));
    id = floor->Text("next");
  }
  return ids;
}

namespace {
// What each of several sources can give, read once.
class TableSource : public ThingGetInfo {
 public:
  using ThingGetInfo::ThingGetInfo;

 protected:
  void Give(const std::string& source, const ThingIds& ids) {
    // A source that gives nothing gets no key, and repeated calls for one source add to the same
    // set.
    if (!ids.empty()) things[source].insert(ids.begin(), ids.end());
  }
  void Search(const std::string& tid) override {
    // The set is asked first, so IsThere runs only for sources that have the thing. Search ends as
    // soon as Add reports that the limit is reached.
    for (auto [source, ids] : things.Each())
      if (ids.contains(tid) && IsThere(source.Str()) && !Add(source.Str())) return;
  }
  virtual bool IsThere(const std::string&) { return true; }  // still, in this life
  OrderedMap<ThingIds> things;
};

// --- The shop and tasks

class GetShop : public ThingGetInfo {
 public:
  GetShop() : ThingGetInfo(ThingGetType::Shop, 2060) {}
  bool IsOpen() override { return App::UI()->IsOffered("UIShop"); }
  void Go() override { GameUtil::ShowWindow("UIShop", Sources().at(0)); }

 protected:
  // GetDesc leaves out empty names, so the shop shows its title without a list.
  std::string GetSourceName(const std::string&) override { return ""; }
  void Search(const std::string& tid) override {
    // A listed thing that is sold out is no way to get it. The shelf becomes the source, which Go
    // hands to the window.
    if (ShopSystem::IsListed(tid) && ShopSystem::active->GetThingCount(tid) > 0)
      Add(std::to_string(ShopSystem::ShelfOf(tid)));
  }
};

class GetTask : public TableSource {
 public:
  GetTask() : TableSource(ThingGetType::Task, 3645) {}
  bool IsOpen() override { return App::UI()->IsOffered("UITask"); }
  void Go() override { GameUtil::ShowWindow("UITask", Sources().at(0)); }
  void Init() override {
    // The source is the type of a task, not the task: all tasks of a type share one set and show
    // up as one name. Rows with another bonus_type are left out.
    for (auto& row : C::Rows("task"))
      if (row->Int("bonus_type") == 0)
        for (auto& entry : C::Entries(row->Get("bonus_item"), '-')) Give(row->Text("type"), {entry.Text(0)});
  }

 protected:
  // Names lie in the text table in the order of the types, so type 2 reads text 3648.
  std::string GetSourceName(const std::string& type) override { return C::Text(kFirstType + Value(type).ToInt()); }

 private:
  static constexpr int kFirstType = 3646;
};

// --- Wanderings, by the tabs of their window

class GetFightMap : public TableSource {
 public:
  GetFightMap() : TableSource(ThingGetType::FightMap, 3531) {}
  bool IsOpen() override { return App::UI()->IsOffered("UIMapLevel"); }
  void Go() override { GameUtil::ShowWindow("UIMapLevel", Sources().at(0)); }
  void Init() override {
    // Sources are positions in the table of tabs, "0" to "3". GetSourceName turns them back into a
    // position, and Go passes them to the window, so reordering the table changes what the window
    // receives.
    for (size_t i = 0; i < tabs.size(); ++i)
      for (const std::string& fight : C::Words(C::Global(tabs[i].fights)))
        Give(std::to_string(i), ThingsOfFight(fight));
  }

 protected:
  std::string GetSourceName(const std::string& tab) override {
    return C::Text(tabs.at(static_cast<size_t>(Value(tab).ToInt())).name);
  }

 private:
  struct Tab {
    Constant fights;
    int name;
  };
  static constexpr std::array<Tab, 4> tabs{{{Constant::BreakthroughLevels, 3604},
                                            {Constant::ManualLevels, 3457},
                                            {Constant::HiddenWeaponLevels, 2064},
                                            {Constant::BladeLevels, 4142}}};
};

// --- Places

class PlaceSource : public TableSource {
 public:
  using TableSource::TableSource;
  void Init() override {
    // PlaceThings is virtual, which works because Init is called on the finished object and not
    // from a constructor.
    for (auto& row : C::Rows("place")) Give(row->Text("id"), PlaceThings(row));
  }
  void Go() override { GameUtil::ShowWindow("UIPlace", Sources().at(0)); }

 protected:
  virtual ThingIds PlaceThings(const Ref<JsonObject>& place) = 0;
  std::string GetSourceName(const std::string& id) override { return Place::GetPlaceName(id); }
  bool IsThere(const std::string& id) override { return !PlaceSystem::active->PlaceDie(id); }
};

// Finds the places whose stores have a thing. Init keeps what the table promises, but Search
// prefers the real stock of a place that already has its role.
class GetShopClass : public PlaceSource {
 public:
  GetShopClass() : PlaceSource(ThingGetType::ShopClass, 4188) {}

 protected:
  static constexpr int kStored = ThingType::Skill | ThingType::Equipment | ThingType::Item | ThingType::Special;

  ThingIds PlaceThings(const Ref<JsonObject>& place) override {
    ThingIds ids;
    for (const Name& column : {Name("skill"), Name("equip"), Name("item")})
      for (auto& entry : C::Entries(place->Get(column), '-')) ids.insert(entry.Text(0));
    return ids;
  }
  // Whoever has been asked for by now counts what the stores really offer.
  static bool Offers(Role& own, const std::string& tid) {
    return std::ranges::any_of(own.GetThingsByTid(tid),
                               [](auto& one) { return one->count > 0 && Stores::IsOffered(*one); });
  }
  void Search(const std::string& tid) override {
    // Experience and types outside the mask are turned away before the walk over the places.
    if (tid == Counter::Experience || !(Thing::GetTypeOfId(tid) & kStored)) return;
    for (auto& row : PlaceSystem::active->AllData()) {
      const std::string id = row->Text("id");
      if (!IsThere(id)) continue;
      auto place = PlaceSystem::active->GetPlaceCreated(id);
      auto own = place ? place->PlaceRole() : nullptr;
      const ThingIds* stored = things.Find(id);
      // With a role, only its own things decide, even if the table lists the thing; without one,
      // the table does. Find gives null for a place whose table columns were empty, hence the
      // check before contains.
      if ((own ? Offers(*own, tid) : stored && stored->contains(tid)) && !Add(id)) return;
    }
  }
};

class GetClass : public PlaceSource {
 public:
  GetClass() : PlaceSource(ThingGetType::Class, 26019) {}

 protected:
  ThingIds PlaceThings(const Ref<JsonObject>& place) override {
    const std::string thing = place->Text("enter_thing");
    return C::IsSet(thing) ? ThingIds{thing} : ThingIds();
  }
};

class GetFightLevelClass : public PlaceSource {
 public:
  explicit GetFightLevelClass(ThingGetType type = ThingGetType::FightLevelClass, int title = 4104)
      : PlaceSource(type, title) {}
  bool IsOpen() override { return App::UI()->IsOffered("UIPlaceLevel"); }
  void Go() override {
    auto game = GameUtil::CurGame();
    const std::string here = game->PlaceId();
    // The levels can be opened only from the place itself. Anywhere else a tip names the first
    // place found, and no window opens.
    if (!Contains(Sources(), here)) return UITip::ShowTip(C::Format(4625, {GetSourceName(Sources().at(0))}));
    if (game->place->HasLevels()) GameUtil::ShowWindow("UIPlaceLevel", here);
  }

 protected:
  ThingIds PlaceThings(const Ref<JsonObject>& place) override { return ThingsOfFights(place->Get("level")); }
  static ThingIds ThingsOfFights(const Value& cell) {
    ThingIds ids;
    for (const std::string& fight : C::Words(cell)) ids.merge(ThingsOfFight(fight));
    return ids;
  }
};

// Differs from its base only in the column it reads; opening and tapping work the same way.
class GetClassForbid : public GetFightLevelClass {
 public:
  GetClassForbid() : GetFightLevelClass(ThingGetType::ClassForbid, 4406) {}

 protected:
  ThingIds PlaceThings(const Ref<JsonObject>& place) override { return ThingsOfFights(place->Get("forbid")); }
};
}  // namespace

std::vector<Ref<ThingGetInfo>> ThingSources::All() {
  std::vector<Ref<ThingGetInfo>> all;
  // The order of these calls is the order of the lines in GetInfos. Each finder is still empty
  // here, and ThingGet::Init fills them afterwards.
  AddPeople(all, ThingGetType::FightAppoint);
  all.push_back(Make<GetFightMap>());
  all.push_back(Make<GetFightLevelClass>());
  all.push_back(Make<GetShop>());
  AddPeople(all, ThingGetType::ShopRole);
  all.push_back(Make<GetShopClass>());
  AddPeople(all, ThingGetType::RolePlay);
  AddPeople(all, ThingGetType::RoleMakeLove);
  all.push_back(Make<GetTask>());
  all.push_back(Make<GetClass>());
  all.push_back(Make<GetClassForbid>());
  return all;
}
