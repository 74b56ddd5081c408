// What the founder decides about a place: its name, what it stands for, and what its posts are called. All of it holds
// once the player settles it; until then it is a draft.
#pragma once
#include "UI/Place/PlacePage.h"

class Dropdown;
class IconCtrl;
class InputField;
class ListCtrl;
class UIDialogInput;

class UIPagePlaceSet : public PlacePage {
 public:
  // For the buttons of the template.
  void OnBtnIcon();
  void OnBtnModify();
  void OnBtnSave();
  void OnBtnLoad();

 protected:
  void OnAwake() override;
  void Refresh() override;

 private:
  friend struct MembersOf<UIPagePlaceSet>;
  static constexpr const char* Separator = ";";

  void FillOptions();
  int OwnNames() const { return static_cast<int>(presets.size()) - 1; }  // the option for names of one's own
  void ShowPosNames();
  void ShowPosName(int index, Ref<SceneObject> item);
  void OnPosSelected(int index, Ref<SceneObject> item);
  void OnTypeChanged(int index);
  void SetCustomType();
  void SaveTypes();
  void LoadTypes();

  // The buttons of the dialog for one post.
  void OnPosDelete(size_t index);
  void OnPosRename(size_t index, UIDialogInput* dialog);
  void OnPosInsert(size_t index, UIDialogInput* dialog);

  Weak<InputField> inputName;
  Weak<Dropdown> dropGood, dropType;
  Weak<ListCtrl> listType;
  Weak<IconCtrl> icon;
  std::vector<std::vector<std::string>> presets;  // each begins with what it is called
  std::vector<std::string> posNames;              // from the lowest post to the leader's
  bool reactToType = true;
};
