// The publishing channel, a service of the platform through which players log in and pay. It says
//
//   login;UID;TOKEN · loginFailed · switched;UID;TOKEN · loggedOut · paid;ORDER · payFailed · payCancelled · exited
//
// and this listener keeps who is logged in there, and makes events of the SDK system of the rest.
#pragma once
#include <optional>

#include "Framework/App/BaseScript.h"

class QuickEventHandle : public BaseScript {
 public:
  static constexpr const char* kChannel = "com.lm.sdk.quick";
  static bool Exists();
  // Operations: init, login, logout, pay (order, role), createRole, enterGame, updateRole (role), hasExitDialog ("1"),
  // exit, exitGame, channelType (a number).
  static std::string Call(const std::string& operation, const std::vector<std::string>& arguments = {});

  // Events of the SDK system.
  static constexpr const char* EVENT_LOGIN = "quick_login_ret";  // (what `getLoginData` gives, or {"ret": 1})
  static constexpr const char* EVENT_PAY = "quick_pay_ret";      // ("0", order) or (another code, why)
  // "acc_switch" and "acc_logout": it is somebody else's now, or nobody's.

  struct User {
    std::string uid, token;
  };
  std::optional<User> userInfo;
  Ref<JsonObject> getLoginData() const;  // {"ret": 0, "uid", "token", "channel"}

 protected:
  void OnAwake() override;

 private:
  void Hear(const std::string& text);
};
