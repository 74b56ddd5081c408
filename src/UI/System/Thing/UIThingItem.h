// A thing in a list: its seal, name and worth, whether it is worn or locked, and one button that fits it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Game/Entity/Thing.h"

class IconCtrl;
class Image;
class Poison;
class Skill;
class TextCtrl;

class UIThingItem : public ListCtrlItem {
 public:
  bool IconShowProperty = false;  // a tap on the icon shows its properties, not what it is

  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;
  void UpdateThing();  // the count

  void ButtonName(int textId);
  void ButtonString(const std::string& text);
  void ShowUseButton(bool show);
  bool Lock() const { return locked; }
  void SetLock(bool value);
  void ShowLock(bool show);

 protected:
  friend struct MembersOf<UIThingItem>;
  Found<Thing> GetThing() const { return dynamic_cast<Thing*>(data.ToObject()); }
  void ShowMine(Thing& thing);
  void ShowOthers(Thing& thing);
  void ShowUses(Thing& thing);

  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num, btnName;
  Weak<SceneObject> use, on;
  Weak<Image> imageLock;

 private:
  // Taps on the player's things, and on a skill of somebody who teaches it.
  void UseOwn(Thing& thing);
  void UseItem(Thing& thing);
  void SeekHealer(Poison& poison);
  void ToggleWorn(Thing& thing);
  bool ToggleSkill(Skill& skill);  // false when it stays as it is
  void Learn(Thing& skill);

  void OnEquip(Args& args);
  void OnEquipUp(Args& args);
  void OnItemProg(Args& args);
  void OnThingUse(Args& args);
  bool IsShown(const Args& args) const;

  std::string numId, btnId;  // as the template has them
  bool known = false, locked = false;
};
