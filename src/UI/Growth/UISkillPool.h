// Skills that one carries beside the one in use, each for a share of its worth: a pool for each kind. Many kinds of
// them, and mastered ones, make all of a pool worth more.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Skill/Skill.h"

class IconCtrl;
class ListCtrl;
class TextCtrl;

class UISkillPool : public UIWindow {
 public:
  void OnShow() override;
  void SelectSkill(int kind, int slot);

 private:
  friend struct MembersOf<UISkillPool>;
  void RefreshKind(int kind);
  void ShowTotal();
  std::vector<Ref<Thing>> Candidates(int kind) const;

  static constexpr int kKinds = 3;  // attack, breathing, footwork
  Weak<TextCtrl> power;
  std::vector<Weak<TextCtrl>> head, type, num;  // by kind
  std::vector<Weak<ListCtrl>> list;
  std::array<int, kKinds> kindPower{};
};

// A seat of a pool.
class UISkillPoolItem : public ListCtrlItem {
 public:
  void Show(int kind, int slot, Skill* skill);
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UISkillPoolItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, power, ratio;
  int kind = 0, slot = 0;
};
