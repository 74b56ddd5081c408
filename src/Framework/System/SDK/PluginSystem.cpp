/*
 * Carries calls to the platform's services and turns what they say into events. Each call is
 * counted in calls_ while it runs; a text that comes on the main thread during one is delivered at
 * once, and the rest is queued for the main thread.
 */
#include "Framework/System/SDK/PluginSystem.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Loom.h"

MEMBERS(PluginSystem, SystemBase)

Routine PluginSystem::Prepare() {
  Services::told = [](const std::string& service, const std::string& text) {
    if (auto plugin = OnMainThread() ? App::Plugin() : nullptr; plugin && plugin->calls_ > 0)
      return plugin->Hear(service, text);
    Loom::QueueOnMainThread([service, text] {
      if (auto plugin = App::Plugin()) plugin->Hear(service, text);
    });
  };
  // Comes after `told` is set, so that what the plug-in says during its own start is heard.
  CallStatic("init");
  co_await SystemBase::Prepare();
}

std::string PluginSystem::ClassCallStatic(const std::string& service, const std::string& method,
                                          const Services::Texts& arguments) {
  if (!Has(service)) return "";
  // A count and not a flag, because what is heard within a call may lead to another call.
  struct Under {
    int& calls;
    ~Under() { --calls; }
  } under{++calls_};
  return Services::Active().Call(service, method, arguments);
}

void PluginSystem::Hear(const std::string& service, const std::string& text) {
  if (service == EnginePlugin)
    Common::Emit(EVENT_MSG, {text});
  else
    EmitEvent(service, {text});
}
