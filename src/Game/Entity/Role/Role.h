// A character: the player, the people of the country, pets, and the roles that stand for a sect or a crowd.
//
// Every change is announced by a global event that begins with "role_". The operations are built in several files:
// Role.cpp what a role is, RoleRecord.cpp saving, RoleProps.cpp, RoleLife.cpp values, RoleThings.cpp, RoleWearing.cpp,
// RoleSkills.cpp, RoleTitles.cpp, RoleDrops.cpp what it has, RoleGifts.cpp, RoleBonds.cpp, RoleChildren.cpp,
// RoleTeam.cpp, RoleMembership.cpp, RoleFights.cpp what it does with others, RoleRound.cpp its years, RoleVars.cpp its
// variables in scripts.
#pragma once
#include <map>
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Common/Constants.h"
#include "Game/Entity/Role/SeatMap.h"
#include "Game/Entity/Thing.h"

class BattleState;
class Equipment;
class FightAppoint;
class FiveElementsConfig;
class Pet;
class Place;
class PlaceMember;
class RolePass;
class RoleState;
class Skill;
class SkillAtk;
class SkillFp;
class SkillSpecial;
class Talent;
class ThingGetEntry;
struct DamageData;
namespace C {
class Entry;
}

struct RoleSexes {
  enum Sex : int { None = -1, Male = 0, Female = 1, Neutral = 2 };
};
using RoleSex = RoleSexes::Sex;

struct RoleKinds {
  enum Kind : int { Role = 0, Team = 1, Groups = 2, Class = 3, Pet = 4 };  // Class: a sect's own role
};
using RoleKind = RoleKinds::Kind;

// Why a property changes.
enum class PropSource { LoadErrorBonus, Vip, Buy, Ticket, EquipSell, Event, CheckFeel, Thing, Inherit };

class Role : public Thing {
 public:
  using Gifts = std::vector<Ref<ThingGetEntry>>;  // keys of the giver's things, with counts
  using Things = std::vector<Ref<Thing>>;

  static constexpr int TeamMax = 7;  // seats, and the size of a team
  static constexpr int HpMaxCap = 1000000000;
  static inline const Ids BabyClearedKeys{"age", "money", "thing", "equip",
                                          "talent"};  // columns that a newborn's row does not take over

  bool IsPlayer = false;
  bool autoUse = true;         // uses some things at once when it gets them
  bool keepThingData = false;  // saves the made rows of its things with them
  float damageRatio = 1;       // forced on its next blow
  bool mustHit = false;        // its next blow cannot miss
  Weak<Role> killer;           // who ended its life in a fight

  // Answers of a handler of "role_add_thing": nothing is added, or another count (-1 for none).
  bool addCancelled = false;
  int addCountOverride = -1;

  // What it is.
  void Init() override;
  void OnDispose() override;
  Ref<JsonObject> ConfigRow() override;
  std::string DisplayName() override;
  Ref<Sprite> IconSprite() override;  // the seal bears the name's first letter
  std::string TitledName();           // with how often it grew beyond itself
  static std::string GetRoleName(const std::string& id);
  static Ref<JsonObject> RoleConfig(const std::string& id);
  RoleKind Kind() { return KindOfRow(ConfigRow()); }
  static RoleKind KindOfRow(const Ref<JsonObject>& row);
  static RoleKind KindOfId(const std::string& id) { return KindOfRow(RoleConfig(id)); }
  bool IsPet() { return Kind() == RoleKind::Pet; }
  bool IsClass() { return Kind() == RoleKind::Class; }
  RoleSex Sex();
  void SetSex(int sex);
  static RoleSex SexOf(const std::string& id);
  int Quality() override { return 0; }
  // A person of 18 or more.
  bool IsAdult();
  static bool IsAdultId(const std::string& id);
  // Who may stand in a fight, or be attacked: people of 18 or more, also as leaders of a band, pets, and a crowd.
  bool MayFight();
  void AssignKey();  // the registry keeps it under this `id`

  // Its record. A role is saved once something has changed it; else its row says all.
  void Fields(Record& r) override;
  void Load(const std::string& text, Ref<JsonObject> json) override;
  void SaveAsThing(const Ref<JsonObject>& json);  // what its holder's record keeps of it
  void LoadAsThing(const Ref<JsonObject>& json);
  virtual void InitFromConfig();
  bool NeedSave() override;
  virtual Ref<Role> Clone();
  virtual Found<Role> RoleFrame();  // the same role made fresh from its row
  virtual void SetRoleFrame(Role* role);

  // Properties. GetInt is the effective value that battles, windows and formulas read; PropValue leaves out how the
  // role happened to turn out.
  int GetPropValue(const Name& key, int def = 0) override;
  int GetInt(const Name& key) override;
  virtual int PropValue(const Name& key);
  int PassProp(const Name& key);
  int ThingsPropValue(const Name& key);
  void SetProp(const Name& key, int value) override;
  using Thing::AddProp;
  // The amount applied. With `percent` it is a share of the present value.
  int64_t AddProp(PropSource source, int sourceId, const std::string& key, int64_t amount, bool percent);
  int AddPowerPoints(int64_t amount, PropSource source, int sourceId);
  int CalcPower() override;
  int64_t DoublePower() { return 2 * static_cast<int64_t>(Power()); }
  void SetPowerDirty(bool on);  // announces "role_set_power" for the role and its leaders
  int GetPropDeviation(const Name& key, int def = 0);
  void SetPropDeviation(const Name& key, int value);
  void RerollPropDeviation() { RollPropDeviation(); }
  int AtkPercent();  // how well it turned out, in percent
  int InitPower();
  void SetInitPower(int value);
  float PropRatio() { return propRatio; }
  void SetPropRatio(float value);
  void DoublePropRatio();
  int PropRatioLevel();

  // Life.
  int Age() { return age; }
  void SetAge(int value);
  int Life() { return life; }
  void SetLife(int value);
  int Hp() { return hp; }
  void SetHp(int value);
  int HpMax() { return hpMax; }
  void SetHpMax(int value);  // only raises it
  int CalcHpMax();
  void SetHealth(int value) { sp = hp = hpMax = value; }  // all of it, without an event
  int HpPercent();
  float HpRate();
  int Sp() { return sp; }  // the part of its health that it fights with
  void SetSp(int value);
  int SpPercent();  // of all its health
  int Good() { return good; }
  void SetGood(int value);
  int Fame() { return std::abs(good); }
  void SetFame(int value);

  // Levels and stars.
  int Lv() { return level; }
  void SetLv(int value);
  int MaxLv();  // at its star
  static int LvLimit();
  int Star() { return star; }
  void SetStar(int value);
  static int MaxStar();
  int MaxSkillStar();
  int StarPower();
  // What `ask` would answer if the role had that level and star.
  template <class F>
  auto Supposing(int lv, int stars, F ask) {
    std::swap(level, lv), std::swap(star, stars);
    const auto answer = ask();
    std::swap(level, lv), std::swap(star, stars);
    return answer;
  }
  int Exp() { return CountOf(Counter::Experience); }
  void SetExp(int value);
  int NextLvExp();
  void SetExpLevelUp(int value);
  void CheckExp(Thing* thing);
  int Pot() { return CountOf(Counter::Inkling); }
  void SetPot(int value);

  // Money. Spending does not ask: check first.
  int Money() { return CountOf(Counter::Money); }
  void SetMoney(int value);
  void AddMoney(int n);
  void SpendMoney(int n);

  // Mind: what fights and actions take in a year.
  int64_t Mind();
  int64_t GetMind() { return Mind(); }
  void SetMind(int64_t value);
  void SetMindValue(int64_t value);
  void AddMind(int64_t n);
  void SpendMind(int64_t n);
  int64_t FreePower();  // what its open appointments leave
  // The least and the most that next year can begin with. What is spent of this one makes no difference.
  std::pair<int64_t, int64_t> NextMind();

  // Inner energy, positive and negative.
  int Fp() { return fp; }
  void SetFp(int value);
  int FpMax() { return GetInt("fpmax"); }
  void SetFpMax(int value);
  int FpLimit() { return GetInt("fplimit"); }
  void SetFpLimit(int value);
  int FpLimitMax();
  int Fpp() { return fpPos; }
  void SetFpp(int value);
  int Fpn() { return fpNeg; }
  void SetFpn(int value);
  float FpRatio();
  int FpType() { return fpType; }
  void SetFpType(int value);
  int FpAdd() { return fpAdd; }  // what one blow spends
  void SetFpAdd(int value);
  int FpState();  // 0 in balance, 1 out of balance, 2 too much
  float FpPosRate();
  float FpNegRate();
  float FpRate();
  int FpOut();
  void RefreshFpHp();

  // Rates that properties give.
  int IqFo() { return GetInt("iq_fo"); }
  int IqDao() { return GetInt("iq_dao"); }
  int IqOfSkillKind(int kind) { return kind == 2 ? IqDao() : kind == 1 ? IqFo() : 0; }
  float IqFactor();
  float IqFactor2();
  float FpAtkRate() { return GetInt("fpatk") / 1000.0f * 0.5f; }
  float FpMakeRate() { return GetInt("fpmake") / 1000.0f; }
  float FpOutRate() { return GetInt("fpout") / 1000.0f; }
  float FpRegenRate() { return GetInt("r_fp") / 1000.0f; }
  float MindRate() { return GetInt("r_mind") / 1000.0f; }
  float RmRate() { return GetInt("r_m") / 1000.0f; }
  float ContriRate() { return GetInt("r_contri") / 1000.0f; }
  float FeelRateBonus() { return GetInt("r_feel") / 1000.0f; }
  float DmgSubRate() { return GetInt("dmg_sub") / 100.0f; }
  float DmgBackRate() { return GetInt("dmg_back") / 100.0f; }
  float DamageAddRate() { return GetInt("dmg_add") / 100.0f; }

  // The element that it belongs to by its talent.
  int Element();
  Found<FiveElementsConfig> ElementConfig();
  std::string MainProp();
  int MainPropValue() { return GetInt(MainProp()); }
  static float MainPropFactor();

  // What it holds: by key, which is the thing id of what stacks. Lists are new ones.
  Found<Thing> GetThing(const std::string& key);
  Found<Thing> FindThingByTid(const std::string& tid);
  Things GetThingsByTid(const std::string& tid);
  Things GetThings(int types = ThingType::All);
  Things GetThingsExcept(int types) { return GetThings(ThingType::All - types); }
  Things GetThingsBySubType(int kindCode);
  Things GetActiveThings(int type, int subKind = -1);  // worn
  bool HasThingOfKind(int type);                       // 0 for anything
  // All of one class: ThingsOf<Poison>().
  template <class T>
  std::vector<Ref<T>> ThingsOf() {
    std::vector<Ref<T>> found;
    for (auto& [key, thing] : things.Each())
      if (auto one = As<T>(thing)) found.push_back(std::move(one));
    return found;
  }
  virtual int CountOf(const std::string& tid);

  // Adding may be refused, by a state or a handler of "role_add_thing": take a price only when this gave something.
  bool CanAddThing(const std::string& tid, int count);
  Found<Thing> AddThing(const std::string& tid, int count);
  bool AddThing(Ref<Thing> thing, int count, bool check);
  Found<Thing> AddOneThing(const std::string& tid);
  void AttachThing(Ref<Thing> thing);
  // "3001-2;2005" and the like; `results` receives what was added.
  void AddThingsByText(const std::string& text, Gifts* results = nullptr, int times = 1);

  void RemoveThing(const std::string& tid, int count);
  void RemoveThing(Thing* thing, int count);
  void RemoveThing(const std::string& key) { RemoveThingByKey(key, 1); }
  void RemoveThingByKey(const std::string& key, int count);
  void DecrementThing(Thing* thing);
  void RemoveIfEmpty(Thing* thing);

  // Worn equipment, and the states that have hold of it.
  Found<Thing> GetEquipped(int type, int subKind);
  Found<Equipment> GetEquipment(int equipmentKind);
  std::vector<Ref<BattleState>> GetActiveStates();  // of a battle
  // Why it can't put this on, or take it off; "" when it can. Another way of breathing costs half of its inner energy:
  // ask before.
  std::string WearRefusal(Thing* thing);
  bool BreathesOtherwiseWith(Thing* thing);
  void Wear(Thing* thing);
  // Puts on the best that it owns of a kind, unless what it wears is as good; none when it has nothing of it.
  Found<Thing> WearBest(int type, int subKind);
  void MakeDoWithout(Thing& lost);  // whoever loses what they wore takes up the next best
  static int StateLimit(int group);
  // The state, or none when it was refused. The callback comes before it acts.
  Ref<RoleState> AddState(Ref<RoleState> state, GameCallback callback = nullptr);
  Ref<RoleState> AddStateById(const std::string& tid, GameCallback callback = nullptr);

  // Skills. Beside the worn one, a pool for each kind keeps others that add to it.
  Things GetSkills(int skillKind);
  Found<Skill> GetSkill(int skillKind);  // the worn one
  Found<SkillAtk> AtkSkill();
  Found<SkillFp> FpSkill();
  void SetPoolSlot(int kind, int slot, const std::string& tid);
  int PoolSlotOf(Skill* skill);
  std::vector<Ref<Skill>> GetSkillPool(int kind);
  Ids GetSkillPoolKeys(int kind);
  int PoolPropValue(const Name& key, int kind);
  int SkillPoolsPropValue(const Name& key);
  bool FullSkillsReached(int kind);
  bool Uses(Thing& own);  // a skill or gear: wears it, carries it along, or strikes with it a second time

  // What states forbid it, counted, so that several may forbid the same.
  void SetActionForbid(bool on, int kind);
  int SkillForbidKeys(const std::string& tid, int& weaponFlag);
  bool IsKindForbidden(int bits);
  bool IsSkillForbidden(const std::string& tid);
  bool CanUseSkills();
  void RetainKeyForbids(const Ids& keys);  // kinds of effects
  void ReleaseActionForbids(const Ids& keys);
  void RetainForbids(const Ids& keys);  // effects of these states
  void ReleaseThingForbids(const Ids& keys);
  bool CheckWeaponFlag(int flag);

  // Talents, by kind. Without one its value is 0, or 1 when inverted.
  Found<Talent> GetTalent(int kind);
  float GetTalentValue(int kind, bool inverted = false);
  Found<Talent> AddTalent(Talent* talent, int level = -1);
  float FiveElementsTalentValue();

  // Passages of inner energy.
  const OrderedMap<Ref<RolePass>>& Passes() { return passes; }
  Found<RolePass> FindPass(const std::string& id);
  Found<RolePass> GetPass(const std::string& id);  // made when missing
  float PassBonus(int sign);
  int FullPassCount();

  // Titles: those it holds, the one it wears, and the rank that follows from its power.
  void AddTitle(int id);
  void RemoveTitle(int id);
  bool HasTitle(int id);
  bool IsTitleWorn(int id);
  int Title() { return title; }
  void SetTitle(int id);
  int TitlePowerId();
  void SetTitlePowerId(int id);
  Ref<Object> CurrentTitleData();
  static std::string TitleName(int id, int power, int divisor);
  std::string RankTitleName();
  bool OutranksTitleOf(Role* other);
  int PowerGrade();

  // What it leaves when it is beaten, and what it could leave. The ratio is in percent, and has a column of its own
  // ("drop_old") for skills that are picked up from it.
  float DropRatio(const std::string& tid, const std::string& suffix);
  static float DropRatioOf(const Ref<JsonObject>& role, const std::string& tid, const Name& column);
  bool RollDrop(const std::string& tid, float factor, const std::string& suffix);
  float DropRatioOld(const std::string& tid) { return DropRatio(tid, "_old"); }
  bool DropRollOld(const std::string& tid, float factor) { return RollDrop(tid, factor, "_old"); }
  static bool IsDroppable(const std::string& tid);
  void DropThings(Things& list, Role* killer);
  void DropCarriedThings(Things& list, Role* killer);
  Things PossibleDrops();
  void AddPossibleCarriedDrops(Things& list);

  // Gifts and what they do to feelings. A receiver likes some things more.
  static int FeelMax();
  static int FeelCap() { return 2 * FeelMax(); }
  static float FeelRate(float feel);
  static int CapFeel(int feel);
  const OrderedMap<float>& Likes();
  int GiftValue(const Gifts& gifts, Role* receiver, int& raw, bool preview);
  double GiftFeelFormula(int value, Role* receiver);
  int GiftFeelGain(int value, Role* receiver);
  double ClassGiftFeelFormula(int value, Role* receiver);
  int ClassGiftFeelGain(int value, Role* receiver);
  double GiftFeelPreview(const Gifts& gifts, Role* receiver);
  void GiveGifts(const Gifts& gifts, Role* receiver, int feelCap);

  // Friendship, love, teaching and family (RoleFeel::RelationKind). Love is for adults alone.
  std::string AskRelationRefusal(int kind, const Gifts& gifts, Role* target);  // "" when it may be tried
  float RelationChance(int kind, const Gifts& gifts, Role* target, int giftValue = -1);
  void AskRelation(int kind, const Gifts& gifts, Role* target);
  void GiveRelationGifts(int kind, const Gifts& gifts, Role* target);  // breaks it off
  int PlayPrice(int amount, Role* target);
  // What a day out with somebody brings and costs. It is the same all year, so its price can be told before.
  struct DayOut {
    int feel = 0, price = 0;
    Gifts lessons;
  };
  DayOut PlanDayOut(Role* target);
  void PlayWith(Role* target);
  // What a child would cost that may come of an evening; for two who can't have one a tenth of the year's effort.
  struct Price {
    int money = 0;
    int64_t mind = 0;
  };
  Price EveningPrice(Role* target);
  void MakeLove(Role* target);

  // Roles that fate binds it to.
  bool IsFateRole(const std::string& id);
  bool FateOK();
  Ids FateRoles();
  bool FateFull();

  // The people it leads, and their formation.
  Ids& Team() { return team; }
  bool InTeam(const std::string& id);
  Found<Pet> TeamPet();
  bool IsTeamComplete();     // room may be left for an animal
  Found<Role> TeamLeader();  // itself when it follows nobody
  virtual void MarkTeamLeader();
  void InviteTeamMember(const std::string& id);
  bool RemoveTeamMember(const std::string& id);
  SeatMap& Seats();
  bool HasSeats() { return !seats.Empty(); }      // of its own; Seats takes the first one for itself
  void SetSeat(const std::string& id, int seat);  // -1 picks one
  void RemoveSeat(const std::string& id);
  int SeatOf(const std::string& id);
  int64_t TeamPower();
  int64_t TeamMindBase();
  int64_t TeamMind();
  void SpendTeamMind(int64_t left);
  void SetTeamMindValue(int64_t value);

  // The sect it belongs to.
  virtual std::string ClassId();
  virtual void SetClassId(const std::string& placeId);
  bool ChoseClass() { return classId.has_value(); }  // or left one: its row no longer says where it belongs
  Found<Place> ClassPlace();
  std::string ClassName();
  std::string ClassPostText();
  bool InPlayerClass() { return IsPlayerClassmateOf(tid); }
  static bool IsPlayerClassmateOf(const std::string& id);
  bool IsClassLeader();
  int CanManage(Role* other);  // 1 or -1
  void ApplyToClass(const std::string& placeId);
  Found<PlaceMember> JoinClass(Place* place, const std::string& placeId);
  int LeavingFine();
  void LeaveClass(const std::string& placeId, const std::string& logTextId = "");

  // Appointed fights. Those without a round stand open and hold back mind.
  std::string AppointFight(const std::string& opponentId, int round, Role* opponent = nullptr);  // a refusal, or ""
  std::string AppointFight(Role* opponent, int round);
  Found<FightAppoint> FindFightAppoint(const std::string& opponentId, int round);
  std::vector<Ref<FightAppoint>> GetFightAppoints(int round);
  std::vector<Ref<FightAppoint>> GetFightAppointsExcept(int round);
  std::vector<Ref<FightAppoint>> FightsToCome();  // those that wait for this one, and then those that have a day
  void RemoveFightAppoint(const std::string& opponentId, int round);
  void EmitAppoint(FightAppoint* appoint);
  int FightAppointment(FightAppoint* appoint, GameCallback callback, int type, int win, int lose, int title);
  // All at once, for whoever pays for the trouble.
  int ArrangingFee() { return Power() / 50; }
  void AppointFights(const std::vector<Ref<Role>>& opponents);
  void FightDueAppointments();
  bool Fought() { return fought; }  // this year
  void SetFought(bool value);

  // A battle now: the winning group, -1 when nobody won, BattleSystem::Undecided when the callback will tell or it
  // could not begin. The last three are text ids of its report.
  int Fight(Role* opponent, GameCallback callback, int type, int win, int lose, int title);
  int Fight(const std::string& opponentId, GameCallback callback, int type, int win, int lose, int title);
  void EndBattle();
  void ClearBattleState();
  // Stored as they are, without an event: what it fights with in a battle, and gets back after it.
  void StoreFight(int newSp, int newHp, int newFp) { sp = newSp, hp = newHp, fp = newFp; }

  // Blows.
  using BaseBattleObject::Hit;
  void Hit(Role* target, int damage);
  void Hit(Role* target, const DamageData& damage);
  void TakeDamage(int damage);
  void AttackWithThing(Role* target, Thing* thing);  // outside a battle
  Ref<RoleState> ThrowHideWeapon(Role* enemy, Equipment* weapon, SkillSpecial* skill);
  Ref<RoleState> AddStateToEnemy(Role* enemy, Skill* skill);  // a strike at a pressure point
  std::string SpecialSkillId();
  bool IsDown() { return sp < 1; }
  bool CanAct();
  bool CanTakeEffect(int kind, Role* from, int number, std::string& text);
  bool IsPlayerControlled();
  bool IsAutoBattle();

  // Its year, in two passes over all roles.
  void PreRoundUpdate();
  void PostRoundUpdate();
  void Talk();
  void SetAction(const std::string& key);  // what it does at its place
  std::string ActionOrZero() { return action.empty() ? "0" : action; }
  void Relax();                 // turns inner energy into health
  std::string PoisonWarning();  // "" when there is nothing to fear

  // Its variables in texts, events and scripts.
  std::string GetVar(const std::string& name) override;
  void SetVar(const std::string& name, const std::string& value) override;

 protected:
  void PassFields(Record& r);
  void ThingFields(Record& r);
  Ref<JsonObject> SaveThings();
  void LoadThings(const JsonObject& entries);
  void FillGaps(const JsonObject& record);
  Ref<Role> HeldRole(const std::string& key, const std::string& tid);
  uint64_t BirthSeed();  // of the dice that decide how it turns out
  // What a window may ask before the rules do is rolled from dice of its own: looking changes nothing.
  uint64_t YearSeed(const std::string& what);
  int RollOfYear(const std::string& what, int n, int from);
  void BeginBreath();  // with what its row and its technique give
  void AddElement();

  void RollPropDeviation();
  int WeighPower();
  int64_t ShareOf(PropSource source, const std::string& key, int64_t percent);
  int StarColumn(const Name& column);
  Found<Thing> SetCounted(const std::string& id, int value);  // none when it was refused
  void MoveMind(int64_t n);
  bool AllowsSp(int value, int wound = 0);  // which leaves a wound of so much health
  void SetSaved(int& field, int value);
  Found<PlaceMember> Membership();  // in its sect
  void Rest();
  void Recover();
  void Touch();                                  // something has changed that is saved, or that a rest would mend
  bool HoldsSeparately(const std::string& tid);  // one object a piece
  int AllowedCount(const std::string& tid, int count);
  Found<Thing> AddThingFromParts(const C::Entry& entry, int times);
  void Take(Thing* thing, int count);
  bool MakeRoom(BattleState& state);
  bool HandOver(Ref<Thing> thing, int count, Role* receiver);
  void LetGo(Ref<Thing> thing);
  // Whoever fights with the same kind of skill, and at least as good a one, learns from what is seen: so many copies.
  bool CanPickUp(Thing* thing);
  static int CopiesPickedUp(int count);
  void Inspire(Role* target);
  Ref<Role> HaveChild(Role* partner);
  void PassTalents(Role* partner, Role* child);
  void TeamChanged(const std::string& id, bool joined);
  int64_t TeamShare();

  Weak<Role> frame;
  OrderedMap<Ref<Thing>> things;  // by key
  std::vector<Ref<FightAppoint>> appoints;
  OrderedMap<Ref<RolePass>> passes;

  int power = 0, initPower = -1;
  bool powerDirty = true;
  int age = 0, life = 0, good = 0;
  int sp = 0, hp = 0, hpMax = 0;
  bool rested = false;    // whole, and nothing has changed since
  size_t restedWith = 0;  // so many things
  int fp = 0, fpPos = 0, fpNeg = 0, fpType = 0, fpAdd = 0;
  int level = 0, star = 0;
  float propRatio = 1;
  OrderedMap<int> propDeviation;
  RoleSex sexOverride = RoleSex::None;

  std::map<int, std::map<int, std::string>> skillPools;  // kind, slot, key
  std::map<int, int> kindForbids;
  OrderedMap<int> keyForbids, stateForbids;

  int titlePowerId = 0, title = 0;
  std::vector<int> titles;

  Ids team;
  std::string leaderId;
  std::optional<std::string> classId;  // none: that of its row; empty: it left
  SeatMap seats;
  std::optional<OrderedMap<float>> likes;  // once they are read
  // What this year gives beside its free power, and what the team adds: rolled when it is first asked for, -1 before.
  int64_t roundAppointValue = -1, roundTeamMind = -1;
  bool fought = false;
  Weak<Role> lastOpponent;
  std::string action;
};
