// Lives many lives by rule, and prints how strong people are at 20, 30, 40, 50 and 60 beside what the tables aim at.
// For whoever turns the tables.
//
//   lives [COUNT] [--seed N] [--player careless|ordinary|careful|peaceful|bully|settler] [--years N] [--heir] [--each]
//
// Each life has a process of its own, made from one that has read the tables: the same seed gives the same table,
// however many run at once.
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <iostream>
#include <map>
#include <thread>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Preferences.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Lives/RuledLife.h"

namespace {
struct Options {
  // Lives per player in kPlayers. Read lets in nothing below 1, and --each sets it back to 1.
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
  // Forks in the middle of construction. The parent returns at once with the reading end of the
  // pipe; the new process lives the whole life inside this constructor and leaves through _exit,
  // so it never gets back to LiveAll.
  Child(Driver& driver, const Habits& habits, uint64_t seed, const Options& options) {
    int ends[2];
    if (pipe(ends)) throw std::runtime_error("no pipe");
    process_ = fork();
    if (process_) {
      // The parent has to let go of the writing end. While it held one, read in Wait would never
      // see the end of the data, and children forked later would inherit it too.
      close(ends[1]);
      from_ = ends[0];
      return;
    }
    close(ends[0]);
    int failed = 0;
    try {
      Preferences::Open("");  // in memory
      GameSmall::keepsLives = false;
      const LivedYears lived = LiveByRule(driver, habits, seed, options.years, options.heir);
      // The years travel as raw bytes, which works because both ends are the same program with the
      // same layout of Year. With four-byte ints a Year is 56 bytes, so 45 of them make 2520.
      const auto size = lived.size() * sizeof(RuledLife::Year);
      failed = write(ends[1], lived.data(), size) != static_cast<ssize_t>(size);
    } catch (const std::exception& e) {
      // A life that throws has written nothing, so the parent gets an empty list for it and this
      // message tells which seed it was.
      std::cerr << habits.name << " life " << seed << ": " << e.what() << std::endl;
      failed = 1;
    }
    // Not exit: that would flush the copy of stdout inherited from the parent and run its exit
    // handlers a second time.
    _exit(failed);
  }

  int From() const { return from_; }  // readable when it is over
  // Reads whole years until the child has closed its end, then reaps the process so that no zombie
  // stays. To be called once, since it closes from_.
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

// As many at once as there are cores. The next one begins as soon as any of them is over.
std::vector<LivedYears> LiveAll(Driver& driver, const Habits& habits, const Options& options) {
  const size_t together = std::max(1u, std::thread::hardware_concurrency());
  std::vector<LivedYears> lives(static_cast<size_t>(options.count));
  std::map<size_t, Child> running;  // by the place of the life
  for (size_t next = 0; next < lives.size() || !running.empty();) {
    // The seed comes from the place in the list and not from who finishes first. Seed 1 gives
    // 1000003, 1000004 and so on, seed 2 starts at 2000006, so runs of up to 1000003 lives share
    // no seed.
    for (; next < lives.size() && running.size() < together; ++next)
      running.try_emplace(next, driver, habits, options.seed * 1000003 + next, options);
    std::vector<pollfd> ends;
    for (auto& [place, child] : running) ends.push_back({child.From(), POLLIN, 0});
    // Sleeps without a time limit until at least one pipe has something to say.
    poll(ends.data(), ends.size(), -1);
    // ends was filled in the order of the map, and nothing was added since, so both can be walked
    // side by side. Erasing moves at on to the next child, which keeps the two in step.
    auto end = ends.begin();
    for (auto at = running.begin(); at != running.end(); ++end) {
      // Any event counts, not only POLLIN: a child that ended without writing shows up as a
      // hang-up and has to be collected as well.
      if (!end->revents) {
        ++at;
        continue;
      }
      lives[at->first] = at->second.Wait();
      at = running.erase(at);
    }
  }
  return lives;
}

// The value below which the given share of them lies. It takes a copy because it sorts. Of 200
// values, 0.5 picks index 100 and 0.95 index 190; a share of 1 is held to the last one, and no
// values give 0.
int At(std::vector<int> values, double share) {
  if (values.empty()) return 0;
  std::sort(values.begin(), values.end());
  return values[std::min(values.size() - 1, static_cast<size_t>(share * static_cast<double>(values.size())))];
}

// Shortens for the narrow columns: 950 stays, 1234 becomes 1.2k, 12345 becomes 12k and 2500000
// becomes 2.5M. The format and the divisor are chosen apart, so their limits must agree.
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

// What no single age shows: how long people stand still, and when they could have a place of their own.
void PrintWhole(const std::vector<LivedYears>& lives) {
  // kNever is higher than the ages lived by default, so those lives sort last, and a median of 99
  // means that more than half never got there.
  constexpr int kNever = 99, kLate = 45;
  const auto cost = PlaceSystem::WhatFoundingTakes();
  std::vector<int> longest, homes;
  for (const LivedYears& life : lives) {
    int best = 0, still = 0, most = 0, home = kNever;
    for (auto& year : life) {
      // Compared before best is raised. Equalling the best is still standing still: powers 5, 7,
      // 6, 7, 8 give 0, 0, 1, 2, 0, and so a longest wait of 2.
      still = year.power > best ? 0 : still + 1;
      best = std::max(best, year.power);
      most = std::max(most, still);
      // Money, fame and star must all suffice in the same year. The first such year stays, even if
      // the money is gone later.
      if (home == kNever && year.money >= cost.money && year.fame >= cost.fame && year.star >= cost.star)
        home = year.age;
    }
    longest.push_back(most);
    homes.push_back(home);
  }
  const auto early = std::ranges::count_if(homes, [](int age) { return age <= kLate; });
  printf("  years in a row without a new best power: %d, in every tenth life %d\n", At(longest, 0.5), At(longest, 0.9));
  // A whole percentage, cut down: 31 of 200 lives print as 15. The 1 keeps an empty list from
  // dividing by zero.
  printf("  could found a place by %d: %d of 100; half of them by %d\n", kLate,
         static_cast<int>(100 * early / std::max<std::ptrdiff_t>(1, std::ssize(homes))), At(homes, 0.5));
}

void Print(const Habits& habits, const std::vector<LivedYears>& lives) {
  printf(
      "%s\n  age    aim  power (5 to 95 of 100)  of aim  money  level*star  skill*star  grade  health  friends  fights "
      " won  fame\n",
      std::string(habits.name).c_str());
  // The index runs through kAges and habits.aims together, so the two must keep the same order.
  for (size_t i = 0; i < kAges.size(); ++i) {
    // Only lives with a record at this age count, so late rows may rest on fewer people than early
    // ones.
    std::vector<RuledLife::Year> there;
    for (const LivedYears& life : lives)
      for (auto& year : life)
        if (year.age == kAges[i]) there.push_back(year);
    // Takes the column as a pointer to a member. Each column is sorted by itself, so a printed row
    // is not any one person.
    auto median = [&](int RuledLife::Year::*what, double share = 0.5) {
      std::vector<int> values;
      for (auto& year : there) values.push_back(year.*what);
      return At(values, share);
    };
    using Year = RuledLife::Year;
    const int power = median(&Year::power);
    // The 8 and the empty string feed %*s, which pads with eight spaces.
    printf("  %3d %6s %6s (%s to %s)%*s%5.2f %6s %6d*%-4d %6d*%-4d %5d %6d%% %7d %7d %5d %5d\n", kAges[i],
           Short(habits.aims[i]).c_str(), Short(power).c_str(), Short(median(&Year::power, 0.05)).c_str(),
           Short(median(&Year::power, 0.95)).c_str(), 8, "", power / habits.aims[i],
           Short(median(&Year::money)).c_str(), median(&Year::level), median(&Year::star), median(&Year::skill),
           median(&Year::skillStar), median(&Year::grade), median(&Year::health), median(&Year::friends),
           median(&Year::fights), median(&Year::won), median(&Year::fame));
  }
  PrintWhole(lives);
  // Shows each player's table as soon as it is done, and leaves nothing in the buffer for the next
  // forks to copy.
  fflush(stdout);
}

void PrintEach(const LivedYears& life) {
  for (auto& year : life)
    printf(
        "%d: power %d, money %d, level %d*%d, skill %d*%d of grade %d, health %d%%, effort left %d%%, friends %d, "
        "fights %d, won %d, fame %d\n",
        year.age, year.power, year.money, year.level, year.star, year.skill, year.skillStar, year.grade, year.health,
        year.effort, year.friends, year.fights, year.won, year.fame);
}

bool Read(int argc, char** argv, Options& options) {
  for (int i = 1; i < argc; ++i) {
    // next is fetched before the options below move i past their value. An option in last place
    // finds ++i at argc and does not take the empty string.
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
    std::cerr << "lives [COUNT] [--seed N] [--player careless|ordinary|careful|peaceful|bully|settler] [--years N] "
                 "[--heir] [--each]\n";
    return 2;
  }
  Log::Quiet(true);
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  // Made once, before any fork. Each child changes only its own copy of this memory, so no life
  // leaves traces in another.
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
