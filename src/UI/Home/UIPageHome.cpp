/*
 * Keeps the home page in step with the life: the player's state, the coming year and the people at
 * hand. OnAwake ties events to small Show and Update methods, so a change redraws its own part,
 * while UpdateData redraws the page as a whole. Two lists of UIHomeRole lines hold the people here
 * and the fights to come, and an open appointment moves somebody from the first to the second.
 * peopleDirty says that the first list is out of date; UpdatePlace rebuilds it and clears the
 * flag.
 */
#include "UI/Home/UIPageHome.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/ScrollView.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Curing.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Aim.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Home/UIDialogUserEdit.h"
#include "UI/Home/UIHomeRole.h"
#include "UI/Place/UIPlaceMgr.h"
#include "UI/Relation/UIDialogAppoint.h"

MEMBERS(UIPageHome, PageBase, listPlaceRoles, listAppointedRoles, goFights, btnAppoint, btnFight, textName, textPower,
        textAppoint, textHealthOf, textHealth, textFp, textMoney, textDesc, textPost, textRelation, textGood, textHere,
        textAim, imageHp, imageSp, imageFp, btnHealth, btnRelation, btnAim, goFp, goWorn, worn, icon, textPlace,
        textPlaceGain, textAction, textActionGain, textYear, badColor, ToggleHealth, ShowNewPeople, OnPlaceRoleSelect,
        OnAppointedRoleSelect, OnBtnAction, OnBtnRelation, OnBtnWorld, OnBtnProperty, OnBtnPost, OnBtnAim, OnBtnAct,
        OnBtnFp, OnBtnHealth, OnBtnAppoint, OnBtnFight, OnBtnYear)

namespace {
using GameUtil::Player;
constexpr int kOpen = FightAppoint::AnyRound;
constexpr int kArrangeAll = 24567, kFightAll = 24568;

std::string Big(int64_t value) { return GameUtil::BigNumText(value); }
void Open(const char* window) { GameUtil::ShowWindow(window); }
// Hides the text's owner as well when there is nothing to say.
void ShowLine(const Weak<TextCtrl>& text, const std::string& line) {
  text->SetTextRaw(line);
  text->Owner()->SetActive(!line.empty());
}

// Gives null for an index without a line, so callers test the result.
Found<Role> RoleAt(const Weak<ListCtrl>& list, int index) {
  auto line = list->Get<UIHomeRole>(index);
  return line ? line->Who() : nullptr;
}
Found<UIHomeRole> AddLine(const Weak<ListCtrl>& list) {
  auto item = list->AddItem();
  return item ? item->Owner()->Get<UIHomeRole>() : nullptr;
}
// Searches by id and gives null for whoever has no line; events concern many people who are not on
// this page.
Found<UIHomeRole> LineOf(const Weak<ListCtrl>& list, const std::string& id) {
  for (int i = 0; i < list->ItemCount(); ++i)
    if (auto role = RoleAt(list, i); role && role->tid == id) return list->Get<UIHomeRole>(i);
  return nullptr;
}

// Looks in the other person's book for the player, so it asks whether they know the player, not
// whether the player knows them.
bool IsKnown(Role& role) {
  auto book = RelationSystem::active->GetRelation(role.tid);
  return book && book->GetFeel(GameUtil::PlayerId, false);
}
}  // namespace

// --- The page's life

void UIPageHome::OnAwake() {
  PageBase::OnAwake();
  handle("common.windows", {this, &UIPageHome::OnNewWindows});
  handle(Event::GameStart, {this, &UIPageHome::OnGameStart});
  handle(Event::NextRound, {this, &UIPageHome::OnNextRound});
  handle(Event::UserEdit, {this, &UIPageHome::UpdateUser});
  handle(Event::UserChange, {this, &UIPageHome::UpdateUser});
  // The name carries the number of the week, so it is written again.
  handle(Event::InheritWeek, {this, &UIPageHome::UpdateUser});
  handle(Event::PlayerClass, {this, &UIPageHome::UpdateDesc});
  handle(Event::PlayerRelation, {this, &UIPageHome::OnRelation});
  handle(Event::PlayerFeel, {this, &UIPageHome::OnFeel});
  handle(Event::MemberType, {this, &UIPageHome::OnMemberType});
  handle(Event::MemberTypeValue, {this, &UIPageHome::OnMemberType});
  handle(Event::RoleSetAppoint, {this, &UIPageHome::OnRoleSetAppoint});
  handle(Event::RoleSetPower, {this, &UIPageHome::OnRoleSetPower});
  handle(Event::RoleRemove, {this, &UIPageHome::OnRoleRemove});
  handle(Event::ThingName, {this, &UIPageHome::OnName});
  handle(Event::Equip, {this, &UIPageHome::OnEquip});
  for (auto* event : {Event::ThingLv, Event::ThingStar}) handle(event, {this, &UIPageHome::OnThingGrown});
  handle(Event::MemberDuty, {this, &UIPageHome::UpdateAction});
  handle(Event::PlaceName, {this, &UIPageHome::OnPlaceName});
  handle(Event::PlaceRemove, {this, &UIPageHome::UpdateDesc});  // perhaps one's own
  handle(Event::PlaceSet, {this, &UIPageHome::OnNewPeople});
  handle(Event::PlaceAddRoundRole, {this, &UIPageHome::OnNewPeople});
  for (auto* event : {Event::TaskAdd, Event::TaskRemove, Event::TaskCount, Event::TaskOver})
    handle(event, {this, &UIPageHome::ShowAim});
  // Player is passed as a function and not called here, so no player has to exist yet when the
  // page awakes.
  handleAbout(Player, Event::RoleSetSp, {this, &UIPageHome::ShowHealth});
  handleAbout(Player, Event::RoleSetHpMax, {this, &UIPageHome::ShowHealth});
  handleAbout(Player, Event::RoleSetHp, {this, &UIPageHome::OnHp});
  handleAbout(Player, Event::RoleSetFp, {this, &UIPageHome::ShowFp});
  handleAbout(Player, Event::RoleSetGood, {this, &UIPageHome::ShowGood});
  handleAbout(Player, Event::RoleSetLv, {this, &UIPageHome::OnLevel});
  handleAbout(Player, Event::RoleSetStar, {this, &UIPageHome::OnLevel});
  handleAbout(Player, Event::RoleSetThing, {this, &UIPageHome::OnThing});
  handleAbout(Player, Event::RoleSetTitle, {this, &UIPageHome::UpdateDesc});
  handleAbout(Player, Event::RoleSetAction, {this, &UIPageHome::UpdateAction});
}

void UIPageHome::OnStartHook() {
  PageBase::OnStartHook();
  UpdateUser();
}

void UIPageHome::OnActivate() {
  PageBase::OnActivate();
  auto game = GameUtil::CurGame();
  // After a life has ended the page keeps what it showed last.
  if (game && !game->Over()) UpdateData();
}

void UIPageHome::UpdateData() {
  if (!Player()) return;
  // Rebuilding the list also resets its scroll position, so coming back to the page leaves it
  // alone unless people have changed. It goes before UpdateAppointed, whose ShowManyButtons counts
  // the lines of this list.
  if (peopleDirty) UpdatePlace();
  UpdateMyState();
  UpdateAppointed();
}

// --- The player

void UIPageHome::UpdateMyState() {
  auto me = Player();
  if (!me) return;
  textPower->SetTextFormat({Big(me->Power())});
  ShowMind();
  ShowGood();
  ShowHealth();
  ShowFp();
  ShowWorn();
  ShowAim();
  textMoney->SetTextFormat({me->Money()});
  icon->SetLevel(me->Lv());
  icon->SetStar(me->Star());
  UpdateDesc();
  UpdateRelation();
  UpdateUser();
  Blink(me->HpPercent() <= 30);
  UpdateAction();
}

// Both bars are measured against HpMax. With HpMax 200, Hp 200 and Sp 150 the player is tired:
// stamina is named, and the Sp bar stands at 0.75. With Hp 120 and Sp 150 it is health that is
// named, and the Hp bar stands at 0.6. When Sp is full the maximum itself is shown and the button
// goes.
void UIPageHome::ShowHealth() {
  constexpr int kHealth = 2073, kStamina = 3456;
  auto me = Player();
  const bool hurt = me->Sp() < me->HpMax();  // then a button takes the room of the numbers
  const bool tired = hurt && me->Hp() == me->HpMax();
  textHealthOf->SetText(tired ? kStamina : kHealth);
  textHealth->SetTextRaw(hurt ? std::to_string(tired ? me->SpPercent() : me->HpPercent()) + "%" : Big(me->HpMax()));
  // At least 1, so that a maximum of 0 gives no division by zero.
  const auto whole = static_cast<float>(std::max(1, me->HpMax()));
  imageHp->SetFillAmount(static_cast<float>(me->Hp()) / whole);
  imageSp->SetFillAmount(static_cast<float>(me->Sp()) / whole);
  btnHealth->SetActive(hurt);
}

// Breath is there once there has been a use for it.
void UIPageHome::ShowFp() {
  auto me = Player();
  // Asked anew each time, since the window can come on offer during a life; OnNewWindows calls
  // this again for that reason.
  goFp->SetActive(App::UI()->IsOffered("UIRoleMakeFp"));
  textFp->SetTextFormat({Big(me->Fp()), Big(me->FpMax())});
  imageFp->SetFillAmount(static_cast<float>(me->Fp()) / static_cast<float>(std::max(1, me->FpMax())));
}

void UIPageHome::ShowMind() { textAppoint->SetTextFormat({Big(Player()->Mind())}); }

// How far one is known, and with which sign. Nobody knows one who has done nothing yet.
void UIPageHome::ShowGood() {
  const int good = Player()->Good();
  textGood->SetTextFormat({good ? StringUtil::SignedText(good) : ""});
  textGood->Owner()->SetActive(good != 0);
}

void UIPageHome::ShowWorn() {
  constexpr int kFirstAge = 18;  // before that one wears what one was given
  auto me = Player();
  // Stays empty below the first age, which hides the whole row further down.
  Role::Things things;
  if (me->Age() >= kFirstAge) {
    things = me->GetActiveThings(ThingType::Equipment);
    // Stable, so things with an equal Param0 keep the order they came in.
    std::ranges::stable_sort(things, {}, [](auto& thing) { return thing->Param0(); });  // what is in the hand first
    // Skills come after the equipment and get the slots that are left: with 4 slots, 3 pieces and
    // 2 skills, the second skill is not shown.
    for (auto& skill : me->GetActiveThings(ThingType::Skill)) things.push_back(skill);
  }
  goWorn->SetActive(!things.empty());
  for (size_t i = 0; i < worn.size(); ++i) {
    worn[i]->Owner()->SetActive(i < things.size());
    if (i < things.size()) worn[i]->SetThing(things[i]);
  }
}

void UIPageHome::ShowAim() {
  const Aim aim = Aim::Next();
  const std::string line = C::Format(21014, {aim.text});
  btnAim->SetActive(!aim.text.empty());
  // An aim that is ready is written in colour.
  textAim->SetTextRaw(aim.ready ? "<color=lime>" + line + "</color>" : line);
}

void UIPageHome::UpdateUser() {
  UpdateName();
  // Someone still nameless gets an icon made with "?" in place of their own portrait.
  if (auto me = Player())
    icon->SetSprite(UIDialogUserEdit::Nameless() ? GameUtil::NamedIcon(me->Icon(), "?") : me->IconSprite());
}

void UIPageHome::UpdateName() {
  auto me = Player();
  // Empty without a player or while they are nameless, but the week may still be added.
  std::string name = me && !UIDialogUserEdit::Nameless() ? me->DisplayName() : "";
  const int week = InheritSystem::active ? InheritSystem::active->Week() : 0;
  // Weeks count from 0: the first life adds nothing, and week 1 is shown as 2.
  if (week > 0) name += C::Format(3581, {week + 1});
  textName->SetTextFormat({name});
}

void UIPageHome::UpdateDesc() {
  auto me = Player();
  if (!me) return;
  ShowLine(textDesc, me->RankTitleName());
  textPost->SetTextRaw(me->ClassId().empty() ? C::Text(21049) : me->ClassPostText());
  // The place line depends on whether the player belongs to the place, which may have changed
  // along with the post.
  UpdateAction();
}

void UIPageHome::UpdateRelation() {
  if (!RelationSystem::active) return;
  const std::string bonds = RelationText::CountsOf(GameUtil::PlayerId);
  // Having bonds is not enough; the button also has to lead to a window that is there by now.
  btnRelation->SetActive(!bonds.empty() && ButtonCtrl::LeadsSomewhere(btnRelation.Get()));
  textRelation->SetTextRaw(bonds);
}

void UIPageHome::Blink(bool on) {
  // The waiting call is itself the record of whether it blinks. If it already does what is asked,
  // nothing happens, so repeated changes of health do not restart the rhythm.
  if (on == CallWaits("ToggleHealth")) return;
  if (on) return CallEvery("ToggleHealth", 0.33, 0.33);
  CancelCalls("ToggleHealth");
  // The last toggle may have left the text in badColor.
  textHealth->t().SetColor({});
}

void UIPageHome::ToggleHealth() { textHealth->t().SetColor(textHealth->t().color() == badColor ? Color() : badColor); }

// --- The next year

void UIPageHome::UpdateAction() {
  // Comes by way of many events, so it does nothing until there are a player, a place system and a
  // place.
  auto me = Player();
  auto game = GameUtil::CurGame();
  if (!me || !PlaceSystem::active || !game->place) return;
  textPlace->SetTextRaw(game->place->DisplayName());
  auto member = game->place->GetMember(GameUtil::PlayerId);
  std::string gain;
  constexpr size_t kGains = 2;  // have room in the line
  // A member reads about their duty, or that none is chosen yet. A guest reads how many people
  // here know them.
  if (member) {
    auto duty = member->task.empty() ? nullptr : PlaceMember::TaskTimeRow(member->task);
    gain = duty ? C::Format(21047, {ConfigRowUtil::GetName(duty), PlaceMember::TaskBonusText(member->task, kGains)})
                : C::Text(21048);
  } else {
    int known = 0;
    // Each known person adds 1; empty entries and strangers add 0.
    for (auto& role : game->place->GetRoles()) known += role && IsKnown(*role);
    gain = known ? C::Format(21045, {known}) : C::Text(21046);
  }
  textPlaceGain->SetTextRaw(gain);
  auto work = PlaceSystem::active->GetAction();
  textAction->SetTextRaw(work->DisplayName());
  textActionGain->SetTextRaw(work->GetResultText());
  textYear->SetTextFormatId(21040, {work->DisplayName()});
}

// --- People

void UIPageHome::AddPlaceRole(Role* role) {
  // Whoever has fought, or already has an open appointment with the player, gets no line here.
  // OnRoleSetAppoint removes lines for the same reason, so the two rules belong together.
  if (role->Fought() || Player()->FindFightAppoint(role->tid, kOpen)) return;
  if (auto line = AddLine(listPlaceRoles)) line->Show(role);
}

void UIPageHome::UpdatePlace() {
  auto game = GameUtil::CurGame();
  // Cleared before the early return, so that a life without a place does not leave the flag set.
  peopleDirty = false;
  listPlaceRoles->Remove(-1);
  if (!game->place) return;
  // A list of its own: clearing out the empty entries and sorting by nearness leave the place's
  // order as it is. The empty ones go first, because the loop below uses each entry without a
  // test.
  std::vector<Ref<Role>> here = game->place->GetRoles();
  std::erase(here, nullptr);
  RelationSystem::active->SortByNearness(here);
  for (auto& role : here) AddPlaceRole(role.Get());
  ShowHowMany();
  if (auto view = listPlaceRoles->Owner()->Get<ScrollView>()) view->SetNormalizedPosition({0, 1});
}

void UIPageHome::ShowHowMany() {
  auto game = GameUtil::CurGame();
  if (!game || !game->place) return;
  const int count = listPlaceRoles->ItemCount();
  textHere->Owner()->SetActive(count > 0);  // the others wait below, to be fought
  textHere->SetTextFormat({game->place->DisplayName(), count});
}

void UIPageHome::UpdateAppointed() {
  listAppointedRoles->Remove(-1);
  for (auto& appoint : Player()->FightsToCome())
    if (auto line = AddLine(listAppointedRoles)) line->ShowFight(*appoint);
  const int fights = listAppointedRoles->ItemCount();
  constexpr float kHead = 58, kLine = 56;
  goFights->SetActive(fights > 0);
  // Grows with the first two fights and then stops: 1 gives 58 + 56 = 114, while 2 and 5 both give
  // 170.
  goFights->SetSize({goFights->Size().x, kHead + kLine * static_cast<float>(std::min(fights, 2))});
  // Comes last, when both lists hold what the buttons are to be judged by.
  ShowManyButtons();
}

// What one can do with a person stands in that person's dialog.
void UIPageHome::OnPlaceRoleSelect(int index, Ref<SceneObject> item) {
  Ref<Role> role = RoleAt(listPlaceRoles, index);
  // The callback holds its own Ref to the person, as the list may be rebuilt before the dialog is
  // answered.
  if (role) UIDialogAppoint::ShowAppoint(role, {this, [this, role] { AppointFight(role); }});
}

void UIPageHome::AppointFight(const Ref<Role>& role) {
  // An empty text means that it was arranged; otherwise it is the reason for the refusal. The
  // lists are not touched here, since OnRoleSetAppoint changes them.
  if (const std::string no = Player()->AppointFight(role.Get(), kOpen); !no.empty())
    EventLog::Refuse(no, role->DisplayName());
  else
    UITip::ShowTip(C::Format(2003, {role->DisplayName()}));
}

void UIPageHome::OnAppointedRoleSelect(int index, Ref<SceneObject> item) {
  Role* opponent = RoleAt(listAppointedRoles, index);
  if (!opponent) return;
  Ref<FightAppoint> appoint = Player()->FindFightAppoint(opponent->tid, kOpen);
  // Asked when the line is pressed: a fight that is due can be started from the dialog, for any
  // other the person's dialog opens without it.
  if (appoint && appoint->IsDue())
    return UIDialogAppoint::ShowAppointed(opponent, {this, [this, appoint] { Fight(appoint); }}), void();
  UIDialogAppoint::ShowInteract(opponent);  // a day that is named comes by itself
}

// Who waits for the end watches the fight.
void UIPageHome::Fight(const Ref<FightAppoint>& appoint) {
  BattleSystem::Enter([&] {
    Player()->FightAppointment(appoint.Get(), {this, &UIPageHome::UpdateAppointed}, 0, 2006, 2008, 2007);
  });
  // The list is brought up to date here as well as by the callback given to the fight.
  UpdateAppointed();
}

// Asks before a fee is taken and then runs the given method of this page. The fee is worked out
// once and passed on, so the sum in the question is the sum that is paid.
void UIPageHome::AskFee(int question, void (UIPageHome::*action)(int fee)) {
  const int fee = Player()->ArrangingFee();
  UIDialog::Ask(C::Format(question, {fee, Player()->SpPercent()}), {this, [this, fee, action] {
                                                                      // Tested on the answer and not before the question,
                                                                      // so it goes by the money there is at that moment.
                                                                      if (Player()->Money() < fee)
                                                                        return UITip::ShowTip(2024);
                                                                      (this->*action)(fee);
                                                                    }});
}

void UIPageHome::AppointAllPlaceRoles(int fee) {
  // People are gathered before anything is arranged: OnRoleSetAppoint removes lines, which would
  // shift the indices during the loop.
  std::vector<Ref<Role>> roles;
  for (int i = 0; i < listPlaceRoles->ItemCount(); ++i)
    if (Role* role = RoleAt(listPlaceRoles, i)) roles.push_back(role);
  auto arranged = [] { return static_cast<int>(Player()->GetFightAppoints(kOpen).size()); };
  const int before = arranged();
  Player()->AppointFights(roles);
  UITip::ShowTip(4179);
  // Paid once, and only if something came of it: going from 2 appointments to 5 costs one fee,
  // staying at 2 costs nothing.
  if (arranged() > before) Player()->SpendMoney(fee);
}

// Paid first: whoever loses may have nothing left.
void UIPageHome::FightAllAppointed(int fee) {
  // Nothing is paid when no fight is due any more by the time the question is answered.
  if (DueFights() == 0) return;
  Player()->SpendMoney(fee);
  Player()->FightDueAppointments();
  UpdateAppointed();
}

std::ptrdiff_t UIPageHome::DueFights() {
  // Counts among the appointments asked for with kOpen; those that are not due yet are left out.
  return std::ranges::count_if(Player()->GetFightAppoints(kOpen), [](auto& appoint) { return appoint->IsDue(); });
}

void UIPageHome::ShowManyButtons() {
  // From three people on, doing it for all at once is offered. The two buttons are judged apart: 3
  // people who may be fought and 2 due fights show the first alone.
  constexpr int kMany = 3;
  int here = 0;
  for (int i = 0; i < listPlaceRoles->ItemCount(); ++i)
    if (Role* role = RoleAt(listPlaceRoles, i)) here += role->MayFight();
  btnAppoint->SetActive(here >= kMany);
  btnFight->SetActive(DueFights() >= kMany);
}

// --- Buttons

void UIPageHome::OnBtnAction() { Open("UIPlaceAction"); }
void UIPageHome::OnBtnRelation() { Open("UIRelation"); }
// While the line says that a duty is still to be chosen, it leads there.
void UIPageHome::OnBtnWorld() {
  auto member = GameUtil::CurGame()->place->GetMember(GameUtil::PlayerId);
  if (member && member->task.empty()) return GameUtil::ShowWindow("UIPlaceRole", GameUtil::PlayerId + ";1"), void();
  Open("UIWorldMap");
}
void UIPageHome::OnBtnProperty() { Open("UIProperty"); }
void UIPageHome::OnBtnPost() {
  const std::string place = Player()->ClassId();
  // The leader of a place for which IsPlaceNew holds goes to manage it. Any other member sees
  // their own post, and whoever belongs nowhere gets the map to look for a place.
  if (PlaceSystem::IsPlaceNew(place) && Player()->IsClassLeader())
    UIPlaceMgr::Visit(place);
  else if (!place.empty())
    GameUtil::ShowWindow("UIPlaceRole", GameUtil::PlayerId);
  else
    Open("UIWorldMap");
}
void UIPageHome::OnBtnAim() {
  // Asks for the aim again, so that the press follows the present one even if the line was written
  // earlier.
  if (const Aim aim = Aim::Next(); !aim.text.empty()) GameUtil::ShowWindow(aim.window, aim.param);
}
// The parameter is a page number of UIGame, where 4 is UIPageSystem.
void UIPageHome::OnBtnAct() { GameUtil::ShowWindow("UIGame", "4"); }
void UIPageHome::OnBtnFp() { GameUtil::OpenFpOrShop(); }
void UIPageHome::OnBtnHealth() { GameUtil::CurePlayer(true); }
void UIPageHome::OnBtnAppoint() { AskFee(kArrangeAll, &UIPageHome::AppointAllPlaceRoles); }
void UIPageHome::OnBtnFight() { AskFee(kFightAll, &UIPageHome::FightAllAppointed); }
void UIPageHome::OnBtnYear() { GameUtil::SpendYear(GameUtil::CurGame()->PlaceId()); }

// --- Events

void UIPageHome::OnNewWindows() {
  // Windows can come on offer before there is a player, whom ShowFp needs.
  if (!Player()) return;
  UpdateRelation();
  ShowFp();
}

void UIPageHome::OnGameStart() {
  // A new life has other people, so the list is rebuilt even if nothing else marked it.
  peopleDirty = true;
  UpdateData();
}

void UIPageHome::OnNextRound() {
  // Called whatever peopleDirty says, and clears it, so that a waiting ShowNewPeople finds nothing
  // left to do. UpdateAppointed follows because its buttons count the new lines.
  UpdatePlace();
  UpdateAppointed();
  ShowMind();
  ShowWorn();
  ShowAim();
  UpdateAction();
}

void UIPageHome::OnRoleSetAppoint(Ref<FightAppoint> appoint, Ref<Role> role) {
  // Other people's appointments are reported too and do not concern this page.
  if (!role || role != Player()) return;
  ShowMind();
  UpdateAction();
  // With 3 lines and 4 fights the list is rebuilt; with equal numbers it stays as it is.
  if (std::ssize(Player()->FightsToCome()) != listAppointedRoles->ItemCount()) UpdateAppointed();
  if (!appoint || appoint->round != kOpen) return;
  // An open appointment takes the person out of the upper list. The count and the buttons follow,
  // as both go by its lines.
  if (auto line = LineOf(listPlaceRoles, appoint->role)) listPlaceRoles->Remove(line->Owner());
  ShowHowMany();
  ShowManyButtons();
}

void UIPageHome::OnRoleSetPower(Ref<Role> role) {
  if (role && role == Player()) {
    textPower->SetTextFormat({Big(role->Power())});
    ShowMind();  // which power is a part of
    return UpdateDesc();
  }
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (auto line = role ? LineOf(list, role->tid) : nullptr) {
      line->ShowPower();
      if (list == listAppointedRoles) ShowMind();  // some of it waits for them
      // The first list with a line for this person ends the search.
      return;
    }
}

void UIPageHome::OnFeel(Ref<RoleFeel> feel) {
  // The book's owner is the one who feels, so it is their line that changes. In OnRelation the
  // player's tie is reported, and the other person is the one it is about.
  ShowTieWith(feel->parent->roleId);
  UpdateAction();  // one may know somebody more here
}
void UIPageHome::OnRelation(Ref<RoleFeel> feel) {
  UpdateRelation();
  // The event may come without a feeling; then the sum of bonds is renewed and no line is touched.
  if (feel) ShowTieWith(feel->role);
}
void UIPageHome::ShowTieWith(const std::string& id) {
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (auto line = LineOf(list, id)) line->ShowTie();
}

void UIPageHome::OnName(Ref<Thing> named) {
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (auto line = named ? LineOf(list, named->tid) : nullptr) line->ShowName();
}

void UIPageHome::OnHp() {
  ShowHealth();
  const int percent = Player()->HpPercent();
  // Blinks from 1 to 30 percent.
  Blink(percent >= 1 && percent <= 30);
}

void UIPageHome::OnLevel() {
  icon->SetLevel(Player()->Lv());
  icon->SetStar(Player()->Star());
  ShowFp();
  ShowAim();
}

void UIPageHome::OnThing(Ref<Role>, Ref<Thing> thing) {
  // Money is a thing like others, so the event comes for all of them and is sorted out by id.
  if (thing && thing->tid == Counter::Money) textMoney->SetTextFormat({Player()->Money()});
}

void UIPageHome::OnEquip(Ref<Thing> thing) {
  // What other people put on is reported as well; things without an owner are passed over.
  if (thing && thing->owner && thing->owner == Player()) ShowWorn();
}

void UIPageHome::OnThingGrown(Ref<Thing> thing) {
  if (thing && thing->owner && thing->owner == Player()) ShowAim();
}

void UIPageHome::OnRoleRemove(const std::string& id) {
  // Somebody who is gone may stand in either list, or in neither.
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (auto line = LineOf(list, id)) list->Remove(line->Owner());
  ShowHowMany();
}

void UIPageHome::OnMemberType(Ref<PlaceMember> member) {
  if (member && member->tid == GameUtil::PlayerId) UpdateDesc();
}

void UIPageHome::OnPlaceName(Ref<Place> place) {
  if (Player() && place) UpdateDesc();
}

// Another place, or somebody who came to this one. A new year shows them by itself.
void UIPageHome::OnNewPeople() {
  peopleDirty = true;
  // Several arrivals in a row share one waiting call, so the list is rebuilt once for all of them.
  if (!CallWaits("ShowNewPeople")) CallLater("ShowNewPeople", 0);
}
void UIPageHome::ShowNewPeople() {
  // If the page is hidden the flag stays set, and OnActivate brings the list up to date when the
  // page is opened again.
  if (peopleDirty && Owner()->Active()) UpdateData();
}
