/*
 * Shows the result held in BattleEnd::shown and, once hidden, hands control on through that
 * result's closed callback. BattleEnd::shown must therefore be set before the window opens;
 * otherwise OnShow leaves the page unfilled. OnShow passes the one result to separate steps for
 * words, gains, health and the two sides, then chooses which buttons fit the outcome.
 */
#include "UI/Battle/UIBattleEnd.h"

#include "Engine/Scene/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Curing.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleEnd.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/Market.h"
#include "UI/Battle/UIBattleItem.h"
#include "UI/Thing/UIThingItemSimple.h"

MEMBERS(UIBattleEnd, UIWindow, textTitle, textStory, textHealth, textLeft, textGains, textCost, stamp, hp, sp, list,
        own, others, gains, BtnGo, BtnMend, BtnSkills, OnBtnMend, OnBtnSkills)

namespace {
constexpr const char* kRanXiaoshi = "100026";  // fights with pebbles
constexpr int kSkillsPage = 1;
}  // namespace

void UIBattleEnd::OnShow() {
  UIWindow::OnShow();
  Ref<BattleEnd> end = BattleEnd::shown;
  if (!end) return;
  ShowWords(*end);
  ShowGains(*end);
  ShowHealth(*end);
  // After a draw both flags are false, so neither side is drawn as fallen, and mending is still
  // offered if the player is below 100 percent.
  const bool won = end->outcome == BattleEnd::Outcome::Won, lost = end->outcome == BattleEnd::Outcome::Lost;
  ShowSide(*own, *end->player, lost, end->battle->type == BattleType::Single);
  ShowSide(*others, *end->opponent, won);
  BtnMend->SetActive(!won && end->player->HpPercent() < 100);
  // In the wood there is no way home but the path, and a pedlar doesn't wait.
  BtnSkills->SetActive(!won && !MapSystem::active->MapShowing() && !Market::IsOpen());
}

// However it was closed.
void UIBattleEnd::OnHide() {
  UIWindow::OnHide();
  // The result is taken out of BattleEnd::shown before closed runs. A second hide then finds
  // nothing to call, and a new result set inside the callback isn't wiped afterwards.
  if (auto end = std::exchange(BattleEnd::shown, nullptr); end && end->closed) end->closed();
}

void UIBattleEnd::ShowWords(const BattleEnd& end) {
  struct Words {
    const char *character, *color;
    int title;
    const char* stories;  // a row of "talk"
  };
  static const Words words[] = {
      {"胜", "seal-red", 24508, "won"}, {"败", "seal-black", 3363, "lost"}, {"平", "seal-ochre", 3364, "drew"}};
  // The outcome is used as an index, so the rows must stand in the order of BattleEnd::Outcome.
  const Words& now = words[static_cast<size_t>(end.outcome)];
  // A class is named by its place if it has one; any other opponent goes by its own name.
  auto place = end.opponent->IsClass() ? end.opponent->ClassPlace() : nullptr;  // that was at war
  const std::string name = place ? place->DisplayName() : end.opponent->DisplayName();
  textTitle->SetTextFormatId(now.title, {name});
  constexpr int kHisPebbles = 24502;
  const bool pebbles = end.outcome == BattleEnd::Outcome::Won && end.opponent->tid == kRanXiaoshi;
  std::string story = end.story;
  // A story that came with the result is shown as it is. Only an empty one is replaced, by a line
  // that has the opponent's name put in.
  if (story.empty()) {
    const std::string said = pebbles ? std::to_string(kHisPebbles) : RelationSystem::active->Shared(now.stories);
    story = C::FormatCell(said, {name});
  }
  textStory->SetTextRaw(story);
  stamp->SetSprite(Make<SealSprite>(now.character, Color::Named(now.color)));
}

// What was won, or the money that is gone, line by line.
void UIBattleEnd::ShowGains(const BattleEnd& end) {
  // The list is emptied first because its count sets the delays, the visibility and the sound
  // below.
  list->Remove(-1);
  auto add = [&](const std::string& tid, const std::string& number, const char* color) {
    auto item = list->Add<UIThingItemSimple>();
    item->Show(tid, number, color);
    auto group = item->Owner()->GetOrAdd<CanvasGroup>();
    group->SetAlpha(0);
    // The new row is already counted, so the first waits 0.08 seconds, the third 0.24, and they
    // appear one after the other.
    Tween(group).Wait(0.08 * list->ItemCount()).Fade(1, 0.15);
  };
  for (auto& [tid, count] : end.battle->loot)
    add(tid, (tid == Counter::Money ? "+" : "× ") + std::to_string(count), "good");
  const int64_t paid = end.battle->paid;
  if (paid > 0) add(Counter::Money, "-" + std::to_string(paid), "bad");
  gains->SetActive(list->ItemCount() > 0);
  const bool won = end.outcome == BattleEnd::Outcome::Won;
  textGains->SetText(won ? 24506 : 24507);
  textCost->Owner()->SetActive(won || paid == 0);  // one heading for both
  if (auto sounds = App::Sound(); sounds && list->ItemCount() > 0) sounds->PlayEffect(5);
}

void UIBattleEnd::ShowHealth(const BattleEnd& end) {
  Role& player = *end.player;
  const int64_t change = end.battle->playerHp;
  // A negative number brings its own sign; only a gain needs one added: 12 becomes "+12", -12
  // stays "-12".
  textHealth->SetTextRaw((change > 0 ? "+" : "") + std::to_string(change));
  textHealth->t().SetColor(Color::Named(change < 0 ? "bad" : "quiet"));
  textLeft->SetTextFormat({GameUtil::BigNumText(player.Hp()), GameUtil::BigNumText(player.HpMax())});
  // Both bars are measured against the same maximum, held at 1 or more so that the division works.
  // With 60 and 80 of 100 they fill to 0.6 and 0.8.
  const auto whole = static_cast<float>(std::max(1, player.HpMax()));
  hp->SetFillAmount(static_cast<float>(player.Hp()) / whole);
  sp->SetFillAmount(static_cast<float>(player.Sp()) / whole);
}

void UIBattleEnd::ShowSide(ListCtrl& side, Role& leader, bool fallen, bool alone) {
  side.Remove(-1);
  auto add = [&](Role& role) {
    SceneObject* seal = side.Add();
    auto picture = seal->Find("icon")->Get<Image>();
    picture->SetSprite(fallen ? UIBattleItem::FallenSeal(role) : role.IconSprite());
    // The count includes the seal just added, so fallen seals tilt by 8, -7, 8 and so on, while
    // the others stand upright.
    picture->Owner()->SetRotation(!fallen ? 0.f : side.ItemCount() % 2 ? 8.f : -7.f);
  };
  add(leader);
  if (alone) return;
  constexpr int kSeen = 6;
  // The leader has taken one of the six seats, so at most five more follow. An id without a role
  // uses up no seat.
  for (auto& id : leader.Team())
    if (auto role = RoleSystem::active->GetRole(id); role && side.ItemCount() < kSeen) add(*role);
}

void UIBattleEnd::OnBtnMend() {
  Hide();
  GameUtil::CurePlayer(true);
}

void UIBattleEnd::OnBtnSkills() {
  GameUtil::ShowWindow("UIGame", std::to_string(kSkillsPage));
  GameUtil::CloseWindows();  // this one as well, and what comes next lies before the page
}
