// The title: begins the game, changes the language, and asks for the agreement where the channel needs one.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TextCtrl;
class Toggle;

class UILoginMain : public UIWindow {
 public:
  UILoginMain() { UseFrames(kFrame); }

  bool showAgree() const { return showAgree_; }
  void SetShowAgree(bool show);
  bool agreed() const;
  void SetAgreed(bool agreed);

  // For the buttons and links of the template.
  void cmdStart();
  void cmdMod();
  void cmdLang();
  void OnHrefClick(const std::string& link);
  static void OpenAgreement(int page);  // 1: what is done with the player's data

 protected:
  void OnAwake() override;
  void OnStartHook() override;
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UILoginMain>;
  void AfterAgreement(void (UILoginMain::*go)());
  void Start();
  void _cmdMod();
  bool TellTrouble();
  void StartAfresh();
  static int NextLanguage();
  void ShowLanguage();

  Weak<Toggle> togAgree;  // its parent is the whole row
  Weak<SceneObject> btnMod;
  Weak<TextCtrl> textLanguage;  // names the one that its button leads to
  bool showAgree_ = false;
  static inline bool adShown_ = false;
};
