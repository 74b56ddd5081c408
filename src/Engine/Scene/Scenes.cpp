/*
 * Holds the root objects of the running scene and swaps one scene for another. Asking for a scene
 * merely queues a SceneLoad; ChangeNow takes at most one allowed load per call, ends the roots
 * that are not kept and copies the new scene's template in. All of it shares one State, which
 * Clear empties.
 */
#include "Engine/Scene/Scenes.h"

#include "Engine/Scene/Calls.h"
#include "Engine/Scene/Templates.h"

namespace {
struct State {
  std::vector<Ref<SceneObject>> roots;
  std::vector<Weak<SceneObject>> kept;
  std::vector<Ref<SceneLoad>> loads;
  std::string current;
};
State& Get() {
  static auto& state = *new State;
  return state;
}
}  // namespace

std::vector<Ref<SceneObject>>& Scenes::RootList() { return Get().roots; }
const std::vector<Ref<SceneObject>>& Scenes::Roots() { return Get().roots; }
const std::string& Scenes::Current() { return Get().current; }

void Scenes::Load(const std::string& name) { LoadLater(name); }

Ref<SceneLoad> Scenes::LoadLater(const std::string& name) {
  auto load = Make<SceneLoad>(name);
  Get().loads.push_back(load);
  return load;
}

void Scenes::Keep(SceneObject* root) { Get().kept.push_back(root->Root()); }

Found<SceneObject> Scenes::Find(std::string_view name) {
  for (auto& root : std::vector<Ref<SceneObject>>(Roots())) {
    if (!root || !root->Active()) continue;
    SceneObject* found = nullptr;
    root->Walk([&](SceneObject& o) {
      if (o.Active() && o.name == name) found = &o;
      return !found;
    });
    if (found) return found;
  }
  return nullptr;
}

void Scenes::ChangeNow() {
  State& s = Get();
  for (auto& load : s.loads) load->progress = load->allowed ? 1.f : 0.9f;
  auto ready = std::find_if(s.loads.begin(), s.loads.end(), [](auto& load) { return load->allowed; });
  if (ready == s.loads.end()) return;
  Ref<SceneLoad> load = *ready;
  s.loads.erase(ready);
  Ref<SceneObject> scene = Templates::Load("Scene/" + load->name);
  if (scene) {
    // Ending a root changes the root list, so the loop goes over a copy.
    for (auto& root : std::vector<Ref<SceneObject>>(s.roots))
      if (root && std::none_of(s.kept.begin(), s.kept.end(), [&](auto& k) { return k == root.Get(); })) root->EndNow();
    s.current = load->name;
    scene->Copy();
  }
  // Also set when the template could not be loaded: the old scene then stays, and a waiting
  // routine still goes on.
  load->done = true;
}

void Scenes::Clear() {
  State& s = Get();
  s.loads.clear();
  s.kept.clear();
  // EndNow has to take the root off the list, or this would not end.
  while (!s.roots.empty()) {
    Ref<SceneObject> root = s.roots.back();
    if (root)
      root->EndNow();
    else
      s.roots.pop_back();
  }
  s.current.clear();
  Calls::Clear();
  Object::FreeUnheld();
}
