// What stands on the ground of a place, and what can still be built there: from the common purse or from one's own.
#pragma once
#include "Game/Entity/Place/Place.h"
#include "UI/Place/PlacePage.h"

class Box;
class ListCtrl;
class Role;
class TextCtrl;
class Thing;

class UIPagePlaceBuild : public PlacePage {
 public:
  void OnBtnBuild(int index, Ref<SceneObject> item);
  void OnBtnOpen(int index, Ref<SceneObject> item);

 protected:
  void OnAwake() override;
  void Refresh() override;

 private:
  friend struct MembersOf<UIPagePlaceBuild>;
  void Build(const ::Place::Plan& plan, const Ref<Role>& payer);
  void OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing);

  Weak<TextCtrl> textMoney, textLand;
  Weak<Box> ground;
  Weak<SceneObject> nothing;
  Weak<ListCtrl> listBuild, listBuilding;
  std::vector<::Place::Plan> plans;
};
