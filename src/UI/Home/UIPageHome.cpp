#include "UI/Home/UIPageHome.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Small/GameSmall.h"
#include "UI/Common/IconCtrl.h"
#include "UI/System/Relation/UIDialogAppoint.h"

MEMBERS(UIPageHome, PageBase, listPlace, listPlaceRoles, listAppointedRoles, goFights, btnAppoint, btnFight, textPlace,
        textName, textPower, textAppoint, textAge, textHealth, textFp, textMoney, textHi, textDesc, textRelation,
        textGood, imageHp, imageSp, imageFp, imageAge, imageExp, icon, imageAction, textAction, badColor, selectedColor,
        ToggleHealth, OnPlaceSelect, OnPlaceRoleSelect, OnAppointedRoleSelect, OnBtnAction, OnBtnRelation, OnBtnWorld,
        OnBtnProperty, OnBtnTask, OnBtnAct, OnBtnFp, OnBtnHealth, OnBtnAppoint, OnBtnFight, OnBtnYear)

namespace {
using GameUtil::Player;
constexpr int kOpen = FightAppoint::AnyRound;
std::string Big(int64_t value, int decimals = 1) { return GameUtil::BigNumText(value, decimals); }
void Open(const char* window) { GameUtil::ShowWindow(window); }

Found<Role> RoleOf(SceneObject* item) {
  auto line = item ? item->Get<ListCtrlItem>() : nullptr;
  return line ? dynamic_cast<Role*>(line->data.ToObject()) : nullptr;
}
int IndexOf(const Weak<ListCtrl>& list, const std::function<bool(Role*)>& is) {
  for (int i = 0; list && i < list->ItemCount(); ++i)
    if (Role* role = RoleOf(list->Get(i)))
      if (is(role)) return i;
  return -1;
}
}  // namespace

// --- The page's life

void UIPageHome::OnAwake() {
  PageBase::OnAwake();
  handle(Event::GameStart, {this, &UIPageHome::OnGameStart});
  handle(Event::NextRound, {this, &UIPageHome::OnNextRound});
  handle(Event::UserEdit, {this, &UIPageHome::UpdateUser});
  handle(Event::UserChange, {this, &UIPageHome::UpdateUser});
  handle(Event::InheritWeek, {this, &UIPageHome::UpdateUser});
  handle(Event::PlayerClass, {this, &UIPageHome::UpdateDesc});
  handle(Event::PlayerRelation, {this, &UIPageHome::UpdateRelation});
  handle(Event::MemberType, {this, &UIPageHome::OnMemberType});
  handle(Event::MemberTypeValue, {this, &UIPageHome::OnMemberType});
  handle(Event::RoleSetAppoint, {this, &UIPageHome::OnRoleSetAppoint});
  handle(Event::RoleSetPower, {this, &UIPageHome::OnRoleSetPower});
  handle(Event::RoleRemove, {this, &UIPageHome::OnRoleRemove});
  handle(Event::PlaceRemove, {this, &UIPageHome::OnPlaceRemove});
  handle(Event::PlaceAdd, {this, &UIPageHome::OnPlaceAdd});
  handle(Event::PlaceName, {this, &UIPageHome::OnPlaceName});
  handle(Event::PlaceAddRoundRole, {this, &UIPageHome::OnPlaceAddRoundRole});
  handleAbout(Player, Event::RoleSetAge, {this, &UIPageHome::ShowAge});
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
  if (game && !game->Over()) UpdateData();
}

void UIPageHome::UpdateData() {
  if (!Player()) return;
  if (std::exchange(placeListDirty, false)) UpdatePlace();
  UpdateMyState();
  UpdateAppointed();
}

// --- The player

void UIPageHome::UpdateMyState() {
  auto me = Player();
  if (!me) return;
  textPower->SetTextFormat({Big(me->Power(), 3)});
  ShowMind();
  ShowGood();
  ShowAge();
  ShowHealth();
  ShowFp();
  textMoney->SetTextFormat({me->Money()});
  icon->SetLevel(me->Lv());
  icon->SetStar(me->Star());
  ShowExp();
  UpdateDesc();
  UpdateRelation();
  UpdateUser();
  Blink(me->HpPercent() <= 30);
  UpdateAction();
}

void UIPageHome::ShowHealth() {
  auto me = Player();
  textHealth->SetTextFormat({Big(me->Sp()), Big(me->Hp()), Big(me->HpMax())});
  SetBars(me->Sp(), me->Hp(), me->HpMax());
}

void UIPageHome::ShowFp() {
  auto me = Player();
  textFp->SetTextFormat({Big(me->Fp()), Big(me->FpMax())});
  if (imageFp)
    imageFp->SetFillAmount(me->FpMax() > 0 ? static_cast<float>(me->Fp()) / static_cast<float>(me->FpMax()) : 0);
}

void UIPageHome::ShowAge() {
  auto me = Player();
  textAge->SetTextFormat({me->Age(), me->Life()});
  if (imageAge) imageAge->SetFillAmount(static_cast<float>(me->Age()) / static_cast<float>(std::max(1, me->Life())));
}

void UIPageHome::ShowExp() {
  auto me = Player();
  if (imageExp)
    imageExp->SetFillAmount(static_cast<float>(me->Exp()) / static_cast<float>(std::max(1, me->NextLvExp())));
}

void UIPageHome::ShowMind() { textAppoint->SetTextFormat({Big(Player()->Mind())}); }

// How far one is known, and as what.
void UIPageHome::ShowGood() {
  const int good = Player()->Good();
  textGood->SetTextFormat({Player()->Fame(), good == 0 ? "" : " · " + C::Text(good > 0 ? 3658 : 3659)});
}

void UIPageHome::SetBars(int64_t sp, int64_t hp, int64_t hpmax) {
  auto part = [&](int64_t n) { return hpmax != 0 ? static_cast<float>(n) / static_cast<float>(hpmax) : 0.f; };
  if (imageSp) imageSp->SetFillAmount(hp != 0 ? part(sp) : 0);
  imageHp->SetFillAmount(part(hp));
}

void UIPageHome::UpdateUser() {
  UpdateName();
  if (auto me = Player()) icon->SetSprite(me->IconSprite());
}

void UIPageHome::UpdateName() {
  auto me = Player();
  std::string name = me ? me->DisplayName() : "";
  const int week = InheritSystem::active ? InheritSystem::active->Week() : 0;
  if (week > 0) name += C::Format(3581, {week + 1});
  textName->SetTextFormat({name});
}

void UIPageHome::UpdateDesc() {
  auto me = Player();
  if (!me) return;
  if (const std::string sect = me->ClassId().empty() ? me->ClassName() : me->ClassPostText(); sect.empty())
    textDesc->SetTextRaw(me->RankTitleName());
  else
    textDesc->SetTextFormat({sect, me->RankTitleName()});
}

void UIPageHome::UpdateRelation() {
  if (!textRelation || !RelationSystem::active) return;
  auto book = RelationSystem::active->GetRelation(GameUtil::PlayerId);
  std::vector<std::string> bonds;
  for (int kind : {RoleFeel::Relative, RoleFeel::Lover, RoleFeel::Master, RoleFeel::Friend, RoleFeel::Hatred})
    if (const size_t count = book ? book->GetRoleIds(kind).size() : 0)
      bonds.push_back(RelationText::GetText(kind) + " " + std::to_string(count));
  textRelation->Owner()->SetActive(!bonds.empty());
  std::string line = C::List(bonds);
  if (!line.empty()) line[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(line[0])));
  textRelation->SetTextRaw(line);
}

void UIPageHome::UpdateAction() {
  auto me = Player();
  if (!imageAction || !me || !PlaceSystem::active) return;
  auto action = PlaceSystem::active->GetAction();  // what this place lets the player do
  imageAction->SetSprite(action ? action->IconSprite() : nullptr);
  if (textAction) textAction->SetTextRaw(action ? action->DisplayName() : "");
}

void UIPageHome::Blink(bool on) {
  if (on == CallWaits("ToggleHealth")) return;
  if (on) return CallEvery("ToggleHealth", 0.33, 0.33);
  CancelCalls("ToggleHealth");
  textHealth->Owner()->SetActive(true);
}

void UIPageHome::ToggleHealth() { textHealth->Owner()->SetActive(!textHealth->Owner()->ActiveSelf()); }

// --- Places

void UIPageHome::UpdatePlaceList() {
  selectedPlaceIndex = -1;
  if (!listPlace) return;
  listPlace->Remove(-1);
  for (const std::string& id : Ids(PlaceSystem::active->PlaceIds())) AddPlaceItem(id);
}

void UIPageHome::AddPlaceItem(const std::string& id) {
  if (!listPlace) return;
  auto item = listPlace->AddItem();
  if (!item) return;
  item->data = id;
  if (SceneObject* name = item->Owner()->Child("btn/name")) name->Get<TextCtrl>()->SetTextRaw(Place::GetPlaceName(id));
}

int UIPageHome::FindPlaceItem(const std::string& id) {
  for (int i = 0; listPlace && i < listPlace->ItemCount(); ++i)
    if (auto item = listPlace->GetItem(i); item && item->data.ToStr() == id) return i;
  return -1;
}

void UIPageHome::SelectPlace(int index) {
  auto paint = [&](int at, Color color) {
    SceneObject* item = listPlace && at >= 0 ? listPlace->Get(at).Get() : nullptr;
    SceneObject* btn = item ? item->Child("btn").Get() : nullptr;
    if (auto graphic = btn ? btn->Get<Graphic>() : nullptr) graphic->SetColor(color);
  };
  paint(selectedPlaceIndex, {});
  selectedPlaceIndex = index;
  paint(index, selectedColor);
}

void UIPageHome::OnPlaceSelect(int index, Ref<SceneObject> item) {
  GameUtil::ShowWindow("UIPlace", PlaceSystem::active->PlaceIds().at(static_cast<size_t>(index)));
}

// --- People

void UIPageHome::ShowRole(SceneObject* item, Role* role, bool fresh) {
  auto name = item->Find("name")->Get<TextCtrl>();
  name->SetTextRaw(ConfigRowUtil::GetName(role->ConfigRow()));
  name->t().SetColor(fresh ? Color::Named("yellow") : role->Good() < 0 ? badColor : Color());
  if (SceneObject* seal = item->Find("icon"))
    if (auto picture = seal->Get<IconCtrl>()) picture->SetSprite(role->IconSprite());
  UpdateRolePower(item, role);
}

void UIPageHome::UpdateRolePower(SceneObject* item, Role* role) {
  SceneObject* power = item->Find("power");
  if (!power) return;
  auto text = power->Get<TextCtrl>();
  const int form = role->AtkPercent();
  text->SetTextRaw(C::Format(4440, {Big(role->Power()), StringUtil::SignedText(form)}));
  text->t().SetColor(Color::Named(form < 1 ? "green" : "red"));
}

void UIPageHome::AddPlaceRole(Role* role) {
  if (role->Fought() || Player()->FindFightAppoint(role->tid, kOpen)) return;
  auto item = listPlaceRoles->AddItem();
  if (!item) return;
  item->data = role;
  ShowRole(item->Owner(), role, false);
}

void UIPageHome::UpdatePlace() {
  auto game = GameUtil::CurGame();
  listPlaceRoles->Remove(-1);
  if (game->place) {
    for (auto& role : std::vector<Ref<Role>>(game->place->GetRoles()))
      if (role) AddPlaceRole(role.Get());
    textPlace->SetTextFormat({game->place->DisplayName()});
  }
  const Ids& ids = PlaceSystem::active->PlaceIds();
  auto at = std::find(ids.begin(), ids.end(), game->PlaceId());
  SelectPlace(at == ids.end() ? -1 : static_cast<int>(at - ids.begin()));
}

void UIPageHome::UpdateAppointed() {
  listAppointedRoles->Remove(-1);
  const auto appoints = Player()->GetFightAppoints(kOpen);
  for (auto& appoint : appoints) AddAppointedItem(appoint.Get());
  goFights->SetActive(!appoints.empty());
  ShowManyButtons();
}

void UIPageHome::AddAppointedItem(FightAppoint* appoint) {
  auto role = appoint->Opponent();
  auto item = role ? listAppointedRoles->AddItem() : nullptr;
  if (!item) return;
  item->data = role.Get();
  ShowRole(item->Owner(), role.Get(), appoint->appointRound == GameUtil::CurGame()->round);
  item->Owner()->Find("when")->Get<TextCtrl>()->SetTextRaw(C::Text(appoint->IsDue() ? 24001 : 24002));
  goFights->SetActive(true);
}

// What one can do with a person stands in that person's dialog.
void UIPageHome::OnPlaceRoleSelect(int index, Ref<SceneObject> item) {
  Ref<Role> role = RoleOf(listPlaceRoles->Get(index));
  if (role) UIDialogAppoint::ShowAppoint(role, {this, [this, role] { AppointFight(role); }});
}

void UIPageHome::AppointFight(const Ref<Role>& role) {
  if (const std::string no = Player()->AppointFight(role.Get(), kOpen); !no.empty())
    UIDialog::ShowDialog1(C::Format(2005, {role->DisplayName(), no}), C::Text(2004));
  else
    EventLog::Log(C::Format(2003, {role->DisplayName()}), C::Text(2004));
}

void UIPageHome::OnAppointedRoleSelect(int index, Ref<SceneObject> item) {
  auto appoints = Player()->GetFightAppoints(kOpen);
  if (index < 0 || index >= static_cast<int>(appoints.size())) return;
  Ref<FightAppoint> appoint = appoints[static_cast<size_t>(index)];
  UIDialogAppoint::ShowAppointed(appoint->Opponent(), {this, [this, appoint] { Fight(appoint); }});
}

// Who waits for the end watches the fight.
void UIPageHome::Fight(const Ref<FightAppoint>& appoint) {
  if (!appoint->IsDue()) {
    UIDialog::ShowDialog1(2063);
    return;
  }
  GameUtil::CurGame()->SaveCurrent();  // who leaves in the middle of it is back here
  Player()->FightAppointment(appoint.Get(), {this, &UIPageHome::UpdateAppointed}, 0, 2006, 2008, 2007);
  UpdateAppointed();
}

void UIPageHome::PayFee(int (UIPageHome::*action)()) {
  const int cost = Player()->ArrangingFee();
  UIDialog::Ask(C::Format(4178, {cost}), {this, [this, cost, action] {
                                            if (Player()->Money() < cost) return UITip::ShowTip(2024);
                                            if ((this->*action)() > 0) Player()->SpendMoney(cost);
                                          }});
}

int UIPageHome::AppointAllPlaceRoles() {
  std::vector<Ref<Role>> roles;
  for (int i = 0; i < listPlaceRoles->ItemCount(); ++i)
    if (Role* role = RoleOf(listPlaceRoles->Get(i))) roles.push_back(role);
  auto arranged = [] { return static_cast<int>(Player()->GetFightAppoints(kOpen).size()); };
  const int before = arranged();
  Player()->AppointFights(roles);
  UITip::ShowTip(4179);
  return arranged() - before;
}

int UIPageHome::FightAllAppointed() {
  auto fought = [] { return GameUtil::CurGame()->GetStat("win") + GameUtil::CurGame()->GetStat("lose"); };
  const int before = fought();
  Player()->FightDueAppointments();
  UpdateAppointed();
  return fought() - before;
}

void UIPageHome::ShowManyButtons() {
  constexpr int kMany = 3;
  const auto appoints = Player()->GetFightAppoints(kOpen);
  const auto due = std::count_if(appoints.begin(), appoints.end(), [](auto& a) { return a->IsDue(); });
  int here = 0;
  for (int i = 0; i < listPlaceRoles->ItemCount(); ++i)
    if (Role* role = RoleOf(listPlaceRoles->Get(i))) here += role->MayFight();
  btnAppoint->SetActive(here >= kMany);
  btnFight->SetActive(due >= kMany);
}

// --- Buttons

void UIPageHome::OnBtnAction() { Open("UIPlaceAction"); }
void UIPageHome::OnBtnRelation() { Open("UIRelation"); }
void UIPageHome::OnBtnWorld() { Open("UIWorldMap"); }
void UIPageHome::OnBtnProperty() { Open("UIProperty"); }
void UIPageHome::OnBtnTask() { Open("UITask"); }
void UIPageHome::OnBtnAct() { GameUtil::ShowWindow("UIGame", "4"); }
void UIPageHome::OnBtnFp() { GameUtil::OpenFpOrShop(); }
void UIPageHome::OnBtnHealth() { GameUtil::CurePlayer(true); }
void UIPageHome::OnBtnAppoint() { PayFee(&UIPageHome::AppointAllPlaceRoles); }
void UIPageHome::OnBtnFight() { PayFee(&UIPageHome::FightAllAppointed); }
void UIPageHome::OnBtnYear() {
  auto game = GameUtil::CurGame();
  if (game && !game->Over() && !EventLog::Busy()) game->NextRound(game->PlaceId());
}

// --- Events

void UIPageHome::OnGameStart() {
  placeListDirty = true;
  UpdatePlaceList();
  UpdateData();
  if (textHi) textHi->SetTextFormat({GameBase::GetScore("0")});
}

void UIPageHome::OnNextRound() {
  UpdatePlace();
  UpdateAppointed();
  for (const auto& list : {listAppointedRoles, listPlaceRoles})
    for (int i = 0; i < list->ItemCount(); ++i)
      if (Role* role = RoleOf(list->Get(i))) {
        role->RerollPropDeviation();  // how well each of them is this year
        UpdateRolePower(list->Get(i), role);
      }
  ShowMind();
  UpdateAction();
}

void UIPageHome::OnRoleSetAppoint(Ref<FightAppoint> appoint, Ref<Role> role) {
  if (!role || role != Player()) return;
  ShowMind();
  if (!appoint || appoint->round != kOpen) return;
  AddAppointedItem(appoint.Get());
  if (int at = IndexOf(listPlaceRoles, [&](Role* one) { return one->tid == appoint->role; }); at >= 0)
    listPlaceRoles->Remove(at);
  ShowManyButtons();
}

void UIPageHome::OnRoleSetPower(Ref<Role> role) {
  if (role && role == Player()) {
    textPower->SetTextFormat({Big(role->Power(), 3)});
    return UpdateDesc();
  }
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (int at = IndexOf(list, [&](Role* one) { return role == one; }); at >= 0)
      return UpdateRolePower(list->Get(at), role.Get());
}

void UIPageHome::OnHp() {
  ShowHealth();
  const int percent = Player()->HpPercent();
  Blink(percent >= 1 && percent <= 30);
}

void UIPageHome::OnLevel() {
  icon->SetLevel(Player()->Lv());
  icon->SetStar(Player()->Star());
  ShowFp();
}

void UIPageHome::OnThing(Ref<Role>, Ref<Thing> thing) {
  if (!thing) return;
  if (thing->tid == Counter::Money) textMoney->SetTextFormat({Player()->Money()});
  if (thing->tid == Counter::Experience) ShowExp();
}

void UIPageHome::OnRoleRemove(const std::string& id) {
  for (const auto& list : {listPlaceRoles, listAppointedRoles})
    if (int at = IndexOf(list, [&](Role* role) { return role->tid == id; }); at >= 0) list->Remove(at);
}

void UIPageHome::OnMemberType(Ref<PlaceMember> member) {
  if (member && member->tid == GameUtil::PlayerId) UpdateDesc();
}

void UIPageHome::OnPlaceRemove(Ref<Place> place) {
  const int at = place ? FindPlaceItem(place->tid) : -1;
  if (at < 0) return;
  listPlace->Remove(at);
  if (at == selectedPlaceIndex) selectedPlaceIndex = -1;
}

void UIPageHome::OnPlaceAdd(Ref<Place> place) {
  if (place) AddPlaceItem(place->tid);
}

void UIPageHome::OnPlaceName(Ref<Place> place) {
  if (!place || !Player()) return;
  if (int at = FindPlaceItem(place->tid); at >= 0)
    if (SceneObject* name = listPlace->Get(at)->Child("btn/name"))
      name->Get<TextCtrl>()->SetTextRaw(place->DisplayName());
  if (GameUtil::CurGame()->place == place.Get()) textPlace->SetTextFormat({place->DisplayName()});
  if (Player()->ClassId() == place->tid) UpdateDesc();
}

void UIPageHome::OnPlaceAddRoundRole(Ref<Place>, Ref<Role> role) {
  if (role && Player()) AddPlaceRole(role.Get());
}
