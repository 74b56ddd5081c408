// The passages of breath, as a ring that is walked piece by piece: what each gives, how far it is open, and the next
// stretch of it.
#pragma once
#include "Framework/System/UI/PageBase.h"
#include "Game/Entity/Role/RolePass.h"

class BreathRing;
class Dropdown;
class ListCtrl;
class StepCtrl;
class TextCtrl;
struct Step;

class UIPageFpPass : public PageBase {
 public:
  void OnActivate() override;
  void OnPass(int index);
  void OnBtnPass();
  void CmdReset();  // walks it again, for a bonus

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageFpPass>;
  void ShowNames();
  void ChooseFirst();
  void Refresh();
  void ShowRing();
  void ShowGains(const Step& next);

  Weak<Dropdown> dropPass;
  Weak<TextCtrl> textPass, textLevel, textUpCrit, textGains;
  Weak<ListCtrl> gains;
  Weak<SceneObject> goReset;
  Weak<BreathRing> ring;
  Weak<StepCtrl> step;
  std::vector<Ref<JsonObject>> rows;
  Ref<RolePass> pass;
};
