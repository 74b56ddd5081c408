// The chronicle of a life as text.
#include "Engine/Core/Log.h"
#include "Game/Common/C.h"
#include "Game/System/Log/LogPoint.h"
#include "Game/System/Log/LogSystem.h"

// Without a list given it tells the whole chronicle, one block a year in rising order. The first
// year, round 0, is told as age 16, round 4 as age 20. If a deed throws, the blocks finished
// before it are still returned.
std::string LogSystem::MakePoints(const Points* which, bool rich) {
  constexpr int kFirstAge = 16;
  std::vector<std::string> blocks;
  try {
    for (auto& [round, list] : which ? *which : points) {
      std::vector<std::string> lines;
      for (auto& point : list) lines.push_back(point->LineText(rich));
      blocks.push_back(C::Format(rich ? 4737 : 4709, {round + kFirstAge, Join("\n", lines)}));
    }
  } catch (...) {
    ::Log::Error("MakePoints error: {0}", {::Log::MessageOf(std::current_exception())});
  }
  return Join("\n", blocks);
}

std::string LogSystem::Story() {
  constexpr int kRemarkable = 35;
  Points remarkable;
  // A year enters the map only with its first remarkable deed, so no empty blocks arise.
  for (auto& [year, deeds] : points)
    for (auto& deed : deeds)
      if (deed->Pri() >= kRemarkable) remarkable[year].push_back(deed);
  return MakePoints(&remarkable, true);
}

void LogSystem::Dump() { Log::Info("{0}", {MakePoints(nullptr, false)}); }
void LogSystem::DumpColor() { Log::Info("{0}", {MakePoints(nullptr, true)}); }
