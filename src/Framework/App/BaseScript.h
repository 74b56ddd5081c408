// The base of every component of the game. It has named hooks, events of its own (a button's "down", a list's
// "item_sel"), and remembers its subscriptions to others.
//
//   class UIShop : public UIWindow {
//     UIShop() { UseFrames(kFrame); }        // only who has OnUpdateHook
//     void OnAwake() override { UIWindow::OnAwake(); handle("role_money", {this, &UIShop::OnMoney}); }
#pragma once
#include "Engine/Scene/SceneObject.h"
#include "Framework/Common/ClassExtention.h"
#include "Framework/Common/EventSubscriptions.h"

class App;

class BaseScript : public Component, public IEventEmitter, public IEventHandler {
 public:
  static App* App();  // to write its type in a component, say App

  // Its own events. One can subscribe before the component was ever active.
  using IEventEmitter::EmitEvent;
  void OnEvent(std::string_view name, GameCallback cb) override;
  void OffEvent(std::string_view name, const GameCallback& cb) override;
  void EmitEvent(std::string_view name, Args& args) override;
  bool IsOnEvent(std::string_view name) const override;
  void OnceEvent(std::string_view name, GameCallback cb) override;

  // Subscriptions to global events, or to those of another emitter. They end with the component.
  void handle(std::string_view name, GameCallback cb, Weak<IEventEmitter> emitter = nullptr) override;
  void removeHandlers() override;
  // Hears only what is about one object: the first argument of the event. A function says which, where that changes.
  void handleAbout(const Weak<Object>& object, std::string_view name, GameCallback cb);
  void handleAbout(std::function<const Object*()> object, std::string_view name, GameCallback cb);

  bool __Inited() const { return inited_; }
  bool __Active() const { return active_; }

  static void log(std::string_view format, const Args& args = {});
  static void logWarning(std::string_view format, const Args& args = {});
  static void logError(std::string_view format, const Args& args = {});

  // A component on a child, found by the child's name; recursive in the whole tree below.
  template <class T>
  Found<T> GetChild(std::string_view name, bool recursive = false) const {
    return ClassExtention::FindChild<T>(Owner(), name, recursive);
  }

 protected:
  // An override runs the hook of its base first.
  virtual void OnAwake() { inited_ = true; }      // once, when its object first becomes active
  virtual void OnEnabledChanged(bool enabled) {}  // at every change, also before the end
  virtual void OnStartHook() { active_ = true; }  // once, before its first frame
  virtual void OnUpdateHook() {}                  // each frame; needs UseFrames(kFrame)
  virtual void OnFixedUpdate() {}                 // each fixed step; needs UseFrames(kFixedFrame)
  virtual void OnLateUpdate() {}                  // after all updates of a frame; needs UseFrames(kLateFrame)
  virtual void OnDestroyed() {}                   // once

 private:
  void Created() final { OnAwake(); }
  void SwitchedOn(bool on) final { OnEnabledChanged(on); }
  void Begun() final { OnStartHook(); }
  void Frame() final { OnUpdateHook(); }
  void FixedFrame() final { OnFixedUpdate(); }
  void LateFrame() final { OnLateUpdate(); }
  void Ended() final;

  Ref<EventEmitter> events_;  // made by the first subscription
  EventSubscriptions subscriptions_;
  bool inited_ = false, active_ = false;
};
