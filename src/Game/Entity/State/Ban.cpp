/*
 * Listens for things that a role is about to get and, where that role is the player who owns this
 * state, cancels or trims the addition. The verdict is left in fields of the role. OnOwnerSet puts
 * the listener on and OnDispose takes it off, so the two must name the same event and method.
 */
#include "Game/Entity/State/Ban.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"

Ids Ban::Things() { return C::Words(Column("param2")); }

void Ban::OnOwnerSet() {
  if (owner) Common::On(Event::RoleAddThing, {this, &Ban::OnRoleAddThing});
  RoleState::OnOwnerSet();
}

void Ban::OnDispose() {
  RoleState::OnDispose();
  Common::Off(Event::RoleAddThing, {this, &Ban::OnRoleAddThing});
}

void Ban::OnRoleAddThing(Ref<Role> role, const std::string& thing, int count) {
  if (!role || !role->IsPlayer || role != owner) return;
  // RemoveThingByKey may drop the last reference to this state while its name is still needed
  // below.
  Ref<Ban> keep(this);
  if (!Contains(Things(), thing) && !(Types() & Thing::GetTypeOfId(thing))) return;

  const int limit = Limit();
  // With a limit of 3, five things become two and the ban ends. With a limit of 0 everything is
  // cancelled and the ban stays.
  if (limit != 0 && limit < count)
    role->addCountOverride = count - limit;
  else
    role->addCancelled = true;
  std::string ending;
  if (limit >= 1 && count >= limit) {
    role->RemoveThingByKey(id, 1);
    ending = C::Text(3088);
  }
  EventLog::Good(C::Format(3087, {DisplayName(), Thing::GetShowName(thing), count, ending}), C::Text(Title));
  Common::Emit(Event::RoleStateDontAdd, {this, thing, count});
}

std::string Ban::Desc() {
  const Ids things = Things();
  return C::Format(4086,
                   {DurationText(Duration()), (things.empty() ? "" : Thing::GetShowName(things[0])) + C::Text(4088),
                    DurationText(Limit())});
}
