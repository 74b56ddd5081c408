// Friends, masters, sweethearts and kin: asking for a bond, parting, and whom fate names.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kTies = 3137;
const std::string kForLover = "3405", kForMaster = "3406";  // presents that say it all

// Caps a gift's value at the full gift, so the value divided by `most` never exceeds 1.
int Share(int value, int most) { return std::min(most, value); }

// Gifts carry keys of the giver's things, so the tid has to be looked up among what the giver
// still holds. Ask before the gifts are handed over.
bool Holds(Role* giver, const Role::Gifts& gifts, const std::string& tid) {
  return std::any_of(gifts.begin(), gifts.end(), [&](auto& gift) {
    auto thing = giver->GetThing(gift->id);
    return thing && thing->tid == tid && gift->Count() > 0;
  });
}

// Two roles without a sect both have an empty id, and that doesn't make them classmates.
bool InSameClass(Role* a, Role* b) {
  const std::string place = a->ClassId();
  return !place.empty() && place == b->ClassId();
}
}  // namespace

std::string Role::AskRelationRefusal(int kind, const Gifts& gifts, Role* target) {
  if (kind & RoleFeel::Lover && !RelationSystem::MayLove(tid, target->tid))
    return RelationSystem::LoveRefusal(tid, target->tid);
  if (kind == RoleFeel::Relative && RelationSystem::active->GetSpecialRelation(tid, target->tid) & RoleFeel::Lover)
    return C::Format(3158, {target->DisplayName(), RelationText::GetText(RoleFeel::Lover),
                            RelationText::GetText(RoleFeel::Relative)});

  // A target without power counts as 1, which keeps the division valid. A role of power 50 that
  // asks a master of 1000 has a ratio of 0.05 and gets text 3165.
  const float ratio = static_cast<float>(Power()) / static_cast<float>(GameUtil::AtLeastOne(target->Power()));
  int text = 0;
  if (kind == RoleFeel::Master) text = ratio < 0.1f ? 3165 : ratio > 10 ? 3166 : 0;
  if (kind == RoleFeel::Lover && ratio < 0.5f) text = 3167;
  if (kind == RoleFeel::Relative && ratio < 0.6f) text = 3169;
  return text ? C::Format(text, {target->DisplayName()}) : "";
}

// With `giftValue` at -1 it checks for a refusal and values the gifts itself, as a preview. A
// caller that passes a value must have checked for the refusal already, as AskRelation does; only
// the rule on love is tested either way.
float Role::RelationChance(int kind, const Gifts& gifts, Role* target, int giftValue) {
  if (kind & RoleFeel::Lover && !RelationSystem::MayLove(tid, target->tid)) return 0;
  if (giftValue == -1) {
    if (!AskRelationRefusal(kind, gifts, target).empty()) return 0;
    int raw = 0;
    giftValue = GiftValue(gifts, target, raw, true);
  }
  const int index = RelationText::IndexOfKind(kind), most = RelationText::FullGift(kind, true);
  const float weight = C::GlobalFloat(Constant::AskFeelWeight + index);
  const int feel = RelationSystem::active->GetFeel(target->tid, tid);
  // A weighted mean of gift and feeling. With a weight of 0.4, half of a full gift and a feel rate
  // of 0.25 it is 0.6 * 0.5 + 0.4 * 0.25 = 0.4.
  float chance = (1 - weight) * static_cast<float>(Share(giftValue, most)) / static_cast<float>(most) +
                 weight * FeelRate(static_cast<float>(feel));
  const float moved = target->PowerGrade() < 5 ? 1 : 1.0f / 3;  // by the right present
  // The right present replaces the computed chance. Without it, 0.4 becomes 0.6 within the same
  // sect and 0.2 outside it.
  if (kind == RoleFeel::Master)
    chance = Holds(this, gifts, kForMaster) ? moved : chance * (InSameClass(this, target) ? 1.5f : 0.5f);
  if (kind == RoleFeel::Lover) {
    if (Sex() == target->Sex()) chance *= 0.5f;
    // Comes after the halving above and overwrites it, so the present counts in full for any
    // couple.
    if (Holds(this, gifts, kForLover)) chance = moved;
  }
  // Hatred cuts the present's chance too: 1/3 becomes 1/9.
  return feel > RoleFeel::HatredFeel ? chance : chance / 3;
}

namespace {
// Kindly, and each year in other words.
void SayNo(Role& role, const std::string& figures) {
  // Round 7 gives 7 % 5 = 2, so 23052. A negative round, or no game at all, takes the first.
  static constexpr int ways[]{23050, 23051, 23052, 23053, 23054};
  auto game = GameUtil::CurGame();
  const int way = ways[game ? std::max(game->round, 0) % 5 : 0];
  OnOnePage("a no", [&] {
    EventLog::News(C::Format(way, {role.DisplayName()}));
    EventLog::Figures(figures);
  });
}
}  // namespace

void Role::AskRelation(int kind, const Gifts& gifts, Role* target) {
  if (std::string refusal = AskRelationRefusal(kind, gifts, target); !refusal.empty()) return EventLog::Refuse(refusal);

  const int most = RelationText::FullGift(kind, true);
  int raw = 0;
  const int offered = Share(GiftValue(gifts, target, raw, true), most);
  const float chance = RelationChance(kind, gifts, target, offered);
  // Settled, like the chance, before the gifts leave, because Holds searches the giver's own
  // things.
  const bool special = (kind == RoleFeel::Master && Holds(this, gifts, kForMaster)) ||
                       (kind == RoleFeel::Lover && Holds(this, gifts, kForLover));
  const int value = Share(GiftValue(gifts, target, raw, false), most);  // gone, whatever the answer
  Ref<RoleFeel> theirs = RelationSystem::Feeling(target->tid, tid);

  if (!Common::Chance(chance, 1)) {
    const int old = theirs->Feel();
    theirs->SetFeel(Common::SaturatingAdd(old, GiftFeelGain(value, target)));
    // Measured from what SetFeel really stored, and in 64 bits so that the difference of two ints
    // can't overflow.
    const int64_t gain = int64_t{theirs->Feel()} - old;
    return SayNo(*target,
                 gifts.empty() ? C::Text(21036) : C::Format(gain ? 21035 : 28514, {raw, StringUtil::SignedText(gain)}));
  }
  OnOnePage("a new bond", [&] {
    constexpr int kPupil = 28401, kPleased = 28574;
    const int tie = RelationText::Between(kind, *this, *target);
    Ref<RoleFeel> mine = RelationSystem::Feeling(tid, target->tid);
    mine->AddRelationFlag(kind, 0, tie == RoleFeel::MasterAndTeacher ? kPupil : 0);
    mine->SetRelationFlags(mine->relation | tie);
    if (!special) return;
    // Were FeelMax 1000, a feeling of 100 would rise to 2100 and be held at the cap of 2000. Above
    // grade 4 nothing is added, but the clamp still lifts the feeling to FeelMax.
    const int old = theirs->Feel(), raised = target->PowerGrade() > 4 ? old : Common::SaturatingAdd(old, 2000);
    const int now = std::clamp(raised, FeelMax(), FeelCap());
    EventLog::Good(C::Format(now > old ? 4205 : kPleased, {target->DisplayName(), int64_t{now} - old}), C::Text(kTies));
    theirs->SetFeel(now);
  });
  Common::Emit(Event::RoleRelation, {this, target, kind, true});
}

// Both checks come before GiftValue hands anything over, so a parting that can't happen costs no
// gifts.
void Role::GiveRelationGifts(int kind, const Gifts& gifts, Role* target) {
  Ref<RoleFeel> mine = RelationSystem::Feeling(tid, target->tid);
  if (!(mine->relation & kind)) return;
  if (kind & RoleFeel::Relative && RelationSystem::AreFamily(tid, target->tid)) return UITip::ShowTip(22004);
  int raw = 0;
  const int value = GiftValue(gifts, target, raw, false), index = RelationText::IndexOfKind(kind);
  // A feeling below 1 counts as a tenth of FeelMax, so parting has a price even where there is no
  // affection.
  const int most = RelationText::FullGift(kind, false), feel = mine->Feel() < 1 ? FeelMax() / 10 : mine->Feel();
  const float left = 1 - static_cast<float>(Share(value, most)) / static_cast<float>(most);
  // With a weight of 0.5, a quarter of the full gift and a feeling of 800 this is 0.5 * 0.75 * 800
  // = 300. A full gift brings it to 0.
  mine->RemoveRelationFlag(
      kind, Truncate(C::GlobalFloat(Constant::PartFeelWeight + index) * left * static_cast<float>(feel)), 3159);
  Common::Emit(Event::RoleRelation, {this, target, kind, false});
}

// Fates, by what their states ask for.

bool Role::IsFateRole(const std::string& id) {
  return std::ranges::any_of(ThingsOf<Fate>(), [&](auto& fate) {
    return Contains(fate->Asks().roles, id) || Contains(fate->Asks().things, id);
  });
}

// Also true for a role without any fate.
bool Role::FateOK() {
  return std::ranges::all_of(ThingsOf<Fate>(), [](auto& fate) { return fate->eq; });
}

// Somebody named by two fates is listed twice.
Ids Role::FateRoles() {
  Ids ids;
  for (auto& fate : ThingsOf<Fate>()) ids.insert(ids.end(), fate->Asks().roles.begin(), fate->Asks().roles.end());
  return ids;
}

// Each role that a fate names must exist and have a `titlePowerId` no lower than this role's own;
// an equal one is enough.
bool Role::FateFull() {
  if (!FateOK()) return false;
  for (auto& id : FateRoles()) {
    auto role = RoleSystem::active->GetRole(id);
    if (!role || role->TitlePowerId() < TitlePowerId()) return false;
  }
  return true;
}
