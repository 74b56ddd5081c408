// Who may love whom, and who is married.
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// What they are to each other, from either side.
int Bonds(const std::string& a, const std::string& b) {
  // Either side may hold a flag that the other lacks, so both are joined; the order of a and b
  // makes no difference.
  auto relations = RelationSystem::active;
  return relations ? relations->GetSpecialRelation(a, b) | relations->GetSpecialRelation(b, a) : 0;
}

// Family from before this life; it is enough when one of the two rows names the other.
bool AreKin(const std::string& a, const std::string& b) {
  // Someone without a row names nobody, but may still be named by the other.
  auto names = [](const std::string& one, const std::string& other) {
    auto row = Role::RoleConfig(one);
    return row && Contains(C::Words(row->Get("kin")), other);
  };
  return names(a, b) || names(b, a);
}

// By a child that they have in common; those two themselves are none.
bool AreFamilyByChild(const std::string& a, const std::string& b) {
  // Looks only at those who have a child with a: if a has one with c, then c's sister is family to
  // a. WhyNoLove therefore asks both ways round.
  const Ids parents = RelationSystem::ParentsWith(a);
  return std::ranges::any_of(parents, [&](auto& one) { return AreKin(one, b) || RelationSystem::AreFamily(one, b); });
}

bool IsMarriedToAnother(const std::string& who, const std::string& than) {
  const std::string spouse = RelationSystem::SpouseOf(who);
  return !spouse.empty() && spouse != than;
}

// A text that A is told, or 0. Who are sweethearts already, from before the last two were known, stay so.
int WhyNoLove(const std::string& a, const std::string& b) {
  constexpr int kFamily = 23060, kNoAdults = 3236, kOfParents = 28002, kMarried = 28322, kSworn = 3158;
  // When neither of the two is the player, there is no origin and forebears stays empty, so the
  // tests on them find nothing.
  const std::string &me = GameUtil::PlayerId, &other = a == me ? b : a;
  const Family* origin = a == me || b == me ? InheritSystem::Origin() : nullptr;
  const Ids forebears = origin ? origin->Forebears() : Ids();

  // The order decides both the text and who is let off. Family, age and forebears come before the
  // test for sweethearts and so bind them as well; marriage and sworn ties come after it and
  // don't.
  if (RelationSystem::AreFamily(a, b) || AreKin(a, b)) return kFamily;
  if (AreFamilyByChild(a, b) || AreFamilyByChild(b, a)) return kFamily;
  if (std::ranges::any_of(forebears, [&](auto& id) { return AreKin(id, other); })) return kFamily;
  if (a == b || !Role::IsAdultId(a) || !Role::IsAdultId(b)) return kNoAdults;
  if (Contains(forebears, other) || (origin && Contains(origin->courted, other))) return kOfParents;
  if (Bonds(a, b) & RoleFeel::Lover) return 0;
  if (IsMarriedToAnother(b, a) || IsMarriedToAnother(a, b)) return kMarried;
  // Family by blood was refused above, so a Relative tie that gets here is of another kind.
  return Bonds(a, b) & RoleFeel::Relative ? kSworn : 0;
}
}  // namespace

bool RelationSystem::MayLove(const std::string& a, const std::string& b) { return WhyNoLove(a, b) == 0; }

std::string RelationSystem::LoveRefusal(const std::string& a, const std::string& b) {
  const int why = WhyNoLove(a, b);
  return why ? C::Format(why, {Role::GetRoleName(b), RelationText::GetText(RoleFeel::Relative),
                               RelationText::GetText(RoleFeel::Lover)})
             : "";
}

std::string RelationSystem::SpouseOf(const std::string& id) {
  // A marriage of this life goes before the one in the row. If that spouse is gone the answer is
  // empty, without falling back on the row.
  std::string spouse = active ? active->couples.Get(id) : "";
  if (auto row = spouse.empty() ? Role::RoleConfig(id) : nullptr) spouse = row->Text("spouse");
  auto people = RoleSystem::active;
  return people && people->HasRoleData(spouse) && !people->IsRoleGone(spouse) ? spouse : "";
}

void RelationSystem::Marry(const std::string& a, const std::string& b) {
  // Written both ways, since SpouseOf looks under one id only.
  couples[a] = b;
  couples[b] = a;
}

std::string RelationSystem::CourtingRefusal(Role* whom) {
  if (std::string no = LoveRefusal(GameUtil::PlayerId, whom->tid); !no.empty()) return no;
  if (whom->Sex() == player()->Sex()) return C::Text(4585);
  // Stricter than MayLove: one sweetheart is enough to refuse, even if it is the very person being
  // courted.
  return Related(GameUtil::PlayerId, RoleFeel::Lover).empty() ? "" : C::Text(4764);
}

bool RelationSystem::AreFamily(const std::string& a, const std::string& b) { return Bonds(a, b) & RoleFeel::ByBlood; }

Ids RelationSystem::ParentsWith(const std::string& id) {
  Ids parents;
  // GetFeels gives what others feel for the child, and feel->parent is the book of whoever feels
  // it. So the flag that leads from a parent to the children above leads back to the parents here.
  // Whoever shares two children with id is listed twice.
  for (auto& child : Related(id, RoleFeel::RelativeParent))
    for (auto& feel : active->GetFeels(child))
      if (feel->relation & RoleFeel::RelativeParent && feel->parent->roleId != id)
        parents.push_back(feel->parent->roleId);
  return parents;
}

bool RelationSystem::MayChange(const std::string& roleId, int kind) {
  const std::string& mine = GameUtil::PlayerId;
  if (kind == RoleFeel::Relative) return !AreFamily(mine, roleId);
  // An existing love passes without the tests for a new one, so it can still be changed where
  // MayLove would now refuse. Kinds other than Relative and Lover always pass.
  return kind != RoleFeel::Lover || active->GetSpecialRelation(mine, roleId) & RoleFeel::Lover ||
         (MayLove(mine, roleId) && Role::SexOf(roleId) != Role::SexOf(mine));
}

// Neither a record nor a story that makes somebody young again leaves love where it may not be.
void RelationSystem::EndForbiddenLove() {
  for (auto [id, book] : books.Each())
    for (auto [other, record] : book->feels.Each()) {
      // The Lover flag is still set when MayLove is asked, so marriage to another or a sworn tie
      // ends nothing here; only family, age and forebears do. Each direction has a record of its
      // own and is cleared when the loops reach it.
      if (!(record->relation & RoleFeel::Lover) || MayLove(id.Str(), other.Str())) continue;
      record->SetRelationFlags(record->relation & ~RoleFeel::Lover);
      RemoveRelationBuffer(id.Str(), other.Str(), RoleFeel::Lover);
    }
}
