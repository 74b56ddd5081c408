// How long minors may play, where the law of a country limits it.
#pragma once
#include "Engine/Core/Callback.h"

namespace AntiAddict {
inline bool holiday = false;  // as the server's configuration says

bool IsRealNameDone();                   // whether the player has said who it is
void ShowRealName(GameCallback passed);  // asks; calls back once it is settled that the player may go on
void Setup();
void Tick();  // each frame in which a life is played
void AddPay(int price);
}  // namespace AntiAddict
