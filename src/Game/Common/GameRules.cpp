#include "Game/Common/GameUtil.h"

#include "Framework/Common/NotBuilt.h"

Ref<JsonObject> GameUtil::PlayerSummary() {
  NotBuilt();
  return {};
}

void GameUtil::CurePlayer(bool ask) { NotBuilt(); }

void GameUtil::DeleteSkill(Skill* skill, GameCallback callback) { NotBuilt(); }

float GameUtil::PlayGainFactor() {
  NotBuilt();
  return {};
}

float GameUtil::TitlePower(int power, bool withFactor) {
  NotBuilt();
  return {};
}

int GameUtil::TitleLayer(int power) {
  NotBuilt();
  return {};
}

void GameUtil::StartRecordFight(const std::string& recordA, const std::string& recordB, const std::string& nameB,
                                const std::string& iconB, ResultCallback callback, int kind) {
  NotBuilt();
}

Ref<Role> GameUtil::MakeRecordRole(const std::string& record, const std::string& name, const std::string& icon) {
  NotBuilt();
  return {};
}

int GameUtil::CompareThings(Thing* a, Thing* b) {
  NotBuilt();
  return {};
}

Rows GameUtil::FindRolesWithThing(const std::string& thingId, int order) {
  NotBuilt();
  return {};
}

std::string GameUtil::SeekBlockText(const std::string& roleId) {
  NotBuilt();
  return "…";
}

GameUtil::SeekResult GameUtil::SeekRole(Role* payer, const std::string& roleId, bool quiet) {
  NotBuilt();
  return SeekResult::RoleFail;
}

void GameUtil::SeekFirstRole(const Ids& roleIds) { NotBuilt(); }

void GameUtil::AskSeekName(const std::string& roleId, const std::string& title) { NotBuilt(); }

void GameUtil::BringRole(const std::string& roleId, const std::string& title, const std::string& name) { NotBuilt(); }
