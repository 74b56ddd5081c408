/*
 * Takes log lines from any thread, drops those whose text it has already met, and queues the
 * others for the main thread, which posts them as a form. The address and the known texts are
 * shared between threads and need the lock; the counters for the pause are touched in Send alone,
 * on the main thread.
 */
#include "Framework/Debug/ErrorReports.h"

#include <mutex>
#include <set>

#include "Engine/Core/Clock.h"
#include "Engine/Platform/WebRequest.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Loom.h"
#include "Framework/System/SDK/SDKSystem.h"

namespace {
constexpr int kErrorMessage = 101;  // at the server
constexpr double kPause = 10;       // seconds between two that bring a life along, which takes a while to write
constexpr int kMost = 10;           // in that time

std::mutex lock;
std::string target;
std::set<std::string> told;

bool gathering = false;  // the main thread's, as all below
// One pause back, so that the first report brings the life along even at time 0.
double last = -kPause;
int sent = 0;  // since then

void Send(const std::string& address, const Log::Line& line) {
  if (gathering || !SDKSystem::agreed()) return;
  const bool withLife = Clock::Unscaled() >= last + kPause;
  if (withLife) last = Clock::Unscaled(), sent = 0;
  // The one that began the span counts too: ten go, and the eleventh is the first to stay behind.
  if (++sent > kMost) {  // it may go when it comes again
    std::lock_guard guard(lock);
    told.erase(line.text);
    return;
  }
  gathering = true;
  Form form;
  form.Add("_id", kErrorMessage);
  const auto device = Common::DeviceInfo();
  for (auto [name, value] : device->Each()) form.Add(name.Str(), value);
  std::string stored, running;
  try {
    if (withLife && ErrorReports::storedLife) stored = ErrorReports::storedLife();
    if (withLife && ErrorReports::runningLife) running = ErrorReports::runningLife();
    // A running life equal to the stored one is sent once, as "rec", and "data" stays empty.
    if (running == stored) running.clear();
  } catch (...) {
    // A life that can't be written doesn't hold the report up; the reason goes in its place.
    running = Log::MessageOf(std::current_exception());
  }
  form.Add("cond", line.text).Add("stack", line.trace).Add("rec", stored).Add("data", running);
  WebRequest::Post(address, std::move(form));
  gathering = false;
}
}  // namespace

void ErrorReports::SendTo(const std::string& address) {
  std::lock_guard guard(lock);
  target = address;
  told.clear();
}

void ErrorReports::Report(const Log::Line& line) {
  std::string address;
  {
    std::lock_guard guard(lock);
    // Test and insertion share one lock, so of two threads with the same text just one goes on.
    if (target.empty() || !told.insert(line.text).second) return;
    address = target;
  }
  Loom::QueueOnMainThread([address, line] { Send(address, line); });
}
