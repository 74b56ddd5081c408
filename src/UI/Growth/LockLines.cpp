#include "UI/Growth/LockLines.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Game/Common/C.h"
#include "Game/Entity/ThingItem.h"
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
    const float score = item.GetPot(key) * static_cast<float>(item.Quality()) / 5;
    lines.push_back({.key = key,
                     .name = BaseBattleObject::GetPropName(key),
                     .value = asPotentials ? C::Format("{0:f2}", {score})
                                           : BaseBattleObject::FormatPropValue(key, item.GetPropValue(Name(key))),
                     .grade = score >= kGoodScore ? kGoodGrade : 0});
  }
  return lines;
}

void LockLines::Show(Object* subject, const std::vector<Line>& lines, bool lockable) {
  if (shown != subject || !lockable) locks.clear();
  shown = subject;
  keys.clear();
  fixed.clear();
  while (list->ItemCount() > std::ssize(lines)) list->Remove(list->ItemCount() - 1);
  for (int i = 0; i < std::ssize(lines); ++i) {
    const Line& line = lines[static_cast<size_t>(i)];
    auto* item = i < list->ItemCount() ? list->Get<UIPropertyLockItem>(i).Get() : list->Add<UIPropertyLockItem>().Get();
    keys.push_back(line.key);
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

void LockLines::OnLock(Ref<UIPropertyLockItem> item) {
  if (!item || item->list != list) return;
  const std::string& key = keys.at(static_cast<size_t>(item->Index()));
  if (fixed.contains(key)) return item->SetLock(true), EmitEvent("fixed");
  if (item->Lock())
    locks.insert(key);
  else
    locks.erase(key);
  EmitEvent("lock");
}
