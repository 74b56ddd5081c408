// What rules ask through windows of their own; they know only the declarations.
#include "Framework/App/App.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Home/UIDialogUserEdit.h"
#include "UI/Home/UIEventChoice.h"
#include "UI/Home/UIMoment.h"
#include "UI/Relation/UIDialogAppoint.h"
#include "UI/Thing/UIThingSelect.h"

namespace GameUtil {
namespace {
// Turns a callback that expects the chosen object into one for the selection window. The choice is
// read when the window reports back, not when this is built; if nothing is chosen then, `then`
// isn't called.
GameCallback WithSelected(GameCallback then) {
  return {nullptr, [then] {
            if (auto chosen = UIThingSelect::Selected()) then({Ref<Object>(chosen.Get())});
          }};
}
}  // namespace

// True as long as the question is due, whether the window opens now or is already up. So it can be
// asked again and again without a second window.
bool AskWhoYouAre() {
  if (!UIDialogUserEdit::IsDue()) return false;
  auto ui = App::UI();
  if (!ui->IsShowing("UIDialogUserEdit"))
    ui->Show("UIDialogUserEdit", ui->GetContainer(WindowLevel::Front1)->container());
  return true;
}

void ChooseThing(const std::vector<Ref<Thing>>& offered, GameCallback then) {
  UIThingSelect::Offer(offered, WithSelected(std::move(then)));
}

void ChooseRole(const std::vector<Ref<Role>>& offered, GameCallback then) {
  UIThingSelect::SelectRole(WithSelected(std::move(then)), offered, 1, UIThingSelect::NumberType::Power);
}

namespace {
// Answers and callback travel through static fields of UIEventChoice, for "UIMenu" too. They have
// to be set before ShowWindow, since the window can read them while it opens. A later offer
// overwrites an earlier one. The result is null when what opened is no UIDialog.
Found<UIDialog> Offer(const char* window, const std::vector<std::string>& answers, GameCallback then) {
  UIEventChoice::eventParam = answers;
  UIEventChoice::cb = std::move(then);
  return dynamic_cast<UIDialog*>(ShowWindow(window).Get());
}
}  // namespace

Found<UIDialog> AskChoice(const std::vector<std::string>& answers, GameCallback then) {
  return Offer("UIEventChoice", answers, std::move(then));
}

void ShowMenu(const std::string& title, const std::string& text, const std::vector<std::string>& entries,
              GameCallback then) {
  UIDialog* menu = Offer("UIMenu", entries, std::move(then));
  // Without a window there is nothing to label; the entries have been handed over before.
  if (!menu) return;
  menu->Title(title);
  menu->Content(text);
  menu->SetTouchHide(true);
}

// Tells whether the window is there. On false `then` has not been called and won't be, so the
// caller has to go on by itself.
bool ShowMoment(const std::string& seal, const std::string& sentence, const std::string& figures, GameCallback then) {
  auto* window = dynamic_cast<UIMoment*>(ShowWindow("UIMoment").Get());
  if (window) window->Tell(seal, sentence, figures, std::move(then));
  return window;
}

// The price only changes what the button says; nothing is paid here. With a price of 0 the button
// stays as ShowAppointed made it. `fight` is passed twice because the new label brings its
// callback along.
void MeetOnTheWay(const Ref<Role>& who, int64_t price, GameCallback fight) {
  constexpr int kFight = 24006;
  auto dialog = UIDialogAppoint::ShowAppointed(who, fight);
  if (dialog && price > 0) dialog->SetPositiveButton(C::Format(kFight, {BigNumText(price)}), fight);
}
}  // namespace GameUtil
