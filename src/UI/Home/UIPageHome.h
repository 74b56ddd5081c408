// The first page of a life: who the player is and how they are, who is here this year, the fights that are agreed, and
// where and on what the next year is spent. It holds nothing of its own and redraws what an event concerns.
#pragma once
#include "Engine/Core/Geometry.h"
#include "Framework/System/UI/PageBase.h"

class Box;
class FightAppoint;
class IconCtrl;
class ListCtrl;
class Place;
class PlaceMember;
class Role;
class RoleFeel;
class TextCtrl;
class Thing;

class UIPageHome : public PageBase {
 public:
  // Set in the template.
  Weak<ListCtrl> listPlaceRoles, listAppointedRoles;
  Weak<SceneObject> goFights;              // while a fight is agreed on
  Weak<SceneObject> btnAppoint, btnFight;  // all at once, from three people on
  Weak<TextCtrl> textName, textPower, textAppoint, textHealth, textFp, textMoney, textDesc, textPost, textRelation,
      textGood, textHere, textAim;
  Weak<TextCtrl> textHealthOf;  // health or stamina: what the number is of
  Weak<Box> imageHp, imageSp, imageFp;
  Weak<SceneObject> btnHealth, btnRelation, btnAim, goFp, goWorn;
  std::vector<Weak<IconCtrl>> worn;
  Weak<IconCtrl> icon;
  // The next year: where, and what there; each with what it brings.
  Weak<TextCtrl> textPlace, textPlaceGain, textAction, textActionGain, textYear;
  Color badColor{0.65f, 0.22f, 0.17f, 1};

  void UpdateData();
  void UpdateMyState();
  void UpdateUser();
  void UpdateName();
  void UpdateDesc();
  void UpdateRelation();
  void UpdateAction();
  void ToggleHealth();
  void ShowNewPeople();

  // People and appointments.
  void UpdatePlace();
  void ShowHowMany();  // people are listed here
  void UpdateAppointed();
  void AppointFight(const Ref<Role>& role);
  void Fight(const Ref<FightAppoint>& appoint);
  // Asks first. `action` takes the fee, if there is anything to do.
  void AskFee(int question, void (UIPageHome::*action)(int fee));
  void AppointAllPlaceRoles(int fee);
  void FightAllAppointed(int fee);
  static std::ptrdiff_t DueFights();

  void OnActivate() override;

  // What the template's lists and buttons call.
  void OnPlaceRoleSelect(int index, Ref<SceneObject> item);
  void OnAppointedRoleSelect(int index, Ref<SceneObject> item);
  void OnBtnAction();
  void OnBtnRelation();
  void OnBtnWorld();
  void OnBtnProperty();
  void OnBtnPost();
  void OnBtnAim();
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
  void AddPlaceRole(Role* role);
  void ShowTieWith(const std::string& id);
  void ShowManyButtons();
  void ShowHealth();
  void ShowFp();
  void ShowMind();
  void ShowGood();
  void ShowWorn();
  void ShowAim();
  void Blink(bool on);

  void OnNewWindows();
  void OnGameStart();
  void OnNextRound();
  void OnRoleSetAppoint(Ref<FightAppoint> appoint, Ref<Role> role);
  void OnRoleSetPower(Ref<Role> role);
  void OnRoleRemove(const std::string& id);
  void OnFeel(Ref<RoleFeel> feel);
  void OnRelation(Ref<RoleFeel> feel);
  void OnName(Ref<Thing> named);
  void OnHp();
  void OnLevel();
  void OnThing(Ref<Role>, Ref<Thing> thing);
  void OnEquip(Ref<Thing> thing);
  void OnThingGrown(Ref<Thing> thing);
  void OnMemberType(Ref<PlaceMember> member);
  void OnPlaceName(Ref<Place> place);
  void OnNewPeople();

  bool peopleDirty = true;
};
