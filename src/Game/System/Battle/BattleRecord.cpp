#include "Game/System/Battle/BattleRecord.h"

#include "Framework/Common/NotBuilt.h"

Found<Role> BattleRecord::FindRole(const std::string& tid, int group) {
  NotBuilt();
  return {};
}

Ref<BattleReaderBase> BattleReaderBase::Create(ReaderKind kind, Ref<BattleRecord> record) {
  NotBuilt();
  return {};
}

void BattleReaderBase::Read(GameCallback callback) { NotBuilt(); }
