#include "UI/Home/UIResultLog.h"

#include "Engine/Graphics/Screen.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"

MEMBERS(UIResultLog, UIWindow, textName, textLog, textVersion, CmdCopy)

void UIResultLog::ShowLog(const std::string& name, const std::string& log, const std::string& richLog) {
  wp.Set(name, log, richLog);
  App::UI()->Show("UIResultLog");
}

void UIResultLog::OnStartHook() {
  UIWindow::OnStartHook();
  if (textVersion) textVersion->SetTextRaw(Common::VersionName());
}

void UIResultLog::OnShow() {
  UIWindow::OnShow();
  textName->SetTextRaw(wp.name);
  textLog->SetTextRaw(wp.richLog);
}

void UIResultLog::CmdCopy() {
  Screen::SetClipboard(C::Format(4732, {wp.name}) + "\n" + wp.log);
  UITip::ShowTip(4730);
}
