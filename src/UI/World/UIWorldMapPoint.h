// A place on the world map.
#pragma once
#include "Framework/App/BaseScript.h"

class Image;
class Sprite;
class TextCtrl;

class UIWorldMapPoint : public BaseScript {
 public:
  std::string tid;  // the place

  void Name(const std::string& text);
  void Narrow();  // the name breaks sooner, since others stand close by
  void Icon(Ref<Sprite> sprite);
  void Flag(int goodType);  // what the place stands for: the colour of its seal
  void Sel(bool on);        // the player spends this year there
  void Chosen(bool on);     // it is shown beside the map
  void Die(bool on);

 private:
  friend struct MembersOf<UIWorldMapPoint>;
  void ShowSeal();

  Weak<TextCtrl> textName;
  std::vector<Ref<Sprite>> flagSprites;  // by good type
  Weak<Image> imagFlag;
  Weak<SceneObject> sel, chosen, die, plate;  // the plate lies under the name
  Ref<Sprite> icon, flag;
};
