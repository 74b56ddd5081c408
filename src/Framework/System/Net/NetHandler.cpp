#include "Framework/System/Net/NetHandler.h"

#include "Framework/Common/NotBuilt.h"

void NetHandler::SendRecordSet(const std::string& record, const std::string& name) { NotBuilt(); }
