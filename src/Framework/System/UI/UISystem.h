// Owns all windows: makes them from their templates, keeps one for each name, and shows, orders and hides them.
//
//   App::UI()->Show("UIShop", "203");        the window "UIShop" with a parameter; its hooks run inside this call
//   App::UI()->Hide("UIShop");
//   App::UI()->GetWindow<UIShop>();
#pragma once
#include <optional>

#include "Engine/Core/OrderedMap.h"
#include "Framework/System/Base/AssetBasedSystem.h"
#include "Framework/System/UI/UIWindow.h"

class UIContainer;

class UISystem : public AssetBasedSystem<SceneObject> {
 public:
  static constexpr const char* ITEM_TAG = "UIItem";  // marks the root object of a list item

  // Set in the template "App".
  Ref<SceneObject> containerPrefab;
  int windowOrderSpan = 10;  // between the windows of a container; 0: they have no order of their own

  // --- Windows

  // Makes or finds the window and shows it. With a new name the template serves as another window of its own. None, and
  // an error line, when there is no such template.
  Found<UIWindow> Show(const std::string& prefab, SceneObject* parent, const std::string& newName = "",
                       const std::string& param = "");
  Found<UIWindow> Show(const std::string& prefab, const std::string& param = "");
  void Show(UIWindow* window, const std::string& param = "");
  void ShowAsync(const std::string& prefab, const std::string& param = "");
  void ShowAsync(const std::string& prefab, SceneObject* parent, const std::string& newName, const std::string& param);
  Found<UIWindow> CreateWindow(const std::string& prefab, SceneObject* parent = nullptr,
                               const std::string& newName = "");

  void Hide(UIWindow* window);
  void Hide(const std::string& name);
  // All but one.
  void HideAll(const std::string& except = "");
  void HideLevel(const std::string& except = "", WindowLevel level = WindowLevel::Default);
  // What Escape does here: closes the frontmost window that may be closed. False when there is none.
  bool Back();

  Found<UIWindow> GetWindow(const std::string& name, bool showingOnly = false) const;
  template <class T>
  Found<T> GetWindow(bool showingOnly = false) const {
    if (showingOnly) {
      for (auto& window : showing_)
        if (T* t = dynamic_cast<T*>(window.Get())) return t;
      return nullptr;
    }
    for (auto [name, window] : windows_.Each())
      if (T* t = dynamic_cast<T*>(window.Get())) return t;
    return nullptr;
  }
  bool IsShowing(const UIWindow* window) const;
  bool IsShowing(const std::string& name) const { return GetWindow(name, true); }
  Found<UIWindow> GetTopWindow() const;
  // In the order in which they were first shown.
  std::vector<UIWindow*> ShowingWindows() const;
  // Whether there is such a window at all: what only leads to a window that is not there stays hidden.
  bool HasWindow(const std::string& prefab);
  // Whether there is a way to it by now: the game may keep windows for later.
  bool IsOffered(const std::string& prefab) { return HasWindow(prefab) && (!offers || offers(prefab)); }
  std::function<bool(const std::string&)> offers;
  void ShowWaysToWindows();  // what it offers has changed: buttons come and go

  void RegisterWindow(UIWindow* window, const std::string& name = "");
  void RemoveWindow(UIWindow* window);
  void UpdateOrder();
  bool WindowWithCanvas() const { return windowOrderSpan > 0; }

  // What was added under the name may be an object of a scene, and gone with it; then the file serves.
  Ref<SceneObject> GetPrefab(const std::string& name) override;

  // --- Containers, one for each level
  UIContainer* GetContainer(WindowLevel level = WindowLevel::Default);
  Found<UIContainer> GetContainer(const std::string& name) const;
  UIContainer* AddContainer(WindowLevel level);
  void AddContainer(UIContainer* container, int level);
  void ChangeContainerLevel(UIContainer* container, int level);
  void RemoveContainer(UIContainer* container);

  // --- Margins at the edges of the screen: the player's, or else those that the screen needs
  struct Padding {
    int left = 0, right = 0, top = 0, bottom = 0;
  };
  const std::optional<Padding>& padding() const { return padding_; }
  std::optional<Vec2> userPadding() const { return userPadding_; }
  void userPadding(std::optional<Vec2> padding);     // for the moment
  static std::optional<Vec2> getUserPadding();       // as it is saved
  void setUserPadding(std::optional<Vec2> padding);  // and saves it

  // What was tapped or chosen by keyboard last; inside the handler of a click the button.
  static Found<SceneObject> CurrentSelectedObject();

  Routine Prepare() override;

 private:
  void HideWindow(UIWindow* window);
  void FinishHide(UIWindow* window);
  void UpdateVisibility(UIWindow* window, bool showing);
  void HoldBackground(UIWindow* window, bool hold);
  Routine ShowAsyncCo(std::string prefab, Ref<SceneObject> parent, std::string newName, std::string param);
  void RefreshPadding();
  void ApplyPadding(Vec2 padding);

  OrderedMap<Weak<UIWindow>> windows_;
  std::vector<Weak<UIWindow>> showing_;
  std::map<int, Weak<UIContainer>> containers_;
  std::optional<Padding> padding_;
  std::optional<Vec2> userPadding_;
};
