// Lives many lives by rule, and prints how strong people are at 20, 30, 40, 50 and 60 beside what the tables aim at.
// For whoever turns the tables.
//
//   lives [COUNT] [--seed N] [--player careless|ordinary|careful] [--years N] [--heir] [--each]
//
// Each life has a process of its own, made from one that has read the tables: the same seed gives the same table,
// however many run at once.
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <deque>
#include <filesystem>
#include <iostream>
#include <thread>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Lives/RuledLife.h"

namespace {
struct Options {
  int count = 200;
  uint64_t seed = 1;
  std::string player;  // all of them without one
  int years = 45;      // to 61
  bool heir = false;   // a second life
  bool each = false;   // one life, year by year
};

// A life in a process of its own.
class Child {
 public:
  Child(Driver& driver, const Habits& habits, uint64_t seed, const Options& options) {
    int ends[2];
    if (pipe(ends)) throw std::runtime_error("no pipe");
    process_ = fork();
    if (process_) {
      close(ends[1]);
      from_ = ends[0];
      return;
    }
    close(ends[0]);
    int failed = 0;
    std::string folder = std::filesystem::temp_directory_path() / "two-waters-XXXXXX";
    try {
      if (!mkdtemp(folder.data())) throw std::runtime_error("no folder for its record");
      Folders::Open(folder);
      Preferences::Open(folder + "/preferences");
      const LivedYears lived = LiveByRule(driver, habits, seed, options.years, options.heir);
      const auto size = lived.size() * sizeof(RuledLife::Year);
      failed = write(ends[1], lived.data(), size) != static_cast<ssize_t>(size);
    } catch (const std::exception& e) {
      std::cerr << habits.name << " life " << seed << ": " << e.what() << std::endl;
      failed = 1;
    }
    std::filesystem::remove_all(folder);
    _exit(failed);
  }

  LivedYears Wait() const {
    LivedYears lived;
    RuledLife::Year year;
    while (read(from_, &year, sizeof year) == sizeof year) lived.push_back(year);
    close(from_);
    waitpid(process_, nullptr, 0);
    return lived;
  }

 private:
  pid_t process_ = 0;
  int from_ = -1;
};

std::vector<LivedYears> LiveAll(Driver& driver, const Habits& habits, const Options& options) {
  const size_t together = std::max(1u, std::thread::hardware_concurrency());
  std::vector<LivedYears> lives;
  std::deque<Child> running;
  for (int i = 0; i < options.count || !running.empty(); ++i) {
    if (i < options.count)
      running.emplace_back(driver, habits, options.seed * 1000003 + static_cast<uint64_t>(i), options);
    if (running.size() < together && i < options.count) continue;
    lives.push_back(running.front().Wait());
    running.pop_front();
  }
  return lives;
}

int At(std::vector<int> values, double share) {
  if (values.empty()) return 0;
  std::sort(values.begin(), values.end());
  return values[std::min(values.size() - 1, static_cast<size_t>(share * static_cast<double>(values.size())))];
}

std::string Short(double n) {
  char text[16];
  snprintf(text, sizeof text,
           n >= 1e6   ? "%.1fM"
           : n >= 1e4 ? "%.0fk"
           : n >= 1e3 ? "%.1fk"
                      : "%.0f",
           n >= 1e6   ? n / 1e6
           : n >= 1e3 ? n / 1e3
                      : n);
  return text;
}

void Print(const Habits& habits, const std::vector<LivedYears>& lives) {
  printf(
      "%s\n  age    aim  power (5 to 95 of 100)  of aim  money  level*star  skill*star  grade  health  friends  fights "
      " won\n",
      std::string(habits.name).c_str());
  for (size_t i = 0; i < kAges.size(); ++i) {
    std::vector<RuledLife::Year> there;
    for (const LivedYears& life : lives)
      for (auto& year : life)
        if (year.age == kAges[i]) there.push_back(year);
    auto median = [&](int RuledLife::Year::*what, double share = 0.5) {
      std::vector<int> values;
      for (auto& year : there) values.push_back(year.*what);
      return At(values, share);
    };
    using Year = RuledLife::Year;
    const int power = median(&Year::power);
    printf("  %3d %6s %6s (%s to %s)%*s%5.2f %6s %6d*%-4d %6d*%-4d %5d %6d%% %7d %7d %5d\n", kAges[i],
           Short(habits.aims[i]).c_str(), Short(power).c_str(), Short(median(&Year::power, 0.05)).c_str(),
           Short(median(&Year::power, 0.95)).c_str(), 8, "", power / habits.aims[i],
           Short(median(&Year::money)).c_str(), median(&Year::level), median(&Year::star), median(&Year::skill),
           median(&Year::skillStar), median(&Year::grade), median(&Year::health), median(&Year::friends),
           median(&Year::fights), median(&Year::won));
  }
  fflush(stdout);
}

void PrintEach(const LivedYears& life) {
  for (auto& year : life)
    printf(
        "%d: power %d, money %d, level %d*%d, skill %d*%d of grade %d, health %d%%, effort left %d%%, friends %d, "
        "fights %d, won %d\n",
        year.age, year.power, year.money, year.level, year.star, year.skill, year.skillStar, year.grade, year.health,
        year.effort, year.friends, year.fights, year.won);
}

bool Read(int argc, char** argv, Options& options) {
  for (int i = 1; i < argc; ++i) {
    const std::string word = argv[i], next = i + 1 < argc ? argv[i + 1] : "";
    if (word == "--each")
      options.each = true;
    else if (word == "--heir")
      options.heir = true;
    else if (word == "--seed" && ++i < argc)
      options.seed = Value(next).ToULong();
    else if (word == "--player" && ++i < argc)
      options.player = next;
    else if (word == "--years" && ++i < argc)
      options.years = Value(next).ToInt();
    else if (Value(word).ToInt() > 0)
      options.count = Value(word).ToInt();
    else
      return false;
  }
  return true;
}
}  // namespace

int main(int argc, char** argv) {
  Options options;
  if (!Read(argc, argv, options)) {
    std::cerr << "lives [COUNT] [--seed N] [--player careless|ordinary|careful] [--years N] [--heir] [--each]\n";
    return 2;
  }
  Log::Quiet(true);
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  Driver driver;
  App::Sound()->SetEnabled(false);
  for (const Habits& habits : kPlayers) {
    if (!options.player.empty() && options.player != habits.name) continue;
    if (options.each) options.count = 1;
    const auto lives = LiveAll(driver, habits, options);
    if (options.each)
      PrintEach(lives[0]);
    else
      Print(habits, lives);
  }
  return 0;
}
