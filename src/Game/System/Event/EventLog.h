// The chronicle of the current year on the home page. Lines are queued from anywhere and appear one after another; news
// that matters also opens a dialog. Lines between Begin and End form one page.
#pragma once
#include <deque>

#include "Engine/Core/Geometry.h"
#include "Framework/App/BaseScript.h"

class ScrollView;
class TextCtrl;
class UIDialog;

class EventLog : public BaseScript {
 public:
  enum class LogType { Log, Bad, Good, Warn, Choice, BeginPage, EndPage, Page };
  struct LogTypeConfig {
    LogType logType = LogType::Log;
    Color color;
  };
  struct Entry {
    LogType type = LogType::Log;
    std::string text, title, button, secondButton;
    std::vector<std::string> options;
    GameCallback callback, secondCallback;
  };

  // A line without a dialog; news, good and bad; a warning that asks to be read.
  static void Log(const std::string& text, const std::string& title, const std::string& button = "",
                  GameCallback callback = nullptr, const std::string& secondButton = "",
                  GameCallback secondCallback = nullptr);
  static void Log(LogType type, const std::string& text, const std::string& title, const std::string& button = "",
                  GameCallback callback = nullptr, const std::string& secondButton = "",
                  GameCallback secondCallback = nullptr);
  static void Bad(const std::string& text, const std::string& title, const std::string& button = "",
                  GameCallback callback = nullptr, const std::string& secondButton = "",
                  GameCallback secondCallback = nullptr);
  static void Good(const std::string& text, const std::string& title, const std::string& button = "",
                   GameCallback callback = nullptr, const std::string& secondButton = "",
                   GameCallback secondCallback = nullptr);
  static void Warn(const std::string& text, const std::string& title, const std::string& button = "",
                   GameCallback callback = nullptr, const std::string& secondButton = "",
                   GameCallback secondCallback = nullptr);

  // A question. The callback runs once CurrentChoice holds the answer.
  static void Choice(const std::string& text, const std::string& title, const std::vector<std::string>& options,
                     GameCallback callback);
  static int CurrentChoice() { return currentChoice; }
  static inline int currentChoice = 0;

  static void Begin();
  static void End();
  static void Page();  // shows what there is without closing it

  // While it is off, lines are dropped. It counts: who switches it off switches it on again.
  static bool Disabled() { return disabled > 0; }
  static void SetDisabled(bool value) { disabled = value ? disabled + 1 : std::max(0, disabled - 1); }

  void BeginPage();
  void EndPage();
  void UpdatePage();
  void Print(Entry entry);

  // Set in the template.
  Weak<TextCtrl> textCtrl;
  Weak<SceneObject> content;
  Weak<ScrollView> scrollRect;
  std::vector<LogTypeConfig> logTypeConfigs;
  int lineByteCount = 0, lineByteCountDlg = 0;

 protected:
  void OnAwake() override;
  void PrintNext();
  Found<UIDialog> _Print(const Entry& entry);
  void OnDialogHidden();
  void AppendText(const std::string& text);
  void ShowPage();
  void OnGameReset();

  static inline Weak<EventLog> instance;
  static inline int disabled = 0;
  std::deque<Entry> lineQueue;
  bool waiting = false;  // for a dialog
  int pageRef = 0;
  std::string pageText, pageTitle;
  bool pageShow = false;
};
