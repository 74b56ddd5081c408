// What happened in a battle, blow by blow, and who reads it.
#pragma once
#include <map>

#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class BattleGroup;
class Fighter;
class Role;
class Thing;
struct Blow;

// One fight between two groups.
class BattleRecordFrame : public Object {
 public:
  enum class Result { None, Win, Lose, Draw };
  enum class ActionKind { None, Hit, Evd, Blk, Kill, Skill };
  struct FightData : Object {
    std::string from, to;  // roles
    std::string skill;     // "" for a plain blow
    ActionKind kind = ActionKind::None;
    int damage = 0;
    float times = 1;
    Ref<FightData> next;  // chained to this one
    std::vector<Ref<FightData>> Chain() {
      std::vector<Ref<FightData>> chain;
      for (Ref<FightData> one = this; one; one = one->next) chain.push_back(one);
      return chain;
    }
  };

  int groupA = 0, groupB = 0;  // whose turn it was, and the enemy
  Result result = Result::None;
  std::vector<Ref<FightData>> actions;

  void Add(const Fighter& from, const Fighter& to, const Blow& blow);
  void AddSkill(const Fighter& from, Thing* thing);
  void Close(bool lostA, bool lostB);
};

class BattleRecord : public Object {
 public:
  std::vector<Ref<BattleRecordFrame>> frames;
  int winGroup = -1;
  std::map<int, Ref<BattleGroup>> groups;

  void Clear() { frames.clear(); }
  Ref<BattleRecordFrame> AddFrame(int groupA, int groupB);
  Found<Role> FindRole(const std::string& tid, int group = -1);
};

// Plays a record back and then tells who won: at once, in the battle window, or as text in the chronicle.
class BattleReaderBase : public Object {
 public:
  enum class ReaderKind { Skip, UI, Text };

  explicit BattleReaderBase(Ref<BattleRecord> record) : record(std::move(record)) {}
  static Ref<BattleReaderBase> Create(ReaderKind kind, Ref<BattleRecord> record);  // none for any other kind
  virtual void Read(GameCallback callback);

  Ref<BattleRecord> record;
};

class BattleReaderSkip : public BattleReaderBase {
  using BattleReaderBase::BattleReaderBase;
};

class BattleReaderUI : public BattleReaderBase {
 public:
  using BattleReaderBase::BattleReaderBase;
  void Read(GameCallback callback) override;  // without a battle to show it only tells
};

class BattleReaderText : public BattleReaderBase {
 public:
  using BattleReaderBase::BattleReaderBase;
  void Read(GameCallback callback) override;
};
