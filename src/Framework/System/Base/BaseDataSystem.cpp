#include "Framework/System/Base/BaseDataSystem.h"

#include "Framework/Common/Data/EncryptedPrefs.h"

MEMBERS(BaseDataSystem, SystemBase)

int64_t BaseDataSystem::GetScore(const std::string& mode) { return EncryptedPrefs::GetLong("score_" + mode); }
void BaseDataSystem::SetScore(int64_t score, const std::string& mode) {
  EncryptedPrefs::SetLong("score_" + mode, score);
}
