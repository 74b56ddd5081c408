// How long minors may play, where the law of a country limits it.
#pragma once

namespace AntiAddict {
void Setup();
void Tick();  // each frame in which a life is played
void AddPay(int price);
}  // namespace AntiAddict
