// Whom the list of people shows, and in which order. The choice holds until the life is left.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Entity/BaseObject.h"

class TabCtrl;
class Toggle;

class UIRelationFilter : public UIWindow {
 public:
  enum class Filter { All, Child, NotChild, Mark };
  enum class Sort { Order, Feel, Power };
  struct FilterData {
    Filter filter;
    Sort sort;
    bool up;
  };
  static constexpr FilterData kAll{Filter::All, Sort::Order, true};
  static inline FilterData data = kAll;
  static inline GameCallback cb;  // once it was chosen

  static void Apply(Ids& roleIds);

  void OnShow() override;
  void CmdOK();

 private:
  friend struct MembersOf<UIRelationFilter>;
  Weak<TabCtrl> tabFilter, tabSort;
  Weak<Toggle> toggleUp;
};
