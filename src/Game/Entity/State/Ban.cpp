#include "Game/Entity/State/Ban.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"

Ids Ban::Things() { return C::Words(Column("param2")); }

void Ban::OnOwnerSet() {
  if (owner) Common::On("role_add_thing", {this, &Ban::OnRoleAddThing});
  RoleState::OnOwnerSet();
}

void Ban::OnDispose() {
  RoleState::OnDispose();
  Common::Off("role_add_thing", {this, &Ban::OnRoleAddThing});
}

void Ban::OnRoleAddThing(Args& args) {
  auto role = args.empty() ? nullptr : args[0].To<Role>();
  if (!role || !role->IsPlayer || role != owner.Get() || args.size() < 3) return;
  Ref<Ban> keep(this);
  const std::string thing = args[1].ToStr();
  const int count = args[2].ToInt();
  if (!Contains(Things(), thing) && !(Types() & Thing::GetTypeOfId(thing))) return;

  const int limit = Limit();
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
  Common::Emit("role_state_dontadd", {this, thing, count});
}

std::string Ban::Desc() {
  const Ids things = Things();
  return C::Format(4086,
                   {DurationText(Duration()), (things.empty() ? "" : Thing::GetShowName(things[0])) + C::Text(4088),
                    DurationText(Limit())});
}
