/*
 * Turns pointer events into press, release and cancel, and runs the button's action from them. A
 * pointer going down leads to OnBtnDown, at once or after checkClickTime; a click leads to OnBtnUp
 * if the press counted; leaving, letting go or being switched off leads to OnBtnCancel. Activate
 * plays the sound, then calls the window's OnOK or OnCancel, then the listeners or the method
 * named after the object. Apart from this a button hides itself while what it opens or needs is
 * missing. ButtonCtrlEx adds a look to the three moments.
 */
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/App/App.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/Utility/PointerEvent.h"

MEMBERS(ButtonCtrl, BaseCtrl, activateInterval, checkClickTime, activateWhenUp, isOK, isCancel, virtualButton,
        notifyUpDown, soundId, onClick, needs, opens, OnBtnDown, Activate)
MEMBERS(ButtonCtrlEx, ButtonCtrl, onDown, onUp, onCancel, pressColor, colorEffect)

void ButtonCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  auto* pointer = Owner()->Add<PointerEvent>();
  pointer->onPointerDown = {this, &ButtonCtrl::OnPointerDown};
  pointer->onPointerUp = {this, &ButtonCtrl::OnPointerUp};
  pointer->onPointerEnter = {this, &ButtonCtrl::OnPointerEnter};
  pointer->onPointerExit = {this, &ButtonCtrl::OnPointerExit};
  pointer->onPointerClick = {this, &ButtonCtrl::OnPointerClick};
}

void ButtonCtrl::OnStartHook() {
  BaseCtrl::OnStartHook();
  handle("common.windows", {this, &ButtonCtrl::ShowIfItLeads});
  ShowIfItLeads();
  if (!waits_ && !HasAction())
    logError("{0} does nothing: {1} has no method On{2}", {Owner()->Path(), Window()->ToText(), Owner()->name});
}

void ButtonCtrl::ShowIfItLeads() {
  if (LeadsNowhere()) {
    // Notes whether it was this code that hid the button. One that was already inactive is not
    // shown later, and a second call, which finds it hidden, does not forget the first.
    waits_ |= Owner()->ActiveSelf();
    Owner()->SetActive(false);
  } else if (std::exchange(waits_, false)) {
    Owner()->SetActive(true);
  }
}

namespace {
bool IsThere(const std::string& service) {
  if (service == "server") return App::Net() && App::Net()->HasServer();
  if (service == "channel") return SDKSystem::HasChannel();
  if (service == "ads") return SDKSystem::HasAds();
  // An unknown service counts as missing, so the button stays hidden.
  return service == "site" && SDKSystem::HasSite();
}
}  // namespace

// A button that only opens windows which are not offered yet, or asks a service that is not there.
bool ButtonCtrl::LeadsNowhere() const {
  if (!needs.empty() && !IsThere(needs)) return true;
  // When `opens` is set it decides alone, and the listeners are not looked at.
  if (!opens.empty()) return App::UI() && !App::UI()->IsOffered(opens);
  auto opensNothing = [](const BoundEvent::Bound& listener) {
    const std::string command = listener.argument.ToStr();
    // With the argument "Shop;2" the window asked about is "Shop"; without a semicolon it is the
    // whole argument.
    return listener.method == "ShowUI" && !App::UI()->IsOffered(command.substr(0, command.find(';')));
  };
  const auto& listeners = onClick.Listeners();
  // One listener that does anything else keeps the button visible. The check for an empty list is
  // needed because all_of is true for it, which would hide the buttons that work through their
  // window's method.
  return !listeners.empty() && App::UI() && std::all_of(listeners.begin(), listeners.end(), opensNothing);
}

bool ButtonCtrl::LeadsSomewhere(const SceneObject* button) {
  auto ctrl = button ? button->Get<ButtonCtrl>() : nullptr;
  if (ctrl) ctrl->waits_ = false;  // who asks decides from now on
  return !ctrl || !ctrl->LeadsNowhere();
}

bool ButtonCtrl::HasAction() {
  auto button = Owner()->Get<Button>();
  // One of these is enough. Without a window there is no place to look for the method, so such a
  // button is not reported.
  return onClick.TemplateCount() || isOK || isCancel || notifyUpDown || !virtualButton.empty() ||
         (button && button->onClick.Any()) || ListCtrlItem::FindItem(Owner()) || !Window() ||
         FindMember(Window(), "On" + Owner()->name);
}

void ButtonCtrl::SetInteractable(bool interactable) {
  if (auto button = Owner()->Get<Button>()) button->SetInteractable(interactable);
  SetEnabled(interactable);
}

void ButtonCtrl::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  if (enabled) return;
  // Being switched off in the middle of a press ends it: waiting and repeated calls are dropped,
  // and the virtual button does not stay held.
  OnBtnCancel();
  ReleaseVirtualButton();
}

// --- The pointer. A release over the button comes as up and then click.

void ButtonCtrl::OnPointerDown(PointerData& data) {
  pointerEventData = data;
  down_ = false;  // of a press that was let go elsewhere
  if (checkClickTime > 0)
    CallLater("OnBtnDown", checkClickTime);
  else
    OnBtnDown();
}

void ButtonCtrl::OnPointerUp(PointerData& data) {
  pointerEventData = data;
  OnBtnCancel();
  ReleaseVirtualButton();
}

void ButtonCtrl::OnPointerClick(PointerData& data) {
  pointerEventData = data;
  if (checkClickTime > 0) CancelCalls("OnBtnDown");
  // With a checkClickTime of 0.5, a tap of 0.2 seconds was cancelled before OnBtnDown ran, so
  // down_ is false and nothing happens.
  if (down_) OnBtnUp();
}

void ButtonCtrl::OnPointerExit(PointerData&) { OnBtnCancel(); }

// --- Press, release and cancel

void ButtonCtrl::OnBtnDown() {
  down_ = true;
  if (!activateWhenUp) {
    // The direct call below acts at once and the repeats follow: with an interval of 0.5 it acts
    // at 0, 0.5 and 1 second, until the release or a cancel.
    if (Multiple()) CallEvery("Activate", activateInterval, activateInterval);
    Activate();
  }
  if (!virtualButton.empty()) {
    EventSystem::PressButton(virtualButton);
    virtualDown_ = true;
  }
  Tell("Down", "down");
}

void ButtonCtrl::OnBtnUp() {
  down_ = false;
  if (Multiple()) CancelCalls("Activate");
  if (activateWhenUp) Activate();
  ReleaseVirtualButton();
  Tell("Up", "up");
}

// Leaves down_ set, because a release over the button passes through here first and the click that
// follows still needs it to reach OnBtnUp.
void ButtonCtrl::OnBtnCancel() {
  if (checkClickTime > 0) CancelCalls("OnBtnDown");
  if (Multiple()) CancelCalls("Activate");
  Tell("Cancel", "cancel");
}

void ButtonCtrl::ReleaseVirtualButton() {
  // Release, click and switching off all come here; the exchange lets only the first of them
  // release the virtual button.
  if (std::exchange(virtualDown_, false)) EventSystem::ReleaseButton(virtualButton);
}

void ButtonCtrl::Tell(const char* suffix, const char* event) {
  if (!notifyUpDown) return;
  CallWindow(suffix);
  EmitEvent(event, {this});
}

void ButtonCtrl::CallWindow(const char* suffix) {
  auto window = Window();
  const std::string name = "On" + Owner()->name + suffix;
  const Member* member = window ? FindMember(window, name) : nullptr;
  // A window need not have the method, and one that takes arguments is passed over without a word.
  if (member && member->method && member->takes == 0) CallMember(window, name);
}

void ButtonCtrl::Activate() {
  // The window may be closing, and refuse for all of its controls.
  if (auto face = Owner()->Get<Selectable>(); !Interactable() || (face && !face->Interactable())) return;
  if (auto sound = App::Sound(); sound && sound->Prepared() && soundId != "0") {
    if (soundId.empty())
      sound->Click();
    else
      sound->PlayEffect(soundId);
  }
  if (auto window = Window()) {
    if (isOK) window->OnOK();
    if (isCancel) window->OnCancel();
  }
  if (onClick.TemplateCount())
    onClick.Invoke();
  else
    CallWindow("");
}

// --- With a look of its own

void ButtonCtrlEx::OnAwake() {
  ButtonCtrl::OnAwake();
  if (auto graphic = Owner()->Get<Graphic>()) {
    // Release and cancel go back to the colour of this moment. Its alpha is copied too, so that a
    // half transparent button does not turn solid under the finger.
    normalColor_ = graphic->GetColor();
    pressColor.a = normalColor_.a;
  }
}

void ButtonCtrlEx::OnBtnDown() {
  ButtonCtrl::OnBtnDown();
  Look(onDown, true);
}

void ButtonCtrlEx::OnBtnUp() {
  ButtonCtrl::OnBtnUp();
  Look(onUp, false);
}

void ButtonCtrlEx::OnBtnCancel() {
  ButtonCtrl::OnBtnCancel();
  Look(onCancel, false);
}

void ButtonCtrlEx::Look(const BoundEvent& instead, bool pressed) {
  // Replaces scale and colour for this moment only: with just onDown set, the release still goes
  // back to the normal size.
  if (instead.TemplateCount()) return instead.Invoke();
  Owner()->SetScale(pressed ? Vec2{1.2f, 1.2f} : Vec2{1, 1});
  if (auto graphic = Owner()->Get<Graphic>(); graphic && colorEffect)
    graphic->SetColor(pressed ? pressColor : normalColor_);
}
