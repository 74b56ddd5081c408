// The people whom "Fights" lists, each on a card with the button that leads to the fight.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class FightAppoint;
class IconCtrl;
class Role;
class TextCtrl;

class UIOpponentItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;

 protected:
  friend struct MembersOf<UIOpponentItem>;
  virtual Ref<Role> Opponent() const = 0;
  virtual bool Fought() const = 0;
  virtual std::string Line() const = 0;  // what else speaks for the fight, or against it
  virtual void Fight() = 0;
  virtual bool IsToTheDeath() const { return false; }
  void ShowState();

 private:
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, num, btnText;
  Weak<SceneObject> btn, fighted;
};

// One that has a date. Whose day has come doesn't wait for the button.
class UIFightItem : public UIOpponentItem {
 public:
  void OnInit() override;

 protected:
  Found<FightAppoint> Appoint() const;
  bool IsToTheDeath() const override { return true; }
  Ref<Role> Opponent() const override;
  bool Fought() const override;
  std::string Line() const override;
  void Fight() override;
};

// Somebody who is known for it, and can be beaten once.
class UIFightSingleItem : public UIOpponentItem {
 protected:
  Ref<Role> Opponent() const override;
  bool Fought() const override;
  std::string Line() const override;
  void Fight() override;
  virtual int Type() const;
  virtual int Title() const;
};

// Somebody who brings others.
class UIFightGroupItem : public UIFightSingleItem {
 protected:
  int Type() const override;
  int Title() const override;
};
