// Asks how to pay: whoever opens one of these windows sets `cb`, and hears the number of the answer.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UICloudPay : public UIWindow {
 public:
  static inline GameCallback cb;  // (PayType)
  void CmdPay(int index);
};

// The same for some of the ways: its parameter lists them, "0;2". Of one alone nobody is asked.
class UIMyPay : public UICloudPay {
 public:
  void OnShow() override;

 private:
  friend struct MembersOf<UIMyPay>;
  std::vector<Weak<SceneObject>> nodes;  // by way
};
