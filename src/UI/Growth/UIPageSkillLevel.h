// Practising: the levels of a skill as stairs, what the next one brings, and how much of it this year's effort pays
// for. At the top of the stairs UISkillImprove stands in their place. Tricks have settings here.
#pragma once
#include <optional>

#include "Framework/System/UI/PageBase.h"
#include "Game/Growth/Practice.h"

class ListCtrl;
class Slider;
class Stairs;
class StepCtrl;
class TextCtrl;

class UIPageSkillLevel : public PageBase {
 public:
  void OnActivate() override;
  void OnSlider(float value);
  void OnBtnUp();
  void OnBtnSet();

 private:
  friend struct MembersOf<UIPageSkillLevel>;
  void Refresh();
  void ShowSettings();
  void AskHowOften();
  void ShowStairs();
  void PutMark(TextCtrl& name, int level, int top);
  void ShowStep();
  void ShowGains(const Step& step);
  std::string OffText() const;
  float Share() const;

  Weak<Stairs> stairs;
  Weak<ListCtrl> flights, gains;
  Weak<SceneObject> practise, improve, me, master, btnSet;
  Weak<TextCtrl> textMe, textMaster, textGains, textShare, textOff;
  Weak<Slider> slider;
  Weak<StepCtrl> step;
  std::optional<Practice> practice;
};
