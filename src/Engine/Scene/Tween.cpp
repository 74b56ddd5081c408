/*
 * Plays chains of timed steps on objects and components. Building a Tween puts a shared Run into
 * one list, and the calls chained to it append steps; the Tween itself may then go, since the list
 * keeps the Run. Advance, handed to MainLoop as a hook, brings the Runs to the present time, calls
 * back where a chain says so and then drops what is over. Ending a Run only marks it, so a
 * callback may end or start tweens while the list is being walked.
 */
#include "Engine/Scene/Tween.h"

#include <numbers>
#include <stdexcept>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/MainLoop.h"

struct Tween::Run {
  struct Step {
    enum Kind { Move, Call, Loop } kind = Move;
    double seconds = 0;
    Easing easing = Easing::OutQuad;
    bool with = false;   // begins together with the one before
    bool rests = false;  // comes to rest when it is ended early
    // `arrived` is cleared when the group is done so that a loop can play it again; `begun` stays,
    // so start values are taken once and later rounds begin from the same place.
    bool begun = false, arrived = false;
    std::function<void(float, bool)> move;
    GameCallback call;
    int times = 0, round = 0;
  };

  static std::vector<std::shared_ptr<Run>>& All() {
    static auto& all = *new std::vector<std::shared_ptr<Run>>;
    return all;
  }
  double Now() const { return unscaled ? Clock::Unscaled() : Clock::Now(); }
  // A run without steps counts as over, so a chain must get its first step before the next Advance
  // or it is dropped.
  bool Over() const { return over || !target || !object || at >= steps.size(); }
  size_t GroupEnd() const;
  void Advance();
  bool MoveGroup();
  bool GoBack(Step& loop);
  void End();

  Weak<Object> target;
  Weak<SceneObject> object;
  std::string id;
  std::vector<Step> steps;
  size_t at = 0;
  double began = 0;  // when the steps at `at` did
  bool unscaled = false, over = false, joining = false;
};

namespace {
template <class V>
V Between(V from, V to, float t) {
  return from + (to - from) * t;
}
Color Between(Color from, Color to, float t) {
  return {Between(from.r, to.r, t), Between(from.g, to.g, t), Between(from.b, to.b, t), Between(from.a, to.a, t)};
}

template <class F>
F Need(F look, const char* what) {
  if (!look) throw std::logic_error(std::string("a tween needs a component with a ") + what);
  return look;
}
}  // namespace

float Eased(Easing easing, float t) {
  // Plays the curve at half size, then the same turned round. InOutQuad at 0.75: in(0.5) is 0.25,
  // halved 0.125, so 0.875.
  auto mirrored = [&](auto in) { return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; };
  auto quad = [](float x) { return x * x; };
  auto cubic = [](float x) { return x * x * x; };
  // Dips below 0 until x is about 0.63: at 0.5 it gives 0.25 * (1.35079 - 1.70158), about -0.088.
  auto back = [](float x) { return x * x * (2.70158f * x - 1.70158f); };
  switch (easing) {
    case Easing::Linear: return t;
    case Easing::InQuad: return quad(t);
    case Easing::OutQuad: return 1 - quad(1 - t);
    case Easing::InOutQuad: return mirrored(quad);
    case Easing::InCubic: return cubic(t);
    case Easing::OutCubic: return 1 - cubic(1 - t);
    case Easing::InOutCubic: return mirrored(cubic);
    case Easing::InBack: return back(t);
    case Easing::OutBack: return 1 - back(1 - t);
  }
  return t;
}

size_t Tween::Run::GroupEnd() const {
  size_t end = at + 1;
  while (end < steps.size() && steps[end].with) ++end;
  return end;
}

// Brings the steps that run together to where they are by now. True when all have arrived.
bool Tween::Run::MoveGroup() {
  size_t end = GroupEnd();
  double now = Now(), longest = 0;
  // A setter may end this very run, so `over` is looked at before each step.
  for (size_t i = at; i < end && !over; ++i) {
    Step& step = steps[i];
    longest = std::max(longest, step.seconds);
    if (step.arrived) continue;
    // A step of 0 seconds arrives at once, which keeps the division below from meeting a zero.
    step.arrived = now >= began + step.seconds;
    bool first = !std::exchange(step.begun, true);
    if (step.move)
      step.move(step.arrived ? 1 : Eased(step.easing, static_cast<float>((now - began) / step.seconds)), first);
  }
  if (over || now < began + longest) return false;
  for (size_t i = at; i < end; ++i) steps[i].arrived = false;
  // Adds the planned length instead of taking the present time, so late frames do not pile up.
  // Begun at 10 with 0.25 seconds and seen at 10.3, the next group starts at 10.25 and is already
  // 0.05 along.
  began += longest;
  at = end;
  return true;
}

bool Tween::Run::GoBack(Step& loop) {
  // With times 2 the first arrival counts 1 and goes back, the second counts 2 and goes on: two
  // rounds in all. The count returns to 0 for a later Loop that repeats this one too.
  if (loop.times > 0 && ++loop.round >= loop.times) {
    loop.round = 0;
    ++at;
    return true;
  }
  // A round of no length does not move `began`, so the loop in Advance would not end; false makes
  // it wait.
  double round = 0;
  for (size_t i = 0; i < at; ++i) round += steps[i].seconds;
  at = 0;
  return round > 0;  // what takes no time goes round once a frame
}

void Tween::Run::Advance() {
  while (!Over()) {
    Step& step = steps[at];
    if (step.kind == Step::Move) {
      if (!MoveGroup()) return;
    } else if (step.kind == Step::Loop) {
      if (!GoBack(step)) return;
    } else {
      // Goes past the call first and works on a copy: the callback may add steps, which can move
      // the vector that `step` points into, or end this run.
      ++at;
      GameCallback call = step.call;
      Guarded([&] { call(); }, [&] { return "after a tween of " + (object ? object->Path() : "nobody"); });
    }
  }
}

// What trembles comes to rest.
void Tween::Run::End() {
  if (std::exchange(over, true) || !target || !object || at >= steps.size()) return;
  for (size_t i = at, end = GroupEnd(); i < end; ++i)
    if (steps[i].rests && steps[i].begun && !steps[i].arrived) steps[i].move(1, false);
}

void Tween::Advance() {
  auto& all = Run::All();
  for (size_t i = 0, n = all.size(); i < n; ++i) {  // one begun meanwhile waits for the next frame
    std::shared_ptr<Run> run = all[i];
    if (!Guarded([&] { run->Advance(); }, [&] { return "tween of " + (run->object ? run->object->Path() : "nobody"); }))
      run->over = true;
  }
  std::erase_if(all, [](auto& run) { return run->Over(); });
}

Tween::Tween(SceneObject* target) : run_(std::make_shared<Run>()), object_(Checked(target)) {
  run_->target = target;
  run_->object = target;
  run_->began = run_->Now();
  Run::All().push_back(run_);
  MainLoop::tweens = &Advance;
}

Tween::Tween(Component* target, const Looks& looks) : Tween(target->Owner()) {
  // Replaces the owner as target, so Kill with the component finds this run and Kill with the
  // object does not. `object` still names the owner, for Move and its kin.
  run_->target = component_ = target;
  looks_ = looks;
}

Tween& Tween::Add(double seconds, std::function<void(float, bool)> move, Easing easing) {
  Run::Step step;
  step.seconds = seconds;
  step.move = std::move(move);
  step.easing = easing;
  step.with = std::exchange(run_->joining, false);
  run_->steps.push_back(std::move(step));
  return *this;
}

// From what `get` gives when the step begins; arrives exactly.
template <class V, class Get, class Set>
Tween& Tween::Glide(V to, double seconds, Get get, Set set) {
  return Add(seconds, [=, from = V()](float t, bool first) mutable {
    if (first) from = get();
    set(t == 1 ? to : Between(from, to, t));
  });
}

Tween& Tween::Move(Vec2 to, double seconds) {
  return Glide(
      to, seconds, [o = object_] { return Vec2(o->Position()); },
      [o = object_](Vec2 at) {
        o->SetPosition({at, o->Position().z});
      });
}
Tween& Tween::MoveX(float to, double seconds) {
  return Glide(
      to, seconds, [o = object_] { return o->Position().x; },
      [o = object_](float x) {
        // Reads y anew each time, so a MoveY joined by With can run beside it without either
        // undoing the other.
        o->SetPosition({x, o->Position().y, o->Position().z});
      });
}
Tween& Tween::MoveY(float to, double seconds) {
  return Glide(
      to, seconds, [o = object_] { return o->Position().y; },
      [o = object_](float y) {
        o->SetPosition({o->Position().x, y, o->Position().z});
      });
}
Tween& Tween::MoveWorld(Vec3 to, double seconds) {
  return Glide(
      to, seconds, [o = object_] { return o->WorldPosition(); }, [o = object_](Vec3 at) { o->SetWorldPosition(at); });
}
Tween& Tween::Scale(Vec2 to, double seconds) {
  return Glide(
      to, seconds, [o = object_] { return o->Scale(); }, [o = object_](Vec2 scale) { o->SetScale(scale); });
}
Tween& Tween::Rotate(float degrees, double seconds) {
  return Glide(
      degrees, seconds, [o = object_] { return o->Rotation(); },
      [o = object_](float rotation) { o->SetRotation(rotation); });
}

Tween& Tween::Shake(Vec2 strength, double seconds, int vibrations) {
  Add(
      seconds,
      [=, o = object_, place = Vec3()](float t, bool first) mutable {
        if (first) place = o->Position();
        // Sideways it makes `vibrations` full swings, upright 1.3 times as many, so the path is
        // not one straight line. With 5, at t 0.05 the swing is a quarter turn and x is off by
        // 0.95 of the strength.
        float swing = 2 * std::numbers::pi_v<float> * static_cast<float>(vibrations) * t;
        Vec2 off = strength * Vec2{std::sin(swing), std::sin(1.3f * swing)} * (1 - t);
        o->SetPosition(t == 1 ? place : place + Vec3(off));
      },
      Easing::Linear);
  run_->steps.back().rests = true;
  return *this;
}

Tween& Tween::Tint(Color to, double seconds) {
  return Glide(
      to, seconds, [c = component_, get = Need(looks_.color, "colour")] { return get(c); },
      [c = component_, set = looks_.setColor](Color color) { set(c, color); });
}

// A group has an opacity of its own; anything else that of its colour.
Tween& Tween::Fade(float opacity, double seconds) {
  if (looks_.opacity)
    return Glide(
        opacity, seconds, [c = component_, get = looks_.opacity] { return get(c); },
        [c = component_, set = looks_.setOpacity](float a) { set(c, a); });
  return Glide(
      opacity, seconds, [c = component_, get = Need(looks_.color, "colour")] { return get(c).a; },
      [c = component_, looks = looks_](float a) {
        // Taken anew each time, so only the opacity changes and a Tint running beside it keeps its
        // red, green and blue.
        Color color = looks.color(c);
        color.a = a;
        looks.setColor(c, color);
      });
}

Tween& Tween::Fill(float amount, double seconds) {
  return Glide(
      amount, seconds, [c = component_, get = Need(looks_.fill, "fill amount")] { return get(c); },
      [c = component_, set = looks_.setFill](float to) { set(c, to); });
}

Tween& Tween::Change(float from, float to, double seconds, std::function<void(float)> set) {
  return Glide(
      to, seconds, [from] { return from; }, std::move(set));
}

Tween& Tween::Wait(double seconds) { return Add(seconds, nullptr); }

Tween& Tween::Then(GameCallback cb) {
  Add(0, nullptr);
  run_->steps.back().kind = Run::Step::Call;
  // A pending With has gone into this step through Add. It must not stay: MoveGroup would take the
  // call into the group before it and pass over it.
  run_->steps.back().with = false;
  run_->steps.back().call = std::move(cb);
  return *this;
}

Tween& Tween::Loop(int times) {
  Add(0, nullptr);
  run_->steps.back().kind = Run::Step::Loop;
  run_->steps.back().with = false;
  run_->steps.back().times = times;
  return *this;
}

Tween& Tween::With() {
  run_->joining = true;
  return *this;
}

Tween& Tween::Ease(Easing easing) {
  if (!run_->steps.empty()) run_->steps.back().easing = easing;
  return *this;
}

Tween& Tween::Unscaled() {
  run_->unscaled = true;
  // The two clocks differ, so the start has to be read again from the one now used.
  run_->began = run_->Now();
  return *this;
}

Tween& Tween::Id(std::string id) {
  run_->id = std::move(id);
  return *this;
}

void Tween::Kill(const Object* target) {
  if (!target) return;
  for (auto& run : Run::All())
    if (run->target == target) run->End();
}

void Tween::KillId(std::string_view id) {
  for (auto& run : Run::All())
    if (run->id == id) run->End();
}

size_t Tween::Running() {
  return static_cast<size_t>(
      std::count_if(Run::All().begin(), Run::All().end(), [](auto& run) { return !run->Over(); }));
}
