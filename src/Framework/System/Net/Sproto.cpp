/*
 * Turns objects into the compact message form and back, and squeezes runs of zeros out of the
 * result. Encode() walks a class's members in order and puts small numbers straight into the field
 * table, everything else into parts behind it; nested objects and lists go through the same
 * functions again. Decode() walks table and parts side by side and throws Damaged when lengths or
 * kinds do not fit. Pack() and Unpack() work on plain bytes and know nothing of messages.
 */
#include "Framework/System/Net/Sproto.h"

#include <cstring>

// A message: the number of its fields in 2 bytes, 2 bytes for each, then what did not fit there, each part behind its
// length in 4 bytes. A field says: even, and not 0: the number itself, plus one, times two; 0: it lies behind; odd: so
// many field numbers are passed over. All numbers begin with their lowest byte.
namespace {
constexpr int kGroup = 8;
// The largest number that fits: 2 * (0x7ffe + 1) is 0xfffe, the highest even value of 2 bytes.
constexpr int64_t kLargestInline = 0x7ffe;

void PutNumber(std::string& to, int64_t n, int size) {
  for (; size--; n >>= 8) to += static_cast<char>(n);
}

int64_t NumberAt(std::string_view bytes, size_t at, size_t size) {
  // Compares by subtraction, so that a large offset cannot overflow the sum.
  if (bytes.size() < at || bytes.size() - at < size) throw Sproto::Damaged("it ends too early");
  uint64_t n = 0;
  for (size_t i = size; i--;) n = n << 8 | static_cast<uint8_t>(bytes[at + i]);
  // Four bytes carry a sign, so ff ff ff ff is -1; two bytes stay unsigned, as counts and table
  // entries need them.
  return size == 4 ? static_cast<int32_t>(n) : static_cast<int64_t>(n);
}

bool Fits32(int64_t n) { return n == static_cast<int32_t>(n); }

void PutPart(std::string& to, std::string_view part) {
  PutNumber(to, static_cast<int64_t>(part.size()), 4);
  to += part;
}

// Cuts the next part off.
std::string_view TakePart(std::string_view& bytes) {
  // The cast undoes the sign that NumberAt() gives to 4 bytes: a length from 0x80000000 up stays
  // large and fails the check below instead of turning negative.
  const auto size = static_cast<uint32_t>(NumberAt(bytes, 0, 4));
  if (bytes.size() - 4 < size) throw Sproto::Damaged("a part is longer than the whole");
  std::string_view part = bytes.substr(4, size);
  bytes.remove_prefix(4 + size);
  return part;
}

std::string EncodeOne(const Value& v) { return v.ToObject() ? Sproto::Encode(*v.ToObject()) : v.ToStr(); }

std::string EncodeList(const JsonArray& list, const Shape& of) {
  std::string out;
  if (of.needs == Shape::Flag) {
    for (const Value& v : list) out += static_cast<char>(v.ToBool());
  } else if (of.needs == Shape::Whole) {
    if (!list.Size()) return out;
    // One number beyond 32 bits widens the whole list to 8 bytes each. The width stands in front:
    // 1 and 2 become 04, 01 00 00 00, 02 00 00 00.
    const int size = std::all_of(list.begin(), list.end(), [](auto& v) { return Fits32(v.ToLong()); }) ? 4 : 8;
    out += static_cast<char>(size);
    for (const Value& v : list) PutNumber(out, v.ToLong(), size);
  } else {
    for (const Value& v : list) PutPart(out, EncodeOne(v));
  }
  return out;
}

Value DecodeOne(std::string_view part, const Shape& shape) {
  if (shape.kind != Shape::Class) return part;
  auto object = Type::Of(*shape.type)->New();
  Sproto::Decode(part, *object);
  return object;
}

Value DecodeList(std::string_view part, const Shape& of) {
  auto list = Make<JsonArray>();
  if (of.needs == Shape::Flag) {
    for (char c : part) list->Add(c != 0);
  } else if (of.needs == Shape::Whole) {
    const size_t size = part.empty() ? 4 : static_cast<uint8_t>(part[0]);
    // Behind the width byte there must be whole numbers only: 9 bytes with width 4 hold two, 10
    // bytes are refused. An empty part is an empty list.
    if ((size != 4 && size != 8) || (!part.empty() && (part.size() - 1) % size))
      throw Sproto::Damaged("a list of numbers");
    for (size_t at = 1; at < part.size(); at += size) list->Add(NumberAt(part, at, size));
  } else {
    while (!part.empty()) list->Add(DecodeOne(TakePart(part), of));
  }
  return list;
}

Value DecodePart(std::string_view part, const Shape& shape) {
  if (shape.kind == Shape::Array) return DecodeList(part, *shape.of);
  if (shape.needs != Shape::Whole && shape.needs != Shape::Flag) return DecodeOne(part, shape);
  if (part.size() != 4 && part.size() != 8) throw Sproto::Damaged("a number");
  return NumberAt(part, 0, part.size());
}
}  // namespace

std::string Sproto::Encode(const Object& message) {
  std::string fields, parts;
  int count = 0, passed = 0;
  for (const Member& member : Type::Of(&message)->OwnMembers()) {
    const Value v = member.read(member.Where(const_cast<Object*>(&message)));
    if (v.IsNull()) {
      ++passed;
      continue;
    }
    // Empty members are gathered into one entry, written only when a filled one follows: three in
    // a row give 5, and Decode() adds 5 / 2 and the loop's own step, again 3. Such entries count
    // as fields too, and empty members at the end leave no trace.
    if (passed) PutNumber(fields, 2 * std::exchange(passed, 0) - 1, 2), ++count;
    ++count;
    const Shape& shape = *member.shape;
    const bool number = shape.kind == Shape::Base && (shape.needs == Shape::Whole || shape.needs == Shape::Flag);
    // Whatever is no number gets -1 and so takes the way of negative numbers, into a part of its
    // own.
    const int64_t n = number ? v.ToLong() : -1;
    if (n >= 0 && n <= kLargestInline) {
      // 5 is written as 12, and Decode() gets it back as 12 / 2 - 1.
      PutNumber(fields, 2 * (n + 1), 2);
      continue;
    }
    PutNumber(fields, 0, 2);
    std::string part;
    if (number)
      PutNumber(part, n, Fits32(n) ? 4 : 8);
    else
      part = shape.kind == Shape::Array ? EncodeList(*v.To<JsonArray>(), *shape.of) : EncodeOne(v);
    PutPart(parts, part);
  }
  std::string out;
  PutNumber(out, count, 2);
  return out + fields + parts;
}

size_t Sproto::Decode(std::string_view bytes, Object& message) {
  const auto members = Type::Of(&message)->OwnMembers();
  const auto count = static_cast<size_t>(NumberAt(bytes, 0, 2));
  if (bytes.size() < 2 + 2 * count) throw Damaged("it ends too early");
  std::string_view parts = bytes.substr(2 + 2 * count);
  size_t number = 0;
  for (size_t i = 0; i < count; ++i, ++number) {
    const auto field = static_cast<size_t>(NumberAt(bytes, 2 + 2 * i, 2));
    if (field % 2) {
      number += field / 2;
      continue;
    }
    // The part is taken even if the class does not know the field; otherwise the next field would
    // read the wrong part.
    const std::string_view part = field ? "" : TakePart(parts);
    if (number >= members.size()) continue;
    const Member& member = members[number];
    const Value v = field ? Value(field / 2 - 1) : DecodePart(part, *member.shape);
    // A throw here leaves the fields already written in the message.
    if (!member.write(member.Where(&message), v)) throw Damaged("a field of another kind");
  }
  return bytes.size() - parts.size();
}

// In groups of 8 bytes: one bit for each that is not 0, lowest first, then these bytes. 0xff is followed by the number
// of further groups that come as they are.
std::string Sproto::Pack(std::string_view bytes) {
  std::string out;
  size_t full = std::string::npos;  // where the number of full groups stands
  for (size_t at = 0; at < bytes.size(); at += kGroup) {
    char group[kGroup] = {};
    // A short last group is filled up with zeros, so it never counts as full and Unpack() returns
    // a multiple of 8 bytes.
    memcpy(group, bytes.data() + at, std::min<size_t>(kGroup, bytes.size() - at));
    int mask = 0;
    std::string some;
    for (int i = 0; i < kGroup; ++i)
      if (group[i]) mask |= 1 << i, some += group[i];
    if (mask != 0xff) {
      out += static_cast<char>(mask);
      full = std::string::npos;
    } else if (full != std::string::npos && out[full] != '\xff') {
      ++out[full];
    } else {
      out += '\xff';
      full = out.size();
      out += '\0';
    }
    out += some;
  }
  return out;
}

std::string Sproto::Unpack(std::string_view packed) {
  std::string out;
  auto take = [&](size_t count) {
    if (packed.size() < count) throw Damaged("it ends too early");
    std::string_view bytes = packed.substr(0, count);
    packed.remove_prefix(count);
    return bytes;
  };
  while (!packed.empty()) {
    const auto mask = static_cast<uint8_t>(take(1)[0]);
    if (mask == 0xff) {
      out += take(kGroup * (1 + static_cast<size_t>(static_cast<uint8_t>(take(1)[0]))));
      continue;
    }
    for (int i = 0; i < kGroup; ++i) out += mask >> i & 1 ? take(1)[0] : '\0';
  }
  return out;
}
