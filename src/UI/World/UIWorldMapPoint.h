// A place on the world map.
#pragma once
#include <array>

#include "Engine/Core/Geometry.h"
#include "Framework/App/BaseScript.h"

class Image;
class Sprite;
class TextCtrl;

class UIWorldMapPoint : public BaseScript {
 public:
  std::string tid;  // the place

  void Name(const std::string& text);
  void Write(const std::string& text);  // a part of its name, in letters of the same size
  void Narrow();  // the name breaks sooner, since others stand close by; a long word is set in smaller letters
  void Icon(Ref<Sprite> sprite);
  void Flag(int goodType);  // what the place stands for: the colour of its seal
  void Sel(bool on);        // the player spends this year there
  void Chosen(bool on);     // it is shown beside the map
  void Die(bool on);

  // Where seal and name lie on the screen, and where those of a place would that is founded there.
  std::array<Rect, 2> Covers() const;
  std::array<Rect, 2> NewOneCovers(Vec2 middle) const;

 private:
  friend struct MembersOf<UIWorldMapPoint>;
  void ShowSeal();
  static constexpr Vec2 kNarrow{66, 42};  // two short lines

  Weak<TextCtrl> textName;
  std::vector<Ref<Sprite>> flagSprites;  // by good type
  Weak<Image> imagFlag;
  Weak<SceneObject> sel, chosen, die, plate;  // the plate lies under the name
  Ref<Sprite> icon, flag;
  bool narrow = false;
};
