// How the driver starts the program: as a player does, in the language that it asks for.
#include <chrono>
#include <thread>

#include "Engine/Drive/Awaited.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"

namespace {
const bool kKnown = [] {
  Driver::launch = [](const Driver::Options& options) {
    App* app = App::Launch();
    if (!app) throw DriveFailure("the program did not start");
    app->testOpenScene = !options.scene.empty();
    // Whatever was chosen last.
    Common::SetLanguage(options.language == "en" ? Language::English : Language::ChineseSimplified);
    int patience = 20000;  // in ms, for what other threads do
    for (int frames = 0; !App::Started(); ++frames) {
      if (frames == 1200) throw DriveFailure("the program is not ready after 20 seconds");
      MainLoop::Step(1.0 / 60);
      for (; Awaited::Any() && patience > 0; --patience) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        MainLoop::Step(0);
      }
    }
  };
  return true;
}();
}  // namespace
