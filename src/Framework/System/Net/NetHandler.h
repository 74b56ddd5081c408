// What the game asks of its server.
#pragma once
#include <string>

namespace NetHandler {
void SendRecordSet(const std::string& record, const std::string& name);
}  // namespace NetHandler
