// What belongs to one occasion is told on one page of the chronicle, and a failure in it ends there.
#pragma once
#include "Engine/Core/Log.h"
#include "Game/System/Event/EventLog.h"

template <class F>
void OnOnePage(std::string_view what, F run) {
  EventLog::Begin();
  Guarded(run, what);
  EventLog::End();
}
