#include "Framework/System/UI/Ctrl/ListCtrl.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(ListCtrl, BaseCtrl, itemPrefabs, container, direction, useItemCache, defaultHandleEvent, onItemSelect,
        onItemInit, onItemUpdate, onItemReset, optimize, UpdateAll)

void ListCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (defaultHandleEvent) {
    onItemSelect.Add(this, &ListCtrl::OnItemSelectDefault);
    onItemInit.Add(this, &ListCtrl::OnItemInitDefault);
    onItemUpdate.Add(this, &ListCtrl::OnItemUpdateDefault);
    onItemReset.Add(this, &ListCtrl::OnItemResetDefault);
  }
  // Copies that bear the name of an item already when their hooks run. An object of the window has served with that.
  for (size_t type = 0; type < itemPrefabs.size(); ++type) {
    Ref<SceneObject> given = itemPrefabs[type];
    if (!given) continue;
    itemPrefabs[type] = given->CopyTemplate();
    itemPrefabs[type]->name = std::to_string(type);
    itemPrefabs[type]->SetActive(true);
    if (!given->IsTemplate()) given->SetActive(false);
  }
  if (!container) return;
  for (SceneObject* child : ClassExtention::GetChildren(container.Get())) {
    AddLayoutElement(child);
    Insert(child, -1);
  }
}

void ListCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  if (!enabled || !filling_) return;
  StopRoutine("Fill");
  StartRoutine(Fill(), "Fill");
}

// --- Data

void ListCtrl::UpdateData(Ref<JsonArray> entries) {
  Wake();
  if (entries) Data = entries;
  if (CanRefill()) return Refill(Data ? Data->Size() : 0);
  Remove(-1);
  filling_ = optimize;
  if (optimize && Owner()->Active()) StartRoutine(Fill(), "Fill");  // else as soon as it comes into sight
  for (size_t i = 0; !optimize && Data && i < Data->Size(); ++i) Add();
}

// What stays keeps its place and is filled anew: half the work of taking it away and putting it back.
void ListCtrl::Refill(size_t count) {
  const size_t staying = std::min(count, items_.size());
  for (size_t i = items_.size(); i--;) i < staying ? Reset(items_[i].Get()) : Recycle(items_[i].Get());
  items_.resize(staying);
  for (size_t i = 0; i < staying; ++i) Show(static_cast<int>(i));
  while (items_.size() < count) Add();
}

bool ListCtrl::CanRefill() const {
  auto isPlain = [](auto& item) { return item && item->name == "0"; };
  return !optimize && useItemCache && std::ranges::all_of(items_, isPlain);
}

Routine ListCtrl::Fill() {
  filling_ = true;
  while (Data && ItemCount() < static_cast<int>(Data->Size())) {
    Add();
    UpdateVisibleDirty = true;
    co_await EndOfFrame();
  }
  filling_ = false;
}

void ListCtrl::UpdateItem(int index, const Value& entry) {
  auto item = Get(index);
  if (!entry.IsNull() && Data && index >= 0 && index < static_cast<int>(Data->Size())) {
    Data->items[static_cast<size_t>(index)] = entry;
    if (auto shows = GetItem(index)) shows->data = entry;
  }
  onItemUpdate.Invoke({index, item});
}

void ListCtrl::UpdateAll() {
  for (int i = 0; i < ItemCount(); ++i) UpdateItem(i);
}

// --- Items

Found<SceneObject> ListCtrl::Get(int index) const {
  return index >= 0 && index < ItemCount() ? items_[static_cast<size_t>(index)].Get() : nullptr;
}

Found<ListCtrlItem> ListCtrl::GetItem(int index) const { return Get<ListCtrlItem>(index); }
Found<ListCtrlItem> ListCtrl::AddItem(int type, int index) { return Add<ListCtrlItem>(type, index); }

Found<SceneObject> ListCtrl::Add(int type, int index) {
  Wake();
  Ref<SceneObject> item = Take(type);
  if (item) Insert(item.Get(), index);
  return item.Get();
}

Ref<SceneObject> ListCtrl::Take(int type) {
  if (auto cached = cache_.find(type); cached != cache_.end()) {
    Ref<SceneObject> item = cached->second.back();
    cached->second.pop_back();
    if (cached->second.empty()) cache_.erase(cached);
    item->SetActive(true);
    return item;
  }
  const bool known = type >= 0 && type < std::ssize(itemPrefabs);
  Ref<SceneObject> prefab = known ? itemPrefabs[static_cast<size_t>(type)] : nullptr;
  if (prefab) return prefab->Copy(&*container);
  logError("{0}: there is no template for items of type {1}", {ToText(), type});
  return nullptr;
}

void ListCtrl::Insert(SceneObject* item, int index) {
  if (std::find(items_.begin(), items_.end(), item) != items_.end()) return;
  if (index < 0 || index > ItemCount()) index = ItemCount();
  items_.insert(items_.begin() + index, item);
  item->SetSiblingIndex(index);
  item->tag = UISystem::ITEM_TAG;
  Show(index);
}

void ListCtrl::Show(int index) { (onItemInit.Any() ? onItemInit : onItemUpdate).Invoke({index, Get(index)}); }

void ListCtrl::SetCount(int count) {
  while (ItemCount() > count) Remove(ItemCount() - 1);
  while (ItemCount() < count && Add()) {
  }
}

void ListCtrl::Remove(int index) {
  if (index != -1) return Remove(Get(index).Get());
  // From the last one down, so that each still stands at its index when it is reset.
  for (size_t i = items_.size(); i--;) Recycle(items_[i].Get());
  items_.clear();
  filling_ = false;
  StopRoutine("Fill");
}

void ListCtrl::Remove(SceneObject* item) {
  auto at = std::find(items_.begin(), items_.end(), item);
  if (!item || at == items_.end()) return;
  Ref<SceneObject> keep(item);
  if (auto shows = item->Get<ListCtrlItem>(); shows && !shows->data.IsNull() && Data) {
    // Of equal entries the one at the item's place.
    auto& entries = Data->items;
    const auto index = static_cast<size_t>(at - items_.begin());
    auto entry = index < entries.size() && entries[index] == shows->data
                     ? entries.begin() + (at - items_.begin())
                     : std::find(entries.begin(), entries.end(), shows->data);
    if (entry != entries.end()) entries.erase(entry);
  }
  Recycle(item);
  items_.erase(std::find(items_.begin(), items_.end(), item));
}

void ListCtrl::RemoveItem(ListCtrlItem* item) {
  if (item) Remove(item->Owner());
}

void ListCtrl::Recycle(SceneObject* item) {
  if (!item) return;
  const auto type = ParseWhole(item->name);  // none for one that the window's template placed here
  if (useItemCache) Reset(item);
  item->MoveToLast();
  item->SetActive(false);
  if (useItemCache && type)
    cache_[static_cast<int>(*type)].push_back(item);
  else
    item->Destroy();
}

void ListCtrl::Reset(SceneObject* item) {
  onItemReset.Invoke({GetItemIndex(item), item});
  for (auto* script : item->GetAllBelow<BaseScript>()) script->CancelCalls();
}

// --- The hooks of the items

void ListCtrl::OnItemInitDefault(int index, SceneObject* item) {
  if (!Get(index)) return;
  auto* shows = item->GetOrAdd<ListCtrlItem>();
  shows->list = this;
  if (Data && index < static_cast<int>(Data->Size())) shows->data = Data->At(static_cast<size_t>(index));
  shows->OnInit();
}

void ListCtrl::OnItemUpdateDefault(int index, SceneObject* item) {
  if (auto shows = GetItem(index)) shows->OnUpdate();
}

void ListCtrl::OnItemResetDefault(int index, SceneObject* item) {
  if (auto shows = GetItem(index)) {
    shows->OnReset();
    shows->data = {};
  }
}

void ListCtrl::OnItemSelectDefault(int index, SceneObject* part) {
  if (auto shows = GetItem(index)) shows->OnSelect(part->name);
}

void ListCtrl::OnItemSelect() {
  if (auto selected = EventSystem::Selected()) onItemSelect.Invoke({GetItemIndex(selected), selected});
}

int ListCtrl::GetItemIndex(const SceneObject* part) const {
  for (; part; part = part->Parent())
    if (part->tag == UISystem::ITEM_TAG) return part->SiblingIndex();
  return -1;
}

// --- What can be seen

void ListCtrl::OnUpdateHook() {
  BaseCtrl::OnUpdateHook();
  if (!optimize || !container || (!UpdateVisibleDirty && container->Position() == lastPosition_)) return;
  lastPosition_ = container->Position();
  UpdateVisibleDirty = false;
  const Rect view = Owner()->WorldArea();
  for (auto& item : items_) {
    if (!item || item->Children().empty()) continue;
    const Rect area = item->WorldArea();
    item->Children().front()->SetActive(area.Right() >= view.x && view.Right() >= area.x && area.Top() >= view.y &&
                                        view.Top() >= area.y);
  }
}
