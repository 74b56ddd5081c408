// Settings: what is heard and seen, the margins of the screen, when one mends by oneself, and the words of the game.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class InputField;
class Slider;
class TextCtrl;
class Toggle;

class UIDialogSet : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnSound(bool on);
  void OnBtnBattle(bool on);
  void OnBtnOK();
  void cmdPrivacy();
  void CmdTest();
  void cmdEditName();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIDialogSet>;
  void OnRatioEdited(const std::string& text);
  void OnPadding(float value);

  // The words that the player has changed.
  void OnWordingChosen(int entry);
  void CopyWording();
  void PasteWording();
  void TakeWording();
  void AskWhichText();
  void AskForWords();
  void ChangeText(const std::string& id);

  Weak<Toggle> toggleSound, toggleBattle;
  Weak<InputField> inputAutoCureHpRatio;
  Weak<Slider> sliderUI;
  Weak<TextCtrl> textVersion;
  Weak<SceneObject> goTest, goPrivacy;
  int maxPadding = 100;
  bool showing = false;  // what is set, rather than changing it
};
