// Orders to all members at once: to a fight, back to work, and giving back the people whom they lead.
#pragma once
#include "Framework/System/UI/PageBase.h"

class ButtonCtrl;
class Place;
class TextCtrl;

class UIPagePlaceCmdAll : public PageBase {
 public:
  void OnActivate() override;

  // For the buttons of the template.
  void CmdSel();  // which fight
  void OnBtnSend();
  void OnBtnWork();
  void OnBtnPeople();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPagePlaceCmdAll>;
  void Refresh();
  void OnLevelSelected(const std::string& id);
  void CallBack();
  void Release();

  Weak<TextCtrl> text, textLevel, textLed;
  Weak<ButtonCtrl> btnWork, btnPeople;
  Ref<Place> place;
  std::string level;
  bool choosing = false;  // the window of the levels is open for this page
};
