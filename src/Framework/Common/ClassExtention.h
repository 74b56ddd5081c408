// Lenient conversions of loose values, and what the game often does with the tree of scene objects and its rectangles.
#pragma once
#include "Engine/Scene/SceneObject.h"

class ScrollView;
class Text;

namespace ClassExtention {
// A text that does not read as the asked kind gives 0 or false. An object is nothing that converts to a number: an
// error.
int ToInt(const Value& v);
int64_t ToLong(const Value& v);
uint64_t ToULong(const Value& v);
float ToFloat(const Value& v);
bool ToBool(const Value& v);
std::string ToStr(const Value& v);

// The whole number behind the prefix, or the last character without one. Anything else there is an error.
int ParseIntAfter(std::string_view text, std::string_view prefix = "");
// Without its namespace.
std::string ShortTypeName(const std::type_info& type);
std::string ShortTypeName(const Object* o);  // of its class

std::vector<SceneObject*> GetChildren(const SceneObject* parent);
inline std::vector<SceneObject*> GetChildObjects(const SceneObject* parent) { return GetChildren(parent); }
// A direct child; or, recursive, the first of that name in the whole tree, the object itself included.
Found<SceneObject> FindChild(SceneObject* in, std::string_view name, bool recursive = false);
template <class T>
Found<T> FindChild(SceneObject* in, std::string_view name, bool recursive = false) {
  if (!recursive) {
    SceneObject* child = FindChild(in, name);
    return child ? child->Get<T>() : nullptr;
  }
  for (T* t : in->GetAllBelow<T>(true))
    if (t->Owner()->name == name) return t;
  return nullptr;
}
// The object and everything below it, depth first, until `visit` says false; then false.
bool Walk(SceneObject* in, const std::function<bool(SceneObject&)>& visit);
template <class T>
T* GetOrAddComponent(SceneObject* o) {
  return o->GetOrAdd<T>();
}
void DestroyChildren(SceneObject* parent);
bool IsSelfOrDescendant(const SceneObject* ancestor, const SceneObject* o);

// The rectangle of an element of the interface, measured in its canvas.
Rect GetRect(const SceneObject* element);
Vec2 GetSize(const SceneObject* element);
void SetSize(SceneObject* element, float width, float height);
void SetRect(SceneObject* element, const Rect& rect);
void LogOffsets(const SceneObject* element);

// Moves the content; the position of its pivot, as ScrollToEnd does when the content is larger than the view.
void ScrollTo(ScrollView* view, float x, float y);
void ScrollToEnd(ScrollView* view);
void SetTextId(Text* text, const Value& id);
}  // namespace ClassExtention
