/*
 * Collects what happens in a life as a queue of entries and turns it into the marked-up text of
 * the chronicle, pages and dialogs. The static functions only queue through Print; OnUpdate takes
 * entries from the front until one of them sets waiting, and the closing of its window or dialog
 * lets the queue go on. Between BeginPage and EndPage lines gather in the page fields, and
 * ShowPage moves them into the text. The text is static and lasts without an instance, while queue
 * and page belong to the first instance that awoke. Each change of the text goes through SetText,
 * which also redraws it.
 */
#include "Game/System/Event/EventLog.h"

#include "Engine/UI/Layout.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleSystem.h"

MEMBERS(EventLog, BaseScript, textCtrl, textPast, content, room, scrollRect, logTypeConfigs)

namespace {
std::string Label(const std::string& title) {
  return title + (Common::CurrentLanguage() == Language::English ? ": " : "：");
}
std::string Colored(const std::string& color, const std::string& line) {
  return "<color=" + color + ">" + line + "</color>\n";
}
constexpr const char* kHeading = "heading";

// The range relies on Log, Bad, Good and Warn standing side by side in the enum. Only these types
// are written to a record or taken from one.
bool IsLine(EventLog::LogType type) {
  using enum EventLog::LogType;
  return (type >= Log && type <= Warn) || type == News || type == Year || type == Figures;
}
}  // namespace

// --- Writing

void EventLog::Log(LogType type, const std::string& line, const std::string& title, const std::string& button,
                   GameCallback callback, const std::string& secondButton, GameCallback secondCallback) {
  if (instance)
    instance->Print({type, line, title, button, secondButton, {}, std::move(callback), std::move(secondCallback)});
}
void EventLog::Tell(LogType type, const std::string& line, const std::string& title) {
  if (instance) instance->Print({type, line, title, "", "", {}, {}, {}, false});
}
void EventLog::TellOnce(LogType type, const std::string& line, const std::string& title) {
  if (!Told(line)) Tell(type, line, title);
}
// Looks in the chronicle, the open page and the queue, since a line may not be printed yet. It
// searches for a part of the text, so a line that occurs inside a longer one counts as told.
bool EventLog::Told(const std::string& line) {
  auto waits = [&](const Entry& entry) { return entry.text.find(line) != entry.text.npos; };
  return instance && (text.find(line) != text.npos || instance->pageText.find(line) != text.npos ||
                      std::any_of(instance->lineQueue.begin(), instance->lineQueue.end(), waits));
}
void EventLog::Aside(const std::string& line, const std::string& title) {
  if (instance) instance->Print({LogType::Aside, line, title});
}
void EventLog::Year(const std::string& heading) {
  if (instance) instance->Print({LogType::Year, heading, ""});
}
void EventLog::Figures(const std::string& what) {
  if (instance && !what.empty()) instance->Print({LogType::Figures, what, ""});
}
void EventLog::Moment(const std::string& seal, const std::string& sentence, const std::string& figures,
                      GameCallback callback) {
  Entry entry{LogType::Moment, sentence, ""};
  entry.seal = seal;
  entry.figures = figures;
  entry.callback = std::move(callback);
  if (instance) instance->Print(std::move(entry));
}
void EventLog::Refuse(const std::string& refusal, const std::string& who) {
  UITip::ShowTip(who.empty() ? refusal : Label(who) + refusal);
}
void EventLog::Choice(const std::string& line, const std::string& title, const std::vector<std::string>& options,
                      GameCallback callback) {
  if (instance) instance->Print({LogType::Choice, line, title, "", "", options, std::move(callback), {}, false});
}
void EventLog::Show(Opener open) {
  if (!instance) return;
  Entry entry{LogType::Scene};
  entry.open = std::move(open);
  instance->Print(std::move(entry));
}
void EventLog::Begin() {
  if (instance) instance->Print({LogType::BeginPage});
}
void EventLog::End() {
  if (instance) instance->Print({LogType::EndPage});
}
void EventLog::Page() {
  if (instance) instance->Print({LogType::Page});
}

void EventLog::AnswerAll(const std::function<int(const std::vector<std::string>&)>& choose) {
  // The entry leaves the queue before its callback runs, because the callback may queue more.
  // Questions that an answer raises are therefore answered in the same loop, which ends only when
  // the queue is empty.
  while (instance && !instance->lineQueue.empty()) {
    const Entry entry = std::move(instance->lineQueue.front());
    instance->lineQueue.pop_front();
    if (entry.type != LogType::Choice) continue;
    currentChoice = choose(entry.options);
    if (entry.callback) entry.callback();
  }
}

// Questions outlast a battle that switches the log off; the rest would only repeat what the battle shows.
void EventLog::Print(Entry entry) {
  // The marks of a page are kept as well: if the log went off between a Begin and its End, a lost
  // mark would leave pageRef out of balance.
  const bool kept = entry.type == LogType::BeginPage || entry.type == LogType::EndPage || entry.type == LogType::Choice;
  if (!Disabled() || kept) lineQueue.push_back(std::move(entry));
}

bool EventLog::Busy() { return instance && (instance->waiting || !instance->lineQueue.empty()); }

// What asks for an answer is asked again by whoever asked.
std::vector<Ref<JsonObject>> EventLog::Waiting() {
  std::vector<Ref<JsonObject>> lines;
  if (!instance) return lines;
  for (const Entry& entry : instance->lineQueue)
    if (IsLine(entry.type) && !entry.callback && !entry.secondCallback)
      lines.push_back(Make<JsonObject>({{"type", static_cast<int>(entry.type)},
                                        {"text", entry.text},
                                        {"title", entry.title},
                                        {"labelled", entry.labelled}}));
  return lines;
}

void EventLog::SetWaiting(const std::vector<Ref<JsonObject>>& lines) {
  // Only fills restored; OnUpdate moves it behind what has been queued by then. The two marks
  // around the lines make one page of them instead of a dialog for each, and a type that is no
  // line becomes a plain Log.
  restored.clear();
  for (auto& line : lines) {
    const auto type = static_cast<LogType>(line->Int("type"));
    restored.push_back({IsLine(type) ? type : LogType::Log, line->Text("text"), line->Text("title")});
    restored.back().labelled = line->Bool("labelled");
  }
  if (restored.empty()) return;
  restored.push_front({LogType::BeginPage});
  restored.push_back({LogType::EndPage});
}

// --- Printing

void EventLog::OnAwake() {
  BaseScript::OnAwake();
  if (!instance) instance = this;
  // The bottom edge as the template sets it, from which LeaveRoom measures.
  if (scrollRect) foot = scrollRect->Owner()->OffsetMin().y;
  handle(Event::GameReset, {this, &EventLog::OnGameReset});
  handle("update", {this, &EventLog::OnUpdate});
}

void EventLog::OnGameReset() {
  LeaveRoom(0);
  SetText("");
  lineQueue.clear();
  waiting = false;
  pageRef = 0;
  pageText = pageTitle = pageFigures = pageAside = "";
  pageShow = false;
}

void EventLog::OnUpdate() {
  auto game = GameUtil::CurGame();
  if (game && game->Over()) {  // the life is over: what is left comes on one page
    if (lineQueue.empty()) return;
    CollectRest();
    ShowPage();
    return;
  }
  // Restored lines join at the end of the queue. Several entries may be printed in one update; the
  // conditions are asked again after each, as printing one may open a dialog or switch the log
  // off.
  for (Entry& entry : std::exchange(restored, {})) lineQueue.push_back(std::move(entry));
  while (!Disabled() && !waiting && !lineQueue.empty()) PrintNext();
}

// Nobody answers or opens anything any more.
void EventLog::CollectRest() {
  // The queue is emptied first, so that SkipEmptyPage finds nothing behind a Page mark. With
  // pageRef at 1 or more, lines without a callback gather in pageText instead of opening dialogs;
  // the marks are skipped because they would change that count. A moment turns into news and so
  // keeps its sentence without its own window.
  std::deque<Entry> rest = std::exchange(lineQueue, {});
  pageRef = std::max(pageRef, 1);
  for (Entry& entry : rest) {
    if (entry.type == LogType::Moment) entry.type = LogType::News;
    const bool marker = entry.type == LogType::BeginPage || entry.type == LogType::EndPage;
    if (!marker && !entry.secondCallback && !entry.open && entry.type != LogType::Choice) PrintEntry(entry);
  }
  pageRef = 0;
}

void EventLog::Close(const std::string& heading, const std::string& lines) {
  if (!instance) return;
  // What still waits must be written before the new heading, or it would land in the closing part.
  // From here on YearAt finds this heading, so LastYear gives the closing lines and no longer the
  // year before them.
  instance->CollectRest();
  instance->AppendText(instance->TakePage());
  SetText(text + Colored(kHeading, heading) + lines + "\n");
}

std::string EventLog::LastYear() { return text.substr(YearAt()); }

// What stops the chronicle comes after the page that has been collected so far.
void EventLog::PrintNext() {
  const Entry& head = lineQueue.front();
  const bool stops = head.callback || head.secondCallback || head.open || head.type == LogType::Moment;
  // If the page opens a dialog, the entry stays at the front of the queue and is tried again once
  // waiting has ended. By then pageText is empty, so the second try gets past this point.
  if (stops && pageRef > 0 && !pageText.empty()) {
    ShowPage();
    if (waiting) return;
  }
  const Entry entry = std::move(lineQueue.front());
  lineQueue.pop_front();
  PrintEntry(entry);
}

void EventLog::PrintEntry(const Entry& entry) {
  switch (entry.type) {
    case LogType::Page:
      if (!SkipEmptyPage()) ShowPage();
      break;
    case LogType::EndPage:
      // Pages may be nested, and only the outermost End shows them: Begin, Begin, End, End counts
      // 1, 2, 1, 0. A surplus End stays at 0 instead of making the next Begin count from -1.
      pageRef = std::max(0, pageRef - 1);
      if (pageRef == 0) ShowPage();
      break;
    case LogType::BeginPage: ++pageRef; break;
    case LogType::Year: {
      const bool born = GameUtil::CurGame() && GameUtil::CurGame()->round == 0;  // what made one is no news
      SetText((born ? "" : text) + Colored(kHeading, entry.text));
      break;
    }
    case LogType::Figures:
      if (pageRef == 0) AppendText(Colored("gray", entry.text));
      if (pageRef > 0) pageFigures += (pageFigures.empty() ? "" : " · ") + entry.text;
      break;
    case LogType::Aside:
      TitlePage(entry.title);
      // Kept apart from pageText, since ShowPage puts it into the dialog but not into the
      // chronicle.
      pageAside +=
          entry.title.empty() ? Colored("gray", entry.text) : Colored("white", Label(entry.title) + entry.text);
      pageShow = true;
      if (pageRef == 0) ShowPage();
      break;
    case LogType::Scene:
      // Set before the window opens: an opener that calls back at once would otherwise clear it
      // too early, and the queue would stand still.
      waiting = true;
      entry.open({this, &EventLog::OnDialogHidden});
      break;
    default: PrintLine(entry);
  }
}

// Between two marks without a line the page goes on as if there had been none.
bool EventLog::SkipEmptyPage() {
  auto next = std::find_if(lineQueue.begin(), lineQueue.end(), [](const Entry& entry) {
    return entry.type != LogType::BeginPage && entry.type != LogType::EndPage;
  });
  if (next == lineQueue.end() || next->type != LogType::Page) return false;
  // Both marks vanish, this one and the one being printed, while the Begin and End marks between
  // them stay to keep the count right.
  lineQueue.erase(next);
  return true;
}

std::string EventLog::ColorOf(LogType type) const {
  auto config = std::ranges::find(logTypeConfigs, type, &LogTypeConfig::logType);
  return config == logTypeConfigs.end() ? "white" : config->color;
}

Value Convert<EventLog::LogTypeConfig>::From(const EventLog::LogTypeConfig& config) {
  return Make<JsonObject>(
      {{"logType", static_cast<int>(config.logType)}, {"color", ToValue(Color::Named(config.color))}});
}
bool Convert<EventLog::LogTypeConfig>::To(const Value& v, EventLog::LogTypeConfig& to) {
  auto row = v.To<JsonObject>();
  if (!row) return false;
  to.logType = static_cast<EventLog::LogType>(row->Int("logType"));
  // A color read from a template is held as hex, where the defaults use names; ColorOf puts either
  // into the markup as it is.
  to.color = "#" + Common::ColorToHex(FromValue<Color>(row->Get("color")));
  return true;
}

void EventLog::PrintLine(const Entry& entry) {
  const std::string color = ColorOf(entry.type);
  const std::string label = entry.title.empty() || !entry.labelled ? "" : Label(entry.title);
  const std::string line = Colored(color, label + entry.text);
  if (entry.type == LogType::Moment) {
    AppendText(line + (entry.figures.empty() ? "" : Colored("gray", entry.figures)));
    waiting = GameUtil::ShowMoment(entry.seal, entry.text, entry.figures, Then(entry.callback));
    return;
  }
  // What asks can't wait for the end of a page, so it goes past the branch for pages. Other lines
  // inside a page only gather there, and any type but Log makes the page worth a dialog. Outside a
  // page a Warn opens a dialog in any case, Bad, Good and News only while the chronicle is out of
  // sight, and Log none.
  const bool asks = entry.callback || entry.secondCallback || entry.type == LogType::Choice;
  if (pageRef > 0 && !asks) {
    TitlePage(entry.title);
    pageText += line;
    pageShow |= entry.type != LogType::Log;
    return;
  }
  if (entry.type != LogType::Choice) AppendText(line);  // a question joins the chronicle with its answer
  if (asks || entry.type == LogType::Warn || (entry.type != LogType::Log && !InSight()))
    OpenDialog(entry, Colored(color, entry.text));
}

GameCallback EventLog::Then(const GameCallback& callback) {
  return {this, [this, callback] {
            // Cleared before the callback runs, so that a wait which the callback itself begins is
            // not undone.
            waiting = false;
            if (!callback) return;
            const size_t before = lineQueue.size();
            callback();
            // What comes of an answer is told before what has been waiting behind the question.
            if (before < lineQueue.size())
              std::rotate(lineQueue.begin(), lineQueue.begin() + static_cast<std::ptrdiff_t>(before), lineQueue.end());
          }};
}

void EventLog::OpenDialog(const Entry& entry, const std::string& colored) {
  Found<UIDialog> dialog;
  if (entry.type == LogType::Choice) {
    // Runs inside Then, so what the answer queues comes next. The view gets its full height back
    // first, and the question enters the chronicle before the callback can write anything below
    // it.
    auto answered = [this, line = colored, callback = entry.callback] {
      LeaveRoom(0);
      BattleSystem::Enter([&] {  // it may lead to a fight
        AppendText(line);
        if (callback) callback();
      });
    };
    dialog = GameUtil::AskChoice(entry.options, Then({this, answered}));
    if (dialog) dialog->Title(entry.title);
  } else if (!entry.secondButton.empty()) {
    dialog = UIDialog::ShowDialog2("", entry.title, entry.button, Then(entry.callback), entry.secondButton,
                                   Then(entry.secondCallback));
  } else {
    dialog = UIDialog::ShowDialog1("", entry.title, entry.button, Then(entry.callback));
  }
  // Without a dialog waiting is not set, as nothing would ever clear it.
  if (!dialog) return;
  dialog->Content(colored.substr(0, colored.size() - 1));  // without the end of its line
  const bool needsAnswer = entry.type == LogType::Warn || entry.type == LogType::Choice;
  dialog->SetTouchHide(!needsAnswer);
  dialog->SetHideCallback({this, &EventLog::OnDialogHidden});
  if (needsAnswer && App::Sound()) App::Sound()->PlayEffect("6");
  if (entry.type == LogType::Choice) LeaveRoom(dialog->PanelHeight());
  waiting = true;
}

// A question stands at the foot of the page, which ends above it: one reads first, then answers.
void EventLog::LeaveRoom(float height) {
  if (!scrollRect) return;
  SceneObject* view = scrollRect->Owner();
  // Measured from foot each time, so repeated calls don't add up: with foot at 40, a panel of 200
  // puts the edge at 240, and a height of 0 brings it back to 40.
  view->SetOffsets({view->OffsetMin().x, foot + height}, view->OffsetMax());
  ShowText();
}

// The home page shows the chronicle, unless a window lies over it.
bool EventLog::InSight() const {
  auto own = textCtrl && textCtrl->Owner()->Active() ? textCtrl->Owner()->GetAbove<UIWindow>() : nullptr;
  if (!own) return false;
  auto windows = App::UI()->ShowingWindows();
  return std::none_of(windows.begin(), windows.end(), [&](UIWindow* window) {
    return window != own.Get() && !window->keepOnBack && window->Owner()->Active();
  });
}

// What is about several things is about the year.
void EventLog::TitlePage(const std::string& title) {
  constexpr int kThisYear = 20421;
  // The first title stands until a different one comes; then the common text replaces it and
  // stays, whatever follows, until ShowPage clears it.
  if (!title.empty() && title != pageTitle) pageTitle = pageTitle.empty() ? title : C::Text(kThisYear);
}

std::string EventLog::TakePage() {
  if (const std::string figures = std::exchange(pageFigures, ""); !figures.empty())
    pageText += Colored("gray", figures);
  return std::exchange(pageText, "");
}

void EventLog::ShowPage() {
  // Must be read before TakePage adds the figures and empties pageText. With 40 characters of
  // lines and 30 of figures, the aside is inserted at 40, between the two.
  const size_t figuresAt = pageText.size();  // they come last, also after what is said in passing
  const std::string lines = TakePage(), aside = std::exchange(pageAside, ""), title = std::exchange(pageTitle, "");
  if (lines.empty() && aside.empty()) return;
  if (!lines.empty()) AppendText(lines);
  const bool over = GameUtil::CurGame() && GameUtil::CurGame()->Over();  // the last page has it all
  // The exchange stands first so that the flag is cleared for the next page even when no dialog
  // opens. The lines are in the chronicle by now, whichever way this goes.
  if (!std::exchange(pageShow, false) || InSight() || over) return;
  auto dialog = UIDialog::ShowDialog1("", title, "", {this, &EventLog::OnDialogHidden});
  if (!dialog) return;
  std::string content = std::string(lines).insert(figuresAt, aside);
  content = Common::MergeRepeatLines(content, kDialogMax);  // the page has it all
  // The dialog bears the title already; the chronicle keeps it before the line.
  if (!title.empty()) content = Replace(content, Label(title), "");
  while (content.ends_with('\n')) content.pop_back();
  dialog->Content(content);
  if (auto words = dialog->Owner()->Find("textContent"))
    if (auto letters = words->Get<::Text>()) {
      letters->SetStyle("page");
      letters->SetAlign("left");
    }
  dialog->SetBackgroundSize(560, 0);
  dialog->SetTouchHide(true);
  dialog->SetHideCallback({this, &EventLog::OnDialogHidden});
  waiting = true;
}

// --- The text on the page

// Where the current year begins.
size_t EventLog::YearAt() {
  // Must match the markup that Colored makes for a heading. Without any heading the whole text
  // counts as the current year.
  const size_t at = text.rfind(std::string("<color=") + kHeading + ">");
  return at == text.npos ? 0 : at;
}

void EventLog::AppendText(const std::string& lines) {
  const size_t year = YearAt();
  // Only the current year is merged; the years before it stay as they are, even if they hold the
  // same line.
  SetText(text.substr(0, year) + Common::MergeRepeatLines(text.substr(year) + lines, 0));
}

void EventLog::SetText(const std::string& value) {
  text = value;
  if (instance) instance->ShowText();
}

// The year stands at the top, with the years before it above; when it grows beyond the page one sees its end.
void EventLog::ShowText() {
  if (!textCtrl) return;
  const size_t year = YearAt();
  if (textPast) textPast->SetTextRaw(Common::TrimLogHead(std::string_view(text).substr(0, year), kPastMax));
  textCtrl->SetTextRaw(textPast ? text.substr(year) : text);
  // The text must be laid out before its height can be read, and once more after room has changed.
  // In a view 800 high, a text of 300 gets 500 of room below and so stands at the top; a text of
  // 1000 gets none, and scrolling to the foot shows its end.
  if (content) LayoutGroup::RebuildNow(content.Get());
  if (room) {
    room->preferredHeight = std::max(0.f, scrollRect->Owner()->Size().y - textCtrl->Owner()->Size().y);
    LayoutGroup::RebuildNow(content.Get());
  }
  if (scrollRect) scrollRect->SetNormalizedPosition({0, 0});
}
