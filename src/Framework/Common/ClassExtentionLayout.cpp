/*
 * Measures and moves interface elements in the space of their canvas, scrolls views, and fills
 * texts by id. GetRect is the base: GetSize reads its result, and SetRect compares the wanted
 * rectangle with it to correct the offsets.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"
#include "Framework/Common/ClassExtention.h"
#include "Framework/Common/Common.h"

Rect ClassExtention::GetRect(const SceneObject* element) {
  if (!element) return {};
  // The recursion climbs to the canvas or to an element without parent, whose own area is the
  // start for those below.
  if (element->Get<Canvas>() || !element->Parent()) return element->Area();
  Rect in = GetRect(element->Parent());
  // Anchors are fractions of the parent, offsets are added to them. In a parent of 200 by 100 at
  // (0, 0), anchors (0, 0) and (1, 1) with offsets (10, 10) and (-10, -10) give corners (10, 10)
  // and (190, 90).
  Vec2 min = in.Min() + in.Size() * element->AnchorMin() + element->OffsetMin();
  Vec2 max = in.Min() + in.Size() * element->AnchorMax() + element->OffsetMax();
  return {min.x, min.y, max.x - min.x, max.y - min.y};
}

Vec2 ClassExtention::GetSize(const SceneObject* element) { return GetRect(element).Size(); }

void ClassExtention::SetSize(SceneObject* element, float width, float height) { element->SetSize({width, height}); }

void ClassExtention::SetRect(SceneObject* element, const Rect& rect) {
  Rect now = GetRect(element);
  // The anchors stay, so a corner moves by just what its offset changes: from x 10 to 25 adds 15.
  element->SetOffsets(element->OffsetMin() + rect.Min() - now.Min(), element->OffsetMax() + rect.Max() - now.Max());
}

void ClassExtention::LogOffsets(const SceneObject* element) {
  auto text = [](Vec2 v) { return "(" + NumberText(v.x) + ", " + NumberText(v.y) + ")"; };
  Log::Info("offset:{0}-{1}, sizeDelta:{2}",
            {text(element->OffsetMin()), text(element->OffsetMax()), text(element->SizeDelta())});
}

void ClassExtention::ScrollTo(ScrollView* view, float x, float y) {
  // Depth is kept; x and y alone change.
  view->content->SetPosition({x, y, view->content->Position().z});
}

void ClassExtention::ScrollToEnd(ScrollView* view) {
  const Vec2 now = view->NormalizedPosition();
  view->SetNormalizedPosition(view->vertical ? Vec2{now.x, 0} : Vec2{1, now.y});  // what fits stays where it is
}

void ClassExtention::SetTextId(Text* text, const Value& id) { text->SetText(Common::GetText(id.ToStr())); }
