/*
 * Gives the building pages their shared refresh, access to the window's place and building, and
 * bounded number fields.
 */
#include "UI/Building/UIPageBuildBase.h"

#include "Engine/UI/InputField.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "UI/Building/UIPlaceBuilding.h"

MEMBERS(UIPageBuildBase, PageBase, upDesc)

UIPlaceBuilding& UIPageBuildBase::TheWindow() { return *WindowAs<UIPlaceBuilding>(); }
Place& UIPageBuildBase::ThePlace() { return *TheWindow().ItsPlace(); }
Building& UIPageBuildBase::TheBuilding() { return *TheWindow().ItsBuilding(); }

void UIPageBuildBase::OnActivate() {
  PageBase::OnActivate();
  // The window may have no building yet, and Refresh would dereference it.
  if (TheWindow().ItsBuilding()) Refresh();
}

void UIPageBuildBase::Refresh() { ShowRoom(); }

void UIPageBuildBase::ShowRoom() {
  Building& building = TheBuilding();
  TheWindow().Head(Head());
  // Tells the room one level further: at level 3 it shows CapacityAt(4).
  TheWindow().SetUpgrade(C::Format(upDesc, {GameUtil::BigNumText(building.CapacityAt(building.Level() + 1))}));
}

int UIPageBuildBase::Number(InputField& field) { return ClassExtention::ToInt(field.GetText()); }

int UIPageBuildBase::Bound(InputField& field, int most) {
  // A negative limit counts as 0, since clamp needs ordered bounds. With a limit of 100, 150
  // becomes 100.
  const int typed = Number(field), kept = std::clamp(typed, 0, std::max(0, most));
  if (kept != typed || field.GetText().empty()) field.SetText(std::to_string(kept));
  return kept;
}
