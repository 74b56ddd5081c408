#include "Framework/System/Net/NetHandler.h"

#include "Framework/Common/NotBuilt.h"

void NetHandler::SendPayVerify(const std::string&, const std::string&, int) { NotBuilt(); }
void NetHandler::SendPayBack(const std::string&, const std::string&) { NotBuilt(); }
