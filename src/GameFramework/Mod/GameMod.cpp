/*
 * Passes the stages of a game on to the enabled mods. OnAwake ties each event to a method of Mod,
 * mostly through Tell, and WithEach calls it on those mods that are a Larkmoor::Mod, passing over
 * the others.
 */
#include "GameFramework/Mod/GameMod.h"

#include "GameFramework/Common/GameBase.h"

MEMBERS(Larkmoor::ModSystem, ModSystem)

namespace {
template <class F>
void WithEach(::ModSystem& system, F act) {
  if (!system.ok()) return;
  for (auto& mod : system.enabledMods())
    if (auto* one = dynamic_cast<Larkmoor::Mod*>(mod.Get())) act(*one);
}
}  // namespace

void Larkmoor::ModSystem::OnAwake() {
  ::ModSystem::OnAwake();
  Tell(GameBase::eGameSystemInit, &Mod::gameInit);
  Tell(GameBase::eGameSystemStart, &Mod::gameStart);
  Tell(GameBase::eGameSystemStop, &Mod::gameStop);
  Tell(GameBase::eGameSystemPause, &Mod::gamePause);
  Tell(GameBase::eGameSystemResume, &Mod::gameResume);
  Tell(GameBase::eGameSystemUpdate, &Mod::gameUpdate);
  // gameOver takes a reason, so it cannot go through Tell. An event without arguments gives a null
  // reason.
  handle(GameBase::eGameSystemOver, {this, [this](Args& args) {
                                       const Value reason = args.empty() ? Value() : args[0];
                                       WithEach(*this, [&](Mod& mod) { mod.gameOver(reason); });
                                     }});
}

void Larkmoor::ModSystem::Tell(const char* event, void (Mod::*operation)()) {
  handle(event, {this, [this, operation] { WithEach(*this, [&](Mod& mod) { (mod.*operation)(); }); }});
}
