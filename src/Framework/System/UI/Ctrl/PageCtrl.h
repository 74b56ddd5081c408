// Turns a scroll view whose content is a strip or grid of equal pages into one that always comes to rest on a page.
// Goes on its own object together with the scroll view.
#pragma once
#include "Engine/UI/ScrollView.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class PageCtrl : public BaseCtrl {
 public:
  PageCtrl() { UseFrames(kFrame); }

  // Set in the template.
  Weak<ScrollView> scrollRect;  // the one on its object when none is given
  Vec2 initPageSize{-1, 0};     // -1: as large as the control; 0: no pages along that axis
  float moveSpeed = 4;
  float sensitivity = 0;  // how far a swipe is carried on when it ends, in lengths of the swipe
  BoundEvent onPage;      // (page), once a change is decided

  int TotalPageX() const;
  int TotalPageY() const;
  int TotalPage() const { return TotalPageX() * TotalPageY(); }
  // Counted from the upper left, row by row. That it goes to, also while it is still on its way.
  int CurSel() { return CalcCurPage(); }
  void SetCurSel(int page) { SetCurPage(page, true); }
  virtual int CalcCurPage();
  virtual void SetCurPage(int page, bool animate);
  // Whether the player may turn pages; code always may.
  bool Enabled() const { return scrollRect->Enabled(); }
  void SetEnabled(bool enabled) { scrollRect->SetEnabled(enabled); }
  bool Moving() const;
  // Counts the pages anew at the end of the frame.
  void UpdateTotal();
  template <class T>
  Found<T> GetPage(int index) const {
    SceneObject* page = PageObject(index);
    return page ? page->Get<T>() : nullptr;
  }

  virtual void OnBeginDrag(PointerData& data);
  virtual void OnEndDrag(PointerData& data);
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void OnAwake() override;
  void OnEnabledChanged(bool enabled) override;
  void OnStartHook() override;
  void OnUpdateHook() override;

 private:
  void Init();
  Routine Measure();
  void Snap(Vec2 position);
  Found<SceneObject> PageObject(int index) const;

  Vec2 target_{0, 1}, pages_{1, 1}, pageSize_{-1, 0}, dragStart_;
  bool dragging_ = false, inited_ = false, measured_ = false;
  bool pulling_ = false;   // on the way to the target; else wheel, keys or bar may move the view
  bool followed_ = false;  // they did, and it snaps when they have done
  int lastPage_ = 0;
  int asked_ = -1;  // before the pages were counted
  bool askedToGlide_ = false;
  Ref<RunningRoutine> measuring_;
};
