#include "Game/Common/GameUtil.h"

#include "Framework/Common/NotBuilt.h"

void GameUtil::OpenLink(const std::string& link) { NotBuilt(); }

Found<UIWindow> GameUtil::ShowWindow(const std::string& name, const std::string& parameter) {
  NotBuilt();
  return {};
}

void GameUtil::OpenPay() { NotBuilt(); }

void GameUtil::OpenShop() { NotBuilt(); }

void GameUtil::OpenBuyDialog(const std::string& thingId) { NotBuilt(); }

void GameUtil::ShowRoleAction(int index) { NotBuilt(); }

void GameUtil::OpenMakeFp() { NotBuilt(); }

void GameUtil::OpenFpOrShop() { NotBuilt(); }

void GameUtil::ShowHelp(int lesson) { NotBuilt(); }

void GameUtil::UseAccountMoney() { NotBuilt(); }

void GameUtil::ConfirmStayRound() { NotBuilt(); }

void GameUtil::AskRoleStar() { NotBuilt(); }

void GameUtil::PopIn(SceneObject* window) { NotBuilt(); }

void GameUtil::TipNotEnough() { NotBuilt(); }

void GameUtil::TipLackThing() { NotBuilt(); }

void GameUtil::TipBadName() { NotBuilt(); }

void GameUtil::TipEmptyInput() { NotBuilt(); }

void GameUtil::TipNoSubmitRight() { NotBuilt(); }

void GameUtil::LogWarn(const std::string& text) { NotBuilt(); }

void GameUtil::CheckNameInput(InputField* field, const std::string& text) { NotBuilt(); }

bool GameUtil::CheckInputNotEmpty(InputField* field) {
  NotBuilt();
  return {};
}
