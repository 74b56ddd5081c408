/*
 * Starts the program on a simulated clock, acts on it as a player would and reads back what is on
 * the screen. A name becomes a list of spots, Aim picks the first one that can really be touched,
 * and the pointer or key event is followed by Settle and Check. Settle runs frames until nothing
 * moves, and Check throws if an error was logged meanwhile that is not allowed. Logged lines reach
 * the driver through a listener, and the redraw flag through the main loop's draw hook, so both
 * must be taken away before the driver ends.
 */
#include "Engine/Drive/Driver.h"

#include <stdlib.h>

#include <chrono>
#include <filesystem>
#include <sstream>
#include <thread>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Awaited.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/Calls.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Interface.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/Text.h"
#include "Engine/World/SpriteRenderer.h"
#include "Engine/World/Tilemap.h"
#include "Engine/World/WorldView.h"

namespace {
constexpr double kFrame = 1.0 / 60;

std::string Unquoted(std::string_view text) {
  text = Trimmed(text);
  // Quotes come off only as a pair; a lone quote mark stays part of the text.
  if (text.size() > 1 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
  return std::string(text);
}

// What two texts are compared by.
std::string Letters(std::string_view text) {
  std::string plain = PlainText(text);
  std::erase_if(plain, [](char c) { return c == ' ' || c == '\n' || c == '\r' || c == '\t'; });
  // The wide blank takes several bytes in UTF-8, so the filter above, which goes byte by byte,
  // cannot remove it.
  return Replace(plain, "　", "");
}

// Lists make what lies out of sight only when somebody scrolls there.
void FillViews() {
  bool more = false;
  // The |= still evaluates its right side once `more` is true, so no view is skipped. The frame
  // after it has no length, so lists get filled without simulated time passing.
  for (ScrollView* view : Scenes::All<ScrollView>()) more |= view->fillAll && view->fillAll();
  if (more) MainLoop::Step(0);
}

bool CanBeSeen(const Text& text) {
  if (!text.On() || text.GetText().empty() || text.GetColor().a <= 0) return false;
  // One fully transparent group anywhere above is enough to hide the text.
  for (const SceneObject* o = text.Owner(); o; o = o->Parent())
    if (auto group = o->Get<CanvasGroup>(); group && group->Alpha() <= 0) return false;
  Vec2 screen = Screen::Size();
  // A text in a scroll view counts even when it lies outside the screen, because Aim can scroll to
  // it.
  return text.Owner()->GetAbove<ScrollView>() || text.Owner()->WorldArea().Overlaps({0, 0, screen.x, screen.y});
}

std::vector<Text*> SeenTexts() {
  FillViews();
  auto texts = Scenes::All<Text>();
  std::erase_if(texts, [](Text* t) { return !CanBeSeen(*t); });
  return texts;
}

// Active objects below one, or anywhere.
void Collect(SceneObject* below, const std::function<bool(SceneObject&)>& fits, std::vector<SceneObject*>& to) {
  auto walk = [&](SceneObject& root) {
    root.Walk([&](SceneObject& o) {
      // The starting object itself is left out; Tree therefore adds it on its own.
      if (o.Active() && &o != below && fits(o)) to.push_back(&o);
      return true;
    });
  };
  if (below) return walk(*below);
  for (auto& root : std::vector<Ref<SceneObject>>(Scenes::Roots()))
    if (root) walk(*root);
}

// All that a name may mean, the likeliest first.
std::vector<SceneObject*> Named(std::string_view name) {
  // The single null stands for "anywhere". Each part of the path replaces the list with its
  // matches: for "list/0/ok" first all objects named list, then the first active child of each,
  // then what is called ok below those.
  std::vector<SceneObject*> found{nullptr};
  for (const std::string& part : Split(name, "/")) {
    std::vector<SceneObject*> next;
    const bool number = !part.empty() && part.find_first_not_of("0123456789") == part.npos;
    for (SceneObject* o : found) {
      const size_t before = next.size();
      // The count starts anew for each parent and goes down only at active children, since the
      // check for Active comes before it. With "2" the third active child is taken.
      int index = number ? Value(part).ToInt() : -1;
      if (o)
        for (auto& child : o->Children())
          if (child && child->Active() && (number ? index-- == 0 : child->name == part)) next.push_back(child.Get());
      // Without a fitting direct child the whole tree below is searched by name, which is why
      // steps of a path may be left out. A number that is no child's place is then tried as a name
      // as well.
      if (next.size() == before)
        Collect(
            o, [&](SceneObject& other) { return other.name == part; }, next);
    }
    found = std::move(next);
  }
  return found;
}

struct Spot {
  SceneObject* object;
  Vec2 link;  // the middle of a link in its text, when that is meant; in the world the place on the screen
  bool isLink = false, inWorld = false;
};

// A figure by its name, a cell of the ground by its numbers: "12,5".
std::vector<Spot> InWorld(std::string_view name) {
  std::vector<Spot> spots;
  auto camera = Camera::Main();
  // Without a camera no place in the world can be turned into one on the screen, so only the
  // interface is searched.
  if (!camera) return spots;
  const Sight sight = camera->Look();
  std::vector<SceneObject*> figures;
  Collect(
      nullptr, [&](SceneObject& o) { return o.name == name && !o.GetAbove<Canvas>(); }, figures);
  for (SceneObject* o : figures) spots.push_back({o, sight.OnScreen(Vec2(o->WorldPosition())), false, true});
  const size_t comma = name.find(',');
  // Only digits and commas make a cell, so "12,5" is column and row while "-1,5" is not read as
  // one. Each tilemap with a tile in that cell gives a spot of its own.
  if (comma == name.npos || name.find_first_not_of("0123456789,") != name.npos) return spots;
  const MapCell cell{Value(name.substr(0, comma)).ToInt(), Value(name.substr(comma + 1)).ToInt()};
  for (auto* map : Scenes::All<Tilemap>())
    if (map->GetTile(cell))
      spots.push_back({map->Owner(), sight.OnScreen(map->grid->CellBox(cell).Center()), false, true});
  return spots;
}

std::vector<Spot> Spots(std::string_view name) {
  FillViews();
  // Places in the world come first in the list. Aim tries spots in order and Find takes the first,
  // so the order decides what an ambiguous name means.
  std::vector<Spot> spots = InWorld(Unquoted(name));
  if (!name.starts_with('"')) {
    for (SceneObject* o : Named(name)) spots.push_back({o, {}});
    return spots;
  }
  const std::string wanted = Letters(Unquoted(name));
  // Texts that merely contain the wanted words are kept apart and appended at the end, so that a
  // button saying "OK" wins over a sentence with "OK" in it.
  std::vector<Spot> parts;
  for (Text* text : SeenTexts()) {
    const std::string letters = Letters(text->GetText());
    if (letters == wanted) spots.push_back({text->Owner(), {}});
    if (letters == wanted || letters.find(wanted) == letters.npos) continue;
    const TextLayout& layout = text->Layout();
    // The letters of each link are gathered over all lines, so a link that is broken across two
    // lines is still recognised as one.
    std::vector<std::string> links(static_cast<size_t>(layout.LinkCount()));
    for (auto& line : layout.Lines())
      for (auto& glyph : line.glyphs)
        if (glyph.link >= 0) AppendChar(links[static_cast<size_t>(glyph.link)], glyph.character);
    for (size_t i = 0; i < links.size(); ++i)
      if (Letters(links[i]) == wanted)
        parts.push_back({text->Owner(), text->LayoutPlace() + layout.LinkCenter(static_cast<int>(i)), true});
    parts.push_back({text->Owner(), {}});
  }
  spots.insert(spots.end(), parts.begin(), parts.end());
  return spots;
}

bool IsInFront(const SceneObject& o, Vec2 point) {
  auto front = Canvas::FrontAt(point);
  return front && front->Owner() == &o;
}

std::string Describe(const SceneObject& o) {
  std::ostringstream out;
  Rect a = o.WorldArea();
  // A figure's area is taken from its drawn box as the camera shows it, in the same screen measure
  // as the interface.
  if (auto figure = o.Get<SpriteRenderer>())
    if (auto camera = Camera::Main()) a = camera->Look().OnScreen(figure->WorldBox());
  out << o.Path();
  if (auto text = o.Get<Text>(); text && !text->GetText().empty()) out << "  \"" << PlainText(text->GetText()) << '"';
  out << "  " << std::lround(a.x) << ',' << std::lround(a.y) << ' ' << std::lround(a.width) << 'x'
      << std::lround(a.height);
  Vec2 point;
  auto* self = const_cast<SceneObject*>(&o);
  // Only an object that handles the click itself gets a closing word. A label inside a button gets
  // none, because its handler is the button.
  if (EventSystem::HandlerOf(self, PointerKind::Click) == self) {
    auto control = o.Get<Selectable>();
    out << (control && !control->Interactable()                       ? "  off"
            : EventSystem::FindPoint(self, PointerKind::Click, point) ? "  tap"
                                                                      : "  covered");
  }
  return out.str();
}
}  // namespace

// By way of another constructor, so that a start that fails is cleared away as well.
Driver::Driver(const Options& options) : Driver(Idle()) {
  allowed_ = options.allowed;
  // Errors are only gathered here. Check throws them later, from the driver's own calls and not
  // from the middle of the code that logged.
  listener_ = Log::Listen([this](const Log::Line& line) {
    log_ += line.text + "\n";
    if (line.kind != Log::Kind::Info && line.kind != Log::Kind::Warning) errors_.push_back(line.text);
  });
  std::string data = options.data;
  if (data.empty()) {
    data = temporary_ = std::filesystem::temp_directory_path() / "two-waters-XXXXXX";
    // mkdtemp writes the real name over the X's in place, so `data` still holds the pattern and is
    // set again below.
    if (!mkdtemp(temporary_.data())) throw DriveFailure("no folder for preferences and saves");
    data = temporary_;
  }
  setenv("LC_ALL", options.language == "en" ? "en_US.UTF-8" : "zh_CN.UTF-8", 1);
  Clock::Simulate(true);
  Folders::Open(data);
  Preferences::Open(data + "/preferences");
  // Both dice get the same seed, so a run with the same options rolls the same numbers again.
  Dice::Rules().Seed(options.seed);
  Dice::Other().Seed(options.seed);
  EventSystem::Reset();
  if (!Screen::Open("", false)) throw DriveFailure("no picture to draw into");
  Interface::Install();
  Templates::Clear();  // a program reads its own
  // A program's own start comes before the named scene is loaded. Without a program, a scene must
  // be named.
  if (launch)
    launch(options);
  else if (options.scene.empty())
    throw DriveFailure("there is no program to start; name a scene");
  if (!options.scene.empty()) Scenes::Load(options.scene);
  // The hook holds `this`, and `moved_` tells Settle whether the last frame changed anything to be
  // seen.
  MainLoop::draw = [this] { moved_ = SceneObject::TakeRedraw(); };  // a picture is drawn only when one is wanted
  Settle();
  Check();
}

Driver::~Driver() {
  if (MainLoop::Quitting()) MainLoop::Run();  // the player has quit: the program does what it does last
  // The listener holds `this` as well. It goes only after the last run, so that what is logged
  // while quitting still reaches it.
  Log::Unlisten(listener_);
  Scenes::Clear();
  Templates::Clear();
  EventSystem::Reset();
  MainLoop::input = MainLoop::layout = MainLoop::draw = nullptr;
  Screen::Close();
  Preferences::Open("");
  Clock::Simulate(false);
  // The temporary folder goes last, after the preferences have been pointed away from it.
  if (!temporary_.empty()) std::filesystem::remove_all(temporary_);
}

// --- Time

void Driver::Frame() { MainLoop::Step(kFrame); }

void Driver::Step(double seconds) {
  // At least one frame runs, even for 0 seconds; 0.5 seconds make 30 frames.
  for (int frames = std::max(1, static_cast<int>(std::lround(seconds / kFrame))); frames--;) Frame();
  Check();
}

// A frame as long as it really takes.
static double RealFrame() {
  // The pause keeps the loop from spinning while it waits. The measured time drives the simulated
  // clock too, and is returned so that Settle can take it off its patience.
  const auto begun = std::chrono::steady_clock::now();
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
  const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begun;
  MainLoop::Step(passed.count());
  return passed.count();
}

void Driver::Settle() {
  // `left` counts real seconds of waiting and `until` is a deadline in simulated time. While an
  // answer is awaited the deadline moves along, so a full second remains once it has come. When
  // the patience is used up, the loop goes on as if nothing were awaited.
  double left = patience, until = Clock::Unscaled() + 1;
  for (int quiet = 0; quiet < 3 && Clock::Unscaled() < until;) {
    if (left > 0 && Awaited::Any()) {
      left -= RealFrame();
      until = Clock::Unscaled() + 1;
      quiet = 0;
      continue;
    }
    Frame();
    // Three quiet frames in a row end the wait. A call due in 0.4 s keeps it going when the
    // deadline is 1 s away, but one due in 5 s does not, or a slow timer would use up the whole
    // second each time.
    quiet = moved_ || Calls::NextDue() < until - Clock::Unscaled() ? 0 : quiet + 1;
  }
}

// --- What a player does

Driver::Target Driver::Aim(std::string_view name, std::initializer_list<PointerKind> kinds) {
  std::string reason;
  auto remember = [&](const std::string& why) {
    // Only the first reason is kept. The spots are sorted by likelihood, so it belongs to the
    // likeliest meaning of the name.
    if (reason.empty()) reason = why;
  };
  auto spots = Spots(name);
  for (const Spot& spot : spots) {
    if (spot.inWorld) {  // touched through the interface
      auto front = Canvas::FrontAt(spot.link);
      // The world takes touches only where its view is the front thing at that point; a window
      // above it blocks them.
      if (dynamic_cast<WorldView*>(front.Get())) return {front->Owner(), spot.link};
      remember(front ? "is covered by " + front->Owner()->Path() : "is out of sight");
      continue;
    }
    // Frames run below and may destroy the object, so it is held by a Ref and checked again after
    // them.
    Ref<SceneObject> o = spot.object;
    // Scroll views can lie inside one another. Each is scrolled from the innermost outwards, with
    // a frame in between so that the new position counts for the next.
    for (ScrollView* view = o->GetAbove<ScrollView>(false); view; view = view->Owner()->GetAbove<ScrollView>(false)) {
      view->Reveal(o.Get());
      Frame();
      if (!o) break;
    }
    if (!o) continue;
    // Of a long text only the line with the link need be seen.
    if (auto view = spot.isLink ? o->GetAbove<ScrollView>(false) : nullptr) {
      constexpr float kLine = 24;
      const Vec2 link = o->ToWorld() * spot.link;
      // A strip without width, 24 high and centred on the link: for a link at y 300 it reaches
      // from 288 to 312.
      view->Reveal(Rect{link.x, link.y - kLine / 2, 0, kLine});
      Frame();
    }
    for (PointerKind kind : kinds) {
      SceneObject* handler = EventSystem::HandlerOf(o.Get(), kind);
      if (!handler) continue;
      auto control = handler->Get<Selectable>();
      // For a link this point is final and must lie on the text itself. Otherwise FindPoint has to
      // find a place where the object can be reached.
      Vec2 point = o->ToWorld() * spot.link;
      if (control && !control->Interactable())
        remember("is switched off");
      else if (spot.isLink ? IsInFront(*o, point) : EventSystem::FindPoint(o.Get(), kind, point))
        return {o, point};
      else {
        auto hits = Canvas::HitsAt(o->WorldArea().Center());
        remember(hits.empty() ? "cannot be reached" : "is covered by " + hits.front()->Owner()->Path());
      }
    }
    // This counts only when nothing was remembered before, that is when no kind asked for had a
    // handler.
    remember("takes no such thing");
  }
  throw DriveFailure(std::string(name) + " " + (spots.empty() ? "is not there" : reason));
}

// Two presses that were asked for are no double click.
void Driver::Rest() {
  while (Clock::Unscaled() < pressed_ + EventSystem::kDoubleClick) Frame();
  // Key does not note the time of its press, so it is noted here; Tap sets it again.
  pressed_ = Clock::Unscaled();
}

void Driver::Tap(std::string_view name) {
  auto aim = [&] { return Aim(name, {PointerKind::Click, PointerKind::Down}).point; };
  Vec2 point = aim();
  // A press near the last pointer place could count as a double click. The wait runs frames in
  // which things may move, so the aim is taken again.
  if ((point - EventSystem::Pointer()).Length() < 10) {
    Rest();
    point = aim();
  }
  pressed_ = Clock::Unscaled();
  EventSystem::Press(point);
  Frame();
  EventSystem::Release(point);
  Settle();
  Check();
}

void Driver::Drag(std::string_view name, Vec2 by) {
  Vec2 from = Aim(name, {PointerKind::Drag}).point;
  EventSystem::Press(from);
  constexpr int kSteps = 12;
  // The way is cut into twelve equal moves, one per frame: 120 to the right goes by 10 each. The
  // last step lands exactly on the goal.
  for (int i = 1; i <= kSteps; ++i) {
    Frame();
    EventSystem::Move(from + by * (static_cast<float>(i) / kSteps));
  }
  for (int i = 0; i < 6; ++i) Frame();  // held still, so that nothing glides on
  EventSystem::Release(from + by);
  Settle();
  Check();
}

void Driver::Wheel(std::string_view name, float steps) {
  // The wheel event carries no place, so the pointer has to be moved there first.
  EventSystem::Move(Aim(name, {PointerKind::Scroll}).point);
  EventSystem::Wheel({0, steps});
  Settle();
  Check();
}

void Driver::Type(std::string_view text) {
  if (!InputField::Edited()) throw DriveFailure("nothing is being edited");
  EventSystem::Type(text);
  Settle();
  Check();
}

// The tap starts the editing and ctrl+a selects what stands there, so typing replaces it. An empty
// text needs Delete, since typing nothing would not remove the selection.
void Driver::Fill(std::string_view field, std::string_view text) {
  Tap(field);
  Key("ctrl+a");
  text.empty() ? Key("Delete") : Type(text);
}

void Driver::Key(std::string_view name) {
  bool shift = false, control = false, alt = false;
  std::string_view key = name;
  // Each word before a plus is taken as a modifier. A plus at the very end is the key itself, so
  // "ctrl++" is ctrl with "+".
  for (size_t plus; (plus = key.find('+')) != key.npos && plus + 1 < key.size(); key = key.substr(plus + 1)) {
    shift |= key.substr(0, plus) == "shift";
    control |= key.substr(0, plus) == "ctrl";
    alt |= key.substr(0, plus) == "alt";
  }
  EventSystem::Key code = EventSystem::KeyNamed(key);
  char letter = 0;
  // A single character without a name of its own goes in as a lower-case letter; "A" alone does
  // not set shift.
  if (code == EventSystem::Key::None && key.size() == 1) code = EventSystem::Key::Letter, letter = Lower(key)[0];
  if (code == EventSystem::Key::None) throw DriveFailure("there is no key " + std::string(name));
  if (code == EventSystem::Key::Enter || code == EventSystem::Key::Space) Rest();
  EventSystem::KeyDown(code, shift, control, letter, alt);
  Frame();
  EventSystem::KeyUp(code, letter);
  Settle();
  Check();
}

// --- What a player sees

bool Driver::Shows(std::string_view text) const {
  const std::string wanted = Letters(text);
  auto texts = SeenTexts();
  // The words must stand within one text; they are not found when spread over two neighbouring
  // labels.
  return std::any_of(texts.begin(), texts.end(),
                     [&](Text* t) { return Letters(t->GetText()).find(wanted) != std::string::npos; });
}

void Driver::Expect(std::string_view text) {
  if (!Shows(text)) throw DriveFailure("nothing on the screen says \"" + std::string(text) + "\"");
}

void Driver::Refuse(std::string_view text) {
  if (Shows(text)) throw DriveFailure("something on the screen says \"" + std::string(text) + "\"");
}

SceneObject* Driver::Find(std::string_view name) const {
  auto spots = Spots(name);
  // The first spot is returned without checking whether it can be reached, so a covered object is
  // found too.
  return spots.empty() ? nullptr : spots.front().object;
}

std::string Driver::Tree(std::string_view name) const {
  FillViews();
  std::vector<SceneObject*> objects;
  SceneObject* below = name.empty() ? nullptr : Find(name);
  if (!name.empty() && !below) throw DriveFailure(std::string(name) + " is not there");
  if (below) objects.push_back(below);
  Collect(
      below, [](SceneObject& o) { return !o.Components().empty(); }, objects);
  std::string out;
  for (SceneObject* o : objects) out += Describe(*o) + "\n";
  return out;
}

void Driver::Shot(const std::string& file) {
  // The frames before only noted that something changed, so layout and picture have to be made
  // now, before saving.
  LayoutGroup::RebuildAll();
  Interface::Picture();
  if (!Screen::Save(file)) throw DriveFailure("cannot write " + file);
  Check();
}

std::string Driver::Log() { return std::exchange(log_, ""); }

void Driver::Allow(std::string text) { allowed_.push_back(std::move(text)); }

void Driver::Check() {
  // The list is emptied before it is looked through, so an error that throws here is not reported
  // again by the next call.
  for (auto& error : std::exchange(errors_, {}))
    if (std::none_of(allowed_.begin(), allowed_.end(), [&](auto& a) { return error.find(a) != error.npos; }))
      throw DriveFailure("logged: " + error);
}

// --- Lines

std::string Driver::Run(std::string_view line) {
  line = Trimmed(line);
  if (line.empty() || line.front() == '#') return "";
  // A command without a blank takes the whole line, and `rest` is then empty.
  const size_t blank = std::min(line.find(' '), line.size());
  const std::string_view command = line.substr(0, blank), rest = Trimmed(line.substr(blank));
  // The name first, then numbers.
  auto split = [&](size_t numbers) {
    // Numbers are taken from the end because a name may hold blanks: `"Old Map" 30 -5` gives -5,
    // then 30, and leaves the name with its quotes. A word that is no number reads as 0.
    std::vector<float> out(numbers);
    std::string_view name = rest;
    while (numbers--) {
      const size_t at = name.rfind(' ');
      if (at == name.npos) throw DriveFailure("too little is said");
      out[numbers] = Value(name.substr(at + 1)).ToFloat();
      name = Trimmed(name.substr(0, at));
    }
    return std::pair(std::string(name), out);
  };
  if (command == "tap") {
    Tap(rest);
  } else if (command == "drag") {
    auto [name, by] = split(2);
    Drag(name, {by[0], by[1]});
  } else if (command == "wheel") {
    auto [name, steps] = split(1);
    Wheel(name, steps[0]);
  } else if (command == "type") {
    // Quotes come off here, while tap, drag, wheel and tree pass them on, because Spots tells a
    // visible text by its leading quote.
    Type(Unquoted(rest));
  } else if (command == "key") {
    Key(rest);
  } else if (command == "step") {
    Step(Value(rest).ToDouble());
  } else if (command == "tree") {
    return Tree(rest);
  } else if (command == "shot") {
    Shot(std::string(rest));
  } else if (command == "log") {
    return Log();
  } else if (command == "expect") {
    Expect(Unquoted(rest));
  } else if (command == "refuse") {
    Refuse(Unquoted(rest));
  } else if (command == "allow") {
    Allow(Unquoted(rest));
  } else {
    throw DriveFailure("there is no such command");
  }
  return "";
}
