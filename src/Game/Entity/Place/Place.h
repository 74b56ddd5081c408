// A town, a school, a monastery: its members with their posts, its people and buildings, its standing in the country.
// What it owns is held by a role of its own, the place role.
//
// Built in Place.cpp (itself, members, who is there), PlacePosts.cpp, PlaceGoods.cpp (goods, training, accounts),
// PlaceStanding.cpp (standing, people, battles), PlaceBuildings.cpp (ground, buildings) and PlaceRound.cpp (prestige,
// level, the year).
#pragma once
#include <map>
#include <optional>

#include "Engine/Core/Numbers.h"
#include "Game/Entity/BaseBattleObject.h"

class BattleGroup;
class Building;
class PlaceMember;
class PlacePosConfig;
class Role;
class Sprite;
class Thing;

struct PlaceKinds {
  enum Kind : int { Special = -1, Place = 0, Class = 1 };  // a class has members; roles can join it
};
using PlaceKind = PlaceKinds::Kind;

struct GoodTypes {
  enum Type : int { Good = 0, Bad = 1, NotCare = 2 };
};
using GoodType = GoodTypes::Type;

// What a year went without, from the least to the worst. That all orders are done is told in its place, and is good.
enum class Lack { Nothing, OrdersDone, Material, Hands, Beds, Money, People, Roof };

// The place's year: members and buildings report here, and the chronicle hears the worst of it.
struct PlaceRoundInfo {
  int pay = 0;
  Lack lack = Lack::Nothing, before = Lack::Nothing;  // this year, and the year before
  int years = 0;                                      // for how many it has been the same
  std::string words;

  void BeginYear() { *this = {.before = lack, .years = lack == before ? years + 1 : 1}; }
  bool IsNews() const {
    constexpr int kRemind = 5;
    return lack != Lack::Nothing && (lack != before || years % kRemind == 0);
  }
  bool IsBadNews() const { return IsNews() && lack != Lack::OrdersDone; }

  void Report(Lack what, const std::string& line) {
    if (what > lack) lack = what, words = line;
  }
};

class Place : public BaseBattleObject {
 public:
  enum class PromoteResult { OK, PosLower, Condition, LeaderRela };
  // What a member needs to take one piece of a stored thing.
  struct ThingBuyConditon {
    int post = 0;
    float contribution = 0;
    bool CanBuy(PlaceMember* member, std::string& reason);
  };
  using Members = std::vector<Ref<PlaceMember>>;

  int goodType = 0;                     // what it stands for (GoodType)
  int posMax = 1;                       // ranks, from worker to leader
  std::map<int, std::string> posNames;  // the player's own names for posts, by code
  PlaceRoundInfo roundInfo;

  void Init() override;
  void Fields(Record& r) override;
  std::string TableName() override { return "place"; }
  Ref<JsonObject> ConfigRow() override;
  std::string DisplayName() override;
  Ref<Sprite> IconSprite() override;
  void SetCustomName(const std::string& text) override;
  bool HasOwnName() const { return !name.empty(); }  // and not that of its row
  static Ref<JsonObject> GetConfig(const std::string& id);
  static PlaceKind Kind(const Ref<JsonObject>& row);
  static bool IsClass(const std::string& id);
  static std::string GetPlaceName(const std::string& id);

  // The role that holds its money, things and people.
  std::string EnsureRole();
  std::string PlaceRoleId() { return EnsureRole(); }
  Found<Role> PlaceRole();
  bool IsPlaceRole(const Role* who) { return who && role == who; }  // for listeners: it makes none
  // Common people and whoever leads them; with all other members they are its inhabitants.
  int People();
  int64_t Inhabitants();
  void AddMoney(int n);
  void SpendMoney(int n);  // down to nothing: a place has no debts

  // Members.
  const Members& GetMembers() { return members; }
  Members GetMembersExceptLeader();
  Found<PlaceMember> GetMember(const std::string& roleId);
  bool HasMember(const std::string& roleId) { return GetMember(roleId); }
  Found<PlaceMember> GetLeader();
  bool LedByPlayer();
  Found<PlaceMember> AddMember(const std::string& roleId, int memberType);
  void RemoveMember(const std::string& roleId);
  void SortMembers();
  int CanManage(Role* a, Role* b);  // 1 or -1

  // Who is there this year.
  std::vector<Ref<Role>>& GetRoles();
  std::vector<Ref<Role>>& RefreshRoles();
  Found<Role> AddRoundRole(const std::string& roleId);
  void OnRoleRemoved(const std::string& id);

  // Posts, by code: 100 worker, 200 and up the officers, 300 leader. The rank index counts them from 0.
  int GetPosIndex(int code);
  int PosIndexOf(int type, int value);
  int PosCodeOfIndex(int index);
  int BelowLeader() { return PosCodeOfIndex(std::max(0, posMax - 2)); }  // the highest post but one
  static int ComparePos(int a, int b) { return a - b; }
  Members MembersByPos(int code, int direction, bool player);  // of that post, or above (1) or below (-1) it
  void SetRef(int index);                                      // one of the sets of names, -1 for none
  // How its founder sets it up. The posts bear the names of a set, or those of the list with -1.
  void SetUp(int standsFor, int setOfNames, const std::vector<std::string>& posts);
  int NameSet() { return nameSet; }
  std::string GetPosName(int code);
  std::string MemberPosName(PlaceMember* member);
  std::map<int, std::string> GetPosNames();
  static std::string DefaultPosName(int type, int value);
  static std::string DefaultPosNameOf(int code);
  Ref<PlacePosConfig> GetPos(int code);
  static Ref<JsonObject> GetPosMgrRow(int rank);
  int PosPay(int code, int power, bool player);
  PromoteResult CheckPromote(PlaceMember* member, int code);
  void ReportPromoteFail(PromoteResult result, int code);
  bool Promote(PlaceMember* member, int code, bool check);
  void SetMemberPos(PlaceMember* member, int code);

  // Goods that members may take.
  ThingBuyConditon GetGoodPrice(const std::string& thingId);

  // Skills it trains: whole levels, and the progress of the next one behind the point.
  float TrainValue(const std::string& thingId);
  void GetTrainValue(const std::string& thingId, int& whole, float& fraction);
  void SetTrainValue(const std::string& thingId, float value);
  void SetTrainValue(const std::string& thingId, int whole, float fraction) {
    SetTrainValue(thingId, whole + fraction);
  }
  std::vector<Ref<Thing>> TrainedSkills();
  std::vector<Ref<Thing>> StudySkills();
  std::vector<Ref<Thing>> TrainWeapons();

  // Ground and buildings.
  struct Plan {
    std::string id;
    int most = 0;  // as many as the ground takes
  };
  static std::vector<Plan> Plans();  // what can be built, in the order in which it usually is
  int Land() { return Column("land").ToInt(); }
  int UsedLand();
  std::vector<Ref<Building>> Buildings();
  bool HasHouse();
  std::string BuildRefusal(const Plan& plan);  // "" when there is room for one more
  // The payer is the place's own role, or the player. None when it can't be paid or built.
  Found<Building> Build(const Plan& plan, Role* payer);
  std::string RemoveRefusal(Building* building);
  void RemoveBuilding(Building* building);

  // Accounts of a year.
  int TotalPay();
  int MembersIncome();
  int PeopleIncome();

  // What the country is built on, from table "global".
  static int GoodsBasePrice();  // money worth of one point of contribution
  static float HouseValueUnit();
  static float IncomeRatio();
  static int PayContriCost();
  static float InvitePowerRatio();
  static float InviteCostRatio();
  static float BuildingParamDefault();
  static int CenterUpkeep();
  static int HouseUpkeep();
  static int StudyUpkeep();
  static float TrainUpkeep();
  static float StoreUpkeep();
  static float ShopUpkeep();
  static int BuildingPrestigeUnit();
  static float PeoplePrestigeRatio();
  static int MembersPrestigeCap();
  static int BuildingsPrestigeCap();
  static int PeoplePrestigeCap();
  static int FamePrestigeCap();

  // Its name in the world.
  int Good();
  void SetGood(int value);
  int MembersGood();
  GoodType CurGoodType();
  GoodType SeenAs();  // by the country: its word, and the colour of its seal
  std::string GoodTypeText();
  int Fame() { return fame; }
  void SetFame(int value);
  // Of its members and common people together; Power is the same within an int.
  int64_t TotalPower();
  int Power() override { return ClampToInt(TotalPower()); }
  void SetPeople(int n);
  int FreePeople();
  // How many somebody or something can have who has `own` of them now, and room for so many.
  int Hands(int own, int room);

  // What it asks of those who want to join.
  int EnterPower() { return Column("enter_power").ToInt(); }
  int EnterMoney() { return Column("enter_money").ToInt(); }
  int EnterFriends() { return Column("enter_friends").ToInt(); }
  int EnterSex() { return Column("enter_sex").ToInt(); }
  int EnterLover() { return Column("enter_lover").ToInt(); }
  int LeaderRela() { return Column("leader_rela").ToInt(); }
  int BarTo(Role& role);                      // the text that says why it never takes somebody; 0 when it may
  bool TakesFree(Role& role);                 // whoever has friends inside, or is strong, needs no money
  std::optional<int> EntryPrice(Role& role);  // what it would take now; none where no money helps
  std::string EnterThing() { return Column("enter_thing").ToStr(); }
  std::string EnterThingText();  // with what it does

  // Orders to all members but the leader.
  OrderedMap<int> OrderedFights();  // by level, how often they will fight there next year
  void EndFights();
  int SendToFight(const std::string& level);  // whoever is free, until its fights are all taken; how many those are
  void ReleasePeople();

  // Fight levels, actions and wars.
  static Ids ParseLevels(const Ref<JsonObject>& row);
  const Ids& GetLevels();
  bool HasLevels() { return !GetLevels().empty(); }
  std::string ForbidLevelName();
  const Ids& Actions();
  Ref<BattleGroup> MakeBattleGroup();
  void FightPlace(const std::string& placeId, bool quiet);
  bool Invite(const std::string& roleId, bool pay, int& cost);

  // Prestige makes its level.
  int Prestige() { return GetProp("prestige"); }
  void SetPrestige(int value);
  void RecomputePrestige();
  int MembersPrestige();
  int MemberPrestige(PlaceMember* member);
  int BuildingsPrestige();
  int PeoplePrestige();
  std::string PrestigeText();
  int Level();
  void RecomputeLevel();
  static Rows LevelRows();
  Ref<JsonObject> LevelRow();
  int LevelContri();
  int HouseMax();
  int MgrEx();
  bool PayMessenger();  // for running it from elsewhere: the common purse, or else the player
  void UpdateRound();   // the year of the player's place
  void CloseYear();     // once the buildings have had theirs: one line tells the leader what came of it

 protected:
  uint64_t BirthSeed();
  bool IsNameOfRow(const std::string& text);  // in any language
  void AddConfiguredMembers();
  std::vector<std::string> PosNameList();
  void LowerPosts();  // whose post is no more has the next one below
  void OnMembership(PlaceMember* member, bool joined);
  void LendEntryThing(bool joined);
  void FillRole(Role* placeRole);
  void ReadBuyConditions();
  int LedPeople();
  void FreeWorkers();
  int MissingRelatives(Role* candidate);
  void PayUpkeep();
  int GainOfYear();
  std::string AccountOfYear(int gain);
  void RewardLeader(int gain);

  std::string name;  // when it was given another one than that of its row
  std::string roleId;
  Weak<Role> role;
  Members members;
  int good = 0, fame = 0;
  int nameSet = -1;
  bool lent = false;  // the player has something of it since they joined
  OrderedMap<ThingBuyConditon> buyConditions;
  OrderedMap<float> trainValues;
  std::optional<Ids> levels, actions;  // once they are read
  std::vector<Ref<Role>> roles;
  Ids loadedRoles;  // of the record, until somebody asks who is there
  bool levelStale = true;
  int level = 0;
};

// Words for posts and standings.
namespace PlaceUtil {
std::string GoodTypeText(int goodType);
inline int PosCode(int type, int value) { return type * 100 + value; }
std::string GetPosText(int rights);
}  // namespace PlaceUtil
