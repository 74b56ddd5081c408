// What somebody holds: a tab for each kind of thing, and tabs of their own for some kinds.
#pragma once
#include <map>

#include "Framework/System/UI/PageBase.h"
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/Role/Role.h"

class ListCtrl;

// The page serves other windows too, which give it other tabs, another order or a filter.
class UIPageBag : public PageBase {
 public:
  struct SubTypeConfig {
    std::vector<int> names;                               // text ids
    std::vector<std::vector<int>> kinds, showTypes = {};  // what each shows, by "param0" or else by "show_type"
    // Whether a thing stands on that tab. What lacks a tab has it on the first.
    bool Shows(int tab, int param0, int showType) const;
  };
  using SubTypes = std::map<int, SubTypeConfig>;  // by kinds of things
  static const SubTypes subConfig;

  Ref<Role> role;             // the player when there is none
  std::vector<int> tabTypes;  // the kinds of each tab
  std::function<bool(Thing&, Thing&)> cmpThing;
  std::function<Role::Things(Role::Things)> filterThing;

  int CurrentType() const { return currentType; }
  const SubTypes& SubConfig() const { return ownSubConfig ? *ownSubConfig : subConfig; }
  void SetSubConfig(SubTypes config) { ownSubConfig = std::move(config); }

  void OnActivate() override;
  void OnTab(int index);
  void OnTabSub(int index);
  void Refresh();
  static bool CompareDefault(Thing& a, Thing& b);

 protected:
  void OnAwake() override;
  void OnEnabledChanged(bool enabled) override;

 private:
  friend struct MembersOf<UIPageBag>;
  const SubTypeConfig* Config() const;
  void BuildSubTabs();
  std::vector<int> SubTabsWithThings() const;
  void TellBook();
  Role::Things FilterSubType(Role::Things things) const;
  void OnThingChanged(Ref<Role> owner, Ref<Thing> thing);
  void OnGameStop();

  Weak<ListCtrl> list, listSubType;
  Weak<SceneObject> tip;  // while there is nothing
  std::optional<SubTypes> ownSubConfig;
  std::vector<int> shownNames;
  int type = 0, subType = 0, currentType = ThingType::AllExceptSkill;
};

// Its parameter is a person's id; the player's things without one.
class UIBag : public UIWindow {
 public:
  void OnShow() override;

 private:
  friend struct MembersOf<UIBag>;
  Weak<UIPageBag> page;
};
