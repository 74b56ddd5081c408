/*
 * Shows a property as a label and its worth. The lockable kind sends each change through SetLock,
 * which keeps flag and picture in step; only ToggleLock tells others about it.
 */
#include "UI/Common/UIPropertyItem.h"

#include "Engine/UI/Text.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/BaseBattleObject.h"
#include "UI/Common/Padlock.h"

MEMBERS(UIPropertyItem, ListCtrlItem, name, value)
MEMBERS(UIPropertyLockItem, UIPropertyItem, imageLock, lock, dis, textDis)

void UIPropertyItem::Show(const std::string& key, int64_t amount) {
  ShowText(BaseBattleObject::GetPropName(key), GameUtil::BigNumText(amount));
}

// Grades of 0 or less leave the worth in the label's own colour.
void UIPropertyItem::ShowText(const std::string& label, const std::string& worth, int grade) {
  name->SetTextRaw(label);
  value->SetTextRaw(grade > 0 ? GameUtil::ColorText(grade, worth) : worth);
}

void UIPropertyLockItem::OnReset() {
  UIPropertyItem::OnReset();
  // Opens the lock without eLock, so listeners don't take a reset for the player's doing.
  SetLock(false);
}

void UIPropertyLockItem::OnSelect(const std::string& child) {
  if (child == "lock") ToggleLock();
}

void UIPropertyLockItem::SetLock(bool on) {
  locked = on;
  imageLock->Shut(on);
}

void UIPropertyLockItem::ToggleLock() {
  SetLock(!locked);
  // Sent after the change, so that whoever asks Lock() on hearing it gets the new state.
  Common::Emit(eLock, {this});
}

void UIPropertyLockItem::ShowLock(bool shown) { lock->SetActive(shown); }

void UIPropertyLockItem::ShowFrom(const std::string& when) {
  dis->SetActive(!when.empty());
  textDis->SetTextRaw(when);
}
