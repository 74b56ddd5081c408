/*
 * Passes event calls on to two helpers: an emitter for the component's own events, and a record of
 * its subscriptions to others, which is released when the component ends. The emitter exists only
 * after a first subscription, so until then emitting, unsubscribing and asking do nothing.
 */
#include "Framework/App/BaseScript.h"

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"

MEMBERS(BaseScript, Component)

App* BaseScript::App() { return App::Instance(); }

void BaseScript::OnEvent(std::string_view name, GameCallback cb) {
  if (!events_) events_ = Make<EventEmitter>();
  events_->OnEvent(name, std::move(cb));
}
void BaseScript::OffEvent(std::string_view name, const GameCallback& cb) {
  if (events_) events_->OffEvent(name, cb);
}
void BaseScript::EmitEvent(std::string_view name, Args& args) {
  if (events_) events_->EmitEvent(name, args);
}
bool BaseScript::IsOnEvent(std::string_view name) const { return events_ && events_->IsOnEvent(name); }
void BaseScript::OnceEvent(std::string_view name, GameCallback cb) {
  if (!events_) events_ = Make<EventEmitter>();
  events_->OnceEvent(name, std::move(cb));
}

void BaseScript::handle(std::string_view name, GameCallback cb, Weak<IEventEmitter> emitter) {
  subscriptions_.handle(name, std::move(cb), std::move(emitter));
}
void BaseScript::handleAbout(const Weak<Object>& object, std::string_view name, GameCallback cb) {
  // Looked up at each event, not once: when the object is gone the lookup gives null, and null
  // matches no event.
  handleAbout([object] { return object.Get(); }, name, std::move(cb));
}
void BaseScript::handleAbout(std::function<const Object*()> object, std::string_view name, GameCallback cb) {
  auto filtered = [object = std::move(object), cb](Args& args) {
    // An event without arguments, or whose first one gives no object, is not passed on.
    const Object* about = args.empty() ? nullptr : args[0].ToObject();
    if (about && about == object()) cb(args);
  };
  // The filter is given the owner of the original callback, so it stays tied to the same object.
  handle(name, {cb.Owner().Get(), std::move(filtered)});
}
void BaseScript::removeHandlers() { subscriptions_.removeHandlers(); }

void BaseScript::log(std::string_view format, const Args& args) { Log::Info(format, args); }
void BaseScript::logWarning(std::string_view format, const Args& args) { Log::Warning(format, args); }
void BaseScript::logError(std::string_view format, const Args& args) { Log::Error(format, args); }

void BaseScript::Ended() {
  // The hook runs first, so subscriptions it makes are removed as well.
  OnDestroyed();
  removeHandlers();
}
