#include "Game/System/Event/EventLog.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(EventLog, BaseScript, lineByteCount, lineByteCountDlg)

void EventLog::Log(const std::string& text, const std::string& title, const std::string& button, GameCallback callback,
                   const std::string& secondButton, GameCallback secondCallback) {
  NotBuilt();
}

void EventLog::Log(LogType type, const std::string& text, const std::string& title, const std::string& button,
                   GameCallback callback, const std::string& secondButton, GameCallback secondCallback) {
  NotBuilt();
}

void EventLog::Bad(const std::string& text, const std::string& title, const std::string& button, GameCallback callback,
                   const std::string& secondButton, GameCallback secondCallback) {
  NotBuilt();
}

void EventLog::Good(const std::string& text, const std::string& title, const std::string& button, GameCallback callback,
                    const std::string& secondButton, GameCallback secondCallback) {
  NotBuilt();
}

void EventLog::Warn(const std::string& text, const std::string& title, const std::string& button, GameCallback callback,
                    const std::string& secondButton, GameCallback secondCallback) {
  NotBuilt();
}

void EventLog::Choice(const std::string& text, const std::string& title, const std::vector<std::string>& options,
                      GameCallback callback) {
  NotBuilt();
}

void EventLog::Begin() { NotBuilt(); }

void EventLog::End() { NotBuilt(); }

void EventLog::Page() { NotBuilt(); }

void EventLog::BeginPage() { NotBuilt(); }

void EventLog::EndPage() { NotBuilt(); }

void EventLog::UpdatePage() { NotBuilt(); }

void EventLog::Print(Entry entry) { NotBuilt(); }

void EventLog::OnAwake() {
  NotBuilt();
  BaseScript::OnAwake();
}

void EventLog::PrintNext() { NotBuilt(); }

Found<UIDialog> EventLog::_Print(const Entry& entry) {
  NotBuilt();
  return {};
}

void EventLog::OnDialogHidden() { NotBuilt(); }

void EventLog::AppendText(const std::string& text) { NotBuilt(); }

void EventLog::ShowPage() { NotBuilt(); }

void EventLog::OnGameReset() { NotBuilt(); }
