// Values by text that turn into one JSON text and back as a whole.
#pragma once
#include "Framework/Common/Data/Serialization.h"

template <class V>
class CacheBase : public Object, public ISerialize {
 public:
  // What was there before is gone.
  void Deserialize(std::string_view text) override { dict_ = Serialization::FromText<OrderedMap<V>>(text); }
  std::string Serialize() override { return Serialization::ToText(ToValue(dict_)); }

  void Set(std::string_view key, V value) { dict_[key] = std::move(value); }
  void Remove(std::string_view key) { dict_.Remove(key); }
  OrderedMap<V>& Items() { return dict_; }

 private:
  OrderedMap<V> dict_;
};
