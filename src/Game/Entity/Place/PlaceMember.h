// A role's membership in a place: post, contribution, pay, and what it does there each year.
#pragma once
#include "Game/Entity/BaseObject.h"

class BattleGroup;
class Place;
class Role;

struct MemberTypes {
  enum Type : int { None = 0, Worker = 1, Officer = 2, Leader = 3 };
};
using MemberType = MemberTypes::Type;

class PlaceMember : public Object {
 public:
  explicit PlaceMember(std::string roleId = "", int type = MemberType::None);
  void Fields(Record& r);
  std::string Save(Ref<JsonObject> json);
  void Load(const std::string& text, Ref<JsonObject> json);

  std::string tid;  // the role
  Weak<Place> place;
  MemberType type;
  int typeValue = 0;   // the step within the officers
  std::string level;   // the fight level that it fights in, a row of table "fight"
  std::string task;    // its standing task, a row of table "place_task_time"
  bool payed = false;  // this year's pay is drawn
  std::string told;    // what came of its last year

  Found<::Role> Role();
  bool IsLeader() { return type == MemberType::Leader; }

  // Its post.
  void SetType(int value);
  void SetTypeValue(int value);
  int PosCode() { return type * 100 + typeValue; }
  void SetPosCode(int code);
  int PosIndex();
  std::string PosText();
  int MaxPeople();
  // Once a year it may ask for a higher post and for other pay. Who wants to lead has to beat the one who does, where
  // people fight: ask before.
  bool MustBeatLeader(int code);
  void SeekPost(int code);
  int PostInReach();  // the highest that it would get now, short of leading; its own when there is none above
  void SeekPay(int money);
  // What the leader gives to others: any post below their own that somebody is good enough for. It costs nothing.
  std::string AppointRefusal(int code);  // "" when it can be given
  int BestPost();

  // Contribution may fall below 0.
  int Contri() { return contri; }
  void SetContri(int value);
  void AddContri(int n);
  void SubContri(int n);

  // Money. The player is paid what was agreed, others by their power.
  int Pay();
  void SetPay(int value) { pay = value; }
  int PosPay();
  bool CanDrawPay();  // once a year, for some contribution
  void DrawPay(bool tell = true);
  int PosWorth() { return PosPay(); }
  void BeginWork();  // with the pay of its post, and all its effort until told otherwise
  int Income();

  // Mind that it gives each year to work, study and fights.
  int MindUse();               // never more than there is
  void SetMindUse(int value);  // whoever gives all of it gives all of it also when there is more
  int SkillMind() { return mindS; }
  void SetSkillMind(int value) { mindS = value; }
  int FightMind() { return mindL; }
  void SetFightMind(int value) { mindL = value; }
  int StudyMind();
  void SetFightLv(const std::string& levelId);
  static Ref<JsonObject> TaskTimeRow(const std::string& taskId);
  bool CanTakeTask(const std::string& taskId);  // some are for higher posts
  static std::string TaskBonusText(const std::string& taskId, size_t most = 100);
  int Power();  // of the role

  // Common people that it leads.
  int LeadValue() { return people; }
  void SetLeadValue(int n);
  int AssignablePeople();
  int MostPeople();  // with those that it leads now
  int64_t EffortOfPeople(int n);
  int64_t TotalEffort() { return MindUse() + EffortOfPeople(people); }
  int FightsOrdered();  // how often it will fight at its level next year

  Ref<BattleGroup> MakeBattleGroup();
  bool UpdateRound();  // true when it left its place

 private:
  void TakePost(int code);
  void DoTask(::Role& role);
  void TakePay();
  void Tell(const std::string& line);
  void DrawPayByItself();
  bool IsActive(::Role& role, ::Role* player);
  void Practise(::Role& role);
  int64_t FightLevel(::Role& role, int64_t work);

  int contri = 0, pay = 0, mindR = 0, mindS = 0, mindL = 0, people = 0;
  Weak<::Role> role_;
};
