// One kept life, or the free place for a new one, or a life that was put aside and may come back. Its entry is its
// slot.
#pragma once
#include "Engine/Core/Json.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Game/System/Inherit/Family.h"

class Image;
class TextCtrl;

class UIRecordItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& command) override;
  void cmdDel();
  void cmdOK();
  void StartRecord();

 private:
  friend struct MembersOf<UIRecordItem>;
  int Slot() const { return data.ToInt(); }
  bool PutAside() const;
  void Delete();
  void TakeBack();

  void ShowLife();
  void ShowWayIn(bool waits);

  Ref<JsonObject> recordInfo;
  Family family;  // who waits where a life has ended
  Weak<Image> icon;
  Weak<TextCtrl> textName, textDesc, textNum, textMoney, textTime, textOK;
  Weak<SceneObject> btnDel, btnOK, goMod;
};
