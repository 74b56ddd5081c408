// A story event: when it may happen, and what it does.
//
// GameEvent.cpp holds conditions, chance and the run, EventActions.cpp what each kind does.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class EventConditions;
class GameEventSystem;
class Role;
class RoleFeel;
class Thing;

// The fortune that an event brings; Good2 is only ever a state of the system.
struct EventLucks {
  enum Luck : int { None = -2, Bad = -1, Challenge = 0, Good = 1, Good2 = 2 };
};
using EventLuck = EventLucks::Luck;

class GameEvent : public BaseObject {
 public:
  enum Trigger : int {
    NoTrigger = 0,
    Round = 1,
    RoleBattle = 2,
    RoleTalk = 3,
    RoleFpAdd = 4,
    RoleGive = 5,
  };
  enum class Kind { None, Thing, Property, AppointFight, Choice, Relation, Combine, Special };
  enum class SpecialKind { Fight, Log, GetNearPowerRoles, MakeRandomRole, AddTask, FightLevel, ShowAds };

  static inline Weak<GameEventSystem> system;

  float Chance = 0;    // in percent; whoever made the event may set another
  int64_t result = 0;  // of the last run
  int weight = 0;      // in this year's draw
  Trigger trigger = NoTrigger;

  std::string TableName() override { return "event"; }
  void Init() override;

  // What the row says.
  Kind Type() { return static_cast<Kind>(Column("type").ToInt()); }
  int SubType() { return Column("sub_type").ToInt(); }
  int Limit() { return Column("limit").ToInt(); }  // how often in a life; 0 without end
  bool IsBad() { return Column("bad").ToStr() == "1"; }
  std::string VarText() { return Column("var").ToStr(); }
  // Nothing but words.
  bool IsLine() { return Type() == Kind::Special && SubType() == static_cast<int>(SpecialKind::Log); }
  bool IsChoice() { return Type() == Kind::Choice || Column("choice").ToInt() == 1; }
  std::string Param1Text();
  static std::string Param0Key(const std::string& id);
  static Ids Wordings(const JsonObject& question);  // the texts of a question: the first time, the second …
  static Ids Following(const JsonObject& row);      // the rows that it may bring on
  Ref<JsonObject> LuckRow();
  int LuckType();
  int LuckValue();

  // Whether it happens at the present place.
  bool Check();
  bool CheckConditions();
  bool MayCome();                                 // again, in this life
  bool IsElsewhere(const std::string& taskId);    // the task leads to it in vain
  float PlaceChance(const std::string& placeId);  // -1 when the place has none of its own
  float ChanceAt(const std::string& placeId);

  // Writes `count` weaker and as many stronger people than an anchor into variables of the story, from `first` on.
  static void NearPowerRoles(const std::string& anchorId, int range, int count, int first);

  // The event system calls it, through ActionEvent, and counts it.
  void Run();
  void AskAgain();  // an open question, after a start

 private:
  void ParseChance();
  void ApplyVars();
  void LogLine(const std::string& text, bool good, int title, const Args& args = {});
  void Emit();
  void RunChoice(int timesBefore);
  static Ids OptionEvents(std::vector<std::string> words);
  static void OnChoice(const std::string& label, const Ids& events);

  void GiveThings();
  static Found<Thing> GiveThing(Role* role, const std::string& id, int amount);
  void ChangeProps();
  void AppointFights();
  void ChangeRelations();
  void ChangeRelation(const std::string& a, const std::string& b);
  void ChangeTies(RoleFeel& record, const std::string& a, const std::string& b);
  void RunCombined();
  static void RunSpec(const std::string& spec);
  void RunSpecial();
  void Fight();
  void RunFollowUp(int winGroup, bool check);
  void OfferVideo();
  void MakeRandomRole();
  void AddTask();

  Ref<EventConditions> conditions;
  OrderedMap<float> placeChances;
  std::optional<Ref<JsonObject>> luckRow;  // once it is read
};
