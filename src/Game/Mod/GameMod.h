// The mods of this game: they hear how a life goes on.
//
//   initMod(mod) { mod.OnEvent("start", () => ...) }
#pragma once
#include "Framework/System/Mod/ModSystem.h"

namespace Larkmoor {
// Turns each call from ModSystem into an event of the mod, which scripts hear by its name.
class Mod : public ::Mod {
 public:
  // Scripts pass these very strings to OnEvent, so changing one cuts off the mods that listen for
  // it.
  static constexpr const char* eInit = "init";
  static constexpr const char* eStart = "start";
  static constexpr const char* eStop = "stop";
  static constexpr const char* eOver = "over";  // with the reason
  static constexpr const char* eUpdate = "update";
  static constexpr const char* ePause = "pause";
  static constexpr const char* eResume = "resume";

  using ::Mod::Mod;
  virtual void gameOver(const Value& reason) { EmitEvent(eOver, {reason}); }
  virtual void gameInit() { EmitEvent(eInit); }
  virtual void gameStop() { EmitEvent(eStop); }
  virtual void gameUpdate() { EmitEvent(eUpdate); }
  virtual void gamePause() { EmitEvent(ePause); }
  virtual void gameResume() { EmitEvent(eResume); }
  virtual void gameStart() { EmitEvent(eStart); }
};

class ModSystem : public ::ModSystem {
 public:
  // Must make this game's Mod: WithEach passes over mods of any other type.
  Ref<::Mod> create(const std::string& url) override { return url.empty() ? Make<Mod>() : Make<Mod>(url); }

 protected:
  void OnAwake() override;

 private:
  void HearOfStarts();
  // Fits only methods without arguments; gameOver has a handler of its own, for its reason.
  void Tell(const char* event, void (Mod::*operation)());

  // True from the start of a life that was not loaded until its next round.
  bool awaitsYear_ = false;
};
}  // namespace Larkmoor
