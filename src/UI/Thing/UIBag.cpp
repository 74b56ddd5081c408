/*
 * Lists a person's things by kind, narrowed by sub-tabs where the kind has some. OnTab and
 * OnTabSub set the choice, tell the book button through TellBook and then call Refresh. That
 * fetches, filters and sorts the things anew, while OnThingChanged mends single rows when it can.
 * Kinds are bits, so one tab may join several and membership is tested with `&`. UIBag only
 * chooses whose things the page shows.
 */
#include "UI/Thing/UIBag.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Thing.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIThingItem.h"

MEMBERS(UIPageBag, PageBase, list, listSubType, tip, tabTypes, OnTab, OnTabSub)
MEMBERS(UIBag, UIWindow, page)

const UIPageBag::SubTypes UIPageBag::subConfig{
    {ThingType::Equipment, {{4604, 4605, 4606, 3020}, {{0}, {2}, {1}, {9}}}},
    {ThingType::RoleState, {{3865, 2076, 4264}, {{0, 2, 3, 4, 5}, {1}, {6}}}},
    {ThingType::Talent, {{4297, 4298}, {}, {{0}, {1}}}},
};

bool UIPageBag::SubTypeConfig::Shows(int tab, int param0, int showType) const {
  const auto& tabs = kinds.empty() ? showTypes : kinds;
  // OnTab leaves subType alone, so it may be too large for the new kind: tab 2 of the states
  // becomes tab 0 of the talents, which have two. Equipment on tab 3 shows only param0 9. Without
  // any lists everything is shown.
  const auto at = static_cast<size_t>(tab > 0 && tab < std::ssize(tabs) ? tab : 0);
  return tabs.empty() || Contains(tabs[at], kinds.empty() ? showType : param0);
}

// --- The page's life

void UIPageBag::OnAwake() {
  PageBase::OnAwake();
  handle(Event::GameStop, {this, &UIPageBag::OnGameStop});
}

void UIPageBag::OnEnabledChanged(bool enabled) {
  PageBase::OnEnabledChanged(enabled);
  const GameCallback changed(this, &UIPageBag::OnThingChanged);
  // Off is given the same object and method as On, which is how the listener is found again. A
  // disabled page hears nothing and catches up at its next Refresh.
  enabled ? Common::On(Event::RoleSetThing, changed) : Common::Off(Event::RoleSetThing, changed);
}

void UIPageBag::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

void UIPageBag::OnGameStop() {
  if (role && role->tid == GameUtil::PlayerId) role = nullptr;  // the next life has another
}

// --- Tabs

void UIPageBag::OnTab(int index) {
  // Filled only while empty, so tabs set by another window stay.
  if (tabTypes.empty())
    tabTypes = {ThingType::Equipment, ThingType::Item | ThingType::Special, ThingType::RoleState, ThingType::Talent};
  type = index;
  currentType = tabTypes.at(static_cast<size_t>(index));
  TellBook();
  Refresh();
}

void UIPageBag::OnTabSub(int index) {
  subType = index;
  TellBook();
  Refresh();
}

// A kind without sub-tabs sends -1 instead of a subType left from another tab. The last word is
// the uid by which a BookButton hears this page whatever its own kind.
void UIPageBag::TellBook() { Common::Emit(Event::BookParam, {currentType, Config() ? subType : -1, -1, "bag"}); }

const UIPageBag::SubTypeConfig* UIPageBag::Config() const {
  auto found = SubConfig().find(currentType);
  return found == SubConfig().end() ? nullptr : &found->second;
}

void UIPageBag::BuildSubTabs() {
  if (!listSubType) return;
  const std::vector<int> names = Config() ? Config()->names : std::vector<int>();
  listSubType->Owner()->SetActive(!names.empty());
  // Tabs are built again only when their names change; going between two kinds without sub-tabs,
  // or a plain Refresh, leaves them as they are.
  if (names == shownNames) return;
  shownNames = names;
  listSubType->Remove(-1);
  for (int name : names)
    if (SceneObject* item = listSubType->Add()) item->Find("Label")->Get<TextCtrl>()->SetText(name);
  if (!names.empty()) listSubType->Owner()->Get<TabCtrl>()->SetTabs(SubTabsWithThings(), subType);
}

// Something of the country belongs there, whether it was found or not.
std::vector<int> UIPageBag::SubTabsWithThings() const {
  std::vector<int> tabs;
  for (int tab = 0; tab < std::ssize(Config()->names); ++tab)
    if (std::ranges::any_of(C::Rows("thing"), [&](auto& row) {
          // Reads the table and not the person's things, so which tabs exist does not depend on
          // what is held.
          return Thing::GetTypeOfId(row->Text("id")) & currentType &&
                 Config()->Shows(tab, row->Int("param0"), row->Int("show_type"));
        }))
      tabs.push_back(tab);
  return tabs;
}

// --- The things

void UIPageBag::Refresh() {
  // OnGameStop empties role for the player, and this fetches the new one; another person's page
  // keeps its role.
  if (!role) role = GameUtil::Player();
  if (!role) return;
  BuildSubTabs();
  Role::Things things = role->GetThings(currentType);
  std::erase_if(things, [&](auto& thing) {
    return thing->count < 1 || (currentType & ThingType::Item && thing->tid == Counter::Mention);
  });
  // A window's own filter runs before the sub-tab's, so it sees all things of the kind that are
  // left.
  if (filterThing) things = filterThing(std::move(things));
  things = FilterSubType(std::move(things));
  // An order given as cmpThing must be strict: for equal things it has to return false, or
  // std::sort may misbehave.
  std::sort(things.begin(), things.end(),
            [&](auto& a, auto& b) { return cmpThing ? cmpThing(*a, *b) : CompareDefault(*a, *b); });
  list->UpdateData(things);
  if (tip) {
    tip->SetActive(things.empty());
    tip->Get<TextCtrl>()->SetText(currentType & ThingType::Item ? 20637 : 20585);
  }
  EmitEvent("show_type", {currentType});
}

Role::Things UIPageBag::FilterSubType(Role::Things things) const {
  if (const SubTypeConfig* config = Config())
    std::erase_if(things, [&](auto& thing) {
      return !config->Shows(subType, thing->Param0(), thing->Column("show_type").ToInt());
    });
  return things;
}

// What is worn first; then the strongest of states and equipment.
bool UIPageBag::CompareDefault(Thing& a, Thing& b) {
  if (a.type != b.type) return a.type < b.type;
  // Being worn outweighs worth: worn gear of worth 10 stands before unworn gear of 50, and of two
  // unworn ones the 50 comes first. Equal worth falls back to the number in the tid.
  if (a.eq != b.eq) return a.eq;
  auto worth = [](Thing& thing) {
    if (thing.type == ThingType::RoleState) return thing.Column("param5").ToInt();
    return thing.type == ThingType::Equipment ? thing.Column("param1").ToInt() : 0;
  };
  if (const int x = worth(a), y = worth(b); x != y) return x > y;
  return ModUtil::IdNumber(a.tid) < ModUtil::IdNumber(b.tid);
}

void UIPageBag::OnThingChanged(Ref<Role> owner, Ref<Thing> thing) {
  // Changes to other people's things, or to kinds not on this tab, leave the list alone.
  if (!thing || !role || owner != role || !(thing->type & currentType)) return;
  for (int i = 0; i < list->ItemCount(); ++i) {
    auto listed = list->Data->At(static_cast<size_t>(i)).To<Thing>();
    if (!listed || listed->id != thing->id) continue;
    // Removing the last row goes through Refresh, because only that brings up the tip for an empty
    // list.
    if (thing->count < 1) return list->ItemCount() > 1 ? list->Remove(i) : Refresh();
    // A row that is not on display has no item to update.
    if (auto item = list->Shown<UIThingItem>(i)) item->UpdateThing();
    return;
  }
  // Reached when the thing has no row yet: a new one must pass the filters and find its place in
  // the order.
  Refresh();
}

// --- The window

void UIBag::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // The role must be set before OnActivate, whose Refresh would otherwise take the player.
  page->role = RoleSystem::active->GetRole(C::IsSet(windowParam) ? windowParam : GameUtil::PlayerId);
  page->OnActivate();
}
