#include "Game/System/Relation/RelationSystem.h"

#include "Framework/Common/NotBuilt.h"

void RelationSystem::Talk(const std::string& roleId, bool paid) { NotBuilt(); }

const std::vector<std::string>& RelationSystem::getTalks(::Role* role) {
  NotBuilt();
  static std::vector<std::string> none;
  return none;
}

void RelationSystem::Give(const std::string& giverId, const std::vector<Ref<ThingGetEntry>>& gifts, ::Role* receiver) {
  NotBuilt();
}

int RelationSystem::GetGiveRoundMax(const std::string& giverId, ::Role* receiver, bool subtract) {
  NotBuilt();
  return {};
}

void RelationSystem::CreateRelation(const std::string& askerId, int kind, const std::vector<Ref<ThingGetEntry>>& gifts,
                                    ::Role* receiver) {
  NotBuilt();
}

bool RelationSystem::CanPlay() {
  NotBuilt();
  return {};
}

void RelationSystem::PlayWith(const std::string& roleId) { NotBuilt(); }

void RelationSystem::MakeLoveWith(const std::string& roleId) { NotBuilt(); }

void RelationSystem::Attack(const std::string& roleId, Thing* thing, const std::string& targetId) { NotBuilt(); }
