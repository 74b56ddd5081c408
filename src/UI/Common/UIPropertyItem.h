// A property and what it is worth, on one line. UIPropertyLockItem can also be locked, so that what is rolled anew
// leaves it alone; LockLines keeps a list of those.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Padlock;
class TextCtrl;

class UIPropertyItem : public ListCtrlItem {
 public:
  void Show(const std::string& key, int64_t value);
  void ShowText(const std::string& label, const std::string& value, int grade = 0);  // in the colour of a grade

 protected:
  friend struct MembersOf<UIPropertyItem>;
  Weak<TextCtrl> name, value;
};

class UIPropertyLockItem : public UIPropertyItem {
 public:
  static constexpr const char* eLock = "UIPropertyLockItem_eLock";  // (item), when the player has turned its lock

  void OnReset() override;
  void OnSelect(const std::string& name) override;
  bool Lock() const { return locked; }
  void SetLock(bool on);
  void ToggleLock();  // as the player does
  void ShowLock(bool shown);
  void ShowFrom(const std::string& when);  // not yet in force; "" when it is

 private:
  friend struct MembersOf<UIPropertyLockItem>;
  Weak<Padlock> imageLock;
  Weak<SceneObject> lock, dis;
  Weak<TextCtrl> textDis;
  bool locked = false;
};
