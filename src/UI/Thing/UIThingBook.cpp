/*
 * Collects the ids of things from the "thing" table and shows them as a book with counts of what
 * is known and what is owned. Find filters and sorts the ids, ShowThings opens the fitting window
 * and hands them over, and SetThings stores them and calls the virtual Refresh, which a derived
 * book can replace. The rows get ids alone, and UIThingBookItem makes a thing of its own from
 * each.
 */
#include "UI/Thing/UIThingBook.h"

#include "Engine/Core/Dice.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Common/UIThingInfo.h"
#include "UI/Thing/ThingFace.h"
#include "UI/Thing/UIBag.h"

MEMBERS(UIThingBook, UIWindow, textTitle, textNum, textOwn, list)
MEMBERS(UIThingBookItem, ListCtrlItem, icon, name)

// --- What stands in it

namespace {
bool IsOfSkillTab(const Ref<JsonObject>& row, int kind, int weapon) {
  if (kind == -1) return true;
  if (row->Int("param0") != kind) return false;
  // The weapon matters for attack skills alone: with kind Atk and weapon 2, a row stays if its
  // param4 maps to index 2, while for other kinds the weapon is ignored.
  return kind != SkillKind::Atk || weapon == -1 || WeaponTypeUtil::ToIndex(row->Int("param4")) == weapon;
}

// As the tabs of the bag divide them.
bool IsOfBagTab(const Ref<JsonObject>& row, int types, int subType) {
  auto found = UIPageBag::subConfig.find(types);
  // Types without an entry in subConfig have no tabs to divide them, so their rows all pass.
  return found == UIPageBag::subConfig.end() || found->second.Shows(subType, row->Int("param0"), row->Int("show_type"));
}
}  // namespace

Ids UIThingBook::Find(int types, int subType, int id) {
  struct Entry {
    std::array<int64_t, 3> worth;
    std::string tid;
  };
  std::vector<Entry> found;
  for (auto& row : C::Rows("thing")) {
    const std::string tid = row->Text("id");
    // `types` is a mask, so several kinds can be asked for at once. The tab filters below compare
    // it as a whole and therefore work only when a single kind is asked for.
    if (!(Thing::GetTypeOfId(tid) & types)) continue;
    if (types == ThingType::Skill && !IsOfSkillTab(row, subType, id)) continue;
    if ((types == ThingType::RoleState || types == ThingType::Talent) && !IsOfBagTab(row, types, subType)) continue;
    found.push_back({{row->Long("power"), row->Long("price"), row->Long("level")}, tid});
  }
  // Best first, by power, then price, then level: {50, 10, 1} stands before {50, 9, 7}. The sort
  // is stable, so equals keep the order of the table.
  std::stable_sort(found.begin(), found.end(), [](auto& a, auto& b) { return a.worth > b.worth; });
  Ids ids;
  for (auto& entry : found) ids.push_back(std::move(entry.tid));
  return ids;
}

std::string UIThingBook::GetThingTypeUI(int types, int subType) {
  // Talents get their own book on tab 0 alone; with -1, for all tabs, they fall through to the
  // usual one.
  if (types == ThingType::Talent && subType == 0) return "UITalentBook";
  return types == ThingType::Event ? "UIEventBook" : "";
}

void UIThingBook::ShowThings(int types, int subType, int id) {
  ShowThings(Find(types, subType, id), "", GetThingTypeUI(types, subType));
}

void UIThingBook::ShowThings(const Ids& ids, const std::string& title, const std::string& window) {
  // A named window has to be a UIThingBook or derived from it; with any other the cast gives null
  // and no things are handed over.
  auto* book = dynamic_cast<UIThingBook*>(GameUtil::ShowWindow(window.empty() ? "UIThingBook" : window).Get());
  if (!book) return;
  book->SetThings(ids);
  if (!title.empty()) book->Title(title);
}

// --- The window

void UIThingBook::OnShow() {
  UIWindow::OnShow();
  PopIn();
}

void UIThingBook::SetThings(const Ids& ids) {
  // Kept as a copy, because Refresh can run again later and counts from it.
  things = ids;
  Refresh();
}
void UIThingBook::Title(const std::string& text) { textTitle->SetTextRaw(text); }

void UIThingBook::Refresh() {
  list->UpdateData(things);
  auto count = [this](auto counts) { return static_cast<int>(std::count_if(things.begin(), things.end(), counts)); };
  const int known = count([](auto& id) { return ThingSystem::active->InBook(id); });
  textNum->SetTextFormat({known, static_cast<int>(things.size())});
  // Counts kinds and not pieces: three of the same id in the bag add one.
  textOwn->SetTextFormat({count([](auto& id) { return GameUtil::Player()->CountOf(id) > 0; })});
}

void UIThingBookItem::OnInit() {
  const std::string tid = data.ToStr();
  // As a local it lasts to the end of OnInit, which spans both the making and the growing below.
  BorrowedDice dice(0);  // the thing is made only to be looked at
  thing = ThingFactory::Create(tid);
  if (!thing) return;
  // Level and star are raised before the name, colour and sprite are read, so the row shows the
  // thing as it is at its best.
  if (auto grown = As<ThingItem>(thing)) {
    grown->SetLevel(grown->MaxLevel());
    grown->SetStar(grown->MaxStar());
  }
  if (auto fate = As<Fate>(thing)) fate->UpdateRound();  // it begins, and knows what it gives
  name->SetTextRaw(GameUtil::ColorText(thing->Quality(), thing->DisplayName()));
  icon->SetSprite(thing->IconSprite());
  icon->SetDown(0);
  ThingFace::ShowFound(*icon, *name, ThingSystem::active->InBook(tid));
}

// Passes on the thing made in OnInit, so the details match the fully grown one in the row.
void UIThingBookItem::OnSelect(const std::string&) { UIThingInfo::ShowThing(thing); }
