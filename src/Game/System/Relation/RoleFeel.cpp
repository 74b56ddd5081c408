/*
 * Keeps what one role feels toward another, as a number and as bit flags, with the two directions
 * in separate records. A change runs from the number to the flags and back: SetFeel compares it
 * with two thresholds, SetMirror then sets or clears a flag in the opposite record, and
 * AddRelationFlag or RemoveRelationFlag writes the news, changes the strength of the bond and
 * moves the feeling on the opposite side. SetRelationFlags has the last word on which flags may
 * stand. The RelationText functions read such flags and turn them into words, counts and lists.
 */
#include "Game/System/Relation/RoleFeel.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Meetings.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleRelation.h"

namespace {
constexpr int kTitle = 3137;
constexpr char kFirstFriend[] = "friend";

EventLog::LogType NewsOf(bool good) { return good ? EventLog::LogType::Good : EventLog::LogType::Bad; }
int NewBondText(int kind) {
  return kind == RoleFeel::Lover      ? 23043
         : kind == RoleFeel::Master   ? 23044
         : kind == RoleFeel::Relative ? 23045
                                      : 23040;
}
// The text that was asked for, or else one to the player or about two others. Of those the same one always comes first:
// what both feel in one year is told once.
std::string NewsText(const RoleFeel& feel, int textId, int toPlayer, int ofOthers, int kinds, int64_t value) {
  std::string one = feel.parent->roleId, other = feel.role;
  // A text that was asked for keeps owner and other as they are. Otherwise two strangers are
  // sorted by comparing their ids as strings: from the record of "100020" about "100007" they are
  // swapped, from the opposite record they are not, and both give the same line, which TellOnce
  // can then recognize.
  if (!textId) {
    textId = one == GameUtil::PlayerId ? toPlayer : ofOthers;
    if (one != GameUtil::PlayerId && other != GameUtil::PlayerId && other < one) std::swap(one, other);
  }
  return C::Format(textId, {Role::GetRoleName(other), Role::GetRoleName(one), RelationText::GetText(kinds),
                            StringUtil::SignedText(value)});
}
}  // namespace

// Neither parent nor role is stored here; RoleRelation::Fields puts them back after reading.
void RoleFeel::Fields(Record& r) {
  r("rel", relation);
  r("feel", feel);
}

// What the other feels toward the owner; none when the other is no longer in the country.
Ref<RoleFeel> RoleFeel::Mirror() { return RelationSystem::Feeling(role, parent->roleId); }

void RoleFeel::SetRelationFlags(int flags) {
  // Ties of birth can't be taken away: with relation 4104 (Relative and RelativeParent) and flags
  // 0, the result is 4104 again.
  if (relation & ByBlood) flags |= relation & (ByBlood | Relative);
  // Love is dropped between those of one blood, and where MayLove refuses it. A love that already
  // stands isn't put to MayLove again, so later changes of other flags don't end it.
  if (flags & Lover && (flags & ByBlood || (!(relation & Lover) && !RelationSystem::MayLove(parent->roleId, role))))
    flags &= ~Lover;
  // Refused or repeated flags end here without an event. Below, the new flags are stored before
  // the events go out, so listeners already read them.
  if (flags == relation) return;
  relation = flags;
  Common::Emit(Event::RoleFeelRelation, {this});
  if (parent->roleId == GameUtil::PlayerId) Common::Emit(Event::PlayerRelation, {this});
}

void RoleFeel::AddRelationFlag(int kinds, int value, int textId) {
  // One shared bit is enough to stop: whoever has Master (2) gets nothing from 1026, not even the
  // side.
  if (kinds & relation) return;
  const int before = relation;
  SetRelationFlags(relation | kinds);
  // From here on only what really came counts. If SetRelationFlags refused love, nothing is left,
  // and there is no news, no strength and no change of feeling.
  kinds = relation & ~before;
  if (!kinds) return;
  const std::string owner = parent->roleId;
  OnOnePage("a change of relations", [&] {
    const std::string line = NewsText(*this, textId, NewBondText(kinds), 3007, kinds, value);
    const bool closer = kinds == Friend && before & (Lover | Relative);  // that they are friends is no news then
    // The player's own love is told as a special moment, any other bond as a line of news,
    // provided that IsNews accepts the pair.
    if (kinds & Lover && owner == GameUtil::PlayerId)
      EventLog::Moment("双", line);
    else if (RelationSystem::IsNews(owner, role) && !closer)
      EventLog::TellOnce(NewsOf(RelationText::HasCloseRelation(kinds)), line, C::Text(kTitle));
    RelationSystem::AddRelationBuffer(owner, role, kinds);
    // The value goes to the other's feeling toward the owner, not to this record. SetFeel may pass
    // a threshold there and so come back to change flags in this record.
    if (auto back = Mirror()) back->SetFeel(Common::SaturatingAdd(back->FeelValue(), value));
    // The hint comes with the player's first friend and is marked as seen before it is shown.
    if (kinds == Friend && owner == GameUtil::PlayerId && !Meetings::Seen(kFirstFriend)) {
      Meetings::MarkSeen(kFirstFriend);
      GameUtil::LogWarn(C::Text(4507));  // what a friend is good for
    }
  });
}

void RoleFeel::RemoveRelationFlag(int kinds, int value, int textId) {
  // Unlike adding, this goes on as soon as one of the kinds is held.
  if (!(kinds & relation)) return;
  constexpr int kSides = MasterTeacher | MasterStudent;
  // A side means nothing without its Master bit, so both sides go with it: relation 1026 and kinds
  // 2 give the mask 3074 and leave 0.
  SetRelationFlags(relation & ~(kinds & Master ? kinds | kSides : kinds));
  const std::string owner = parent->roleId;
  OnOnePage("a change of relations", [&] {
    // The value counts as a loss, so the text shows it with the opposite sign. It is widened
    // first, since the lowest int has no positive counterpart.
    const std::string line = NewsText(*this, textId, 23041, 3151, kinds, -int64_t{value});
    // Good and bad are turned round here: the end of a close bond is bad news, the end of hatred
    // alone is good.
    if (RelationSystem::IsNews(owner, role))
      EventLog::TellOnce(NewsOf(!RelationText::HasCloseRelation(kinds)), line, C::Text(kTitle));
    RelationSystem::RemoveRelationBuffer(owner, role, kinds);
    if (auto back = Mirror()) back->SetFeel(Common::SaturatingSub(back->FeelValue(), value));
  });
}

void RoleFeel::SetFeel(int value) {
  // There is a cap above, but no limit below.
  value = std::min(value, Role::FeelCap());
  if (value == feel) return;
  // The number must be stored before the flags are touched. SetMirror leads back to this method
  // with a change of 0, which then finds an equal number and returns; otherwise the two records
  // would call each other without end.
  const int old = std::exchange(feel, value);
  // Whoever is liked enough becomes a friend, whoever is loathed enough an enemy.
  if ((old >= FriendFeel) != (value >= FriendFeel)) SetMirror(Friend, value >= FriendFeel);
  // As with friendship, only crossing the threshold counts. Were it -50, going from -40 to -60
  // would set Hatred, and going on to -70 would do nothing.
  if ((old <= HatredFeel) != (value <= HatredFeel)) SetMirror(Hatred, value <= HatredFeel);
  if (role != GameUtil::PlayerId) return;
  Common::Emit(Event::PlayerFeel, {this});
  // When a companion's feeling toward the player changes, the player's power has to be worked out
  // again.
  if (auto player = GameUtil::Player(); player && player->InTeam(parent->roleId)) player->SetPowerDirty(true);
}

void RoleFeel::SetMirror(RelationKind kind, bool on) {
  // A record names what its owner is to the other. So if this owner likes somebody, Friend belongs
  // in that person's record, and where there is none nothing happens. The value 0 moves no
  // feeling.
  auto back = Mirror();
  if (!back) return;
  if (on)
    back->AddRelationFlag(kind, 0);
  else
    back->RemoveRelationFlag(kind, 0);
}

namespace RelationText {
namespace {
struct KindText {
  int kind, text;
};
// GetText lists the words in this order, whatever the order of the bits.
constexpr KindText kKinds[]{
    {RoleFeel::Hatred, 3003},   {RoleFeel::Master, 3004}, {RoleFeel::Lover, 3005},
    {RoleFeel::Relative, 3006}, {RoleFeel::Friend, 3144},
};
// The first match wins, so a sub-kind must stand before its kind. 4104 has both RelativeParent and
// Relative and finds 28301; with Relative further up it would get the general word 21083.
constexpr KindText kOfOne[]{
    {RoleFeel::Lover, 21082},         {RoleFeel::RelativeChildInherit, 28304},
    {RoleFeel::RelativeChild, 28305}, {RoleFeel::RelativeParent, 28301},
    {RoleFeel::RelativeBro, 28302},   {RoleFeel::Relative, 21083},
    {RoleFeel::MasterTeacher, 28303}, {RoleFeel::Master, 21081},
    {RoleFeel::Friend, 21084},        {RoleFeel::Hatred, 21080},
};

std::string TextsOf(int flags, std::span<const KindText> kinds) {
  std::vector<std::string> texts;
  for (auto& [kind, text] : kinds)
    if (flags & kind) texts.push_back(C::Text(text));
  return C::List(texts);
}
}  // namespace

// Only the five kinds have words here. A sub-kind by itself, such as 1024, gets the text for no
// relation, while 4104 is read as Relative.
std::string GetText(int flags) { return flags & 31 ? TextsOf(flags, kKinds) : C::Text(3011); }

int Nearest(int flags) {
  auto& kinds = RoleFeel::NearestFirst;
  // Flags 20 are Lover and Friend, and Lover wins because it stands first in NearestFirst.
  auto tie = std::ranges::find_if(kinds, [&](int kind) { return flags & kind; });
  return tie == kinds.end() ? 0 : *tie;
}

std::string OfOne(int flags) {
  auto word = std::ranges::find_if(kOfOne, [&](auto& one) { return flags & one.kind; });
  return word == std::end(kOfOne) ? "" : C::Text(word->text);
}

Ids Nearest(const std::string& roleId, int kind) {
  auto book = RelationSystem::active ? RelationSystem::active->GetRelation(roleId) : nullptr;
  Ids ids = book ? book->GetRoleIds(kind) : Ids();
  // Kind must be a single bit, as Nearest gives back just one; a combination would empty the list.
  // The feeling can be read without a check since the ids come from the same book, and without a
  // book there are no ids.
  std::erase_if(ids, [&](auto& id) { return Nearest(book->GetFeel(id, false)->relation) != kind; });
  return ids;
}

std::string CountsOf(const std::string& roleId) {
  std::vector<std::string> counts;
  for (int kind : {RoleFeel::Relative, RoleFeel::Lover, RoleFeel::Master, RoleFeel::Friend, RoleFeel::Hatred}) {
    // Hatred is last in NearestFirst, so Nearest would leave out a foe who is also family. Related
    // is asked instead, and such a person can be counted under both.
    const size_t count =
        kind == RoleFeel::Hatred ? RelationSystem::Related(roleId, kind).size() : Nearest(roleId, kind).size();
    if (!count) continue;
    // The side matters just for the word of a single person: MasterAndTeacher finds the teacher's
    // entry in kOfOne before the plain Master one.
    const bool pupil = kind == RoleFeel::Master && !RelationSystem::Related(roleId, RoleFeel::MasterTeacher).empty();
    counts.push_back((count > 1 ? GetText(kind) : OfOne(pupil ? RoleFeel::MasterAndTeacher : kind)) + " " +
                     std::to_string(count));
  }
  return StringUtil::Headline(C::List(counts));
}

int FullGift(int kind, bool asking) {
  // The constants follow each other in the order of SpecialKinds, so Lover reads the second one.
  // Kind has to be one of those three values, as any other gives the index -1.
  return GameUtil::AtLeastOne(
      C::GlobalInt((asking ? Constant::AskFullGift : Constant::PartFullGift) + IndexOfKind(kind)));
}

int Between(int kind, Role& asker, Role& other) {
  // Master is the one kind that gets a side here. With equal power it stays plain Master.
  return kind == RoleFeel::Master && asker.Power() > other.Power() ? RoleFeel::MasterAndTeacher : kind;
}

int IndexOfKind(int flags) {
  auto& kinds = RoleFeel::SpecialKinds;
  // The whole value is compared, not its bits: 2 gives 0, but 1026 gives -1.
  auto at = std::find(kinds.begin(), kinds.end(), flags);
  return at == kinds.end() ? -1 : static_cast<int>(at - kinds.begin());
}

std::string BufferThingId(int flags) {
  const int index = IndexOfKind(flags);
  // The ids follow SpecialKinds as well: Lover has index 1 and gives "6102". A new kind must
  // therefore go to the end, or the others would change their ids.
  return index < 0 ? "" : std::to_string(6101 + index);
}

std::vector<int> SplitKinds(int flags) {
  std::vector<int> kinds;
  // Doubling from 1 to 16 passes over the five kinds and leaves out the sub-kinds, so 4104 gives
  // just 8.
  for (int kind = RoleFeel::Min; kind <= RoleFeel::Max; kind *= 2)
    if (flags & kind) kinds.push_back(kind);
  return kinds;
}

void DiffKinds(int now, int before, std::vector<int>& added, std::vector<int>& removed) {
  // Both lists are replaced, not added to. With 20 now and 6 before, Friend (16) was added and
  // Master (2) removed, while Lover (4) is in neither.
  added = SplitKinds(now & ~before);
  removed = SplitKinds(before & ~now);
}
}  // namespace RelationText
