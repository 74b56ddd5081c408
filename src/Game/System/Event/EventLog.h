// The chronicle of a life, of which the home page shows the current year. Lines are queued from anywhere and appear one
// after another; those between Begin and End form one page. While something hides the chronicle, news that matters
// opens a dialog as well.
#pragma once
#include <deque>

#include "Engine/Core/Json.h"
#include "Framework/App/BaseScript.h"

class LayoutElement;
class ScrollView;
class TextCtrl;

class EventLog : public BaseScript {
 public:
  // Records keep the numbers.
  enum class LogType {
    Log,
    Bad,
    Good,
    Warn,
    Choice,
    BeginPage,
    EndPage,
    Page,
    News,
    Year,
    Figures,
    Moment,
    Scene,
    Aside
  };
  // Opens a window, which calls back when it is closed.
  using Opener = std::function<void(GameCallback closed)>;
  struct Entry {
    LogType type = LogType::Log;
    std::string text, title, button, secondButton;
    std::vector<std::string> options;
    GameCallback callback, secondCallback;
    bool labelled = true;                 // the title stands before the line
    std::string seal = "", figures = "";  // of a moment
    Opener open;
  };

  // A line without a dialog; news, good and bad; a warning that asks to be read.
  static void Log(const std::string& text, const std::string& title) { Log(LogType::Log, text, title); }
  static void Bad(const std::string& text, const std::string& title) { Log(LogType::Bad, text, title); }
  static void Good(const std::string& text, const std::string& title) { Log(LogType::Good, text, title); }
  static void Warn(const std::string& text, const std::string& title) { Log(LogType::Warn, text, title); }
  // With buttons of its own, as mods ask for them.
  static void Log(LogType type, const std::string& text, const std::string& title, const std::string& button = "",
                  GameCallback callback = nullptr, const std::string& secondButton = "",
                  GameCallback secondCallback = nullptr);

  static void News(const std::string& text, const std::string& title = "") { Log(LogType::News, text, title); }

  // A line of the story: it speaks for itself, and the title is for a dialog only.
  static void Tell(LogType type, const std::string& text, const std::string& title);

  // The same, unless this life has read that very line before.
  static void TellOnce(LogType type, const std::string& text, const std::string& title);
  static bool Told(const std::string& line);

  // What is said in passing is shown where it is said, and no part of the life.
  static void Aside(const std::string& text, const std::string& title = "");

  // A new year, under its heading at the top of the page.
  static void Year(const std::string& heading);
  // What came of it, small, after all sentences of the page.
  static void Figures(const std::string& what);
  // A great moment has the middle of the screen for itself: a seal, one sentence, and quiet figures below.
  static void Moment(const std::string& seal, const std::string& sentence, const std::string& figures = "",
                     GameCallback callback = nullptr);
  // A refusal passes and is no part of the chronicle.
  static void Refuse(const std::string& text, const std::string& who = "");

  // A question. The callback runs once CurrentChoice holds the answer.
  static void Choice(const std::string& text, const std::string& title, const std::vector<std::string>& options,
                     GameCallback callback);
  static int CurrentChoice() { return currentChoice; }
  static inline int currentChoice = 0;

  // For lives that nobody watches: answers every question that waits, and lets go of whatever else does.
  static void AnswerAll(const std::function<int(const std::vector<std::string>& answers)>& choose);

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

  // The whole life, year by year; saved with it.
  static const std::string& Text() { return text; }
  static void SetText(const std::string& value);
  static std::string LastYear();  // with its heading
  // The end of a life: writes down what still waits, and then its last lines under a heading of their own.
  static void Close(const std::string& heading, const std::string& lines);
  // The lines that still wait, behind a question perhaps; saved as well, and printed after whatever is asked again.
  static std::vector<Ref<JsonObject>> Waiting();
  static void SetWaiting(const std::vector<Ref<JsonObject>>& lines);
  // A dialog waits for the player, or lines wait to be printed.
  static bool Busy();

  static EventLog* Instance() { return instance.Get(); }

  // Set in the template.
  struct LogTypeConfig {
    LogType logType;
    std::string color;  // as markup names it
  };
  std::vector<LogTypeConfig> logTypeConfigs{{LogType::Log, "white"},
                                            {LogType::Bad, "red"},
                                            {LogType::Good, "lime"},
                                            {LogType::Warn, "white"},
                                            {LogType::Choice, "white"}};
  Weak<TextCtrl> textCtrl, textPast;  // this year, and those before it
  Weak<SceneObject> content;
  Weak<LayoutElement> room;  // below this year, so that it can stand at the top
  Weak<ScrollView> scrollRect;

 protected:
  void OnAwake() override;

 private:
  void OnUpdate();
  void OnGameReset();
  void PrintNext();
  void PrintEntry(const Entry& entry);
  void PrintLine(const Entry& entry);
  void OpenDialog(const Entry& entry, const std::string& colored);
  void OnDialogHidden() { waiting = false; }
  void LeaveRoom(float height);
  std::string ColorOf(LogType type) const;
  GameCallback Then(const GameCallback& callback);
  static size_t YearAt();
  void AppendText(const std::string& lines);
  void CollectRest();
  std::string TakePage();
  void TitlePage(const std::string& title);
  void ShowPage();
  bool InSight() const;
  bool SkipEmptyPage();
  void ShowText();

  static constexpr int kPastMax = 2048, kDialogMax = 600;
  static inline Weak<EventLog> instance;
  static inline int disabled = 0;
  static inline std::string text;
  std::deque<Entry> lineQueue;
  static inline std::deque<Entry> restored;  // of a record, until the life has begun
  bool waiting = false;                      // for a dialog
  float foot = 0;                            // below the page's view, when no question stands there
  int pageRef = 0;
  std::string pageText, pageTitle, pageFigures, pageAside;
  bool pageShow = false;  // holds more than plain lines
};

// As {"logType": 2, "color": [0, 1, 0, 1]}.
template <>
struct Convert<EventLog::LogTypeConfig> {
  static Value From(const EventLog::LogTypeConfig& config);
  static bool To(const Value& v, EventLog::LogTypeConfig& to);
};
