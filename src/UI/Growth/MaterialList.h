// The things that may be given up for a step: a tap puts one in, as many as are missing, or takes it out again. Goes on
// a list of "Prefab/UIThingSelItem"s, and tells "chosen" whenever the choice has changed.
#pragma once
#include "Framework/App/BaseScript.h"
#include "Game/Growth/Material.h"

class ListCtrl;
class UIThingSelItem;

class MaterialList : public BaseScript {
 public:
  // The rule must last as long as it is shown.
  void Show(const Material& rule, Material::Given chosen = {});
  void Choose(Material::Given chosen);
  void ChooseEnough() { Choose(material->Enough()); }
  const Material::Given& Chosen() const { return given; }
  bool Empty() const;  // there is nothing to give

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<MaterialList>;
  void OnItemSel(Ref<UIThingSelItem> item, bool selected);
  std::string NumberOf(ThingItem& offer) const;

  const Material* material = nullptr;
  Material::Given given;
};
