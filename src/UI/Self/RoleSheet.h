// Who somebody is, and what they are worth, figure by figure. It follows its role while it is shown.
#pragma once
#include "Framework/App/BaseScript.h"

class Box;
class Figures;
class IconCtrl;
class Role;
class TextCtrl;

class RoleSheet : public BaseScript {
 public:
  void Show(Ref<Role> role);
  const Ref<Role>& Shown() const { return role; }
  void Refresh();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<RoleSheet>;
  void OnChange();
  void ShowWho();
  void ShowExperience();
  void ShowPerson();
  void ShowFighter();

  Weak<IconCtrl> icon;
  Weak<TextCtrl> textName, textRank, textPost, textTies, textDesc, textExp;
  Weak<Box> progExp;
  Weak<SceneObject> level, ties;
  Weak<Figures> person, fighter;
  Ref<Role> role;
};
