// Something to aim at, as an entry of a list: what it is, how far one is, what it brings, and the button that collects
// it or says what is still missing.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Box;
class IconCtrl;
class Image;
class TextCtrl;
class ThingGetEntry;

class RewardItem : public ListCtrlItem {
 protected:
  friend struct MembersOf<RewardItem>;
  using Entries = std::vector<Ref<ThingGetEntry>>;

  void ShowProgress(int64_t count, int64_t target);
  void HideProgress();
  // One thing with its amount, or several with theirs upon them.
  void ShowReward(const Entries& entries);
  // What can be done now, or 0 and what stands in its place.
  void Offer(int textId, const std::string& instead = "");

  Weak<Image> icon;
  Weak<TextCtrl> name, desc, num, btnName, textNum, textGet, textLeft;
  Weak<Box> fill;
  Weak<IconCtrl> reward, reward1, reward2;
  Weak<SceneObject> way, use;
};
