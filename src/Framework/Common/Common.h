// What everything shares: the global events, the dice of the rules, time, texts of the current language, the pool of
// scene objects, and small helpers for strings.
#pragma once
#include <span>

#include "Engine/Core/EventEmitter.h"
#include "Engine/Core/Geometry.h"
#include "Engine/Core/Json.h"
#include "Framework/Common/DateTime.h"

class LangReplace;
class SceneObject;

// The directions of the map's grid, and what a step that way changes.
enum class Direction { Down, Right, Up, Left };

// The languages by the numbers that the preference "lang" stores and that name the columns of the table "lang".
namespace Language {
constexpr int Chinese = 6, English = 10, ChineseSimplified = 40, ChineseTraditional = 41;
}

namespace Common {
// The global events: Common::On("role_add", {this, &UIHome::OnRoleAdd}).
IEventEmitter& Emitter();
void On(std::string_view name, GameCallback cb);
void Off(std::string_view name, const GameCallback& cb);
void Once(std::string_view name, GameCallback cb);
void Emit(std::string_view name, Args&& args = {});
void Emit(std::string_view name, Args& args);

// What the launch prepares before any system: the queue of other threads, the language, the player's own texts.
void Init();

// Texts by id, in the current language. A missing one is logged and reads "错误字串".
std::string GetText(int id);
std::string GetText(std::string_view id);
// `replace` lets a text of the player's own or of a mod stand in.
std::string GetText(std::string_view id, int language, bool replace);
std::string GetTextSimplified(std::string_view id);
bool HasTextId(std::string_view id);
// What a player typed in place of a text may not fit its values; then the table's own text serves. A mistake in that
// one, such as a mod's, is told and costs no more than the values.
std::string FormatText(int id, const Args& args);
std::string FormatText(std::string_view id, const Args& args);
inline std::string Format(std::string_view format, const Args& args) { return ::Format(format, args); }
int CurrentLanguage();
void SetLanguage(int language);
void InitLanguage();
// The player's own texts, which stand in for those of the table.
LangReplace& Replaces();

// The rules' dice: a whole number from `offset` on, one of n; or a fraction from offset to offset + n, both ends
// possible.
int Rand(int n, int offset = 0);
float RandFloat(float n, float offset);
template <class A, class B = int>
  requires(std::is_floating_point_v<A> || std::is_floating_point_v<B>)
float Rand(A n, B offset = 0) {
  return RandFloat(static_cast<float>(n), static_cast<float>(offset));
}
// Any of the list; an empty value when there is none.
template <class T>
T OneOf(const std::vector<T>& list) {
  return list.empty() ? T() : list[static_cast<size_t>(Rand(static_cast<int>(list.size())))];
}
// Nothing is rolled where the answer is certain.
bool Chance(int chance, int total);
bool ChanceFloat(float chance, float total);
template <class A, class B>
  requires(std::is_floating_point_v<A> || std::is_floating_point_v<B>)
bool Chance(A chance, B total) {
  return ChanceFloat(static_cast<float>(chance), static_cast<float>(total));
}
// An index by weight. The last of `count` takes what is left of the total.
int WeightedIndex(std::span<const int> weights, int total = -1, int count = -1);
// k of the indices below n; with weights they may repeat after the first, and without them only once all were there.
std::vector<int> RandomIndices(int n, int k = -1, std::span<const int> weights = {});
// k different indices below n, in the order drawn. What is drawn leaves the weights: pass a copy if you need them.
std::vector<int> DrawIndices(int n, int k = -1, std::vector<int>* weights = nullptr);
// "a,b" is the list itself; of "a;b" one entry is picked, weighted as in "a-3;b".
std::vector<std::string> ParsePick(std::string_view text, bool weighted = false);
// In another order; rolled with the other dice, so that no rule depends on it.
int ShufflePlace(int size);
template <class T>
std::vector<T> Shuffle(const std::vector<T>& list) {
  std::vector<T> mixed;
  for (const T& item : list) mixed.insert(mixed.begin() + ShufflePlace(static_cast<int>(mixed.size()) + 1), item);
  return mixed;
}

// Seconds since 1970.
int64_t UnixTime();
double UnixTimeSpan();
DateTime FromUnixTime(int64_t seconds);
DateTime FromUnixTime(std::string_view seconds);  // throws when the text is no whole number
// Stopwatches by name, in milliseconds of real time. They add up until they are reset.
void StartWatch(std::string_view name);
double StopWatch(std::string_view name, bool reset = false);
double WatchElapsed(std::string_view name);
std::string WatchDump(const std::vector<std::string>& names = {}, bool stop = false,
                      bool log = true);  // all without names

// The program and the device.
std::string Platform();
constexpr bool PlatformFlag() { return false; }
std::string AppId();
std::string Channel();
std::string SdkType();
std::string AppVersion();
std::string VersionName();
int VersionCode();
std::string DeviceUid();
std::string DeviceId();
Ref<JsonObject> DeviceInfo();
int64_t AllocatedMemory();
// The margins that a screen's rounded corners need: (left, right) when it is wide.
void SafeArea(std::function<void(Vec2)> cb);
Vec2 SafeAreaPadding();

// 0 when equal, above 0 when a is newer.
int CompareVersion(std::string_view a, std::string_view b);
int ClampToInt(int64_t value);
int SaturatingAdd(int a, int b);
int SaturatingSub(int a, int b);

std::string JoinNonEmpty(std::string_view separator, const std::vector<std::string>& texts);
template <class T>  // of anything, each as its text
std::string JoinNonEmpty(std::string_view separator, const std::vector<T>& values) {
  std::vector<std::string> texts;
  for (const T& value : values) texts.push_back(Value(value).ToStr());
  return JoinNonEmpty(separator, texts);
}
bool IsDigits(std::string_view text);  // also the empty one
std::string PadLeft(std::string_view text, int width, char fill);
std::string PadLeft(int number, int width, char fill = '0');
std::string FirstToStr(const Args& values);
std::string HexLower(std::string_view bytes);
std::string HexJoin(std::string_view bytes, bool hex, std::string_view separator);
std::string FormatSize(int64_t bytes, std::string_view numberFormat);
uint32_t ColorToRGBA(const Color& color);
std::string ColorToHex(const Color& color);  // "FF8000"
std::string IntToHex6(int value);

// Widths on the screen: a Latin letter counts 1, a Chinese one 2. Places are bytes of the text, never inside a letter.
int TextWidth(std::string_view text);
std::string SubstringByWidth(std::string_view text, size_t start, int maxWidth);
std::string SubstringByWidthEx(std::string_view text, size_t start, int maxWidth, size_t& end, int& width);
int VisibleLength(std::string_view text);  // letters outside <tags>
// With line breaks after n letters, or before the width is passed. Colour tags count nothing.
std::string WrapText(std::string_view text, int n);
std::string WrapTextWide(std::string_view text, int width);
// Equal lines that follow each other become one with their number; then, unless maxLength is 0, the oldest part is cut.
std::string MergeRepeatLines(std::string_view text, int maxLength);
std::string Repeated(int count, std::string_view line);  // "3 × line", the number in colour; the line alone for one
std::string TrimLogHead(std::string_view text, int maxLength);

// Scene objects made from templates by name, kept for the next time when they are given back.
SceneObject* Spawn(const std::string& name);
void Recycle(SceneObject* object);
void SetPrefab(const std::string& name, Ref<SceneObject> object);

// What the keyboard and the on-screen controls say.
float AxisHorizontal();
float AxisVertical();
bool ButtonDown(std::string_view name);
void RebuildLayout(SceneObject* element);  // now, not at the end of the frame
// A picture of the screen as a file in the data folder; cb is called once it is there.
void Screenshot(const std::string& fileName, std::function<void()> cb = nullptr);

constexpr Vec2 Directions[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by Direction
}  // namespace Common
