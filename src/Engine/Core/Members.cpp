/*
 * Keeps the known classes by type, by name and in order of registration, and reads, writes or
 * calls their members by name. The Type constructor fills the registry, which is made on first use
 * so that static Type objects can register in whatever order they are built. A lookup by name
 * takes the object's dynamic type through Type::Of, then Find walks up its bases.
 */
#include "Engine/Core/Members.h"

#include <set>
#include <unordered_map>

#include "Engine/Core/Log.h"

MEMBERS_USUAL()

namespace {
struct Registry {
  std::unordered_map<std::type_index, const Type*> byType;
  std::unordered_map<std::string_view, const Type*> byName;
  std::vector<const Type*> inOrder;
  std::set<std::string_view> ambiguous;
};
Registry& Known() {
  static auto& registry = *new Registry;
  return registry;
}
}  // namespace

Type::Type(const char* name, const std::type_info& self, const std::type_info& base, Object* (*make)(),
           std::span<const Member> members)
    : name_(name), base_(&base), make_(make), members_(members) {
  Known().byType[self] = this;
  // The first class keeps the name. A second one only marks it as ambiguous, so Named logs an
  // error and still returns the first.
  if (!Known().byName.try_emplace(name_, this).second) Known().ambiguous.insert(name_);
  Known().inOrder.push_back(this);
}

const Type* Type::Named(std::string_view name) {
  if (Known().ambiguous.contains(name)) Log::Error("two classes are called {0}", {name});
  auto it = Known().byName.find(name);
  return it == Known().byName.end() ? nullptr : it->second;
}

// Asked for every object that is copied or read: the answers of late are found by address, without its long name.
const Type* Type::Of(const std::type_info& type) {
  struct Late {
    const std::type_info* type;
    const Type* found;
  };
  static thread_local Late late[256];
  // One slot for each address: with an alignment of 8, types 2048 bytes apart share a slot and
  // replace each other. The comparison of the full address keeps a shared slot from giving a wrong
  // answer.
  Late& one = late[reinterpret_cast<uintptr_t>(&type) / alignof(std::type_info) % std::size(late)];
  if (one.type == &type) return one.found;
  auto it = Known().byType.find(type);
  if (it == Known().byType.end()) return nullptr;  // perhaps it is registered later
  one = {&type, it->second};
  return it->second;
}

std::vector<const Type*> Type::All() { return Known().inOrder; }

bool Type::Is(const Type* base) const {
  for (const Type* t = this; t; t = t->Base())
    if (t == base) return true;
  return false;
}

const Member* Type::Find(std::string_view name) const {
  // The class itself comes before its bases, so its member hides an inherited one of the same
  // name.
  for (const Type* t = this; t; t = t->Base())
    for (const Member& m : t->members_)
      if (m.name == name) return &m;
  return nullptr;
}

const Member* FindMember(const Object* o, std::string_view name) {
  const Type* t = o ? Type::Of(o) : nullptr;
  return t ? t->Find(name) : nullptr;
}

Value GetMember(Object* o, std::string_view name) {
  const Member* m = FindMember(o, name);
  if (!m) return {};
  Args none;
  return m->IsField() ? m->read(m->Where(o)) : m->invoke(o, m->method, none);
}

bool SetMember(Object* o, std::string_view name, const Value& v) {
  const Member* m = FindMember(o, name);
  if (!m) return false;
  if (m->IsField()) return m->write(m->Where(o), v);
  // A method gets the value as its one argument. Its result is dropped, so true says only that it
  // was called.
  Args args{v};
  m->invoke(o, m->method, args);
  return true;
}

Value CallMember(Object* o, std::string_view name, Args args) {
  const Member* m = FindMember(o, name);
  return m && m->method ? m->invoke(o, m->method, args) : Value();
}

GameCallback MethodOf(Object* o, std::string_view name) {
  const Member* m = FindMember(o, name);
  return m && m->method ? GameCallback(o, *m) : GameCallback();
}
