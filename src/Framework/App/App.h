// The application: one object that lives for the whole run and carries the systems of the framework. It prepares them
// one after another, opens the start scene and changes scenes.
//
// App::Config()->GetJson("role", id): include the header of the system that you ask for.
#pragma once
#include "Framework/System/Base/SystemBase.h"

class AssetSystem;
class ConfigSystem;
class DataSystem;
class NetSystem;
class PluginSystem;
class ScriptSystem;
class SDKSystem;
class SoundSystem;
class UISystem;

enum class ResolutionPolicy { None, ShowAll, NoBorder, FixedWidth, FixedHeight };

class App : public BaseScript {
 public:
  App();
  // The first call launches the application. None while it is being made, and after its end.
  static App* Instance();
  static App* Shared() { return Instance(); }
  static App* Launch();

  // The systems on the application object; none when it has no such system.
  template <class T = DataSystem>
  static Found<T> Data() {
    return System<T>();
  }
  template <class T = UISystem>
  static Found<T> UI() {
    return System<T>();
  }
  template <class T = NetSystem>
  static Found<T> Net() {
    return System<T>();
  }
  template <class T = NetSystem>
  static Found<T> Network() {
    return System<T>();
  }
  template <class T = SoundSystem>
  static Found<T> Sound() {
    return System<T>();
  }
  template <class T = SoundSystem>
  static Found<T> Audio() {
    return System<T>();
  }
  template <class T = PluginSystem>
  static Found<T> Plugin() {
    return System<T>();
  }
  template <class T = AssetSystem>
  static Found<T> Asset() {
    return System<T>();
  }
  template <class T = ScriptSystem>
  static Found<T> Script() {
    return System<T>();
  }
  template <class T = ConfigSystem>
  static Found<T> Config() {
    return System<T>();
  }
  template <class T = SDKSystem>
  static Found<T> SDK() {
    return System<T>();
  }

  // True once all systems are prepared.
  static bool Started();
  // Calls at once when that is so, else when it has become so; or as something that a routine awaits.
  void WaitStart(GameCallback cb);
  static Routine WaitStart();

  // The list of systems, in the order of their preparation. One that is added later is prepared at once.
  void AddSystem(Ref<SystemBase> system, std::string name = "");
  template <class T>
  T* AddSystem(std::string name = "") {
    T* system = Owner()->Add<T>();
    AddSystem(system, std::move(name));
    return system;
  }
  void RemoveSystem(SystemBase* system);
  Found<SystemBase> GetSystem(std::string_view name) const;

  // Another scene, directly or through the scene "loading". The asynchronous form ends when it has come.
  static void ChangeScene(std::string name, bool loading = false);
  static Routine ChangeSceneAsync(std::string name, bool loading = false);
  // The start scene opens when this was called twice: the splash has been seen, and everything is prepared.
  static void AddStartSceneCount();
  static void StartScene();

  bool landscape() const { return designSize.x >= designSize.y; }

  // Set in the template "App".
  Vec2 designSize{1280, 720};
  ResolutionPolicy resolutionPolicy = ResolutionPolicy::ShowAll;
  std::vector<int> supportedLanguages{10, 40};  // the first is the fallback
  std::string updateSceneName, startSceneName;
  float waitStartSec = 0;
  int frameRate = 30;
  bool testOpenScene = false;  // opens no scene by itself
  bool testVersion = false;

  using BaseScript::StartRoutine;

 protected:
  virtual void Init();
  virtual Routine LoadSceneAsyncRoutine(std::string name);
  virtual void LoadSceneSync(const std::string& name);
  virtual Routine PrepareSystems();
  virtual Routine StartRoutine();
  virtual void CollectSystems();

  void OnUpdateHook() override;
  void OnFixedUpdate() override;

 private:
  friend struct MembersOf<App>;
  template <class T>
  static Found<T> System() {
    static auto& found = *new Weak<T>;
    if (!found)
      if (App* app = Instance()) found = app->Owner()->Get<T>();
    return found.Get();
  }
  void CountStart() { AddStartSceneCount(); }
  bool MayChangeTo(const std::string& name);
  Routine ChangeSceneRoutine(std::string name);

  std::vector<Weak<SystemBase>> systems_;
  bool started_ = false;
  std::string pendingScene_;
  int startSceneCount_ = 0;
};
