/*
 * Shows property lines with locks and remembers which keys are locked. LinesOf and EntriesOf
 * prepare lines from a thing, Show puts them into the list and restores the locks, and OnLock
 * follows the player's taps and emits "lock" or "fixed". Locks are held by key rather than by row,
 * so they survive a change of lines as long as the same subject stays lockable.
 */
#include "UI/Growth/LockLines.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/ThingItem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/Figures.h"
#include "UI/Common/UIPropertyItem.h"

MEMBERS(LockLines, BaseScript, list)

void LockLines::OnAwake() {
  BaseScript::OnAwake();
  handle(UIPropertyLockItem::eLock, {this, &LockLines::OnLock});
}

std::vector<LockLines::Line> LockLines::LinesOf(ThingItem& item, bool asPotentials) {
  constexpr int kGoodGrade = 6;
  constexpr float kGoodScore = 1.5f;
  std::vector<Line> lines;
  for (auto& key : item.GrownProps()) {
    // Quality scales the potential, with 5 as the neutral value: a potential of 1.2 scores 1.2 at
    // quality 5 and 1.68 at quality 7, which passes kGoodScore. The grade follows this score even
    // when the property's value is shown instead.
    const float score = item.GetPot(key) * static_cast<float>(item.Quality()) / 5;
    lines.push_back({.key = key,
                     .name = BaseBattleObject::GetPropName(key),
                     .value = asPotentials ? C::Format("{0:f2}", {score})
                                           : BaseBattleObject::FormatPropValue(key, item.GetPropValue(Name(key))),
                     .grade = score >= kGoodScore ? kGoodGrade : 0});
  }
  return lines;
}

std::vector<LockLines::Line> LockLines::EntriesOf(Thing& thing, int topStar) {
  constexpr int kFrom = 25168, kStarsEach = 2;
  const int inForce = thing.ActiveEntryCount();
  std::vector<Line> lines;
  for (auto& entry : ThingSystem::EntriesOf(thing.tid)) {
    // Each row asks for two more stars, capped at the top: with topStar 5 the rows ask for 2, 4
    // and 5.
    const int row = static_cast<int>(lines.size()), star = std::min(kStarsEach * (row + 1), topStar);
    // The key is the row number, which LockedNumbers turns back into an int, so the property
    // itself has to travel in prop for the hint. A negative inForce counts every row as in force.
    lines.push_back({.key = std::to_string(row),
                     .name = BaseBattleObject::GetPropName(entry->prop),
                     .value = BaseBattleObject::FormatPropValue(entry->prop, entry->Value()) + " " +
                              GameUtil::GradeChar(entry->level),
                     .grade = entry->level,
                     .prop = entry->prop,
                     .from = inForce < 0 || row < inForce ? "" : C::Format(kFrom, {star})});
  }
  return lines;
}

void LockLines::Show(Object* subject, const std::vector<Line>& lines, bool lockable) {
  // A new subject or a list that can't be locked drops all locks. Otherwise they stay, and a key
  // whose line is gone is not reported, because Keys walks only the present lines.
  if (shown != subject || !lockable) locks.clear();
  shown = subject;
  keys.clear();
  fixed.clear();
  list->SetCount(static_cast<int>(lines.size()));
  for (int i = 0; i < std::ssize(lines); ++i) {
    const Line& line = lines[static_cast<size_t>(i)];
    auto item = list->Get<UIPropertyLockItem>(i);
    keys.push_back(line.key);
    // A fixed line is locked from the start, but only while locking is possible at all.
    if (line.fixed && lockable) fixed.insert(line.key), locks.insert(line.key);
    item->ShowText(line.name, line.value, line.grade);
    item->ShowFrom(line.from);
    item->Owner()->Get<UIPopupTrigger>()->textId = Figures::HintOf(line.prop.empty() ? line.key : line.prop);
    item->ShowLock(lockable);
    item->SetLock(locks.contains(line.key));
  }
}

std::vector<std::string> LockLines::Keys(bool locked) const {
  std::vector<std::string> found;
  for (auto& key : keys)
    if (locks.contains(key) == locked) found.push_back(key);
  return found;
}
std::vector<std::string> LockLines::Locked() const { return Keys(true); }
std::vector<std::string> LockLines::Open() const { return Keys(false); }
std::set<int> LockLines::LockedNumbers() const {
  std::set<int> numbers;
  for (auto& key : Locked()) numbers.insert(Value(key).ToInt());
  return numbers;
}

void LockLines::OnLock(Ref<UIPropertyLockItem> item) {
  // The handler is registered without a source, so rows of other lists have to be sorted out here.
  if (!item || item->list != list) return;
  const std::string& key = keys.at(static_cast<size_t>(item->Index()));
  // Puts the lock back on the row and tells "fixed" instead of "lock"; the stored locks don't
  // change.
  if (fixed.contains(key)) return item->SetLock(true), EmitEvent("fixed");
  if (item->Lock())
    locks.insert(key);
  else
    locks.erase(key);
  EmitEvent("lock");
}
