/*
 * Draws the figures on a floor, moves them from cell to cell and decides what happens when
 * something bumps into them. Refresh works out whose row to show and dresses the renderer with it.
 * Each change of cell goes through Arrive, which keeps pos and the map's own record of the figure
 * in step. OnHit answers an attempt to enter the cell: whether the other may come in, what runs
 * once it stands there, and whether this figure then leaves the floor. Things and events give
 * their own answers.
 */
#include "Game/System/Map/MapObject.h"

#include "Engine/Scene/Tween.h"
#include "Engine/World/SpriteRenderer.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Map/Map.h"

MEMBERS(MapObject, BaseScript, renderer, hudOffset)
MEMBERS(MapThing, MapObject)
MEMBERS(MapEvent, MapObject)

void MapObject::OnAwake() {
  BaseScript::OnAwake();
  if (!renderer) renderer = Owner()->Get<SpriteRenderer>();
}

void MapObject::OnStartHook() {
  BaseScript::OnStartHook();
  if (!d) d = C::Table("map_obj", std::to_string(templateType));
  Refresh();
}

void MapObject::OnDestroyed() {
  BaseScript::OnDestroyed();
  for (auto& label : hudObjects)
    if (label) label->Destroy();
}

// Figures are pooled, so what one floor left behind must not reach the next. A step still under
// way would go on moving the object, hence the Kill.
void MapObject::__OnRemove() {
  restored = moving = false;
  Tween::Kill(Owner());
}

// --- What it shows

std::string MapObject::ShownName() {
  if (tid == GameUtil::PlayerId) return GameUtil::Player()->DisplayName();
  return ConfigRowUtil::GetName(objectData ? objectData : d);
}

Ref<Sprite> MapObject::Picture() { return ConfigRowUtil::GetIconSprite(objectData ? objectData : d); }

// Only gaps are filled: a tid or objectData that is already set stays, which lets a subclass
// choose them before it calls this.
void MapObject::Refresh() {
  if (tid.empty() && d) tid = d->Text("tid");
  if (!objectData && C::IsSet(tid)) objectData = Thing::GetConfigData(tid);
  Visible(objectData || (d && C::IsSet(d->Text("icon"))));
  if (!Visible()) return;
  // All are drawn as wide, whatever their pictures measure.
  constexpr float kWidth = 120;
  Ref<Sprite> sprite = Picture();
  renderer->SetSprite(sprite);
  // A picture 240 wide gets 120 / 240 = 0.5, and x becomes -0.5 when the figure faces left.
  // Without a picture, or with one of no width, the scale stays 1 and nothing is divided by zero.
  const float size = sprite && sprite->Size().x > 0 ? kWidth / sprite->Size().x : 1;
  Owner()->SetScale({face < 0 ? -size : size, size});
  Owner()->name = ShownName();
  AddHudText(ShownName());
}

void MapObject::AddHudText(const std::string& text) {
  if (IMapHud::active)
    if (auto label = IMapHud::active->AddLabel(*this, text, HudGroup())) hudObjects.push_back(label);
}

bool MapObject::Visible() { return renderer && renderer->Enabled(); }
void MapObject::Visible(bool on) {
  if (renderer && renderer->Enabled() != on) renderer->SetEnabled(on);
}

// --- Where it stands

void MapObject::Arrive(MapCell cell) {
  // The map needs the cell that was left as well as the new one, so the old value is taken out in
  // the same step.
  const MapCell before = std::exchange(pos, cell);
  if (map) map->Moved(*this, before);
}

void MapObject::SetPos(int x, int y) {
  Arrive({x, y});
  if (map && HasOwner()) Owner()->SetWorldPosition(map->CellToWorld(x, y));
}

void MapObject::Face(int direction) {
  direction = GameUtil::Sign(direction);
  if (direction == face) return;
  face = direction;
  const Vec2 scale = Owner()->Scale();
  // The sign is laid on the absolute width, so turning twice gives back the first scale.
  Owner()->SetScale({std::abs(scale.x) * (face < 0 ? -1.f : 1.f), scale.y});
}

void MapObject::MoveTo(int x, int y, GameCallback after) {
  // A call during a step is dropped together with its `after`; nothing is queued.
  if (moving || !map) return;
  moving = true;
  Tween::Kill(Owner());
  constexpr double kStep = 0.2;
  Tween(Owner()).MoveWorld(Vec2(map->CellToWorld(x, y)), kStep).Ease(Easing::Linear).Then(this, [this, x, y, after] {
    // Cleared before `after` runs, so that `after` may begin the next step at once. pos changes
    // only here, at the end: during the step it is still the cell being left.
    moving = false;
    Arrive({x, y});
    if (after) after();
  });
}

void MapObject::StopMove() {
  if (!std::exchange(moving, false)) return;
  if (HasOwner()) Tween::Kill(Owner());
}

// --- Meeting it

bool MapObject::OnHit(MapObject*, bool& move, GameCallback&) {
  move = false;
  return true;
}

bool MapThing::OnHit(MapObject* other, bool& move, GameCallback& after) {
  // Anybody but the player is kept out and the thing stays where it lies.
  move = other->tid == GameUtil::PlayerId;
  if (move) after = {this, &MapThing::PickUp};
  return false;  // it goes once it is in somebody's pocket
}

void MapThing::PickUp() {
  // RemoveObject below may drop the last other reference while this method is still running.
  Ref<MapThing> keep(this);
  auto player = GameUtil::Player();
  const auto range = C::Fields(d->Get("count"), ' ');
  int count = range.Int(0);
  // The upper bound counts too: "2 5" gives a width of 5 - 2 + 1 = 4 from 2 on. A pair in the
  // wrong order, such as "5 2", gives a width of 1 instead of a negative one.
  if (range.Has(1)) count = Common::Rand(std::max(1, range.Int(1) - count + 1), count);
  // Leaving here changes nothing, so the thing lies there for another try.
  if (!player->CanAddThing(tid, count)) return;
  const std::string line = d->Text("sid");
  const std::string param = d->Text("param1");
  OnOnePage("something on the way", [&] {
    const std::string text = StringUtil::FormatText(C::IsSet(line) ? line : "3534",
                                                    {StringUtil::Counted(ConfigRowUtil::GetName(objectData), count)});
    if (d->Int("bad")) {
      EventLog::Bad(text, C::Text(3241));
    } else {  // nobody wants to stop for each
      UITip::ShowTip(text);
      EventLog::Log("<color=lime>" + text + "</color>", "");
    }
    if (map) map->RemoveObject(id);
    if (param.empty()) {
      player->AddThing(tid, count);
      return;
    }
    // What it does here is not what it does elsewhere.
    player->autoUse = false;
    Ref<Thing> thing;
    // With autoUse off, the thing is not used while it is being added, before param1 is set.
    // Guarded stands around the call so that the flag comes back on even if adding fails.
    Guarded([&] { thing = player->AddThing(tid, count); }, "something found");
    player->autoUse = true;
    if (!thing) return;
    thing->param1 = param;
    if (thing->IsAutoUse()) thing->Use(player);
  });
}

bool MapEvent::OnHit(MapObject* other, bool& move, GameCallback& after) {
  if (other->tid != GameUtil::PlayerId) return false;
  const bool check = d->Int("check") == 1;
  const float chance = d->Float("chance");
  GameEventSystem::EventCallback prepare;
  if (check && chance > 0) prepare = [chance](GameEvent* event) { event->Chance = chance; };
  Ref<GameEvent> event = GameEventSystem::active->CheckEvent(d->Text("eid"), check, prepare);
  constexpr int kIfNothingIsThere = -1;
  const int entering = d->Int("move");
  // With -1 the cell is open only if nothing is seen and no event came up; with 1 it is open, and
  // with other values it is closed.
  move = entering == kIfNothingIsThere ? !Visible() && !event : entering == 1;
  if (event && move)
    after = {nullptr, [event] { GameEventSystem::active->ActionEvent(event.Get()); }};
  else if (event)
    GameEventSystem::active->ActionEvent(event.Get());
  constexpr int kAlways = 1, kOnceItHappened = 2;
  const int goes = d->Int("remove");
  // With remove 2 and no event the figure stays and can be met again.
  return goes == kAlways || (goes == kOnceItHappened && event);
}

// --- The record

namespace {
struct Spot {
  int x, y;
  void Fields(Record& r) {
    r("x", x);
    r("y", y);
  }
};
}  // namespace

void MapObject::Fields(Record& r) {
  Spot at{pos.x, pos.y};
  int facing = face;
  r("templateType", templateType);
  r("tid", tid);
  r("pos", at);
  r("face", facing);
  if (!r.Reading()) return;
  // SetPos and not a plain write to pos, because the map and the object in the world must follow
  // the value that was read.
  SetPos(at.x, at.y);
  Face(facing);
  restored = true;
}
