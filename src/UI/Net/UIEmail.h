// Letters that the game's server keeps for the player. Some bring things.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;
struct EmailData;

class UIEmail : public UIWindow {
 public:
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIEmail>;
  void OnEmailList(Args& args);
  void OnEmailRead(const std::string& id);
  void OnEmailRemoved(const std::string& id);
  void ShowCount();

  Weak<ListCtrl> list;
  Weak<TextCtrl> textNum, textNobody;
  std::vector<Ref<EmailData>> letters;
};
