/*
 * Lets the player take things from a place's stores and pay with merit. Refusal checks membership
 * and post, Offer turns a thing into a Purchase, and Take carries it out and counts the pieces
 * that turned out finer. The failures behind those pieces are counted in ThingSystem under one
 * key, so tries add up across things and visits.
 */
#include "Game/Entity/Place/Stores.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Thing/ThingSystem.h"

namespace {
constexpr const char* kTries = "eq_make";
constexpr int kFine = 5, kFinest = 6;

int SureAfter() { return C::GlobalInt(Constant::StoredGearSureAfter); }
}  // namespace

// Whatever is in use stays.
bool Stores::IsOffered(Thing& thing) { return !(thing.IsEquipKind() && thing.eq) && thing.tid != Counter::Experience; }

// Larger tuples come first and equal ones give false, as a sort needs.
bool Stores::Compare(Thing& a, Thing& b) {
  const auto first = place_.GetGoodPrice(a.tid), second = place_.GetGoodPrice(b.tid);
  return std::tuple(first.post, first.contribution, a.Price()) >
         std::tuple(second.post, second.contribution, b.Price());
}

std::string Stores::Refusal(Thing& thing) {
  auto member = place_.GetMember(GameUtil::PlayerId);
  if (!member) return C::Text(27121);
  std::string reason;
  return place_.GetGoodPrice(thing.tid).CanBuy(member.Get(), reason) ? "" : reason;
}

namespace {
// The callbacks hold references to the member, the stores' role and the thing, so these outlive
// the call that built the offer.
Purchase Offer(Place& place, Ref<Thing> thing) {
  Ref<PlaceMember> member = place.GetMember(GameUtil::PlayerId);
  Ref<Role> folk = place.PlaceRole();
  return {.buyer = GameUtil::Player(),
          .tid = thing->tid,
          .price = place.GetGoodPrice(thing->tid).contribution,
          .purse = {.held = [member] { return member->Contri(); },
                    .pay = [member](int merit) { member->SubContri(merit); },
                    .tellShort = [] { UITip::ShowTip(3670); }},
          .stock = thing->count,
          .taken = [folk, thing](int count) { folk->RemoveThingByKey(thing->id, count); },
          .mayBeFree = true};
}
}  // namespace

int Stores::Most(Thing& thing) { return Refusal(thing).empty() ? Offer(place_, &thing).Most() : 0; }

Stores::Taken Stores::Take(Thing& thing, int count) {
  Taken taken;
  if (!Refusal(thing).empty()) return taken;
  Purchase offer = Offer(place_, &thing);
  // Such gear is handed over piece by piece, because each is graded on its own. If a piece can't
  // be added, the loop stops and reports how many came.
  if (MayTurnOutFiner(thing))
    offer.give = [&taken, tid = thing.tid](int wanted) {
      int came = 0;
      for (; came < wanted; ++came) {
        Ref<Thing> piece = GameUtil::Player()->AddThing(tid, 1);
        if (!piece) break;
        taken.finer += TurnsOutFiner(*piece);
      }
      return came;
    };
  taken.count = offer.Make(count);
  return taken;
}

// --- Fine gear

int Stores::SureWithin() { return std::max(1, SureAfter() - ThingSystem::active->GetThingFail(kTries)); }

bool Stores::MayTurnOutFiner(Thing& thing) {
  return thing.type == ThingType::Equipment && thing.Quality() == kFine &&
         (thing.Param0() == Equipment::Weapon || thing.Param0() == Equipment::Shield);
}

bool Stores::TurnsOutFiner(Thing& piece) {
  auto things = ThingSystem::active.Get();
  const int before = piece.Quality();
  const auto drawn = Common::ParsePick(C::Global(Constant::StoredGearGrades), true);
  const int step = drawn.empty() ? 1 : Value(drawn[0]).ToInt();
  // While a try may still fail, a step of 1 leaves quality 5 as it is and a step of 2 makes it 6.
  // Once the tries are used up, the piece rises by one for sure. A finer piece sets the count back
  // to 0, another adds 1.
  const int grade = things->CanThingFail(kTries, SureAfter()) ? std::min(before, kFine) + step - 1 : before + 1;
  const bool finer = grade >= kFinest || grade > before;
  things->SetThingFail(kTries, finer ? 0 : things->GetThingFail(kTries) + 1);
  piece.SetQuality(grade);
  return finer;
}
