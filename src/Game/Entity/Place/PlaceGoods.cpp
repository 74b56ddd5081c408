/*
 * Gives a new place's role its starting things, prices the goods, keeps the training values and
 * works out yearly sums. The goods columns are read twice: FillRole takes the thing and its
 * number, ReadBuyConditions the post and the contribution. GetGoodPrice looks there first and
 * otherwise derives a condition from the thing's own row. The training values start from the
 * role's skills and later decide which skills TrainedSkills lists.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingItem.h"

namespace {
// "3001-2-200-50": a thing, how many, and the post and the contribution that it takes to get one.
constexpr Name kGoods[]{"skill", "equip", "item"};
constexpr int kWeapon = ThingType::Equipment * 1000;
}  // namespace

// What a new place begins with.
void Place::FillRole(Role* own) {
  own->SetCount(Column("people").ToInt());
  // Only the first two parts matter here: "3001-2-200-50" adds two of 3001.
  for (const Name& column : kGoods)
    for (auto& entry : C::Entries(Column(column), '-')) own->AddThing(entry.Text(0), entry.Int(1, 1));
  // Has to follow the adding of things, since it reads them back from the role. Level 3 with half
  // of the next is kept as 3.5; a skill still at 0 gets no entry.
  for (auto& thing : own->GetThings(ThingType::Skill))
    if (auto skill = As<ThingItem>(thing))
      if (float grown = static_cast<float>(skill->Level()) + skill->Prog(); grown > 0) trainValues[skill->tid] = grown;
  own->SetHealth(1);
  own->SetPowerDirty(true);
}

// Goods.

void Place::ReadBuyConditions() {
  // Emptied first, so that a repeated read keeps nothing that has left the columns. Entries with
  // fewer than four parts are passed over and get the computed price: "3001-2-200-50" gives post
  // 200 and contribution 50.
  buyConditions.Clear();
  for (const Name& column : kGoods)
    for (auto& entry : C::Entries(Column(column), '-'))
      if (entry.Size() >= 4) buyConditions[entry.Text(0)] = {entry.Int(2), static_cast<float>(entry.Int(3))};
}

Place::ThingBuyConditon Place::GetGoodPrice(const std::string& thingId) {
  EnsureRole();
  if (auto* known = buyConditions.Find(thingId)) return *known;
  auto row = Thing::GetConfigData(thingId);
  // A thing without a row counts as grade 0 and price 0, which ends as the lowest post and a
  // contribution of 1.
  const int grade = row ? row->Int("level") : 0, price = row ? row->Int("price") : 0, base = GoodsBasePrice();
  const int post = grade <= 2 ? MemberType::Worker : grade == 3 ? MemberType::Officer : MemberType::Leader;
  // Kept as a fraction: price 500 at a base of 200 asks 2.5. A base of 0 would divide by zero, so
  // it gives 0 here, and the return turns 0 into 1.
  const float contribution = base ? static_cast<float>(price) / static_cast<float>(base) : 0;
  return {PlaceUtil::PosCode(post, 0), contribution > 0 ? contribution : 1};
}

// Having exactly the post or the contribution is enough. The post is judged first, so a member who
// lacks both hears about the post. The reason stays untouched when the answer is yes.
bool Place::ThingBuyConditon::CanBuy(PlaceMember* member, std::string& reason) {
  const bool postFits = member->PosCode() >= post;
  if (postFits && contribution <= static_cast<float>(member->Contri())) return true;
  reason = C::Text(postFits ? 3670 : 3669);
  return false;
}

// Training.

float Place::TrainValue(const std::string& thingId) { return trainValues.Get(thingId); }

void Place::GetTrainValue(const std::string& thingId, int& whole, float& fraction) {
  const float value = TrainValue(thingId);
  // Cuts towards zero: 3.25 becomes 3 and 0.25.
  whole = Truncate(value);
  fraction = value - static_cast<float>(whole);
}

void Place::SetTrainValue(const std::string& thingId, float value) { trainValues[thingId] = value; }

std::vector<Ref<Thing>> Place::TrainedSkills() {
  auto own = PlaceRole();
  auto skills = own ? own->GetThings(ThingType::Skill) : Role::Things();
  // Erases from a local list, so the role keeps its things. Without a role the list is empty from
  // the start.
  std::erase_if(skills, [this](auto& skill) { return TrainValue(skill->tid) <= 0; });
  return skills;
}

std::vector<Ref<Thing>> Place::StudySkills() {
  auto own = PlaceRole();
  auto skills = own ? own->GetThings(ThingType::Skill) : Role::Things();
  std::erase_if(skills, [](auto& skill) { return skill->Quality() != 0; });
  return skills;
}

std::vector<Ref<Thing>> Place::TrainWeapons() {
  auto own = PlaceRole();
  auto weapons = own ? own->GetThingsBySubType(kWeapon) : Role::Things();
  std::erase_if(weapons, [](auto& weapon) { return weapon->Quality() != 0; });
  return weapons;
}

// Accounts.

int Place::TotalPay() {
  // Added in 64 bits, since many members' pay could overflow an int on the way; the clamp comes
  // last.
  int64_t sum = 0;
  for (auto& member : GetMembersExceptLeader()) sum += member->Pay();
  return ClampToInt(sum);
}

int Place::MembersIncome() {
  int64_t sum = 0;
  for (auto& member : GetMembersExceptLeader()) sum += member->Income();
  return ClampToInt(sum);
}

int Place::PeopleIncome() {
  auto own = PlaceRole();
  if (!own) return 0;
  // Multiplied as double, where an int product could overflow. Power 50, 100 people and a ratio of
  // 0.5 give 50 * 2 * 100 * 0.5 = 5000.
  return ClampToInt(TruncateLong(static_cast<double>(own->Power()) * 2 * People() * Widen(IncomeRatio())));
}

// These read the global table at each call and keep no copy in the place. Their names often differ
// from the constants behind them: PayContriCost, which DrawPay takes from a member, is PayMerit.
int Place::GoodsBasePrice() { return C::GlobalInt(Constant::CoppersPerMerit); }
float Place::HouseValueUnit() { return C::GlobalFloat(Constant::WordOfMouthPrice); }
float Place::IncomeRatio() { return C::GlobalFloat(Constant::EffortIncome); }
int Place::PayContriCost() { return C::GlobalInt(Constant::PayMerit); }
float Place::InvitePowerRatio() { return C::GlobalFloat(Constant::InvitePrice); }
float Place::InviteCostRatio() { return C::GlobalFloat(Constant::HiringFee); }
float Place::BuildingParamDefault() { return C::GlobalFloat(Constant::CommonPay); }
int Place::CenterUpkeep() { return C::GlobalInt(Constant::CenterUpkeep); }
int Place::HouseUpkeep() { return C::GlobalInt(Constant::HouseUpkeep); }
int Place::StudyUpkeep() { return C::GlobalInt(Constant::StudyUpkeep); }
float Place::TrainUpkeep() { return C::GlobalFloat(Constant::TrainUpkeep); }
float Place::StoreUpkeep() { return C::GlobalFloat(Constant::MakerUpkeep); }
float Place::ShopUpkeep() { return C::GlobalFloat(Constant::ShopUpkeep); }
int Place::BuildingPrestigeUnit() { return C::GlobalInt(Constant::BuildingPrestige); }
float Place::PeoplePrestigeRatio() { return C::GlobalFloat(Constant::PeoplePrestige); }
int Place::MembersPrestigeCap() { return C::GlobalInt(Constant::MembersPrestigeMost); }
int Place::BuildingsPrestigeCap() { return C::GlobalInt(Constant::BuildingsPrestigeMost); }
int Place::PeoplePrestigeCap() { return C::GlobalInt(Constant::PeoplePrestigeMost); }
int Place::FamePrestigeCap() { return C::GlobalInt(Constant::FamePrestigeMost); }
