#include "Game/Entity/Place/Place.h"

#include "Framework/Common/NotBuilt.h"

bool Place::ThingBuyConditon::CanBuy(PlaceMember* member, std::string& reason) {
  NotBuilt();
  return {};
}

void Place::Init() {
  NotBuilt();
  BaseBattleObject::Init();
}

std::string Place::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseBattleObject::Save(json);
}

void Place::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseBattleObject::Load(text, json);
}

Ref<JsonObject> Place::ConfigRow() {
  NotBuilt();
  return BaseBattleObject::ConfigRow();
}

std::string Place::DisplayName() {
  NotBuilt();
  return BaseBattleObject::DisplayName();
}

void Place::SetCustomName(const std::string& name) {
  NotBuilt();
  BaseBattleObject::SetCustomName(name);
}

Ref<JsonObject> Place::GetConfig(const std::string& id) {
  NotBuilt();
  return {};
}

PlaceKind Place::Kind(const Ref<JsonObject>& row) {
  NotBuilt();
  return PlaceKind::Special;
}

bool Place::IsClass(const std::string& id) {
  NotBuilt();
  return {};
}

std::string Place::GetPlaceName(const std::string& id) {
  NotBuilt();
  return {};
}

std::string Place::EnsureRole() {
  NotBuilt();
  return {};
}

Found<Role> Place::PlaceRole() {
  NotBuilt();
  return {};
}

int Place::People() {
  NotBuilt();
  return {};
}

void Place::AddMoney(int n) { NotBuilt(); }

void Place::SpendMoney(int n) { NotBuilt(); }

Place::Members Place::GetMembersExceptLeader() {
  NotBuilt();
  return {};
}

Found<PlaceMember> Place::GetMember(const std::string& roleId) {
  NotBuilt();
  return {};
}

Found<PlaceMember> Place::GetLeader() {
  NotBuilt();
  return {};
}

Found<PlaceMember> Place::AddMember(const std::string& roleId, int memberType) {
  NotBuilt();
  return {};
}

void Place::RemoveMember(const std::string& roleId) { NotBuilt(); }

void Place::SortMembers() { NotBuilt(); }

int Place::CanManage(Role* a, Role* b) {
  NotBuilt();
  return -1;
}

std::vector<Ref<Role>>& Place::GetRoles() {
  NotBuilt();
  static std::vector<Ref<Role>> none;
  return none;
}

std::vector<Ref<Role>>& Place::RefreshRoles() {
  NotBuilt();
  static std::vector<Ref<Role>> none;
  return none;
}

Found<Role> Place::AddRoundRole(const std::string& roleId) {
  NotBuilt();
  return {};
}

void Place::OnRoleRemoved(Args& args) { NotBuilt(); }

std::string PlaceUtil::GoodTypeText(int goodType) {
  NotBuilt();
  return {};
}

std::string PlaceUtil::GetPosText(int rights) {
  NotBuilt();
  return {};
}
