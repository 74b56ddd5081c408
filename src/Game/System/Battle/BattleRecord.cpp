/*
 * Writes a battle down as frames of actions and plays it back through one of three readers. A
 * frame is one fight between two groups: blows and skills are appended in the order they are
 * added, and Close sets its result. A reader shares the record and ends by passing the winning
 * group to the callback, which the base class does for the others.
 */
#include "Game/System/Battle/BattleRecord.h"

#include <array>

#include "Engine/Core/Numbers.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"

// --- Writing

void BattleRecordFrame::Add(const Fighter& from, const Fighter& to, const Blow& blow) {
  auto& action = actions.emplace_back(Make<FightData>());
  action->from = from.role->id;
  action->to = to.role->id;
  // Evading and blocking are asked first, so a blow that was stopped isn't a kill. Kill depends on
  // the target's state at this moment, so the damage must have been applied before the blow is
  // added.
  action->kind = blow.outcome == DamageOutcome::Evd   ? ActionKind::Evd
                 : blow.outcome == DamageOutcome::Blk ? ActionKind::Blk
                 : to.role->IsDown()                  ? ActionKind::Kill
                                                      : ActionKind::Hit;
  action->damage = blow.data.damage;
  action->times = blow.critMul;
}

void BattleRecordFrame::AddSkill(const Fighter& from, Thing* thing) {
  auto& action = actions.emplace_back(Make<FightData>());
  action->from = action->to = from.role->id;
  action->skill = thing->tid;
  action->kind = ActionKind::Skill;
}

void BattleRecordFrame::Close(bool lostA, bool lostB) {
  // Seen from group A: if only A lost it is Lose, if only B lost it is Win, and while both still
  // stand it stays None.
  result = lostA && lostB ? Result::Draw : lostA ? Result::Lose : lostB ? Result::Win : Result::None;
}

Ref<BattleRecordFrame> BattleRecord::AddFrame(int groupA, int groupB) {
  auto frame = Make<BattleRecordFrame>();
  frame->groupA = groupA;
  frame->groupB = groupB;
  frames.push_back(frame);
  return frame;
}

Found<Role> BattleRecord::FindRole(const std::string& tid, int group) {
  // A negative group searches all of them, from the lowest number up, and the first role with that
  // tid is returned.
  for (auto& [number, side] : groups)
    if (group < 0 || number == group)
      for (auto& role : side->roles)
        if (role->tid == tid) return role.Get();
  return nullptr;
}

// --- Reading

Ref<BattleReaderBase> BattleReaderBase::Create(ReaderKind kind, Ref<BattleRecord> record) {
  switch (kind) {
    case ReaderKind::Skip: return Make<BattleReaderSkip>(record);
    case ReaderKind::UI: return Make<BattleReaderUI>(record);
    case ReaderKind::Text: return Make<BattleReaderText>(record);
  }
  return nullptr;
}

void BattleReaderBase::Read(GameCallback callback) {
  if (callback) callback({record->winGroup});
}

void BattleReaderUI::Read(GameCallback callback) {
  // The callback is answered here only if there is no battle system, nobody is watching or the
  // window doesn't open.
  if (!BattleSystem::active || !BattleSystem::active->Watching() || !GameUtil::ShowWindow("UIBattle"))
    BattleReaderBase::Read(callback);
}

void BattleReaderText::Read(GameCallback callback) {
  // Both lists are indexed by the enum values, so they must keep the order of Result and
  // ActionKind and grow with them.
  constexpr std::array results{"None", "Win", "Lose", "Draw"};
  constexpr std::array kinds{"None", "Hit", "Evd", "Blk", "Kill", "Skill"};
  std::string text = Format("<color=red>win={0},frame={1}</color>\n", {record->winGroup, record->frames.size()});
  for (auto& frame : record->frames) {
    auto group = record->groups.find(frame->groupA);
    // The round is read from the group when the text is made, not from the frame; a group that
    // isn't in the record shows 0.
    text += Format("<color=green>round {0}: {1} -> {2}, ret={3}</color>\n",
                   {group == record->groups.end() ? 0 : group->second->round, frame->groupA, frame->groupB,
                    results[static_cast<size_t>(frame->result)]});
    for (auto& action : frame->actions) {
      const std::string skill =
          action->skill.empty() ? "*" : ConfigRowUtil::GetName(Thing::GetConfigData(action->skill), true);
      text += Format("{0} -> {1} use {2}: ret={3}, dmg={4}, times={5}\n",
                     {Role::GetRoleName(action->from), Role::GetRoleName(action->to), skill,
                      kinds[static_cast<size_t>(action->kind)], action->damage, NumberText(action->times)});
    }
  }
  EventLog::Good(Format("<color=white>{0}</color>", {text}), "battle");
  BattleReaderBase::Read(callback);
}
