// A piece of gear of the player's: what it is good for, what can be forged into it, and what it would fetch. At its top
// level it can still turn out better, and the player locks what is to stay.
#pragma once
#include <optional>

#include "Framework/System/UI/UIWindow.h"
#include "Game/Growth/Forging.h"

class Box;
class ButtonCtrl;
class IconCtrl;
class LockLines;
class MaterialList;
class StepCtrl;
class TextCtrl;

class UIDialogEquip : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;
  void OnTogPot(bool on);
  void OnBtnSelect();
  void OnBtnStep();  // forges, or improves
  void OnBtnSell();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIDialogEquip>;
  void OnThing();
  void Refresh();
  void ShowGear();
  void ShowLines();
  void ShowStep();
  void ShowImprovement(const Material::Given& given);
  void ShowForging(const Material::Given& given);
  void Sell();

  Weak<TextCtrl> textTitle, textLv, texMat, textUpCrit, textType, textUpPower, textFail, textSell, textHint;
  Weak<IconCtrl> icon;
  Weak<Box> imageProg;
  Weak<LockLines> listProps;
  Weak<MaterialList> listThings;
  Weak<SceneObject> goUp, tip, pot, btnSelect;
  Weak<ButtonCtrl> btnSell;
  Weak<StepCtrl> step;
  Ref<Equipment> equip;
  std::optional<Forging> forging;
  bool showsPots = false;
};
