/*
 * Converts loose values to numbers and text, reads numbers out of names, and searches the tree
 * below a scene object. The numeric conversions pass through Convertible, which throws for a held
 * object before Value does the work, while ToStr takes such an object too. GetChildren skips empty
 * entries and returns bare pointers that keep nothing alive; the direct search of FindChild goes
 * through that list.
 */
#include "Framework/Common/ClassExtention.h"

#include "Engine/Core/Members.h"
#include "Engine/Core/Numbers.h"

namespace {
const Value& Convertible(const Value& v) {
  if (v.Type() == Value::Held) throw std::invalid_argument("no number: " + v.ToStr());
  return v;
}
}  // namespace

int ClassExtention::ToInt(const Value& v) { return Convertible(v).ToInt(); }
int64_t ClassExtention::ToLong(const Value& v) { return Convertible(v).ToLong(); }
uint64_t ClassExtention::ToULong(const Value& v) { return Convertible(v).ToULong(); }
float ClassExtention::ToFloat(const Value& v) { return Convertible(v).ToFloat(); }
bool ClassExtention::ToBool(const Value& v) { return Convertible(v).ToBool(); }
std::string ClassExtention::ToStr(const Value& v) { return v.ToStr(); }

int ClassExtention::ParseIntAfter(std::string_view text, std::string_view prefix) {
  // The prefix counts by its length: "role12" with "role" leaves "12". Taking the smaller size
  // keeps substr from throwing when the text is shorter than the prefix.
  std::string_view digits =
      text.substr(prefix.empty() && !text.empty() ? text.size() - 1 : std::min(prefix.size(), text.size()));
  auto number = ParseWhole(digits);
  // A number that clamping would change, such as 3000000000, does not fit an int and is refused,
  // not cut down.
  if (!number || *number != ::ClampToInt(*number)) throw std::invalid_argument("no number in " + std::string(text));
  return static_cast<int>(*number);
}

std::string ClassExtention::ShortTypeName(const std::type_info& type) {
  std::string name = ClassName(type);
  // Without a colon rfind gives npos, and npos + 1 is 0, so the whole name stays.
  return name.substr(name.rfind(':') + 1);
}

std::string ClassExtention::ShortTypeName(const Object* o) { return ShortTypeName(typeid(*o)); }

std::vector<SceneObject*> ClassExtention::GetChildren(const SceneObject* parent) {
  std::vector<SceneObject*> children;
  for (auto& child : parent->Children())
    if (child) children.push_back(child.Get());
  return children;
}

Found<SceneObject> ClassExtention::FindChild(SceneObject* in, std::string_view name, bool recursive) {
  if (recursive) {
    SceneObject* found = nullptr;
    // A match makes the visitor return false, which ends the walk while `found` still points to
    // it.
    Walk(in, [&](SceneObject& o) { return !(found = o.name == name ? &o : nullptr); });
    return found;
  }
  for (SceneObject* child : GetChildren(in))
    if (child->name == name) return child;
  return nullptr;
}

bool ClassExtention::Walk(SceneObject* in, const std::function<bool(SceneObject&)>& visit) { return in->Walk(visit); }

void ClassExtention::DestroyChildren(SceneObject* parent) { parent->DestroyChildren(); }

bool ClassExtention::IsSelfOrDescendant(const SceneObject* ancestor, const SceneObject* o) {
  return o && o->IsBelow(ancestor);
}
