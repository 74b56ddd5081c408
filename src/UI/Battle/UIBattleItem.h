// A seat of the board: who sits there, how they are and what befalls them. It shows what it is told, one thing after
// the other, and not what is: that is always further on.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Game/System/Battle/Bout.h"

class Box;
class CanvasGroup;
class Image;
class TextCtrl;

class UIBattleItem : public ListCtrlItem {
 public:
  int side = 0;
  Weak<SceneObject> word;  // that floats over him
  Role* Shown() const { return role.Get(); }
  int Sp() const { return shownSp; }
  Vec2 Middle() const;  // of the seal, on the screen

  void Clear();
  void Sit(const Bout::Moment& moment);
  void ShowValues(const Bout::Moment& moment);
  void ShowGauge(float part);
  void ShowStates();
  void OnPop();  // what its bars are, while they are held down

  void SetTurn(bool on);
  void SetPale(bool on);  // while somebody else of its side is to choose
  void Lean();            // toward the enemy
  void Hurt();
  void Slip();  // out of the way
  void Mend();
  void Fall();

  static Ref<Sprite> FallenSeal(Role& role);  // of somebody who is down

  void OnReset() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIBattleItem>;
  float Ahead() const { return side == 0 ? 1.f : -1.f; }
  void Rest();  // the seal stands still in its place
  void Fill(Box& bar, int64_t part, int64_t whole);

  Weak<SceneObject> body, mark, stun, strike;
  Weak<CanvasGroup> pale;
  Weak<Image> icon;
  Weak<TextCtrl> name, hp_value, fp_value;
  Weak<Box> hp, sp, fp, time;
  Weak<ListCtrl> buf;
  Ref<Role> role;
  int shownSp = 0;
  bool fresh = false;  // its bars are set at once
};

// Something that lies on a fighter. It is explained while a finger lies on it.
class UIBattleBufferItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnPop();

 private:
  friend struct MembersOf<UIBattleBufferItem>;
  Weak<Image> icon;
};

// Something that the player can let a fighter do. The part of its rest that is left lies over it.
class UIBattleSkillItem : public ListCtrlItem {
 public:
  void Show(const Bout::Choice& choice);

 private:
  friend struct MembersOf<UIBattleSkillItem>;
  Weak<Image> icon;
  Weak<TextCtrl> Text;
  Weak<Box> imageProg;
};
