/*
 * Hands UIBoard a table of ten boards, each with its key, a text number and a function that reads
 * the player's own figure. The figures come from the stored stats, the game's score or the
 * inheritance, and are read when the function is called, not when the window is made.
 */
#include "UI/Net/UIRankNet.h"

#include "Framework/App/App.h"
#include "Game/Account/DataSystem.h"
#include "Game/Life/GameBase.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Log/LogSystem.h"

MEMBERS(UIRankNet, UIBoard)

namespace {
// Turns a stat number into a plain function without parameters, as the table needs. The stat is
// parsed through Value.
template <int stat>
int64_t Stat() {
  return Value(App::Data()->GetUserStat(stat)).ToLong();
}
std::string BestLife() { return App::Data()->GetUserStat(BestStats::RecordShort); }
int64_t BestScore() { return GameBase::GetScore("0"); }
// Counts as 0 while no InheritSystem is active.
int64_t Souls() { return InheritSystem::active ? InheritSystem::active->SoulTotal() : 0; }
}  // namespace

UIRankNet::UIRankNet()
    : UIBoard({{".power", 2015, BestScore, BestLife},
               {".power.class", 2015, Stat<BestStats::ClassPower>},
               {".map.practise", 3588, Stat<BestStats::MapPractise>},
               {".week", 3586, Stat<BestStats::Week>},
               {".age", 3184, Stat<BestStats::Age>},
               {".master", 4765, Stat<BestStats::Master>},
               {".relative", 3186, Stat<BestStats::Relative>},
               {".baby", 3587, Stat<BestStats::Baby>},
               {".soul", 4151, Souls},
               {".skill", 2015, Stat<BestStats::SkillPower>}},
              0) {}
