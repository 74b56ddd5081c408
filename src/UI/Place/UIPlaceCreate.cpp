/*
 * Asks for the name, talent and ground of a new place and hands the three to the callback in
 * PlaceSystem, which must be set by then for anything to come of it. OnShow fills both dropdowns
 * from fixed lists of ids, and CmdOK turns the chosen positions back into ids from the same lists.
 */
#include "UI/Place/UIPlaceCreate.h"

#include "Engine/UI/Controls.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Names.h"
#include "Game/Entity/Thing.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"

MEMBERS(UIPlaceCreate, UIWindow, inputName, dropTalent, dropForbid, ground, textCost, CmdOK)

namespace {
// The position in this list is the option's index, so the names must be made in the same order and
// none left out.
const Ids kTalents{"8021", "8022", "8023", "8024", "8025", "8026", "8027",
                   "8028", "8029", "8030", "8036", "8037", "8038"};
const Ids kGrounds{"20601", "20602", "20603", "20604", "20605", "20606", "20607", "20608", "20609", "20610"};

std::vector<std::string> Names(const Ids& ids, std::string (*name)(const std::string&)) {
  std::vector<std::string> names;
  for (auto& id : ids) names.push_back(name(id));
  return names;
}
std::string GroundName(const std::string& id) { return ConfigRowUtil::GetName(FightSystem::GetLevelData(id), true); }
}  // namespace

void UIPlaceCreate::OnShow() {
  UIWindow::OnShow();
  PopIn();
  Fill(*dropTalent, Names(kTalents, Thing::GetShowName));
  Fill(*dropForbid, Names(kGrounds, GroundName));
  // Comes after Fill, since the caption is that of the option just chosen. An empty name there
  // hides the choice.
  ground->SetActive(!dropForbid->Caption().empty());
  textCost->SetTextFormat({PlaceSystem::WhatFoundingTakes().money});
  inputName->BeginEditing();
}

// In the language of now, and with the choice of the last time.
void UIPlaceCreate::Fill(Dropdown& drop, const std::vector<std::string>& names) {
  // Read before the options are cleared. A value of -1 becomes 0, the first option.
  const int chosen = std::max(0, drop.GetValue());
  drop.ClearOptions();
  drop.AddOptions(names);
  drop.SetValue(chosen);
}

void UIPlaceCreate::CmdOK() {
  const std::string name = GameUtil::TypedName(inputName->GetText());
  // Without a usable name the window stays open and nothing is created.
  if (name.empty()) return;
  // Taken before Hide, so that whatever closing sets off can't change which callback is run.
  const GameCallback create = PlaceSystem::active->onPlaceCreate;
  Hide();
  if (create)
    create({name, kTalents.at(static_cast<size_t>(dropTalent->GetValue())),
            kGrounds.at(static_cast<size_t>(dropForbid->GetValue()))});
}
