/*
 * Lists the titles of the chosen tab and lets the player put one on. Refresh alone fills the list
 * and the counter; it runs on opening, on a change of tab and on the player's RoleSetTitle event.
 * Each item works out from the player's role whether its title is owned, worn or within reach, and
 * offers its button accordingly.
 */
#include "UI/Achieve/UITitle.h"

#include "Engine/UI/Image.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"

MEMBERS(UITitle, UIWindow, list, tab, textNum, CmdTab)
MEMBERS(UITitleItem, RewardItem, bg)

namespace {
int IdOf(Title& title) { return Value(title.Id()).ToInt(); }
}  // namespace

void UITitle::OnAwake() {
  UIWindow::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetTitle, {this, &UITitle::Refresh});
}

void UITitle::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // Comes before Refresh, which reads the selected tab. Without a parameter the selection stays as
  // it was.
  if (!windowParam.empty()) tab->SetCurSel(Value(windowParam).ToInt());
  Refresh();
}

void UITitle::CmdTab(int) { Refresh(); }

void UITitle::Refresh() {
  auto me = GameUtil::Player();
  // The event can arrive while the window is closed. Nothing is lost by leaving then, as OnShow
  // refreshes anyway.
  if (!me || !AchieveSystem::active || !Owner()->Active()) return;
  const auto& titles = AchieveSystem::active->GetTitles(tab->CurSel());
  list->UpdateData(titles);
  textNum->SetTextFormat(
      {std::ranges::count_if(titles, [&](auto& title) { return me->HasTitle(IdOf(*title)); }), titles.size()});
}

// --- One of them

void UITitleItem::OnInit() {
  constexpr int kAnswer = 28100, kWorn = 28101;
  auto title = data.To<::Title>();
  Role& me = *GameUtil::Player();
  const bool has = me.HasTitle(IdOf(*title)), worn = me.IsTitleWorn(IdOf(*title)), fits = title->CanHave(&me);
  // The seal bears the first character of the simplified Chinese name, whatever language the name
  // beside it is in.
  const std::string first(CutChars(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, title->Row), 0, 1));
  icon->SetSprite(Make<SealSprite>(first, Color::Named(has ? "seal-ochre" : "seal-black")));
  name->SetTextRaw(title->GetDisplayName());
  name->t().SetColor(GameUtil::GradeColor(title->Quality()));
  desc->SetTextRaw(title->GetCondText());
  desc->t().SetColor(Color::Named(has || fits ? "good" : "bad"));
  HideProgress();
  ShowReward({});
  textGet->SetTextRaw(title->GetEffectText());
  // A title not yet owned can be worn at once if its conditions are met and it is one of those
  // added by themselves; OnSelect then adds it first. Type 0 is never offered.
  const bool mayWear = title->Type() > 0 && !worn && (has || (fits && title->AutoAdd()));
  Offer(mayWear ? kAnswer : 0, worn ? C::Text(kWorn) : "");
  bg->Get<Box>()->SetStyle(worn ? "owned" : "card");
}

void UITitleItem::OnSelect(const std::string& button) {
  auto title = data.To<::Title>();
  if (button != "use") return;
  Ref<Role> me = GameUtil::Player();
  // The lambda holds title and me by reference, so it has to run before this method returns.
  OnOnePage("another title", [&] {
    if (title->AutoAdd()) me->AddTitle(IdOf(*title));
    EventLog::Good(C::Format(4633, {title->Name()}), C::Text(4628));
  });
  me->SetTitle(IdOf(*title));
}
