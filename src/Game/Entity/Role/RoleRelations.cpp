#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

int Role::FeelMax() {
  NotBuilt();
  return {};
}

float Role::FeelRate(float feel) {
  NotBuilt();
  return {};
}

int Role::CapFeel(int feel) {
  NotBuilt();
  return {};
}

const OrderedMap<float>& Role::Likes() {
  NotBuilt();
  static OrderedMap<float> none;
  return none;
}

int Role::GiftValue(const Gifts& gifts, Role* receiver, int& raw, bool preview) {
  NotBuilt();
  return {};
}

double Role::GiftFeelFormula(int value, Role* receiver) {
  NotBuilt();
  return {};
}

int Role::GiftFeelGain(int value, Role* receiver) {
  NotBuilt();
  return {};
}

double Role::ClassGiftFeelFormula(int value, Role* receiver) {
  NotBuilt();
  return {};
}

int Role::ClassGiftFeelGain(int value, Role* receiver) {
  NotBuilt();
  return {};
}

double Role::GiftFeelPreview(const Gifts& gifts, Role* receiver) {
  NotBuilt();
  return {};
}

void Role::GiveGifts(const Gifts& gifts, Role* receiver, int feelCap) { NotBuilt(); }

std::string Role::AskRelationRefusal(int kind, const Gifts& gifts, Role* target) {
  NotBuilt();
  return "…";
}

float Role::RelationChance(int kind, const Gifts& gifts, Role* target, int giftValue) {
  NotBuilt();
  return {};
}

void Role::AskRelation(int kind, const Gifts& gifts, Role* target) { NotBuilt(); }

void Role::GiveRelationGifts(int kind, const Gifts& gifts, Role* target) { NotBuilt(); }

int Role::PlayPrice(int amount, Role* target) {
  NotBuilt();
  return {};
}

void Role::PlayWith(Role* target) { NotBuilt(); }

void Role::MakeLove(Role* target) { NotBuilt(); }

bool Role::IsFateRole(const std::string& id) {
  NotBuilt();
  return {};
}

bool Role::FateOK() {
  NotBuilt();
  return {};
}

Ids Role::FateRoles() {
  NotBuilt();
  return {};
}

bool Role::FateFull() {
  NotBuilt();
  return {};
}

void Role::AddLikeEntry(const std::vector<std::string>& entry) { NotBuilt(); }
