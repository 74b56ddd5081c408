// One building of a place: what it is for, the page of its kind, and what came of its last year. The parameter is
// "place;key", the key being that of the building among the things of the place.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Place/Building.h"

class ButtonCtrl;
class IconCtrl;
class TextCtrl;
class Thing;

class UIPlaceBuilding : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;

  Found<Place> ItsPlace() const { return place.Get(); }
  Found<Building> ItsBuilding() const { return building.Get(); }

  // For its pages: the line right of the name, what one more level brings, and the one thing to press.
  void Head(const std::string& text);
  void SetUpgrade(const std::string& brings);
  void SetPositiveButton(const std::string& label, GameCallback cb);
  void ShowPurse();

  // For the buttons of the template.
  void OnBtnNegative();
  void OnBtnPositive();
  void OnBtnRemove();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPlaceBuilding>;
  void Refresh();
  void OnThing(Ref<Role> owner, Ref<Thing> thing);
  void Remove();

  Weak<IconCtrl> icon;
  Weak<TextCtrl> textTitle, desc, head, told, textPurse, textNegative, textBrings, textPositive;
  Weak<ButtonCtrl> btnNegative, btnPositive;
  Weak<SceneObject> goUpOver, btnRemove;
  std::vector<Weak<SceneObject>> pages;  // by kind
  Ref<::Place> place;
  Ref<Building> building;
  GameCallback onPositive;
};
