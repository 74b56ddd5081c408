// A phone for one test: the program's plug-in, a publishing channel, and a network of advertisements. It is there as
// long as this object lives, so it is made before the program starts.
//
//   TestPlatform platform;
//   platform.answers["vivoLoadVideo"] = {platform.Ads(2, 1)};   what it says while it is called
//   platform.Channel("paid;order1");                            what it says by itself, also from another thread
#pragma once
#include <algorithm>
#include <map>
#include <set>

#include "Engine/Platform/Services.h"

class TestPlatform : public Services {
 public:
  TestPlatform() { Use(this); }
  ~TestPlatform() override { Use(nullptr); }

  static constexpr const char *kPlugin = "com.lm.plugin.EnginePlugin", *kChannel = "com.lm.sdk.quick",
                              *kNetwork = "com.lm.sdk.vivo";
  std::set<std::string> services{kPlugin, kChannel, kNetwork};
  bool Has(const std::string& service) const override { return services.contains(service); }

  struct Message {
    std::string service, text;
  };
  // By operation; for what is sent to the plug-in, by its first word.
  std::map<std::string, std::vector<Message>> answers;
  std::map<std::string, std::string> returns;
  std::string Call(const std::string&, const std::string& operation, const Texts& arguments) override {
    const std::string what = operation == "sendMsgToPlugin" ? arguments[0] : operation;
    calls.push_back({what, arguments});
    if (answers.contains(what))
      for (auto& answer : std::vector(answers[what])) told(answer.service, answer.text);
    return returns[what];
  }

  void Plugin(const std::string& text) { told(kPlugin, text); }
  void Channel(const std::string& text) { told(kChannel, text); }
  static Message Ads(int type, int event) {
    return {kPlugin, "ads_event;12;" + std::to_string(type) + ";" + std::to_string(event) + ";as it says;"};
  }
  void Advertise(int type, int event) { Plugin(Ads(type, event).text); }

  struct Called {
    std::string what;
    Texts arguments;
  };
  std::vector<Called> calls;
  int Count(const std::string& what) const { return static_cast<int>(std::ranges::count(calls, what, &Called::what)); }
  Texts Last(const std::string& what) const {
    const auto last = std::ranges::find(calls.rbegin(), calls.rend(), what, &Called::what);
    return last == calls.rend() ? Texts() : last->arguments;
  }
};
