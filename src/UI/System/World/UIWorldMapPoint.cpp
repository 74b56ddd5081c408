/*
 * Each setter hands its value straight to a bound widget and keeps no copy, so the caller must
 * call again after a change.
 */
#include "UI/System/World/UIWorldMapPoint.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

MEMBERS(UIWorldMapPoint, BaseScript, textName, flagSprites, imagFlag, icon, sel, chosen, die)

void UIWorldMapPoint::Name(const std::string& text) { textName->SetTextRaw(text); }
void UIWorldMapPoint::Icon(Ref<Sprite> sprite) { icon->SetSprite(std::move(sprite)); }
// The value indexes flagSprites directly; `at` throws for a negative or too large one.
void UIWorldMapPoint::Flag(int goodType) { imagFlag->SetSprite(flagSprites.at(static_cast<size_t>(goodType))); }
void UIWorldMapPoint::Sel(bool on) { sel->SetActive(on); }
void UIWorldMapPoint::Chosen(bool on) { chosen->SetActive(on); }
void UIWorldMapPoint::Die(bool on) { die->SetActive(on); }
