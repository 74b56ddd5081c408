/*
 * Feeds SDL's events, or the same calls made by hand, into pointer, key and selection handling,
 * and passes the results to components as PointerData. Poll empties the window's queue through
 * OnEvent, then turns over the sets of fresh presses and hovers again, so the order inside it
 * decides what a frame sees. One State, reached through Get, is shared by the functions here. A
 * press notes who may get the click and who may be dragged, and Move and Release work from those
 * notes. Handlers may change the selection or the scene while they run, so targets are held in Ref
 * or Weak and tested again after sending.
 */
#include "Engine/UI/EventSystem.h"

#include <SDL.h>

#include <set>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Navigation.h"
#include "Engine/UI/ScrollView.h"

namespace {
using Key = EventSystem::Key;

// Compared for exact equality, so code that means "nowhere" has to pass this very value and not
// merely something far away.
constexpr Vec2 kNowhere{-1e6f, -1e6f};

// What is down, and what went down since the last frame began.
template <class T>
struct Presses {
  // `down` is what is held, `fresh` gathers presses until the next Poll, and `seen` is what the
  // WentDown questions read. The transparent std::less<> lets the string set be searched with a
  // string_view.
  std::set<T, std::less<>> down, fresh, seen;
  void Press(const T& what) {
    down.insert(what);
    fresh.insert(what);
  }
  void NextFrame() { seen = std::exchange(fresh, {}); }
};

// Presses that follow each other at once.
struct Series {
  int count = 0;
  // With a clock at 0 the first press comes 1 second after this, more than the 0.35 of
  // kDoubleClick, so it starts a series.
  double last = -1;
  Weak<SceneObject> taker;  // of the last one

  // False when the press is not for this one, which wasn't there for the one before, or takes a double one as one.
  bool Add(SceneObject* takes, bool sameSpot = true) {
    // This and `same` must be worked out before `last` and `taker` are overwritten below, as both
    // compare with the press before.
    const bool soon = sameSpot && Clock::Unscaled() - last < EventSystem::kDoubleClick;
    auto canvas = takes ? takes->GetAbove<Canvas>() : nullptr;  // of a window that may have closed and come again
    const bool same = taker == takes && (!canvas || canvas->Since() < last);
    auto control = takes ? takes->Get<Selectable>() : nullptr;
    count = soon ? count + 1 : 1;
    last = Clock::Unscaled();
    taker = takes;
    // Presses on one control at 0, 0.2 and 0.4 seconds count 1, 2, 3: the second is refused unless
    // the control has `twice` set, the third goes through. A refused press still becomes the last
    // one, so a quick tap on a newcomer is refused, but the next quick one on it is taken.
    return !soon || (same && (count % 2 == 1 || !control || control->twice));
  }
};

struct State {
  PointerData pointer;
  bool pressing = false;
  Weak<SceneObject> clickable;             // who took the press and gets the click
  std::vector<Weak<SceneObject>> hovered;  // what lies under the pointer, with all that it belongs to
  Series clicks, enters;
  Weak<SceneObject> selected, pressedByKey;
  bool keyboardLeads = false;
  int threshold = 8;
  Presses<std::pair<Key, char>> keys;
  Presses<std::string> buttons;
  std::map<std::string, float, std::less<>> axes;
};
// The state is allocated once and not destroyed, so calls made while the program's statics are
// torn down still find it.
State& Get() {
  static auto& state = *new State{.pointer = {.position = kNowhere}};
  return state;
}

bool Takes(const SceneObject& o, PointerKind kind) {
  return o.Active() && std::any_of(o.Components().begin(), o.Components().end(),
                                   [&](auto& c) { return c && c->On() && (c->HandledEvents() & Bit(kind)); });
}

// Wheel and drags may reach something other than clicks do at the same point, since a cover can
// take taps and yet let scrolling through.
SceneObject* FrontAt(Vec2 point, PointerKind kind = PointerKind::Click) {
  const bool scrolls = kind == PointerKind::Scroll || kind == PointerKind::Drag;
  auto front = scrolls ? Canvas::ScrolledAt(point) : Canvas::FrontAt(point);
  return front ? front->Owner() : nullptr;
}

// To the handlers above one another until one has used it.
bool Offer(SceneObject* object, PointerKind kind, PointerData& data) {
  data.used = false;
  for (Ref<SceneObject> to = EventSystem::HandlerOf(object, kind); to;
       to = EventSystem::HandlerOf(to->Parent(), kind)) {
    EventSystem::Send(to.Get(), kind, data, true);
    if (data.used) return true;
    // A handler may have destroyed the object, and then it can't be asked for its parent.
    if (!to) break;
  }
  return false;
}

void TellSelected(PointerKind kind) {
  PointerData data;
  if (SceneObject* selected = EventSystem::Selected()) EventSystem::Send(selected, kind, data, true);
}

// What is selected shows it while the keyboard leads, and what lies under the pointer while that does.
void LetLead(bool keyboard) {
  // Goes on only when the lead changes hands, so a stream of mouse moves doesn't refresh the
  // controls again and again.
  if (std::exchange(Get().keyboardLeads, keyboard) == keyboard) return;
  TellSelected(PointerKind::UpdateSelected);
  for (auto& o : Get().hovered)
    if (auto control = o ? o->Get<Selectable>() : nullptr) control->Refresh();
}

// Enters and leaves objects as the pointer or the scene moves.
void Hover() {
  State& s = Get();
  SceneObject* front = s.pointer.position == kNowhere ? nullptr : FrontAt(s.pointer.position);
  s.pointer.hit = front;
  if (front ? !s.hovered.empty() && s.hovered.front() == front : s.hovered.empty()) return;
  // Both lists run from the front object up to its root. Moving from a label to an icon inside the
  // same button sends Exit to the label and Enter to the icon; the button and its parents are in
  // both lists and hear nothing.
  std::vector<Weak<SceneObject>> now, before = s.hovered;
  for (SceneObject* o = front; o; o = o->Parent()) now.push_back(o);
  // Stored before anything is sent, so a handler that makes the pointer move compares with the new
  // list and doesn't cause the same events twice.
  s.hovered = now;
  auto in = [](auto& list, const Weak<SceneObject>& o) { return std::find(list.begin(), list.end(), o) != list.end(); };
  for (auto& o : before)
    if (o && !in(now, o)) EventSystem::Send(o.Get(), PointerKind::Exit, s.pointer, true);
  for (auto& o : now)
    if (o && !in(before, o)) EventSystem::Send(o.Get(), PointerKind::Enter, s.pointer, true);
  if (!Screen::Visible()) return;
  SceneObject* handler = EventSystem::HandlerOf(front, PointerKind::Click);
  auto control = handler ? handler->Get<Selectable>() : nullptr;
  Screen::SetCursor(handler && (!control || control->Interactable()));
}

// --- Keys that press what is selected

bool IsMove(Key key) { return key >= Key::Tab && key <= Key::Down; }
bool IsPress(Key key) { return key == Key::Enter || key == Key::Space; }

void PressSelected() {
  State& s = Get();
  Vec2 point;
  Ref<SceneObject> o = s.selected.Get();
  if (o && !EventSystem::FindPoint(o.Get(), PointerKind::Click, point)) o = nullptr;
  // Add comes first in the test because a press that met nothing, or something covered, must also
  // enter the series; otherwise the next quick one would be judged against an older press.
  if (!s.enters.Add(o.Get()) || !o) return;
  // The 0 in `clicks` tells a key's press from the pointer's, which carries at least 1.
  PointerData data{.position = point, .pressPosition = point, .pressed = o, .hit = o, .clicks = 0};
  s.pressedByKey = o;
  EventSystem::Send(o.Get(), PointerKind::Submit, data, true);
  EventSystem::Send(o.Get(), PointerKind::Down, data, true);
}

void ReleaseSelected(bool click) {
  State& s = Get();
  // Taken out before sending, so a second release finds nothing to do.
  Ref<SceneObject> o = std::exchange(s.pressedByKey, nullptr).Get();
  if (!o) return;
  Vec2 point = o->WorldArea().Center();
  PointerData data{.position = point, .pressPosition = point, .pressed = o, .hit = o, .clicks = 0};
  EventSystem::Send(o.Get(), PointerKind::Up, data, true);
  // Down or Up may have moved the selection, and then no click follows. With `click` false the
  // control is let go without acting.
  if (click && s.selected == o.Get()) EventSystem::Send(o.Get(), PointerKind::Click, data, true);
}

bool ScrollBy(Key key) {
  ScrollView* view = Navigation::ScrollViewForKeys();
  if (!view) return false;
  // A page is nine tenths of the view, so a strip of the old content stays in sight. In a view 400
  // high PageDown glides by -360 in y; in one 300 wide with nothing hidden vertically it glides by
  // 270 in x.
  Vec2 page = view->View().Size() * 0.9f;
  bool upright = view->Hidden().y > 0;
  float pages = key == Key::Home ? 1e4f : key == Key::End ? -1e4f : key == Key::PageUp ? 1 : -1;
  view->Glide(upright ? Vec2{0, page.y * pages} : Vec2{-page.x * pages, 0});
  return true;
}

// True when the interface took the key for itself.
bool UseKey(Key key, bool shift, bool control, char letter, bool again) {
  if (auto field = InputField::Edited(); field && field->Key(key, control, shift, letter)) return true;
  // An Enter right after an arrow thus starts a new series with count 1 and isn't refused as the
  // second of a pair. IsMove tests a range of the enum, so Tab, Left, Right, Up and Down must stay
  // together there.
  if (IsMove(key)) Get().enters = {};                                                // the player has chosen since then
  if ((IsMove(key) || IsPress(key)) && !again && Navigation::Attend()) return true;  // it only shows where one is
  Vec2 way;
  switch (key) {
    case Key::Tab: return Navigation::Step(shift);
    case Key::Left: way = {-1, 0}; break;
    case Key::Right: way = {1, 0}; break;
    case Key::Up: way = {0, 1}; break;
    case Key::Down: way = {0, -1}; break;
    case Key::Enter:
    case Key::Space:
      if (!again) PressSelected();
      // Held keys repeat, but don't press again; they still count as used while the pressed object
      // lives. If nothing took the press, the key is left for WentDown.
      return !!Get().pressedByKey;
    case Key::Escape: {
      PointerData data;
      return Offer(EventSystem::Selected(), PointerKind::Cancel, data);
    }
    case Key::PageUp:
    case Key::PageDown:
    case Key::Home:
    case Key::End: return ScrollBy(key);
    default: return false;
  }
  // The selected control hears the arrow first and may set `used` to keep it; otherwise the
  // selection moves on that way.
  PointerData data{.direction = way};
  if (SceneObject* selected = EventSystem::Selected()) EventSystem::Send(selected, PointerKind::Move, data, true);
  return data.used || Navigation::Go(way);
}

// --- The window

struct Named {
  std::string_view name;
  Key key;
  SDL_Keycode code, twin = SDLK_UNKNOWN;
};
// Searched by key code in OnKey and by name in KeyNamed. The back key of a phone arrives as
// Escape.
constexpr Named kKeys[] = {{"Enter", Key::Enter, SDLK_RETURN, SDLK_KP_ENTER},
                           {"Escape", Key::Escape, SDLK_ESCAPE, SDLK_AC_BACK},
                           {"Tab", Key::Tab, SDLK_TAB},
                           {"Left", Key::Left, SDLK_LEFT},
                           {"Right", Key::Right, SDLK_RIGHT},
                           {"Up", Key::Up, SDLK_UP},
                           {"Down", Key::Down, SDLK_DOWN},
                           {"Space", Key::Space, SDLK_SPACE},
                           {"Backspace", Key::Backspace, SDLK_BACKSPACE},
                           {"Delete", Key::Delete, SDLK_DELETE},
                           {"Home", Key::Home, SDLK_HOME},
                           {"End", Key::End, SDLK_END},
                           {"PageUp", Key::PageUp, SDLK_PAGEUP},
                           {"PageDown", Key::PageDown, SDLK_PAGEDOWN},
                           {"F1", Key::F1, SDLK_F1},
                           {"F2", Key::F2, SDLK_F2},
                           {"F3", Key::F3, SDLK_F3},
                           {"F4", Key::F4, SDLK_F4},
                           {"F5", Key::F5, SDLK_F5},
                           {"F12", Key::F12, SDLK_F12}};

void OnKey(const SDL_KeyboardEvent& e) {
  auto known = std::find_if(std::begin(kKeys), std::end(kKeys),
                            [&](auto& k) { return k.code == e.keysym.sym || k.twin == e.keysym.sym; });
  // These are the printable ASCII codes 33 to 126 that the table doesn't hold. SDL reports the key
  // without Shift, so A is 'a' either way and KeyUp finds the pair that KeyDown stored.
  bool letter = known == std::end(kKeys) && e.keysym.sym > 32 && e.keysym.sym < 127;
  if (known == std::end(kKeys) && !letter) return;
  Key key = letter ? Key::Letter : known->key;
  char c = letter ? static_cast<char>(e.keysym.sym) : 0;
  if (e.type == SDL_KEYDOWN)
    EventSystem::KeyDown(key, e.keysym.mod & KMOD_SHIFT, e.keysym.mod & (KMOD_CTRL | KMOD_GUI), c,
                         e.keysym.mod & KMOD_ALT);
  else
    EventSystem::KeyUp(key, c);
}

void OnWindow(const SDL_WindowEvent& e) {
  State& s = Get();
  if (e.event == SDL_WINDOWEVENT_CLOSE) return MainLoop::Leave();
  if (e.event == SDL_WINDOWEVENT_SIZE_CHANGED) Screen::Resized();
  if (e.event == SDL_WINDOWEVENT_EXPOSED) SceneObject::Redraw();
  // While a press is held the pointer keeps its last place, so a drag that leaves the window isn't
  // torn off.
  if (e.event == SDL_WINDOWEVENT_LEAVE && !s.pressing) EventSystem::Move(kNowhere);
  if (e.event != SDL_WINDOWEVENT_FOCUS_GAINED && e.event != SDL_WINDOWEVENT_FOCUS_LOST) return;
  bool gained = e.event == SDL_WINDOWEVENT_FOCUS_GAINED;
  // Keys let go in another window send no release here, so they would seem held for good. What
  // Enter or Space pressed is released without a click.
  if (!gained) {
    ReleaseSelected(false);
    s.keys.down.clear();
  }
  if (MainLoop::onFocus) MainLoop::onFocus(gained);
}

void OnEvent(const SDL_Event& e) {
  auto at = [](int x, int y) { return Screen::FromWindow(static_cast<float>(x), static_cast<float>(y)); };
  switch (e.type) {
    case SDL_QUIT: return MainLoop::Quit();  // a signal, which waits for no answer
    case SDL_APP_LOWMEMORY:
      if (MainLoop::onLowMemory) MainLoop::onLowMemory();
      return;
    case SDL_WINDOWEVENT: return OnWindow(e.window);
    case SDL_MOUSEMOTION: return EventSystem::Move(at(e.motion.x, e.motion.y));
    case SDL_MOUSEBUTTONDOWN:
      if (e.button.button == SDL_BUTTON_LEFT) EventSystem::Press(at(e.button.x, e.button.y));
      return;
    case SDL_MOUSEBUTTONUP:
      if (e.button.button == SDL_BUTTON_LEFT) EventSystem::Release(at(e.button.x, e.button.y));
      if (e.button.which == SDL_TOUCH_MOUSEID) EventSystem::Move(kNowhere);  // a lifted finger points at nothing
      return;
    case SDL_MOUSEWHEEL: return EventSystem::Wheel({e.wheel.preciseX, e.wheel.preciseY});
    case SDL_KEYDOWN:
    case SDL_KEYUP: return OnKey(e.key);
    case SDL_TEXTINPUT: return EventSystem::Type(e.text.text);
    case SDL_TEXTEDITING: return EventSystem::Compose(e.edit.text);
    case SDL_TEXTEDITING_EXT:
      EventSystem::Compose(e.editExt.text);
      // SDL hands the long text over with the event, and whoever receives it must free it.
      SDL_free(e.editExt.text);
      return;
    default: return;
  }
}
}  // namespace

void EventSystem::Poll() {
  State& s = Get();
  SDL_Event e;
  while (Screen::Visible() && SDL_PollEvent(&e)) Guarded([&] { OnEvent(e); }, "input");
  // After the queue is empty, so that presses read in this call are seen in this very frame. What
  // came by hand since the last Poll is seen now too.
  s.keys.NextFrame();
  s.buttons.NextFrame();
  Hover();
  // Done before the keyboard's mark is renewed and UpdateSelected is sent, so neither works with
  // an object that has been switched off.
  if (s.selected && !s.selected->Active()) Select(nullptr);
  if (s.keyboardLeads && !InputField::Edited()) Navigation::Attend();
  TellSelected(PointerKind::UpdateSelected);
}

// --- The pointer

void EventSystem::Move(Vec2 position) {
  State& s = Get();
  PointerData& p = s.pointer;
  const bool moved = position != p.position;
  // Coming from nowhere counts as no movement; else the first delta would be about a million
  // pixels.
  p.delta = p.position == kNowhere ? Vec2() : position - p.position;
  p.position = position;
  Hover();
  // Hovering is renewed even without movement, but standing still neither takes the lead from the
  // keyboard nor drags.
  if (!moved) return;
  LetLead(false);
  if (!s.pressing || !p.dragged) return;
  if (!p.dragging) {
    // With a threshold of 8 and a press at (100, 100), the pointer at (105, 105) is 7.1 away and
    // still clicks, while (106, 106) is 8.5 away and drags. BeginDrag and the first Drag then go
    // out in the same call.
    if ((position - p.pressPosition).Length() < static_cast<float>(s.threshold)) return;
    p.dragging = true;
    s.clickable = nullptr;
    Send(p.dragged.Get(), PointerKind::BeginDrag, p, true);
    // A button inside a scroll view, say, is let go as soon as the view is dragged. Clearing
    // `pressed` keeps Release from sending it a second Up.
    if (p.pressed && p.pressed != p.dragged) Send(std::exchange(p.pressed, nullptr).Get(), PointerKind::Up, p, true);
  }
  if (p.dragged) Send(p.dragged.Get(), PointerKind::Drag, p, true);
}

void EventSystem::Press(Vec2 position) {
  State& s = Get();
  // A press without a release between finishes the earlier one where the pointer last was, so Down
  // and Up stay paired.
  if (s.pressing) Release(s.pointer.position);
  Move(position);
  LetLead(false);
  PointerData& p = s.pointer;
  Ref<SceneObject> hit = p.hit.Get(), scrolled = FrontAt(position, PointerKind::Drag);
  // `pressPosition` still belongs to the press before, so this has to run before it is set below.
  const bool sameSpot = (position - p.pressPosition).Length() < 6;
  const bool counts = s.clicks.Add(HandlerOf(hit.Get(), PointerKind::Click), sameSpot);
  p.clicks = s.clicks.count;
  p.pressPosition = position;
  p.delta = {};
  p.dragging = false;
  p.dragged = nullptr;
  s.pressing = true;

  // The selection changes first: who handles the press finds itself selected, and a text field has ended its editing.
  if (counts) {
    Selectable* control = hit ? hit->GetAbove<Selectable>().Get() : nullptr;
    // A press on empty ground, or on a control that is off or can't be used, clears the selection.
    Select(control && control->On() && control->Interactable() ? control->Owner() : nullptr);
    s.clickable = HandlerOf(hit.Get(), PointerKind::Click);
    p.pressed = HandlerOf(hit.Get(), PointerKind::Down);
    // Without a taker for Down, the one who will get the click stands in as pressed and is sent
    // Up.
    if (p.pressed)
      Send(p.pressed.Get(), PointerKind::Down, p, true);
    else
      p.pressed = s.clickable;
  }
  p.dragged = HandlerOf(scrolled.Get(), PointerKind::Drag);
  if (p.dragged) Send(p.dragged.Get(), PointerKind::InitDrag, p, true);
}

void EventSystem::Release(Vec2 position) {
  State& s = Get();
  if (!s.pressing) return;
  // Comes while `pressing` is still set, so the last stretch of the way can drag, or even begin a
  // drag and so cancel the click.
  Move(position);
  s.pressing = false;
  PointerData& p = s.pointer;
  Ref<SceneObject> hit = p.hit.Get(), clicked = s.clickable.Get();
  // The click handlers are compared, not the objects hit: going down on a button's label and up on
  // its icon is still a click.
  if (clicked && HandlerOf(hit.Get(), PointerKind::Click) != clicked.Get()) clicked = nullptr;
  if (p.pressed) Send(p.pressed.Get(), PointerKind::Up, p, true);
  if (clicked) Send(clicked.Get(), PointerKind::Click, p, true);
  if (p.dragging) {
    Send(hit.Get(), PointerKind::Drop, p);
    if (p.dragged) Send(p.dragged.Get(), PointerKind::EndDrag, p, true);
  }
  // Cleared after the events, so handlers of Up, Click, Drop and EndDrag can still read what was
  // dragged.
  p.dragging = false;
  p.pressed = p.dragged = s.clickable = nullptr;
}

void EventSystem::Wheel(Vec2 steps) {
  PointerData& p = Get().pointer;
  Hover();
  p.scroll = steps;
  // A handler that leaves `used` false, such as an inner view that can go no further, passes the
  // wheel to the next one above.
  Offer(FrontAt(p.position, PointerKind::Scroll), PointerKind::Scroll, p);
}

Vec2 EventSystem::Pointer() { return Get().pointer.position; }

void EventSystem::SetDragThreshold(int pixels) { Get().threshold = pixels; }

// --- The keyboard

void EventSystem::Type(std::string_view text) {
  if (auto field = InputField::Edited()) field->Type(text);
}

void EventSystem::Compose(std::string_view text) {
  if (auto field = InputField::Edited()) field->Compose(text);
}

void EventSystem::KeyDown(Key key, bool shift, bool control, char letter, bool alt) {
  State& s = Get();
  std::pair code{key, letter};
  bool again = s.keys.down.contains(code);  // held, and repeated by the system
  if (alt && IsPress(key)) {                // these are for the desktop, also when Alt is let go first
    // Noted as held without a fresh press, so the repeats that follow once Alt is up count as
    // `again` and press nothing.
    s.keys.down.insert(code);
    return;
  }
  if (IsMove(key) || IsPress(key)) LetLead(true);
  bool used = UseKey(key, shift, control, letter, again);
  // A key that the interface used is held for IsDown but doesn't show in WentDown.
  if (used || again)
    s.keys.down.insert(code);
  else
    s.keys.Press(code);
}

void EventSystem::KeyUp(Key key, char letter) {
  Get().keys.down.erase({key, letter});
  if (IsPress(key)) ReleaseSelected(true);
}

Key EventSystem::KeyNamed(std::string_view name) {
  // Case doesn't matter: "pageup" finds PageUp. Letters have no entry and give None.
  for (auto& k : kKeys)
    if (Lower(k.name) == Lower(name)) return k.key;
  return Key::None;
}

bool EventSystem::WentDown(Key key, char letter) { return Get().keys.seen.contains({key, letter}); }
bool EventSystem::IsDown(Key key, char letter) { return Get().keys.down.contains({key, letter}); }

// --- The selection

Found<SceneObject> EventSystem::Selected() { return Get().selected.Get(); }
bool EventSystem::ShowsSelection() { return Get().keyboardLeads; }

void EventSystem::Select(SceneObject* object) {
  State& s = Get();
  if (s.selected == object) return;
  Ref<SceneObject> before = s.selected.Get(), now = object;
  // Set before the handlers run, so they see the new selection; if Deselect's handler selects
  // something else, the test below keeps Select from reaching the wrong object.
  s.selected = object;
  if (object) Navigation::Remember(*object);
  // A copy, because selecting happens in the middle of a press and the handlers must not alter the
  // pointer's own data.
  PointerData data = s.pointer;
  if (before) Send(before.Get(), PointerKind::Deselect, data, true);
  if (now && s.selected == now.Get())
    Send(now.Get(), PointerKind::Select, data, true);  // unless a handler chose another
}

// --- Sending

Found<SceneObject> EventSystem::HandlerOf(SceneObject* object, PointerKind kind) {
  while (object && !Takes(*object, kind)) object = object->Parent();
  return object;
}

Found<SceneObject> EventSystem::Send(SceneObject* object, PointerKind kind, PointerData& data, bool exactly) {
  Ref<SceneObject> to = exactly ? (object && Takes(*object, kind) ? object : nullptr) : HandlerOf(object, kind).Get();
  if (!to) return nullptr;
  // Who is on now hears it, even if another handler switches it off meanwhile.
  std::vector<Ref<Component>> handlers;
  for (auto& c : to->Components())
    if (c && c->On() && (c->HandledEvents() & Bit(kind))) handlers.push_back(c);
  for (auto& c : handlers)
    if (c) Guarded([&] { c->OnPointerEvent(kind, data); }, [&] { return c->ToText() + ", input"; });
  return to.Get();
}

bool EventSystem::FindPoint(SceneObject* object, PointerKind kind, Vec2& point) {
  SceneObject* handler = HandlerOf(object, kind);
  if (!handler) return false;
  // An object from x -100 to 100 is tried in its visible half, with the middle at x 50.
  Rect area = object->WorldArea().Intersect({0, 0, Screen::Size().x, Screen::Size().y});
  if (area.width <= 0 || area.height <= 0) return false;
  // The middle first, then where something smaller does not lie in the way.
  for (Vec2 part : {Vec2{.5f, .5f},
                    {.5f, .25f},
                    {.5f, .75f},
                    {.25f, .5f},
                    {.75f, .5f},
                    {.1f, .15f},
                    {.9f, .15f},
                    {.1f, .85f},
                    {.9f, .85f}}) {
    // In an area 200 by 40 at (10, 20) the first try is (110, 40), the second (110, 30). After a
    // failure `point` holds the last try, so use it only when the answer is true.
    point = area.Min() + area.Size() * part;
    if (HandlerOf(FrontAt(point, kind), kind) == handler) return true;
  }
  return false;
}

// --- Axes and buttons by name

float EventSystem::Axis(std::string_view name) {
  State& s = Get();
  auto it = s.axes.find(name);
  // A control resting at 0 lets the arrow keys speak; any other value goes before them, even
  // during typing.
  if (it != s.axes.end() && it->second != 0) return it->second;
  // Both arrows together cancel out to 0.
  auto way = [](Key less, Key more) { return static_cast<float>(IsDown(more)) - static_cast<float>(IsDown(less)); };
  if (InputField::Edited()) return 0;
  return name == "Horizontal" ? way(Key::Left, Key::Right) : name == "Vertical" ? way(Key::Down, Key::Up) : 0;
}

void EventSystem::SetAxis(std::string_view name, float value) { Get().axes.insert_or_assign(std::string(name), value); }
void EventSystem::RemoveAxis(std::string_view name) {
  auto& axes = Get().axes;
  if (auto it = axes.find(name); it != axes.end()) axes.erase(it);
}

void EventSystem::PressButton(std::string_view name) { Get().buttons.Press(std::string(name)); }
void EventSystem::ReleaseButton(std::string_view name) {
  auto& down = Get().buttons.down;
  if (auto it = down.find(name); it != down.end()) down.erase(it);
}
bool EventSystem::ButtonWentDown(std::string_view name) { return Get().buttons.seen.contains(name); }
bool EventSystem::ButtonIsDown(std::string_view name) { return Get().buttons.down.contains(name); }

// Threshold, axes and held keys go back to their defaults too, and no Exit, Up or Deselect is sent
// to the objects forgotten.
void EventSystem::Reset() { Get() = State{.pointer = {.position = kNowhere}}; }
