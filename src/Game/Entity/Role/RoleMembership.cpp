// The place that somebody belongs to.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// A missing row, an empty place, "-1" and a place that is no class all come out as an empty id,
// which the methods below take as belonging nowhere.
std::string ClassOfRow(const Ref<JsonObject>& row) {
  std::string place = row ? row->Text("place") : "";
  return place.empty() || place == "-1" || !Place::IsClass(place) ? "" : place;
}
}  // namespace

// While classId is unset, the config row answers. Once set it wins even when empty, so whoever
// left a class doesn't fall back into the configured one.
std::string Role::ClassId() { return classId ? *classId : ClassOfRow(ConfigRow()); }

void Role::SetClassId(const std::string& placeId) {
  // An unset classId differs from every string, so setting an empty id on such a role is still
  // stored.
  if (classId == placeId) return;
  classId = placeId;
  SetChanged(true);
}

Found<Place> Role::ClassPlace() {
  const std::string place = ClassId();
  return place.empty() || !PlaceSystem::active ? nullptr : PlaceSystem::active->GetPlace(place);
}

std::string Role::ClassName() {
  const std::string place = ClassId();
  return place.empty() ? C::Text(3209) : Place::GetPlaceName(place);
}

std::string Role::ClassPostText() {
  const std::string id = ClassId();
  auto place = id.empty() || !PlaceSystem::active ? nullptr : PlaceSystem::active->GetPlaceCreated(id);
  auto member = place ? place->GetMember(tid) : nullptr;
  if (!member) return C::Text(3849);
  return place->DisplayName() + (Common::CurrentLanguage() == Language::English ? " " : "") + member->PosText();
}

bool Role::IsPlayerClassmateOf(const std::string& id) {
  auto player = GameUtil::Player();
  if (!player) return false;
  auto role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(id) : nullptr;
  // A role that GetRoleCreated doesn't find is judged by its config row.
  const std::string place = role ? role->ClassId() : ClassOfRow(RoleConfig(id));
  // Without the test for empty, two people who belong nowhere would count as classmates.
  return !place.empty() && place == player->ClassId();
}

Found<PlaceMember> Role::Membership() {
  if (ClassId().empty()) return nullptr;
  auto place = ClassPlace();
  return place ? place->GetMember(tid) : nullptr;
}

bool Role::IsClassLeader() {
  auto member = Membership();
  return member && member->IsLeader();
}

// The answers are 1 and -1, both true as a condition, so compare the sign. With a place, everybody
// may manage himself, leader or not. For a role with a place, other must not be null.
int Role::CanManage(Role* other) {
  auto place = ClassPlace();
  if (!place) return -1;
  if (other == this) return 1;
  return place->HasMember(other->tid) && IsClassLeader() ? 1 : -1;
}

// The gates come in a fixed order. Hatred refuses outright; a lucky roll on the place's liking
// skips all that follows; otherwise BarTo may refuse, TakesFree may let the role in for nothing,
// and only then is money asked for.
void Role::ApplyToClass(const std::string& placeId) {
  if (!ClassId().empty()) return UITip::ShowTip(3210);
  Ref<Place> place = PlaceSystem::active->GetPlace(placeId);
  if (!place || PlaceSystem::active->PlaceDie(placeId)) return;
  auto no = [&](int text) { EventLog::Refuse(C::Text(text), place->DisplayName()); };
  auto relations = RelationSystem::active;
  const std::string people = place->PlaceRoleId();
  const int toward = relations->GetSpecialRelation(tid, people);
  if (toward & RoleFeel::Hatred) return no(3813);
  const float liked = FeelRate(static_cast<float>(relations->GetFeel(people, tid)));
  // A friend gets 0.5 on top, so a liking of 0.2 is rolled as 0.7.
  const bool welcome = Common::Chance(liked + (toward & RoleFeel::Friend ? 0.5f : 0), 1);
  // The reason doubles as the id of the text that is shown; 0 means no bar.
  if (const int why = welcome ? 0 : place->BarTo(*this)) return no(why);
  if (welcome || place->TakesFree(*this)) {
    JoinClass(place.Get(), placeId);
    return;
  }

  const int price = place->EnterMoney();
  if (price < 1 || Money() < price) {
    const std::string waysIn =
        C::Format(price < 1 ? 20544 : 20543, {place->EnterFriends(), place->EnterPower(), price});
    return EventLog::Refuse(waysIn, place->DisplayName());
  }
  // Money and class are tested again, since both can change before the answer comes. Place, id and
  // price are captured by value, as the answer may outlast this call.
  auto pay = [this, place, placeId, price] {
    if (Money() < price || !ClassId().empty()) return;
    SpendMoney(price);
    JoinClass(place.Get(), placeId);
  };
  auto leave = [place] { EventLog::Refuse(C::Text(3216), place->DisplayName()); };
  UIDialog::Ask(C::Format(4019, {price}), {this, pay}, {this, leave});
}

Found<PlaceMember> Role::JoinClass(Place* place, const std::string& placeId) {
  Ref<PlaceMember> member;
  // The block fills member through a reference and it is read right afterwards, so OnOnePage has
  // to run the block before it returns. If AddMember gives nothing, the pay is skipped and the
  // result is null.
  OnOnePage("joining a sect", [&] {
    if (IsPlayer) EventLog::Good(C::Text(3217), place->DisplayName());
    SetClassId(placeId);
    member = place->AddMember(tid, MemberType::Worker);
    if (member) member->SetPay(member->PosWorth());
    if (IsPlayer) Common::Emit(Event::PlayerClass, {placeId, true});
    for (auto& row : RoleSystem::GetPlaceRoles(placeId, false))
      RelationSystem::AddFeel(row->Text("id"), tid, C::GlobalInt(Constant::NewcomerFeel));
  });
  return member.Get();
}

int Role::LeavingFine() {
  return GameUtil::CapToInt(TruncateLong(StarPower() * static_cast<double>(C::GlobalFloat(Constant::LeavingFine))),
                            false);
}

void Role::LeaveClass(const std::string& place, const std::string& logTextId) {
  // A copy, because the caller may pass a reference to the role's own classId, which is emptied
  // halfway through.
  const std::string placeId = place;
  if (placeId.empty()) return;
  // Compares the stored classId and not ClassId(), so a class known only from the config row gets
  // the tip.
  if (classId != placeId) return UITip::ShowTip(3211);
  const std::string name = Place::GetPlaceName(placeId);
  if (PlaceSystem::IsPlaceNew(placeId)) return EventLog::Refuse(C::Text(3794), name);

  OnOnePage("leaving a sect", [&] {
    if (C::IsSet(logTextId)) EventLog::Bad(C::Text(logTextId), name);
    if (IsPlayer) {
      const int fine = LeavingFine();
      SpendMoney(fine);
      EventLog::Bad(C::Format(4180, {fine}), name);
    }
    SetClassId("");
    Ref<Place> left = PlaceSystem::active->GetPlace(placeId);
    if (left) left->RemoveMember(tid);
    if (IsPlayer) Common::Emit(Event::PlayerClass, {placeId, false});
    // Three times the welcome, turned round: where joining gave 10, leaving takes 30.
    const int64_t anger = -3 * int64_t{C::GlobalInt(Constant::NewcomerFeel)};
    for (auto& row : RoleSystem::GetPlaceRoles(placeId, false)) RelationSystem::AddFeel(row->Text("id"), tid, anger);
    if (left) RelationSystem::AddFeel(left->PlaceRoleId(), tid, anger);
  });
}
