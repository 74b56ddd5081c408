// One kept life, or the free place for a new one. Its place in the list is its slot.
#pragma once
#include "Engine/Core/Json.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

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
  void Delete();

  Ref<JsonObject> recordInfo;
  Weak<Image> icon;
  Weak<TextCtrl> textName, textDesc, textNum, textMoney, textTime, textOK;
  Weak<SceneObject> btnDel, btnOK, goMod;
};
