// Shows a list of data, one item object for each entry, made from a template and placed by the layout of its container.
//
//   list->UpdateData(role->GetThings());
//   auto item = list->Get<UIThingItem>(3);
//   list->RemoveItem(item);
//
// When UpdateData returns, every item that can be seen is there and has run OnInit. Where all are equally high the
// others wait: each is no more than its place until somebody scrolls near it or asks for it. Items that leave are
// reset, switched off and used again; the last one first.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Layout.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class ListCtrlItem;

class ListCtrl : public BaseCtrl {
 public:
  ListCtrl() { UseFrames(kFrame | kLateFrame); }

  // Set in the template. The item templates are files, or objects of the window beside the container.
  std::vector<Ref<SceneObject>> itemPrefabs;  // by item type
  Weak<SceneObject> container;
  int direction = 0;               // as the template declares it; the container's layout decides
  bool useItemCache = true;        // else items that leave are destroyed, without a reset
  bool defaultHandleEvent = true;  // the events below run the hooks of ListCtrlItem
  BoundEvent onItemSelect, onItemInit, onItemUpdate, onItemReset;  // (index, item object)
  bool optimize = false;  // fills itself one item a frame, and hides the first child of what is out of sight

  // The entries; entry i belongs to item i. The list's own from then on: a removed item takes its entry along.
  Ref<JsonArray> Data;
  // Shows other entries, or the same ones anew.
  void UpdateData(Ref<JsonArray> entries = nullptr);
  template <class T>
  void UpdateData(const std::vector<T>& entries) {
    UpdateData(ToValue(entries).template To<JsonArray>());
  }

  // A new item before the one at `index`, or at the end; none, and an error line, when there is no such template.
  Found<SceneObject> Add(int type = 0, int index = -1);
  Found<ListCtrlItem> AddItem(int type = 0, int index = -1);
  template <class T>
  Found<T> Add(int type = 0, int index = -1) {
    SceneObject* item = Add(type, index);
    return item ? item->Get<T>() : nullptr;
  }

  Found<SceneObject> Get(int index);
  Found<ListCtrlItem> GetItem(int index);
  template <class T>
  Found<T> Get(int index) {
    SceneObject* item = Get(index);
    return item ? item->Get<T>() : nullptr;
  }
  // The same, but none while it waits: for who keeps up to date what is shown.
  template <class T>
  Found<T> Shown(int index) {
    return Waits(index) ? nullptr : Get<T>(index);
  }
  int ItemCount() const { return static_cast<int>(items_.size()); }
  std::vector<SceneObject*> Items();

  // As many items as there is to show, for who fills them by hand. Those that are there stay.
  void SetCount(int count);
  void Remove(int index);  // -1: all, and the data stay
  void Remove(SceneObject* item);
  void RemoveItem(ListCtrlItem* item);

  // Draws an item anew, with another entry when one is given.
  void UpdateItem(int index, const Value& entry = {});
  void UpdateAll();

  // For items: one of their buttons was tapped, and is what the input system has selected.
  void OnItemSelect();
  int GetItemIndex(const SceneObject* part) const;

  bool UpdateVisibleDirty = false;  // what can be seen is found out again in the next frame

 protected:
  virtual void OnItemSelectDefault(int index, SceneObject* part);
  virtual void OnItemResetDefault(int index, SceneObject* item);
  virtual void OnItemInitDefault(int index, SceneObject* item);
  virtual void OnItemUpdateDefault(int index, SceneObject* item);

  void OnAwake() override;
  void OnEnabledChanged(bool enabled) override;
  void OnUpdateHook() override;
  void OnLateUpdate() override;

 private:
  struct Entry {
    Weak<SceneObject> item;
    bool waits = false;  // has not shown its element of the data yet; perhaps only a place
  };
  struct Span {
    int first, end;
  };

  Ref<SceneObject> Take(int type);
  void Insert(SceneObject* item, int index);
  void Show(int index);
  void Reset(SceneObject* item);
  void Recycle(const Entry& entry);
  void PutAway(SceneObject& item);
  bool CanRefill() const;
  void Refill(size_t count);
  Routine Fill();

  bool Waits(int index) const { return index >= 0 && index < ItemCount() && items_[static_cast<size_t>(index)].waits; }
  void ShowWaiting(Span span);
  Span InSight() const;
  LayoutGroup::Lines Lines() const;
  std::vector<Entry>::iterator Find(const SceneObject* item);

  std::vector<Entry> items_;
  std::map<int, std::vector<Weak<SceneObject>>> cache_;  // by type; places as well
  Weak<ScrollView> view_;                                // on its own object, or none
  int waiting_ = 0;
  bool laidOut_ = false;  // since it came into sight
  // The upper edge of the container and the height of the view, when it last looked; none when items have moved since.
  Vec2 stands_;
  bool filling_ = false;
  Vec3 lastPosition_;
};
