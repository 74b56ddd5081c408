// The shop or platform through which the game reached the player: its agreement, its advertisements, its payments.
#pragma once
#include "Framework/System/Base/SystemBase.h"

enum class AdsType { None = -1, Banner, Inter, Video };

class SDKSystem : public SystemBase {
 public:
  // Whether this channel wants the player to accept an agreement before the game, and whether that was done.
  static bool needAgree();
  static bool agreed();
  static void agree(bool agreed);
  static void PrepareSDK(GameCallback cb);

  static bool IsAdsReady(AdsType type);
  static bool ShowAd(AdsType type, bool show = true);
};
