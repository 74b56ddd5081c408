/*
 * Registers the game's Mod and ModSystem as script classes, through statics set up at load.
 */
#include "Framework/System/Script/ScriptClass.h"
#include "Game/Mod/GameMod.h"

namespace {
[[maybe_unused]] const auto& mod = ScriptClass::Of<Larkmoor::Mod>("Larkmoor.Mod", "Mod");
[[maybe_unused]] const auto& modSystem = ScriptClass::Of<Larkmoor::ModSystem>("Larkmoor.ModSystem", "ModSystem");
}  // namespace
