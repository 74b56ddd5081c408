// One frame, in this order: input, fixed steps, early hooks (the queue of other threads), delayed calls and tweens, due
// routines, start hooks, frame hooks, late hooks, layout, end-of-frame routines, destruction, freeing, drawing.
#pragma once
#include <functional>

#include "Engine/Scene/SceneObject.h"

class MainLoop {
 public:
  // Lives one frame of this length.
  static void Step(double seconds);
  // Lives in real time until somebody quits; sleeps between frames.
  static int Run();
  static void Quit();
  // How a player leaves: what is new is kept, and when that fails they are asked whether to go all the same.
  static void Leave();
  static bool Quitting();
  static void SetFrameRate(int framesPerSecond);

  // What the toolkit adds to the frame; each is set once, by its owner.
  static inline std::function<void()> input, tweens, layout, draw;
  // The program loses or gains the focus, is asked for memory that it does not need, or ends.
  static inline std::function<void(bool)> onFocus;
  static inline std::function<void()> onLowMemory, onQuit;
  // For Leave: keeps everything, false when that failed; and asks.
  static inline std::function<bool()> keep;
  static inline std::function<void()> askWhetherToGo;

 private:
  friend class Component;
  friend class SceneObject;
  friend class Scenes;
  static void Register(Component* c);
  static void Unregister(Component* c);
  static void AwaitStart(Component* c);
  static void DestroyLater(Object* o);
  static void RunStarts();
  static void RunDestruction();
  static void FixedSteps();
  template <void (Component::*hook)()>
  static void RunHooks(int which, const char* name);
};
