// What a post of a place asks for, pays and allows.
#pragma once
#include "Game/Entity/BaseObject.h"

class PlaceMember;

struct PlacePosRights {
  enum Right : int { None = 0, PlaceForbidden = 1, Manage = 2 };
};
using PlacePosRight = PlacePosRights::Right;

class PlacePosConfig : public Object {
 public:
  explicit PlacePosConfig(const std::string& id);
  explicit PlacePosConfig(const Ref<JsonObject>& row) { Load(row); }
  void Load(const Ref<JsonObject>& row);

  int star = 0, contri = 0, power = 0, fame = 0;
  int money = 0;
  int can = 0, can_new = 0;  // PlacePosRight; the second for the pages of the place

  static int ParseRights(const std::string& text);
  bool HasRight(int rights) { return can & rights; }
  bool CanTake(PlaceMember* member);
  std::string GetNeedText();     // of the player, who pays for a rise with merit and fame
  std::string GetAppointText();  // of somebody to whom the leader gives the post: that uses nothing up

 private:
  std::vector<std::string> Standing();
  std::vector<std::string> Price();
};
