/*
 * Opens windows by name and leads the player through the end of a year. The short openers all pass
 * through ShowWindow, which answers a window that doesn't exist with a tip and null. SpendYear
 * gathers the reasons for a question, asks at most once, and then closes the open windows before
 * the next round begins.
 */
#include "Game/Common/GameWindows.h"

#include <ranges>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Device.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Shop/Market.h"

namespace {
bool HasFpSkill() { return GameUtil::Player()->GetSkill(SkillKind::Fp); }
}  // namespace

namespace GameUtil {
namespace {
// What next year may cost: one's life, or one's place. "" when there is nothing to fear.
std::string YearWarning() {
  // Only the first warning found is shown: poison, then death, and war only if neither of them
  // speaks.
  std::string warning = Player()->PoisonWarning();
  if (warning.empty()) warning = FightSystem::active->DeathWarning();
  return warning.empty() ? RelationSystem::active->WarWarning() : warning;
}
}  // namespace

void OpenLink(const std::string& link) {
  if (link.find("://") != link.npos) {
    Device::OpenAddress(link);
    return;
  }
  // "ui/UIShop/0" opens UIShop with the parameter "0"; further pieces are ignored. Web addresses
  // contain slashes as well, so they had to be sorted out before.
  auto pieces = Split(link, "/");
  bool isWindow = pieces[0] == "ui" && pieces.size() > 1 && App::UI()->HasWindow(pieces[1]);
  if (!isWindow) return Log::Info("OpenLink not support for: {0}", {pieces[0] == "ui" ? link : pieces[0]});
  ShowWindow(pieces[1], pieces.size() > 2 ? pieces[2] : "");
}

Found<UIWindow> ShowWindow(const std::string& name, const std::string& parameter) {
  if (App::UI()->HasWindow(name)) return App::UI()->Show(name, parameter);
  Log::Info("not there yet: the window {0}", {name});
  UITip::ShowTip(20540);
  return nullptr;
}

void CloseWindows() {
  // Collected first and hidden afterwards, since hiding can change the list being walked. The weak
  // handles allow for a window that vanishes along with another.
  std::vector<Weak<UIWindow>> open;
  for (UIWindow* window : App::UI()->ShowingWindows())
    if (window->ShowLevel() == static_cast<int>(WindowLevel::Default) && window->Name != "UIGame" &&
        window->Name != "UIMap")
      open.push_back(window);
  for (auto& window : std::views::reverse(open))
    if (window) window->Hide();
}

void OpenPay() { ShowWindow("UIPay", "0"); }
void OpenShop() { ShowWindow("UIShop", "0"); }
void OpenBuyDialog(const std::string& thingId) { ShowWindow("UIDialogBuy", thingId); }
void ShowRoleAction(int index) { ShowWindow("UIRoleAction", std::to_string(index)); }

void OpenMakeFp() {
  if (HasFpSkill())
    ShowWindow("UIRoleMakeFp");
  else
    UITip::ShowTip(3445);
}

void OpenFpOrShop() {
  if (HasFpSkill())
    ShowWindow("UIRoleMakeFp");
  else
    OpenShop();
}

void ShowHelp(int lesson) { ShowWindow("UIHelp", std::to_string(lesson)); }

void ConfirmStayRound(const std::string& why) {
  UIDialog::Ask({.text = C::Format(3545, {why}), .title = C::Text(3531)},
                {CurGame(), [] { SpendYear(CurGame()->PlaceId()); }});
}

void SpendYear(const std::string& placeId) {
  GameSmall* game = CurGame();
  // AskWhoYouAre comes last, so it is only called when a year could otherwise begin.
  if (!game || game->Over() || EventLog::Busy() || AskWhoYouAre()) return;
  auto live = [game, placeId] {
    CloseWindows();
    game->NextRound(placeId);
  };
  // Both reasons go into one dialog, so a single yes covers leaving the market and the danger.
  // Without any the year starts at once.
  std::vector<std::string> questions;
  if (Market::IsOpen()) questions.push_back(C::Text(Market::kLeave));
  if (const std::string warning = YearWarning(); !warning.empty()) questions.push_back(C::Format(4496, {warning}));
  if (questions.empty()) return live();
  UIDialog::Ask({.text = Join("\n", questions), .forGood = true}, {game, live});
}

void AskRoleStar() {
  UIDialog::Ask({.text = C::Text(3920), .yes = C::Text(3604)}, {nullptr, [] { ShowWindow("UIRoleStar"); }});
}
}  // namespace GameUtil
