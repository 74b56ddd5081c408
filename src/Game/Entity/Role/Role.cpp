/*
 * Builds a role from its config row and answers questions about roles by id. Init() borrows seeded
 * dice, then InitFromConfig() fills in figures, things, talent and breath before it weighs power
 * and health. The static lookups ask the player first, and for a name or adulthood a role already
 * created, before they fall back to the row, because a living role may differ from it.
 */
#include "Game/Entity/Role/Role.h"

#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"

uint64_t Role::BirthSeed() {
  auto game = GameUtil::CurGame();
  // Until a key is assigned, tid stands in for id; for a unique role AssignKey() makes the two
  // equal, so the seed stays the same.
  return Dice::Mix(game ? game->seed : 0, id.empty() ? tid : id);
}

uint64_t Role::YearSeed(const std::string& what) {
  auto game = GameUtil::CurGame();
  // Asked again with the same what in the same round, it gives the same seed.
  return Dice::Mix(BirthSeed() + static_cast<uint64_t>(game ? game->round : 0), what);
}

int Role::RollOfYear(const std::string& what, int n, int from) {
  BorrowedDice dice(YearSeed(what));
  return Common::Rand(n, from);
}

// Who did not change isn't saved but made again, and must be the same then.
void Role::Init() {
  // Must stand before both calls, so that what they roll, such as the element from RandomTalent(),
  // comes from this seed. A roll added among them shifts those that follow.
  BorrowedDice dice(BirthSeed());
  Thing::Init();
  InitFromConfig();
}

void Role::InitFromConfig() {
  things.Clear();
  auto number = [this](const Name& column) { return Column(column).ToInt(); };
  power = ClampToInt(Column("power").ToLong());
  age = number("age");
  life = number("life");
  good = number("good");
  level = number("level");
  star = number("star");
  SetMoney(number("money"));
  SetExp(number("exp"));
  // An entry reads "id-count", with one when the count is absent.
  for (auto& entry : C::Entries(C::Global(Constant::EverybodyCarries), '-')) AddThing(entry.Text(0), entry.Int(1, 1));
  for (Name column : {Name("thing"), Name("talent")}) AddThingsByText(Column(column).ToStr());
  // Only a role whose row brought no element talent gets one here.
  if (!GetTalent(TalentKind::FiveElements)) AddElement();

  BeginBreath();

  power = WeighPower();
  powerDirty = false;
  hpMax = hp = sp = CalcHpMax();

  const auto seated = C::Fields(Column("seat"), ';');
  // The position in the list is the seat number, so an unset field leaves its seat empty without
  // shifting the rest: set, unset, set fills seats 0 and 2.
  for (size_t i = 0; i < seated.Size(); ++i)
    if (C::IsSet(seated.Text(i))) seats.Set(static_cast<int>(i), seated.Text(i));

  // Cleared last, since the filling above may have raised these marks, and a role fresh from its
  // row needs no saving.
  for (auto [key, thing] : things.Each()) {
    thing->SetNeedSave(false);
    thing->SetChanged(false);
  }
  SetNeedSave(false);
  SetChanged(false);
}

void Role::BeginBreath() {
  int breath = GameUtil::CapToInt(Column("fpmax").ToLong(), true);
  AddProp("fplimit", breath);
  if (auto skill = FpSkill()) {
    // Summed in 64 bits, so that the cap sees the true total: 1000 and a limit of 500 make 1500,
    // and fpAdd becomes 150.
    breath = GameUtil::CapToInt(int64_t{breath} + skill->FpLimit(), true);
    fpType = skill->FpType;
  }
  AddProp("fpmax", breath);
  fp = FpMax();
  fpAdd = breath / 10;
}

void Role::AddElement() {
  auto elements = FiveElementsSystem::active.Get();
  if (!elements) return;
  Ref<Talent> talent;
  if (IsPlayer || (IsPet() && !RoleSystem::IsRoleRandom(tid))) {  // whom one meets in the wood is made to measure
    talent = elements->RandomTalent();
  } else {
    int rank = Column("rank").ToInt();
    auto skill = AtkSkill();
    // Rank 7 gives element 2; without a rank the attack skill's Param6() decides, and without a
    // skill it is wood.
    talent = elements->CreateTalent(rank >= 1 ? rank % 5 : skill ? skill->Param6() : FiveElementsType::Wood);
    if (talent) talent->SetValue(1000);
  }
  if (talent) AddTalent(talent.Get());
}

void Role::OnDispose() {
  Thing::OnDispose();
  // things is empty before the loop, so a role that is reached again through what it holds has
  // nothing more to pass on, and the recursion ends.
  auto held = std::exchange(things, {});  // roles may hold each other
  for (auto [key, thing] : held.Each()) thing->OnDispose();
}

Ref<JsonObject> Role::ConfigRow() {
  if (!config) config = RoleConfig(tid);
  return config;
}

Ref<JsonObject> Role::RoleConfig(const std::string& id) {
  return RoleSystem::active ? RoleSystem::active->GetRoleData(id) : C::FindRow("role", id);
}

RoleKind Role::KindOfRow(const Ref<JsonObject>& row) {
  // A missing row counts as -1 and so as a plain role.
  switch (row ? ConfigRowUtil::HomeNumber(row) : -1) {
    case -4: return RoleKind::Pet;
    case -3: return RoleKind::Groups;
    case -2: return RoleKind::Team;
    case 0: return RoleKind::Class;
    default: return RoleKind::Role;
  }
}

RoleSex Role::Sex() { return sexOverride != RoleSex::None ? sexOverride : static_cast<RoleSex>(Column("sex").ToInt()); }

void Role::SetSex(int sex) {
  if (sex == sexOverride) return;
  sexOverride = static_cast<RoleSex>(sex);
  needSave = true;
}

RoleSex Role::SexOf(const std::string& id) {
  // The player is asked directly, as SetSex() may have replaced the sex in the row.
  if (auto player = id == GameUtil::PlayerId ? GameUtil::Player() : nullptr) return player->Sex();
  auto row = RoleConfig(id);
  return row ? static_cast<RoleSex>(row->Int("sex")) : RoleSex::None;
}

bool Role::IsAdult() {
  if (IsPlayer) return age >= 18;
  return age >= 18 && Kind() == RoleKind::Role && ConfigRowUtil::IsAdult(ConfigRow());  // others don't grow up
}

bool Role::IsAdultId(const std::string& id) {
  if (auto player = id == GameUtil::PlayerId ? GameUtil::Player() : nullptr) return player->IsAdult();
  // A created role is judged with its age; the row below is judged without an age check.
  if (auto role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(id) : nullptr) return role->IsAdult();
  auto row = RoleConfig(id);
  return KindOfRow(row) == RoleKind::Role && ConfigRowUtil::IsAdult(row);
}

// A role that isn't unique gets an id of its own, so that several can share one tid.
void Role::AssignKey() { id = IsUnique() ? ThingFactory::NewTempId() : tid; }

Ref<Sprite> Role::IconSprite() { return TextureSystem::WithName(Thing::IconSprite(), DisplayName()); }

std::string Role::DisplayName() {
  constexpr std::string_view itsPeople = "10995";  // a sect's own role is called after the sect
  if (Column("name").ToStr() == itsPeople && IsClass())
    if (auto place = ClassPlace()) return place->DisplayName() + C::Text(3795);
  return Thing::DisplayName();
}

std::string Role::TitledName() {
  std::string name = DisplayName();
  if (int grown = PropRatioLevel(); grown > 0) name += "+" + std::to_string(grown);
  return name;
}

std::string Role::GetRoleName(const std::string& id) {
  if (auto player = id == GameUtil::PlayerId ? GameUtil::Player() : nullptr) return player->DisplayName();
  // A created role is asked only when it has a custom name; the others fall through to the row.
  if (auto role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(id) : nullptr;
      role && !role->customName.empty())
    return role->DisplayName();  // a child is called what its parents call it
  auto row = RoleConfig(id);
  if (KindOfRow(row) == RoleKind::Class && PlaceSystem::active)  // a place feels, and is called by its own name
    if (auto place = PlaceSystem::active->GetPlaceByRid(id)) return place->DisplayName();
  return ConfigRowUtil::GetName(row);
}
