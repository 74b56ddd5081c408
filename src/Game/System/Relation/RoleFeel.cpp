#include "Game/System/Relation/RoleFeel.h"

#include "Framework/Common/NotBuilt.h"

void RoleFeel::SetFeel(int value) { NotBuilt(); }

void RoleFeel::SetRelationFlags(int flags) { NotBuilt(); }

void RoleFeel::AddRelationFlag(int kinds, int value, int textId) { NotBuilt(); }

void RoleFeel::RemoveRelationFlag(int kinds, int value, int textId) { NotBuilt(); }

void RoleFeel::SetMirrorFriend(bool on) { NotBuilt(); }

void RoleFeel::SetMirrorHatred(bool on) { NotBuilt(); }

std::string RelationText::GetText(int flags) {
  NotBuilt();
  return {};
}

std::string RelationText::GetSubText(int flags, int kind) {
  NotBuilt();
  return {};
}

int RelationText::IndexOfKind(int flags) {
  NotBuilt();
  return -1;
}

std::string RelationText::BufferThingId(int flags) {
  NotBuilt();
  return {};
}

std::vector<int> RelationText::SplitKinds(int flags) {
  NotBuilt();
  return {};
}

void RelationText::DiffKinds(int now, int before, std::vector<int>& added, std::vector<int>& removed) { NotBuilt(); }
