/*
 * Forwards the shared services of Common to the objects behind them: one event emitter, one pool
 * of scene objects, and the input of the event system. Emitter and pool are made at their first
 * use and are never destroyed, so code that runs while the program ends can still reach them.
 */
#include "Framework/Common/Common.h"

#include "Engine/UI/EventSystem.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/Common/EntityFactory.h"
#include "Framework/Common/LangTradition.h"
#include "Framework/Common/Loom.h"

namespace {
EventEmitter& Events() {
  static auto& events = *new Ref<EventEmitter>(Make<EventEmitter>());
  return *events;
}
EntityFactory& Pool() {
  static auto& pool = *new EntityFactory;
  return pool;
}
}  // namespace

IEventEmitter& Common::Emitter() { return Events(); }
void Common::On(std::string_view name, GameCallback cb) { Events().OnEvent(name, std::move(cb)); }
void Common::Off(std::string_view name, const GameCallback& cb) { Events().OffEvent(name, cb); }
void Common::Once(std::string_view name, GameCallback cb) { Events().OnceEvent(name, std::move(cb)); }
// A named rvalue reference is an lvalue, so a temporary list goes to EmitEvent the same way as a
// caller's own.
void Common::Emit(std::string_view name, Args&& args) { Events().EmitEvent(name, args); }
void Common::Emit(std::string_view name, Args& args) { Events().EmitEvent(name, args); }

void Common::Init() {
  Loom::Initialize();
  InitLanguage();
  LangTradition::Init();
  Replaces().Load();
}

// The caller gets a bare pointer, not ownership, and gives the object back through Recycle.
SceneObject* Common::Spawn(const std::string& name) { return Pool().Get(name).Get(); }
void Common::Recycle(SceneObject* object) { Pool().Recycle(object); }
void Common::SetPrefab(const std::string& name, Ref<SceneObject> object) { Pool().SetTemplate(name, object); }

float Common::AxisHorizontal() { return EventSystem::Axis("Horizontal"); }
float Common::AxisVertical() { return EventSystem::Axis("Vertical"); }
bool Common::ButtonDown(std::string_view name) { return EventSystem::ButtonWentDown(name); }
