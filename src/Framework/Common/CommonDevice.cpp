/*
 * Answers questions about the program and the device, partly from fixed values, partly from
 * Device, and partly from the platform's plug-in. Plug-in questions go through AskPlugin, which
 * pairs a message with a one-time event; Answer turns that into a plain return value for
 * VersionCode and DeviceId. SafeArea passes the result to a callback instead, so it can also use a
 * later answer.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Device.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/UI/Layout.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Loom.h"
#include "Framework/System/SDK/PluginSystem.h"
#include "Framework/System/SDK/SDKSystem.h"

namespace {
// Asks the platform's plug-in. It answers with an event of the SDK system, to some questions within this call.
void AskPlugin(const std::string& question, GameCallback answered) {
  App* app = PluginSystem::Has(PluginSystem::EnginePlugin) ? App::Instance() : nullptr;
  auto plugin = app ? app->Plugin() : nullptr;
  auto sdk = app ? app->SDK() : nullptr;
  // Without the plug-in, the app or its SDK system, `answered` is never called, and callers must
  // do without it.
  if (!plugin || !sdk) return;
  // The listener must be in place before the message goes out, since an answer may arrive inside
  // SendMsg and would otherwise be missed.
  sdk->OnceEvent(question + "_ret", std::move(answered));
  Guarded([&] { plugin->SendMsg(question); }, "asking for " + question);
}

// The answer, if it comes at once.
Value Answer(const std::string& question) {
  // Shared with the callback because a late answer may come after this function has returned; it
  // then writes to a value that nobody reads, and the caller has got an empty one.
  const auto answer = std::make_shared<Value>();
  AskPlugin(question, {nullptr, [answer](Args& args) { *answer = args.empty() ? Value() : args[0]; }});
  return *answer;
}
}  // namespace

std::string Common::Platform() { return "android"; }  // as servers know the game, wherever it runs
std::string Common::AppId() { return "com.lm.emberfall"; }
std::string Common::Channel() { return "linux"; }
std::string Common::SdkType() { return "quick"; }
std::string Common::AppVersion() { return Device::AppVersion(); }

std::string Common::VersionName() {
  const App* app = App::Instance();
  const int code = VersionCode();
  // Version 1.2 of a test build with code 7 reads "v1.2.test.7"; a code below 1 is left out.
  return "v" + AppVersion() + (app && app->testVersion ? ".test" : "") + (code >= 1 ? "." + NumberText(code) : "");
}

int Common::VersionCode() { return Answer("version_code").ToInt(); }
std::string Common::DeviceId() { return Answer("device_id").ToStr(); }
std::string Common::DeviceUid() { return Preferences::DeviceId(); }

Ref<JsonObject> Common::DeviceInfo() {
  // Asks the plug-in three times: for the version code inside VersionName, for the code itself,
  // and for the device id.
  return Make<JsonObject>(JsonObject{{"app_id", AppId()},
                                     {"app_version", VersionName()},
                                     {"app_code", NumberText(VersionCode())},
                                     {"platform", Platform()},
                                     {"device_id", DeviceUid()},
                                     {"device_uid", DeviceId()},
                                     {"device_model", Device::Model()},
                                     {"device_name", Device::Name()},
                                     {"os", Device::OperatingSystem()}});
}

int64_t Common::AllocatedMemory() { return Device::AllocatedBytes(); }

void Common::SafeArea(std::function<void(Vec2)> cb) {
  AskPlugin("safe_area",
            {nullptr, [cb = std::move(cb)](Args& args) {
               const int left = args.empty() ? 0 : args[0].ToInt();
               const float right = args.size() > 1 ? args[1].ToFloat() : 0;
               // A positive left margin is taken with its right one, so 40 and 24 give (40, 24). A
               // negative one means asking SafeAreaPadding, and 0 or no argument means no margins.
               cb(left > 0 ? Vec2{static_cast<float>(left), right} : left < 0 ? SafeAreaPadding() : Vec2{});
             }});
}

// All of a window can be seen.
Vec2 Common::SafeAreaPadding() { return {}; }

void Common::RebuildLayout(SceneObject* element) { LayoutGroup::RebuildNow(element); }

void Common::Screenshot(const std::string& fileName, std::function<void()> cb) {
  const std::string path = Folders::Data() + "/" + fileName;
  if (!Screen::Save(path)) return Log::Warning("no picture of the screen in {0}", {path});
  // Reached only once the file is saved; after a failure there is a warning and cb is not called.
  // The callback is queued, not run inside this call.
  if (cb) Loom::QueueOnMainThread(std::move(cb));
}
