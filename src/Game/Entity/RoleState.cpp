/*
 * Runs a state that a role carries, from the moment it gets an owner until it ends. UpdateRound
 * counts rounds and AddBattleTime counts time in battle; both change properties through
 * ApplyEffects and finish through End, which takes the state from its role. What has to be taken
 * back later is collected as text in record, which Save and Load carry along and Undo plays back.
 * Two event handlers keep certain things from being added, and the last part words the state for
 * display. What a column means depends on StateType and, in battle, on EffectKind.
 */
#include "Game/Entity/RoleState.h"

#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/SkillEffect.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
constexpr int kTitle = 2083;                               // of all its lines
constexpr int kGnaws = 2082, kWorks = 3012, kWorn = 3022;  // what poison does, any other state, and its end

// Unset text gives an empty list, so loops over the result simply do nothing.
std::vector<std::string> Parts(const std::string& text, const char* separator = ";") {
  return C::IsSet(text) ? Split(text, separator) : std::vector<std::string>();
}
// An entry may leave out its last fields: a missing one reads as empty text instead of reaching
// past the end.
std::string PartAt(const std::vector<std::string>& parts, size_t i) { return i < parts.size() ? parts[i] : ""; }
int IntAt(const std::vector<std::string>& parts, size_t i) { return Value(PartAt(parts, i)).ToInt(); }
float FloatAt(const std::vector<std::string>& parts, size_t i) { return Value(PartAt(parts, i)).ToFloat(); }

// Null for an empty id or while no RoleSystem is active, so callers have to test the result.
Found<Role> RoleOf(const std::string& id) {
  return id.empty() || !RoleSystem::active ? nullptr : RoleSystem::active->GetRole(id);
}

// Below 1 there is no number to show, in keeping with UpdateRound, which doesn't end such a state.
std::string DurationText(int n) { return n < 1 ? C::Text(4087) : std::to_string(n); }
}  // namespace

// Its beginning and end.

void RoleState::Init() {
  Thing::Init();
  // The lists sit in a different column for each type; types not named here leave both empty.
  switch (StateType()) {
    case RoleStateType::Fate:
      listedThings = Parts(Column("param1").ToStr());
      listedRoles = Parts(Column("param2").ToStr());
      break;
    case RoleStateType::DontAddThing: listedThings = Parts(Column("param2").ToStr()); break;
    case RoleStateType::Battle:
      if (EffectKind() == BattleEffect::DontAddThing) listedThings = Parts(Column("param6").ToStr());
      break;
    default: break;
  }
}

void RoleState::OnOwnerSet() {
  // UpdateRound may end the state at once and take it from its role, so this reference keeps it
  // alive until the method is through.
  Ref<RoleState> keep(this);
  Thing::OnOwnerSet();
  if (!owner) return;
  const bool refusesInBattle = IsBattle() && EffectKind() == BattleEffect::DontAddThing;
  if (StateType() == RoleStateType::DontAddThing) Common::On("role_add_thing", {this, &RoleState::OnRoleAddThing});
  if (refusesInBattle) Common::On("role_add_thing", {this, &RoleState::OnBattleAddThing});
  // Only a new state has round 0. A loaded one has counted on already, and its start must not be
  // applied twice.
  if (round == 0) UpdateRound();
  // The handler only stops what comes later; what the role already has goes here.
  if (refusesInBattle) PurgeForbiddenThings();
}

void RoleState::OnDispose() {
  Thing::OnDispose();
  // Both are taken off without asking which one OnOwnerSet had put on.
  Common::Off("role_add_thing", {this, &RoleState::OnRoleAddThing});
  Common::Off("role_add_thing", {this, &RoleState::OnBattleAddThing});
  // At the end of a life there is nothing to undo any more.
  if (StateType() == RoleStateType::Prop && !(RoleSystem::active && RoleSystem::active->Stopping())) Undo();
}

void RoleState::End() {
  // The state must outlive its own removal, since its name, round and columns are still read
  // below.
  Ref<RoleState> keep(this);
  Ref<Role> role = owner;
  role->RemoveThingByKey(id, 1);  // not another one of its kind
  // Battle states take their effect back here, Prop states in OnDispose.
  if (IsBattle()) RemoveBattleEffect();
  // Poison that has run its full course takes all the health that is left.
  if (IsPoison()) {
    role->SetHp(0);
    EventLog::Bad(C::Format(2085, {DisplayName(), round}), C::Text(kTitle));
  }
  Common::Emit("role_state_die", {this});
}

std::string RoleState::Save(Ref<JsonObject> json) {
  auto target = Target(json);
  Thing::Save(target);
  target->Set("round", round);
  // The undo text travels under the key param3, and Load has to read the same one.
  target->Set("param3", record);
  return Saved(json, target);
}

void RoleState::Load(const std::string& text, Ref<JsonObject> json) {
  auto source = Source(text, json);
  // Round and record come back before the base class loads, because OnOwnerSet takes round 0 for a
  // new state and would start it again.
  round = source->Int("round");
  record = source->Text("param3");
  Thing::Load("", source);
}

int RoleState::KindCode() {
  // If the base code were 400, a battle state with the flag set and effect kind 3 would get 413.
  // IsForbiddenThing compares such codes with a range, so a change here shifts what is forbidden.
  return Thing::KindCode() + (Param5Flag() ? 10 : 0) + (IsBattle() ? static_cast<int>(EffectKind()) : 0);
}

bool RoleState::IsPoisonId(const std::string& id) {
  auto row = Thing::GetConfigData(id);
  return row && row->Int("param0") == RoleStateType::Poison;
}

Ids RoleState::CureItems() {
  Ids ids;
  auto table = C::Table("thing");
  if (!table) return ids;
  for (auto [id, row] : table->Each()) {
    if (!row["id"].ToStr().starts_with('3') || row["param0"].ToInt() != 1) continue;
    // For the tid 205 an entry "205=-1" counts as a cure, while "205=1" and "1205=-1" don't. The
    // break below keeps a thing from being listed twice.
    for (auto& entry : Split(row["param1"].ToStr(), ";"))
      if (entry.starts_with(tid + "=-")) {
        ids.push_back(row["id"].ToStr());
        break;
      }
  }
  return ids;
}

// Over the years.

void RoleState::UpdateRound() {
  Ref<RoleState> keep(this);
  // Taken before round is raised, since the start effects below belong to the first round alone.
  const bool first = round == 0;
  switch (StateType()) {
    case RoleStateType::Poison: ApplyRoundEffects(kGnaws, kTitle); break;
    case RoleStateType::Relation:
      ApplyRoundEffects(kWorks, kTitle);
      if (first && !param1.empty()) StartRelation();
      break;
    case RoleStateType::Prop:
      ApplyRoundEffects(kWorks, kTitle);
      // These entries are recorded and so undone when the state goes. Those of each round above
      // are not recorded and stay.
      if (first) ApplyEffects(Parts(Column("param6").ToStr(), " "), true, kWorks, kTitle);
      break;
    case RoleStateType::Battle:
      if (first) ApplyBattleEffect();
      break;
    case RoleStateType::Fate:
      if (first) StartFate();
      break;
    default: break;
  }
  ++round;
  // With a duration of 3 the call from OnOwnerSet makes round 1, and the call that makes it 3 ends
  // the state after applying its effects a third time. A duration below 1 sets no end.
  if (Duration() >= 1 && round >= Duration()) End();
}

std::vector<std::string> RoleState::RoundEffects() {
  return {Column("param1").ToStr(), Column("param2").ToStr(), Column("param3").ToStr()};
}

void RoleState::ApplyRoundEffects(int textId, int titleId) { ApplyEffects(RoundEffects(), false, textId, titleId); }

// Applies entries of the form key;amount;flag, parted by spaces in the columns, and tells the
// outcome in one line. The parameter record hides the member of that name, hence this->record.
void RoleState::ApplyEffects(const std::vector<std::string>& effects, bool record, int textId, int titleId) {
  Ref<Role> role = owner;
  if (!role) return;
  // The list starts with what is recorded already, so that the repeated ticks of a battle state
  // add up and are undone together.
  std::vector<std::string> texts, undo = Parts(this->record, " ");
  int64_t firstAmount = 0;
  for (auto& entry : effects) {
    const int64_t amount = ApplyEffect(entry);
    // What changed nothing is neither recorded nor told.
    if (amount == 0) continue;
    const std::string key = PartAt(Split(entry, ";"), 0);
    // The amount that came of it is recorded, not the one asked for, and without the third field.
    // If "str;10;1" brought 20, "str;-20" is noted, so a percentage is taken back as a plain
    // number.
    if (record && IsRecordedProp(key)) undo.push_back(key + ";" + std::to_string(-amount));
    texts.push_back(GetPropName(key) + (amount >= 0 ? "+" : "") + GameUtil::BigNumText(amount, 0, false));
    if (firstAmount == 0) firstAmount = amount;
  }
  if (record) this->record = Join(" ", undo);
  if (texts.empty()) return;

  // What harms others is good news.
  const bool ours = role->IsPlayer || (RelationSystem::active && RelationSystem::active->IsFriendOf(role->tid, ""));
  // Only the first change counts. A stranger who loses 30 gives false == false and so good news;
  // with param5 at 10 the same loss is bad news.
  const bool good = (firstAmount > 0) == (ours || Column("param5").ToInt() > 9);
  const std::string line = C::Format(textId, {DisplayName(), role->DisplayName(), C::List(texts)});
  (good ? EventLog::Good : EventLog::Bad)(line, C::Text(titleId), "", nullptr, "", nullptr);
  // Reached only when something has changed, so listeners never get an empty list.
  Common::Emit("role_state_prop", {this, ToValue(texts)});
}

int64_t RoleState::ApplyEffect(const std::string& entry) {
  const auto parts = Parts(entry);
  if (parts.empty()) return 0;
  const int64_t amount =
      owner->AddProp(PropSource::Thing, Value(id).ToInt(), parts[0], IntAt(parts, 1), IntAt(parts, 2) == 1);
  // Base properties go into the role's power, which has to be worked out anew after a real change.
  if (amount != 0 && Has(BaseKeys, parts[0])) owner->SetPowerDirty(true);
  return amount;
}

// The record is emptied before its entries are applied, so a second call finds nothing to undo.
// Passing false keeps the undoing from being recorded in turn.
void RoleState::Undo() { ApplyEffects(Parts(std::exchange(record, ""), " "), false, kWorn, kTitle); }

// Health, stamina and breath are left out of the record, so what they gained or lost remains after
// the state is gone.
bool RoleState::IsRecordedProp(std::string_view key) { return key != "hp" && key != "sp" && key != "fp"; }

// Bonds and fates.

std::string RoleState::RelationProp() {
  // A bond strengthens whatever is the main property of the role it comes from. The answer is
  // empty when that role isn't found.
  auto source = RoleOf(param1);
  return source ? source->MainProp() : "";
}

int RoleState::RelationBonus(const std::string& roleId, int kind, bool randomise, Role* holder) {
  auto source = RoleOf(roleId);
  // Without a holder the bonus is worked out for the player.
  if (!holder) holder = GameUtil::Player();
  if (!source || !holder) return 0;

  const float most = 0.5f * Role::MainPropFactor();
  const int feelMax = Role::FeelMax();
  const int feel = RelationSystem::active ? RelationSystem::active->GetFeel(roleId, holder->tid) : 0;
  // The share grows with the feeling up to its maximum: if most is 0.5 and feelMax 100, a feeling
  // of 40 gives 0.2.
  float share = feel >= feelMax ? most : most * static_cast<float>(feel) / static_cast<float>(feelMax);
  // Even with no feeling, or a bad one, a thousandth remains, so the share is never zero or
  // negative.
  share = std::min(std::max(share, 0.001f), most);
  float more = kind == RoleFeel::Master ? 0.1f : kind == RoleFeel::Lover ? 0.2f : kind == RoleFeel::Relative ? 0.3f : 0;
  if (randomise) more = Common::RandFloat(more * 0.5f, more * 0.5f);
  // Without randomise, a relative's 0.3 turns a share of 0.2 into 0.2 * 1.3 = 0.26.
  share *= more + 1;
  if (!holder->IsFateRole(roleId)) share /= source->PropRatio();
  // A share of 0.26 of a main property of 505 is 131.3, and 131 is returned.
  return ClampToInt(TruncateLong(share * static_cast<float>(source->MainPropValue())));
}

void RoleState::StartRelation() {
  auto source = RoleOf(param1);
  const std::string key = RelationProp();
  if (!source || key.empty()) return;
  Ref<Role> holder = owner;
  const int bonus = RelationBonus(param1, Value(param2).ToInt(), true, holder.Get());
  // Read before the bonus is added, because the line below tells the difference.
  const int64_t before = holder->Power();
  // This adds to the state's own properties, not to the owner's. The state is worn only while the
  // role of the bond is in the holder's team.
  AddProp(key, bonus);
  const bool on = holder->InTeam(param1);
  SetEquipped(on);
  // Power is read again right below and has to take the bonus in.
  if (on) holder->SetPowerDirty(true);

  // A worn bond is judged by the power it brought, one that isn't worn by the bonus alone.
  if ((on ? holder->Power() - before : bonus) == 0) return;  // nothing to tell
  const std::string gain = on ? GetPropName("power") + " " + GameUtil::BigNumText(holder->Power() - before, 1, true)
                              : GetPropName(key) + " " + GameUtil::BigNumText(bonus, 1, true);
  EventLog::Log(holder->IsPlayer ? EventLog::LogType::Good : EventLog::LogType::Bad,
                C::Format(on ? 4506 : 4017, {DisplayName(), holder->DisplayName(), gain}), C::Text(kTitle));
}

void RoleState::StartFate() {
  for (auto& entry : Parts(Column("param3").ToStr(), " ")) {
    const auto parts = Split(entry, ";");
    // Amounts are kept ten times as large, so 1.5 becomes 15 and anything smaller than a tenth is
    // cut off. Entries without an amount are passed over.
    if (parts.size() > 1) AddProp(parts[0], Truncate(FloatAt(parts, 1) * 10));
  }
  // The owner may meet the conditions already, so they are checked at once.
  UpdateOn();
}

void RoleState::UpdateOn() {
  if (!owner || !owner->IsPlayer) return;
  const bool on = ThingRequirement::Check(owner.Get(), listedThings, listedRoles);
  // Only a switch goes further, so repeated checks don't fill the log.
  if (on == eq) return;
  SetEquipped(on);
  const bool fromTheStart = GameUtil::CurGame() && GameUtil::CurGame()->round < 0;  // nothing to stop for
  EventLog::Log(fromTheStart ? EventLog::LogType::Log
                : on         ? EventLog::LogType::Good
                             : EventLog::LogType::Bad,
                C::Format(4268, {DisplayName(), C::Text(on ? 4269 : 4270), on ? Thing::GetDesc() : ""}), C::Text(4264));
}

void RoleState::SetEquipped(bool value) {
  if (value == eq) return;
  Thing::SetEquipped(value);
  // More or less room for inner energy shows at once.
  if (owner && StateType() == RoleStateType::Relation && RelationProp().find("fpmax") != std::string::npos) {
    // Setting breath to its own value looks idle, but it sends the value through its setter once
    // more after the maximum has changed.
    owner->SetFp(owner->Fp());
    owner->RefreshFpHp();
  }
}

// For an equip kind the base class isn't asked, so putting one on leaves the others of its kind
// worn.
Ref<Thing> RoleState::UnequipSameKind() { return IsEquipKind() ? nullptr : Thing::UnequipSameKind(); }

// What it keeps its role from getting.

void RoleState::OnRoleAddThing(Args& args) {
  auto role = args.empty() ? nullptr : args[0].To<Role>();
  // The event brings role, thing id and count, and it is shared, so what other roles get is passed
  // over here.
  if (!role || !role->IsPlayer || role != owner.Get() || args.size() < 3) return;
  // Reaching the limit removes the state from its role while this handler is still running.
  Ref<RoleState> keep(this);
  const std::string thing = args[1].ToStr();
  const int count = args[2].ToInt();
  // A thing is caught by its id or by its type: param1 is a bit mask, and one shared bit is
  // enough.
  if (!Contains(listedThings, thing) && !(Column("param1").ToInt() & Thing::GetTypeOfId(thing))) return;

  // With a limit of 3 and a count of 5, two get through. With a count of 3 or less, or a limit of
  // 0, nothing does. The answer goes back through the fields of the role.
  const int limit = Column("param3").ToInt();
  if (limit != 0 && limit < count)
    role->addCountOverride = count - limit;
  else
    role->addCancelled = true;
  std::string ending;
  // An addition that reaches the limit uses the state up. Smaller ones are not summed, and a limit
  // of 0 lasts on.
  if (limit >= 1 && count >= limit) {
    role->RemoveThingByKey(id, 1);
    ending = C::Text(3088);
  }
  EventLog::Good(C::Format(3087, {DisplayName(), Thing::GetShowName(thing), count, ending}), C::Text(kTitle));
  Common::Emit("role_state_dontadd", {this, thing, count});
}

// Unlike OnRoleAddThing, this serves any role, refuses the whole amount and doesn't use the state
// up.
void RoleState::OnBattleAddThing(Args& args) {
  auto role = args.empty() ? nullptr : args[0].To<Role>();
  if (!role || role != owner.Get() || args.size() < 3 || !IsForbiddenThing(args[1].ToStr())) return;
  role->addCancelled = true;
  Common::Emit("role_state_dontadd", {this, args[1], args[2]});
}

bool RoleState::IsForbiddenThing(const std::string& id) {
  if (Contains(listedThings, id)) return true;
  // "120;130" forbids the kind codes from 120 to 130, both included, and "120" alone just that
  // one. Roles are sorted out before a thing is created for its code.
  const auto range = Parts(Column("param3").ToStr());
  if (range.empty() || Thing::GetTypeOfId(id) == ThingType::Role) return false;
  BorrowedDice dice(0);  // the thing is made only to be looked at
  const int code = ThingFactory::Create(id)->KindCode(), min = IntAt(range, 0);
  return code >= min && code <= (range.size() > 1 ? IntAt(range, 1) : min);
}

void RoleState::PurgeForbiddenThings() {
  Ref<Role> role = owner;
  for (auto& thing : role->GetThings()) {
    if (!IsForbiddenThing(thing->tid)) continue;
    // Read before the removal, because the event afterwards still has to report it.
    const int count = thing->count;
    role->RemoveThing(thing->tid, count);
    Common::Emit("role_state_dontadd", {this, thing->tid, count});
  }
}

// In a battle.

void RoleState::ApplyBattleEffect() {
  // For Prop and Stun, param6 holds what happens at the start and param3 what each tick does. The
  // other kinds read the two columns in their own ways.
  const std::string effect = Column("param3").ToStr(), start = Column("param6").ToStr();
  switch (EffectKind()) {
    case BattleEffect::Prop:
    case BattleEffect::Stun: ApplyEffects(Parts(start, " "), true, kWorks, kTitle); break;
    case BattleEffect::Silent:
      for (auto& kind : Split(effect, ";")) owner->SetActionForbid(true, Value(kind).ToInt());
      break;
    case BattleEffect::Immune:
      // What is retained here is released in RemoveBattleEffect from the same columns, so the two
      // methods have to change together.
      if (C::IsSet(effect)) owner->RetainKeyForbids(Parts(effect));
      if (C::IsSet(start)) owner->RetainForbids(Parts(start));
      break;
    case BattleEffect::NextMust:
      if (C::IsSet(effect)) {
        // The column is a percentage: "150" makes the ratio 1.5.
        owner->damageRatio = Value(effect).ToFloat() / 100;
        Common::On("must_crit", {this, &RoleState::OnMustCrit});
      }
      if (C::IsSet(start)) {
        // The handler is put on for any set value, but only "1" forces the hit.
        owner->mustHit = start == "1";
        Common::On("must_hit", {this, &RoleState::OnMustHit});
      }
      break;
    default: break;
  }
}

void RoleState::RemoveBattleEffect() {
  const std::string effect = Column("param3").ToStr(), start = Column("param6").ToStr();
  switch (EffectKind()) {
    case BattleEffect::Prop:
    // Takes back the start entries along with all that the ticks have recorded since.
    case BattleEffect::Stun: Undo(); break;
    case BattleEffect::Silent:
      for (auto& kind : Split(effect, ";")) owner->SetActionForbid(false, Value(kind).ToInt());
      break;
    case BattleEffect::Immune:
      if (C::IsSet(effect)) owner->ReleaseActionForbids(Parts(effect));
      if (C::IsSet(start)) owner->ReleaseThingForbids(Parts(start));
      break;
    case BattleEffect::NextMust:
      // The ratio returns to 1, whatever it was before the state began.
      if (C::IsSet(effect)) owner->damageRatio = 1;
      if (C::IsSet(start)) owner->mustHit = false;
      Common::Off("must_crit", {this, &RoleState::OnMustCrit});
      Common::Off("must_hit", {this, &RoleState::OnMustHit});
      break;
    default: break;
  }
}

void RoleState::OnMustCrit(Args& args) {
  // The first such event that concerns the owner uses the state up; those about others leave it
  // alone.
  if (GameUtil::IsAbout(args, owner.Get())) End();
}

// Either event ends the whole state, so one with both columns set goes at whichever comes first.
void RoleState::OnMustHit(Args& args) { OnMustCrit(args); }

// The column param2 holds duration and interval: "8;2" lasts 8 and ticks every 2.
float RoleState::BattleDuration() { return FloatAt(Split(Column("param2").ToStr(), ";"), 0); }
float RoleState::TickInterval() { return FloatAt(Split(Column("param2").ToStr(), ";"), 1); }
// A battle state keeps its elapsed time as text in param1, the field in which a Relation holds a
// role id.
void RoleState::SetElapsed(float time) { param1 = NumberText(time); }

// Moves the state on by the given time and returns true when that has ended it, after which it is
// no longer with its role.
bool RoleState::AddBattleTime(float time) {
  Ref<RoleState> keep(this);
  const float interval = TickInterval(), before = Elapsed(), duration = BattleDuration();
  float now = before + time;
  if (interval >= 0) {
    auto intervals = [&](float t) { return interval == 0 ? 0 : Truncate(t / interval); };
    // A step past the end is cut before intervals are counted. With duration 5 and interval 2, a
    // step of 2 from 4.5 stops at 5 and doesn't earn the tick due at 6.
    if (duration > 0) now = std::min(now, duration);
    // At time 0 the count before is -1, so the first step always ticks. With interval 2, going
    // from 1.5 to 2.5 raises the count from 0 to 1 and ticks; going from 1 to 7 still ticks only
    // once. Interval 0 gives that first tick alone.
    if ((before == 0 ? -1 : intervals(before)) < intervals(now)) Tick();
  }
  SetElapsed(now);
  // Without a duration above 0, time doesn't end the state.
  if (duration <= 0 || now < duration) return false;
  End();
  return true;
}

void RoleState::Tick() {
  // Ticks are recorded like the start entries, so the end of the state takes back their sum.
  if (EffectKind() == BattleEffect::Prop || EffectKind() == BattleEffect::Stun)
    return ApplyEffects(Parts(Column("param3").ToStr(), " "), true, kWorks, kTitle);
  auto type = As<SkillEffectType>(source);
  // The rest needs the skill effect that brought the state, and a battle under way.
  if (EffectKind() != BattleEffect::SkillEffect || !type || !type->skillEffect || !BattleSystem::active) return;
  // The one who acts is the owner of the skill effect's owner, and null when the effect has none.
  Ref<Role> from = type->skillEffect->owner ? type->skillEffect->owner->owner : nullptr, to = owner;
  // These are parsed against the original skill effect, whereas the effects below get this state
  // as their source.
  auto types = SkillEffectType::ParseList(Column("param3").ToStr(), type->skillEffect.Get());
  auto effects = SkillEffect::ParseList(Column("param6").ToStr(), this);
  if (!types.empty()) BattleSystem::active->TakeSkillEffectTypesRole(from.Get(), to.Get(), types);
  if (!effects.empty()) BattleSystem::active->TakeSkillEffectsRole(from.Get(), to.Get(), effects);
}

// How it is shown.

std::string RoleState::Icon() {
  if (StateType() == RoleStateType::Fate) {
    // The first listed thing lends its icon, or the first role if no things are listed. Without a
    // row the base class decides.
    auto row = !listedThings.empty()  ? Thing::GetConfigData(listedThings[0])
               : !listedRoles.empty() ? Role::RoleConfig(listedRoles[0])
                                      : nullptr;
    if (row) return row->Text("icon");
  }
  if (StateType() == RoleStateType::Relation && !param1.empty())
    if (auto row = Role::RoleConfig(param1)) return row->Text("icon");
  return Thing::Icon();
}

std::string RoleState::Desc() {
  switch (StateType()) {
    case RoleStateType::Fate: return FateDesc();
    case RoleStateType::DontAddThing:
      // Only the first listed thing is named, followed by the text that DescribeFate puts after a
      // shortened list.
      return C::Format(4086, {DurationText(Duration()),
                              (listedThings.empty() ? "" : Thing::GetShowName(listedThings[0])) + C::Text(4088),
                              DurationText(Column("param3").ToInt())});
    case RoleStateType::Poison:
    case RoleStateType::Relation:
    case RoleStateType::Prop: return RoundStateDesc();
    default: return Thing::Desc();
  }
}

std::string RoleState::GetDesc() {
  switch (StateType()) {
    case RoleStateType::Fate: return FateShortDesc();
    case RoleStateType::Battle: return BattleDesc() + ".";
    case RoleStateType::Relation:
      // The base description serves as a pattern for the name of the role. Without a role it is
      // shown as it is.
      if (!param1.empty()) return C::Format(Thing::GetDesc(), {Role::GetRoleName(param1)});
      [[fallthrough]];
    default: return Thing::GetDesc();
  }
}

std::string RoleState::FormatPropEntry(const std::string& entry) {
  const auto parts = Split(entry, ";");
  // Any third field adds the percent sign here, while ApplyEffect passes the flag on only when it
  // is 1.
  const int value = IntAt(parts, 1);
  return GetPropName(parts[0]) + (value > 0 ? "+" : "") + FormatPropValue(parts[0], value) +
         (parts.size() > 2 ? "%" : "");
}

namespace {
std::vector<std::string> Shown(const std::string& effects) {
  auto texts = Parts(effects, " ");
  for (auto& text : texts) text = RoleState::FormatPropEntry(text);
  return texts;
}
}  // namespace

std::string RoleState::RoundStateDesc() {
  std::vector<std::string> lines{C::Format(4108, {DurationText(Duration())})};
  if (auto effects = EffectsDesc(); !effects.empty()) lines.push_back(effects);
  return C::List(lines);
}

std::string RoleState::EffectsDesc() {
  std::vector<std::string> lines, yearly;
  if (auto start = Shown(Column("param6").ToStr()); !start.empty()) lines.push_back(C::Format(3985, {C::List(start)}));
  for (auto& effect : RoundEffects()) {
    // The first unset column ends the list, so entries are shown only if param1 to param3 are
    // filled without a gap.
    if (!C::IsSet(effect)) break;
    for (auto& text : Shown(effect)) yearly.push_back(text);
  }
  if (!yearly.empty()) lines.push_back(C::Format(4107, {C::List(yearly)}));
  return C::List(lines);
}

std::string RoleState::PropEffectDesc() {
  std::vector<std::string> lines;
  if (auto start = Shown(Column("param6").ToStr()); !start.empty()) lines.push_back(C::Format(3985, {C::List(start)}));
  if (auto ticks = Shown(Column("param3").ToStr()); !ticks.empty())
    lines.push_back(C::Format(3984, {TickInterval(), C::List(ticks)}));
  return C::List(lines);
}

std::string RoleState::BattleDesc() {
  const float duration = BattleDuration();
  const std::string effect = Column("param3").ToStr();
  std::vector<std::string> lines{C::Format(3989, {duration > 0 ? FixedText(duration, 2) : C::Text(4087)})};
  switch (EffectKind()) {
    case BattleEffect::Prop: lines.push_back(PropEffectDesc()); break;
    case BattleEffect::Stun:
      lines.push_back(C::Text(3986));
      if (auto props = PropEffectDesc(); !props.empty()) lines.push_back(props);
      break;
    case BattleEffect::SkillEffect: {
      if (!C::IsSet(effect)) break;
      auto type = As<SkillEffectType>(source);
      std::vector<std::string> texts;
      // The source may be something other than a SkillEffectType, and then the list is parsed
      // without a skill effect.
      for (auto& one : SkillEffectType::ParseList(effect, type ? type->skillEffect.Get() : nullptr))
        texts.push_back(one->GetDesc());
      lines.push_back(C::Format(3984, {TickInterval(), C::List(texts)}));
      break;
    }
    case BattleEffect::NextMust:
      lines.push_back(C::IsSet(effect)
                          ? C::Format(4525, {StringUtil::PercentText(Value(effect).ToFloat() / 100, 0, false)})
                          : C::Text(4526));
      break;
    default: lines.push_back(Thing::GetDesc());
  }
  return C::List(lines);
}

// No list is longer than SIZE_MAX, so this one is never shortened.
std::string RoleState::FateDesc() { return DescribeFate(SIZE_MAX); }
std::string RoleState::FateShortDesc() { return DescribeFate(2); }

std::string RoleState::DescribeFate(size_t most) {
  std::vector<std::string> things, roles, bonuses;
  for (auto& id : listedThings) things.push_back(Thing::GetShowName(id));
  for (auto& id : listedRoles) roles.push_back(Role::GetRoleName(id));
  // The keys carry two characters at their end that don't belong to the property's name, so
  // "abcXY" is looked up as "abc".
  for (auto [key, value] : props.Each()) bonuses.push_back(GetPropName(key.View().substr(0, key.View().size() - 2)));
  auto list = [&](std::vector<std::string>& names) {
    // Noted before the list is shortened, as its size no longer tells afterwards. With most at 2,
    // five names become the first two and the closing text.
    const bool cut = names.size() > most;
    if (cut) names.resize(most);
    return C::List(names) + (cut ? C::Text(4088) : "");
  };
  std::string text;
  if (!things.empty()) text += C::Format(4265, {list(things)});
  if (!roles.empty()) text += C::Format(4266, {list(roles)});
  // The bonuses are told in any case, things and roles only where some are listed.
  return text + C::Format(4267, {list(bonuses), ""});
}
