// Requests to the game's server. Answers come as events, or to whoever waits for that kind.
#pragma once
#include <string>

namespace NetHandler {
// Whether an order was really paid (DataSystem::OnVerifyReceipt), and that its product was given.
void SendPayVerify(const std::string& payid, const std::string& receipt, int payKind);
void SendPayBack(const std::string& product, const std::string& payid);
}  // namespace NetHandler
