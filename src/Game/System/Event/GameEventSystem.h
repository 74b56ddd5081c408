// The story: which events happen in a year, the variables that they share, and the player's luck.
#pragma once
#include <map>

#include "Game/Life/GameSystem.h"
#include "Game/System/Event/GameEvent.h"

class Skill;

class GameEventSystem : public GameSystem {
 public:
  using EventCallback = std::function<void(GameEvent*)>;

  static inline Weak<GameEventSystem> active;
  static constexpr const char* mainTaskId = "4101";

  // Event variables. "0" removes one; every change is announced by "event_var".
  std::string GetVarString(const std::string& name, const std::string& def = "0");
  std::string GetVarString(int name, const std::string& def = "0") { return GetVarString(std::to_string(name), def); }
  int64_t GetVar(const std::string& name, int64_t def = 0);
  int64_t GetVar(int name, int64_t def = 0) { return GetVar(std::to_string(name), def); }
  void SetVar(const std::string& name, const std::string& value);
  void SetVar(const std::string& name, int64_t value) { SetVar(name, std::to_string(value)); }
  void SetVar(int name, const std::string& value) { SetVar(std::to_string(name), value); }
  void SetVar(int name, int64_t value) { SetVar(std::to_string(name), std::to_string(value)); }
  bool StandsStill();  // the player has not got better at anything last year, nor since
  void EventSetVar(const std::string& name, const std::string& value);

  // Events now: with `check` only when their conditions and chance allow.
  bool DoEvent(const std::string& id, bool check);
  bool DoEvent(const Ref<JsonObject>& definition, bool check);
  Ref<GameEvent> CreateEvent(const std::string& id);
  Ref<GameEvent> CheckEvent(const std::string& id, bool check,
                            const EventCallback& prepare = nullptr);  // does not run it
  void ActionEvent(GameEvent* event);
  void TriggerEvents(int trigger);
  int GetEventTimes(const std::string& id);
  void SetEventTimes(const std::string& id, int n);
  Ids NewsTold();  // the lines of all its years

  // A question that the player has not answered yet.
  std::string currentChoiceEvent;
  const std::string& ChoiceEvent() { return choiceEvent; }
  void SetChoiceEvent(const std::string& id);
  std::string wording;  // the text of the last question

  // Luck changes what happens.
  int Luck() { return luck; }
  void SetLuck(int value);
  EventLuck luckState = EventLuck::Good;
  float GetLuckRatio(int luck);
  static Ref<JsonObject> GetEventLuckData(const std::string& eventId);
  float GetEventChanceRatio(const std::string& eventId);
  static float EventChanceRatio();
  float newsRatio = 1;  // how much sooner news comes than its chance says
  static int EventTriggerMax();
  static int ChallengeLuckValue();
  static int BadLuckValue();

  void _Init() override;
  void _Start() override;
  void _UpdateRound() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void DrawRoundEvents(const std::vector<Ref<GameEvent>>& events);
  bool RunChecked(const Ref<GameEvent>& event, bool check);
  void SetTriggerVars(const Args& args);
  int RunEvents(const std::vector<Ref<GameEvent>>& events, int mostLines);  // how many came true
  void RunOneOf(const std::vector<Ref<GameEvent>>& events, bool (GameEvent::*kind)());
  int CalcWeight(GameEvent* event);
  static int Staleness(GameEvent* event);
  static bool IsOldNews(GameEvent* event);
  bool CanRun(GameEvent* event);
  void NoteYear();
  void EndErrands();
  void UpdateLuckState();
  void UpdateLuckRatios();
  void OnRoleBattle(Args& args);
  void OnRoleTalk(Args& args);
  void OnRoleFpAdd(Args& args);
  void OnRoleGive(Args& args);
  void OnEventVar(const std::string& name, const std::string& row);
  void OnThingLv(Ref<Skill> skill);

  std::map<int, std::vector<Ref<GameEvent>>> triggerLists;
  std::vector<Ref<GameEvent>> roundEvents;
  OrderedMap<int> eventTimes;
  OrderedMap<std::string> vars;
  std::map<int, float> luckRatios;
  std::vector<int> drawCounts;  // of bad, challenging and other events each year
  int luck = 0;
  std::string choiceEvent;
};
