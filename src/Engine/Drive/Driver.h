// Plays the real program without a display, on simulated time: by calls in tests, by lines of text in tools/drive.
//
//   tap NAME · drag NAME DX DY · wheel NAME STEPS · type TEXT · key NAME
//   step SECONDS · tree [NAME] · shot FILE.png · log
//   expect "TEXT" · refuse "TEXT" · allow "TEXT"
//
// NAME is an object's name ("ok"), a path ("UIRecord/list/0/ok"; a number is the place among the active children, and
// what lies between may be left out) or a visible text in quotes. What is not there, covered or switched off cannot be
// tapped. Of a list that scrolls, everything can. In the world NAME is a figure or a cell of the ground ("12,5").
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "Engine/Scene/PointerData.h"
#include "Engine/Scene/SceneObject.h"

struct DriveFailure : std::runtime_error {
  using runtime_error::runtime_error;
};

class Driver {
 public:
  struct Options {
    std::string data;  // where preferences and saves lie; an empty folder for this run when none is given
    std::string language = "zh";
    uint64_t seed = 1;
    std::string scene;                 // instead of the program's own start
    std::vector<std::string> allowed;  // error lines that may come already while it starts
  };
  explicit Driver(const Options& options);
  Driver() : Driver(Options()) {}
  ~Driver();
  Driver(const Driver&) = delete;

  // How the program starts by itself; given by the game.
  static inline std::function<void(const Options&)> launch;

  // Runs one line and returns what it tells. This and the calls below throw a DriveFailure when something does not
  // hold, or when an error was logged that was not allowed.
  std::string Run(std::string_view line);

  // Each waits until the interface has come to rest.
  void Tap(std::string_view name);
  void Drag(std::string_view name, Vec2 by);
  void Wheel(std::string_view name, float steps);
  void Type(std::string_view text);
  void Fill(std::string_view field, std::string_view text);  // in place of what stands there
  void Key(std::string_view name);                           // "Enter", "shift+Tab", "ctrl+a", "alt+Enter"

  void Step(double seconds);  // in frames of 1/60 s
  void Settle();              // until nothing moves and no call waits, a second at most; see `patience`
  // For so many real seconds at most it also waits for what comes from outside (Awaited).
  double patience = 20;

  void Expect(std::string_view text);
  void Refuse(std::string_view text);
  void Allow(std::string text);  // an error line that holds this may come

  bool Shows(std::string_view text) const;         // compared without markup, blanks and line breaks
  SceneObject* Find(std::string_view name) const;  // none when there is no such active object
  std::string Tree(std::string_view name = "") const;
  void Shot(const std::string& file);
  std::string Log();  // the lines since it was asked last

 private:
  struct Idle {};
  explicit Driver(Idle) {}
  struct Target {
    Ref<SceneObject> object;
    Vec2 point;
  };
  void Frame();
  void Rest();
  Target Aim(std::string_view name, std::initializer_list<PointerKind> kinds);
  void Check();

  std::string temporary_, log_;
  std::vector<std::string> allowed_, errors_;
  int listener_ = 0;
  bool moved_ = false;
  double pressed_ = -1;
};
