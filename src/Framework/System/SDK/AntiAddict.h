// Who the player really is, and how much somebody under age may play and pay, where the law of a country limits it. The
// account data says whether it does (DataSystem::AntiAddictEnabled): whoever asks here asks there first.
//
// Of an identity only the day of birth is kept, and the number under which the check server knows it.
#pragma once
#include <map>

#include "Engine/Core/Callback.h"

enum class RealNameResult { OK, Wait, Fail, NameInvalid, IDInvalid, NoAnswer };
enum class AgeGroup { Adult, Child, Teen, Young };  // Child below 8, Teen below 16, Young below 18

namespace AntiAddict {
inline bool holiday = false;     // as the server's configuration says
inline std::string checkServer;  // the address that checks names; "" without one

void AskMinorsAgain();        // the program starts: who was one may be grown up by now, or somebody else
void Init();                  // a game begins
void Tick();                  // each frame in which a life is played
void AddTime(float seconds);  // played; whoever may not play hears it now

// Known is who has a usable age.
bool IsRegistered();
void SetRealName(const std::string& name, const std::string& number, const std::string& pi);
void SetAge(int age);
std::string GetPi();
AgeGroup GetAgeGroup();
// Asks, through the channel or in "UIRealName"; calls back once the player is known. `must`: there is no way around it.
void ShowRealName(GameCallback known, bool must = false);
bool MustAnswer();  // for that window, which closes after
void Answered();
// Whether the server may be told that this player is there.
bool ShouldConnect();

// (RealNameResult, why or under which number). What is no name or no number is not asked about.
void CheckRealName(const std::string& name, const std::string& number, GameCallback cb);
RealNameResult Validate(const std::string& name, const std::string& number);

// In whole yuan. The limits are those of a month.
bool CanPay(int amount);
void AddPay(int amount);

// Names for those who review the game, by number, with the level that their player begins with.
struct TestIdentity {
  std::string name;
  int level;
};
inline std::map<std::string, TestIdentity> testIdentities;
inline std::string reviewName, reviewNumber;  // by which the check server knows all of them
}  // namespace AntiAddict
