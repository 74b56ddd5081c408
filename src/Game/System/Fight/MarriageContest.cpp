// The contest for a hand: somebody means to marry, and those who would like that fight about it for some years.
#include <array>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kTitle = 3091;
constexpr std::string_view kWedding = "5013";  // of table "event"

// There are a few contests in a life, and each is told in its own words; those who take another road through life than
// the one before them hear them at other ages.
using Told = std::array<int, 3>;
constexpr Told kAnnounced{3099, 23028, 23029}, kFirst{3102, 23031, 23032}, kNext{3100, 23033, 23034},
    kHeld{3103, 23037, 23038}, kTaken{3104, 23035, 23036}, kMarried{24539, 23039, 23047};
// The road moves the starting point and the contests go round from there. On road 0, contests 0, 1
// and 2 take the texts in order and contest 3 begins again; on road 1, contest 0 takes the second
// text.
int OfContest(const Told& texts, int contest) {
  const int64_t road = GameEventSystem::active ? GameEventSystem::active->GetVar("road") : 0;
  return texts[static_cast<size_t>(contest + road) % texts.size()];
}

// The player is "you" in it.
constexpr int kYouFirst = 24573, kYouNext = 24574, kYouHeld = 24575, kYouWereTaken = 24576, kHeldAgainstYou = 24577,
              kYouTook = 24578;

// Whoever has a sweetheart fights for nobody else.
std::string WhyNoWedding(const std::string& target) {
  RelationSystem& relations = *RelationSystem::active;
  const bool together = relations.GetSpecialRelation(GameUtil::PlayerId, target) & RoleFeel::Lover;
  auto whom = RoleSystem::active->GetRole(target);
  return together || !whom ? RelationSystem::LoveRefusal(GameUtil::PlayerId, target)
                           : relations.CourtingRefusal(whom.Get());
}

void Tell(bool good, const std::string& line) {
  EventLog::Tell(good ? EventLog::LogType::Good : EventLog::LogType::Bad, line, C::Text(kTitle));
}
}  // namespace

// Collected on first use and kept. curMarry is an index into it, so the order of the rows is the
// order of the contests.
const Rows& FightSystem::MarryData() {
  if (marryData.empty())
    for (auto& row : C::Rows("fight"))
      if (row->Int("type") == FightKind::Marry) marryData.push_back(row);
  return marryData;
}

bool FightSystem::MarryFighted(const std::string& id) { return Contains(marryFighted, id); }

// The first reason found is the one given. The seat of challenger holds one name, so the player
// has to wait while somebody else is in it.
std::string FightSystem::MarryRefusal() {
  if (!Marrying()) return C::Text(24520);
  if (!player()->MayFight()) return C::Text(24000);
  if (const std::string no = WhyNoWedding(marryRole); !no.empty()) return no;
  if (MarryFighted(GameUtil::PlayerId)) return C::Text(24521);
  return HasMarryChall() ? C::Text(24522) : "";
}

// --- Its year

void FightSystem::UpdateMarry() {
  // A year either has the waiting fight or brings in somebody new. With 3 years to go and no
  // player, the first year finds a holder, the second a challenger, and the third has their fight
  // and settles the contest. A last year still looks for somebody if nobody holds the seat.
  if (Marrying()) {
    const bool last = marryRemainRound <= 1;
    if (HasMarryChall())
      MarryChallenge();
    else if (!last || marryWinRole.empty())  // nobody warms up for a fight that won't be had
      MarryAppoint(false);
    if (GameUtil::CurGame()->Over() || --marryRemainRound > 0) return;
    // These are copied because EndContest empties them. It runs before the settling, so that
    // nothing the wedding sets off finds the old contest still under way.
    const std::string target = marryRole, winner = marryWinRole;
    const Ids suitors = marryFighted;
    EndContest();
    ++curMarry;
    SettleContest(target, winner, suitors);
  }
  // Reached when no contest was under way or when one has just ended, so the next can be announced
  // in the same year.
  CheckMarry();
}

// A contest opens in exactly the year its row names. If no unmarried adult is left among the
// candidates it counts as over, so that the following row gets its turn.
void FightSystem::CheckMarry() {
  if (curMarry >= std::ssize(MarryData())) return;
  Ref<JsonObject> row = MarryData()[static_cast<size_t>(curMarry)];
  if (GameUtil::CurGame()->round != row->Int("round_appoint")) return;
  const std::string ofMen = row->Text("role"), ofWomen = row->Text("role1");
  Ids candidates = Split(player()->Sex() == RoleSex::Male ? ofMen : ofWomen, ";");
  std::erase_if(candidates, [](auto& id) { return !Role::IsAdultId(id) || !RelationSystem::SpouseOf(id).empty(); });
  marryRole = Common::OneOf(candidates);
  if (marryRole.empty()) {
    ++curMarry;
    return;
  }
  marryRemainRound = row->Int("round_fight");
  Tell(true, C::Format(OfContest(kAnnounced, curMarry), {Role::GetRoleName(marryRole), marryRemainRound}));
}

// Somebody not much weaker than the one whose hand it is.
std::string FightSystem::DrawSuitor() {
  auto target = Role::RoleConfig(marryRole);
  if (!target) return "";
  // For a target of power 1000, suitors from 800 to 2000 are drawn. Whoever has fought in this
  // contest before isn't drawn again. 64 bits keep the products from overflowing.
  const int64_t power = target->Long("power");
  Rows suitors = RoleSystem::active->FindRoles([&](const Ref<JsonObject>& row) {
    const std::string id = row->Text("id");
    const int64_t own = row->Long("power");
    return ConfigRowUtil::CanMarry(row) && own >= power * 80 / 100 && own <= power * 2 &&
           row->Int("sex") == 1 - target->Int("sex") && !MarryFighted(id) && RelationSystem::MayLove(id, marryRole);
  });
  return suitors.empty() ? ""
                         : suitors[static_cast<size_t>(Common::Rand(static_cast<int>(suitors.size())))]->Text("id");
}

// The first to come takes the holder's seat without a fight, and the next waits as challenger. A
// waiting challenger would be overwritten, so UpdateMarry and MarryRefusal both see to it that
// there is none. If no suitor is found, nothing changes.
void FightSystem::MarryAppoint(bool byPlayer) {
  if (const std::string no = byPlayer ? MarryRefusal() : ""; !no.empty()) return UITip::ShowTip(no);
  const std::string suitor = byPlayer ? GameUtil::PlayerId : DrawSuitor();
  if (suitor.empty()) return;
  marryFighted.push_back(suitor);
  // Read before the seat is filled, because the text below depends on it too.
  const bool first = marryWinRole.empty();
  (first ? marryWinRole : marryChallRole) = suitor;
  const int told = byPlayer ? (first ? kYouFirst : kYouNext) : OfContest(first ? kFirst : kNext, curMarry);
  Tell(byPlayer, C::Format(told, {Role::GetRoleName(suitor), Role::GetRoleName(marryRole)}));
}

void FightSystem::MarryChallenge() {
  // The challenger's seat is emptied before the fight, so it is free for the next one however this
  // ends.
  const std::string challenger = std::exchange(marryChallRole, "");
  Ref<Role> holder = RoleSystem::active->GetRole(marryWinRole);
  constexpr int kChallenger = 1;
  int held = OfContest(kHeld, curMarry), taken = OfContest(kTaken, curMarry);
  // The player can be on one side at most, since nobody enters twice.
  if (marryWinRole == GameUtil::PlayerId) held = kYouHeld, taken = kYouWereTaken;
  if (challenger == GameUtil::PlayerId) held = kHeldAgainstYou, taken = kYouTook;
  // A holder who can't be found loses the seat without a fight. Anything but a win of the
  // challenger, an undecided fight included, leaves the holder where he is.
  if (!holder || holder->Fight(challenger, nullptr, BattleType::Default, held, taken, kTitle) == kChallenger)
    marryWinRole = challenger;
}

// --- Its end

void FightSystem::EndContest() {
  marryRemainRound = 0;
  marryRole = marryWinRole = marryChallRole = "";
  marryFighted.clear();
}

// The contest's own fields are empty by now, so everything comes in as arguments. The cases go in
// order: nobody came, the player and the target are a couple already, the player kept out and the
// winner marries, or the player took part and has to have won. If a rival beat the player, no
// marriage is made here.
void FightSystem::SettleContest(const std::string& target, const std::string& winner, const Ids& suitors) {
  const std::string& me = GameUtil::PlayerId;
  RelationSystem& relations = *RelationSystem::active;
  const std::string name = Role::GetRoleName(target);
  constexpr int kNobodyCame = 24554, kHeldByLove = 3107, kHomeToYou = 22007, kThanked = 3106, kHeldForNothing = 24595;
  if (winner.empty()) return EventLog::News(C::Format(kNobodyCame, {name}));
  // A function and not a value, because it is asked again after the wedding event, which may have
  // changed the answer.
  auto together = [&] { return relations.GetSpecialRelation(me, target) & RoleFeel::Lover; };
  if (together()) return Tell(true, C::Format(winner == me ? kHeldByLove : kHomeToYou, {name}));
  auto won = [&] {
    if (winner != me || !WhyNoWedding(target).empty()) return false;
    const float liking = Role::FeelRate(static_cast<float>(relations.GetFeel(target, me)));
    // A liking of 0 gives a chance of 0.8, and 0.2 or more makes it certain. The second 0.4 is
    // added outside the clamp, so even strong dislike leaves 0.4.
    return Common::Chance(std::clamp(liking + 0.4f, 0.0f, 1.0f) + 0.4f, 1);
  };
  if (!Contains(suitors, me)) {
    relations.Marry(target, winner);
    const int text = OfContest(kMarried, curMarry - 1);  // the next one is counted already
    return EventLog::News(C::Format(text, {name, Role::GetRoleName(winner)}));
  }
  if (!won()) return Tell(false, C::Format(winner == me ? kHeldForNothing : kThanked, {name}));
  Ref<JsonObject> wedding = C::Table("event", kWedding);
  if (!wedding) return;
  // The target is written into a copy, so the row of the table stays as it was for later weddings.
  wedding = wedding->Copy();
  wedding->Set("param1", target);
  GameEventSystem::active->DoEvent(wedding, false);
  // The event alone doesn't prove a wedding, so the guests are told of just when the two have
  // become a couple.
  if (together()) ShowWedding(target, suitors);
}

// Who came, who cried first, and what the last rival did about it.
void FightSystem::ShowWedding(const std::string& partner, const Ids& suitors) {
  // Guests are adult friends from the player's place, without the partner, and there are none if
  // he has no place. The list is cut to five before one is picked to cry, so that one is among
  // those named.
  Ids guests;
  if (auto place = GameUtil::CurGame()->place)
    for (auto& role : place->GetRoles())
      if (role->tid != partner && role->IsAdult() && RelationSystem::active->IsFriend(GameUtil::PlayerId, role->tid))
        guests.push_back(role->DisplayName());
  constexpr size_t kNamed = 5;
  if (guests.size() > kNamed) guests.resize(kNamed);
  std::string who = guests.empty() ? C::Text(24524) : C::Format(24525, {C::List(guests), Common::OneOf(guests)});
  // Suitors stand in the order in which they entered, so searching from the back finds the latest
  // who isn't the player.
  auto rival = std::find_if(suitors.rbegin(), suitors.rend(), [](auto& id) { return id != GameUtil::PlayerId; });
  if (rival != suitors.rend()) who += "\n" + C::Format(24526, {Role::GetRoleName(*rival)});
  EventLog::Moment(GameUtil::PlayerId + " " + partner, C::Format(24523, {Role::GetRoleName(partner)}), who);
}

// A contest without its prize is none, and whoever waited takes the seat of a holder who is gone.
void FightSystem::OnSuitorGone(const std::string& id) {
  // Losing the target ends the contest and counts it, so that the next row can come. If the holder
  // goes and nobody waits, the seat is left empty and the next to enter takes it without a fight.
  if (id.empty() || !Marrying()) return;
  if (id == marryRole) {
    EndContest();
    ++curMarry;
    return;
  }
  if (id == marryChallRole) marryChallRole = "";
  if (id == marryWinRole) marryWinRole = std::exchange(marryChallRole, "");
}
