// What a thing is worth, figure by figure. People have a window of their own (UIProperty). A link opens it with the key
// of a thing of the player's.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Thing.h"

class Figures;
class IconCtrl;
class TextCtrl;

class UIPropertyThing : public UIWindow {
 public:
  static bool HasFigures(Thing& thing);
  static void ShowThing(const Ref<Thing>& thing);  // nothing happens when it has none

  void OnShow() override;

 private:
  friend struct MembersOf<UIPropertyThing>;
  static inline Ref<Thing> t;  // the one that is shown

  Weak<TextCtrl> textTitle;
  Weak<IconCtrl> icon;
  Weak<Figures> listBattle, listOther;
  Weak<SceneObject> line;
};
