/*
 * Does the delayed freeing behind Ref and the bookkeeping behind Weak. An object whose last Ref
 * drops is queued, and FreeUnheld deletes it unless it is held again by then. The destructor
 * empties the cell that Weak references share, so they read as none.
 */
#include "Engine/Core/Object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <vector>

#include "Engine/Core/Members.h"

namespace {
[[maybe_unused]] const char* const marked = mainThread = &ownThread;

std::vector<Object*>& Unheld() {  // never destroyed: static references drop their objects at the very end
  static auto& list = *new std::vector<Object*>;
  return list;
}
}  // namespace

Object::~Object() {
  if (cell_) {
    cell_->object = nullptr;
    Unpin(cell_);
  }
}

std::string Object::ToText() const { return ClassName(typeid(*this)); }

Object::Cell* Object::Observe() {
  assert(OnMainThread());
  // The first pin belongs to the object itself, so the first observer makes it two and the cell
  // outlasts whichever goes first.
  if (!cell_) cell_ = new Cell{this, 1};
  ++cell_->pins;
  return cell_;
}

void Object::Queue() {
  queued_ = true;
  Unheld().push_back(this);
}

size_t Object::FreeUnheld() {
  size_t freed = 0;
  // Runs until the list is empty, because a destructor may drop the last Ref to further objects
  // and queue them.
  for (auto& unheld = Unheld(); !unheld.empty();) {
    Object* o = unheld.back();
    unheld.pop_back();
    if (o->refs_ > 0) {
      o->queued_ = false;
      continue;
    }
    delete o;  // still marked as queued: its destructor may mention it
    ++freed;
  }
  return freed;
}

void ThrowNullObject(const std::type_info& type) {
  throw NullObject("nothing there where a " + ClassName(type) + " is needed");
}

std::string ClassName(const std::type_info& type) {
  int status = 0;
  std::unique_ptr<char, decltype(&free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), &free);
  std::string text = status == 0 ? name.get() : type.name();
  constexpr std::string_view nameless = "(anonymous namespace)::";
  return text.starts_with(nameless) ? text.substr(nameless.size()) : text;
}
