// What the game asks of its server.
#pragma once
#include <string>

namespace NetHandler {
void SendOnline();  // that a player whose name is known begins to play
void SendRecordSet(const std::string& record, const std::string& name);
// Whether an order was really paid (DataSystem::OnVerifyReceipt), and that its product was given.
void SendPayVerify(const std::string& payid, const std::string& receipt, int payKind);
void SendPayBack(const std::string& product, const std::string& payid);
}  // namespace NetHandler
