/*
 * Every function here goes straight to NotBuilt, uses none of its arguments and sends nothing
 * itself.
 */
#include "Framework/System/Net/NetHandler.h"

#include "Framework/Common/NotBuilt.h"

void NetHandler::SendOnline() { NotBuilt(); }
void NetHandler::SendRecordSet(const std::string& record, const std::string& name) { NotBuilt(); }
void NetHandler::SendPayVerify(const std::string&, const std::string&, int) { NotBuilt(); }
void NetHandler::SendPayBack(const std::string&, const std::string&) { NotBuilt(); }
