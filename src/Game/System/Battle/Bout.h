// A fight of two groups that is watched: six seats a side, and everybody acts when his time has come. It knows no
// picture. Whoever shows it lets time pass, hands on the player's choices, and shows what happened in the order in
// which it happened; the values of the roles are always those of the end.
//
//   for (auto& moment : bout->TakeMoments()) ...        // show these first, one after another
//   if (auto* chooser = bout->Chooser()) ...            // then ask: bout->Choices(), bout->Choose(i)
//   else bout->Pass(seconds * speed);                   // or go on
//   if (bout->Over()) done();
//
// Bout.cpp time and turns, BoutActions.cpp what somebody does in his turn, BoutEffects.cpp what skills do to others.
#pragma once
#include <array>
#include <deque>

#include "Game/Entity/BaseObject.h"
#include "Game/System/Battle/BattleRecord.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/Fighter.h"
#include "Game/System/Battle/SkillEffect.h"

class Skill;

struct BattleTextTypes {
  enum Type : int { Hit = 0, Crit = 1, Blk = 2, Evd = 3, Heal = 4, Magic = 5 };
};
using BattleTextType = BattleTextTypes::Type;

class Bout : public Object {
 public:
  static constexpr int kSeats = BattleSystem::maxGroupRoleCount;

  // A seat of the board. Side 0 is that of the group with the lower number; seats 0 to 2 are its front row.
  struct Seat {
    int side = 0, number = 0;
    Fighter* fighter = nullptr;      // none: empty
    float gauge = 0;                 // 0 to 1, how near the next turn is
    int blows = 0;                   // dealt in this bout
    bool opened = false;             // had its first turn
    std::vector<Ref<Skill>> skills;  // for battles
    // With which he acts by himself this turn. A trick takes no turn of its own: he strikes after it, with `next`, or
    // plainly when there is none.
    Ref<Skill> trick, next;
    Role* role() const { return fighter ? fighter->role.Get() : nullptr; }
    int Column() const { return number % 3; }
    int Row() const { return side == 0 ? 1 - number / 3 : 2 + number / 3; }
    bool InBack() const { return number > 2; }
  };

  // Something to show. `from` is whose doing it is, `to` whom it concerns, with the values that he has then.
  struct Moment {
    enum class Kind {
      Enter,   // `to` takes his seat
      Turn,    // `from` begins: `thing` and its name in `text`, nothing for a plain blow
      Flight,  // from one to the other: `thing`, or a plain blow
      Hurt,    // a blow has landed
      Word,    // a floating word over `to`
      State,   // the states of `to` are others than before
      Fall,    // `to` is down, and his seat free
      End,     // `text` says how
    };
    Kind kind;
    const Seat *from = nullptr, *to = nullptr;
    std::string text;
    BattleTextType word = BattleTextType::Hit;
    Ref<Thing> thing;
    Ref<Role> role;  // on the seat `to`
    int sp = 0, hp = 0, hpMax = 0, fp = 0;
  };

  // What the player can let somebody do.
  struct Choice {
    enum class Kind { Skill, Weapon, Breath, Attack };
    Kind kind;
    std::string name;
    Ref<Thing> thing;
    float wait = 0;  // the part of its rest that is left
    bool usable = true;
    bool auto_ = false;  // what he would do by himself
  };

  // The groups stay with the caller. Unattended, nobody is asked.
  Bout(Ref<BattleGroup> a, Ref<BattleGroup> b, Ref<BattleRecord> record = nullptr, bool unattended = false);
  ~Bout() override;

  const Seat& At(int side, int number) const { return seats[static_cast<size_t>(side * kSeats + number)]; }
  BattleGroup& Group(int side) { return *groups[static_cast<size_t>(side)]; }
  int Round() const { return round; }  // the most blows that somebody has dealt
  int PlayerSide();                    // -1 while the player is not on the board

  // For places with little room: with a tenth after a single digit only, as in 1.2万 and 12万.
  static std::string ShortNumber(int64_t value, bool plus = false);

  void Pass(float seconds);  // stops at the first turn
  std::vector<Moment> TakeMoments() { return std::exchange(moments, {}); }
  const Seat* Chooser() const { return chooser; }
  std::vector<Choice> Choices();
  void Choose(size_t choice);
  bool Over() const { return over; }
  // To its end, without a picture.
  void PlayOut();
  // Skills and states let go. By itself at its end; for who breaks it off.
  void Leave();

 private:
  // Time and turns.
  void TakeSeats(int side);
  Fighter* NextWaiting(int side);
  void Sit(Seat& seat, Fighter* fighter);
  void Free(Seat& seat);
  void Tick(float seconds);
  void PassStates(Seat& seat, float seconds);
  void Wait(Seat& seat);  // for its turn
  void TakeTurn();
  void EndTurn();
  void LookForFallen();
  void CallItADraw();
  void End(int textId);
  Moment& Tell(Moment::Kind kind, const Seat* from, const Seat* to);
  void Say(const Seat& to, BattleTextType word, std::string text = "");
  void SayNumber(const Seat& to, BattleTextType word, int64_t amount);
  Seat* SeatOf(const Role* role);

  // What somebody does.
  void Act(Seat& seat);
  void ActByItself(Seat& seat);
  std::string OpeningSpecial(const Seat& seat);  // with which he begins; "" for none
  static bool HasUsableSkill(const Seat& seat);
  static void DrawSkills(Seat& seat);
  void Strike(Seat& seat);
  void UseSkill(Seat& seat, const Ref<Skill>& skill);
  void UseSkillEffects(Seat& seat, Skill& skill);
  void ThrowThing(Seat& seat, const Ref<Thing>& thing);
  void AttackNearest(Seat& seat);
  void AttackNormal(Seat& seat, Seat& target);
  void AttackRoleOnce(Seat& seat, Seat& target, bool rollOutcome);
  void Recover(Seat& by, Seat& target, float ratio, int64_t amount, int fpCost);

  // Whom an effect reaches.
  using Seats = std::vector<Seat*>;
  Seat* GetEnemyRole(const Seat& of);
  Seats GetSkillEffectTarget(Seat& of, SkillEffect& effect);
  Seats Standing(int side);

  // What it does there.
  void TakeSkillEffect(Seat& from, Seat& target, SkillEffect& effect);
  void TakeSkillEffectType(Seat& from, Seat& target, SkillEffectType& type);
  void TakeSkillState(Seat& from, Seat& target, Skill& skill);
  void Damage(Seat& from, Seat& target, int64_t amount);
  void AddBuffer(Seat& target, SkillEffectType& type);
  void RemoveStates(Seat& target, SkillEffectType& type);
  void DrainBreath(Seat& from, Seat& target, SkillEffectType& type);
  bool Accepts(Seat& from, Seat& target, int kind, const std::string& cause);
  void OnTakeSkillEffects(Ref<Role> by, Ref<Role> on, Ref<JsonArray> effects);
  void OnTakeSkillEffectTypes(Ref<Role> by, Ref<Role> on, Ref<JsonArray> types);
  void OnSkillEffectTrigger(Ref<SkillEffect> effect, Ref<Role> on);
  void OnStateProp(Ref<RoleState> state, const std::vector<std::string>& texts);
  void OnStateDontAdd(Ref<RoleState> state, const std::string& refused);
  void OnStateDie(Ref<RoleState> state);
  void RunTriggered();

  std::array<Ref<BattleGroup>, 2> groups;
  std::array<Seat, 2 * kSeats> seats{};
  std::array<std::deque<Fighter*>, 2> reserve;
  std::deque<Seat*> queue;  // whose turn has come
  Seat* chooser = nullptr;
  std::vector<Moment> moments;
  Ref<BattleRecordFrame> frame;
  int round = 0;
  float daylight;  // seconds that are left: those in which the slowest could strike as often as anybody may
  bool unattended, over = false, left = false;

  struct Triggered {
    Ref<SkillEffect> effect;
    Ref<Role> role;
  };
  std::deque<Triggered> triggered;  // they come after the blow that set them off
  bool running = false;
  std::vector<SkillEffect*> fired;  // each once after one blow
};
