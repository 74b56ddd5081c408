// The windows that rules open, and what they ask. What needs to know a window's class is written above the rules, in
// src/UI/Common/RuleWindows.cpp.
#pragma once
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"

class Role;
class Thing;
class UIDialog;
class UIWindow;

namespace GameUtil {
// A link is "ui/NAME/PARAMETER" or a web address.
void OpenLink(const std::string& link);
Found<UIWindow> ShowWindow(const std::string& name, const std::string& parameter = "");
void CloseWindows();  // all that lie before home, or before the wood
void OpenPay();
void OpenShop();
void OpenBuyDialog(const std::string& thingId);
void ShowRoleAction(int index);
void OpenMakeFp();
void OpenFpOrShop();
void ShowHelp(int lesson);

// Whoever has not said yet who lives this life is asked, and no year passes before that. False when it is known.
bool AskWhoYouAre();
// The player picks one of these; `then` gets it, and is not called for none.
void ChooseThing(const std::vector<Ref<Thing>>& offered, GameCallback then);
void ChooseRole(const std::vector<Ref<Role>>& offered, GameCallback then);
// A question of the story, not yet filled with its title. The answer's number is EventLog::CurrentChoice then.
Found<UIDialog> AskChoice(const std::vector<std::string>& answers, GameCallback then);
// One of these, or none: a touch beside it and Escape leave it. `then` gets the number of the entry.
void ShowMenu(const std::string& title, const std::string& text, const std::vector<std::string>& entries,
              GameCallback then);
// A great moment, alone on the screen (EventLog::Moment). False when it can't be shown.
bool ShowMoment(const std::string& seal, const std::string& sentence, const std::string& figures, GameCallback then);
// Somebody's window, which asks for a fight and says what effort it takes.
void MeetOnTheWay(const Ref<Role>& who, int64_t price, GameCallback fight);

void ConfirmStayRound(const std::string& why);  // in the wood: what is lacking, and whether the year is to end
// The year at this place, after a question when it may be the last or a pedlar still waits. What it brings is told at
// home.
void SpendYear(const std::string& placeId);
void AskRoleStar();
}  // namespace GameUtil
