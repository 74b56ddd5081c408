// The chronicle of a whole life: its deeds year by year, and at the end its record and short story.
//
// LogSystem.cpp what is written down, LogText.cpp how it is told, LifeRecord.cpp the record and the story.
#pragma once
#include <map>

#include "Game/Life/GameSystem.h"

class GameEvent;
class LogPoint;
class Place;
class PlaceMember;
class RolePass;
class Thing;
class ThingItem;
enum class LogPointId;

enum class RoundEventType { MoneyImport, MoneyMake };

// Sums of one kind over a year, as texts joined by ";".
struct RoundEvent {
  std::string ids, amounts, extra;
};

// What the account remembers as its best, by the number of DataSystem::GetUserStat.
namespace BestStats {
enum Stat {
  Age = 0,
  Lover = 1,
  Relative = 2,
  Hatred = 3,
  Week = 5,
  Baby = 6,
  RecordShort = 7,  // the whole life in short
  ClassPower = 8,
  SkillPower = 9,
  MapPractise = 10,
  Master = 11
};
}  // namespace BestStats

class LogSystem : public GameSystem {
 public:
  using Points = std::map<int, std::vector<Ref<LogPoint>>>;  // by year

  static inline Weak<LogSystem> active;

  Points points;
  float time = 0;  // seconds that the life was played
  std::map<RoundEventType, RoundEvent> roundEvents;

  void AddPoint(const std::string& id, const std::string& value, const std::string& key = "");
  void AddPoint(int id, const std::string& value, const std::string& key = "") {
    AddPoint(std::to_string(id), value, key);
  }
  void AddPoint(int id, int value, const std::string& key = "") {
    AddPoint(std::to_string(id), std::to_string(value), key);
  }
  bool HasPointRow(const std::string& id);
  static void Log(RoundEventType type, const std::string& id, const std::string& amount, const std::string& extra);
  static void Log(RoundEventType type, int64_t id, int64_t amount, int64_t extra);

  // Names that stay readable when the role or thing is gone: "$", the id, "=" and what it was called when it happened,
  // or the name alone.
  static std::string CheckRoleParam(Role* role);
  static std::string CheckThingParam(Thing* thing);
  static std::string ParseRoleParam(const std::string& text);
  static std::string ParseThingParam(const std::string& text);

  std::string MakePoints(const Points* points, bool rich);
  std::string Story();  // without what only made one stronger; for the last page
  void Dump();
  void DumpColor();

  // At the end of the life.
  Ref<JsonObject> record;
  int soulAward = 0;
  const std::string& ShortStory() { return shortStory; }
  void MakeRecord(const std::string& reason);
  void TellLastYear();
  void NewRecord();  // keeps it as the best
  static std::string MakeShortStoryFromRec(const Ref<JsonObject>& record, const std::string& name);
  static std::string DeathReasonText(const std::string& reason, const std::string& killer);
  void GetSoul();
  void AwardSoul();

  void _Init() override;
  void _Update() override;
  void _UpdateRound() override;
  void _Over(const std::string& reason) override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;

 private:
  // What the events of the others tell: each writes its deed down.
  void OnTitle(Ref<Role>, int kind, const std::string& id);
  void OnNewTitle(Ref<Role>, const std::string& id);
  void OnRoleStar(Ref<Role> role, const std::string& star);
  void OnThingStar(Ref<Thing> thing, const std::string& star);
  void OnEquipUp(Ref<ThingItem> thing);
  void OnPass(Ref<::RolePass> pass);
  void OnSkillMade(Ref<JsonObject> row, const std::string& kind, int grade);
  void OnPromoted(Ref<PlaceMember> member);
  void OnPlaceFounded(Ref<Place> place);
  void OnPlaceLevel(Ref<Place> place);
  void OnPlayerClass(const std::string& place, bool joined);
  void OnPlaceRemoved(const std::string& removed, const std::string& other);
  void OnRelation(Ref<Role> role, Ref<Role> other, const std::string& kind, bool begun);
  void OnTeam(const std::string& id, bool joined);
  void OnBirth(Ref<Role>, Ref<Role> other, Ref<Role> child);
  void OnPractice(const std::string& floor);
  void OnStoryVar(const std::string& name, const std::string& value);
  void OnStory(const std::string& id, Ref<JsonObject>, Value result, Ref<GameEvent> event);

  void AddPoint(LogPointId id, const std::string& value, const std::string& key = "") {
    AddPoint(std::to_string(static_cast<int>(id)), value, key);
  }
  void AddOnce(LogPointId id, const std::string& value);  // in a life
  std::vector<Ref<LogPoint>>& CurrentRoundPoints();
  static void TrimRound(std::vector<Ref<LogPoint>>& round);

  // The story of a finished life, sentence by sentence; each writes its figures into the record.
  std::string StoryHead(const std::string& reason);
  std::string StorySkills();
  std::string StoryFights();
  std::string StoryPlace();
  std::string StoryRelations();
  int CalcSoulAward();
  void RaiseBestStats();

  std::string shortStory;
  bool tooFewFights = false;  // which cost mentions
};
