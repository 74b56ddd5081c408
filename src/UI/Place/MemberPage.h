// A page of the window about one member of a place ("UIPlaceRole").
#pragma once
#include "Framework/System/UI/PageBase.h"

class PlaceMember;

class MemberPage : public PageBase {
 public:
  void OnActivate() override;

 protected:
  virtual void Refresh() {}  // for the member, who belongs to a place

  Ref<PlaceMember> member;
};
