// A person: who they are, what they feel toward the player, what they have, and what one can do with them this year.
#pragma once
#include "Framework/System/UI/UIDialog.h"

class Box;
class EditNameButton;
class Image;
class ListCtrl;
class Role;
class RoleFeel;
class Toggle;

class UIDialogAppoint : public UIDialog {
 public:
  static inline Ref<Role> role;         // the one that is shown, or was last
  static inline bool showDrop = false;  // what they would leave after a fight, instead of what they have

  // The button to press arranges a fight, begins an arranged one, or only closes.
  static Found<UIDialogAppoint> ShowAppoint(const Ref<Role>& role, GameCallback callback);
  static Found<UIDialogAppoint> ShowAppointed(const Ref<Role>& role, GameCallback callback, bool toTheDeath = false);
  static Found<UIDialogAppoint> ShowInteract(const Ref<Role>& role);
  static Found<UIDialogAppoint> ShowRole(const Ref<Role>& role);

  void OnShowBefore() override;
  void OnShow() override;
  void OnHide() override;

  // For the buttons of the template.
  void OnBtnTalk();
  void OnBtnGive();
  void OnBtnTies();
  void OnBtnChild();
  void OnBtnPlay();
  void OnBtnLove();
  void OnBtnTeam();
  void OnBtnAttack();
  void OnBtnBuy();
  void OnBtnProperty();
  void OnBtnSkip();
  void OnBtnMend();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIDialogAppoint>;
  void ShowButtons();
  void ShowStanding();
  void ShowPrices();
  void ShowPower();
  void ShowFeel(int feel);
  void UpdateList();
  void ShowTitle();
  void OnDropToggle(bool on);
  void OnPlayerFeel(Ref<RoleFeel> feel);
  void ShowStake(const std::string& text);
  void ShowReadiness();
  void SetNext(bool fight);

  bool toTheDeath = false;
  Weak<ListCtrl> list;
  Weak<Image> icon;
  Weak<TextCtrl> textPower, textPlace, textRank, textFeel, textDesc, textStake;
  Weak<Box> feelProg;  // in a bar of its own
  Weak<SceneObject> btnTeam, btnPlay, btnTies, btnChild, btnMakeLove, btnBuy, btnAttack, btnSkip, btnMend, btnProperty,
      goInteract, goPoison, tip;
  Weak<Toggle> togDrop;
  Weak<EditNameButton> editName;
};
