// The pages of "Fights": what the player is worth in one, and who waits for one.
#pragma once
#include "Framework/System/UI/PageBase.h"

class ButtonCtrl;
class IconCtrl;
class ListCtrl;
class TextCtrl;

class UIPageFight : public PageBase {
 public:
  void OnActivate() override;

 private:
  friend struct MembersOf<UIPageFight>;
  Weak<TextCtrl> textPower;
};

// Fights to the death, the next one first.
class UIPageFightDie : public PageBase {
 public:
  void OnActivate() override;

 private:
  friend struct MembersOf<UIPageFightDie>;
  Weak<ListCtrl> list;
  Weak<SceneObject> tip;  // while there are none
};

// The contest for a hand: for whose, who is ahead, and the way into it.
class UIPageFightMarry : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnAppoint();

 private:
  friend struct MembersOf<UIPageFightMarry>;
  void RefreshFighters();

  Weak<SceneObject> obj, tip;  // while there is one, and while there is none
  Weak<IconCtrl> icon;
  Weak<TextCtrl> textName, textPower, textRemainRound, textWhy;
  std::vector<Weak<TextCtrl>> textFighterNames, textFighterPowers;  // who is ahead, and who challenges him
  Weak<ButtonCtrl> btnAppoint;
};

// Famous fighters. Each can be beaten once.
class UIPageFightSingle : public PageBase {
 public:
  void OnActivate() override;

 protected:
  friend struct MembersOf<UIPageFightSingle>;
  virtual int Kind() const;

 private:
  Weak<ListCtrl> list;
};

class UIPageFightGroup : public UIPageFightSingle {
 protected:
  int Kind() const override;
};
