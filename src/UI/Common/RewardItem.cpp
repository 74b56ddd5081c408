/*
 * Fills the parts that entries about a goal have in common; derived entries call what they need.
 * Progress, reward and button each write to parts of their own, so the calls can come in any
 * order.
 */
#include "UI/Common/RewardItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/ThingGetEntry.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(RewardItem, ListCtrlItem, icon, name, desc, num, btnName, textNum, textGet, textLeft, fill, reward, reward1,
        reward2, way, use)

void RewardItem::ShowProgress(int64_t count, int64_t target) {
  const bool done = count >= target;
  way->SetActive(true);
  // The count stops at the target: 130 of 100 reads as 100 of 100.
  num->SetTextFormat({GameUtil::BigNumText(std::min(count, target)), GameUtil::BigNumText(target)});
  fill->SetFillAmount(
      target > 0 ? static_cast<float>(std::clamp(static_cast<double>(count) / static_cast<double>(target), 0., 1.))
                 : 1);
  fill->SetColor(Color::Named(done ? "good" : "seal-ochre"));
}

void RewardItem::HideProgress() { way->SetActive(false); }

void RewardItem::ShowReward(const Entries& entries) {
  const bool one = entries.size() == 1;
  size_t i = 0;
  // There are seals for three entries; those without one to show are hidden.
  for (IconCtrl* seal : {reward.Get(), reward1.Get(), reward2.Get()}) {
    const auto entry = i < entries.size() ? entries[i++] : nullptr;
    seal->Owner()->SetActive(!!entry);
    if (!entry) continue;
    seal->SetThingId(entry->id);
    seal->SetUp(0);
    seal->SetDownString(one ? "" : GameUtil::BigNumText(entry->Count()));
  }
  // A single reward has its amount beside the seal instead of upon it. With no entries `one` is
  // false, so entries[0] isn't touched.
  textNum->SetTextRaw(one ? GameUtil::BigNumText(entries[0]->Count(), 1, true) : "");
}

void RewardItem::Offer(int textId, const std::string& instead) {
  use->SetActive(textId != 0);
  if (textId) btnName->SetText(textId);
  textLeft->SetTextRaw(textId ? "" : instead);
}
