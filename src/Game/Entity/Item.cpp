/*
 * Carries out what an item does when it is used. Use picks the action by Param0 and takes one
 * piece from the owner when that action returns true, so false means that the item stays.
 * Properties change the user, while gifts go to the owner. Growing items keep the year of their
 * last growth in param1 and their progress in param2; the columns of the same names are read
 * through Column and hold something else, such as the materials and products of a recipe.
 */
#include "Game/Entity/Item.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/SeenChange.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
int Year() { return GameUtil::CurGame() ? GameUtil::CurGame()->round : 0; }
std::string Gain(int n) { return (n > 0 ? "+" : "") + std::to_string(n); }

// Nobody is cured of what they don't have.
bool TakesNothing(const C::Entry& gift, Role& from) {
  const std::string id = gift.Text(0);
  // The count defaults to 1 and its maximum to -1, so an entry only takes when both are below 0.
  // From -2 to 3 it may still give, and is kept.
  return std::max(gift.Int(1, 1), gift.Int(2, -1)) < 0 && !Thing::IsKindFive(id) && from.CountOf(id) < 1;
}
}  // namespace

// A baby that already belongs to a role shows the icon from that role's row.
std::string Item::Icon() {
  auto role = SubKind() == Baby && !param3.empty() ? Role::RoleConfig(param3) : nullptr;
  return role ? role->Text("icon") : Thing::Icon();
}

// A description in the row wins. Without one, a recipe lists its products and a property item its
// effects.
std::string Item::GetDesc() {
  bool told = !Column("desc").ToStr().empty();
  if (!told && IsRecipe()) {
    std::vector<std::string> names;
    for (auto [id, count] : Products().Each()) names.push_back(GetShowName(id.Str()));
    return C::Format(4363, {C::List(names)});
  }
  if (told || Param0() != ItemKind::Property) return Thing::GetDesc();
  return C::Format(4362, {EffectText()});
}

// The second effect is written as key, amount and 1 for per cent. Effects without a key are
// dropped, so the list may be empty.
std::vector<Item::Effect> Item::Effects() {
  if (Param0() != ItemKind::Property) return {};
  const auto second = SecondEffect();
  std::vector<Effect> effects{{Prop(), Amount(), IsPercent()}, {second.Text(0), second.Int(1), second.Int(2) == 1}};
  std::erase_if(effects, [](auto& effect) { return !C::IsSet(effect.key); });
  return effects;
}

std::string Item::EffectText(int count) {
  std::vector<std::string> parts;
  for (auto& [key, amount, percent] : Effects())
    parts.push_back(GetPropName(key) + " " + StringUtil::SignedText(int64_t{amount} * count) + (percent ? "%" : ""));
  return C::List(parts);
}

void Item::Fields(Record& r) {
  Thing::Fields(r);
  r("param3", param3, "");
  // Has to be known before the owner is set, or an item from a record could grow once more just by
  // being loaded.
  if (r.Reading()) loaded = true;
}

void Item::OnOwnerSet() {
  // What ripens by itself begins when it is received, not when a record brings it back.
  if (!loaded && (param1.empty() || Value(param1).ToInt() == -1)) UpdateRound();
}

void Item::UpdateRound() {
  if (Param0() == ItemKind::Progress && owner && owner->IsPlayer && UseType() == 0) Use(nullptr);
}

void Item::Use(Role* user) {
  if (!owner) return;
  // UseUp may remove the last reference to this item, so it is held until the method ends.
  Ref<Object> keep(this);
  if (!user) user = owner.Get();
  Common::Emit(Event::ThingUse, {this});
  if (UseKind(user)) UseUp();
}

// Gifts are useless only if every one of them would take something that is not there. Property
// items are judged only when they have a single effect; with two they count as helpful.
bool Item::Helps(Role& who) {
  if (Param0() == ItemKind::Reward) {
    const auto gifts = Gifts();
    return gifts.empty() || !std::ranges::all_of(gifts, [&](auto& gift) { return TakesNothing(gift, who); });
  }
  const auto effects = Effects();
  if (effects.size() != 1) return true;
  const std::string& key = effects[0].key;
  if (key == "hp") return who.Hp() < who.HpMax();
  // This is measured against the present Hp, not against a maximum of its own.
  return key != "sp" || who.Sp() < who.Hp();
}

bool Item::UseKind(Role* user) {
  switch (Param0()) {
    case ItemKind::Property: return UseProperty(user);
    case ItemKind::Reward: return UseReward();
    case ItemKind::Progress: return UseProgress();
    case ItemKind::Special: return UseSpecial(user);
    default: return true;
  }
}

void Item::UseUp() { owner->RemoveThing(this, 1); }

bool Item::UseProperty(Role* user) {
  constexpr int kNothing = 28571;
  int source = Value(tid).ToInt();
  std::string key = Prop();
  // Made before AddProp, because it has to know the state from which the change is told.
  const SeenChange seen(*user, key);
  const int64_t applied = user->AddProp(PropSource::Thing, source, key, Amount(), IsPercent());
  const int64_t change = seen.Of(applied);
  const std::string name = GetShowName(tid);
  const std::string line =
      change ? C::Format(IsAutoUse() ? 2081 : 2074, {name, GetPropName(key), StringUtil::SignedText(change)})
             : C::Format(kNothing, {name});

  // With the mark 1 the second property gets what the first one really received: after 40 applied
  // there, 40 here. The line above was built before this and tells only of the first.
  if (const auto second = SecondEffect(); C::IsSet(second.Text(0)))
    user->AddProp(PropSource::Thing, source, second.Text(0), second.Int(2) == 1 ? applied : second.Int(1), false);
  EventLog::Tell(applied < 0 ? EventLog::LogType::Bad : EventLog::LogType::Good, line, C::Text(2075));
  return true;
}

// When the owner may choose, this returns false at once, and the item is used up later, in the
// callback that gives the chosen gift.
bool Item::UseReward() {
  if (!LetsChoose()) return GiveRewards(2074, 2081, "");
  std::vector<Ref<Thing>> shown;  // one for each entry
  const auto entries = Gifts();
  for (auto& entry : entries) shown.push_back(ThingFactory::Sample(entry.Text(0)));
  // `shown` has one thing for each entry in the same order, so the place of the chosen thing is
  // also that of its entry. The item may have lost its owner by the time of the choice, hence the
  // second check.
  auto give = [this, shown, entries](Args& chosen) {
    auto at = std::find(shown.begin(), shown.end(), chosen[0].To<Thing>());
    if (at == shown.end() || !owner) return;
    Ref<Object> keep(this);
    if (GiveReward(entries[static_cast<size_t>(at - shown.begin())], 2074, 2081, "")) UseUp();
  };
  GameUtil::ChooseThing(shown, {this, give});
  return false;
}

// Grows at most once a year. It returns true only when the item ripens and its gifts are given, so
// until then the item stays with its owner.
bool Item::UseProgress() {
  if (Progress() >= 1) return GiveRipe();  // nothing took it when it was ready
  int year = Year();
  if (!param1.empty() && Value(param1).ToInt() == year) {
    UITip::ShowTip(3081);
    return false;
  }
  const auto costs = GrowthCost();
  // Every cost is checked before the first is paid, so a shortage of one thing takes nothing of
  // the others.
  for (auto [id, count] : costs.Each()) {
    if (owner->CountOf(id.Str()) >= count) continue;
    std::string missing = StringUtil::Counted(GetShowName(id.Str()), count);
    EventLog::Refuse(C::Format(4303, {DisplayName(), missing}));
    return false;
  }

  const auto step = Growth();
  const float range = step.Float(1);
  // A step of 0.2 with a range of 0.1 grows by something from 0.18 to 0.22.
  const float grown = step.Float(0) * (1 + Common::Rand(2 * range, -range));
  float progress = Progress() + grown;
  // Year and progress are stored before the payment and the event, so listeners find the new
  // values. Progress stops at "1", and if the gifts then fail, the next use tries again without
  // growth or cost.
  param1 = std::to_string(year);
  param2 = progress >= 1 ? "1" : FixedText(progress, 3);
  needSave = true;

  bool given = false;
  // `given` is set inside and read right after, so the function has to have run when OnOnePage
  // returns.
  OnOnePage("growth", [&] {
    std::vector<std::string> paid;
    for (auto [id, count] : costs.Each()) {
      owner->RemoveThing(id.Str(), count);
      paid.push_back(GetShowName(id.Str()) + "-" + std::to_string(count));
    }
    std::string costText = paid.empty() ? "" : C::Format(3086, {C::List(paid)});
    EventLog::Good(C::Format(3083, {DisplayName(), FixedText(grown * 100, 3), costText}), C::Text(2075));
    Common::Emit(Event::ItemProg, {this});
    given = progress >= 1 && GiveRipe();
  });
  return given;
}

bool Item::GiveRipe() {
  if (SubKind() != Baby) return GiveRewards(3082, 3082, "");
  auto role = RoleSystem::active ? RoleSystem::active->GetRole(param3) : nullptr;
  return GiveRewards(3549, 3549, role ? role->DisplayName() : C::Text(2066));
}

// With weights, exactly one gift is drawn; without them, all are given. Gifts that would take what
// the owner lacks are removed first, and that alone is enough to use the item up.
bool Item::GiveRewards(int textId, int autoTextId, const std::string& extra) {
  auto entries = Gifts();
  bool given = false;
  if (auto weights = GiftWeights(); !weights.empty() && !entries.empty()) {
    // Surplus weights are cut, so that the drawn index cannot point behind the last entry.
    weights.resize(std::min(weights.size(), entries.size()));
    entries = {entries[Common::WeightedIndex(weights)]};
  } else {  // what finds nothing to take is used up without a word
    given = std::erase_if(entries, [this](auto& entry) { return TakesNothing(entry, *owner); }) > 0;
  }
  for (auto& entry : entries) given |= GiveReward(entry, textId, autoTextId, extra);
  return given;
}

bool Item::GiveReward(const C::Entry& entry, int textId, int autoTextId, const std::string& extra) {
  // Id, count, its maximum, level, star.
  const std::string id = entry.Text(0);
  int n = entry.Int(1, 1);
  // The maximum is included: 2 with a maximum of 5 draws among four numbers, 2 to 5.
  if (int max = entry.Int(2, n); n < max) n = Common::Rand(max - n + 1, n);
  bool lottery = tid == "3203" || tid == "3204";
  // These two may draw nothing. A tip says so, and the item still counts as used.
  if (n == 0 && lottery) return UITip::ShowTip(3064), true;

  if (n < 0) owner->RemoveThing(id, -n);
  if (n > 0) {
    Ref<Thing> thing = owner->AddThing(id, n);
    if (!thing) return false;
    if (auto item = As<ThingItem>(thing)) item->SetGrown(entry.Float(3), entry.Int(4));
  }

  int level = Truncate(entry.Float(3));
  std::string name = (level > 0 ? C::Format(4304, {level}) : "") + GetShowName(id);
  std::string line =
      C::Format(IsAutoUse() ? autoTextId : textId, {GetShowName(tid), name, Gain(n), DisplayName(), extra});
  // Losing something is bad and gaining is good, but for a burden it is the other way round: -1 is
  // then told as good news.
  bool bad = (n < 0) != IsBurden();
  EventLog::Tell(bad ? EventLog::LogType::Bad : EventLog::LogType::Good, line, C::Text(2075));
  return true;
}

float Item::Progress() { return Value(param2).ToFloat(); }

bool Item::HoldsPoison() {
  if (Param0() != ItemKind::Reward) return false;
  for (auto& entry : Gifts())
    if (Poison::IsPoisonId(entry.Text(0))) return true;
  return false;
}

OrderedMap<int> Item::GrowthCost() { return GameUtil::ParseCounts(Column("param5").ToStr(), '-'); }

// Parsed once and kept, as in Products; the reference stays good only as long as the item does.
const OrderedMap<int>& Item::Materials() {
  if (!materials) materials = GameUtil::ParseCounts(Column("param1").ToStr(), '-');
  return *materials;
}

const OrderedMap<int>& Item::Products() {
  if (!products) products = GameUtil::ParseCounts(Column("param2").ToStr(), '-');
  return *products;
}

// The scarcest material decides: 7 and 6 in hand with 2 and 3 needed allow 3 and 2 times, so 2.
// Effort is passed over, and a recipe that needs nothing else gives 0, as does an item without an
// owner.
int Item::MakeCount() {
  int times = kMaxInt;
  for (auto [id, need] : Materials().Each())
    if (id.View() != Counter::Effort) times = std::min(times, owner && need ? owner->CountOf(id.Str()) / need : 0);
  return times == kMaxInt ? 0 : times;
}

// Adds to the list it is given and goes through the whole thing table each time.
Ids Item::RecipeIds(Ids into) {
  for (auto& row : C::Rows("thing"))
    if (row->Int("type") == 3 && row->Int("param0") == ItemKind::Recipe) into.push_back(row->Text("id"));
  return into;
}

// The column decides the direction of the search: "param2" finds recipes that make the thing,
// "param1" those that use it up.
Ids Item::RecipesWith(const std::string& tid, const Name& column) {
  Ids found;
  for (auto& id : RecipeIds())
    if (GameUtil::ParseCounts(GetConfigData(id)->Text(column), '-').Has(tid)) found.push_back(id);
  return found;
}

Ids Item::RecipesMaking(const std::string& tid) { return RecipesWith(tid, "param2"); }
Ids Item::RecipesUsing(const std::string& tid) { return RecipesWith(tid, "param1"); }
