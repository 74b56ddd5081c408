/*
 * Lets a person found a place, and takes places away again. TryCreatePlace checks the founder and
 * leaves a callback for the window; when that callback runs, CreatePlace builds the row through
 * NewPlace, makes the Place from it and enters the founder as leader. Only then is the money spent
 * and are friends asked in. RemovePlace goes the other way: it strikes the id from the list, frees
 * the members and keeps the row of a founded place among the ruins.
 */
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr const char* kWindow = "UIPlaceCreate";
constexpr int kDescription = 40290;   // of any place that the player founded
constexpr const char* kPosts = "15";  // however many it has: whoever leads it lives on what it earns, not on wages

// One after another, each once; nobody is paid for coming. Their answers stand on one page, after the last question.
void AskFriendsIn(const Ref<Place>& place) {
  // What somebody says comes behind all questions that still wait, and so must the page for it.
  const auto next = [](void (*mark)()) {
    // Each step must call `done` to hand the turn on, so a mark does so right after it is set.
    EventLog::Show([mark](GameCallback done) {
      mark();
      done();
    });
  };
  next(&EventLog::Begin);
  for (auto& id : RelationSystem::Related(GameUtil::PlayerId, RoleFeel::Friend)) {
    auto role = RoleSystem::active->GetRole(id);
    // Friends who are not adults, or can no longer be found, are passed over without a question.
    if (!role || !role->IsAdult()) continue;
    EventLog::Show([place, role](GameCallback answered) {
      const auto invite = [place, role, answered] {
        int cost = 0;
        // Saying yes to the question is not enough: Invite may still fail, and then the news says
        // so.
        if (!place->Invite(role->tid, false, cost)) EventLog::News(C::Format(21012, {role->DisplayName()}));
        answered();
      };
      // Both ways out lead to `answered`, yes through `invite` and no directly, so the next friend
      // gets a turn.
      UIDialog::Ask({.text = C::Text(21010), .title = role->DisplayName(), .yes = C::Text(21011)},
                    {place.Get(), invite}, answered);
    });
  }
  next(&EventLog::End);
}
}  // namespace

PlaceSystem::FoundingCost PlaceSystem::WhatFoundingTakes() {
  return {C::GlobalInt(Constant::FoundingMoney), C::GlobalInt(Constant::FoundingFame),
          C::GlobalInt(Constant::FoundingStar)};
}

void PlaceSystem::TryCreatePlace(Role* role, int x, int y) {
  if (!role->ClassId().empty()) return UITip::ShowTip(3792);
  const auto [money, fame, star] = WhatFoundingTakes();
  if (role->Money() < money || role->Fame() < fame || role->Star() < star)
    return EventLog::Refuse(C::Format(3793, {money, fame, star}));

  auto found = [this, role = Weak<Role>(role), money = money, x, y](const std::string& name, const std::string& talent,
                                                                    const std::string& ground) {
    // Time passes while the window is open. The founder may be gone, have spent the money or have
    // joined a place, so these are checked again.
    if (!role || role->Money() < money || !role->ClassId().empty()) return;
    auto fill = [&](Ref<JsonObject> row) {
      row->Set("enter_thing", talent);
      row->Set("forbid", ground);
    };
    OnOnePage("the founding of a place", [&] {
      // `fill` borrows talent and ground by reference, which works because CreatePlace calls it
      // before it returns.
      auto place = CreatePlace(role.Get(), name, x, y, {this, fill});
      if (!place) return;
      // Paid only once the place exists; a founding that fails costs nothing.
      role->SpendMoney(money);
      g->SetPlace(place->tid);  // one stands there
      AskFriendsIn(place.Get());
    });
  };
  // Set before the window is shown, so that it is there for the window to call.
  onPlaceCreate = {role, found};
  if (auto ui = App::UI(); ui && ui->HasWindow(kWindow)) ui->Show(kWindow);
}

Found<Place> PlaceSystem::CreatePlace(Role* role, const std::string& name, int x, int y, GameCallback fill) {
  auto row = NewPlace("");
  if (!row) return nullptr;
  row->Set("good", static_cast<int>(GoodType::NotCare));  // until its founder says so, or is known for it
  row->Set("pos", kPosts);
  row->Set("x", x);
  row->Set("y", y);
  // The caller's columns must be in the row before GetPlace, since the Place is initialised from
  // it.
  if (fill) fill({row});
  const std::string id = row->Text("id");
  Ref<Place> place = GetPlace(id);
  PlaceIds().push_back(id);
  // Named before PlaceAdd is sent, so that whoever hears of the place can show its name.
  place->SetCustomName(name);
  Common::Emit(Event::PlaceAdd, {place});
  EventLog::Moment("立", place->DisplayName() + "\n" + C::Text(21023));
  auto founder = place->AddMember(role->tid, MemberType::Leader);
  founder->SetPay(founder->PosWorth());
  role->SetClassId(id);
  if (role->tid == GameUtil::PlayerId) Common::Emit(Event::PlayerClass, {id, true});
  return place.Get();
}

// Some school that stands, or one that stood.
std::string PlaceSystem::TemplateId() {
  for (const Ids* from : {static_cast<const Ids*>(&PlaceIds()), &PlaceIdsInit()}) {
    Ids schools = *from;
    // This thins out a copy; the lists themselves stay as they are.
    std::erase_if(schools, [](auto& id) { return !Place::IsClass(id); });
    if (!schools.empty()) return Common::OneOf(schools);
  }
  return "";
}

Ref<JsonObject> PlaceSystem::NewPlace(const std::string& templateId, Place* templatePlace) {
  // Ids count downwards from newPlaceStartId, one lower for each place founded. Numbers above 100
  // are what IsPlaceNew takes for founded places, so the count must stop before it gets there.
  const int id = newPlaceStartId - newId;
  if (id <= 100) return nullptr;  // below are the places of the table
  auto model =
      templatePlace ? templatePlace->ConfigRow() : GetPlaceData(templateId.empty() ? TemplateId() : templateId);
  if (!model) return nullptr;
  // Fills the list before the new row is added. AllData copies newData when it builds, so building
  // it after the push would put this row in twice.
  AllData();
  // Counted only now, so a founding without a model uses up no number.
  ++newId;
  auto row = model->Copy();
  row->Set("id", id);
  // The copy would otherwise carry over what belongs to the model alone, such as its members and
  // its name.
  for (const ::Name& column :
       {::Name("skill"), ::Name("equip"), ::Name("item"), ::Name("mem"), ::Name("role"), ::Name("name")})
    row->Set(column, "");
  row->Set("desc", kDescription);
  row->Set("enter_lover", "999");
  row->Set("people", 1);
  allData.push_back(row);
  newData.push_back(row);
  return row;
}

void PlaceSystem::RemovePlace(const std::string& id, const std::string& destroyerId) {
  Ref<Place> place = GetPlace(id);
  // A second removal of the same place does nothing, so members and listeners hear of it once.
  if (!place || PlaceDie(id)) return;
  // Erasing from PlaceIds can destroy the very string that `id` refers to.
  const std::string gone = id;  // perhaps that of the list it leaves
  Common::Emit(Event::PlaceRemoveBefore, {gone, destroyerId});
  diePlaces.push_back(gone);
  std::erase(PlaceIds(), gone);
  for (auto& member : Place::Members(place->GetMembers())) {
    // Taken before RemoveMember, so that the role can still be reached once the membership has
    // ended.
    Ref<Role> role = member->Role();
    place->RemoveMember(member->tid);
    if (role) role->SetClassId("");
  }
  Common::Emit(Event::PlaceRemove, {place});
  auto founded = std::find_if(newData.begin(), newData.end(), [&](auto& row) { return row->Text("id") == gone; });
  if (founded == newData.end()) return;
  // GetPlaceData searches the ruins too, so the id still leads to a row. Places of the table need
  // no such entry and have returned above.
  ruins.push_back(*founded);  // who was there when a record was written still is
  newData.erase(founded);
}

bool PlaceSystem::PlaceDie(const std::string& id) { return Contains(diePlaces, id); }

// A removed place may still be among the created ones; this keeps it out of the record.
bool PlaceSystem::PlaceNeedSave(Place* place) { return !PlaceDie(place->tid); }
