// The workshop and the smithy: which recipes of the place are made there and how often, and by how many people.
#pragma once
#include "Game/Entity/Place/Workshop.h"
#include "UI/Building/UIPageBuildBase.h"

class Item;
class ListCtrl;
class TextCtrl;
class UIThingSelItem;

class UIPageBuildItem : public UIPageBuildBase {
 public:
  void Refresh() override;
  void OnBtnMany();  // of the recipe that is shown
  void OnBtnFree();  // as many people as the plan needs

 protected:
  std::string Head() override;
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageBuildItem>;
  void ShowPlan();
  void ShowMaterials(Item* recipe);
  void OnProductSel(Ref<UIThingSelItem> item);
  void OnMaterialSel(Ref<UIThingSelItem> item);
  void AskHowMany(Ref<Item> recipe);
  void OnBtnApply();

  Weak<ListCtrl> listTo, listFrom;
  Weak<SceneObject> nothing, btnMany;
  Weak<TextCtrl> textFrom, textNeed;
  Weak<InputField> inputPeople;
  Workshop::Plan plan;  // not yet settled
  std::string chosen;   // whose materials are shown
};
