// Properties that the player may lock before the others are rolled anew: "Prefab/LockLines". It keeps the locks while
// the same thing is shown, also when its lines change.
//
//   lines->Show(skill, {{.key = "atk", .name = "Attack", .value = "1.2K", .grade = 6}}, skill->Level() == top);
//   handle("lock", {this, &UIPage::ShowPrice}, lines.Get());     rule.Next(lines->Locked())
#pragma once
#include <set>

#include "Framework/App/BaseScript.h"

class ListCtrl;
class Thing;
class ThingItem;
class UIPropertyLockItem;

class LockLines : public BaseScript {
 public:
  struct Line {
    std::string key, name, value;
    int grade = 0;          // the colour of the value
    std::string prop = "";  // what it explains while it is held down; the key when there is none
    std::string from = "";  // when it will be in force; "" when it is
    bool fixed = false;     // can't be unlocked: whoever tries hears "fixed"
  };
  // What has grown on a thing: what it is worth, or how well it turned out.
  static std::vector<Line> LinesOf(ThingItem& item, bool asPotentials);
  // The small gains of a skill or an animal, which come into force star by star. Their keys are their numbers.
  static std::vector<Line> EntriesOf(Thing& thing, int topStar);
  void Show(Object* subject, const std::vector<Line>& lines, bool lockable);
  std::vector<std::string> Locked() const;  // keys, in the order of the lines
  std::vector<std::string> Open() const;
  std::set<int> LockedNumbers() const;  // where keys are numbers

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<LockLines>;
  void OnLock(Ref<UIPropertyLockItem> item);
  std::vector<std::string> Keys(bool locked) const;

  Weak<ListCtrl> list;
  Weak<Object> shown;
  std::vector<std::string> keys;
  std::set<std::string> locks, fixed;
};
