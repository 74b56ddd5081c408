/*
 * Translates the channel's texts into events of the SDK system and remembers who is logged in.
 * Hear gets each text from the plug-in system under the channel's name, updates userInfo first and
 * then emits, so that listeners find the new state. Call is the way back.
 */
#include "Framework/System/SDK/QuickEventHandle.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/PluginSystem.h"
#include "Framework/System/SDK/SDKSystem.h"

MEMBERS(QuickEventHandle, BaseScript)

bool QuickEventHandle::Exists() { return PluginSystem::Has(kChannel); }

std::string QuickEventHandle::Call(const std::string& operation, const std::vector<std::string>& arguments) {
  auto plugin = App::Plugin();
  return plugin ? plugin->ClassCallStatic(kChannel, operation, arguments) : "";
}

void QuickEventHandle::OnAwake() {
  BaseScript::OnAwake();
  handle(kChannel, {this, &QuickEventHandle::Hear}, App::Plugin().Get());
}

Ref<JsonObject> QuickEventHandle::getLoginData() const {
  // Needs somebody logged in: userInfo is read without asking whether it is set.
  return Make<JsonObject>(JsonObject{
      {"ret", 0}, {"uid", userInfo->uid}, {"token", userInfo->token}, {"channel", Value(Call("channelType")).ToInt()}});
}

void QuickEventHandle::Hear(const std::string& text) {
  auto sdk = App()->SDK();
  // A missing semicolon counts as the end of the text. In "login;U1;T9" they are at 5 and 8, which
  // gives uid "U1" and token "T9".
  const size_t first = std::min(text.find(';'), text.size()), second = std::min(text.find(';', first + 1), text.size());
  const std::string event = text.substr(0, first);
  const std::string rest = first < text.size() ? text.substr(first + 1) : "";
  if (event == "login" || event == "switched") {
    // Must be stored before the event goes out, since getLoginData reads it.
    userInfo = {text.substr(first + 1, second - first - 1), second < text.size() ? text.substr(second + 1) : ""};
    event == "login" ? sdk->EmitEvent(EVENT_LOGIN, {getLoginData()}) : sdk->EmitEvent("acc_switch");
  } else if (event == "loginFailed") {
    sdk->EmitEvent(EVENT_LOGIN, {Make<JsonObject>(JsonObject{{"ret", 1}})});
  } else if (event == "loggedOut") {
    userInfo.reset();
    sdk->EmitEvent("acc_logout");
  } else if (event == "paid") {
    sdk->EmitEvent(EVENT_PAY, {"0", rest});
  } else if (event == "payFailed") {
    sdk->EmitEvent(EVENT_PAY, {"1", Common::GetText(19500)});
  } else if (event == "payCancelled") {
    sdk->EmitEvent(EVENT_PAY, {"2", Common::GetText(19501)});
  } else if (event == "exited") {
    Call("exitGame");
  }
}
