// A compact encoding of messages whose two sides know the fields by number. A message is a class that lists its fields
// with MEMBERS: whole numbers, flags, texts, other such classes (as Ref) and lists of these. The first has number 0.
#pragma once
#include "Engine/Core/Members.h"

namespace Sproto {
struct Damaged : std::runtime_error {
  using runtime_error::runtime_error;
};

// What is held by an empty reference is left out.
std::string Encode(const Object& message);
// Fields that it does not bring keep their values, and those that the class does not know are passed over. Returns how
// many bytes it took.
size_t Decode(std::string_view bytes, Object& message);

// Shortens runs of zeros. Unpacked, it may end in some zeros more.
std::string Pack(std::string_view bytes);
std::string Unpack(std::string_view packed);
}  // namespace Sproto
