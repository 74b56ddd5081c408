// A map by text that keeps the order of insertion. It lies under JSON objects and all registries, bags and books.
//
//   row["atk"] = 5;                             // "atk" is hashed by the compiler
//   for (auto [id, role] : roles.Each()) ...    // the map may change: what is added is met, what is removed is not
//   for (auto& [id, role] : roles.Each()) ...   // without copies, where nothing is added or removed meanwhile
#pragma once
#include <bit>
#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

#include "Engine/Core/Value.h"

constexpr uint32_t HashOf(std::string_view s) {
  uint32_t h = 2166136261u;
  for (char c : s) h = (h ^ static_cast<uint8_t>(c)) * 16777619u;
  return h ^ h >> 15;
}

// A key to look up. A literal is hashed when the program is compiled, any other text when it comes.
struct Name {
  std::string_view text;
  uint32_t hash;
  template <size_t N>
  consteval Name(const char (&s)[N]) : text(s, N - 1), hash(HashOf(text)) {}
  Name(const std::string& s) : text(s), hash(HashOf(s)) {}
  Name(std::string_view s) : text(s), hash(HashOf(s)) {}
  Name(const SharedText& s) : Name(s.View()) {}
};

template <class V>
class OrderedMap {
  struct Item {
    SharedText key;
    V value;
  };
  struct Entry : Item {
    uint32_t hash;
    bool used;  // a removed entry stays as a hole until nobody walks
  };

 public:
  OrderedMap() = default;
  OrderedMap(const OrderedMap& m) : all_(m.all_), index_(m.index_), used_(m.used_) {}
  OrderedMap(OrderedMap&& m) noexcept
      : all_(std::move(m.all_)), index_(std::move(m.index_)), used_(std::exchange(m.used_, 0)) {}
  OrderedMap& operator=(OrderedMap m) noexcept {
    std::swap(all_, m.all_);
    std::swap(index_, m.index_);
    std::swap(used_, m.used_);
    return *this;
  }

  size_t Size() const { return used_; }
  bool Empty() const { return used_ == 0; }

  // The value, or none. The pointer holds until something is added.
  V* Find(const Name& n) {
    size_t at = Where(n);
    return at == kNone ? nullptr : &all_[at].value;
  }
  const V* Find(const Name& n) const { return const_cast<OrderedMap*>(this)->Find(n); }
  bool Has(const Name& n) const { return Find(n); }
  // A copy of the value, or an empty one.
  V Get(const Name& n) const {
    const V* v = Find(n);
    return v ? *v : V{};
  }
  V& operator[](const Name& n) {
    if (V* v = Find(n)) return *v;
    return Add(SharedText(n.text), n.hash);
  }
  // As above, with a key text that others share.
  V& At(const SharedText& key) {
    Name n(key);
    if (V* v = Find(n)) return *v;
    return Add(key, n.hash);
  }
  // For a known count of entries to come.
  void Reserve(size_t count) {
    all_.reserve(all_.size() + count);
    if (all_.size() + count > kFew) Index(all_.size() + count);
  }
  bool Remove(const Name& n) {
    size_t at = Where(n);
    if (at == kNone) return false;
    [[maybe_unused]] V gone = std::move(all_[at].value);  // ends last: its end may come back here
    all_[at].value = V{};
    all_[at].used = false;
    if (--used_ == 0 && !walks_) Clear();
    return true;
  }
  void Clear() {
    if (walks_) {
      for (Entry& e : all_) e.used = false, e.value = V{};
    } else {
      all_.clear();
      index_.clear();
    }
    used_ = 0;
  }

  // Walks in order. A loop that takes copies may do to the map what it likes.
  class Walk {
   public:
    explicit Walk(const OrderedMap& m) : m_(m) {
      ++m_.walks_;
      Skip();
    }
    Walk(const Walk&) = delete;
    ~Walk() { --m_.walks_; }
    struct Step {
      Walk* walk;
      bool operator!=(int) const { return walk->at_ < walk->m_.all_.size(); }
      void operator++() {
        ++walk->at_;
        walk->Skip();
      }
      const Item& operator*() const { return walk->m_.all_[walk->at_]; }
    };
    Step begin() { return {this}; }
    int end() { return 0; }

   private:
    void Skip() {
      while (at_ < m_.all_.size() && !m_.all_[at_].used) ++at_;
    }
    const OrderedMap& m_;
    size_t at_ = 0;
  };
  Walk Each() const& { return Walk(*this); }
  Walk Each() const&& = delete;  // the map would be gone before the loop begins

 private:
  static constexpr size_t kNone = SIZE_MAX;
  static constexpr size_t kFew = 6;  // so few are found faster without an index

  size_t Where(const Name& n) const {
    if (index_.empty()) {
      for (size_t i = 0; i < all_.size(); ++i)
        if (Is(all_[i], n)) return i;
      return kNone;
    }
    for (uint32_t i = n.hash; uint32_t at = index_[i & (index_.size() - 1)]; ++i)
      if (Is(all_[at - 1], n)) return at - 1;
    return kNone;
  }
  static bool Is(const Entry& e, const Name& n) {
    if (e.hash != n.hash || !e.used) return false;
    const std::string_view key = e.key;
    return key.size() == n.text.size() &&
           memcmp(key.data(), n.text.data(), n.text.size()) == 0;  // of a literal: one comparison
  }

  V& Add(SharedText key, uint32_t hash) {
    if (all_.size() >= kFew && (all_.size() + 1) * 3 >= index_.size() * 2) Rebuild();
    all_.push_back({{std::move(key), V{}}, hash, true});
    if (!index_.empty()) Put(all_.size() - 1);
    ++used_;
    return all_.back().value;
  }
  void Put(size_t at) {
    uint32_t i = all_[at].hash;
    while (index_[i & (index_.size() - 1)]) ++i;
    index_[i & (index_.size() - 1)] = static_cast<uint32_t>(at + 1);
  }
  void Rebuild() {
    if (!walks_) std::erase_if(all_, [](const Entry& e) { return !e.used; });
    Index(all_.size() + 1);
  }
  void Index(size_t entries) {
    index_.assign(std::bit_ceil(entries * 3 / 2 + 2), 0);
    for (size_t i = 0; i < all_.size(); ++i) Put(i);
  }

  std::vector<Entry> all_;
  std::vector<uint32_t> index_;  // position + 1 by hash, open addressing
  size_t used_ = 0;
  mutable int walks_ = 0;
};
