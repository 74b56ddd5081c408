// What remains of a finished life: its short story, and the ways on. Shows also the life of another, from a record, in
// a window of its own that can be closed.
#pragma once
#include <optional>

#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIWindow.h"

class Image;
class TextCtrl;

class UIResult : public UIWindow {
 public:
  // Set in the template.
  Weak<TextCtrl> textScore, textSoul, textName, textReplay, version;
  Weak<TextCtrl> textEnd, textYears;  // one's own: the last year, and below it all before
  Weak<TextCtrl> textStays;           // what the child can't take along
  Weak<SceneObject> newRecord, goMod, goSoul, btnLog, btnShare;
  std::vector<Weak<SceneObject>> goUI, goResult;  // for the player's own life, and for another's
  Weak<Image> icon;

  struct Other {
    std::string record, name, icon;
  };
  static void ShowOther(Other other);

  void OnShow() override;
  void OnHide() override;
  void OnBtnReplay();
  void OnBtnNext() { OnBtnReplay(); }
  void OnBtnHome();
  void OnBtnSoul();
  void OnBtnLog();
  void OnBtnScore() { SDKSystem::ShowComment(); }
  void OnBtnShare();
  static std::string StripTags(const std::string& text);

 protected:
  void OnAwake() override;
  void OnStartHook() override;
  void OnCancel() override;  // of one's own life one of its buttons says how it goes on

 private:
  void ShowOwnPanels(bool own);
  void ShowOwnLife();
  void ShowRecord(const Other& other);
  void ShowNewRecord(bool on);
  void UpdateSoul();
  static void ThankForAd();
  void ShowHeir();
  std::optional<Other> other_;
  static inline std::optional<Other> next_;  // for the window that opens now
};
