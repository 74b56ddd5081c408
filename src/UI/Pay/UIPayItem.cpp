#include "UI/Pay/UIPayItem.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Thing.h"
#include "GameFramework/Account/DataSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPayItem, ListCtrlItem, icon, name, desc, btnName, btnUse)

void UIPayItem::OnInit() {
  auto row = JsonData();
  name->SetTextRaw(ConfigRowUtil::GetName(row));
  desc->SetTextRaw(ConfigRowUtil::GetDesc(row));
  icon->SetSprite(ConfigRowUtil::GetIconSprite(row));
  btnName->SetTextFormat({row->Int("price")});
  btnUse->SetActive(row->Int("vip") != 1 || !App::Data()->UserVip());
}

// "5001-5000;1001"
std::vector<std::string> UIPayItem::Items() const {
  std::vector<std::string> names;
  const auto items = GameUtil::ParseCounts(JsonData()->Text("item"), '-');
  for (auto [id, count] : items.Each()) names.push_back(Thing::GetShowName(id.Str()) + " × " + std::to_string(count));
  return names;
}

void UIPayItem::OnSelect(const std::string& button) {
  if (button == "use") {
    CheckPay();
  } else if (const auto items = Items(); button == "icon" && !items.empty()) {
    UIDialog::ShowDialog1(C::List(items), ConfigRowUtil::GetName(JsonData()));
  }
}

// Whoever pays is logged in, known, and may spend as much.
void UIPayItem::CheckPay() {
  const std::string product = JsonData()->Text("pid");
  const int price = JsonData()->Int("price");
  const GameCallback buy = {App::Instance(), [product] { GameUtil::Buy(product); }};
  const GameCallback limit = {App::Instance(), [price, buy] { GameUtil::CheckPayLimit(price, buy); }};
  GameUtil::CheckLoginVerified({App::Instance(), [limit](int result) {
                                  if (result == 0) limit();
                                }});
}
