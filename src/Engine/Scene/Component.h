// Behaviour of a scene object. Its hooks run at fixed points:
//
//   Created (once, when the object first becomes active) -> SwitchedOn(true) -> Begun (once, before the first frame)
//   -> Frame, FixedFrame, LateFrame while it is on -> SwitchedOn(false) -> Ended (once, only if it was ever created)
//
// In one activation every Created and SwitchedOn comes before any Begun, parents before children. A failure in a hook
// is logged and the rest goes on.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Members.h"
#include "Engine/Core/Routine.h"
#include "Engine/Scene/PointerData.h"

class SceneObject;

class Component : public Object {
 public:
  // The object it sits on. Throws once that is gone, so a component can run on for the rest of its frame and no
  // further.
  SceneObject* Owner() const {
    if (!owner_) ThrowNullObject(typeid(Component));
    return owner_;
  }
  bool HasOwner() const { return owner_; }
  std::string ToText() const override;  // "UIShop of UIContainer0/UIShop"

  // Its own switch; it is on when its object is active as well.
  void SetEnabled(bool enabled);
  bool Enabled() const { return enabled_; }
  bool On() const { return on_; }
  // Runs the creation hook now if it has not run yet: for controls that are used before their object was ever active.
  void Wake();
  void Destroy();  // at the end of the frame, without its object

  // Calls a listed method later, in game time. Several calls of one name may wait; cancelling takes them all.
  void CallLater(std::string_view method, double seconds);
  void CallEvery(std::string_view method, double first, double period);
  void CancelCalls(std::string_view method = "");  // all methods when empty
  bool CallWaits(std::string_view method = "") const;

  Ref<RunningRoutine> StartRoutine(Routine routine, std::string name = "");
  void StopRoutine(std::string_view name);
  void StopRoutines();

  // Which pointer events this component takes (bits of 1 << PointerKind), and one of them. An object takes a tap when a
  // component of it says so.
  virtual uint32_t HandledEvents() const { return 0; }
  virtual void OnPointerEvent(PointerKind kind, PointerData& data) {}

  // Saves a cast for what asks many components: is it a Graphic; does it change how all below is seen (canvas, group,
  // mask); does it belong to layouts?
  bool IsGraphic() const { return hooks_ & kGraphic; }
  bool IsVeil() const { return hooks_ & kVeil; }
  bool IsLayout() const { return hooks_ & kLayout; }

 protected:
  enum Hooks : uint8_t {
    kNoFrames = 0,
    kFrame = 1,
    kFixedFrame = 2,
    kLateFrame = 4,
    kEarlyFrame = 8,
    kGraphic = 16,
    kVeil = 32,
    kLayout = 64
  };
  // Says which frame hooks the class has: what has none costs nothing.
  explicit Component(int hooks = kNoFrames) : hooks_(static_cast<uint8_t>(hooks)) {}
  // The same for a class further down, in its constructor.
  void UseFrames(int hooks) { hooks_ |= static_cast<uint8_t>(hooks); }

  virtual void Created() {}
  virtual void Begun() {}
  virtual void SwitchedOn(bool on) {}
  virtual void Ended() {}
  virtual void EarlyFrame() {}  // before timers and routines
  virtual void FixedFrame() {}
  virtual void Frame() {}
  virtual void LateFrame() {}  // after all Frame hooks: followers of other objects
  // After all fields of a copy are set, before its hooks: for state that the listed members don't hold.
  virtual void CopiedFrom(const Component& original) {}

 private:
  friend class SceneObject;
  friend class MainLoop;
  void Switch();  // brings `on_` in line with the switches
  void EndNow();  // the last notice and hook
  SceneObject* owner_ = nullptr;
  std::vector<Ref<RunningRoutine>> routines_;
  uint32_t slots_[4] = {};  // its places in the main loop's lists
  uint8_t hooks_;
  bool enabled_ = true, awake_ = false, on_ = false, started_ = false, ended_ = false;
};
