/*
 * Builds the application object from its template, prepares its systems in turn and changes
 * scenes. Launch makes the object, then Init hooks it into the main loop and collects the systems,
 * and StartRoutine prepares them and announces app_start. The start scene waits for two counts,
 * which may come in either order. The static functions reach the one object through Instance, and
 * pendingScene_ keeps a scene under way from being asked for twice.
 */
#include "Framework/App/App.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/LoadingScene.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Debug/UIDebug.h"
#include "Framework/System/UI/UIDialog.h"

MEMBERS(App, BaseScript, designSize, resolutionPolicy, supportedLanguages, updateSceneName, startSceneName,
        waitStartSec, frameRate, testOpenScene, testVersion, CountStart)

namespace {
Weak<App> instance;
bool launched = false;

void AskWhetherToGo() {
  constexpr int kLoseWhatIsNew = 20443;
  static auto& asked = *new Weak<UIDialog>;
  // The weak reference empties when the dialog is gone, so repeated requests to quit show one
  // dialog at a time.
  if (asked) return;  // it is still there
  asked = UIDialog::Ask({.text = Common::GetText(kLoseWhatIsNew), .forGood = true, .level = WindowLevel::TopMost},
                        {nullptr, [] { MainLoop::Quit(); }});
}
}  // namespace

// Without these flags neither hook at the end would run, and the global events "update" and
// "fixedUpdate" would not be sent.
App::App() { UseFrames(kFrame | kFixedFrame); }

App* App::Instance() {
  if (!launched) Launch();
  return instance.Get();
}

App* App::Launch() {
  if (App* app = instance.Get()) {
    Log::Warning("app launched.");
    return app;
  }
  // Set before anything is built: code that runs during the copy may call Instance(), which would
  // otherwise launch again. It is not taken back, so after a failed launch or the end of the
  // object Instance() gives null instead of trying anew.
  launched = true;
  UIDebug::Setup(true);
  Log::Info("app launching.");
  auto made = Templates::Load("App");
  if (!made) return nullptr;
  auto object = made->Copy();
  object->name = "App";
  Scenes::Keep(object.Get());
  App* app = object->Get<App>();
  if (!app) {
    Log::Error("the template App has no component App");
    return nullptr;
  }
  // Must come before Init, which may change the scene and finds the application through
  // Instance().
  instance = app;
  app->Init();
  // The inner call makes the routine, and an override may supply another; the outer one runs it on
  // this component.
  app->Component::StartRoutine(app->StartRoutine(), "StartRoutine");
  return app;
}

void App::Init() {
  MainLoop::SetFrameRate(frameRate);
  MainLoop::keep = &EncryptedPrefs::Save;
  MainLoop::askWhetherToGo = &AskWhetherToGo;
  Common::Init();
  CollectSystems();
  if (!testOpenScene && !updateSceneName.empty()) ChangeScene(updateSceneName);
  Log::Info("app inited.");
  Common::Emit("app_init");
}

void App::CollectSystems() {
  for (SystemBase* system : Owner()->GetAllBelow<SystemBase>()) AddSystem(system);
}

Routine App::StartRoutine() {
  // The first count: at once, or after the wait, which runs alongside the preparation and does not
  // delay it.
  if (waitStartSec > 0)
    CallLater("CountStart", waitStartSec);
  else
    AddStartSceneCount();
  co_await PrepareSystems();
  // Set before the event goes out: a handler of "app_start" that calls WaitStart is then served at
  // once instead of waiting for an event that has passed.
  started_ = true;
  // The second count. With an update scene it is not given here, so the start scene opens only
  // after a further call of AddStartSceneCount.
  if (!testOpenScene && updateSceneName.empty()) AddStartSceneCount();
  Log::Info("app started.");
  Common::Emit("app_start");
}

// One that fails is logged and stays unprepared: better a game without sound than none.
Routine App::PrepareSystems() {
  for (size_t i = 0; i < systems_.size(); ++i) {  // one may be added meanwhile
    Ref<SystemBase> system = systems_[i].Get();
    // The list holds weak references, so a system destroyed before its turn is passed over.
    if (!system) continue;
    std::string type = ClassExtention::ShortTypeName(system.Get());
    Common::StartWatch("");
    try {
      co_await system->Prepare();
    } catch (...) {
      Log::Failure(type + ", preparation");
    }
    double ms = Common::StopWatch("", true);
    if (system && system->Prepared()) Log::Info("{0} prepare ok in {1} ms.", {type, ms});
  }
}

bool App::Started() {
  App* app = Instance();
  return app && app->started_;
}

void App::WaitStart(GameCallback cb) {
  if (started_)
    cb();
  else
    Common::Once("app_start", std::move(cb));
}

Routine App::WaitStart() {
  while (!Started()) co_await EndOfFrame();
}

void App::AddSystem(Ref<SystemBase> system, std::string name) {
  system->Name = name.empty() ? ClassExtention::ShortTypeName(system.Get()) : std::move(name);
  systems_.push_back(system);
  // Before the start nothing is run here, because the loop in PrepareSystems still reaches the new
  // entry.
  if (started_) Component::StartRoutine(system->Prepare(), system->Name);
}

void App::RemoveSystem(SystemBase* system) {
  if (system->Prepared()) system->Unprepare();
  auto at = std::find(systems_.begin(), systems_.end(), system);
  if (at != systems_.end()) systems_.erase(at);
  system->Destroy();
}

Found<SystemBase> App::GetSystem(std::string_view name) const {
  for (auto& system : systems_)
    if (system && system->Name == name) return system.Get();
  return nullptr;
}

void App::AddStartSceneCount() {
  App* app = Instance();
  if (!app || app->testOpenScene || app->startSceneName.empty()) return;
  // Exactly 2, so a third call does not open the start scene again.
  if (++app->startSceneCount_ == 2) StartScene();
}

void App::StartScene() {
  App* app = Instance();
  if (app && !app->testOpenScene && !app->startSceneName.empty()) ChangeScene(app->startSceneName);
}

void App::ChangeScene(std::string name, bool loading) {
  Ref<App> app = Instance();
  if (loading) {
    // The real target is left with LoadingScene; from here on the change, and the check for
    // repeats, concern the scene "loading".
    LoadingScene::SetLoadingParam(name);
    name = "loading";
  }
  if (!app->MayChangeTo(name)) return;
  app->pendingScene_ = name;
  app->LoadSceneSync(name);
}

// An override should call this one: pendingScene_ is private, and while it keeps the name, another
// request for that scene is refused. The same holds for LoadSceneAsyncRoutine.
void App::LoadSceneSync(const std::string& name) {
  Scenes::Load(name);
  pendingScene_.clear();
}

Routine App::ChangeSceneAsync(std::string name, bool loading) {
  Ref<App> app = Instance();
  if (loading) LoadingScene::SetLoadingParam(name);
  // Two waits: first until "loading" has come, then until the scene behind it may take over.
  co_await app->ChangeSceneRoutine(loading ? "loading" : name);
  if (loading) co_await LoadingScene::WaitLoading();
}

Routine App::ChangeSceneRoutine(std::string name) {
  if (!MayChangeTo(name)) co_return;
  pendingScene_ = name;
  co_await LoadSceneAsyncRoutine(name);
}

Routine App::LoadSceneAsyncRoutine(std::string name) {
  co_await Scenes::LoadLater(name);
  pendingScene_.clear();
}

// Refuses an empty name and the scene already under way. Once loaded, the name is cleared, so the
// same scene can be opened again later.
bool App::MayChangeTo(const std::string& name) {
  if (!name.empty() && name != pendingScene_) return true;
  Log::Info("the scene [{0}] has been changed before.", {name});
  return false;
}

void App::OnUpdateHook() {
  BaseScript::OnUpdateHook();
  Common::Emit("update");
}

void App::OnFixedUpdate() {
  BaseScript::OnFixedUpdate();
  Common::Emit("fixedUpdate");
}
