// The chronicle of a life, year by year, with a button that copies it.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TextCtrl;

struct ResultLogData {
  std::string name, log, richLog;
  void Set(const std::string& n, const std::string& plain, const std::string& rich) {
    name = n, log = plain, richLog = rich;
  }
  void Clear() { *this = {}; }
};

class UIResultLog : public UIWindow {
 public:
  static inline ResultLogData wp;  // what it shows
  static void ShowLog(const std::string& name, const std::string& log, const std::string& richLog);

  Weak<TextCtrl> textName, textLog, textVersion;

  void OnShow() override;
  void CmdCopy();

 protected:
  void OnStartHook() override;
};
