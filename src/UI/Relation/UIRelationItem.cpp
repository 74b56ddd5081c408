/*
 * Shows one person in the relation window and carries out what is pressed on that row. OnInit
 * finds the feeling record and the role for the id in data, and the text, the buttons and the lock
 * are filled from those two. Which buttons appear depends on the tab of the surrounding window; a
 * button's object name is what OnSelect later gets to tell the presses apart.
 */
#include "UI/Relation/UIRelationItem.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Teaching.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/Padlock.h"
#include "UI/Relation/UIDialogAppoint.h"
#include "UI/Relation/UIRelation.h"

MEMBERS(UIRelationItem, ListCtrlItem, icon, name, desc, num, btns, btnNames, imageLock)

namespace {
const std::string& Mine = GameUtil::PlayerId;
}

// What only some have stands before the figures, so that these keep their column.
void UIRelationItem::OnAwake() {
  ListCtrlItem::OnAwake();
  btns[1]->SetSiblingIndex(num->Owner()->SiblingIndex());
}

void UIRelationItem::OnInit() {
  const std::string id = data.ToStr();
  auto book = RelationSystem::active->GetRelation(id);
  Ref<RoleFeel> record = book ? book->GetFeel(Mine, false) : nullptr;
  if (!record) return;
  feel = record;
  role = RoleSystem::active->GetRole(id);
  icon->SetRole(role);
  UpdateRole();
  UpdateFeel();
  ShowButtons();
  SetLock(RelationSystem::active->MgrMark(id));
}

int UIRelationItem::Tab() const {
  auto window = WindowAs<UIRelation>();
  // Without that window the row gets the buttons of the team tab.
  return window ? window->tab->CurSel() : 0;
}

void UIRelationItem::ShowButtons() {
  // The name is given to the button object and compared in OnSelect, so a new choice needs a
  // branch there too.
  struct Choice {
    int text;
    const char* name;
  };
  std::vector<Choice> choices;
  // The numbers follow the tabs of UIRelation: 0 team, 1 friends, 2 masters, 3 lovers, 4
  // relatives, 5 hatred. The last gets no buttons.
  const int now = Tab();
  if (ConfigRowUtil::IsPlaceless(role->ConfigRow())) {
    // Nobody to be found anywhere.
  } else if (now == 0) {
    choices.push_back({3164, "removeTeam"});
  } else if (now < 5) {
    if (role->IsAdult() || role->IsPet()) choices.push_back({2076, "mgr"});
    const int child = RoleFeel::Relative | RoleFeel::RelativeChild;
    // Both bits must be set; a relative who is no child has one of them and fails the comparison.
    if ((feel->relation & child) == child) choices.push_back({28153, "child"});
    if (now <= 2 && Teaching::MayLearn(*role))
      choices.push_back(role->IsPet() ? Choice{4557, "pet"} : Choice{4601, "teach"});
  }
  // Goes through all slots, so that buttons left from an earlier OnInit are hidden. Choices beyond
  // the number of slots are dropped.
  for (size_t i = 0; i < btns.size(); ++i)
    i < choices.size() ? SetButton(i, choices[i].text, choices[i].name) : SetButton(i, 0, "");
}

void UIRelationItem::SetButton(size_t slot, int textId, const std::string& button) {
  if (slot >= btns.size()) return;
  btns[slot]->SetActive(textId > 0);
  if (textId <= 0) return;
  btnNames[slot]->SetText(textId);
  btns[slot]->name = button;
}

void UIRelationItem::UpdateRole() {
  icon->UpdateRole();
  name->SetTextRaw(role->DisplayName());
  desc->SetTextRaw(Standing());
}

// What they are to the player, unless the tab says it; how old a child is; and where one finds them.
std::string UIRelationItem::Standing() const {
  std::vector<std::string> parts;
  const int ties = RelationSystem::active->GetSpecialRelation(Mine, role->tid);
  auto window = WindowAs<UIRelation>();
  // On the team tab the type is 0 and people of different bonds stand together, so there the bond
  // is always written out.
  const bool ofOneKind = window && window->type && window->type != RoleFeel::Master;  // pupils stand there as well
  // The texts are compared and not the bits, because ties may hold several bits at once; what
  // matters is whether the row would repeat the tab's word.
  const bool saidByTab = ofOneKind && RelationText::OfOne(ties) == RelationText::OfOne(window->type);
  if (RelationText::Nearest(ties) && !saidByTab) parts.push_back(RelationText::OfOne(ties));
  // Negative means no age is to be shown, while 0 is.
  if (const int years = RelationSystem::YearsSinceBirth(role->tid); years >= 0)
    parts.push_back(C::Format(4755, {years}));
  if (const std::string home = RoleSystem::HomeName(role->ConfigRow()); !home.empty()) parts.push_back(home);
  // Parts that do not apply were never added, so no separator stands alone.
  return StringUtil::Headline(Join(" · ", parts));
}

void UIRelationItem::UpdateFeel() { num->SetTextFormat({feel->Feel()}); }

void UIRelationItem::SetLock(bool on) {
  locked = on;
  imageLock->Shut(on);
}

void UIRelationItem::OnSelect(const std::string& part) {
  if (!role) return;
  const std::string id = role->tid;
  if (part == "play" || part == "icon" || part == "bg") {
    UIDialogAppoint::ShowInteract(role);
  } else if (part == "mgr") {
    // Turns the tab into a place in UIRelationMgr::kindOptions: 2 masters to 0, 3 lovers to 1, 4
    // relatives to 2. Friends on tab 1 would give -1 and are raised to 0.
    GameUtil::ShowWindow("UIRelationMgr", id + ";" + std::to_string(std::max(Tab() - 2, 0)));
  } else if (part == "removeTeam") {
    RelationSystem::active->RemoveTeamMember(Mine, id);  // the window hears of it
  } else if (part == "child") {
    GameUtil::ShowWindow("UIRelationChild", Mine + ";" + id);
  } else if (part == "pet") {
    GameUtil::ShowWindow("UIPet", id);
  } else if (part == "teach") {
    GameUtil::ShowWindow("UITeach", id);
  } else if (part == "lock") {
    SetLock(!locked);
    // SetLock has already flipped locked, so this stores the new state.
    RelationSystem::active->SetMgrMark(id, locked);
  }
}
