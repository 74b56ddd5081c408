/*
 * Narrows UITeach to pets that may learn, and gives the name button the pupil together with
 * Refresh as its callback.
 */
#include "UI/Pet/UIPet.h"

#include "Game/Entity/Role/Pet.h"
#include "Game/Growth/Teaching.h"
#include "UI/Common/EditNameButton.h"

MEMBERS(UIPet, UITeach, editName)

void UIPet::OnShowBefore() {
  UITeach::OnShowBefore();
  if (Pupil()) editName->setObject(Pupil().Get(), {this, &UIPet::Refresh});
}

bool UIPet::Fits(Role& role) const { return dynamic_cast<Pet*>(&role) && Teaching::MayLearn(role); }
