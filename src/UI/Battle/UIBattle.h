// The window in which a battle is watched, one pair of groups after the other. The rules are those of Bout; here what
// happened is shown moment by moment, and the player chooses for his side.
#pragma once
#include <deque>
#include <map>

#include "Framework/System/UI/UIWindow.h"
#include "Game/System/Battle/Bout.h"

class Box;
class ListCtrl;
class TextCtrl;
class UIBattleItem;
class UIDialog;

class UIBattle : public UIWindow {
 public:
  UIBattle() { UseFrames(kFrame); }

  void OnShow() override;
  void OnHide() override;
  void OnCancel() override;  // asks whether to quit

  void OnBtnAuto();
  void OnBtnSpeed();
  void OnBtnSkip();  // the rest at once
  void OnSkillSelect(int index, Ref<SceneObject> item);

 protected:
  void OnUpdateHook() override;
  void OnDestroyed() override;

 private:
  friend struct MembersOf<UIBattle>;
  using Moment = Bout::Moment;

  void Begin();
  void OnGroupFight(Ref<BattleGroup> a, Ref<BattleGroup> b, std::function<void()> done);
  void OnBattleEnd(int winner);
  void EndPair();
  void LeaveBout();

  // One moment after the other.
  void GoOn();
  void ShowMoment(const Moment& moment);
  void ShowTurn(const Moment& moment);
  void ShowFlight(const Moment& moment);
  void ShowHurt(const Moment& moment);
  void ShowWord(const Moment& moment);
  void ShowRope(bool atOnce = false);
  void ShowRound();
  void ShowSettings();
  UIBattleItem& ItemOf(const Bout::Seat* seat);
  SceneObject* AddEffect(const char* name, Vec2 at);
  void Play(int sound);  // many blows at once are one sound
  float Hurried(float seconds) const { return seconds / static_cast<float>(speed); }

  void ShowChoices();
  void HideChoices();

  // Set in the template.
  std::vector<Weak<ListCtrl>> listGroups;  // the seats of both sides
  Weak<ListCtrl> listSkills;
  Weak<TextCtrl> textGroupInfo0, textGroupInfo1, textRound, textSpeed, textAuto, textResult, textEnd;
  Weak<Box> rope;
  Weak<SceneObject> knot, board, effectContainer, goResult, stamp, goChooser;
  Ref<SceneObject> wordTemplate, skillTextTemplate;

  std::vector<Weak<UIBattleItem>> items;  // by side and seat
  Ref<Bout> bout;
  std::function<void()> groupDone;
  std::deque<Moment> moments;  // not shown yet
  float pause = 0;             // seconds until the next one
  bool fought = false;         // a blow has fallen, or will in what is skipped
  int speed = 1;
  float share = 0.5f;  // of the strength that is left, on the left side
  bool begun = false, choosing = false, ended = false;
  Weak<UIBattleItem> actor;
  std::map<int, double> heard;  // when each sound was played last
  Weak<UIDialog> question;
};
