// Everybody whom the player is bound to, a tab for each kind of bond, and those who travel along.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/BaseObject.h"

class ListCtrl;
class Role;
class RoleFeel;
class TabCtrl;
class TextCtrl;
class Thing;
class UIRelationItem;

class UIRelation : public UIWindow {
 public:
  Weak<TabCtrl> tab;
  int type = 0;  // of RoleFeel, by the tab; 0 for the team

  void OnShow() override;
  void OnTab(int index);
  void Refresh();

  // With everybody who is listed and can be met.
  void OnBtnTalk();
  void OnBtnPlay();
  void OnBtnLove();
  void OnBtnTeam();
  void OnBtnFilter();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIRelation>;
  void ShowType();
  void ShowTeam();  // whether anybody here could still come along, and how strong the company is
  void ShowTeamPower();
  void WithAll(const std::function<bool(Role&)>& fits, const std::function<void(const std::string&)>& act);

  void OnPlayerFeel(Ref<RoleFeel> feel);
  void OnPlayerRelation();
  void OnPlayerTeam();
  void OnRolePower();
  void OnChange(Ref<Thing> thing);  // of somebody's name, level or star
  void OnGameStop();

  Weak<ListCtrl> list;
  Weak<SceneObject> foot, btnPlay, btnLove, btnTeam, btnFilter;
  Weak<TextCtrl> textPower, textNum, friendTip;
  Ids roleIds;
};
