// The chronicle of the current year on the home page. Lines are queued from anywhere and appear one after another; news
// that matters also opens a dialog. Lines between Begin and End form one page.
#pragma once
#include <deque>

#include "Engine/Core/Json.h"
#include "Framework/App/BaseScript.h"

class ScrollView;
class TextCtrl;

class EventLog : public BaseScript {
 public:
  enum class LogType { Log, Bad, Good, Warn, Choice, BeginPage, EndPage, Page, Scene };
  // Opens a window, which calls back when it is closed.
  using Opener = std::function<void(GameCallback closed)>;
  struct Entry {
    LogType type = LogType::Log;
    std::string text, title, button, secondButton;
    std::vector<std::string> options;
    GameCallback callback, secondCallback;
    bool labelled = true;  // the title stands before the line
    Opener open;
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

  // A line of the story: it speaks for itself, and the title is for a dialog only.
  static void Tell(LogType type, const std::string& text, const std::string& title);

  // A question. The callback runs once CurrentChoice holds the answer.
  static void Choice(const std::string& text, const std::string& title, const std::vector<std::string>& options,
                     GameCallback callback);
  static int CurrentChoice() { return currentChoice; }
  static inline int currentChoice = 0;

  // A great moment, with a window of its own. It comes after what was told before, and the rest waits for its end.
  static void Show(Opener open);

  static void Begin();
  static void End();
  static void Page();  // shows what there is without closing it

  // While it is off, lines are dropped. It counts: who switches it off switches it on again.
  static bool Disabled() { return disabled > 0; }
  static void SetDisabled(bool value) { disabled = value ? disabled + 1 : std::max(0, disabled - 1); }

  void BeginPage() { Begin(); }
  void EndPage() { End(); }
  void UpdatePage() { Page(); }
  void Print(Entry entry);

  // What the log shows; saved with the life, so that the page is not blank after a start.
  static const std::string& Text() { return text; }
  static void SetText(const std::string& value);
  // The lines that still wait, behind a question perhaps; saved as well, and printed after whatever is asked again.
  static Ref<JsonArray> Waiting();
  static void SetWaiting(const Ref<JsonArray>& lines);
  // A dialog waits for the player, or lines wait to be printed.
  static bool Busy();

  // Set in the template.
  Weak<TextCtrl> textCtrl;
  Weak<SceneObject> content;
  Weak<ScrollView> scrollRect;

 protected:
  void OnAwake() override;

 private:
  void OnUpdate();
  void OnGameReset();
  void PrintNext(const Entry* drained = nullptr);
  void PrintLine(const Entry& entry);
  void OpenDialog(const Entry& entry, const std::string& colored);
  void OnDialogHidden() { waiting = false; }
  GameCallback Then(const GameCallback& callback);
  void AppendText(const std::string& lines);
  void ShowPage();
  bool SkipEmptyPage();
  void ShowText();

  static constexpr int kTextMax = 2048, kDialogMax = 600;
  static inline Weak<EventLog> instance;
  static inline int disabled = 0;
  static inline std::string text;
  std::deque<Entry> lineQueue;
  static inline std::deque<Entry> restored;  // of a record, until the life has begun
  bool waiting = false;                      // for a dialog
  int pageRef = 0;
  std::string pageText, pageTitle;
  bool pageShow = false;  // holds more than plain lines
};
