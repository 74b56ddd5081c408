// Plays named movements, one at a time, written as data in Resources/Animation/ or in the template itself:
//
//   "Animator": { "states": "Window", "initial": "open" }
//
//   Window.json: { "open": { "length": 0.25, "scale": [0.9, 1], "alpha": [0, 1] },
//                  "swing": { "length": 2, "loop": true, "frame/lamp": { "rotation": [-4, 4, -4] } } }
//
// A track is a list of values spread evenly over the length: scale, rotation, alpha, color, fill, active, and move,
// which is counted from where the object stands. Tracks belong to the animator's object or to what is named below it.
// "ease" is out (the usual one), in, in-out, back or linear (the usual one of a loop).
#pragma once
#include "Engine/Scene/Tween.h"

class Animator : public Component {
 public:
  Animator();
  ~Animator() override;

  bool HasState(std::string_view name) const;
  // From a part of its length; runs on in real time, whatever the game's.
  void Play(const std::string& name, float from = 0);
  const std::string& State() const { return state_; }  // what was played last, also when it is over
  float NormalizedTime() const { return time_; }       // 1 is the end, or the end of the first round; it goes on rising
  float Length() const { return length_; }             // in seconds, at speed 1
  float speed = 1;

 protected:
  void Created() override;
  void Frame() override;

 private:
  friend struct MembersOf<Animator>;
  struct Track;
  Ref<JsonObject> States() const;
  void ReadTracks(const JsonObject& node, SceneObject* object);
  void Show();

  Value states_;
  std::string initial_, state_;
  std::vector<Track> tracks_;
  Easing easing_ = Easing::Linear;
  float time_ = 0, length_ = 0;
  bool loop_ = false, over_ = true;
};
