// How long minors may play, where the law of a country limits it.
#pragma once

namespace AntiAddict {
inline bool holiday = false;  // as the server's configuration says

bool IsRealNameDone();  // whether the player has said who it is
void Setup();
void Tick();  // each frame in which a life is played
void AddPay(int price);
}  // namespace AntiAddict
