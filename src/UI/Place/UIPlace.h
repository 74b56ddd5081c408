// A place: what it is like, who belongs to it, what the player can do there, and the button that spends the year there.
//
// It stands beside the world map, or over a dimmed screen when something else opened it. The parameter is the place, or
// "PLACE;WORK" for whoever comes for that work: it is chosen already.
#pragma once
#include "Framework/System/UI/UIDialog.h"

class EditNameButton;
class IconCtrl;
class ListCtrl;
class Place;
class PlaceMember;
class RoleFeel;
class UIPlaceMemberItem;

class UIPlace : public UIDialog {
 public:
  void OnShow() override;
  void OnHide() override;

  // For the buttons of the template.
  void OnBtnEnter();
  void OnBtnFight();
  void OnBtnAction();
  void OnBtnProperty();
  void OnBtnGive();
  void OnBtnBag();
  void OnBtnPlace();
  void OnBtnMgr();
  void OnBtnMgrEx();
  void OnBtnWood();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlace>;
  using Objects = std::vector<Weak<SceneObject>>;

  void ShowPlace();
  bool IsRuin() const;
  void UpdateEnter();
  void ShowWood();
  void OnRename(const std::string& name);
  void DoFight();

  void GoToPlace();
  void ShowWork();

  void OnMemberRemove(Ref<Place>, const std::string& id);
  void OnMemberAdd(Ref<Place>, const std::string& id);
  void OnMemberType(Ref<PlaceMember> member);
  void OnPlayerFeel(Ref<RoleFeel> feel);
  void ShowName();
  void ShowPeople();
  void ShowFeel(int feel);
  void ShowAll();
  std::vector<UIPlaceMemberItem*> Items();

  Weak<ListCtrl> list;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> textDesc, textPower, textGoodType, textFeel, textBtnEnter, textGood, textFame, textPeople, textThing,
      textForbid, textWood;
  Weak<SceneObject> goInteract, btnEnter, btnPlace, btnMgrEx, btnWood;
  Objects enterObjs, leaderObjs, leaderObjsOther;  // for members, for the leader, for the leader of another place
  Weak<EditNameButton> editName;
  std::string placeId;
  Ref<Place> place;
};
