// Objects that come and go often are parked here instead of being destroyed: a queue for each key, the oldest goes
// first.
#pragma once
#include <deque>
#include <functional>
#include <optional>
#include <unordered_map>

#include "Engine/Core/Convert.h"

// Whoever wants to hear of it when its object is parked and used again.
class IObjectPoolEntity {
 public:
  virtual ~IObjectPoolEntity() = default;
  virtual void __OnInit() {}    // handed out again; not when it is new
  virtual void __OnRemove() {}  // parked
  Value __Key;                  // what it was made for
};

template <class K, class V>
class KeyedQueuePool {
 public:
  virtual ~KeyedQueuePool() = default;

  // A parked object of the key, or a new one.
  virtual Ref<V> Get(const K& key) {
    auto queue = queues_.find(key);
    if (queue != queues_.end() && !queue->second.empty()) {
      Ref<V> object = std::move(queue->second.front());
      queue->second.pop_front();
      if (IsUsable(object)) {
        OnReuse(object);
        return object;
      }
    }
    Ref<V> made = Create(key);
    if (made) SetKey(made, key);
    return made;
  }
  // Parks an object until its key is asked for. Parking it again changes nothing.
  virtual void Recycle(const Ref<V>& object) {
    auto key = KeyOf(object);
    if (!key) throw std::invalid_argument("an object without a key cannot be kept for later");
    auto& queue = queues_[*key];
    if (std::find(queue.begin(), queue.end(), object) != queue.end()) return;
    OnRecycle(object);
    queue.push_back(object);
  }
  virtual void Clear() { queues_.clear(); }

  std::function<Ref<V>(const K&)> Factory;

 protected:
  virtual Ref<V> Create(const K& key) { return Factory ? Factory(key) : nullptr; }
  virtual std::optional<K> KeyOf(const Ref<V>& object) const {
    auto* entity = AsEntity(object);
    return entity ? std::optional<K>(FromValue<K>(entity->__Key)) : std::nullopt;
  }
  virtual bool IsUsable(const Ref<V>& object) const { return true; }
  virtual void OnRecycle(const Ref<V>& object) {
    if (auto* entity = AsEntity(object)) entity->__OnRemove();
  }
  virtual IObjectPoolEntity* AsEntity(const Ref<V>& object) const {
    return dynamic_cast<IObjectPoolEntity*>(object.Get());
  }
  virtual void SetKey(const Ref<V>& object, const K& key) {
    if (auto* entity = AsEntity(object)) entity->__Key = ToValue(key);
  }
  virtual void OnReuse(const Ref<V>& object) {
    if (auto* entity = AsEntity(object)) entity->__OnInit();
  }

 private:
  std::unordered_map<K, std::deque<Ref<V>>> queues_;
};
