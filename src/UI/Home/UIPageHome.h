// The first page of a life: who the player is and how they are, who is here this year, and the fights that are agreed.
// It holds nothing of its own and redraws what an event concerns.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Framework/System/UI/PageBase.h"

class Box;
class FightAppoint;
class IconCtrl;
class Image;
class ListCtrl;
class Place;
class PlaceMember;
class Role;
class TextCtrl;
class Thing;

class UIPageHome : public PageBase {
 public:
  // Set in the template. The lists of places, relations and the best score may be missing.
  Weak<ListCtrl> listPlace, listPlaceRoles, listAppointedRoles;
  Weak<SceneObject> goFights;              // while a fight is agreed on
  Weak<SceneObject> btnAppoint, btnFight;  // all at once, from three people on
  Weak<TextCtrl> textPlace, textName, textPower, textAppoint, textAge, textHealth, textFp, textMoney, textHi, textDesc,
      textRelation, textGood;
  Weak<Box> imageHp, imageSp, imageFp, imageAge, imageExp;
  Weak<IconCtrl> icon;
  Weak<Image> imageAction;  // what the player does this year
  Weak<TextCtrl> textAction;
  Color badColor{0.65f, 0.22f, 0.17f, 1}, selectedColor{0, 1, 0.38039216f, 1};

  void UpdateData();
  void UpdateMyState();
  void UpdateUser();
  void UpdateName();
  void UpdateDesc();
  void UpdateRelation();
  void UpdateAction();
  void SetBars(int64_t sp, int64_t hp, int64_t hpmax);
  void ToggleHealth();

  // Places, people, appointments.
  void UpdatePlaceList();
  void UpdatePlace();
  void UpdateAppointed();
  void AppointFight(const Ref<Role>& role);
  void Fight(const Ref<FightAppoint>& appoint);
  void SelectPlace(int index);
  static void UpdateRolePower(SceneObject* item, Role* role);
  // Asks first. The fee is only taken when something came of it.
  void PayFee(int (UIPageHome::*action)());
  int AppointAllPlaceRoles();  // how many
  int FightAllAppointed();

  void OnActivate() override;

  // What the template's lists and buttons call.
  void OnPlaceSelect(int index, Ref<SceneObject> item);
  void OnPlaceRoleSelect(int index, Ref<SceneObject> item);
  void OnAppointedRoleSelect(int index, Ref<SceneObject> item);
  void OnBtnAction();
  void OnBtnRelation();
  void OnBtnWorld();
  void OnBtnProperty();
  void OnBtnTask();
  void OnBtnAct();
  void OnBtnFp();
  void OnBtnHealth();
  void OnBtnAppoint();
  void OnBtnFight();
  void OnBtnYear();  // spends the year where the player is

 protected:
  void OnAwake() override;
  void OnStartHook() override;

 private:
  void AddPlaceItem(const std::string& id);
  int FindPlaceItem(const std::string& id);
  void AddPlaceRole(Role* role);
  void AddAppointedItem(FightAppoint* appoint);
  void ShowRole(SceneObject* item, Role* role, bool fresh);
  void ShowManyButtons();
  void ShowAge();
  void ShowHealth();
  void ShowFp();
  void ShowMind();
  void ShowGood();
  void ShowExp();
  void Blink(bool on);

  void OnGameStart();
  void OnNextRound();
  void OnRoleSetAppoint(Ref<FightAppoint> appoint, Ref<Role> role);
  void OnRoleSetPower(Ref<Role> role);
  void OnRoleRemove(const std::string& id);
  void OnHp();
  void OnLevel();
  void OnThing(Ref<Role>, Ref<Thing> thing);
  void OnMemberType(Ref<PlaceMember> member);
  void OnPlaceRemove(Ref<Place> place);
  void OnPlaceAdd(Ref<Place> place);
  void OnPlaceName(Ref<Place> place);
  void OnPlaceAddRoundRole(Ref<Place>, Ref<Role> role);

  bool placeListDirty = true;
  int selectedPlaceIndex = -1;
};
