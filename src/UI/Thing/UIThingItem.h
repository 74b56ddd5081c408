// A thing in a list: its seal, name and worth, whether it is worn or locked, and one button that fits it. What differs
// by kind shows its ThingFace; entries of shops and the like derive from this one.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Game/Entity/Thing.h"

class IconCtrl;
class Padlock;
class TextCtrl;

class UIThingItem : public ListCtrlItem {
 public:
  // Set in the template. Entries without a button, a mark for what is in use or a lock leave those out.
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num, btnName;
  Weak<SceneObject> use, on;
  Weak<Padlock> imageLock;
  bool IconShowProperty = false;  // a tap on the icon shows its properties, not what it is

  void OnInit() override;
  void OnReset() override;
  void OnSelect(const std::string& name) override;
  void UpdateThing();  // the count

  // For its face.
  void ShowPower(Ref<Thing> thing);
  void FollowWearing(Thing& thing);
  void Follow(Thing& thing, const char* event, std::function<void()> show);  // while this entry shows it
  void ButtonName(int textId);
  void ButtonString(const std::string& text);
  void ShowUseButton(bool show);
  void AllowUse(bool may);  // grey when it can't be paid

  bool Lock() const { return locked; }
  void SetLock(bool value);
  void ShowLock(bool show);

 protected:
  friend struct MembersOf<UIThingItem>;
  Found<Thing> GetThing() const { return dynamic_cast<Thing*>(data.ToObject()); }

 private:
  void ToggleWorn(Ref<Thing> thing);
  void PutOn(Ref<Thing> thing);
  void ShowWorn(Ref<Thing> thing);
  void ShowGrowth(Ref<Thing> thing);

  std::string numId, btnId;  // as the template has them
  bool known = false, locked = false;
};
