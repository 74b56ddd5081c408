#include "Framework/System/UI/UIBackground.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(UIBackground, UIWindow)

void UIBackground::Display(bool show) {
  auto ui = App::UI();
  holdCount_ = std::max(0, holdCount_ + (show ? 1 : -1));
  if (holdCount_ == 0)
    ui->Hide("UIBackground");
  else if (show)  // one that only let go finds it where it was
    ui->Show("UIBackground", ui->GetContainer(WindowLevel::Back5)->container());
}
