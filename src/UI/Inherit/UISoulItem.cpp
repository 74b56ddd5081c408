#include "UI/Inherit/UISoulItem.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Constants.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"

MEMBERS(UISoulItem, RewardItem, bg)

void UISoulItem::OnInit() {
  constexpr int kKeep = 28020, kYours = 28021;
  auto soul = data.To<SoulEntry>();
  auto line = InheritSystem::active.Get();
  name->SetTextRaw(soul->Name());
  desc->SetTextRaw(soul->Desc());
  icon->SetSprite(soul->Icon());
  HideProgress();
  ShowReward({Make<ThingGetEntry>(Counter::Mention, soul->Cost())});
  textNum->SetTextRaw(std::to_string(soul->Cost()));
  textGet->SetTextRaw("");
  // What is missing of the price is seen by the number; anything else is said.
  const std::string why = line->BuyRefusal(*soul);
  const bool tooDear = !soul->Owned() && line->SoulValue() < soul->Cost();
  textNum->t().SetColor(Color::Named(tooDear ? "bad" : "ink"));
  Offer(why.empty() ? kKeep : 0, soul->Owned() ? C::Text(kYours) : why == C::Text(4153) ? "" : why);
  bg->Get<Box>()->SetStyle(soul->Owned() ? "owned" : "card");
}

void UISoulItem::OnSelect(const std::string& button) {
  if (button == "use") InheritSystem::active->Buy(data.To<SoulEntry>());
}
