// The running scene. Scenes are data: Resources/Scene/<name>.json. Whatever is not kept goes with its scene.
#pragma once
#include "Engine/Scene/SceneObject.h"

class SceneLoad;

class Scenes {
 public:
  // Asks for another scene; it changes at the end of the frame.
  static void Load(const std::string& name);
  // The same in steps that a routine can wait for.
  static Ref<SceneLoad> LoadLater(const std::string& name);
  static const std::string& Current();

  // Survives every change of scene, with everything below it.
  static void Keep(SceneObject* root);

  static const std::vector<Ref<SceneObject>>& Roots();
  static Found<SceneObject> Find(std::string_view name);  // an active object anywhere
  template <class T>
  static std::vector<T*> All(bool inactive = false) {
    std::vector<T*> found;
    for (auto root : std::vector<Ref<SceneObject>>(Roots()))
      if (inactive || root->ActiveSelf())
        for (T* t : root->GetAllBelow<T>(inactive)) found.push_back(t);
    return found;
  }

  // Destroys everything, kept or not; for the end of the program and of a test.
  static void Clear();

 private:
  friend class SceneObject;
  friend class MainLoop;
  static void ChangeNow();
  static std::vector<Ref<SceneObject>>& RootList();
};

// A scene under way. Held back it stops at 0.9; once allowed it takes the old one's place.
class SceneLoad : public Waitable {
 public:
  explicit SceneLoad(std::string n) : name(std::move(n)) {}
  bool KeepWaiting() override { return !done; }
  std::string name;
  float progress = 0;
  bool allowed = true;
  bool done = false;
};
