// The base of the entries of lists: fills itself from the element of the list's data that it shows. Items are reused,
// so OnReset lets go of what OnInit took.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class ListCtrl;

class ListCtrlItem : public BaseCtrl {
 public:
  // Set by the list before OnInit.
  Weak<ListCtrl> list;
  Value data;
  BoundEvent onSelect;  // (name), for listeners of the template

  Ref<JsonObject> JsonData() const;  // an error when the data are something else
  int Index() const { return Owner()->SiblingIndex(); }
  int ItemType() const;  // which of the list's templates it was made from

  virtual void OnInit() {}
  virtual void OnUpdate() { OnInit(); }  // its entry has changed
  virtual void OnReset() {}
  // A button inside was tapped: its name.
  virtual void OnSelect(const std::string& name);
  void EmitSelect();

  // The item that an object belongs to, or none.
  static Found<ListCtrlItem> FindItem(SceneObject* part);

 protected:
  void OnStartHook() override;
};
