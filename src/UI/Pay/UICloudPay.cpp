/*
 * Hides the window and passes the chosen index to `cb`, which both windows share. UIMyPay first
 * narrows the choice to the ways in its parameter, or shows all if that is empty.
 */
#include "UI/Pay/UICloudPay.h"

MEMBERS(UICloudPay, UIWindow, CmdPay)
MEMBERS(UIMyPay, UICloudPay, nodes)

void UICloudPay::CmdPay(int index) {
  Hide();
  cb({index});
}

void UIMyPay::OnShow() {
  UIWindow::OnShow();
  const auto ways = windowParam.empty() ? std::vector<std::string>() : Split(windowParam, ";");
  if (ways.size() == 1) return CmdPay(Value(ways[0]).ToInt());
  // With "0;2", nodes 0 and 2 show and node 1 doesn't.
  for (size_t i = 0; i < nodes.size(); ++i)
    nodes[i]->SetActive(ways.empty() || std::ranges::count(ways, std::to_string(i)) > 0);
}
