// Where each of a company stands in a fight: cards on the board as it is seen there, dragged on to each other, or
// pressed one after the other. Nothing holds before it is confirmed. The parameter is who leads them; without one it is
// the player.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"

class DragCtrl;
class Image;
class ListCtrl;
class Role;
class Sprite;
class TextCtrl;

// A seat, and who has it.
class UIFormationItem : public ListCtrlItem {
 public:
  int seat = 0;
  Ref<Role> role;
  Weak<DragCtrl> dragCtrl;

  void Show(const Ref<Role>& who);
  void OnDrop(Ref<SceneObject> dragged);
  void OnPress();
  void SetHeld(bool on) { held->SetActive(on); }

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIFormationItem>;
  Weak<Image> icon;
  Weak<TextCtrl> name, power;
  Weak<SceneObject> held;  // a frame
  Ref<Sprite> free;        // what an empty seat shows
};

class UIFormation : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnOK();
  void Exchange(UIFormationItem& target, UIFormationItem& moved, Vec3 from);
  void Press(UIFormationItem& item);

 private:
  friend struct MembersOf<UIFormation>;
  void LayOut();

  Weak<ListCtrl> list;
  Ref<Role> role;
  std::vector<Weak<UIFormationItem>> items;
  Weak<UIFormationItem> held;   // goes where the next press is
  std::vector<Vec3> positions;  // of the cards within the list, before any was moved
};
