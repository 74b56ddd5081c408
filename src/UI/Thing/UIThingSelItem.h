// Something to choose: a tap selects it, another lets it go. The window that owns the list hears "item_init" (item) and
// "item_sel" (item, selected) from the list.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Game/Entity/Thing.h"

class Image;
class TextCtrl;

class UIThingSelItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;

  Found<::Thing> Thing() const { return dynamic_cast<::Thing*>(data.ToObject()); }
  bool Sel() const { return selected; }
  void SetSel(bool on);
  int Number() const { return number; }
  void SetNumber(int value);  // below 0: none is shown
  void SetNumberString(const std::string& text);
  void SetName(const std::string& text);
  void NameColor(Color color);
  void NumberColor(Color color);

  bool showQuality = false;  // in the colour of the name

 protected:
  friend struct MembersOf<UIThingSelItem>;
  Weak<Image> icon;
  Weak<TextCtrl> name, power;
  Weak<SceneObject> sel;

 private:
  bool selected = false;
  int number = 0;
};
