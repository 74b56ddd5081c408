// Between loose values and the types of the program: one place for handler arguments, template fields, JSON and
// scripts. A type of its own joins by a specialisation of Convert.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Json.h"

// Chooses the conversion by the type at compile time. Numbers, enums and text report true whatever
// the value was; only pointers and references can be refused here.
template <class T>
struct Convert {
  static Value From(const T& v) { return Value(v); }
  // False when the value is nothing that fits; `to` is then empty.
  static bool To(const Value& v, T& to) {
    // bool and uint64_t are integral types too, so they have to be asked for before the general
    // integral branch.
    if constexpr (std::is_same_v<T, bool>) {
      to = v.ToBool();
    } else if constexpr (std::is_enum_v<T>) {
      to = static_cast<T>(v.ToInt());
    } else if constexpr (std::is_same_v<T, uint64_t>) {
      to = v.ToULong();
    } else if constexpr (std::is_integral_v<T>) {
      // Types wider than four bytes go through ToLong, or the upper half of the number would be
      // lost.
      if constexpr (sizeof(T) > 4)
        to = static_cast<T>(v.ToLong());
      else
        to = static_cast<T>(v.ToInt());
    } else if constexpr (std::is_floating_point_v<T>) {
      to = static_cast<T>(v.ToDouble());
    } else if constexpr (std::is_same_v<T, std::string>) {
      to = v.ToStr();
    } else if constexpr (std::is_same_v<T, Value>) {
      to = v;
    } else if constexpr (std::is_pointer_v<T>) {
      to = dynamic_cast<T>(v.ToObject());
      // Null fits and leaves the pointer empty. An object of another class casts to null and gives
      // false.
      return to || v.IsNull();
    } else {
      static_assert(
          requires { typename T::Target; }, "give this type a Convert of its own");
      to = dynamic_cast<typename T::Target*>(v.ToObject());
      return to || v.IsNull();
    }
    return true;
  }
};

template <class T>
struct Convert<std::vector<T>> {
  static Value From(const std::vector<T>& list) {
    auto array = Make<JsonArray>();
    for (const T& item : list) array->Add(Convert<T>::From(item));
    return array;
  }
  static bool To(const Value& v, std::vector<T>& to) {
    to.clear();
    auto array = v.To<JsonArray>();
    // Null counts as an empty list. Anything else that is no array is refused, with the list
    // already cleared.
    if (!array) return v.IsNull();
    bool all = true;
    for (const Value& item : *array) {
      // An item that does not fit still takes its place, so positions stay those of the array:
      // reading [[1, 2], "x"] as Vec2 gives two points, the second (0, 0), and false.
      T element{};
      all &= Convert<T>::To(item, element);
      to.push_back(std::move(element));
    }
    return all;
  }
};

template <class T>
struct Convert<OrderedMap<T>> {
  static Value From(const OrderedMap<T>& map) {
    auto object = Make<JsonObject>();
    for (auto [key, item] : map.Each()) object->Set(key, Convert<T>::From(item));
    return object;
  }
  static bool To(const Value& v, OrderedMap<T>& to) {
    to.Clear();
    auto object = v.To<JsonObject>();
    if (!object) return v.IsNull();
    bool all = true;
    // With &= the conversion runs for the remaining members even after one has failed.
    for (auto [key, item] : object->Each()) all &= Convert<T>::To(item, to.At(key));
    return all;
  }
};

template <class T>
Value ToValue(const T& v) {
  return Convert<T>::From(v);
}
// Drops the answer of To: a value that does not fit gives what To left in a fresh T, with no sign
// of the failure.
template <class T>
T FromValue(const Value& v) {
  T to{};
  Convert<T>::To(v, to);
  return to;
}
