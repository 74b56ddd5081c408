// The page "Yourself": what one is worth, what the next star still asks for, and what else one can do about oneself.
#pragma once
#include "Framework/System/UI/PageBase.h"

class RoleSheet;
class StarConditions;
class TextCtrl;

class UIPageHouse : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnRelation();
  void OnBtnRoleStar();
  void OnBtnAction();
  void OnBtnFight();
  void OnBtnTitle();
  void OnBtnTalents();
  void OnBtnPool();
  void OnBtnLog();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageHouse>;
  void OnChange();
  void Refresh();
  void ShowStar();
  void ShowWays();

  Weak<RoleSheet> sheet;
  Weak<StarConditions> conditions;
  Weak<TextCtrl> textStar, textAction, textFights, textTitle, textTalents, textLog;
  Weak<SceneObject> btnPool, btnLog;
};
