// The lives that could not be loaded, by the time when that happened. One of them, or the life of now, can be sent to
// the game's makers.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Dropdown;

class UIErrorRec : public UIWindow {
 public:
  void OnShow() override;
  void Refresh();
  void CmdOK();
  void CmdDelete();
  void CmdCur();
  void Upload(const std::string& record);

 private:
  friend struct MembersOf<UIErrorRec>;
  Weak<Dropdown> dropdown;
};
