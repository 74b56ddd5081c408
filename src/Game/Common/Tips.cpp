/*
 * Shows fixed passing messages by text id, and hands warnings to the event log together with one
 * shared text from the table.
 */
#include "Game/Common/Tips.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/System/Event/EventLog.h"

namespace GameUtil {
void TipNotEnough() { UITip::ShowTip(3388); }
void TipLackThing() { UITip::ShowTip(3608); }
void TipBadName() { UITip::ShowTip(4766); }
void TipEmptyInput() { UITip::ShowTip(4767); }
void TipNoSubmitRight() { UITip::ShowTip(19001); }
void LogWarn(const std::string& text) { EventLog::Warn(text, C::Text(3181)); }
}  // namespace GameUtil
