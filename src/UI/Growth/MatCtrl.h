// Something that is asked for: its seal, how much of it, and how much somebody has. Red while it isn't enough.
#pragma once
#include "Framework/App/BaseScript.h"

class Box;
class IconCtrl;
class Role;
class TextCtrl;

class MatCtrl : public BaseScript {
 public:
  // Set in the template. Both texts are filled with (held, needed, its name).
  Weak<IconCtrl> icon;
  Weak<TextCtrl> num, held;
  Weak<Box> prog;  // the share that is there; may be missing

  std::string ThingId() const;
  void SetThingId(const std::string& id);
  Ref<Role> Owner() const;  // the player when nobody was set
  void SetOwner(Ref<Role> role) { owner_ = role; }
  int64_t Need() const { return need_; }
  void SetNeed(int64_t count);     // shows another one at once
  bool OK() const { return ok_; }  // as it was last shown
  void UpdateData();

 private:
  Weak<Role> owner_;
  int64_t need_ = 0;
  bool ok_ = false;
};
