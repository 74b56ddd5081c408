// Somebody whom the player is bound to, in the window of all of them.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class Padlock;
class Role;
class RoleFeel;
class TextCtrl;

class UIRelationItem : public ListCtrlItem {
 public:
  void OnAwake() override;
  void OnInit() override;
  void OnReset() override {}
  void OnSelect(const std::string& name) override;

  void UpdateRole();
  void UpdateFeel();
  void SetButton(size_t slot, int textId, const std::string& name);  // none when the text is 0
  RoleFeel* Feel() const { return feel.Get(); }                      // what they feel toward the player
  bool Lock() const { return locked; }
  void SetLock(bool on);

 private:
  friend struct MembersOf<UIRelationItem>;
  int Tab() const;
  void ShowButtons();
  std::string Standing() const;

  Weak<IconCtrl> icon;  // with level and stars
  Weak<TextCtrl> name, desc, num;
  std::vector<Weak<SceneObject>> btns;
  std::vector<Weak<TextCtrl>> btnNames;
  Weak<Padlock> imageLock;
  Ref<Role> role;
  Ref<RoleFeel> feel;
  bool locked = false;
};
