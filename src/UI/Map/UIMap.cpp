/*
 * Walks the player's figure over the current floor and shows what that costs and how the player
 * is. ShowFloor has to set map, figure and trail before the rest can work. Taps and direction
 * buttons both lead to Step, which asks the map, takes the price and moves the figure; at the end
 * of the move its callback chooses between an event, a newer tap and the next step. The way being
 * walked and the way under the mouse share path and pathIndex, so StopWalk clears them in between.
 */
#include "UI/Map/UIMap.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Engine/World/CameraFollow.h"
#include "Engine/World/Fog.h"
#include "Engine/World/Trail.h"
#include "Engine/World/WorldView.h"
#include "Framework/App/App.h"
#include "Framework/Common/Utility/TilemapMgr.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapSystem.h"
#include "UI/Map/HudMgr.h"

MEMBERS(UIMap, UIWindow, hudMgr, textTitle, textMoney, textPower, textAppoint, textHealth, textAge, textFp, textMonster,
        textKey, textName, textStep, textPrice, imageHp, imageSp, imageFp, showMask, icon, iconMe, view, price,
        OnBtnMap, OnBtnMove, CmdHp, CmdFp, CmdProperty, CmdBag, CmdExit)

namespace {
using GameUtil::Player;

std::string Big(int64_t number) { return GameUtil::BigNumText(number); }

SceneObject& Ground() { return *GameUtil::CurGame()->tilemapMgr->Owner(); }
Found<Fog> TheFog() { return Ground().GetBelow<Fog>(true); }

constexpr MapCell kSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by Direction
}  // namespace

// --- Coming and going

void UIMap::OnShow() {
  UIWindow::OnShow();
  App::UI()->HideLevel("UIMap");
  ShowFloor();
  if (!map) return;
  removeHandlers();  // shown for the next floor without a pause
  for (const char* event : {Event::RoleSetSp, Event::RoleSetHp, Event::RoleSetHpMax, Event::RoleSetFp,
                            Event::RoleSetAge, Event::RoleSetPower})
    handleAbout(Player, event, {this, &UIMap::UpdateMyState});
  for (const char* event : {Event::RoleSetAppoint, Event::RoleSetAppointTeam}) handle(event, {this, &UIMap::OnEffort});
  handleAbout(Player, Event::RoleSetThing, {this, &UIMap::OnThing});
  handle(Event::MapObjRemove, {this, &UIMap::OnObjectGone});
  handle(Event::MapTriggerDown, {this, &UIMap::CmdExit});
  ShowTitle();
  ShowEnemies();
  ShowKeys();
  UpdateMyState();

  Tween::Kill(showMask);
  showMask->SetColor(Color::Named("ground"));
  Tween(showMask).Tint(Color::Named("ground").Faded(0), 1.5);
}

// Signs and labels stay when the same open floor is shown again. Otherwise signs is emptied here,
// which makes the last line name the stairs of the new floor.
void UIMap::ShowFloor() {
  Ref<Map> now = MapSystem::active->CurrentMap();
  if (!map || map->Closed || map != now) {
    hudMgr->ClearHudLayers();
    for (auto& sign : std::exchange(signs, {})) sign.place->Destroy();
    map = now;
  }
  StopWalk();
  if (!map) return Hide();
  map->Show();
  figure = map->player;
  trail = Ground().GetBelow<Trail>(true);
  SetFog(true);
  if (signs.empty()) NameStairs();
}

void UIMap::OnHide() {
  UIWindow::OnHide();
  removeHandlers();
  StopWalk();
  if (!map) return;
  SetFog(false);
  App::UI()->Show("UIGame");
  map->Hide();
}

// The fog lies over people, finds and names as well, and the camera goes where the figure goes.
void UIMap::SetFog(bool on) {
  auto fog = TheFog();
  SceneObject* who = on && figure ? figure->Owner() : nullptr;
  // Lets go of the old figure before Reset changes size and seen cells, and takes the new one only
  // afterwards. With on false, who is null, so fog and camera end up following nobody.
  fog->Follow(nullptr);
  if (on) fog->Reset(map->GetSize(), map->seen);
  fog->Follow(who);
  hudMgr->fog = fog;
  if (CameraFollow::active) CameraFollow::active->target = who;
}

void UIMap::NameStairs() {
  for (auto [tile, text] : {std::pair{Dungeon::UpStairs, 29003}, {Dungeon::DownStairs, 29004}}) {
    MapCell at;
    if (!map->FindTile(tile, at)) continue;
    auto place = SceneObject::New(C::Text(text), &Ground());
    place->SetWorldPosition(map->CellToWorld(at.x, at.y));
    signs.push_back({at, place, hudMgr->AddName(*place, {0, -0.39f}, C::Text(text), 0)});
  }
}

// --- What it shows

void UIMap::ShowTitle() { textTitle->SetTextRaw(MapSystem::active->FloorName(map->id)); }

void UIMap::ShowEnemies() { textMonster->SetTextFormat({map->EnemyCount()}); }

void UIMap::ShowKeys() {
  const int have = Player()->CountOf(Map::KeyThingId), need = map->KeyNeed();
  textKey->SetTextFormat({have, need});
  // White if the floor needs no key, whatever the player has; with a need of 3, 2 keys give red
  // and 3 give lime.
  textKey->t().SetColor(Color::Named(need < 1 ? "white" : have < need ? "red" : "lime"));
}

void UIMap::UpdateMyState() {
  auto me = Player();
  // Hp and Sp are both measured against HpMax, so the two bars share one scale: with 200 at most,
  // 150 Hp and 100 Sp fill 0.75 and 0.5. At least 1, to avoid dividing by zero.
  const float whole = static_cast<float>(std::max(1, me->HpMax()));
  textName->SetTextRaw(me->DisplayName());
  textPower->SetTextFormat({Big(me->Power())});
  textAppoint->SetTextFormat({Big(me->TeamMind())});
  textHealth->SetTextFormat({Big(me->Sp()), Big(me->HpMax())});
  imageSp->SetFillAmount(me->Hp() ? static_cast<float>(me->Sp()) / whole : 0);
  imageHp->SetFillAmount(static_cast<float>(me->Hp()) / whole);
  textFp->SetTextFormat({Big(me->Fp()), Big(me->FpMax())});
  imageFp->SetFillAmount(static_cast<float>(me->Fp()) / static_cast<float>(std::max(1, me->FpMax())));
  textMoney->SetTextRaw(Big(me->Money()));
  textAge->SetTextFormat({me->Age(), me->Life()});
  textStep->SetTextFormat({map->StepMind(), map->StepSp()});
  icon->SetSprite(me->IconSprite());
  iconMe->SetSprite(me->IconSprite());
}

void UIMap::OnEffort(Ref<Object>, Ref<Role> who) {
  if (who == Player()) UpdateMyState();
}

void UIMap::OnThing() {
  textMoney->SetTextRaw(Big(Player()->Money()));
  ShowKeys();
}

void UIMap::OnObjectGone() {
  if (map && !map->Closed) ShowEnemies();
}

// --- Walking

bool UIMap::CanWalk() const { return map && !map->Closed && map->visible && figure; }

// Forgets the way and whatever was to follow, but does not halt the figure: a step under way still
// runs to its end, where NextStep finds path empty. Whoever needs tapped must take it out first.
void UIMap::StopWalk() {
  path.clear();
  pathIndex = 0;
  moveQueue.clear();
  tapped.reset();
  pointed.reset();
  if (trail) trail->Show({});
  price->SetActive(false);
}

void UIMap::OnBtnMap(Vec2 world) {
  if (!CanWalk()) return;
  const MapCell cell = map->WorldToCell(world);
  if (figure->Moving())
    tapped = cell;
  else
    WalkTo(cell);
}

void UIMap::WalkTo(MapCell cell) {
  StopWalk();
  const int dx = cell.x - figure->pos.x, dy = cell.y - figure->pos.y;
  // True for a cell straight beside the figure, which is tried without a search, so that Step
  // decides what happens there. A diagonal cell gives 2 and goes through FindWay.
  if (dx * dx + dy * dy == 1)
    path = {cell};
  else if (!map->FindWay(cell, path))
    return UITip::ShowTip(4084);
  NextStep();
}

void UIMap::NextStep() {
  if (pathIndex >= path.size()) return StopWalk();
  const MapCell next = path[pathIndex++];
  if (!Step(next, {this, &UIMap::NextStep})) StopWalk();
}

void UIMap::OnBtnMove(int direction) {
  if (!CanWalk() || direction < 0 || direction > 3) return;
  // Directions pressed during a step wait in order, and the callback below takes one at the end of
  // each step. A tap drops them, as WalkTo calls StopWalk.
  if (figure->Moving()) return moveQueue.push_back(direction);
  path.clear();
  const MapCell by = kSteps[direction];
  Step({figure->pos.x + by.x, figure->pos.y + by.y}, {this, [this] {
                                                        if (moveQueue.empty()) return;
                                                        const int next = moveQueue.front();
                                                        moveQueue.pop_front();
                                                        OnBtnMove(next);
                                                      }});
}

// One cell further, if the floor allows it and the player can pay. What waits there comes before whatever was to
// follow.
bool UIMap::Step(MapCell to, GameCallback then) {
  // Comes before the checks, so the figure turns even if the step is refused; a step straight up
  // or down leaves it facing as it was.
  if (to.x != figure->pos.x) figure->Face(to.x - figure->pos.x);
  const int mindCost = map->StepMind(), spCost = map->StepSp();
  // Nothing happens there to somebody who cannot get there.
  const auto type = map->GetCellType(to.x, to.y);
  if (type != Map::CellType::Role && type != Map::CellType::Block) {
    if (Player()->TeamMind() < mindCost) return GameUtil::ConfirmStayRound(C::Text(29040)), false;
    if (Player()->Sp() < spCost) return UITip::ShowTip(3540), false;
  }
  GameCallback happens;
  // Pay comes after TryStep has agreed, so a refused step costs nothing. What the map puts into
  // happens is called only when the figure has arrived.
  if (!map->TryStep(figure.Get(), to, happens)) return false;
  map->Pay(mindCost, spCost);
  figure->MoveTo(to.x, to.y, {this, [this, happens, then] {
                                // Kept with the map, from which SetFog restores the fog when the
                                // floor is shown again.
                                map->seen = TheFog()->Seen();
                                if (happens) {
                                  StopWalk();
                                  happens();
                                } else if (tapped) {
                                  // Taken out before the call, because WalkTo starts with
                                  // StopWalk, which resets tapped.
                                  WalkTo(*std::exchange(tapped, std::nullopt));
                                } else if (then) {
                                  then();
                                }
                              }});
  return true;
}

// --- The way under the mouse, and the one that is being walked

void UIMap::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  if (!CanWalk() || !trail) return;
  for (auto& sign : signs)
    sign.label->SetActive(sign.at != figure->pos || figure->Moving());  // below the player's name
  // Forgetting pointed makes the way under the mouse be looked up anew after the step. The trail
  // is redrawn in each frame, since it starts at the moving figure.
  if (figure->Moving()) {
    pointed.reset();
    price->SetActive(false);
    return ShowWay();
  }
  Vec2 world;
  if (!view->Pointed(world)) {
    if (pointed) StopWalk();
    return;
  }
  const MapCell cell = map->WorldToCell(world);
  // Spares a search in each frame while neither the cell nor the figure has changed. As pointed is
  // set even where no way is found, a failed search is not repeated either.
  if (pointed == cell && pointedFrom == figure->pos) return;
  StopWalk();
  pointed = cell;
  pointedFrom = figure->pos;
  if (cell == figure->pos || TheFog()->Clarity(cell) <= 0 || !map->FindWay(cell, path)) return path.clear();
  ShowWay();
  const bool somebody = map->GetCellType(cell.x, cell.y) == Map::CellType::Role;
  // The cell where somebody stands is not counted: 5 cells on the way make 4 steps. Right beside
  // the figure that leaves 0, and no price appears.
  ShowPrice(path.size() - somebody, cell);
}

// As far as it leads over ground that the player has seen.
void UIMap::ShowWay() {
  std::vector<Vec2> points;
  if (pathIndex < path.size() || figure->Moving()) points.push_back(figure->Owner()->WorldPosition());
  // NextStep moves pathIndex on before the step begins: on the way into path[1] it is already 2,
  // so the line has to go back by one to include that cell.
  for (size_t i = figure->Moving() && pathIndex ? pathIndex - 1 : pathIndex; i < path.size(); ++i) {
    if (TheFog()->Clarity(path[i]) <= 0) break;
    points.push_back(map->CellToWorld(path[i].x, path[i].y));
  }
  trail->Show(std::move(points));
}

void UIMap::ShowPrice(size_t steps, MapCell at) {
  if (steps < 1) return;
  const auto count = static_cast<int64_t>(steps);
  textPrice->SetTextFormatId(count == 1 ? 29012 : 29001, {count, count * map->StepMind(), count * map->StepSp()});
  price->SetActive(true);
  const Vec2 point = Camera::Main()->WorldToScreenPoint(map->CellToWorld(at.x, at.y)), size = price->Size();
  const Rect room = view->Owner()->WorldArea();
  constexpr float kBelow = 62;
  // Keeps the panel 8 off the edges: in a view from 0 to 800, one that is 100 wide has its middle
  // between 58 and 742. std::clamp needs a view at least 16 wider than the panel.
  price->SetWorldPosition(Vec2{std::clamp(point.x, room.x + size.x / 2 + 8, room.Right() - size.x / 2 - 8),
                               std::max(point.y - kBelow, room.y + size.y + 8)});
}

// --- The buttons

void UIMap::CmdHp() { GameUtil::ShowRoleAction(0); }
void UIMap::CmdFp() { GameUtil::OpenMakeFp(); }
void UIMap::CmdProperty() { GameUtil::ShowWindow("UIProperty"); }
void UIMap::CmdBag() { GameUtil::ShowWindow("UIBag"); }

void UIMap::CmdExit() {
  if (!CanWalk()) return;
  constexpr int kClosed = 1, kNoWayOut = -1;
  const std::string warning = map->config->Int("exit_close") == kClosed ? C::Text(4360) : "";
  const int cost = map->config->Int("exit_money");
  // -1 forbids leaving, more than 0 is a price in money, and with anything else the way back is
  // paid in mind and Sp.
  if (cost == kNoWayOut) return UITip::ShowTip(4080);
  if (cost > 0) {
    auto pay = [this, cost] {
      Player()->SpendMoney(cost);
      Hide();
    };
    UIDialog::Ask(C::Format(4083, {cost, warning}), {this, pay});
    return;
  }
  // Planned once and kept by value, so the way taken is the one whose price the question names.
  const Map::WayBack way = map->PlanWayBack();
  auto back = [this, way] {
    // The answer comes later, when the floor may have been closed or hidden.
    if (!CanWalk()) return;
    map->GoBack(way);
    Hide();
  };
  const std::string question =
      way.mind + way.sp > 0 ? C::Format(3539, {way.mind, way.sp, warning}) : C::Format(29042, {warning});
  UIDialog::Ask({.text = question, .title = C::Text(3533)}, {this, back});
}
