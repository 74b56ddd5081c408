// What remains of a finished life: its record, a short story, and what the line gains by it.
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"

namespace {
using namespace BestStats;

constexpr int kTalkedOf = 70;  // fights; whoever had fewer is mentioned the least
constexpr int kTooFewFights = 28009;

// Ties a kind of relation to its text, its member in the record and its best value. StoryRelations
// writes the member and RelationSentence reads it back, also from records kept earlier, so
// renaming one loses those counts.
struct Bond {
  int kind, text;
  const char* member;
  Stat best;
};
constexpr Bond kBonds[] = {{RoleFeel::Hatred, 3577, "hatred", Hatred},
                           {RoleFeel::Master, 3578, "master", Master},
                           {RoleFeel::Lover, 3579, "lover", Lover},
                           {RoleFeel::Relative, 3580, "relative", Relative}};

std::string FullStop() { return Common::CurrentLanguage() == Language::English ? "." : "。"; }

// Drops the figure behind a name: "Iron Fist 320" gives "Iron Fist". It searches from the end
// because names may have blanks themselves; a text without any blank stays whole.
std::string First(const std::string& text) { return text.substr(0, text.rfind(' ')); }

// A best value only ever goes up here, so it does no harm to offer a lower one or zero. A game
// with mods changes none of them.
void RaiseBest(Stat stat, int64_t value) {
  auto data = GameUtil::CurGame()->WithMods() ? nullptr : App::Data();
  if (data && Value(data->GetUserStat(stat)).ToLong() < value) data->SetUserStat(stat, std::to_string(value));
}

std::string PlaceSentence(const std::string& name, int64_t people, int64_t power, int kills) {
  return C::Format(3851, {name, GameUtil::BigNumText(people), GameUtil::BigNumText(power),
                          kills >= 1 ? C::Format(3852, {kills}) : ""});
}

// The sentence on skills and strength, from the figures of a record.
std::string SkillSentence(const JsonObject& r) {
  // Takes everything from the record and nothing from the living role, so that a finished life and
  // a stored record are told in the same words. A member that is absent drops its part of the
  // sentence.
  std::string skills;
  const std::pair<const char*, int> kinds[] = {{"skillAtk", 3569}, {"skillFp", 3570}, {"skillFly", 3571}};
  for (auto [member, text] : kinds)
    if (r.Has(std::string_view(member))) skills += C::Format(text, {First(r.Text(std::string_view(member)))});
  std::string made;
  if (const std::string text = r.Text("skillMake"); !text.empty()) {
    // The other half of First: "Iron Fist 320" gives 320, which is then written as a big number.
    const std::string strength = text.substr(text.rfind(' ') + 1);
    made = C::Format(4404, {First(text), GameUtil::BigNumText(Value(strength).ToLong())});
  }
  return C::Format(r.Int("skillCount") > 0 ? 3568 : 20571,
                   {r.Int("skillCount"), skills, r.Has("equip") ? C::Format(3031, {First(r.Text("equip"))}) : "",
                    Role::TitleName(r.Int("title"), r.Int("power"), 1000000), GameUtil::BigNumText(r.Long("power")),
                    GameUtil::BigNumText(r.Long("fp")), made});
}

std::string FightSentence(const JsonObject& r) {
  const std::string floor = r.Text("map_practise");
  // Only a life without wins, losses, poisonings and a practice floor gets the sentence for no
  // fights at all.
  if (floor.empty() && r.Int("win") == 0 && r.Int("lose") == 0 && r.Int("poison") == 0) return C::Text(3572);
  const int poisoned = r.Int("poison");
  return C::Format(3573, {r.Int("win"), r.Int("lose"), poisoned > 0 ? C::Format(21110, {poisoned}) : "",
                          floor.empty() ? "" : C::Format(3574, {floor})});
}

// The player's people of a kind.
size_t HowMany(int kind) { return RelationSystem::Related(GameUtil::PlayerId, kind).size(); }

// Has to name the same kinds that StoryRelations collects under "dear", or somebody would be told
// twice or not at all.
bool IsDear(int kind) { return kind == RoleFeel::Lover || kind == RoleFeel::Relative; }

std::string RelationSentence(const JsonObject& r) {
  // Those who were closest by their names, the others by their number.
  std::vector<std::string> entries = r.Has("dear") ? Split(r.Text("dear"), ";") : std::vector<std::string>();
  // Once names are listed, the counts of lovers, relatives and children are left out, since they
  // would repeat the same people as numbers.
  const bool named = !entries.empty();
  for (const Bond& bond : kBonds)
    if (int count = r.Int(std::string_view(bond.member)); count > 0 && !(named && IsDear(bond.kind)))
      entries.push_back(C::Format(bond.text, {count, RelationText::GetText(bond.kind)}));
  if (int friends = r.Int("friend"); friends > 0)
    entries.push_back(C::Format(3577, {friends, RelationText::GetText(RoleFeel::Friend)}));
  if (int team = r.Int("team"); team > 0) entries.push_back(C::Format(3578, {team, C::Text(3584)}));
  std::string heir;
  if (const std::string baby = r.Text("baby"); !baby.empty()) {
    // The text is a count, with the heir's name behind a blank if there is one: "2" or "2 Name".
    // The heir gets a line of its own after the list; without an heir, and only if nobody is
    // named, the list says so.
    size_t blank = baby.find(' ');
    if (!named) entries.push_back(C::Format(3580, {Value(baby.substr(0, blank)).ToInt(), C::Text(3542)}));
    if (blank != baby.npos)
      heir = "\n" + C::Format(3583, {baby.substr(blank + 1)}) + FullStop();
    else if (!named)
      entries.push_back(C::Text(3582));
  }
  return (entries.empty() ? C::Text(3575) : C::Format(3576, {C::List(entries)})) + FullStop() + heir;
}
}  // namespace

// Each Story method does two things: it puts its figures into the record and returns the sentence
// made from them. The record must therefore be new before the first of them runs, and the text is
// complete only at the end.
void LogSystem::MakeRecord(const std::string& reason) {
  record = Make<JsonObject>();
  std::string story = StoryHead(reason);
  g->SetCurScore(player()->Power());
  // Has to come before StoryFights, which reads the tooFewFights that is decided in here.
  soulAward = CalcSoulAward();
  story += StorySkills() + StoryFights();
  if (std::string place = StoryPlace(); !place.empty()) story += "\n" + place;
  story += "\n" + StoryRelations();
  if (soulAward >= 1) GetSoul();
  RaiseBestStats();
  shortStory = story;
}

std::string LogSystem::StoryHead(const std::string& reason) {
  auto inherit = InheritSystem::active.Get();
  const int week = inherit ? inherit->Week() : 0;
  std::string name = player()->DisplayName();
  // The first life has week 0 and goes without a number; week 2 is told as 3.
  if (week > 0) name += C::Format(3581, {week + 1});
  record->Set("dieReason", reason);
  if (player()->killer) record->Set("killer", player()->killer->DisplayName());
  record->Set("week", week);
  record->Set("age", player()->Age());
  std::string where;
  if (auto place = player()->ClassPlace()) {
    auto member = place->GetMember(GameUtil::PlayerId);
    where = member ? C::Format(2090, {place->DisplayName(), member->PosText()}) : place->DisplayName();
    // Kept without the sentence around it, because MakeShortStoryFromRec puts it into text 3850
    // itself.
    record->Set("placeMem", where);
    where = C::Format(3850, {where});
  }
  return C::Format(3567, {name, player()->Age(), DeathReasonText(reason, record->Text("killer")), where});
}

// A fight without a known killer gets a general word in place of the name. Any reason not listed
// here gives an empty text.
std::string LogSystem::DeathReasonText(const std::string& reason, const std::string& killer) {
  if (reason == "age") return C::Text(3027);
  if (reason == "hp" || reason == "health") return C::Text(3028);
  if (reason != "fight") return "";
  return C::Format(3029, {killer.empty() ? C::Text(2066) : killer});
}

std::string LogSystem::StorySkills() {
  Ref<Role> hero = player();
  int count = 0;
  Ref<Thing> made;
  int64_t strongest = 0;
  for (auto& thing : hero->GetThings(ThingType::Skill)) {
    // Counts a skill that is in use or has any power; the comparison adds 1 or 0.
    count += thing->eq || thing->CalcPower() > 0;
    if (!thing->IsGeneratedId()) continue;
    const int64_t strength = std::max<int64_t>(thing->BasePower(), thing->Column("power").ToInt());
    // The strongest skill with a generated id wins, and of equals the first. Asking for made as
    // well lets a first one with strength 0 through.
    if (made && strength <= strongest) continue;
    made = thing;
    strongest = strength;
  }
  record->Set("skillCount", count);
  // Looks only at the first thing in use. If that one has no base power, nothing is recorded and
  // no further thing is tried. Name and power are joined by a blank, as First expects.
  auto worn = [&](const char* member, const Role::Things& things) {
    for (auto& thing : things) {
      if (!thing->eq) continue;
      if (thing->BasePower() > 0)
        record->Set(std::string_view(member), thing->DisplayName() + " " + std::to_string(thing->BasePower()));
      return;
    }
  };
  worn("skillAtk", hero->GetThingsBySubType(1000));
  worn("skillFp", hero->GetThingsBySubType(1100));
  worn("skillFly", hero->GetThingsBySubType(1200));
  worn("equip", hero->GetThings(ThingType::Equipment));
  if (made) {
    record->Set("skillMake", made->DisplayName() + " " + std::to_string(strongest));
    RaiseBest(SkillPower, strongest);
  }
  // These have to be in the record before SkillSentence is called below, which reads power, title
  // and fp from it.
  record->Set("power", hero->Power());
  record->Set("title", hero->TitlePowerId());
  record->Set("fp", hero->FpMax());
  auto props = Make<JsonObject>();
  for (const auto& key : BaseBattleObject::BaseKeys) props->Set(key, hero->GetInt(key));
  record->Set("prop", props);
  return SkillSentence(*record);
}

std::string LogSystem::StoryFights() {
  for (const char* stat : {"win", "lose", "poison"}) record->Set(std::string_view(stat), g->GetStat(stat));
  // Kept as finished text, not as a number, so FightSentence can put it in as it is.
  if (MapSystem::active && MapSystem::active->MapPractise() >= 1)
    record->Set("map_practise", C::Format(4403, {MapSystem::active->MapPractise()}));
  if (auto data = App::Data()) {
    record->Set("im", data->InitMoney());
    record->Set("cm", data->CanInitMoney());
    record->Set("ia", data->InitAge());
  }
  // The remark on too few fights is added to the text only. The record doesn't hold it, so a story
  // told from the record later goes without it.
  return FightSentence(*record) + (tooFewFights ? C::Format(kTooFewFights, {kTalkedOf}) : "");
}

std::string LogSystem::StoryPlace() {
  auto place = player()->ClassPlace();
  auto member = place ? place->GetMember(GameUtil::PlayerId) : nullptr;
  // Only a leader's place gets a sentence. An empty text tells MakeRecord to leave out the line
  // break too.
  if (!member || !member->IsLeader()) return "";
  const int64_t people = place->Inhabitants();
  const int kills = g->GetStat("killClass");
  record->Set(
      "place",
      Make<JsonObject>(
          {{"name", place->DisplayName()}, {"people", people}, {"power", place->TotalPower()}, {"kill", kills}}));
  return PlaceSentence(place->DisplayName(), people, place->TotalPower(), kills);
}

std::string LogSystem::StoryRelations() {
  // A count of zero is not written, which keeps the record short; RelationSentence takes only
  // counts above zero.
  for (const Bond& bond : kBonds)
    if (size_t count = HowMany(bond.kind); count > 0) record->Set(std::string_view(bond.member), count);
  Ids dear;
  for (int kind : {RoleFeel::Lover, RoleFeel::Relative})
    for (auto& id : RelationSystem::Related(GameUtil::PlayerId, kind)) dear.push_back(Role::GetRoleName(id));
  // Up to six are kept by name. With seven the member stays absent, and RelationSentence falls
  // back to the counts written above.
  if (!dear.empty() && dear.size() <= 6) record->Set("dear", Join(";", dear));
  if (size_t friends = RelationText::Nearest(GameUtil::PlayerId, RoleFeel::Friend).size(); friends > 0)
    record->Set("friend", friends);
  if (size_t team = player()->Team().size(); team > 0) record->Set("team", team);
  if (size_t children = HowMany(RoleFeel::RelativeParent); children > 0) {
    auto heir = InheritSystem::active ? InheritSystem::active->baby : nullptr;
    record->Set("baby", std::to_string(children) + (heir ? " " + heir->DisplayName() : ""));
  }
  return RelationSentence(*record);
}

// --- The last page

namespace {
// Whoever is closest comes, from wherever; friends if they are here this year anyway.
std::vector<std::string> WhoSatThere() {
  // The order of the kinds below decides who gets a chair: lovers before relatives before friends.
  // Whoever is both is listed once.
  constexpr size_t kChairs = 5;
  Ids ids;
  for (int kind : {RoleFeel::Lover, RoleFeel::Relative, RoleFeel::Friend})
    for (auto& id : RelationSystem::Related(GameUtil::PlayerId, kind)) {
      auto place = GameUtil::CurGame()->place;
      const bool here =
          place && std::ranges::any_of(place->GetRoles(), [&](auto& one) { return one && one->tid == id; });
      // Friends count only if they are among the roles at the current place; the other kinds come
      // regardless.
      if ((here || kind != RoleFeel::Friend) && !Contains(ids, id)) ids.push_back(id);
    }
  ids.resize(std::min(ids.size(), kChairs));
  std::vector<std::string> names;
  for (auto& id : ids) names.push_back(Role::GetRoleName(id));
  return names;
}

// Whoever was to carry on, and can't.
std::string TooSmall() {
  constexpr int kTooSmall = 28452;
  const Ids marked = RelationSystem::Related(GameUtil::PlayerId, RoleFeel::RelativeChildInherit);
  // Nothing is told if no child was marked to inherit, or if there is an heir after all. Past this
  // line there is at least one marked, so the first can be named.
  const bool goes = marked.empty() || (InheritSystem::active && InheritSystem::active->baby);
  return goes ? "" : "\n" + C::Format(kTooSmall, {Role::GetRoleName(marked[0])});
}
}  // namespace

// One small thing that got finished, another one than in the life before, and who was there.
void LogSystem::TellLastYear() {
  // Needs an active InheritSystem. What finished last time is taken out before the draw and the
  // new one is stored in the family, so two lives in a row never get the same.
  std::vector<int> finished{21070, 21071, 21072, 21073, 21074, 21075, 21076};
  Family& family = InheritSystem::active->family;
  std::erase(finished, family.finished);
  family.finished = Common::OneOf(finished);
  const std::vector<std::string> names = WhoSatThere();
  const std::string company = names.empty() ? C::Text(21078) : C::Format(21077, {C::List(names)});
  auto place = g->place;
  EventLog::Close(C::Format(21069, {place ? place->DisplayName() : ""}),
                  C::Text(family.finished) + "\n" + company + TooSmall());
}

// Follows the order of MakeRecord, but from stored figures alone. The name comes from the caller
// and carries no number of the life.
std::string LogSystem::MakeShortStoryFromRec(const Ref<JsonObject>& r, const std::string& name) {
  const std::string member = r->Text("placeMem");
  std::string story = C::Format(3567, {name, r->Int("age"), DeathReasonText(r->Text("dieReason"), r->Text("killer")),
                                       member.empty() ? "" : C::Format(3850, {member})});
  story += SkillSentence(*r) + FightSentence(*r);
  if (auto place = r->Object("place"))
    story += "\n" + PlaceSentence(place->Text("name"), place->Long("people"), place->Long("power"), place->Int("kill"));
  return story + "\n" + RelationSentence(*r);
}

// MakeRecord has to run first, since this only adds the name and stores the whole record as text
// in place of the one before.
void LogSystem::NewRecord() {
  record->Set("name", player()->DisplayName());
  if (auto data = App::Data()) data->SetUserStat(RecordShort, Json::Write(record));
}

// --- What the line gains

int LogSystem::CalcSoulAward() {
  Ref<Role> hero = player();
  int base = hero->Star();
  bool old = false;
  if (hero->Age() < hero->Life()) {
    // Whoever dies early gets a share: 8 stars at age 30 of 60 give 4. Dying early but past 29
    // also lifts the least award by one.
    base = Divide(base * hero->Age(), hero->Life());
    old = hero->Age() > 29;
  }
  int award = 0, least = 0;
  // Below 600 there is neither award nor least. The chance of a quarter more starts at 1800 and is
  // certain from 3600; at 2700 it is one half. The least is 1 from 600, 2 from 1800 and 3 from
  // 3600, before the extra one for age.
  if (time >= 600) {
    award = base;
    if (Common::Chance(std::clamp(time / 1800 - 1, 0.f, 1.f), 1)) award += std::max(1, award / 4);
    least = std::clamp(Truncate(time / 1800 + 1), 1, 3) + old;
  }
  const int win = g->GetStat("win");
  const bool few = win + g->GetStat("lose") < kTalkedOf;
  // Noted before the award is dropped, and only if the few fights really cost something, so that
  // the story doesn't complain without reason.
  tooFewFights = few && award > least;
  if (few)
    award = 0;
  else if (Common::Chance(std::clamp(static_cast<float>(win) / 500 - 1, 0.f, 1.f), 1))
    award += std::max(1, award / 4);
  // With fewer than 70 fights the award is 0 by now, so the least is what remains. Otherwise more
  // than 500 wins bring a growing chance of another quarter, certain from 1000.
  return std::max(award, least);
}

// Whoever is no account yet is told what there is to log in for.
void LogSystem::GetSoul() {
  // With no server or with an account there is nothing to tell, and the award is made at once.
  // Otherwise it waits until the dialog calls AwardSoul.
  if (!App::Net()->HasServer() || !App::Data()->rid().empty()) return AwardSoul();
  UIDialog::ShowDialog1(C::Format(4390, {soulAward}), "", "", {this, &LogSystem::AwardSoul}, WindowLevel::Front3);
}

// No server has to agree: the line has it at once.
void LogSystem::AwardSoul() {
  if (App::Net()->HasServer()) return App::Data()->AskForSouls(soulAward);
  if (auto inherit = InheritSystem::active.Get())
    inherit->SetSoulValue(GameUtil::AddClamp(inherit->SoulValue(), soulAward));
}

void LogSystem::RaiseBestStats() {
  RaiseBest(Age, player()->Age());
  // Counted anew and not read from the record, which leaves out zeros.
  for (const Bond& bond : kBonds) RaiseBest(bond.best, static_cast<int64_t>(HowMany(bond.kind)));
  RaiseBest(Baby, static_cast<int64_t>(HowMany(RoleFeel::RelativeParent)));
  if (MapSystem::active) RaiseBest(MapPractise, MapSystem::active->MapPractise());
  if (InheritSystem::active) RaiseBest(Week, InheritSystem::active->Week());
  if (player()->IsClassLeader()) RaiseBest(ClassPower, player()->ClassPlace()->TotalPower());
}
