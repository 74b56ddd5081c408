/*
 * Keeps the one list of classes that scripts can use, filled through Add and AddForm and linked to
 * their bases whenever All() is called.
 */
#include "Framework/System/Script/ScriptClass.h"

namespace {
std::vector<std::unique_ptr<ScriptClass>>& Known() {
  // Made on first use, so it is there whichever file's initializers run first, and never
  // destroyed.
  static auto& classes = *new std::vector<std::unique_ptr<ScriptClass>>;
  return classes;
}
ScriptClass* Named(const std::string& name) {
  for (auto& one : Known())
    if (one->name == name) return one.get();
  return nullptr;
}
}  // namespace

ScriptClass& ScriptClass::Add(const char* name, const char* base, bool (*fits)(Object*)) {
  auto& made = *Known().emplace_back(std::make_unique<ScriptClass>());
  made.name = name;
  made.baseName = base;
  made.fits = fits;
  return made;
}

const std::vector<std::unique_ptr<ScriptClass>>& ScriptClass::All() {
  // Only now, since a base may have been listed after its class; an unlisted name gives null.
  for (auto& one : Known()) one->base = Named(one->baseName);
  return Known();
}

ScriptClass& ScriptClass::AddForm(const char* name, Kind kind, bool ofClass, ScriptForm form) {
  for (auto& member : members)
    if (member->name == name && member->kind == kind && member->ofClass == ofClass) {
      member->forms.push_back(std::move(form));
      return *this;
    }
  members.push_back(std::make_unique<Member>(Member{name, kind, ofClass, this, {}}));
  members.back()->forms.push_back(std::move(form));
  return *this;
}
