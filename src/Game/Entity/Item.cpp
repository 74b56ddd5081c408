#include "Game/Entity/Item.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
int Year() { return GameUtil::CurGame() ? GameUtil::CurGame()->round : 0; }
std::string Gain(int n) { return (n > 0 ? "+" : "") + std::to_string(n); }

// "3001-2;3002". The last entry of an id counts.
OrderedMap<int> ReadCountList(const Value& column) {
  OrderedMap<int> counts;
  for (auto& entry : Split(column.ToStr(), ";")) {
    auto fields = Split(entry, "-");
    if (!fields[0].empty()) counts[fields[0]] = fields.size() > 1 ? Value(fields[1]).ToInt() : 1;
  }
  return counts;
}
}  // namespace

std::string Item::Icon() {
  auto role = SubKind() == Baby && !param3.empty() ? Role::RoleConfig(param3) : nullptr;
  return role ? role->Text("icon") : Thing::Icon();
}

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

std::string Item::EffectText() {
  if (Param0() != ItemKind::Property) return "";
  std::vector<std::string> parts;
  auto tell = [&](std::vector<std::string> effect) {  // key, amount, 1 for percent
    effect.resize(3);
    if (effect[0] == "0") return;
    parts.push_back(GetPropName(effect[0]) + " " + StringUtil::SignedText(Value(effect[1]).ToInt()) +
                    (effect[2] == "1" ? "%" : ""));
  };
  tell({Column("param1").ToStr(), Column("param2").ToStr(), Column("param3").ToStr()});
  tell(Split(Column("param4").ToStr(), ";"));
  return C::List(parts);
}

std::string Item::Save(Ref<JsonObject> json) {
  auto target = Target(json);
  Thing::Save(target);
  if (!param3.empty()) target->Set("param3", param3);
  return Saved(json, target);
}

void Item::Load(const std::string& text, Ref<JsonObject> json) {
  auto source = Source(text, json);
  if (source->Has("param3")) param3 = source->Text("param3");
  Thing::Load("", source);
  loaded = true;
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
  Ref<Object> keep(this);
  if (!user) user = owner.Get();
  Common::Emit("thing_use", {this});
  if (UseKind(user)) UseUp();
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
  int source = Value(tid).ToInt();
  std::string key = Column("param1").ToStr();
  int64_t applied =
      user->AddProp(PropSource::Thing, source, key, Column("param2").ToInt(), Column("param3").ToInt() == 1);
  std::string line =
      C::Format(IsAutoUse() ? 2081 : 2074, {GetShowName(tid), GetPropName(key), StringUtil::SignedText(applied)});

  if (std::string second = Column("param4").ToStr(); second != "0") {
    auto fields = Split(second, ";");
    fields.resize(3);
    int64_t amount = fields[2] == "1" ? applied : Value(fields[1]).ToInt();
    user->AddProp(PropSource::Thing, source, fields[0], amount, false);
  }
  EventLog::Log(applied < 0 ? EventLog::LogType::Bad : EventLog::LogType::Good, line, C::Text(2075));
  return true;
}

bool Item::UseReward() {
  if (Column("param4").ToInt() != 1) return GiveRewards(2074, 2081, "");
  std::vector<Ref<Thing>> shown;  // one for each entry
  auto entries = Split(Column("param1").ToStr(), ";");
  for (auto& entry : entries) shown.push_back(ThingFactory::Create(Split(entry, "=")[0]));
  auto give = [this, shown, entries](Args& chosen) {
    auto at = std::find(shown.begin(), shown.end(), chosen[0].To<Thing>());
    if (at == shown.end() || !owner) return;
    Ref<Object> keep(this);
    if (GiveReward(Split(entries[static_cast<size_t>(at - shown.begin())], "="), 2074, 2081, "")) UseUp();
  };
  GameUtil::ChooseThing(shown, {this, give});
  return false;
}

bool Item::UseProgress() {
  if (Progress() >= 1) return GiveRipe();  // nothing took it when it was ready
  int year = Year();
  if (!param1.empty() && Value(param1).ToInt() == year) {
    UITip::ShowTip(3081);
    return false;
  }
  auto costs = GameUtil::ParseCounts(Column("param5").ToStr(), '-');
  for (auto [id, count] : costs.Each()) {
    if (owner->CountOf(id.Str()) >= count) continue;
    std::string missing = GetShowName(id.Str()) + "*" + std::to_string(count);
    EventLog::Bad(C::Format(4303, {DisplayName(), missing}), C::Text(2075));
    return false;
  }

  // "0.3 0.5": a step of 0.3, give or take half of it.
  auto step = Split(Column("param4").ToStr(), " ");
  float range = step.size() > 1 ? Value(step[1]).ToFloat() : 0;
  float grown = Value(step[0]).ToFloat() * (1 + Common::Rand(2 * range, -range));
  float progress = Progress() + grown;
  param1 = std::to_string(year);
  param2 = progress >= 1 ? "1" : FixedText(progress, 3);
  needSave = true;

  bool given = false;
  OnOnePage("growth", [&] {
    std::vector<std::string> paid;
    for (auto [id, count] : costs.Each()) {
      owner->RemoveThing(id.Str(), count);
      paid.push_back(GetShowName(id.Str()) + "-" + std::to_string(count));
    }
    std::string costText = paid.empty() ? "" : C::Format(3086, {C::List(paid)});
    EventLog::Good(C::Format(3083, {DisplayName(), FixedText(grown * 100, 3), costText}), C::Text(2075));
    Common::Emit("item_prog", {this});
    given = progress >= 1 && GiveRipe();
  });
  return given;
}

bool Item::GiveRipe() {
  if (SubKind() != Baby) return GiveRewards(3082, 3082, "");
  auto role = RoleSystem::active ? RoleSystem::active->GetRole(param3) : nullptr;
  return GiveRewards(3549, 3549, role ? role->DisplayName() : C::Text(2066));
}

bool Item::UseSpecial(Role* user) {
  NotBuilt();
  return false;
}

bool Item::GiveRewards(int textId, int autoTextId, const std::string& extra) {
  auto entries = Split(Column("param1").ToStr(), ";");
  if (std::string weights = Column("param3").ToStr(); weights != "0") {
    std::vector<int> each;
    for (auto& weight : Split(weights, ";")) each.push_back(Value(weight).ToInt());
    each.resize(std::min(each.size(), entries.size()));
    entries = {entries[Common::WeightedIndex(each)]};
  }
  bool given = false;
  for (auto& entry : entries) given |= GiveReward(Split(entry, "="), textId, autoTextId, extra);
  return given;
}

bool Item::GiveReward(const std::vector<std::string>& entry, int textId, int autoTextId, const std::string& extra) {
  // Id, count, its maximum, level, star.
  auto field = [&](size_t i) { return i < entry.size() ? Value(entry[i]) : Value(); };
  int n = entry.size() > 1 ? field(1).ToInt() : 1;
  if (int max = field(2).ToInt(); entry.size() > 2 && n < max) n = Common::Rand(max - n + 1, n);
  bool lottery = tid == "3203" || tid == "3204";
  if (n == 0 && lottery) return true;

  if (n < 0) owner->RemoveThing(entry[0], -n);
  if (n > 0) {
    Ref<Thing> thing = owner->AddThing(entry[0], n);
    if (!thing) return false;
    if (auto item = As<ThingItem>(thing)) item->SetGrown(field(3).ToFloat(), field(4).ToInt());
  }

  int level = Truncate(field(3).ToDouble());
  std::string name = (level > 0 ? C::Format(4304, {level}) : "") + GetShowName(entry[0]);
  std::string line =
      C::Format(IsAutoUse() ? autoTextId : textId, {GetShowName(tid), name, Gain(n), DisplayName(), extra});
  bool bad = (n < 0) != (Column("param2").ToInt() == 1);
  EventLog::Log(bad ? EventLog::LogType::Bad : EventLog::LogType::Good, line, C::Text(2075));
  return true;
}

float Item::Progress() { return Value(param2).ToFloat(); }

bool Item::HoldsPoison() {
  if (Param0() != ItemKind::Reward) return false;
  for (auto& entry : Split(Column("param1").ToStr(), ";"))
    if (Poison::IsPoisonId(Split(entry, "=")[0])) return true;
  return false;
}

const OrderedMap<int>& Item::Materials() {
  if (!materials) materials = ReadCountList(Column("param1"));
  return *materials;
}

const OrderedMap<int>& Item::Products() {
  if (!products) products = ReadCountList(Column("param2"));
  return *products;
}

int Item::MakeCount() {
  int times = kMaxInt;
  for (auto [id, need] : Materials().Each())
    if (id.View() != Counter::Effort) times = std::min(times, owner && need ? owner->CountOf(id.Str()) / need : 0);
  return times == kMaxInt ? 0 : times;
}

Ids Item::RecipeIds(Ids into) {
  if (auto things = C::Table("thing"))
    for (auto [id, row] : things->Each())
      if (row["type"].ToInt() == 3 && row["param0"].ToInt() == ItemKind::Recipe) into.push_back(id.Str());
  return into;
}

Ids Item::RecipesWith(const std::string& tid, const Name& column) {
  Ids found;
  for (auto& id : RecipeIds())
    if (ReadCountList(GetConfigData(id)->Get(column)).Has(tid)) found.push_back(id);
  return found;
}

Ids Item::RecipesMaking(const std::string& tid) { return RecipesWith(tid, "param2"); }
Ids Item::RecipesUsing(const std::string& tid) { return RecipesWith(tid, "param1"); }
