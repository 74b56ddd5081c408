/*
 * Gives items access to their data and passes on taps of their buttons. A tap runs from the button
 * to EmitSelect and on to the list, whose default handler brings it back as OnSelect with the
 * button's name; without a list, OnSelect is called directly.
 */
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(ListCtrlItem, BaseCtrl, onSelect, EmitSelect)

void ListCtrlItem::OnStartHook() {
  BaseCtrl::OnStartHook();
  // Buttons of an item nested in this one belong to the inner item and are left to it.
  for (Button* button : Owner()->GetAllBelow<Button>(true))
    if (FindItem(button->Owner()) == this) button->onClick.Add(this, &ListCtrlItem::EmitSelect);
}

Ref<JsonObject> ListCtrlItem::JsonData() const {
  auto json = data.To<JsonObject>();
  // Null data are no error: the caller gets an empty reference.
  if (!json && !data.IsNull()) throw std::invalid_argument(ToText() + " shows no JSON object but " + data.ToStr());
  return json;
}

int ListCtrlItem::ItemType() const {
  // The list names each copy after its template's index, so "2" means type 2.
  auto type = ParseWhole(Owner()->name);
  if (!type) throw std::invalid_argument(ToText() + " was made by no list");
  return static_cast<int>(*type);
}

void ListCtrlItem::OnSelect(const std::string& name) {
  if (onSelect.TemplateCount()) onSelect.Invoke({name});
}

void ListCtrlItem::EmitSelect() {
  if (list)
    list->OnItemSelect();
  else if (auto selected = EventSystem::Selected())
    OnSelect(selected->name);
}

Found<ListCtrlItem> ListCtrlItem::FindItem(SceneObject* part) {
  for (; part; part = part->Parent())
    if (part->tag == UISystem::ITEM_TAG) return part->Get<ListCtrlItem>();
  return nullptr;
}
