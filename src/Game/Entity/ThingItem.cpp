/*
 * Levels, stars and potential of a thing, and what they yield and cost. Init parses the row into
 * calculators and the two maxima, which the setters need before they can raise anything. Progress
 * flows through SetProg, which turns each whole point into a level and hands out its gifts.
 * CalcProp reads level, progress, star, quality and potential together, and the cost methods price
 * the next step through LevelStep and StarStep. A change to level or star marks the owner's power
 * dirty when the thing is worn.
 */
#include "Game/Entity/ThingItem.h"

#include <cmath>

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Record.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/EventLog.h"

namespace {
// Keyed by the calculator's name, so of two formulas for one property the later stays.
OrderedMap<Ref<CalcBase>> ReadCalcs(const Value& column, const std::string& tid) {
  OrderedMap<Ref<CalcBase>> calcs;
  for (auto& calc : CalcUtility::Parse(column.ToStr(), "of thing " + tid)) calcs[calc->Name] = calc;
  return calcs;
}

// "r.iq>=200" is "learning+200", "r.t3001>=1" a thing and "+1".
std::string MissingText(const EventCondition& condition) {
  // For "r.t3001" the first digit is at 3, so "3001" is looked up as a thing; "r.iq" has no digit
  // and "iq" is looked up as a property. Keys outside "r." have no words.
  const std::string& key = condition.key;
  if (!key.starts_with("r.")) return "";
  const size_t number = key.find_first_of("-0123456789");
  const bool thing = key.starts_with("r.t") && number != key.npos;
  return (thing ? Thing::GetShowName(key.substr(number)) : Thing::GetPropName(key.substr(2))) + " +" + condition.value;
}

float Owners(const Weak<Role>& owner) { return owner ? owner->IqFactor() : 1; }
}  // namespace

void ThingItem::Init() {
  Thing::Init();
  calcs = ReadCalcs(Column("param1"), tid);
  costCalcs = ReadCalcs(Column("param2"), tid);
  const auto most = C::Fields(Column("param3"), ';');
  mostLevel = most.Int(0);
  mostStar = most.Int(1);
}

void ThingItem::Fields(Record& r) {
  Thing::Fields(r);
  r("level", level, 0);
  r("prog", prog, 0);
  r("star", star, 0);
  // Taken before the record is read, since reading may replace `pots`. Saved values win, and only
  // keys that the record lacks are put back.
  const OrderedMap<float> made = pots;
  r("pot", pots, {});
  if (!r.Reading()) return;
  for (auto [key, pot] : made.Each())  // of a property that its row has got since
    if (!pots.Has(key)) pots.At(key) = pot;
}

// With 100 levels and 5 stars each star opens 20 more: 20 at star 0, 60 at star 2. SetLevel keeps
// to MaxLevel and does not look at this cap, so whoever raises a level has to.
int ThingItem::LevelCap() {
  int stars = MaxStar();
  return stars ? (Star() + 1) * (MaxLevel() / stars) : 0;
}

void ThingItem::SetLevel(int value) {
  // Clamped before the comparison, so asking for more at the maximum counts as no change: no save,
  // no event.
  value = std::max(0, std::min(value, MaxLevel()));
  if (value == level) return;
  level = value;
  needSave = true;
  if (owner && eq) owner->SetPowerDirty(true);
  Common::Emit(Event::ThingLv, {this, level});
}

void ThingItem::SetStar(int value) {
  value = std::max(0, std::min(value, MaxStar()));
  if (value == star) return;
  star = value;
  needSave = true;
  if (owner && eq) owner->SetPowerDirty(true);
  Common::Emit(Event::ThingStar, {this, star});
}

// At level 3, a value of 2.4 gives levels 4 and 5 and leaves 0.4. Gifts are given here for each
// level passed; SetLevel by itself gives none.
void ThingItem::SetProg(float value) {
  if (value == prog) return;
  Ref<Object> keep(this);  // what a level gives may cost the thing itself
  // Bounds the loop below: no value, however large, asks for more rounds than there are levels.
  prog = std::min(value, static_cast<float>(MaxLevel()) + 1);
  needSave = true;
  while (prog >= 1 && Level() < MaxLevel()) {
    // Lowered before the level is announced, so that listeners and gifts meet the progress that is
    // left. Level() is asked anew each round because they may change it.
    prog -= 1;
    SetLevel(Level() + 1);
    OnLevelUp();
  }
  // Nothing lies beyond the highest level, so the rest of the progress is dropped.
  if (Level() >= MaxLevel()) prog = 0;
  if (owner) owner->SetPowerDirty(true);
}

// The level goes first, because SetProg clears progress at the highest level and would judge by
// the old one. The fraction stays below 1, so no level is gained by it and no gift is given.
void ThingItem::SetGrown(float grown, int stars) {
  if (grown > 0) {
    int whole = Truncate(grown);
    SetLevel(whole);
    SetProg(grown - static_cast<float>(whole));
  }
  if (stars > 0) SetStar(stars);
}

void ThingItem::OnLevelUp() {
  // "3=5001-100 5=3001": by level, and for the last one without it.
  std::string reward;
  for (auto& gift : C::Entries(Column("levelup"), '=', ' ')) {
    const bool early = gift.Size() == 2;
    // "3=5001-100" has two fields and counts at level 3; a lone "3001" counts at the highest
    // level. If several entries match, the last one wins.
    if ((early ? gift.Int(0) : MaxLevel()) == Level()) reward = gift.Text(early ? 1 : 0);
  }
  if (reward.empty() || !owner) return;

  Role::Gifts given;
  owner->AddThingsByText(reward, &given, 1);
  std::vector<std::string> names;
  for (auto& gift : given) names.push_back(StringUtil::Counted(GetShowName(gift->id), gift->Count()));
  if (!names.empty()) EventLog::Good(C::Format(3523, {DisplayName(), Level(), C::List(names)}), C::Text(3524));
}

Ref<EventConditions> ThingItem::UpCond(int after) {
  // "5@r.iq>=200 8@r.t3001>=1": by level, and for level 0 without it.
  std::string conditions;
  for (auto& entry : C::Entries(Column("up_cond"), '@', ' ')) {
    const bool later = entry.Size() == 2;
    // An entry without "@" counts as level 0, and the last match wins. None at all gives null,
    // which CheckUpCond takes as permission.
    if ((later ? entry.Int(0) : 0) == after) conditions = entry.Text(later ? 1 : 0);
  }
  return conditions.empty() ? nullptr : Make<EventConditions>(conditions);
}

bool ThingItem::CheckUpCond(int after) {
  auto conditions = UpCond(after);
  return !conditions || conditions->Check();
}

// Names what is missing for the step after the present level; conditions already met are passed
// over.
void ThingItem::ShowUpCondFail() {
  auto conditions = UpCond(Level());
  if (!conditions) return;
  std::vector<std::string> missing;
  for (auto& condition : conditions->items) {
    if (condition->Check()) continue;
    // This one can be changed on the spot, so the offer takes the place of the whole message.
    if (condition->key == "r.sex") return OfferSex(Value(condition->value).ToInt());
    missing.push_back(MissingText(*condition));
    // One condition without words silences the message, rather than showing an incomplete list.
    if (missing.back().empty()) return;  // there are no words for it
  }
  const bool any = conditions->mode == EventConditions::Mode::Or;
  if (!missing.empty()) EventLog::Refuse(C::Format(3622, {any ? Join("|", missing) : C::List(missing)}));
}

// Some skills ask for a change that costs half of one's health.
void ThingItem::OfferSex(int sex) {
  if (!owner) return;
  if (owner->Sex() != RoleSex::Male) {
    UIDialog::ShowDialog1(3528, 3524);
    return;
  }
  // Runs only once the question is answered; the owner is held weakly and may be gone by then, so
  // it is checked again.
  auto accept = [this, sex] {
    if (!owner) return;
    owner->SetSex(sex);
    int64_t lost = owner->AddProp(PropSource::Thing, Value(tid).ToInt(), "hp", -50, true);
    std::string health = GetPropName("hp") + " " + StringUtil::SignedText(lost);
    EventLog::Good(C::Format(3526, {ConfigRowUtil::SexText(sex), health}), C::Text(3524));
  };
  UIDialog::Ask({.text = C::Text(3525), .title = C::Text(3524), .forGood = true}, {this, accept});
}

std::vector<Ref<CalcBase>> ThingItem::GetCalcs() {
  std::vector<Ref<CalcBase>> all;
  for (auto [key, calc] : calcs.Each()) all.push_back(calc);
  return all;
}

// Without a calculator for the key the result is 0. At level 3 with progress 0.5 the default reads
// the formula at 3.5; it takes the field `level`, so an overridden Level() has no say in it.
int ThingItem::CalcProp(const Name& key, float at) {
  auto* calc = calcs.Find(key);
  if (!calc) return 0;
  if (at == -1) at = static_cast<float>(level) + prog;
  return Truncate(CalcUtility::Calc(calc->Held(), at, Star(), Quality(), GetPot(key)));
}

std::vector<std::string> ThingItem::GrownProps() {
  std::vector<std::string> keys;
  for (auto [key, calc] : calcs.Each())
    if (!key.View().starts_with("eff")) keys.push_back(key.Str());
  return keys;
}

int ThingItem::PowerGain(int atLevel, int atStar) {
  if (!owner) return 0;
  // The base class's calculation is called by name, past any override, both before and after, so
  // the two numbers compare.
  const int before = owner->BaseBattleObject::CalcPower();
  const auto now = std::tuple(level, prog, star);
  // Written straight into the fields: the setters would save, announce events and mark power dirty
  // for a mere question. Progress counts as 0 here, so from 3.5 to level 4 only the remaining half
  // is gained.
  std::tie(level, prog, star) = std::tuple(atLevel, 0.0f, atStar);
  const int after = owner->BaseBattleObject::CalcPower();
  // Must come before any return, or the trial values would stay.
  std::tie(level, prog, star) = now;
  return after - before;
}

int ThingItem::GetEntryProp(const Name& key, int def) {
  static constexpr std::array<Name, 4> own{"lv", "star", "quality", "power"};
  switch (IndexOf(own, key)) {
    case 0: return Level();
    case 1: return Star();
    case 2: return Quality();
    case 3: return Power();
    // What the base class knows of the key plus what has grown, added in 64 bits so that the sum
    // is clamped instead of overflowing.
    default: return ClampToInt(static_cast<int64_t>(Thing::GetEntryProp(key, def)) + CalcProp(key, -1));
  }
}

float ThingItem::GetPot(const Name& key, float def) {
  const float* pot = pots.Find(key);
  return pot ? *pot : def;
}

void ThingItem::SetPot(const Name& key, float value) {
  // A missing pot reads as 0, so setting 0 on it adds no entry; an added one would lower
  // AveragePot.
  if (GetPot(key) == value) return;
  pots[key] = value;
  needSave = true;
  Common::Emit(Event::ThingPot, {this, key.text, value});
}

float ThingItem::SumExtraProps() {
  float sum = 0;
  for (auto [key, pot] : pots.Each()) sum += pot;
  return sum;
}

float ThingItem::AveragePot() { return pots.Empty() ? 0 : SumExtraProps() / static_cast<float>(pots.Size()); }
// Potential raises costs only from quality 5 up, and never lowers them: an average of 1.1 counts
// as 1.1, one of 0.8 as 1.
float ThingItem::PotFactor() { return Quality() < 5 ? 1 : std::max(1.0f, AveragePot()); }

// A property without a pot counts as 0 and fails any `least` above that; a thing without
// calculators passes.
bool ThingItem::HasPots(float least) {
  for (auto [key, calc] : calcs.Each())
    if (GetPot(key) < least) return false;
  return true;
}

std::vector<float> ThingItem::ReadBounds(Constant constant) {
  return C::Numbers(Replace(C::Global(constant), ",", ";"));
}

// A name without a number is skipped, and a repeated name keeps its last number.
OrderedMap<int> ThingItem::ParsePropTable(const std::string& text) {
  OrderedMap<int> table;
  for (auto& entry : C::Entries(text, ' '))
    if (entry.Has(1)) table[entry.Text(0)] = entry.Int(1);
  return table;
}

// What leads from one level to the next, by the curve of levels or by the formula itself.
float ThingItem::LevelStep(const Name& cost, float at) {
  auto calc = costCalcs.Get(cost);
  if (!calc) return 0;
  // Other kinds are read at the exact point, progress included: at 3.5 it is the formula at 4.5
  // less that at 3.5.
  if (calc->Kind != 4)
    return CalcUtility::Calc(calc.Get(), at + 1, 0, 0, 0) - CalcUtility::Calc(calc.Get(), at, 0, 0, 0);
  // Kind 4 goes by whole levels, so the price stays the same all the way from 3.0 to 3.9. The cast
  // below relies on `Kind` being 4 for a Calc4 alone.
  int whole = Truncate(at);
  return calc->Params[0] * static_cast<Calc4&>(*calc).levelWeight *
         (CalcUtility::LevelRatio(whole + 1, false) - CalcUtility::LevelRatio(whole, false));
}

// Already holds the factors of potential and owner, which LevelStep leaves to its callers. No
// calculator, or one of another kind, gives 0, and Cost makes that 1.
float ThingItem::StarStep(const Name& cost) {
  auto calc = As<Calc4>(costCalcs.Get(cost));
  if (!calc) {
    Log::Warning("now star only support Calc4!");
    return 0;
  }
  return PotFactor() * calc->Params[0] * calc->starWeight *
         (CalcUtility::StarRatio(Star() + 1, false) - CalcUtility::StarRatio(Star(), false)) * Owners(owner);
}

int ThingItem::Cost(float value) {
  // 1.2 becomes 2. The negated comparison also sends a NaN to 1, and the upper limit is tested
  // before the cast, which is undefined for a float beyond int.
  return !(value > 1) ? 1 : value >= static_cast<float>(kMaxInt) ? kMaxInt : static_cast<int>(std::ceil(value));
}

int ThingItem::LevelMoneyCost() {
  return Cost(PotFactor() * LevelStep("m", static_cast<float>(Level()) + prog) * Owners(owner));
}
int ThingItem::LevelMindCost() {
  return Cost(PotFactor() * LevelStep("i", static_cast<float>(Level()) + prog) * Owners(owner));
}
// The caller's factor stands in place of potential and owner here.
int ThingItem::LevelMoneyCostAt(float at, float factor) { return Cost(LevelStep("m", at) * factor); }
int ThingItem::LevelMindCostAt(float at, float factor) { return Cost(LevelStep("i", at) * factor); }

int ThingItem::StarNeed() {
  return GameUtil::AtLeastOne(static_cast<int64_t>(StarNeedOf(Star() + 1)) * QualityFactor());
}
int ThingItem::StarMindCost() { return Cost(StarStep("i")); }
int ThingItem::StarMoneyCost() {
  // The worth of the required material is taken off the money: a step of 1000 that needs 8 at 50
  // each leaves 600.
  return GameUtil::AtLeastOne(static_cast<int64_t>(Cost(StarStep("m"))) - StarNeedMoney());
}

int ThingItem::StarNeedMoney() { return ClampToInt(static_cast<int64_t>(StarNeed()) * MaterialPrice()); }
int ThingItem::QualityMoney() { return ClampToInt(static_cast<int64_t>(QualityFactor()) * MaterialPrice()); }
int ThingItem::MaterialPrice() { return C::GlobalInt(Constant::MaterialPrice); }

int ThingItem::StarNeedOf(int star) {
  float n = static_cast<float>(star);
  // Grows with the square of the star. With a constant of 0.5, star 3 takes 4.5 cut to 4, and star
  // 1 takes 0.5, cut to 0 and raised to 1.
  return std::max(1, Truncate(C::GlobalFloat(Constant::StarCopies) * n * n));
}

int ThingItem::QualityFactorOf(int quality) {
  const auto factors = C::Numbers<int>(C::Global(Constant::CopyWorthByGrade));
  // Quality counts from 1, and one beyond the list takes its last factor: 7 in a list of 5 reads
  // index 4. Below 1, or with an empty list, it is 0.
  return quality < 1 || factors.empty() ? 0 : factors[std::min<size_t>(quality, factors.size()) - 1];
}
