// What the kinds of events do to the world.
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/SeenChange.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
// Plain text passes through unchanged; only a variable or script is evaluated, so cells may hold
// either.
std::string Resolved(const std::string& text) {
  return StringUtil::IsVarOrScript(text) ? StringUtil::EvalValue(text) : text;
}

std::string PickWord(const std::string& text) { return Common::OneOf(Split(text, " ")); }

// Both ends can come up. If high is below low, the range shrinks to low alone: 5 and 3 give 5.
int Between(int low, int high) { return Common::Rand(std::max(0, high - low) + 1, low); }

// "0" stands for the player; otherwise the ids are parted by ";".
Ids Targets(const std::string& text) { return text == "0" ? Ids{GameUtil::PlayerId} : Split(text, ";"); }

// The id must be one that GetRole finds, as the result is dereferenced directly.
Role& RoleOf(const std::string& id) { return *RoleSystem::active->GetRole(id); }
}  // namespace

// Works in two passes for each target: first all amounts are settled and told, then the things
// change hands. So a percentage is taken of what the role held before this event gave or took
// anything from it.
void GameEvent::GiveThings() {
  struct Gift {
    std::string id, extra;
    int amount;
  };
  for (const std::string& target : Targets(Column("param1").ToStr())) {
    Ref<Role> role(&RoleOf(Resolved(target)));
    std::vector<Gift> gifts;
    for (auto& entry : C::Entries(Column("param0"), ',')) {  // anew for each: picks differ
      const std::string id = Resolved(PickWord(entry.Text(0)));
      const std::string amountText = entry.Text(1);
      const bool percent = amountText.starts_with('%');
      std::vector<std::string> range = Split(percent ? amountText.substr(1) : amountText, " ");
      int amount = Value(Resolved(range[0])).ToInt();
      if (range.size() > 1) amount = Between(amount, Value(Resolved(range[1])).ToInt());
      // A share of what is held, cut towards zero: "%-50" with 7 held gives -350 / 100 = -3. The
      // product is made in 64 bits so that large counts don't overflow.
      if (percent) amount = ClampToInt(int64_t{amount} * std::abs(int64_t{role->CountOf(id)}) / 100);
      if (amount == 0) continue;
      // With several gifts, the last amount that isn't 0 remains as the result.
      result = amount;
      gifts.push_back({id, entry.Text(2), amount});
    }
    if (gifts.empty()) continue;
    std::vector<std::string> names;
    for (const Gift& gift : gifts)
      names.push_back(Thing::GetShowName(gift.id) + " " + StringUtil::SignedText(gift.amount));
    // The first gift alone decides whether the line reads as good or bad, and IsBad turns that
    // round.
    LogLine(Column("sid").ToStr(), (gifts[0].amount > 0) != IsBad(), 2053, {C::List(names)});
    for (const Gift& gift : gifts) {
      auto thing = GiveThing(role.Get(), gift.id, gift.amount);
      if (gift.extra.empty() || !thing) continue;
      // The extra words go onto the thing itself: the first into param1, the second, if there is
      // one, into param2.
      const auto words = C::Fields(gift.extra, ' ');
      thing->param1 = Resolved(words.Text(0));
      if (words.Has(1)) thing->param2 = Resolved(words.Text(1));
    }
  }
}

// For a loss, the thing is looked up before it is removed, so that the caller gets what was there;
// null if there was none.
Found<Thing> GameEvent::GiveThing(Role* role, const std::string& id, int amount) {
  if (amount > 0) return role->AddThing(id, amount);
  auto thing = role->FindThingByTid(id);  // unique things lie under keys of their own
  const int64_t asked = -int64_t{amount};
  // An ordinary loss stops at what is held: asked for 10 with 4 held, 4 go. For special things
  // other than Effort the full 10 are passed on.
  const bool special = thing && thing->type == ThingType::Special && id != Counter::Effort;
  role->RemoveThing(id, ClampToInt(special ? asked : std::min<int64_t>(asked, role->CountOf(id))));
  return thing;
}

// Applies the changes one by one, sums those that can be seen under their shown names, and tells
// them in one line for each target.
void GameEvent::ChangeProps() {
  for (const std::string& target : Targets(Column("param1").ToStr())) {
    Ref<Role> role(&RoleOf(target));
    OrderedMap<int64_t> changes;  // by what they are called: a good name is known for more than one thing
    bool favourable = false;
    for (auto& entry : C::Entries(Column("param0"), ' ')) {
      std::string amountText = entry.Text(1);
      const bool percent = amountText.starts_with('%');
      if (percent) amountText.erase(0, 1);
      const std::string key = Resolved(entry.Text(0));
      int amount = Value(Resolved(amountText)).ToInt();
      if (entry.Has(2)) amount = Between(amount, Value(Resolved(entry.Text(2))).ToInt());
      // Must be made before AddProp, as it is what the applied change is measured against
      // afterwards.
      const SeenChange seen(*role, key);
      const int64_t applied = role->AddProp(PropSource::Event, Value(tid).ToInt(), key, amount, percent);
      result = applied;
      const int64_t change = seen.Of(applied);
      if (change == 0) continue;
      // The first change that is seen sets the tone of the whole line, whatever the later ones do.
      if (!changes.Size()) favourable = applied > 0;
      changes[BaseBattleObject::GetPropName(key)] += change;
    }
    std::vector<std::string> told;
    // Changes under one name may cancel out, as +5 and -5 do; such a sum is not told.
    for (auto [name, sum] : changes.Each())
      if (sum) told.push_back(name.Str() + " " + StringUtil::SignedText(sum));
    if (!told.empty()) LogLine(Column("sid").ToStr(), favourable != IsBad(), 2054, {C::List(told)});
  }
}

// Years count from the present round: 2 in round 10 means round 12. With -1 the fight is bound to
// no round, and the line gets no number of years.
void GameEvent::AppointFights() {
  auto game = GameUtil::CurGame();
  Ref<Role> player(&RoleOf(GameUtil::PlayerId));
  for (auto& entry : C::Entries(Column("param0"), ',')) {
    const std::string id = PickWord(entry.Text(0));
    const int years = entry.Int(1);
    const int round = years == -1 ? FightAppoint::AnyRound : game->round + years;
    result = Value(id).ToLong();
    if (!player->AppointFight(id, round).empty()) continue;
    auto appoint = player->FindFightAppoint(id, round);
    if (!appoint) continue;
    Args args{appoint->Opponent()->DisplayName()};
    if (years != -1) args.push_back(years);
    EventLog::Bad(StringUtil::FormatText(Column("sid").ToStr(), args), C::Text(2055));
  }
}

// Each column offers groups parted by ";", of which one is drawn. The draw is made once, then
// every role of the first group is paired with every role of the second.
void GameEvent::ChangeRelations() {
  auto group = [&](const Name& column) {
    return RoleSystem::GetRoles(Resolved(Common::OneOf(Split(Column(column).ToStr(), ";"))));
  };
  const Ids as = group("param0"), bs = group("param1");
  for (const std::string& a : as)
    for (const std::string& b : bs) ChangeRelation(a, b);
}

// The two halves touch different sides: param2 changes what b feels for a, while param3 changes
// the ties in a's record of b.
void GameEvent::ChangeRelation(const std::string& a, const std::string& b) {
  auto book = RelationSystem::active->GetRelation(a, true), others = RelationSystem::active->GetRelation(b, true);
  if (!book || !others) return;  // somebody who is gone
  Ref<RoleFeel> record = book->GetFeel(b, true);
  int64_t change = 0;
  if (const int feel = Column("param2").ToInt()) {
    Ref<RoleFeel> back = others->GetFeel(a, true);
    const int before = back->Feel();
    back->SetFeel(ClampToInt(int64_t{before} + feel));
    // Measured from what was stored, not from param2, so a feeling that did not move is not told
    // as a change.
    change = int64_t{back->Feel()} - before;
  }
  // ChangeTies tells ties and feeling in one line, so the feeling gets a line here only when no
  // ties are to change.
  if (Column("param3").ToInt() != 0)
    ChangeTies(*record, a, b);
  else if (change != 0)
    LogLine(Column("sid").ToStr(), change > 0, 3009,
            {Role::GetRoleName(b), Role::GetRoleName(a), "", StringUtil::SignedText(change)});
}

// Above 0 ties are added; from -1 taken away; from -100 they become those beyond it, and with -1000 none are left.
void GameEvent::ChangeTies(RoleFeel& record, const std::string& a, const std::string& b) {
  const int change = Column("param3").ToInt(), n = -change, before = record.relation;
  // With ties 5 (1 and 4), a change of 2 gives 7, -4 gives 1, -102 gives 2 and -1000 gives 0. The
  // test for 1000 must come first, or it would be read as ties of 900.
  const int now = change > 0 ? before | change : n == 1000 ? 0 : n < 100 ? before & ~n : n - 100;
  record.SetRelationFlags(now);
  if (now & ~record.relation) return;  // refused: nothing came of it
  // Counts as an ending when ties are taken away, or when a replacement leaves none of those in
  // All.
  const bool ends = change < 0 && (n < 100 || !(now & RoleFeel::All));
  const int ended = before & ~record.relation;
  int shown = change > 0 ? change : n < 100 ? n : now;
  std::string text = Column("sid").ToStr();
  if (!C::IsSet(text)) {
    // The standard line names only ties that really ended: taking 6 away where just 2 was held
    // shows 2. An event with its own text shows the 6 it asked for.
    if (ends) shown = ended;
    const bool mine = a == GameUtil::PlayerId, news = shown & RoleFeel::All;  // who is whose child was always known
    if (news && RelationSystem::IsNews(a, b)) text = ends ? (mine ? "23041" : "3151") : (mine ? "23040" : "3007");
  }
  const int feel = Column("param2").ToInt();
  // Gaining a close tie or losing one that isn't close reads as good, the other two cases as bad.
  LogLine(text, RelationText::HasCloseRelation(ends ? ended : shown) != ends, 3009,
          {Role::GetRoleName(b), Role::GetRoleName(a), RelationText::GetText(shown),
           (feel >= 1 ? "+" : "") + std::to_string(feel)});
  if (a != GameUtil::PlayerId) return;
  std::vector<int> added, removed;
  // Compares the ties before with those now stored, so only kinds that really came or went change
  // the player's buffers.
  RelationText::DiffKinds(record.relation, before, added, removed);
  for (int kind : removed) RelationSystem::RemoveRelationBuffer(a, b, kind);
  for (int kind : added) RelationSystem::AddRelationBuffer(a, b, kind);
}

// Param0 holds specs parted by spaces and, after ";", perhaps conditions. Without conditions every
// spec runs in order; with them exactly one does. The line is written first so that it stands
// before those of the events it starts.
void GameEvent::RunCombined() {
  LogLine(Column("sid").ToStr(), !IsBad(), 3023);
  std::vector<std::string> parts = Split(Column("param0").ToStr(), ";");
  std::vector<std::string> specs = Split(parts[0], " ");
  if (parts.size() < 2) {
    for (const std::string& spec : specs) RunSpec(spec);
    return;
  }
  auto selector = Make<EventConditions>(parts[1]);
  // A single condition gives its own value as the choice, several give the result of their joint
  // check. The remainder keeps it within the list: 7 with three specs takes the second.
  const int value = selector->items.size() == 1 ? selector->items[0]->Value() : selector->Check();
  RunSpec(specs.at(static_cast<size_t>(value % static_cast<int>(specs.size()))));
}

// Lists what a row may lead to without running it, so the conditions of a combined event are
// ignored: "3001-2,3002 3003;..." gives 3001, 3002 and 3003, with the weight cut off.
Ids GameEvent::Following(const JsonObject& row) {
  const auto kind = static_cast<Kind>(row.Int("type"));
  const bool fight = kind == Kind::Special && row.Int("sub_type") == static_cast<int>(SpecialKind::Fight);
  if (fight) return {row.Text("param1")};
  Ids rows;
  if (kind == Kind::Combine)
    for (const std::string& spec : Split(Split(row.Text("param0"), ";")[0], " "))
      for (const std::string& one : Split(spec, ",")) rows.push_back(one.substr(0, one.find('-')));
  return rows;
}

// A lone id runs directly; of several parted by commas, OptionEvents settles which ones run.
void GameEvent::RunSpec(const std::string& spec) {
  std::vector<std::string> ids = Split(spec, ",");
  if (ids.size() == 1) {
    system->DoEvent(ids[0], false);
    return;
  }
  for (const std::string& id : OptionEvents(std::move(ids))) system->DoEvent(id, false);
}

void GameEvent::RunSpecial() {
  switch (static_cast<SpecialKind>(SubType())) {
    case SpecialKind::Fight: Fight(); break;
    case SpecialKind::Log: LogLine(Column("sid").ToStr(), !IsBad(), 3025); break;
    case SpecialKind::GetNearPowerRoles: {
      const auto near = C::Fields(Column("param0"), ',');
      const std::string anchor = PickWord(near.Text(0));
      // Variable 1 keeps the anchor, and the roles found follow from 2 on. With a count of 2,
      // those before the anchor's place go to 2 and 3, those after it to 4 and 5.
      system->SetVar(1, anchor);
      NearPowerRoles(anchor, near.Int(1), std::max(1, Column("param1").ToInt()), 2);
      break;
    }
    case SpecialKind::MakeRandomRole: MakeRandomRole(); break;
    case SpecialKind::AddTask: AddTask(); break;
    case SpecialKind::FightLevel: FightSystem::active->FightLevel(Column("param1").ToStr(), nullptr, true); break;
    case SpecialKind::ShowAds: OfferVideo(); break;
  }
}

// The answer may come later, so the callback holds a reference to this event to read param1 from.
// A video not watched, or a param1 of "0", leads to nothing.
void GameEvent::OfferVideo() {
  SDKSystem::OfferVideo({system.Get(), [keep = Ref<GameEvent>(this)](bool watched) {
                           const std::string next = keep->Column("param1").ToStr();
                           if (watched && next != "0") system->DoEvent(Resolved(next), false);
                         }});
}

// Sides are parted by ";" and their roles by spaces. If only one side is named, the player is put
// in before it as the opponent; with two or more, the player fights only if named.
void GameEvent::Fight() {
  BattleInfo::Groups groups;
  auto add = [&](std::vector<Ref<Role>> roles) { groups.push_back(Make<BattleGroup>(std::move(roles), 0)); };
  std::vector<std::string> sides = Split(Column("param0").ToStr(), ";");
  if (sides.size() == 1) add({&RoleOf(GameUtil::PlayerId)});
  for (const std::string& side : sides) {
    std::vector<Ref<Role>> roles;
    for (const std::string& id : Split(Resolved(side), " ")) roles.push_back(&RoleOf(id));
    add(std::move(roles));
  }
  auto info = Make<BattleInfo>(BattleInfo::Params(), std::move(groups));
  info->enemyPower = Column("param2").ToFloat();
  info->inStory = true;
  // Both switches are read and then cleared before the battle starts, so they hold for this fight
  // alone. Variable 24, which sets the type when above 0, is left as it is.
  const bool check = system->GetVar(23) == 1, shown = system->GetVar(22) == 1;
  system->SetVar(23, 0);
  system->SetVar(22, 0);
  if (int64_t type = system->GetVar(24); type > 0) info->type = static_cast<BattleType>(type);
  if (shown) {
    // A shown battle reports its winner through the callback, so the event is kept alive until
    // then; one that isn't shown returns the winner at once.
    Ref<GameEvent> keep(this);
    BattleSystem::active->StartBattle(
        {system.Get(), [keep, check](Args& args) { keep->RunFollowUp(args.empty() ? -1 : args[0].ToInt(), check); }},
        info);
  } else {
    RunFollowUp(BattleSystem::active->StartBattle(nullptr, info), check);
  }
}

void GameEvent::RunFollowUp(int winGroup, bool check) {
  // Set before the next event starts, so that it can ask who won.
  system->SetVar(21, winGroup);
  if (std::string next = Column("param1").ToStr(); next != "0") system->DoEvent(next, check);
}

// Picks roles from both sides of a place in the list. It counts on the rows running from weak to
// strong, as the place is the first row that is at least as strong as the player.
void GameEvent::NearPowerRoles(const std::string& anchorId, int range, int count, int first) {
  Rows rows = RoleSystem::active->AllHumanData();
  std::erase_if(rows, [](auto& row) { return !ConfigRowUtil::IsAdult(row); });  // they are drawn for fights
  const int size = static_cast<int>(rows.size());
  if (size == 0) return;
  int at = -1;
  if (!anchorId.empty() && anchorId != GameUtil::PlayerId) {
    for (int i = 0; i < size && at < 0; ++i)
      if (rows[static_cast<size_t>(i)]->Text("id") == anchorId) at = i;
  }
  // Used when the anchor is empty, the player, or not in the list. The player's power is capped at
  // the strongest row's, so that a player above them all still finds a place.
  if (at < 0) {
    const int64_t power = RoleOf(GameUtil::PlayerId).Power();
    int64_t most = 0;
    for (const auto& row : rows) most = std::max(most, row->Long("power"));
    for (int i = 0; i < size && at < 0; ++i)
      if (rows[static_cast<size_t>(i)]->Long("power") >= std::min(power, most)) at = i;
  }
  // Near an end the place is moved inwards by the range. With 10 rows and a range of 3, place 1
  // becomes 4, which draws from 1 to 3 and from 5 to 7.
  if (at - range < 0)
    at += range;
  else if (at + range > size - 1)
    at -= range;
  auto pick = [&](int from, int variable) {
    from = std::max(from, 0);
    const int there = std::min(range, size - from);
    // With no rows on this side, its variables keep what they held.
    if (there < 1) return;
    std::vector<int> picked = Common::RandomIndices(there, count);
    for (int i = 0; i < count; ++i)
      system->SetVar(variable + i, rows[static_cast<size_t>(from + picked[static_cast<size_t>(i)])]->Text("id"));
  };
  pick(at - range, first);
  pick(at + 1, first + count);
}

// Makes a role after a model, gives it things and stores its id under this event's tid, where
// later events can find it. No model, or no role made, ends it without a line.
void GameEvent::MakeRandomRole() {
  const auto made = C::Fields(Column("param0"), ',');  // of whom, or of whom a variable names; how strong
  const std::string model = made.Has(0) ? PickWord(made.Text(0)) : StringUtil::EvalValue(made.Text(1));
  if (!C::IsSet(model)) return;
  const float factor = made.Has(2) ? Value(StringUtil::EvalValue(made.Text(2))).ToFloat() : 1;
  Ref<Role> role = RoleSystem::active->RandomRole(&RoleOf(model), factor);
  if (!role) return;
  if (std::string things = Column("param1").ToStr(); C::IsSet(things)) {
    Role::Gifts given;
    role->AddThingsByText(things, &given);
    auto row = role->ConfigRow();
    for (const auto& gift : given) {
      // Only gifts of two or more are added to the drop. The cell is read again each time so that
      // they add up: "5001" with gift 3002 becomes "5001;3002-100".
      if (gift->Count() < 2) continue;
      const std::string drop = row->Text("drop");  // it always leaves them behind
      row->Set("drop", (drop.empty() ? "" : drop + ";") + gift->id + "-100");
    }
  }
  system->SetVar(tid, role->tid);
  LogLine(Column("sid").ToStr(), !IsBad(), 3025, {role->ClassName(), role->DisplayName()});
}

// Options are parted by spaces and their fields by "=": the task, its weight, then up to four
// values that replace columns of its row.
void GameEvent::AddTask() {
  std::vector<std::vector<std::string>> options;
  std::vector<int> weights;
  for (const std::string& option : Split(Column("param1").ToStr(), " ")) {
    options.push_back(Split(option, "="));
    weights.push_back(options.back().size() > 1 ? Value(options.back()[1]).ToInt() : 0);
  }
  const bool weighted = std::any_of(weights.begin(), weights.end(), [](int w) { return w > 0; });
  // Weights count as soon as one is above 0, and an option without one then has 0: "101=3 102=1"
  // takes 101 three times in four. With none above 0, all options are equally likely.
  const int picked = weighted ? Common::WeightedIndex(weights) : Common::Rand(static_cast<int>(options.size()));
  const std::vector<std::string>& option = options[static_cast<size_t>(picked)];
  LogLine(Column("sid").ToStr(), !IsBad(), 3025);
  // A leading x takes a task away: "x101" removes 101, unless the table has a task called x101,
  // which is then added.
  if (option[0].starts_with('x') && !C::FindRow("task", option[0])) {  // as a mod may have named its own
    TaskSystem::active->RemoveTask(option[0].substr(1), true);
  } else {
    Ref<JsonObject> changes;
    if (option.size() > 2) {
      changes = Make<JsonObject>();
      const char* keys[] = {"param0", "param1", "target", "bonus_item"};
      // An empty field leaves its column alone: "101=1==5" sets only param1, to 5.
      for (size_t i = 0; i < 4 && i + 2 < option.size(); ++i)
        if (!option[i + 2].empty()) changes->Set(std::string_view(keys[i]), Resolved(option[i + 2]));
    }
    TaskSystem::active->AddTask(Resolved(option[0]), true, changes);
  }
}
