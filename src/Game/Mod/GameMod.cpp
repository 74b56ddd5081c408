/*
 * Passes the events of the game's life cycle on to the enabled mods. OnAwake hooks a handler for
 * each event, and the handlers go through WithEach to call the matching method on the mods that
 * are a Larkmoor::Mod. Only the start may be put off: for a life that was not loaded it waits in
 * awaitsYear_ until the next round.
 */
#include "Game/Mod/GameMod.h"

#include "Game/Common/Events.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

MEMBERS(Larkmoor::ModSystem, ModSystem)

namespace {
template <class F>
void WithEach(::ModSystem& system, F act) {
  // An event that comes before the system is ok is dropped, not kept for later.
  if (!system.ok()) return;
  for (auto& mod : system.enabledMods())
    if (auto* one = dynamic_cast<Larkmoor::Mod*>(mod.Get())) act(*one);
}
}  // namespace

void Larkmoor::ModSystem::OnAwake() {
  ::ModSystem::OnAwake();
  Tell(GameBase::eGameSystemInit, &Mod::gameInit);
  HearOfStarts();
  Tell(GameBase::eGameSystemStop, &Mod::gameStop);
  Tell(GameBase::eGameSystemPause, &Mod::gamePause);
  Tell(GameBase::eGameSystemResume, &Mod::gameResume);
  Tell(GameBase::eGameSystemUpdate, &Mod::gameUpdate);
  handle(GameBase::eGameSystemOver, {this, [this](Args& args) {
                                       const Value reason = args.empty() ? Value() : args[0];
                                       WithEach(*this, [&](Mod& mod) { mod.gameOver(reason); });
                                     }});
}

// A new life begins for them in its first year: there is a place then, and what they tell stands below its heading.
void Larkmoor::ModSystem::HearOfStarts() {
  const auto start = [this] { WithEach(*this, [](Mod& mod) { mod.gameStart(); }); };
  handle(GameBase::eGameSystemStart, {this, [this, start] {
                                        const auto life = GameUtil::CurGame();
                                        // Each start sets this afresh, so a wait left by an
                                        // earlier life cannot linger. Without a life the mods
                                        // start at once.
                                        awaitsYear_ = life && !life->Loaded;
                                        if (!awaitsYear_) start();
                                      }});
  handle(Event::NextRound, {this, [this, start] {
                              // Cleared before the call, so later rounds of the same life start
                              // nothing.
                              if (std::exchange(awaitsYear_, false)) start();
                            }});
}

void Larkmoor::ModSystem::Tell(const char* event, void (Mod::*operation)()) {
  handle(event, {this, [this, operation] { WithEach(*this, [&](Mod& mod) { (mod.*operation)(); }); }});
}
