// The button of windows: clicks, plays its sound and runs the listeners of its template, or else the method of its
// window that is named after it: "OnClose" for an object named "Close".
//
// It can also act at the press, again and again while it is held, or only when it is held for a while; and tell its
// window ("OnCloseDown", "OnCloseUp", "OnCloseCancel") and whoever listens ("down", "up", "cancel") what the finger
// does.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class ButtonCtrl : public BaseCtrl {
 public:
  // What any button heard last.
  static inline PointerData pointerEventData;

  // Set in the template.
  float activateInterval = 0;           // seconds between actions while it is held; only when it acts at the press
  float checkClickTime = 0;             // seconds that it must be held before the press counts
  bool activateWhenUp = true;           // acts at the release, else at the press
  bool isOK = false, isCancel = false;  // runs OnOK and OnCancel of its window
  std::string virtualButton;            // the button of the input system that goes down and up with this one
  bool notifyUpDown = false;            // tells about press, release and cancel
  std::string soundId;                  // empty: the usual click; "0": silent
  BoundEvent onClick;
  std::string needs;  // "server", "channel", "ads" or "site": hidden while there is none
  std::string opens;  // the window that its listener shows; hidden while that is not offered (UISystem::IsOffered)

  // False for a button that only opens a window which is not offered yet: whoever shows it again asks first.
  static bool LeadsSomewhere(const SceneObject* button);

  // Switched off it does nothing, but still tells about press and release.
  bool Interactable() const { return Enabled(); }
  void SetInteractable(bool interactable);
  bool Down() const { return down_; }
  bool Multiple() const { return activateInterval > 0; }

  virtual void OnPointerExit(PointerData& data);
  virtual void OnBtnDown();
  virtual void OnPointerClick(PointerData& data);
  virtual void OnPointerDown(PointerData& data);
  virtual void OnPointerUp(PointerData& data);
  virtual void OnPointerEnter(PointerData& data) {}
  virtual void OnBtnCancel();
  virtual void OnBtnUp();
  void Activate();

 protected:
  void OnAwake() override;
  void OnStartHook() override;
  void OnEnabledChanged(bool enabled) override;

 private:
  void CallWindow(const char* suffix);
  void Tell(const char* suffix, const char* event);
  void ReleaseVirtualButton();
  bool LeadsNowhere() const;
  void ShowIfItLeads();
  bool HasAction();

  bool down_ = false, virtualDown_ = false;
  bool waits_ = false;  // hidden until its window is offered
};

// A button that grows and darkens under the finger, unless its template does something else at these moments.
class ButtonCtrlEx : public ButtonCtrl {
 public:
  BoundEvent onDown, onUp, onCancel;
  Color pressColor{0.5f, 0.5f, 0.5f, 1};
  bool colorEffect = true;

  void OnBtnDown() override;
  void OnBtnUp() override;
  void OnBtnCancel() override;

 protected:
  void OnAwake() override;

 private:
  void Look(const BoundEvent& instead, bool pressed);
  Color normalColor_;
};
