/*
 * Fills the book of events: a tab for each distinct sub_type of the rows, the entries of the
 * chosen one below, and counts of what has been met. OnAwake gathers the chapters once, and a
 * chapter's place in that vector is also its tab index, which CmdType and ShowChapters turn back
 * into a sub_type. An entry decides by AchieveSystem what it reveals, and after a use it has the
 * window above it count the uses again.
 */
#include "UI/Achieve/UIEventBook.h"

#include <numeric>
#include <set>

#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Event/GameEventSystem.h"

MEMBERS(UIEventBook, UIThingBook, listType, textHead, CmdType)
MEMBERS(UIEventBookItem, RewardItem)

namespace {
// One character for each chapter.
std::string Seal(int chapter) {
  // A chapter below 0 takes the first character of the ordinary text, any other the one at its own
  // number: chapter 2 gives the third character.
  constexpr int kCharacters = 4623, kOrdinary = 3865;
  const std::string all = C::Text(kCharacters);
  return std::string(CutChars(chapter < 0 ? C::Text(kOrdinary) : all, std::max(0, chapter), 1));
}
int Met(const std::vector<Ref<JsonObject>>& rows) {
  return static_cast<int>(std::ranges::count_if(rows, [](auto& row) { return AchieveSystem::HasMet(*row); }));
}
}  // namespace

void UIEventBook::OnAwake() {
  UIThingBook::OnAwake();
  // The set drops duplicates and sorts: sub_types 3, -1, 3 become the chapters -1 and 3, so tab 0
  // stands for -1.
  std::set<int> all;
  for (auto& row : AchieveSystem::BookRows()) all.insert(row->Int("sub_type"));
  chapters.assign(all.begin(), all.end());
  for (size_t i = 0; i < chapters.size(); ++i) listType->Add();
  std::vector<int> tabs(chapters.size());
  std::iota(tabs.begin(), tabs.end(), 0);
  listType->Owner()->Get<TabCtrl>()->SetTabs(tabs, 0);
}

void UIEventBook::OnShow() {
  UIThingBook::OnShow();
  const auto rows = AchieveSystem::BookRows();
  textNum->SetTextFormat({Met(rows), rows.size()});
  ShowUses();
  // Opens at the first chapter in which something was met: counts of 0, 0, 2 give tab 2. With
  // nothing met at all it is tab 0.
  const auto begun = std::ranges::find_if(chapters, [](int one) { return Met(AchieveSystem::BookRows(one)) > 0; });
  const auto first = begun == chapters.end() ? 0 : begun - chapters.begin();
  listType->Owner()->Get<TabCtrl>()->Choose(static_cast<int>(first));
}

void UIEventBook::ShowUses() {
  textOwn->SetTextFormat({AchieveSystem::active->EventUse, AchieveSystem::active->EventUseLimit()});
}

void UIEventBook::CmdType(int index) {
  if (index < 0 || index >= std::ssize(chapters)) return;
  const auto rows = AchieveSystem::BookRows(chapters[static_cast<size_t>(index)]);
  list->UpdateData(rows);
  textHead->SetTextFormat({Met(rows), rows.size()});
  ShowChapters(index);
}

// Those of which one has met nothing are pale.
void UIEventBook::ShowChapters(int chosen) {
  // Tab i belongs to chapters[i], since OnAwake adds one for each chapter. The chosen one keeps
  // its full colour even with nothing met.
  const auto tabs = listType->Owner()->Get<TabCtrl>()->toggles;
  for (int i = 0; i < std::ssize(tabs); ++i) {
    const int one = chapters[static_cast<size_t>(i)];
    const std::string seal = Seal(one);
    const bool known = i == chosen || Met(AchieveSystem::BookRows(one)) > 0;
    tabs[static_cast<size_t>(i)]->Owner()->Find("Label")->Get<TextCtrl>()->SetTextRaw(
        known ? seal : "<color=line>" + seal + "</color>");
  }
}

// --- An entry. What one has not met yet tells nothing.

void UIEventBookItem::OnInit() {
  constexpr int kNotYet = 28110, kAgain = 28111;
  auto row = JsonData();
  const bool met = AchieveSystem::HasMet(*row);
  icon->SetSprite(Make<SealSprite>(Seal(row->Int("sub_type")), Color::Named(met ? "seal-ochre" : "seal-black")));
  icon->SetColor({1, 1, 1, met ? 1 : 0.4f});
  name->SetTextRaw(met ? ConfigRowUtil::GetName(row) : C::Text(kNotYet));
  desc->SetTextRaw(met ? ConfigRowUtil::GetDesc(row) : "");
  HideProgress();
  ShowReward({});
  // The event may be missing. Its limit is then 0, as for one without a limit, and the line with
  // the count is hidden.
  auto event = C::FindRow("event", row->Text("trigger_event"));
  const int limit = event ? event->Int("limit") : 0;
  textGet->Owner()->SetActive(met && limit > 0);
  textGet->SetTextFormat({GameEventSystem::active->GetEventTimes(row->Text("trigger_event")), limit});
  Offer(met && AchieveSystem::active->CanAskAgain(*row) ? kAgain : 0);
}

void UIEventBookItem::OnSelect(const std::string& button) {
  if (button != "use") return;
  AchieveSystem::active->AskAgain(*JsonData());
  UITip::ShowTip(28112);
  // The use changes the count and perhaps the offer of other entries too, so all are filled again,
  // not just this one.
  list->UpdateAll();
  if (auto book = Owner()->GetAbove<UIEventBook>()) book->ShowUses();
}
