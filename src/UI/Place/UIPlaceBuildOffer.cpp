/*
 * Fills one card in the list of things to build, for the place that UIPlaceMgr shows. The card's
 * data is an id that leads both to the row with name, icon and price and to the plan. Whether the
 * place refuses the plan then decides how the whole card looks.
 */
#include "UI/Place/UIPlaceBuildOffer.h"

#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Place/UIPlaceMgr.h"

MEMBERS(UIPlaceBuildOffer, ListCtrlItem, icon, name, price, textGround, count, why, card, locked)

void UIPlaceBuildOffer::OnInit() {
  ListCtrlItem::OnInit();
  auto window = WindowAs<UIPlaceMgr>();
  auto place = window ? window->Place() : nullptr;
  auto row = Thing::GetConfigData(data.ToStr());
  if (!place || !row) return;
  Place::Plan plan;
  for (auto& one : Place::Plans())
    if (one.id == data.ToStr()) plan = one;

  // Empty means that it can be built; every switch of colour and visibility below hangs on this.
  const std::string no = place->BuildRefusal(plan);
  const bool house = Building::TypeOf(row) == BuildingType::House;
  // The limit for houses comes from the place itself, that of other buildings from the plan.
  const int most = house ? place->HouseMax() : plan.most;
  icon->SetSprite(ConfigRowUtil::GetIconSprite(row));
  icon->SetColor({1, 1, 1, no.empty() ? 1.0f : 0.4f});
  name->SetTextRaw(ConfigRowUtil::GetName(row));
  name->t().SetColor(Color::Named(no.empty() ? "ink" : "quiet"));
  price->SetTextRaw(GameUtil::BigNumText(row->Int("price")));
  textGround->SetTextFormat({Building::LandOf(row)});
  // Two houses of five allowed pass 2 and 5 to the text. Other buildings, and a limit of 0 or
  // less, leave it blank.
  count->SetTextRaw(most > 0 && house ? C::Format(27015, {place->PlaceRole()->CountOf(plan.id), most}) : "");
  why->SetTextRaw(no);
  card->SetActive(no.empty());
  locked->SetActive(!no.empty());
  // Price, ground and count give way to the reason, so the two are not seen together.
  for (auto* text : {price.Get(), textGround.Get(), count.Get()}) text->Owner()->SetActive(no.empty());
  why->Owner()->SetActive(!no.empty());
}
