// The window for development, in front of everything and over all scenes: two flags that any code can write to, frame
// rate and memory, the latest lines of the log, and a line for commands, which travel as the global event "debug_cmd".
//
//   UIDebug::Flag0("left");     opens it when need be
//   UIDebug::ShowDebug(true);
#pragma once
#include "Engine/Core/Log.h"
#include "Framework/System/UI/UIWindow.h"

class InputField;
class ScrollView;
class Text;

class UIDebug : public UIWindow {
 public:
  static constexpr const char* EVENT_CMD = "debug_cmd";  // with a word as each argument
  UIDebug() { UseFrames(kFrame); }

  // Collects the lines of the log, from any thread, and reports errors when somebody is to hear of them.
  static void Setup(bool on);
  static void ShowDebug(bool show);
  static void SetFlag(const std::string& text, int index);
  static void Flag0(const std::string& text) { SetFlag(text, 0); }
  static void Flag1(const std::string& text) { SetFlag(text, 1); }
  static std::string FormatLog(const std::string& text, const std::string& color);

  void OnShow() override;
  // For the template.
  void ShowStat(bool on);
  void ToggleConsole();
  void OnBtnCmd();

  struct LogTypeConfig {
    Log::Kind logType;
    std::string color;
  };

 protected:
  void OnAwake() override;
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UIDebug>;
  void InitConsole();
  void InitStat();
  void UpdateStat();
  void RefreshLog();

  std::vector<Weak<Text>> textFlags;
  Weak<Text> textFps, textMem, textLog;  // what the first two say in the template is their format
  Weak<SceneObject> console;
  Weak<ScrollView> scrollRect;
  Weak<InputField> inputCmd;

  bool showStat = false;
  double statTime = 0;
  int statFrames = 0;
  float fps = 0;
  std::string fpsFormat, memFormat;
  size_t shownLines = 0;
  static inline Weak<UIDebug> active;
};
