// What remains of a finished life: its short story, and the ways on. Shows also the life of another, from a record:
// its parameter is then ";record;name;icon".
#pragma once
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIWindow.h"

class Image;
class TextCtrl;

class UIResult : public UIWindow {
 public:
  // Set in the template.
  Weak<TextCtrl> textScore, textSoul, textName, version;
  Weak<TextCtrl> textYears;  // one's own, below the short story
  Weak<SceneObject> newRecord, goSoul, btnLog, btnShare;
  std::vector<Weak<SceneObject>> goUI, goResult;  // for the player's own life, and for another's
  Weak<Image> icon;

  void OnShow() override;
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
  void OnCancel() override {}  // one of its buttons says how it goes on

 private:
  void ShowOwnPanels(bool own);
  void ShowRecord(const std::string& record, const std::string& name, const std::string& iconName);
  void ShowNewRecord(bool on);
  void UpdateSoul();
};
