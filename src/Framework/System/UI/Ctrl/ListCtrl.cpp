/*
 * Keeps items_ in step with the first children of the container and fills it from Data. An entry
 * either shows its element or waits, and waiting_ counts those that wait. Objects come from Take,
 * out of cache_ or copied from a template, and leave through Recycle and PutAway. UpdateData
 * refills in place, adds one item a frame, or adds all at once; Show turns a waiting entry into a
 * filled one, for OnLateUpdate or for whoever calls Get. An object's name is its type number, by
 * which PutAway files it, so items must keep their names.
 */
#include "Framework/System/UI/Ctrl/ListCtrl.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Calls.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/ScrollView.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(ListCtrl, BaseCtrl, itemPrefabs, container, direction, useItemCache, defaultHandleEvent, onItemSelect,
        onItemInit, onItemUpdate, onItemReset, optimize, UpdateAll)

namespace {
constexpr int kPlace = -1;  // the type of what only keeps room for an item
constexpr const char* kPlaceName = "-1";
}  // namespace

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
    // An empty slot stays, so that the index in itemPrefabs remains the type.
    if (!given) continue;
    itemPrefabs[type] = given->CopyTemplate();
    itemPrefabs[type]->name = std::to_string(type);
    itemPrefabs[type]->SetActive(true);
    if (!given->IsTemplate()) given->SetActive(false);
  }
  view_ = Owner()->Get<ScrollView>();
  if (view_)
    view_->fillAll = [this] {
      // Read before ShowWaiting brings waiting_ down; it tells the view whether anything had to be
      // filled in.
      const bool missing = waiting_ > 0;
      ShowWaiting({0, ItemCount()});
      return missing;
    };
  if (!container) return;
  for (SceneObject* child : ClassExtention::GetChildren(container.Get())) {
    AddLayoutElement(child);
    Insert(child, -1);
  }
}

void ListCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  // Until the next late update InSight goes by the height of the screen, not of the view.
  laidOut_ = false;
  if (!enabled || !filling_) return;
  // Fill goes on from ItemCount(), so starting it again adds only what is still lacking.
  StopRoutine("Fill");
  StartRoutine(Fill(), "Fill");
}

// --- Data

void ListCtrl::UpdateData(Ref<JsonArray> entries) {
  Wake();
  if (entries) Data = entries;
  if (CanRefill()) return Refill(Data ? Data->Size() : 0);
  Remove(-1);
  // Set while inactive too, since OnEnabledChanged starts Fill when it sees this. It has to follow
  // Remove(-1), which clears it.
  filling_ = optimize;
  if (optimize && Owner()->Active()) StartRoutine(Fill(), "Fill");  // else as soon as it comes into sight
  for (size_t i = 0; !optimize && Data && i < Data->Size(); ++i) Add();
}

// What stays keeps its place and is filled anew: half the work of taking it away and putting it back.
void ListCtrl::Refill(size_t count) {
  // With 5 items and 3 entries, items 4 and 3 are recycled and 2 to 0 are reset and wait. With 8
  // entries all five stay, and three are added behind them.
  const size_t staying = std::min(count, items_.size());
  for (size_t i = items_.size(); i--;) {
    if (i >= staying) {
      Recycle(items_[i]);
    } else if (!items_[i].waits) {
      Reset(items_[i].item.Get());
      // Set after the reset only: the reset hook asks for the item through Get, which would fill a
      // waiting one again.
      items_[i].waits = true;
    }
  }
  items_.resize(staying);
  // Places need a known line height. Without one, the loop at the end adds real items instead.
  const bool mayWait = Lines().apart > 0;
  while (mayWait && items_.size() < count) {
    Ref<SceneObject> place = Take(kPlace);
    // Cached objects remain children of the container, so the place has to move in front of them
    // for its sibling index to match its entry.
    place->SetSiblingIndex(ItemCount());
    items_.push_back({place, true});
  }
  // Everything waits at this point: what stayed has been reset, and what was added is only a
  // place.
  waiting_ = ItemCount();
  ShowWaiting(InSight());
  while (items_.size() < count) Add();
}

bool ListCtrl::CanRefill() const {
  // Shown items must be of type 0, since that is the type that Show puts in for a place. An empty
  // list qualifies as well.
  auto isPlain = [](const Entry& entry) { return entry.item && (entry.waits || entry.item->name == "0"); };
  return !optimize && useItemCache && std::ranges::all_of(items_, isPlain);
}

Routine ListCtrl::Fill() {
  filling_ = true;
  // Data is looked at anew each frame, so entries added or removed in the meantime count.
  while (Data && ItemCount() < static_cast<int>(Data->Size())) {
    Add();
    UpdateVisibleDirty = true;
    co_await EndOfFrame();
  }
  filling_ = false;
}

void ListCtrl::UpdateItem(int index, const Value& entry) {
  const bool isNew = !entry.IsNull() && Data && index >= 0 && index < static_cast<int>(Data->Size());
  if (isNew) Data->items[static_cast<size_t>(index)] = entry;
  // The new entry is in Data already, and the item takes it from there when it is shown.
  if (Waits(index)) return;
  if (auto shows = GetItem(index); shows && isNew) shows->data = entry;
  onItemUpdate.Invoke({index, Get(index)});
}

void ListCtrl::UpdateAll() {
  for (int i = 0; i < ItemCount(); ++i) UpdateItem(i);
}

// --- Items

Found<SceneObject> ListCtrl::Get(int index) {
  if (index < 0 || index >= ItemCount()) return nullptr;
  // Asking for a waiting item fills it, so callers never get a bare place.
  if (Waits(index)) Show(index);
  return items_[static_cast<size_t>(index)].item.Get();
}

std::vector<SceneObject*> ListCtrl::Items() {
  std::vector<SceneObject*> items;
  // This fills whatever still waits, so it costs as much as building the whole list.
  for (int i = 0; i < ItemCount(); ++i) items.push_back(Get(i));
  return items;
}

std::vector<ListCtrl::Entry>::iterator ListCtrl::Find(const SceneObject* item) {
  return std::ranges::find_if(items_, [&](const Entry& entry) { return entry.item == item; });
}

Found<ListCtrlItem> ListCtrl::GetItem(int index) { return Get<ListCtrlItem>(index); }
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
    // A type without cached objects has no entry in the map, so back() above always finds one.
    if (cached->second.empty()) cache_.erase(cached);
    item->SetActive(true);
    return item;
  }
  if (type == kPlace) {
    Ref<SceneObject> place = SceneObject::New(kPlaceName, &*container);
    // As high as a line of real items, so that the content keeps its length while they are
    // missing.
    place->SetSize({0, Lines().high});
    place->tag = UISystem::ITEM_TAG;
    return place;
  }
  const bool known = type >= 0 && type < std::ssize(itemPrefabs);
  Ref<SceneObject> prefab = known ? itemPrefabs[static_cast<size_t>(type)] : nullptr;
  if (prefab) return prefab->Copy(&*container);
  logError("{0}: there is no template for items of type {1}", {ToText(), type});
  return nullptr;
}

void ListCtrl::Insert(SceneObject* item, int index) {
  // An object that is listed already stays where it is, and no event is raised.
  if (Find(item) != items_.end()) return;
  if (index < 0 || index > ItemCount()) index = ItemCount();
  items_.insert(items_.begin() + index, {item});
  // Forgetting the last position makes OnLateUpdate look again, since other items may be in sight
  // now.
  stands_ = {};
  item->SetSiblingIndex(index);
  item->tag = UISystem::ITEM_TAG;
  Show(index);
}

void ListCtrl::Show(int index) {
  Entry& entry = items_[static_cast<size_t>(index)];
  // Cleared before the event is raised: Get(index) would otherwise call Show again without end.
  if (std::exchange(entry.waits, false)) --waiting_;
  // An item kept by Refill is a real object still and goes straight to the event; only a place is
  // exchanged. Take(0) finds a template then, because Lines() gives no height without one.
  if (SceneObject* place = entry.item.Get(); place->name == kPlaceName) {
    Ref<SceneObject> item = Take(0);
    item->SetSiblingIndex(index);
    item->tag = UISystem::ITEM_TAG;
    items_[static_cast<size_t>(index)].item = item;
    // Moves the place from index + 1 to the end, so the items behind regain their indices.
    PutAway(*place);
  }
  (onItemInit.Any() ? onItemInit : onItemUpdate).Invoke({index, Get(index)});
}

void ListCtrl::SetCount(int count) {
  while (ItemCount() > count) Remove(ItemCount() - 1);
  // Add returns none when there is no template, which ends the loop.
  while (ItemCount() < count && Add()) {
  }
}

void ListCtrl::Remove(int index) {
  if (Waits(index)) {
    const auto at = static_cast<size_t>(index);
    // A waiting item has no data of its own to compare, so the entry is taken out by index.
    if (Data && at < Data->Size()) Data->items.erase(Data->items.begin() + index);
    Recycle(items_[at]);
    items_.erase(items_.begin() + index);
    stands_ = {};
    --waiting_;
    return;
  }
  // An index out of range gives no object, and nothing is removed.
  if (index != -1) return Remove(Get(index).Get());
  // From the last one down, so that each still stands at its index when it is reset.
  for (size_t i = items_.size(); i--;) Recycle(items_[i]);
  items_.clear();
  waiting_ = 0;
  filling_ = false;
  StopRoutine("Fill");
}

void ListCtrl::Remove(SceneObject* item) {
  auto at = Find(item);
  if (!item || at == items_.end()) return;
  // `item` may be a mere place that Get exchanges for another object, so the removal goes on with
  // what Get returns. That one no longer waits.
  if (at->waits) return Remove(Get(static_cast<int>(at - items_.begin())).Get());
  // Recycle may destroy the object, and it is still needed for the search after that.
  Ref<SceneObject> keep(item);
  if (auto shows = item->Get<ListCtrlItem>(); shows && !shows->data.IsNull() && Data) {
    // Of equal entries the one at the item's place.
    auto& entries = Data->items;
    // With the data 7, 7, 9, removing item 1 erases the second 7. When the element at the index
    // differs, the first equal one goes.
    const auto index = static_cast<size_t>(at - items_.begin());
    auto entry = index < entries.size() && entries[index] == shows->data
                     ? entries.begin() + (at - items_.begin())
                     : std::find(entries.begin(), entries.end(), shows->data);
    if (entry != entries.end()) entries.erase(entry);
  }
  Recycle({item});
  // Searched anew, because the reset event ran in between and its listeners may have changed
  // items_.
  items_.erase(Find(item));
  stands_ = {};
}

void ListCtrl::RemoveItem(ListCtrlItem* item) {
  if (item) Remove(item->Owner());
}

void ListCtrl::Recycle(const Entry& entry) {
  if (!entry.item) return;
  // A waiting item was reset already or never filled. The reset comes before PutAway, which
  // changes the sibling index that it reports.
  if (useItemCache && !entry.waits) Reset(entry.item.Get());
  PutAway(*entry.item);
}

void ListCtrl::PutAway(SceneObject& item) {
  const auto type = ParseWhole(item.name);  // none for one that the window's template placed here
  // Behind all listed items, so that their sibling indices go on matching their entries.
  item.MoveToLast();
  item.SetActive(false);
  if (useItemCache && type)
    cache_[static_cast<int>(*type)].push_back(&item);
  else
    item.Destroy();
}

void ListCtrl::Reset(SceneObject* item) {
  onItemReset.Invoke({GetItemIndex(item), item});
  Calls::CancelBelow(*item);
}

// --- What waits out of sight

// Only where all items are equally high: else nobody knows what can be seen before everything is there.
LayoutGroup::Lines ListCtrl::Lines() const {
  auto group = container ? container->Get<LayoutGroup>() : nullptr;
  // Empty lines have a distance of 0, which makes Refill create no places and InSight count
  // everything as seen.
  if (!view_ || !view_->vertical || view_->content != container || !group || !group->Enabled()) return {};
  return !itemPrefabs.empty() && itemPrefabs[0] ? group->LinesOf(*itemPrefabs[0]) : LayoutGroup::Lines();
}

// One line more above and below, so that whoever goes on by key finds the next one.
ListCtrl::Span ListCtrl::InSight() const {
  const LayoutGroup::Lines lines = Lines();
  if (lines.apart <= 0) return {0, ItemCount()};
  const float above = view_->Above();
  const float high = laidOut_ ? view_->ViewSize().y : Screen::Size().y;
  const int top = std::max(0, static_cast<int>(above / lines.apart) - 1),
            bottom = static_cast<int>(std::ceil((above + high) / lines.apart)) + 1, count = (bottom - top) * lines.each;
  const int first = std::clamp(ItemCount() - count, 0, top * lines.each);  // the list may have become shorter
  return {first, std::min(first + count, ItemCount())};
}

void ListCtrl::ShowWaiting(Span span) {
  for (int i = span.first; i < span.end; ++i)
    if (Waits(i)) Show(i);
}

void ListCtrl::OnLateUpdate() {
  BaseCtrl::OnLateUpdate();
  laidOut_ = true;
  if (waiting_ == 0) return;
  const Vec2 stands{container->OffsetMax().y, view_->ViewSize().y};
  // Looks only when the content was scrolled, the view changed its height, or stands_ was cleared
  // by an insertion or removal.
  if (std::exchange(stands_, stands) != stands) ShowWaiting(InSight());
}

// --- The hooks of the items

void ListCtrl::OnItemInitDefault(int index, SceneObject* item) {
  if (!Get(index)) return;
  auto* shows = item->GetOrAdd<ListCtrlItem>();
  shows->list = this;
  // Items beyond the end of Data, as SetCount can make them, are initialised without an entry.
  if (Data && index < static_cast<int>(Data->Size())) shows->data = Data->At(static_cast<size_t>(index));
  shows->OnInit();
}

void ListCtrl::OnItemUpdateDefault(int index, SceneObject* item) {
  if (auto shows = GetItem(index)) shows->OnUpdate();
}

void ListCtrl::OnItemResetDefault(int index, SceneObject* item) {
  if (auto shows = GetItem(index)) {
    // OnReset comes first, so that it can still read the data it lets go of.
    shows->OnReset();
    shows->data = {};
  }
}

void ListCtrl::OnItemSelectDefault(int index, SceneObject* part) {
  if (auto shows = GetItem(index)) shows->OnSelect(part->name);
}

void ListCtrl::OnItemSelect() {
  // A selected object outside every item gives index -1, for which the default hook finds no item.
  if (auto selected = EventSystem::Selected()) onItemSelect.Invoke({GetItemIndex(selected), selected});
}

int ListCtrl::GetItemIndex(const SceneObject* part) const {
  // The nearest tagged ancestor counts, so in nested lists this is the index within the inner one.
  for (; part; part = part->Parent())
    if (part->tag == UISystem::ITEM_TAG) return part->SiblingIndex();
  return -1;
}

// --- What can be seen

void ListCtrl::OnUpdateHook() {
  BaseCtrl::OnUpdateHook();
  // The areas are compared only after the container has moved or when somebody has set the flag.
  if (!optimize || !container || (!UpdateVisibleDirty && container->Position() == lastPosition_)) return;
  lastPosition_ = container->Position();
  UpdateVisibleDirty = false;
  const Rect view = Owner()->WorldArea();
  for (auto& [item, waits] : items_) {
    if (!item || item->Children().empty()) continue;
    const Rect area = item->WorldArea();
    // Only the child is switched, so the item keeps its room in the layout. Areas that merely
    // touch count as seen.
    item->Children().front()->SetActive(area.Right() >= view.x && view.Right() >= area.x && area.Top() >= view.y &&
                                        view.Top() >= area.y);
  }
}
