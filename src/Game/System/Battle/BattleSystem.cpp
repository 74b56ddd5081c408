/*
 * Takes requests for battles, runs one at a time and hands its result on. A request is fought out
 * inside StartBattle, or queued until _Update finds the log idle and no battle running. Begin sets
 * up the sides; NextGroupTurn then pairs groups through fightHandler, either the instant
 * QuickFight or one from the window, until at most one group stands. Finish or CallOff clears
 * current, curBattle and groups before the callback runs, because the callback may ask for the
 * next battle.
 */
#include "Game/System/Battle/BattleSystem.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleRecord.h"
#include "Game/System/Battle/SkillEffect.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(BattleSystem, GameSystem)

namespace {
constexpr const char* kWindow = "UIBattle";
}

// --- A battle begins

bool BattleSystem::CanBeWatched() {
  return App::Started() && App::UI()->HasWindow(kWindow) && App::Data() && App::Data()->ShowBattle();
}

void BattleSystem::Enter(const std::function<void()>& begin) {
  if (auto game = GameUtil::CurGame(); game && CanBeWatched()) game->SaveCurrent();
  begin();
}

int BattleSystem::StartBattle(GameCallback callback, Ref<BattleInfo> battle) {
  Asked asked{std::move(callback), std::move(battle)};
  // Waiting needs a callback, since the caller gets only Undecided back. Without one the battle is
  // settled in this call, or not fought while another is current.
  const bool later = asked.callback && (curBattle || CanBeWatched());
  if (!later && !curBattle) return Begin(std::move(asked), false);
  if (later) waiting.push_back(std::move(asked));
  return Undecided;
}

void BattleSystem::_Update() {
  GameSystem::_Update();
  if (waiting.empty() || curBattle || EventLog::Busy()) return;
  // Taken off the queue first, because its callback may run inside Begin and add to the queue.
  Asked next = std::move(waiting.front());
  waiting.pop_front();
  Begin(std::move(next), CanBeWatched());
}

int BattleSystem::Begin(Asked asked, bool watch) {
  current = std::move(asked);
  curBattle = current.battle;
  winGroup = Undecided;
  record->Clear();
  record->winGroup = -1;
  const bool run = Guarded(
      [&] {
        Groups sides = curBattle->groups;
        if (sides.empty())
          for (auto& id : curBattle->LeaderIds()) {
            Ref<Role> leader = RoleSystem::active->GetRole(id);
            sides.push_back(Make<BattleGroup>(leader ? BattleGroup::Roles{leader} : BattleGroup::Roles(), 0));
          }
        if (!SetupGroups(sides)) return;
        SetDuringBattle(true);
        // A winner by strength skips the fight. Here -1 settles nothing, so it becomes Undecided
        // again; elsewhere -1 means that nobody is left.
        winGroup = StrongestGroup();
        if (winGroup >= 0) return;
        winGroup = Undecided;
        if (watch && GameUtil::ShowWindow(kWindow)) {
          watched = true;
          return;
        }
        // AtOnce calls back before it returns, so the rounds are over and winGroup is set when
        // this comes back.
        StartGroup(nullptr, AtOnce());
      },
      "a battle");
  if (watched) return Undecided;
  if (!run || winGroup == Undecided) return CallOff();
  // Kept aside because the callback in Finish may start another battle, which resets winGroup.
  const int winner = winGroup;
  Finish();
  return winner;
}

// No fight, or one that failed: everybody is as before, and nothing follows.
int BattleSystem::CallOff() {
  const Asked off = std::exchange(current, {});
  curBattle = nullptr;
  groups.clear();
  watched = false;
  winGroup = Undecided;
  Guarded([&] { off.battle->RestoreRoleStates(true); }, "the end of a battle that failed");
  SetDuringBattle(false);
  if (off.callback) off.callback({Undecided});
  return Undecided;
}

// What follows may begin the next battle.
void BattleSystem::Finish() {
  const Asked done = std::exchange(current, {});
  groups.clear();
  const int winner = winGroup;
  watched = false;
  // StartBattle and _Update take a set curBattle for a running battle, so it is emptied before the
  // callback.
  curBattle = nullptr;
  record->winGroup = done.battle->winGroup = winner;
  Guarded([&] { done.battle->RestoreRoleStates(); }, "the end of a battle");
  SetDuringBattle(false);
  OnOnePage("what follows from a battle", [&] {
    done.battle->ApplyResult();
    if (done.callback) done.callback({winner});
  });
  for (auto& group : done.battle->groups) group->Release();
}

// Whoever doesn't see it through gets the rest at once.
void BattleSystem::FinishWatched() {
  if (!watched) return;
  // Dropped first, as NextGroupTurn would otherwise call back into the window from within
  // SkipBattle.
  onGroupsDone = nullptr;
  if (winGroup == Undecided) SkipBattle();
  if (winGroup == Undecided)
    CallOff();
  else
    Finish();
  if (auto game = GameUtil::CurGame()) game->CallLater("SaveSoon", 0);  // nothing was saved meanwhile
}

void BattleSystem::SetDuringBattle(bool value) {
  if (std::exchange(duringBattle, value) != value) EventLog::SetDisabled(value);
}

int BattleSystem::CurBattlePlayerGroup() { return curBattle ? curBattle->playerGroup : 0; }

// --- Turns

// Who is faster tends to come earlier.
void BattleSystem::StartGroup(GameCallback onDone, GroupFightHandler handler) {
  onGroupsDone = std::move(onDone);
  // A null handler keeps the last one, which is how NextGroupTurn opens another round.
  if (handler) fightHandler = std::move(handler);
  std::vector<int> weights;
  for (auto& group : groups) weights.push_back(std::max(0, ClampToInt(group->AverageAsp())));
  const int n = static_cast<int>(groups.size());
  turnOrder = Common::DrawIndices(n, n, &weights);
  turn = 0;
  NextGroupTurn();
}

void BattleSystem::NextGroupTurn() {
  while (turn < turnOrder.size()) {
    // The counter moves on before the fight, because the end of the fight calls this method again
    // for the next group.
    Ref<BattleGroup> group = groups[static_cast<size_t>(turnOrder[turn++])];
    Ref<BattleGroup> enemy = group->IsOver() ? nullptr : GetEnemyGroup(group.Get());
    if (!enemy) continue;
    ++enemy->TimesTargeted;
    ++group->round;
    const GroupFightHandler fight = fightHandler;  // it may be replaced while it runs
    return fight(group, enemy, [this] { NextGroupTurn(); });
  }
  int standing = 0, last = -1;
  for (auto& group : groups) {
    group->TimesTargeted = 0;
    if (group->IsOver()) continue;
    ++standing;
    last = group->index;
  }
  // Two or more standing means another round in a newly drawn order. With one left its index wins;
  // with none, last is still -1.
  if (standing > 1) return StartGroup(onGroupsDone, nullptr);
  winGroup = last;
  if (onGroupsDone) onGroupsDone({winGroup});
}

// Takes the standing enemy targeted least this round, the earlier one on a tie. If 0, 1 and 2 act
// in that order and all stand, 0 takes 1, 1 takes 0, and 2 finds both targeted once and takes 0.
Found<BattleGroup> BattleSystem::GetEnemyGroup(BattleGroup* group) {
  BattleGroup* found = nullptr;
  for (auto& other : groups)
    if (other != group && !other->IsOver() && (!found || other->TimesTargeted < found->TimesTargeted))
      found = other.Get();
  return found;
}

int BattleSystem::SkipBattle(Ref<BattleGroup> a, Ref<BattleGroup> b) {
  fightHandler = AtOnce();
  // The turn of this pair is already counted, so it is fought out here and NextGroupTurn goes on
  // with the next group.
  if (a && b) FightGroups(*a, *b);
  NextGroupTurn();
  return winGroup;
}

// Lets a ClassMember battle go to the highest power without a fight, unless the top is shared: 50,
// 80, 60 give the second group, 50, 80, 80 give -1.
int BattleSystem::StrongestGroup() {
  if (curBattle->type != BattleType::ClassMember || groups.size() < 2) return -1;
  auto first = std::max_element(groups.begin(), groups.end(), [](auto& a, auto& b) { return a->Power() < b->Power(); });
  const int64_t most = (*first)->Power();
  const auto equals = std::count_if(groups.begin(), groups.end(), [&](auto& group) { return group->Power() == most; });
  return equals == 1 ? (*first)->index : -1;
}

// --- A pair of groups, at once

GroupFightHandler BattleSystem::AtOnce() {
  return [this](Ref<BattleGroup> a, Ref<BattleGroup> b, auto done) {
    FightGroups(*a, *b);
    done();
  };
}

namespace {
// Everybody strikes in his own time at the fastest enemy who stands. Skills come into play only while one watches.
class QuickFight {
 public:
  // Only those standing are queued, fastest first; equals keep their order, a before b. Intervals
  // are read once, so a state that ends later changes nobody's pace. The lists behind Fighters()
  // must not move meanwhile, as pointers into them are kept.
  QuickFight(BattleGroup& a, BattleGroup& b, int longest) : a_(a), b_(b), longest_(longest) {
    for (BattleGroup* group : {&a, &b})
      for (Fighter& fighter : group->Fighters()) {
        if (fighter.role->IsDown()) continue;
        queue_.push_back({&fighter, fighter.Now().interval});
        if (!fighter.role->GetActiveStates().empty()) marked_.push_back(&fighter);
      }
    std::stable_sort(queue_.begin(), queue_.end(), [](auto& x, auto& y) { return x.interval < y.interval; });
  }

  void Fight(BattleRecordFrame& frame) {
    while (!Pass(frame)) {
    }
    frame.Close(a_.IsOver(), b_.IsOver());
  }

 private:
  struct Turn {
    Fighter* fighter;
    float interval, elapsed = 0;
    bool Down() const { return fighter->role->IsDown(); }
    // Keeps the time left over after an action. An interval of 3 in passes of 2 seconds reaches 2,
    // then 4 (acts, 1 left), then 3 (acts, 0 left).
    bool Comes(float time) {
      elapsed += time;
      const int actions = Truncate(elapsed / interval);
      elapsed -= interval * static_cast<float>(actions);
      return actions > 0;
    }
  };

  bool IsOver() const { return a_.IsOver() || b_.IsOver(); }
  void BreakOff() { a_.over = b_.over = true; }

  // Until the fastest comes again. True when the fight is over.
  bool Pass(BattleRecordFrame& frame) {
    const float time = queue_.empty() ? 0 : queue_.front().interval;
    PassStates(time);
    bool anybody = false, counted = false;
    for (Turn& actor : queue_) {
      if (actor.Down()) continue;
      anybody = true;
      if (!actor.Comes(time)) continue;
      if (Strike(actor, frame) && IsOver()) return true;
      // A pass counts once, at the first who acted and still stands; later actors stop at
      // `counted` before passes_ is raised. With a limit of 100, the 100th counted pass breaks off
      // right after that actor.
      if (actor.Down() || std::exchange(counted, true) || ++passes_ < longest_) continue;
      BreakOff();
      return true;
    }
    if (!anybody) BreakOff();
    // The next pass takes its length from the front of the queue, so somebody standing has to be
    // there.
    std::erase_if(queue_, [](auto& one) { return one.Down(); });
    return IsOver();
  }

  // What somebody came with lasts no longer than while one watches.
  void PassStates(float time) {
    for (Fighter* fighter : marked_)
      for (auto& state : fighter->role->GetActiveStates())
        if (state->AddBattleTime(time)) fighter->Changed();
  }

  // True when somebody fell.
  bool Strike(Turn& actor, BattleRecordFrame& frame) {
    const int own = actor.fighter->group;
    auto target = std::ranges::find_if(queue_, [&](auto& one) { return one.fighter->group != own && !one.Down(); });
    if (target == queue_.end()) return false;
    actor.fighter->CatchBreath();
    frame.Add(*actor.fighter, *target->fighter, actor.fighter->Strike(*target->fighter));
    return target->Down() || actor.Down();
  }

  BattleGroup &a_, &b_;
  const int longest_;  // in passes
  int passes_ = 0;
  std::vector<Turn> queue_;
  std::vector<Fighter*> marked_;
};
}  // namespace

void BattleSystem::FightGroups(BattleGroup& a, BattleGroup& b) {
  QuickFight(a, b, maxRound).Fight(*record->AddFrame(a.index, b.index));
}

// --- Odds and effects

bool BattleSystem::CompareFp(int64_t a, int64_t b, float factor) {
  const double both = static_cast<double>(a) + static_cast<double>(b);
  if (both == 0) return false;
  const double share = static_cast<double>(a) / both * factor;
  // The added share * (1 - share) helps most in the middle. With factor 1, 300 against 100 gives
  // 0.75 + 0.1875 = 0.9375, and equal values give 0.5 + 0.25 = 0.75.
  return Common::Chance(static_cast<float>(share + share * (1 - share)), 1);
}

void BattleSystem::TakeSkillEffectTypesRole(Role* from, Role* to, const std::vector<Ref<SkillEffectType>>& types) {
  Common::Emit(eTakeSkillEffectTypesRole, {from, to, Make<JsonArray>(std::vector<Value>(types.begin(), types.end()))});
}

void BattleSystem::TakeSkillEffectsRole(Role* from, Role* to, const std::vector<Ref<SkillEffect>>& effects) {
  Common::Emit(eTakeSkillEffectsRole, {from, to, Make<JsonArray>(std::vector<Value>(effects.begin(), effects.end()))});
}

// --- Series, and the session

bool BattleSystem::LoadCache() {
  if (groupCache.empty()) return false;
  // The groups are shared with the cache, not copied, so the marks of the last battle have to come
  // off here.
  groups = groupCache;
  for (auto& group : groups) {
    group->over = false;
    for (Fighter& fighter : group->Fighters()) fighter.NoticeChanges();
  }
  return true;
}

void BattleSystem::_Init() {
  GameSystem::_Init();
  Name = "battle";
  active = this;
  record = Make<BattleRecord>();
  SetDuringBattle(false);  // a life may have been left in the middle of one
}

// Such a record was made in the middle of a battle.
void BattleSystem::_Start() {
  GameSystem::_Start();
  // Emptied in any case, since StartBattle and _Update would otherwise wait for a battle that no
  // longer runs.
  if (Ref<BattleInfo> left = std::exchange(curBattle, nullptr); left && left->EnemyLeader()) left->ApplyResult();
}

void BattleSystem::_Stop() {
  GameSystem::_Stop();
  SetDuringBattle(false);
  groups.clear();
  groupCache.clear();
  // Those who still wait are dropped without being called.
  waiting.clear();
  current = {};
  curBattle = nullptr;
  watched = false;
}

// Groups and turns are not recorded here, so a loaded battle cannot go on where it was; _Start
// clears it.
void BattleSystem::Fields(Record& r) { r("curBattle", curBattle, nullptr); }
