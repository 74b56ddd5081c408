// What everybody feels toward everybody, and what the player does about it once a year with each.
//
// RelationSystem.cpp the books, Love.cpp who may love whom, RelationActions.cpp visits, gifts, play and love, Talk.cpp
// what people say, Household.cpp evenings and births, ClassesAndTeams.cpp, Hostility.cpp deeds of enemies, upkeep, and
// what follows from battles.
#pragma once
#include <set>
#include <span>

#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class Place;
class RoleFeel;
class RoleRelation;
class Thing;
class ThingGetEntry;

class RelationSystem : public GameSystem {
 public:
  static inline Weak<RelationSystem> active;
  static inline float teamFeeRate = 0, masterFeeRate = 0, loverFeeRate = 0, relativeFeeRate = 0;

  // What A feels toward B, and what A is to B (RoleFeel::RelationKind). Nothing is made by asking, but with `create`.
  Found<RoleRelation> GetRelation(const std::string& roleId, bool create = false);
  static Ids Related(const std::string& roleId, int kinds);  // those who are any of that to it
  int GetFeel(const std::string& a, const std::string& b, bool scaled = false);
  int GetSpecialRelation(const std::string& a, const std::string& b);
  // What A feels toward B, begun when there was nothing yet; none when A is no longer in the country.
  static Found<RoleFeel> Feeling(const std::string& a, const std::string& b);
  static void AddFeel(const std::string& a, const std::string& b, int64_t n);
  bool IsFriend(const std::string& a, const std::string& b);
  bool IsParent(const std::string& a, const std::string& b);
  bool IsFriendOf(const std::string& a, const std::string& b);  // the same role; an empty B is the player
  std::vector<Ref<RoleFeel>> GetFeels(const std::string& toward);
  std::string Dump();

  // Love is between two people who are both grown up, not married to others, and not of one family: by birth, by having
  // been brought up, by a child of one with somebody of the other's family, or by choice. Every way to a lover, to
  // marriage or to a child asks here.
  static bool MayLove(const std::string& a, const std::string& b);
  static std::string LoveRefusal(const std::string& a, const std::string& b);  // why not, as A is told
  std::string CourtingRefusal(Role* whom);                 // why the player can't ask for this sweetheart, or ""
  void Marry(const std::string& a, const std::string& b);  // two others, in this life
  static std::string SpouseOf(const std::string& id);      // "" for nobody who is still there
  // Parents, children and siblings, and whoever brought somebody up. Nothing ends that.
  static bool AreFamily(const std::string& a, const std::string& b);
  static Ids ParentsWith(const std::string& id);  // whoever has a child with somebody
  // A bond that the player may ask for, or end.
  static bool MayChange(const std::string& roleId, int kind);
  // For lists of people: who is close to the player, who has begun to be, new faces, and then the others.
  void SortByNearness(std::vector<Ref<Role>>& people);
  // Whether the player hears what becomes of two people: one of them is the player, or somebody close to the player.
  static bool IsNews(const std::string& a, const std::string& b);

  // The one child that inherits.
  bool IsChildInherit(const std::string& a, const std::string& b);
  void SetChildInherit(const std::string& a, const std::string& b, bool on);

  // The state that a bond gives the role; `other` is who caused it.
  static void AddRelationBuffer(const std::string& roleId, const std::string& other, int kind);
  static void RemoveRelationBuffer(const std::string& roleId, const std::string& other, int kind);

  // The place that may come for the player's own in a year, in words; "" when none hates it enough.
  std::string WarWarning();
  // That the player's place held out, and what that cost.
  void TellRaid(const std::string& by, const std::string& place, int people, int hp);

  // What was done this year, by role or place.
  bool AskMark(const std::string& id);  // for a bond
  bool TeamMark(const std::string& id);
  bool ClassMark(const std::string& id);
  bool PlayMark(const std::string& id);
  bool AttackMark(const std::string& id);
  bool MakeLoveMark(const std::string& id);
  bool InviteClassMark(const std::string& id);
  bool PromoteClassMark(const std::string& id);
  int ContriMark = 0;  // contribution that gifts brought
  // How much more they can bring this year: one's own place thanks with merit. -1 when it is a feeling that grows.
  int GiftMeritLeft(Role* giver, Role* receiver);
  bool BuildCenterSelectRole = false;  // the choice of the building centre is used
  // Roles that the player has locked; kept over the years.
  bool MgrMark(const std::string& id);
  void SetMgrMark(const std::string& id, bool on);

  // The player with others.
  void Talk(const std::string& roleId, bool paid);
  void AskToVisit(const std::string& roleId);  // the paid one: names its price
  std::string NextTalk(Role* role);
  // Of the lines that all share, by row of table "talk": the one that was heard least, and one that this life hasn't
  // read, or "" when it has read them all. Both as a cell names a text (C::FormatCell).
  std::string Shared(const std::string& row);
  std::string Unread(const std::string& row);
  OrderedMap<int> TalkHeard() const;  // how often each of those that all share
  void HeardBefore(const OrderedMap<int>& talk);
  Ids Household();  // who is wherever the player is: companions, the sweetheart, and one's children
  static int YearsSinceBirth(const std::string& id);  // of who was born in this life; -1 of the others
  bool HasSmallChild(const std::string& parentId);    // which takes up the evenings
  std::string EveningLine(Role& a, Role& b);
  std::string BirthLine(Role& parent, Role& partner);  // while the child isn't counted yet
  void Give(const std::string& giverId, const std::vector<Ref<ThingGetEntry>>& gifts, Role* receiver);
  int GetGiveRoundMax(const std::string& giverId, Role* receiver, bool subtract);
  void CreateRelation(const std::string& askerId, int kind, const std::vector<Ref<ThingGetEntry>>& gifts,
                      Role* receiver);
  // A day out and an evening in, once a year with each: why not, or "", and then what Role::PlanDayOut and
  // Role::EveningPrice say is paid.
  std::string PlayRefusal(const std::string& roleId, int64_t spent = 0);  // on others, on the same day
  void PlayWith(const std::string& roleId);
  void PlayWithAll(const Ids& roleIds);  // as many as a year allows; names the price of all and asks
  std::string EveningRefusal(const std::string& roleId);
  void MakeLoveWith(const std::string& roleId);
  void Attack(const std::string& roleId, Thing* thing, const std::string& targetId);

  void EnterClass(const std::string& placeId);
  int WhyNotLeave(const std::string& placeId);                               // a text, 0 when one may
  void AskToLeaveClass(const std::string& placeId, GameCallback then = {});  // names the fine
  void LeaveClass(const std::string& placeId);
  bool InviteToClass(const std::string& placeId, const std::string& roleId, bool pay, int& cost);
  void RemoveFromClass(const std::string& placeId, const std::string& roleId, bool force);
  void PromoteClass(const std::string& roleId);
  void AddTeamMember(const std::string& ownerId, const std::string& roleId);
  bool RemoveTeamMember(const std::string& ownerId, const std::string& roleId);

  void _Init() override;
  void _Start() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  struct MarkList {
    ::Name key;  // in the record
    Ids RelationSystem::*ids;
  };
  static const std::vector<MarkList>& YearMarks();
  void ForgetYear();
  static void Refuse(int textId);
  bool CanPlay();
  bool PayForTalk(Role* role);
  void KnowFamily();
  std::string NextLine(const Ids& lines);  // everything is told before anything comes twice
  void OnAwake() override;
  void OnRoleRemove(const std::string& id, Ref<JsonObject> row);
  void OnRoleSetAge(Ref<Role> role);
  void EndForbiddenLove();
  void UpdateTeamLoyalty();
  void UpdateHostility();
  void ClassHostility(RoleFeel& feel, const std::string& placeRoleId);
  void PayTribute(Place& from, Place& to);
  bool RoleRevenge(RoleFeel& feel, const std::string& who);
  bool NameADay(RoleFeel& feel, Role& foe);
  bool Ambush(Role& foe);
  bool Rob(Role& foe);
  int NextStory(std::span<const int> stories);
  void TellDeed(std::span<const int> stories, Role& foe, int lost, int& sum);
  void LetTimePass(RoleFeel& feel);
  void PayUpkeep();
  void OnRoleBattle(const std::string&, const std::string&, int, Ref<Object> battle);

  OrderedMap<Ref<RoleRelation>> books;
  OrderedMap<std::string> couples;  // who married whom in this life, from both sides
  int talkLimit = 0, giveRoundMax = 0;
  OrderedMap<int> talkCount, giftFeel;
  struct Harm {
    std::set<std::string> by;
    int hp = 0, money = 0, people = 0;
  } harm;                                  // this year, beside what was told
  OrderedMap<int> talksInLife, toldLines;  // by person, and by text
  Ids createRelationMark, teamMark, classMark, playMark, attackMark, makeLoveMark, inviteClassMark, promoteClassMark,
      mgrMark;
};
