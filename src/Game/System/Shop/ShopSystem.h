// The shop that sells everywhere. Some things it has only so often.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "GameFramework/Small/GameSystem.h"

class ShopSystem : public GameSystem {
 public:
  static inline Weak<ShopSystem> active;
  static constexpr int sellerId = 99996;

  Found<Role> Seller();
  int GetThingCount(const std::string& tid);  // the largest int when there is no end of it
  bool IsThingFinite(const std::string& tid);

  void _Init() override;
  void _Start() override;
  void _Stop() override;
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  void OnAwake() override;

  bool shopInited = false;
  Ids finiteThings;
  Weak<Role> seller;
};
