/*
 * Shows one mod with its version and switch. A tap on the background is only emitted as an event,
 * and the window decides what is chosen. The switch works both ways: cmdEnable carries the
 * player's change to ModSystem, and SetEnabledMod brings the toggle in line with the mod.
 */
#include "UI/Mod/UIModMgrItem.h"

#include "Engine/UI/Toggle.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"

MEMBERS(UIModMgrItem, ListCtrlItem, textName, textVersion, goSel, togEn, cmdEnable)

namespace {
constexpr int kCannot = 134;
constexpr int kWhy = 29512;  // and one text for each result behind it
constexpr int kNeeded = 28641;
}  // namespace

void UIModMgrItem::OnInit() {
  mod = data.To<Mod>();
  textName->SetTextRaw(mod->title());
  textVersion->SetTextRaw(mod->name() + " " + mod->version());
  SetEnabledMod(mod->enabled);
}

void UIModMgrItem::OnSelect(const std::string& part) {
  if (part == "bg") toggleSel();
}

void UIModMgrItem::toggleSel() { Common::Emit(UIModMgrItem_eSel, {this}); }

void UIModMgrItem::SetEnabledMod(bool on) {
  if (togEn->IsOn() != on) togEn->SetIsOn(on);
}

void UIModMgrItem::cmdEnable() {
  // The toggle may also have been set by SetEnabledMod. If it agrees with the mod already, there
  // is nothing to change.
  if (togEn->IsOn() == mod->enabled) return;
  const ModEnableResult result = ModSystem::instance->enable(mod, togEn->IsOn());
  if (result == ModEnableResult::None) {
    // Asked only after switching off. The tip names a mod that needs this one, but the switch
    // stands.
    auto other = mod->enabled ? nullptr : ModSystem::instance->NeededBy(*mod);
    if (other) UITip::ShowTip(C::Format(kNeeded, {other->title()}));
    return;
  }
  SetEnabledMod(false);
  // The reason's text is found by adding the result's number, so a result of 2 would take text
  // 29514. The order of ModEnableResult and of the texts must agree.
  UITip::ShowTip(C::Format(kCannot, {C::Text(kWhy + static_cast<int>(result))}));
}
