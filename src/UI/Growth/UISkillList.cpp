#include "UI/Growth/UISkillList.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UISkillList, UIWindow, list, textGet)
MEMBERS(UISkillListItem, ListCtrlItem, icon, name)

void UISkillList::OnAwake() {
  UIWindow::OnAwake();
  std::vector<Ref<JsonObject>> rows;
  for (auto [id, value] : C::Table("thing")->Each())
    if (auto row = value.To<JsonObject>(); row && row->Int("type") == ThingType::Skill) rows.push_back(row);
  std::stable_sort(rows.begin(), rows.end(), [](auto& a, auto& b) { return a->Int("level") > b->Int("level"); });
  all = static_cast<int>(rows.size());
  list->UpdateData(rows);
}

void UISkillList::OnShow() {
  UIWindow::OnShow();
  PopIn();
  list->UpdateAll();
  textGet->SetTextFormat({static_cast<int>(GameUtil::Player()->GetThings(ThingType::Skill).size()), all});
}

void UISkillListItem::OnInit() {
  auto row = data.To<JsonObject>();
  if (!row) return;
  icon->SetThingId(row->Text("id"));
  icon->SetDown(0);
  OnUpdate();
}

void UISkillListItem::OnUpdate() {
  auto row = data.To<JsonObject>();
  if (!row) return;
  const bool known = GameUtil::Player()->CountOf(row->Text("id")) > 0;
  const float strength = known ? 1 : 0.39215687f;
  icon->Owner()->Get<Image>()->SetColor({1, 1, 1, strength});
  name->SetTextRaw(GameUtil::ColorText(row->Int("level"), ConfigRowUtil::GetName(row, true)));
  name->t().SetColor(Color{1, 1, 1, 1}.Faded(strength));
}
