// Codes that an operator gives out, for things and mentions.
#pragma once

namespace ExchangeCode {
void Ask();  // the player types one, and the server says what it is worth
}
