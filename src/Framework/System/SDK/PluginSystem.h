// The only way to the services of the platform: the program's plug-in there, and whatever else has a name of its own.
// Texts go both ways, "NAME;ARGUMENT;ARGUMENT". What a service says while it is being called arrives within the call,
// all else in a later frame, always on the main thread.
#pragma once
#include "Engine/Platform/Services.h"
#include "Framework/System/Base/SystemBase.h"

class PluginSystem : public SystemBase {
 public:
  static constexpr const char* EVENT_MSG = "plugin_msg";  // global: (what the plug-in says)
  static constexpr const char* EnginePlugin = "com.lm.plugin.EnginePlugin";
  // What another service says is an event of this system, named like the service: (text).

  static bool Has(const std::string& service) { return Services::Active().Has(service); }

  void SendMsg(const std::string& command) { CallStatic("sendMsgToPlugin", {command}); }
  std::string CallStatic(const std::string& method, const Services::Texts& arguments = {}) {
    return ClassCallStatic(EnginePlugin, method, arguments);
  }
  // Nothing happens, and the answer is empty, when there is no such service.
  std::string ClassCallStatic(const std::string& service, const std::string& method,
                              const Services::Texts& arguments = {});

  Routine Prepare() override;

 private:
  void Hear(const std::string& service, const std::string& text);
  int calls_ = 0;  // under way
};
