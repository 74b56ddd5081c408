// What the player takes when health or stamina is missing.
#pragma once

namespace GameUtil {
void CurePlayer(bool ask);
}
