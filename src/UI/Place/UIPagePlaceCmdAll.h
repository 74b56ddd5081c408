// Orders to all members at once: to a fight, back to work, and giving back the people whom they lead.
#pragma once
#include "UI/Place/PlacePage.h"

class ButtonCtrl;
class TextCtrl;

class UIPagePlaceCmdAll : public PlacePage {
 public:
  void OnActivate() override;

  // For the buttons of the template.
  void CmdSel();  // which fight
  void OnBtnSend();
  void OnBtnWork();
  void OnBtnPeople();

 protected:
  void OnAwake() override;
  void Refresh() override;

 private:
  friend struct MembersOf<UIPagePlaceCmdAll>;
  void OnLevelSelected(const std::string& id);
  void CallBack();
  void Release();

  Weak<TextCtrl> text, textLevel, textLed;
  Weak<ButtonCtrl> btnWork, btnPeople;
  std::string level;
  bool choosing = false;  // the window of the levels is open for this page
};
