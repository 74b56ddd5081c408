/*
 * Finds people who have a thing, and runs the paid search for somebody who is elsewhere. SeekRole
 * checks, counts the use and asks for the fee; payment leads to a prompt for a name, which
 * BringNamed turns into one person, by choice if several bear it. BringRole then asks for that
 * person's own share and brings them to the current place. The steps are joined by dialog
 * callbacks, so money and obstacles are checked again when an answer comes.
 */
#include "Game/System/Role/Seeking.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

using namespace GameUtil;

namespace {
// Nobody is sent to a child for anything.
bool IsChild(const Ref<JsonObject>& row) {
  return Role::KindOfRow(row) != RoleKind::Pet && !ConfigRowUtil::IsAdult(row);
}

}  // namespace

Rows GameUtil::FindRolesWithThing(const std::string& thingId, int order) {
  return FindRolesWithThing(Ids{thingId}, order);
}

Rows GameUtil::FindRolesWithThing(const Ids& anyOf, int order) {
  Rows rows = RoleSystem::active->FindRoles([&](const Ref<JsonObject>& row) {
    if (ConfigRowUtil::IsPlaceless(row) || IsChild(row)) return false;
    // Looks only at roles that exist, so a search makes nobody. A made role is judged by what it
    // holds now, any other by the things and talents in its row.
    Role* role = RoleSystem::active->GetRoleCreated(row->Text("id"));
    return std::ranges::any_of(anyOf, [&](auto& id) {
      return role ? role->CountOf(id) > 0
                  : ConfigRowUtil::Lists(row, "thing", id) || ConfigRowUtil::Lists(row, "talent", id);
    });
  });
  // A negative order puts the strongest first, any other the weakest. Equals keep the order in
  // which they were found.
  std::stable_sort(rows.begin(), rows.end(), [order](auto& a, auto& b) {
    return order < 0 ? b->Long("power") < a->Long("power") : a->Long("power") < b->Long("power");
  });
  return rows;
}

// Asking where somebody is

std::string GameUtil::SeekBlockText(const std::string& roleId) {
  GameSmall& game = *CurGame();
  for (auto& role : game.place->GetRoles())
    if (role->id == roleId) return C::Format(4190, {Role::GetRoleName(roleId)});
  Role* role = RoleSystem::active->GetRoleCreated(roleId);
  bool busy = role && (role->Fought() || game.player->FindFightAppoint(roleId, FightAppoint::AnyRound));
  return busy ? C::Format(4191, {role->DisplayName()}) : "";
}

GameUtil::SeekResult GameUtil::SeekRole(Role* payer, const std::string& roleId, bool quiet) {
  constexpr int mostUses = 5;
  if (std::string refusal = SeekBlockText(roleId); !refusal.empty()) {
    if (!quiet) EventLog::Refuse(refusal);
    return SeekResult::RoleFail;
  }
  int uses = ThingSystem::active->GetUseThing(SeekThingId);
  // With 4 uses behind him the payer is let through and the count becomes 5; the next attempt ends
  // here. This refusal is shown even when quiet is set.
  if (uses >= mostUses) {
    EventLog::Refuse(C::Text(4429));
    return SeekResult::UseMax;
  }
  // Counted when the fee is named, before the payer answers. A blocked role has returned earlier
  // and costs no use.
  ThingSystem::active->SetUseThing(SeekThingId, uses + 1);

  int fee = ThingFactory::Create(SeekThingId)->Price();
  auto pay = [=] {
    // Checked here because the answer comes later than the question, and the purse may have
    // changed.
    if (payer->Money() < fee) return TipNotEnough();
    payer->SpendMoney(fee);
    AskSeekName(roleId, "");
  };
  UIDialog::Ask(C::Format(4063, {fee}), {payer, pay});
  return SeekResult::OK;
}

void GameUtil::SeekFirstRole(const Ids& roleIds) {
  // Only the last one may explain a refusal, so the player hears one reason and not one for each.
  // The addresses are compared, so an id that is listed twice still counts as last only at the
  // end. A used-up limit stops the search as well as a success does.
  for (const std::string& id : roleIds)
    if (SeekRole(Player(), id, &id != &roleIds.back()) != SeekResult::RoleFail) return;
}

namespace {
void BringNamed(const std::string& title, const std::string& name) {
  if (name.empty()) return EventLog::Refuse(C::Text(3820));
  std::vector<Ref<Role>> found;
  for (auto& row : RoleSystem::active->AllHumanData())
    if (ConfigRowUtil::GetName(row) == name) found.push_back(RoleSystem::active->GetRole(row->Text("id")));
  // With nobody found the empty id makes BringRole refuse; a single match needs no choice.
  if (found.size() < 2) return BringRole(found.empty() ? "" : found[0]->id, title, found.empty() ? "" : name);
  auto bring = [title, name](Args& chosen) { BringRole(chosen[0].To<Role>()->id, title, name); };
  GameUtil::ChooseRole(found, {nullptr, bring});
}
}  // namespace

void GameUtil::AskSeekName(const std::string& roleId, const std::string& givenTitle) {
  std::string title = givenTitle.empty() ? C::Text(3818) : givenTitle;
  // The id only fills in the field. Who is brought depends on the name that is finally entered.
  std::string name = roleId.empty() ? "" : ConfigRowUtil::GetName(RoleSystem::active->GetRoleData(roleId));
  auto dialog = UIDialogInput::ShowInput(title, C::Text(3819), name, nullptr, 0);
  dialog->inputField->characterLimit = Common::CurrentLanguage() == Language::English ? 30 : 6;
  dialog->MustAnswer();  // it is paid for
  dialog->SetNeutralButton(3818, {nullptr, [title] { BringNamed(title, UIDialogInput::input); }});
}

void GameUtil::BringRole(const std::string& roleId, const std::string& title, const std::string& name) {
  if (roleId.empty()) return EventLog::Refuse(C::Text(3821));
  if (std::string refusal = SeekBlockText(roleId); !refusal.empty()) return EventLog::Refuse(refusal);
  Ref<Role> role = RoleSystem::active->GetRole(roleId);
  if (!role) return EventLog::Refuse(C::Text(3821));
  // Whole division: 95 gives 9, and 9 gives 0, in which case the person comes without a question.
  // The sum is fixed here, so what was asked is what is paid.
  const int cost = role->Money() / 10;
  auto come = [=] {
    // Fetched when the callback runs, since by then the dialog may have been open for a while.
    GameSmall& game = *CurGame();
    if (cost > 0 && game.player->Money() < cost) return TipNotEnough();
    // Comes before the payment, so a place that does not take the person costs nothing.
    if (!game.place->AddRoundRole(roleId)) return EventLog::Refuse(C::Text(3821));
    game.player->SpendMoney(cost);
    EventLog::Good(C::Format(3822, {name, C::Format(22005, {cost})}), title);
  };
  if (cost < 1) return come();
  UIDialog::Ask(C::Format(22001, {role->DisplayName(), cost}), {nullptr, come});
}
