/*
 * Edits the name, attitude and post names of a place as a draft that OnBtnModify stores. posNames
 * is the working list behind the shown one: Refresh takes it from the place, a preset or the saved
 * list replaces it, and the dialog for one post changes single entries. Any such edit by hand
 * switches dropType to the player's own names. Since a change of dropType refills posNames,
 * reactToType is off while the code itself sets the dropdown.
 */
#include "UI/Place/UIPagePlaceSet.h"

#include "Engine/UI/Controls.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Names.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPagePlaceSet, PlacePage, inputName, dropGood, dropType, listType, icon, OnBtnIcon, OnBtnModify, OnBtnSave,
        OnBtnLoad)

namespace {
constexpr const char* kPrefsKey = "place_set_types";  // a list of names that serves any place, in every life
constexpr size_t kFewestPosts = 3, kMostPosts = 15;

// Latin letters are half as wide as Chinese ones.
int LongestPosName() { return Common::CurrentLanguage() == Language::English ? 14 : 5; }

// Lists of names are kept as texts that are split at the separator.
std::string PosName(std::string typed) {
  // A typed "North;Gate" becomes "North_Gate", so it stays one name.
  std::replace(typed.begin(), typed.end(), ';', '_');
  return GameUtil::TypedName(typed);
}
}  // namespace

void UIPagePlaceSet::OnAwake() {
  PlacePage::OnAwake();
  listType->onItemInit.Add(this, &UIPagePlaceSet::ShowPosName);
  listType->onItemSelect.Add(this, &UIPagePlaceSet::OnPosSelected);
  dropType->onValueChanged.Add(this, &UIPagePlaceSet::OnTypeChanged);
}

void UIPagePlaceSet::FillOptions() {
  dropGood->ClearOptions();
  // The dropdown's position is used directly as the type in Refresh and OnBtnModify, so this order
  // has to match the values of GoodType.
  for (int type : {GoodType::Good, GoodType::Bad, GoodType::NotCare})
    dropGood->AddOption(PlaceUtil::GoodTypeText(type));
  presets.clear();
  dropType->ClearOptions();
  for (auto& key : Split(C::Global(Constant::PostNameSets), ";")) {
    // The first entry is the title of the preset, shown in the dropdown; the post names begin
    // after it.
    presets.push_back(Split(C::Text(key), ";"));
    dropType->AddOption(presets.back()[0]);
  }
}

void UIPagePlaceSet::Refresh() {
  // Filling the dropdown could otherwise call OnTypeChanged, which would replace the names. The
  // options must also be there before a value is selected.
  reactToType = false;
  FillOptions();
  icon->SetSprite(place->IconSprite());
  icon->SetDownString(place->People() > 1 ? "×" + GameUtil::BigNumText(place->People()) : "");
  inputName->SetText(place->DisplayName());
  dropGood->SetValue(place->goodType);
  // The place keeps -1 for names of its own, while the dropdown has them at OwnNames().
  // OnBtnModify translates back.
  dropType->SetValue(place->NameSet() == -1 ? OwnNames() : place->NameSet());
  reactToType = true;
  posNames.clear();
  for (auto& [code, name] : place->GetPosNames()) posNames.push_back(name);
  ShowPosNames();
}

void UIPagePlaceSet::ShowPosNames() { listType->UpdateData(posNames); }

void UIPagePlaceSet::ShowPosName(int index, Ref<SceneObject> item) {
  ClassExtention::FindChild<TextCtrl>(item.Get(), "name", true)->SetTextRaw(posNames.at(static_cast<size_t>(index)));
}

void UIPagePlaceSet::OnTypeChanged(int index) {
  if (!reactToType || !place) return;
  if (index >= 0 && index < OwnNames()) {
    const auto& preset = presets[static_cast<size_t>(index)];
    posNames.assign(preset.begin() + 1, preset.end());
  } else {
    // Builds as many names as the place has posts, from the lowest up: with posMax 6, one worker,
    // four officers and one leader.
    posNames = {Place::DefaultPosName(MemberType::Worker, 0)};
    for (int i = 0; i < place->posMax - 2; ++i) posNames.push_back(Place::DefaultPosName(MemberType::Officer, i));
    posNames.push_back(Place::DefaultPosName(MemberType::Leader, 0));
  }
  ShowPosNames();
}

// The names that are shown are the player's own from now on.
void UIPagePlaceSet::SetCustomType() {
  reactToType = false;
  dropType->SetValue(OwnNames());
  reactToType = true;
}

// --- One post

void UIPagePlaceSet::OnPosSelected(int index, Ref<SceneObject> item) {
  auto* dialog = dynamic_cast<UIDialogInput*>(App::UI()->Show("UIPlaceName").Get());
  const auto at = static_cast<size_t>(index);
  // The index comes from the list, so it is checked against posNames before the handlers keep it.
  if (!dialog || at >= posNames.size()) return;
  dialog->inputField->characterLimit = LongestPosName();
  dialog->inputField->SetText(posNames[at]);
  dialog->inputField->SelectAll();
  dialog->SetNegativeButton("", {this, [this, at] { OnPosDelete(at); }});
  dialog->SetPositiveButton("", {this, [this, at, dialog] { OnPosInsert(at, dialog); }});
  dialog->SetNeutralButton("", {this, [this, at, dialog] { OnPosRename(at, dialog); }});
}

void UIPagePlaceSet::OnPosDelete(size_t index) {
  // With 3 names left nothing more is deleted, so a worker, an officer and a leader still have one
  // each.
  if (posNames.size() <= kFewestPosts) return UITip::ShowTip(3796);
  posNames.erase(posNames.begin() + static_cast<ptrdiff_t>(index));
  ShowPosNames();
  SetCustomType();
}

void UIPagePlaceSet::OnPosRename(size_t index, UIDialogInput* dialog) {
  const std::string name = PosName(dialog->inputField->GetText());
  if (name.empty()) return;
  posNames[index] = name;
  ShowPosNames();
  UITip::ShowTip(3688);
  SetCustomType();
}

// Below the post that was tapped.
void UIPagePlaceSet::OnPosInsert(size_t index, UIDialogInput* dialog) {
  if (posNames.size() >= kMostPosts) return UITip::ShowTip(3797);
  const std::string name = PosName(dialog->inputField->GetText());
  if (name.empty()) return;
  // The list runs from the lowest post to the highest, so below means in front: with A, B, C and
  // index 1, the result is A, new, B, C. At index 0 the new name becomes the lowest post.
  posNames.insert(posNames.begin() + static_cast<ptrdiff_t>(index), name);
  ShowPosNames();
  UITip::ShowTip(3763);
  SetCustomType();
}

// --- The whole

void UIPagePlaceSet::OnBtnIcon() { GameUtil::ShowWindow("UIProperty", place->PlaceRoleId()); }

void UIPagePlaceSet::OnBtnModify() {
  const std::string name = GameUtil::TypedName(inputName->GetText());
  if (name.empty()) return;
  place->SetCustomName(name);
  // Shows the name as it was stored, since TypedName may have changed what was typed.
  inputName->SetText(name);
  const int preset = dropType->GetValue();
  // Any position outside the presets is stored as -1, the mark for own names. The names are handed
  // over in both cases.
  place->SetUp(dropGood->GetValue(), preset >= 0 && preset < OwnNames() ? preset : -1, posNames);
  UITip::ShowTip(3688);
}

void UIPagePlaceSet::OnBtnSave() {
  // Only own names are worth keeping; a preset can be chosen again at any time.
  if (dropType->GetValue() != OwnNames() || posNames.empty()) return UITip::ShowTip(4057);
  UIDialog::Ask(C::Text(4055), {this, &UIPagePlaceSet::SaveTypes});
}

void UIPagePlaceSet::SaveTypes() {
  EncryptedPrefs::SetString(kPrefsKey, Join(Separator, posNames));
  UITip::ShowTip(4058);
}

void UIPagePlaceSet::OnBtnLoad() { UIDialog::Ask(C::Text(4056), {this, &UIPagePlaceSet::LoadTypes}); }

void UIPagePlaceSet::LoadTypes() {
  const std::string saved = EncryptedPrefs::GetString(kPrefsKey);
  if (saved.empty()) return UITip::ShowTip(4060);
  // Loaded names count as the player's own. They only fill the draft, and the place gets them with
  // OnBtnModify.
  SetCustomType();
  posNames = Split(saved, Separator);
  ShowPosNames();
  UITip::ShowTip(4058);
}
