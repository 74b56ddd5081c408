/*
 * Gathers the log in one buffer for the whole program and shows it in a window, together with
 * frame rate and memory. The listener that Setup attaches may run on any thread: it stores each
 * line under the lock and passes errors on to ErrorReports. In its frames the window compares the
 * running count of lines with the one it showed last, and builds its text anew when they differ. A
 * command is remembered, split into words and emitted as an event.
 */
#include "Framework/Debug/UIDebug.h"

#include <deque>
#include <mutex>

#include "Engine/Core/Clock.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Debug/ErrorReports.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIDebug, UIWindow, textFlags, textFps, textMem, textLog, console, scrollRect, inputCmd, ShowStat, ToggleConsole,
        OnBtnCmd)

namespace {
constexpr double statInterval = 0.5;
constexpr size_t kKept = 300;  // lines
constexpr const char* kLastCommand = "debug_cmd_last";

struct Lines {
  std::mutex lock;  // any thread may log
  std::deque<Log::Line> latest;
  size_t count = 0;  // of all that came
  int listener = 0;
  bool isSetup = false;
};
Lines& Collected() {
  // Never destroyed, so that a line logged while the program ends still finds the buffer and its
  // mutex.
  static auto& lines = *new Lines;
  return lines;
}

std::string ColorOf(Log::Kind kind) {
  switch (kind) {
    case Log::Kind::Warning: return "#FFEB04";
    case Log::Kind::Info: return "#000000";
    default: return "#FF0000";
  }
}

// Markup of a line shows as text: what follows the "<" is no tag any more.
std::string Plain(const std::string& text) { return Replace(text, "<", "<</i>"); }
}  // namespace

void UIDebug::Setup(bool on) {
  Lines& lines = Collected();
  // exchange stores the new state and gives the old one, so a repeated call neither adds a second
  // listener nor takes one away twice.
  if (std::exchange(lines.isSetup, on) == on) return;
  if (!on) return Log::Unlisten(lines.listener);
  lines.listener = Log::Listen([&lines](const Log::Line& line) {
    {
      std::lock_guard guard(lines.lock);
      lines.latest.push_back(line);
      if (lines.latest.size() > kKept) lines.latest.pop_front();
      // RefreshLog goes by this number and not by the size, which stays at 300 once the oldest
      // lines are dropped.
      ++lines.count;
    }
    // Outside the lock, so that other threads can log while the report waits for a lock of its
    // own.
    if (line.kind == Log::Kind::Error || line.kind == Log::Kind::Exception) ErrorReports::Report(line);
  });
}

void UIDebug::ShowDebug(bool show) {
  if (!show) return App::UI()->Hide("UIDebug");
  UIContainer* container = App::UI()->GetContainer(WindowLevel::Debug);
  // The flag also tells whether the container has been kept already, so that happens just the
  // first time.
  if (!std::exchange(container->dontDestroy, true)) Scenes::Keep(container->Owner());
  App::UI()->Show("UIDebug", container->container());
}

void UIDebug::SetFlag(const std::string& text, int index) {
  if (!active) ShowDebug(true);
  // Opening sets active through OnAwake. If there is still no window, or no flag of that number,
  // the text is dropped.
  if (!active || index < 0 || index >= std::ssize(active->textFlags)) return;
  auto& flag = active->textFlags[static_cast<size_t>(index)];
  flag->Owner()->SetActive(true);
  flag->SetText(text);
}

std::string UIDebug::FormatLog(const std::string& text, const std::string& color) {
  // In whole milliseconds: 1700000000.25 becomes 1700000000250, where / 1000 gives the seconds for
  // the clock and % 1000 the 250 behind the point.
  const auto now = static_cast<int64_t>(Common::UnixTimeSpan() * 1000);
  const std::string time = Common::FromUnixTime(now / 1000).ToLocal().ToText("HH:mm:ss") + "." +
                           Common::PadLeft(static_cast<int>(now % 1000), 3);
  const std::string line = Format("<{0}>{1}\n", {time, text});
  return color.empty() ? line : Format("<color={0}>{1}</color>", {color, line});
}

void UIDebug::OnAwake() {
  UIWindow::OnAwake();
  active = this;
  InitConsole();
  InitStat();
}

void UIDebug::OnShow() {
  UIWindow::OnShow();
  RefreshLog();
}

void UIDebug::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  UpdateStat();
  RefreshLog();
}

// --- Frame rate and memory

void UIDebug::InitStat() {
  // Both formats must be read before the texts are emptied below, or UpdateStat would have nothing
  // to fill in.
  fpsFormat = textFps->GetText();
  memFormat = textMem->GetText();
  textFps->SetText("");
  textMem->SetText("");
  statTime = Clock::Unscaled();
}

void UIDebug::UpdateStat() {
  ++statFrames;
  // The mean over a little more than half a second: 30 frames in 0.6 seconds give 50. It is
  // counted while the figures are hidden too, so ShowStat(true) starts with a current one.
  if (const double now = Clock::Unscaled(); statTime + statInterval < now) {
    fps = static_cast<float>(statFrames / (now - statTime));
    statFrames = 0;
    statTime = now;
  }
  if (!showStat) return;
  textFps->SetText(Format(fpsFormat, {Format("{0:f2}", {fps})}));
  textMem->SetText(Format(memFormat, {Common::FormatSize(Common::AllocatedMemory(), "f3")}));
}

void UIDebug::ShowStat(bool on) {
  if (std::exchange(showStat, on) == on) return;
  textFps->Owner()->SetActive(on);
  textMem->Owner()->SetActive(on);
}

// --- The log and the commands

void UIDebug::InitConsole() { inputCmd->SetText(EncryptedPrefs::GetString(kLastCommand)); }

void UIDebug::ToggleConsole() {
  console->SetActive(!console->ActiveSelf());
  RefreshLog();
}

void UIDebug::RefreshLog() {
  // This has to come before shownLines changes: lines that arrive while the console is closed
  // remain unseen, and the refresh in ToggleConsole then picks them up.
  if (!console->ActiveSelf()) return;
  Lines& lines = Collected();
  std::string text;
  {
    std::lock_guard guard(lines.lock);
    if (std::exchange(shownLines, lines.count) == lines.count) return;
    for (auto& line : lines.latest) text += Format("<color={0}>{1}</color>\n", {ColorOf(line.kind), Plain(line.text)});
  }
  // After the lock, so that threads that log wait for the gathering of the text but not for its
  // display.
  textLog->SetText(text);
  ClassExtention::ScrollToEnd(scrollRect.Get());
}

void UIDebug::OnBtnCmd() {
  const std::string command = inputCmd->GetText();
  if (command.empty()) return;
  log("cmd:{0}", {command});
  // Kept before the command runs, so that InitConsole can offer it again even if the command goes
  // wrong.
  EncryptedPrefs::SetString(kLastCommand, command);
  Args words;
  for (const std::string& word : Split(command, " ")) words.push_back(word);
  Guarded([&] { Common::Emit(EVENT_CMD, words); }, "cmd error");
}
