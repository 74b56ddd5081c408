// The player chooses things or people from a list, for whoever asks:
//
//   UIThingSelect::Offer(things, {this, [] { if (auto item = UIThingSelect::SelectedItem()) Take(item->data); }});
#pragma once
#include <optional>

#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class Role;
class TextCtrl;
class Thing;
class UIThingSelItem;

class UIThingSelect : public UIWindow {
 public:
  enum class NumberType { Power = 0, Star = 1, Count = 2 };  // what each entry shows beside its name
  using Things = std::vector<Ref<Thing>>;

  // The player's things of a kind (Thing::KindCode, and the 99 after it); what `things` holds comes first. The callback
  // runs after OK and reads what is selected.
  static Found<UIThingSelect> Select(GameCallback callback, int kindCode, bool notWorn, int most, NumberType number);
  static Found<UIThingSelect> SelectRole(GameCallback callback, const std::vector<Ref<Role>>& roles, int most,
                                         NumberType number);
  // One of these.
  static Found<UIThingSelect> Offer(Things offered, GameCallback callback);

  static inline std::optional<Things> things;
  static const std::vector<Weak<UIThingSelItem>>& SelectedItems() { return selectedItems; }  // in the order of choosing
  static Found<UIThingSelItem> SelectedItem() { return selectedItems.empty() ? nullptr : selectedItems[0].Get(); }
  static Found<Thing> Selected();

  void Title(const std::string& text);
  void OnBtnOK();
  void OnShow() override;
  void OnHide() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIThingSelect>;
  static Things PlayerThings();
  void OnItemInit(Ref<UIThingSelItem> item);
  void OnItemSel(Ref<UIThingSelItem> item, bool selected);
  void TellOf(Found<Thing> thing);

  Weak<ListCtrl> listThings;
  Weak<TextCtrl> textTitle, textAbout;  // the second tells of what was touched last

  static inline GameCallback cb;
  static inline int selectTypeValue = 0, selectMaxNum = 1;
  static inline bool selectNotEquiping = false;
  static inline NumberType numberType = NumberType::Power;
  static inline std::vector<Weak<UIThingSelItem>> selectedItems;
};
