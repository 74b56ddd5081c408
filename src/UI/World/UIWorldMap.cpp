/*
 * Shows the country as a grid of road tiles and place points and keeps the points in step with the
 * game. The first showing builds the grid from WorldSystem; later ones reuse it and switch on the
 * points of the places PlaceSystem lists now. While the window lives, events rename, redraw,
 * select or hide single points, found by place id in `points`. Taps open UIPlace beside the map or
 * try to found a place on a tile, which is refused where its seal or name would cover another's.
 */
#include "UI/World/UIWorldMap.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/World/WorldSystem.h"
#include "UI/World/MapMgr.h"
#include "UI/World/UIWorldMapPoint.h"
#include "UI/World/WorldMapGround.h"

MEMBERS(UIWorldMap, UIWindow, mapMgr, ground, OnTile, OnObj, OnBtnFound)

void UIWorldMap::OnAwake() {
  UIWindow::OnAwake();
  handle(Event::PlaceSet, {this, &UIWorldMap::OnPlaceSet});
  handle(Event::PlaceRemove, {this, &UIWorldMap::OnPlaceRemove});
  handle(Event::PlaceName, {this, &UIWorldMap::OnPlaceName});
  handle(Event::PlaceSettings, {this, &UIWorldMap::OnPlaceSettings});
  // The bar below stays in reach: who turns to one of its pages leaves the map.
  for (Toggle* page : Pages()) page->onPressed.Add({this, &UIWorldMap::Hide});
}

void UIWorldMap::OnShow() {
  UIWindow::OnShow();
  // Comes before the ground, which needs the map size that is set in here.
  InitMap();
  ground->Show(*mapMgr);  // a story may have let a river in
  for (const std::string& id : Ids(PlaceSystem::active->PlaceIds())) {
    auto point = Point(id);
    if (!point) {
      AddPlacePoint(id);
      continue;
    }
    point->Owner()->SetActive(true);
    // Other points keep the icon and flag they already carry; only their names are written anew,
    // by ShowNames.
    if (!PlaceSystem::IsPlaceNew(id)) continue;
    auto place = PlaceSystem::active->GetPlace(id);
    ShowPlace(*point, *place);
  }
  // After the loop above, so that a place named in both lists ends up hidden.
  for (const std::string& id : PlaceSystem::active->DiePlaces()) HidePoint(id, true);
  ShowNames();
  const std::string here = GameUtil::CurGame()->PlaceId();
  SelectPoint(here);
  // If the current place has no point, the keys begin where they did before.
  if (selPoint) keysBegin = selPoint->Owner();
  UpdateOrder();
  // Heard only while the map is shown, since the answer is a scene on it. A place added meanwhile
  // gets its point from the loop above at the next showing.
  Common::On(Event::PlaceAdd, {this, &UIWorldMap::OnPlaceAdd});
  MarkBar(true);
  const std::string asked = C::IsSet(windowParam) ? windowParam : here;
  // The parameter may carry more behind a semicolon. Only the first part has to be a place with a
  // point; UIPlace gets the whole text.
  if (!Point(Split(asked, ";")[0])) return;
  if (auto panel = GameUtil::ShowWindow("UIPlace", asked)) panel->AddCanvas()->keys = {};  // they begin on the map
}

void UIWorldMap::OnHide() {
  UIWindow::OnHide();
  Common::Off(Event::PlaceAdd, {this, &UIWorldMap::OnPlaceAdd});
  MarkBar(false);
  LightGround(false);
  App::UI()->Hide("UIPlace");
}

// The whole country lies beside the panel, also where margins at the sides leave it less room.
void UIWorldMap::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  const float wide = mapMgr->cellSize.x * static_cast<float>(mapMgr->mapSize.x);
  // A country of 20 columns at 40 is 800 wide; in a space of 600 the scale is 0.75. It never goes
  // above 1. Ground and layers need the same scale, or rivers and roads would slip away from the
  // cells.
  const float scale = std::min(1.0f, mapMgr->Owner()->Size().x / wide);
  ground->Owner()->SetScale({scale, scale});
  for (auto& layer : mapMgr->objs) layer->SetScale({scale, scale});
}

// Of the game, as its bar shows them.
std::vector<Toggle*> UIWorldMap::Pages() const {
  auto game = App::UI()->GetWindow("UIGame");
  auto pages = game ? game->Owner()->GetAllBelow<Toggle>(true) : std::vector<Toggle*>();
  // MarkBar finds the pages through this same test, so each style it sets must begin with
  // "dark-tab", or it could not set the page back later.
  std::erase_if(pages, [](Toggle* page) {
    auto box = page->Owner()->Get<Box>();
    return !box || !box->Style().starts_with("dark-tab");
  });
  return pages;
}

// The bar shows where the player is looking.
void UIWorldMap::MarkBar(bool here) {
  for (Toggle* page : Pages()) page->Owner()->Get<Box>()->SetStyle(here ? "dark-tab-away" : "dark-tab");
  auto game = App::UI()->GetWindow("UIGame");
  // Done after the loop, so that this button keeps its own style even if it is one of the pages.
  if (SceneObject* world = game ? game->Owner()->Find("BtnWorld").Get() : nullptr)
    world->Get<Box>()->SetStyle(here ? "dark-tab-on" : "dark-tab");
}

// --- What stands on the map

void UIWorldMap::InitMap() {
  // True from the second call on: tiles and points are made once, and later calls only switch the
  // points off for OnShow to switch on again.
  if (std::exchange(inited, true)) {
    for (auto [id, point] : points.Each())
      if (point) point->Owner()->SetActive(false);
    return;
  }
  // Set before the first AddObj, which works out both position and name from it.
  mapMgr->mapSize = WorldSystem::active->size;
  for (auto& [index, tile] : WorldSystem::active->AllTileData()) mapMgr->AddObj(tile->pos.x, tile->pos.y, Tiles);
  for (auto [id, place] : WorldSystem::active->AllObjData().Each()) {
    auto row = PlaceSystem::active->GetPlaceData(place->tid);
    if (!row) continue;
    auto* point = AddPoint(place->tid, place->pos.x, place->pos.y);
    point->Icon(ConfigRowUtil::GetIconSprite(row));
    point->Flag(row->Int("good"));
  }
}

UIWorldMapPoint* UIWorldMap::AddPoint(const std::string& placeId, int x, int y) {
  auto point = mapMgr->AddObj(x, y, Points)->Get<UIWorldMapPoint>();
  point->tid = placeId;
  points[placeId] = point;
  return point.Get();
}

void UIWorldMap::AddPlacePoint(const std::string& placeId) {
  auto place = PlaceSystem::active->GetPlace(placeId);
  if (!place) return;
  const int x = place->Column("x").ToInt(), y = place->Column("y").ToInt();
  // A place that already has a point is only moved. Moving also renames the object, so UpdateOrder
  // has to follow.
  if (auto point = Point(placeId)) return mapMgr->SetObjPos(point->Owner(), x, y);
  auto* point = AddPoint(placeId, x, y);
  // Before ShowPlace, because Name chooses the width of the label by this flag.
  point->Narrow();
  ShowPlace(*point, *place);
}

void UIWorldMap::ShowPlace(UIWorldMapPoint& point, Place& place) {
  point.Name(place.DisplayName());
  point.Icon(place.IconSprite());
  point.Flag(place.SeenAs());
}

// As they are called now, in the language of now.
void UIWorldMap::ShowNames() {
  // Hidden points are renamed too, so they are right when they are shown again.
  for (auto [id, point] : points.Each())
    if (point) point->Name(Place::GetPlaceName(id.Str()));
}

void UIWorldMap::SelectPoint(const std::string& placeId) {
  // An id without a point, such as "", gets past this while something is selected, and so clears
  // the selection.
  if (selPoint && selPoint->tid == placeId) return;
  if (selPoint) selPoint->Sel(false);
  selPoint = Point(placeId);
  if (selPoint) selPoint->Sel(true);
}

void UIWorldMap::Choose(const std::string& placeId) {
  // Kept apart from selPoint: the place shown beside the map and the one where the player is can
  // differ or be the same.
  if (chosenPoint) chosenPoint->Chosen(false);
  chosenPoint = Point(placeId);
  if (chosenPoint) chosenPoint->Chosen(true);
}

void UIWorldMap::HidePoint(const std::string& placeId, bool hide) {
  if (auto point = Point(placeId)) point->Owner()->SetActive(!hide);
}

// What stands lower is drawn over what stands behind it.
void UIWorldMap::UpdateOrder() {
  // A copy, since SetSiblingIndex rearranges the children while the loop runs.
  std::vector<Ref<SceneObject>> order = mapMgr->objs.at(Points)->Children();
  // Rows grow upward, so a greater index stands further up. With 10 columns, cell 23 comes before
  // cell 5 and is drawn first.
  std::stable_sort(order.begin(), order.end(),
                   [](auto& a, auto& b) { return ClassExtention::ToInt(a->name) > ClassExtention::ToInt(b->name); });
  for (size_t i = 0; i < order.size(); ++i) order[i]->SetSiblingIndex(static_cast<int>(i));
}

// --- Taps

// The nearest one over which the seal or the name of another place there would lie.
Found<Place> UIWorldMap::PlaceInTheWay(const SceneObject& tile) const {
  const Vec2 middle = tile.WorldArea().Center();
  Weak<UIWorldMapPoint> nearest;
  float least = 0;
  for (auto [id, point] : points.Each()) {
    // A hidden point takes no room, so the ground of a place that is gone can be used again.
    if (!point || !point->Owner()->ActiveSelf()) continue;
    const auto there = point->Covers();
    // Both rectangles of the new place are held against both of the old one, so a name over a seal
    // counts as well as a seal over a seal.
    const bool meets = std::ranges::any_of(point->NewOneCovers(middle), [&](const Rect& mine) {
      return std::ranges::any_of(there, [&](const Rect& theirs) { return mine.Overlaps(theirs); });
    });
    // Measured to the middle of the seal. If two places are in the way at 30 and 50, the one at 30
    // is named in the tip.
    const float far = (there[0].Center() - middle).Length();
    if (meets && (!nearest || far < least)) nearest = point, least = far;
  }
  return nearest ? PlaceSystem::active->GetPlace(nearest->tid) : nullptr;
}

void UIWorldMap::OnTile() {
  // The tap brings no argument, so the tile is found as the parent of the button selected last;
  // OnObj finds its point the same way.
  auto button = UISystem::CurrentSelectedObject();
  auto tile = button ? button->Parent() : nullptr;
  if (!tile) return;
  // The same test as in LightGround, so a tap on a tile that is lit there is not turned down for a
  // neighbour.
  if (auto neighbour = PlaceInTheWay(*tile)) return UITip::ShowTip(C::Format(20684, {neighbour->DisplayName()}));
  const MapCell at = mapMgr->GetObjPos(tile.Get());
  // Without tile data for the cell the tap does nothing.
  if (auto road = WorldSystem::active->GetTileData(at.x, at.y))
    PlaceSystem::active->TryCreatePlace(GameUtil::Player(), road->pos.x, road->pos.y);
}

void UIWorldMap::OnObj() {
  auto button = UISystem::CurrentSelectedObject();
  auto owner = button ? button->Parent() : nullptr;
  if (auto point = owner ? owner->Get<UIWorldMapPoint>() : nullptr) GameUtil::ShowWindow("UIPlace", point->tid);
}

void UIWorldMap::OnBtnFound() {
  LightGround(true);
  UITip::ShowTip(21009);
}

// By keyboard one gets there only while it is lit: the country has some hundred steps of road.
void UIWorldMap::LightGround(bool on) {
  for (auto& tile : mapMgr->objs.at(Tiles)->Children()) {
    // With `on` false the search through the points is skipped. Each tile must have a child named
    // "light" and a Selectable below it, since neither is tested for.
    const bool lit = on && !PlaceInTheWay(*tile);
    tile->Find("light")->SetActive(lit);
    tile->GetBelow<Selectable>()->byKeys = lit;
  }
}

// --- Events

void UIWorldMap::OnPlaceSet(Ref<Place> place) { SelectPoint(place ? place->tid : ""); }
void UIWorldMap::OnPlaceRemove(Ref<Place> place) { HidePoint(place->tid, true); }
void UIWorldMap::OnPlaceAdd(Ref<Place> place) {
  // The light was worked out without the new place, so it goes out before the point is added.
  LightGround(false);
  AddPlacePoint(place->tid);
  UpdateOrder();
  // The window may be closed or gone when this runs, hence the weak pointer and the test.
  // `pressed` is called either way: at once when there is nothing to show, otherwise at the end of
  // the tween.
  EventLog::Show([self = Weak<UIWorldMap>(this), place](GameCallback pressed) {
    auto point = self && self->IsShowing() ? self->Point(place->tid) : nullptr;
    if (!point) {
      pressed();
      return;
    }
    GameUtil::ShowWindow("UIPlace", place->tid);
    self->ShowPlace(*point, *place);  // by now it has a founder
    self->PressSeal(*point, std::move(pressed));
  });
}

// The seal comes down, and the name is written out below it.
void UIWorldMap::PressSeal(UIWorldMapPoint& point, GameCallback then) {
  SceneObject* seal = point.Owner();
  // The place must still exist here; its name is copied, so the animation does not need the place
  // itself.
  const std::string name = PlaceSystem::active->GetPlace(point.tid)->DisplayName();
  auto write = [written = Weak<UIWorldMapPoint>(&point), name](float letters) {
    // The number of letters grows in fractions and is cut to a whole one: at 3.7 the first three
    // are shown. The point is held weakly, as it may go before the tween ends.
    if (written) written->Write(std::string(CutUtf16(name, 0, static_cast<int>(letters))));
  };
  // Emptied before the tween starts, so the full name is not seen while the seal comes down.
  point.Write("");
  seal->SetScale({3, 3});
  Tween(seal)
      .Scale(1, 0.3)
      .Ease(Easing::InCubic)
      .Change(0, static_cast<float>(Utf16Length(name)), 0.7, write)
      .Wait(0.5)
      .Then(std::move(then));
}
void UIWorldMap::OnPlaceSettings(Ref<Place> place) {
  // A place without a point is passed over; its look is read when it gets one.
  if (auto point = Point(place->tid)) ShowPlace(*point, *place);
}
void UIWorldMap::OnPlaceName(Ref<Place> place) {
  if (auto point = Point(place->tid)) point->Name(place->DisplayName());
}
