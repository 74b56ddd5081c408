// What one role feels toward another, and what it is to the other.
#pragma once
#include <array>

#include "Engine/Core/Object.h"

class Record;
class Role;
class RoleRelation;

class RoleFeel : public Object {
 public:
  // Kinds are single bits; a sub-kind stands beside its kind and names the owner's side: a parent's record of its child
  // is RelativeAndParent.
  enum RelationKind : int {
    None = 0,
    Hatred = 1,
    Master = 2,
    Lover = 4,
    Relative = 8,
    Friend = 16,
    Min = 1,
    Max = 16,
    All = 1023,
    AllGood = 30,
    MasterTeacher = 1024,
    MasterStudent = 2048,
    RelativeParent = 4096,
    RelativeBro = 8192,
    RelativeChild = 16384,
    RelativeChildInherit = 32768,  // the one child that inherits
    MasterAndTeacher = 1026,
    MasterAndStudent = 2050,
    RelativeAndParent = 4104,
    RelativeAndChild = 16392,
    ByBlood = RelativeParent | RelativeBro | RelativeChild,  // or by having been brought up
  };
  static constexpr std::array<int, 3> SpecialKinds{Master, Lover, Relative};  // those that give strength
  static constexpr std::array<int, 5> NearestFirst{Lover, Relative, Master, Friend, Hatred};
  static inline int FriendFeel = 0, HatredFeel = 0;  // where friendship and hatred begin

  void Fields(Record& r);

  Weak<RoleRelation> parent;  // the book of the role that feels
  std::string role;           // the other
  int relation = 0;

  int Feel() { return feel; }
  void SetFeel(int value);  // with friendship, hatred and events
  int FeelValue() { return feel; }
  void SetFeelValue(int value) { feel = value; }  // the number alone

  void SetRelationFlags(int flags);  // leaves out love where it may not be, and keeps those of birth
  // With a line in the chronicle, the strength that a bond gives, and a change of the other's feeling.
  void AddRelationFlag(int kinds, int value, int textId = 0);
  void RemoveRelationFlag(int kinds, int value, int textId = 0);

 private:
  Ref<RoleFeel> Mirror();
  void SetMirror(RelationKind kind, bool on);

  int feel = 0;
};

// Words and questions about relation kinds.
namespace RelationText {
std::string GetText(int flags);  // of several people, or of two for each other: "friends"
int Nearest(int flags);          // the kind that counts among them, or 0
std::string OfOne(int flags);    // what somebody is whom the player holds these toward: "child", "friend"
// Those whose nearest tie it is: a friend who is family is family.
std::vector<std::string> Nearest(const std::string& roleId, int kind);
std::string CountsOf(const std::string& roleId);  // "Family 2, friend 5", or "" for nobody
int FullGift(int kind, bool asking);  // what presents are worth that do all they can, for asking or for parting
// The same with its side: of master and pupil the stronger one teaches.
int Between(int kind, Role& asker, Role& other);
int IndexOfKind(int flags);            // in RoleFeel::SpecialKinds, or -1
std::string BufferThingId(int flags);  // the state that the bond gives, or ""
std::vector<int> SplitKinds(int flags);
void DiffKinds(int now, int before, std::vector<int>& added, std::vector<int>& removed);
inline bool HasCloseRelation(int flags) { return flags & RoleFeel::AllGood; }
}  // namespace RelationText
