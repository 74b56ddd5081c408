// The orders of somebody whom the player leads: how much of their effort the place gets, whom they lead, and what all
// of that goes into. Nothing reaches them before it is settled.
#pragma once
#include "UI/Place/MemberPage.h"

class InputField;
class Slider;
class TextCtrl;

class UIPagePlaceCmd : public MemberPage {
 public:
  // For the buttons of the template.
  void OnBtnLevel();
  void OnBtnFree();  // all people who can be led
  void OnBtnSet();   // to the buildings, where the study takes its share
  void OnBtnModify();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPagePlaceCmd>;
  // An amount that can be pulled or typed; it keeps its share of a whole that changes.
  struct Share {
    Weak<Slider> slider;
    Weak<InputField> input;
    int64_t whole = 0;
    int Amount() const;
    void Set(int64_t amount);
    void Of(int64_t newWhole);
    void OnSlider();
    void OnInput();
  };

  void Refresh() override;
  void Recount();
  void ShowStudy();
  void ShowLevel();
  void OnLevelSelected(const std::string& id);

  Weak<Slider> slideRole, slideSkill, slideLevel;
  Weak<InputField> inputRole, inputLeadPeople, inputSkill, inputLevel;
  Weak<TextCtrl> textMost, textMind, textPower, textLevelDesc, textWork, textBuild;
  Weak<SceneObject> study;
  Share own, practice, fight;
  std::string level;
  bool choosing = false;  // the window of the levels is open for this page
};
