// The page after a fight that matters: how it ended, what it brought, and what one can do about it.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class BattleEnd;
class Box;
class Image;
class ListCtrl;
class Role;
class TextCtrl;

class UIBattleEnd : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnBtnMend();
  void OnBtnSkills();

 private:
  friend struct MembersOf<UIBattleEnd>;
  void ShowWords(const BattleEnd& end);
  void ShowGains(const BattleEnd& end);
  void ShowHealth(const BattleEnd& end);
  void ShowSide(ListCtrl& list, Role& leader, bool fallen, bool alone = false);

  Weak<TextCtrl> textTitle, textStory, textHealth, textLeft, textGains, textCost;
  Weak<Image> stamp;
  Weak<Box> hp, sp;
  Weak<ListCtrl> list, own, others;
  Weak<SceneObject> gains, BtnGo, BtnMend, BtnSkills;
};
