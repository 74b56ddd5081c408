/*
 * Turns the JSON description of a state into tracks and moves scene objects along them frame by
 * frame. Play looks up the state, takes back the shifts of the previous one, lets ReadTracks build
 * a Track for each list of values, and shows the first moment at once. From then on Frame advances
 * the time, counted in lengths of the state, and Show passes the eased time to every track. Tracks
 * hold their objects weakly, so an object may vanish in the middle of a movement.
 */
#include "Engine/Scene/Animator.h"

#include <array>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"

MEMBERS(Animator, Component, states_, initial_, speed)

namespace {
using Numbers = std::array<float, 4>;  // one number, a point or a colour

enum class Kind { Move, Scale, Rotation, Alpha, Color, Fill, Active };
constexpr std::pair<std::string_view, Kind> kKinds[] = {
    {"move", Kind::Move},   {"scale", Kind::Scale}, {"rotation", Kind::Rotation}, {"alpha", Kind::Alpha},
    {"color", Kind::Color}, {"fill", Kind::Fill},   {"active", Kind::Active}};

constexpr std::pair<std::string_view, Easing> kEasings[] = {{"linear", Easing::Linear},
                                                            {"in", Easing::InQuad},
                                                            {"out", Easing::OutQuad},
                                                            {"in-out", Easing::InOutQuad},
                                                            {"back", Easing::OutBack}};

template <class T, size_t n>
const T* Named(const std::pair<std::string_view, T> (&list)[n], std::string_view name) {
  for (auto& [key, value] : list)
    if (key == name) return &value;
  return nullptr;
}

// A single number fills both coordinates, so a scale of 0.9 means {0.9, 0.9}. `to` is written even
// when the value does not fit.
bool Read(const Value& value, Kind kind, Numbers& to) {
  if (kind == Kind::Color) {
    Color color;
    bool fits = Convert<Color>::To(value, color);
    to = {color.r, color.g, color.b, color.a};
    return fits;
  }
  Vec2 point{value.ToFloat(), value.ToFloat()};
  bool fits = value.IsNumber() || value.Type() == Value::Bool || Convert<Vec2>::To(value, point);
  to = {point.x, point.y};
  return fits;
}

// The files that were read, shared by all who play them.
Ref<JsonObject> FileOf(const std::string& name) {
  // The map is never destroyed, so it remains usable while the program ends. A missing file is
  // remembered as null, and thus reported once and not looked for again.
  static auto& files = *new std::map<std::string, Ref<JsonObject>>;
  auto [at, isNew] = files.try_emplace(name);
  if (isNew) {
    std::string path = "Resources/Animation/" + name + ".json";
    auto text = Assets::Read(path);
    if (!text) Log::Error("There is no animation {0}", {path});
    at->second = text ? Json::ParseObject(*text, path) : nullptr;
  }
  return at->second;
}
}  // namespace

struct Animator::Track {
  Weak<SceneObject> object;
  Kind kind;
  std::vector<Numbers> values;
  Vec2 moved = {};               // by how much the object stands beside its place
  Weak<CanvasGroup> group = {};  // that shows how dense it is

  void Show(float t);
  // Shifts by the difference to the last shift instead of setting a position, so movements from
  // elsewhere are kept: from 4 to 10 the object moves by 6, wherever it stands by then. MoveTo({})
  // takes the whole shift back.
  void MoveTo(Vec2 beside) {
    if (object) object->SetPosition(object->Position() + Vec3(beside - moved));
    moved = beside;
  }
};

// `t` passes 1 a little where the easing does.
void Animator::Track::Show(float t) {
  if (!object) return;
  if (kind == Kind::Active) {  // no values between
    // Each value holds for an equal share of the time: of [1, 0, 1] the second applies at t = 0.5,
    // as 1.5 is cut to 1. At t = 1 the index would be 3, hence the limit.
    auto now = static_cast<size_t>(t * static_cast<float>(values.size()));
    return object->SetActive(values[std::min(now, values.size() - 1)][0] > 0);
  }
  // With [-4, 4, -4] and t = 0.75, place is 1.5: halfway from the second value to the third, which
  // gives 0. `from` stops at the last pair, so a t above 1 runs on beyond the end: [0.9, 1] at 1.1
  // gives 1.01. A single value is paired with itself and stays constant.
  float place = t * static_cast<float>(values.size() - 1);
  size_t from =
      values.size() < 2 ? 0 : static_cast<size_t>(std::clamp(place, 0.f, static_cast<float>(values.size() - 2)));
  const Numbers &a = values[from], &b = values[std::min(from + 1, values.size() - 1)];
  Numbers now;
  for (size_t i = 0; i < now.size(); ++i) now[i] = a[i] + (b[i] - a[i]) * (place - static_cast<float>(from));
  switch (kind) {
    case Kind::Move: return MoveTo({now[0], now[1]});
    case Kind::Scale: return object->SetScale({now[0], now[1]});
    case Kind::Rotation: return object->SetRotation(now[0]);
    case Kind::Alpha:
      if (!group) group = object->GetOrAdd<CanvasGroup>();
      return group->SetAlpha(std::clamp(now[0], 0.f, 1.f));
    case Kind::Active: return;
    case Kind::Color:
      if (auto graphic = object->Get<Graphic>()) graphic->SetColor({now[0], now[1], now[2], now[3]});
      return;
    case Kind::Fill:
      if (auto image = object->Get<Image>()) image->SetFillAmount(now[0]);
      if (auto box = object->Get<Box>()) box->SetFillAmount(now[0]);
      return;
  }
}

// Both are defined here because Track is incomplete in the header, and a vector of it cannot be
// destroyed there.
Animator::Animator() : Component(kFrame) {}
Animator::~Animator() = default;

void Animator::Created() {
  // A state that was already played by then is not replaced by the initial one.
  if (!initial_.empty() && state_.empty()) Play(initial_);
}

Ref<JsonObject> Animator::States() const {
  return states_.IsText() ? FileOf(states_.ToStr()) : states_.To<JsonObject>();
}

bool Animator::HasState(std::string_view name) const {
  auto states = States();
  return states && states->Object(name);
}

void Animator::Play(const std::string& name, float from) {
  auto states = States();
  auto state = states ? states->Object(name) : nullptr;
  // Leaves before anything is changed, so an unknown name does not disturb what is playing.
  if (!state) return Log::Error("{0} has no state {1}", {ToText(), name});
  // Must happen before the tracks are cleared, as they alone know how far they have shifted their
  // objects. Otherwise each replay would start from a displaced position.
  for (Track& track : tracks_) track.MoveTo({});
  tracks_.clear();
  state_ = name;
  time_ = from;
  // The lower limit keeps Frame from dividing by zero.
  length_ = std::max(state->Float("length"), 0.001f);
  loop_ = state->Bool("loop");
  over_ = false;
  const Easing* easing = Named(kEasings, state->Text("ease"));
  easing_ = easing ? *easing : loop_ ? Easing::Linear : Easing::OutQuad;
  ReadTracks(*state, Owner());
  Show();
}

void Animator::ReadTracks(const JsonObject& node, SceneObject* object) {
  for (auto [key, value] : node.Each()) {
    std::string name(key);
    if (name == "length" || name == "loop" || name == "ease") continue;
    auto complain = [&](const char* what) { Log::Error("{0}: {1}: {2}: {3}", {ToText(), state_, name, what}); };
    if (auto inner = value.To<JsonObject>()) {
      if (auto child = Owner()->Child(name))
        ReadTracks(*inner, child);
      else
        complain("no such object");
      continue;
    }
    const Kind* kind = Named(kKinds, name);
    auto list = value.To<JsonArray>();
    if (!kind || !list || list->Size() == 0) {
      complain(kind ? "a list of values is needed" : "nothing that can be animated");
      continue;
    }
    Track track{object, *kind, {}};
    // A value that does not fit is reported but keeps its place in the list, so the others keep
    // their moments.
    for (const Value& item : *list)
      if (!Read(item, *kind, track.values.emplace_back())) complain("a value does not fit");
    tracks_.push_back(std::move(track));
  }
}

void Animator::Show() {
  // The end is shown with exactly 1, however far the last frame went past it. A loop uses the
  // fraction: 2.25 shows the same as 0.25.
  over_ = !loop_ && time_ >= 1;
  float t = over_ ? 1 : time_ - std::floor(time_);
  for (Track& track : tracks_) track.Show(Eased(easing_, t));
}

void Animator::Frame() {
  if (state_.empty()) return;
  // At a length of 0.25 seconds, a frame of 0.05 adds 0.2. Time goes on rising after the end, but
  // nothing is shown any more, so other code can then change the objects without being
  // overwritten.
  time_ += Clock::UnscaledDelta() * speed / length_;
  if (!over_) Show();
}
