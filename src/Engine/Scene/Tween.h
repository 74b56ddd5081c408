// Movement over time, written where it begins and then left alone:
//
//   Tween(window).Scale(1, 0.25);
//   Tween(banner).Unscaled().MoveY(0, 0.5).Wait(1).MoveY(120, 0.3).Then(this, &Banner::Next);
//   Tween(icon).Tint({1, 1, 1}, 0.5);                                // a component: its colour, opacity or fill amount
//   Tween(label).MoveY(120, 0.6).With().Fade(0, 0.5).Then(label->Owner(), &SceneObject::Destroy);
//   Tween(mark).Scale(1.2f, 0.3).Scale(1, 0.5).Loop().Id("record");
//   Tween(object).Wait(0.6).Then(this, &Tips::ShowNext);             // a timer
//
// Steps run one after another, each from what is there when it begins. They go on while the object is inactive, follow
// game time, and end silently with their target. What a callback starts, replaces or ends is its own business.
#pragma once
#include <concepts>

#include "Engine/Scene/SceneObject.h"

enum class Easing { Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InBack, OutBack };
// From 0 at 0 to 1 at 1; the back curves pass beyond.
float Eased(Easing easing, float t);

class Tween {
 public:
  explicit Tween(SceneObject* target);
  template <std::derived_from<Component> T>
  explicit Tween(T* target) : Tween(Checked(target), LooksOf<T>()) {}
  template <class P>
    requires requires(const P& p) { p.Get(); }
  explicit Tween(const P& target) : Tween(target.Get()) {}
  Tween(const Tween&) = delete;

  // Of the object, also when the target is a component on it.
  Tween& Move(Vec2 to, double seconds);  // in its parent; the depth stays
  Tween& MoveX(float to, double seconds);
  Tween& MoveY(float to, double seconds);
  Tween& MoveWorld(Vec3 to, double seconds);
  Tween& Scale(Vec2 to, double seconds);
  Tween& Scale(float to, double seconds) { return Scale({to, to}, seconds); }
  Tween& Rotate(float degrees, double seconds);
  // Trembles less and less around its place, and is back there at the end, also when it is ended early.
  Tween& Shake(Vec2 strength, double seconds, int vibrations = 5);

  // Of a component that has such a thing.
  Tween& Tint(Color to, double seconds);
  Tween& Fade(float opacity, double seconds);
  Tween& Fill(float amount, double seconds);

  Tween& Change(float from, float to, double seconds, std::function<void(float)> set);
  Tween& Wait(double seconds);

  // Calls back when everything before it is over.
  Tween& Then(GameCallback cb);
  template <class T, class F>
  Tween& Then(const T& owner, F methodOrClosure) {
    if constexpr (requires { owner.Get(); })
      return Then(GameCallback(owner.Get(), std::move(methodOrClosure)));
    else
      return Then(GameCallback(owner, std::move(methodOrClosure)));
  }

  Tween& With();               // the next step begins together with the last one
  Tween& Ease(Easing easing);  // of the last step; the usual one is OutQuad
  Tween& Loop(int times = 0);  // everything before it so many times; 0: without end
  Tween& Unscaled();           // goes on while game time stands still
  Tween& Id(std::string id);

  // Ends what was begun with just this target: ending those of an icon leaves those of its object. Nothing jumps and
  // nobody is called back.
  static void Kill(const Object* target);
  template <class P>
    requires requires(const P& p) { p.Get(); }
  static void Kill(const P& target) {
    Kill(target.Get());
  }
  static void KillId(std::string_view id);
  static size_t Running();

 private:
  struct Looks {
    Color (*color)(const Component*) = nullptr;
    void (*setColor)(Component*, Color) = nullptr;
    float (*opacity)(const Component*) = nullptr;
    void (*setOpacity)(Component*, float) = nullptr;
    float (*fill)(const Component*) = nullptr;
    void (*setFill)(Component*, float) = nullptr;
  };
  template <class T>
  static constexpr Looks LooksOf() {
    Looks l;
    if constexpr (requires(T& t) { t.SetColor(t.GetColor()); }) {
      l.color = [](const Component* c) -> Color { return static_cast<const T*>(c)->GetColor(); };
      l.setColor = [](Component* c, Color color) { static_cast<T*>(c)->SetColor(color); };
    }
    if constexpr (requires(T& t) { t.SetAlpha(t.Alpha()); }) {
      l.opacity = [](const Component* c) -> float { return static_cast<const T*>(c)->Alpha(); };
      l.setOpacity = [](Component* c, float opacity) { static_cast<T*>(c)->SetAlpha(opacity); };
    }
    if constexpr (requires(T& t) { t.SetFillAmount(t.FillAmount()); }) {
      l.fill = [](const Component* c) -> float { return static_cast<const T*>(c)->FillAmount(); };
      l.setFill = [](Component* c, float amount) { static_cast<T*>(c)->SetFillAmount(amount); };
    }
    return l;
  }

  struct Run;
  Tween(Component* target, const Looks& looks);
  // `move` is called with 0 to 1, and told when that is the first time ever.
  Tween& Add(double seconds, std::function<void(float t, bool first)> move, Easing easing = Easing::OutQuad);
  template <class V, class Get, class Set>
  Tween& Glide(V to, double seconds, Get get, Set set);
  static void Advance();

  std::shared_ptr<Run> run_;
  SceneObject* object_;
  Component* component_ = nullptr;
  Looks looks_;
};
