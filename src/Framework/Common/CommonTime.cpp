/*
 * Converts between Unix seconds and dates, and runs stopwatches that are shared by name. A watch
 * adds up milliseconds over several runs until it is stopped with a reset. Asking for the elapsed
 * time does not disturb a running watch.
 */
#include <chrono>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"

namespace {
struct Watch {
  using Time = std::chrono::steady_clock;
  // `since` counts only while the watch runs; `before` holds what earlier runs added up. The
  // steady clock keeps changes of the system time out of the result.
  double Elapsed() const {
    return running ? before + std::chrono::duration<double, std::milli>(Time::now() - since).count() : before;
  }
  double before = 0;
  bool running = false;
  Time::time_point since;
};
std::map<std::string, Watch, std::less<>> watches;
}  // namespace

// Rounds to the nearest second, halves to the even one: 2.5 gives 2 and 3.5 gives 4.
int64_t Common::UnixTime() { return static_cast<int64_t>(RoundEven(Clock::WallTime())); }
double Common::UnixTimeSpan() { return Clock::WallTime(); }
DateTime Common::FromUnixTime(int64_t seconds) { return DateTime::Utc(seconds); }
DateTime Common::FromUnixTime(std::string_view seconds) {
  auto number = ParseWhole(seconds);
  if (!number) throw std::invalid_argument("no time: " + std::string(seconds));
  return FromUnixTime(*number);
}

void Common::StartWatch(std::string_view name) {
  Watch& watch = watches[std::string(name)];
  // Starting a running watch again changes nothing; its first start still counts.
  if (std::exchange(watch.running, true)) return;
  watch.since = Watch::Time::now();
}

double Common::StopWatch(std::string_view name, bool reset) {
  Watch& watch = watches[std::string(name)];
  // Read before `running` is cleared, or the current run would be lost. Without a reset, runs of
  // 30 and 20 ms return 30 and then 50. An unknown name is entered and gives 0.
  double elapsed = watch.Elapsed();
  watch.running = false;
  watch.before = reset ? 0 : elapsed;
  return elapsed;
}

double Common::WatchElapsed(std::string_view name) {
  auto watch = watches.find(name);
  return watch == watches.end() ? 0 : watch->second.Elapsed();
}

// No names means all watches, in the order of their names. Stopping also sets them back to 0, but
// they stay in the map.
std::string Common::WatchDump(const std::vector<std::string>& names, bool stop, bool log) {
  std::vector<std::string> all = names, lines;
  if (all.empty())
    for (auto& [name, watch] : watches) all.push_back(name);
  for (auto& name : all)
    lines.push_back(name + "=" + NumberText(stop ? StopWatch(name, true) : WatchElapsed(name)) + "ms");
  std::string dump = Join("\n", lines);
  if (log) Log::Info("[WatchDump]\n{0}", {dump});
  return dump;
}
