// The next star of one's own: lamps on a mountain road, what the next one asks for, what it allows, and how likely it
// is. Opens with the id of a companion, or without one for the player.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Growth/RoleStarStep.h"

class IconCtrl;
class ListCtrl;
class StarConditions;
class StarRoad;
class StepCtrl;
class TextCtrl;

class UIRoleStar : public UIWindow {
 public:
  void OnShowBefore() override;
  void OnShow() override;
  void OnBtnUp();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIRoleStar>;
  void OnChange();
  void OnLeave(const std::string& id);
  void Refresh();
  void ShowRoad();
  void ShowAllowed(const RoleStarStep& star, const Step& next);
  void ShowChance(const Step& next);
  void ShowStep(const RoleStarStep& star, const Step& next);
  void PutOnRoad(SceneObject* mark, Vec2 place);

  Weak<StarRoad> road;
  Weak<IconCtrl> icon;
  Weak<ListCtrl> gains;
  Weak<StarConditions> conditions;
  Weak<SceneObject> above;  // all that speaks of the next star
  Weak<TextCtrl> textName, textStar, textStarDesc, textLamps, textNext, textThen, textChance, textFail, textGone,
      textTop;
  Weak<StepCtrl> step;
  Ref<Role> role;
};
