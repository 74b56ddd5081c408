// A page of the window in which a founder runs a place ("UIPlaceMgr").
#pragma once
#include "Framework/System/UI/PageBase.h"

class Place;

class PlacePage : public PageBase {
 public:
  void OnActivate() override;

 protected:
  virtual void Refresh() {}  // when there is a place

  Ref<Place> place;
};
