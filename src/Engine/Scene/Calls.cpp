/*
 * Keeps one shared list of delayed calls and runs the due ones once a frame. Cancelling only marks
 * a call as over, since RunDue may be walking the list by index at that moment; RunDue removes the
 * marked ones at its end. A period of 0 stands for a single call.
 */
#include "Engine/Scene/Calls.h"

#include <limits>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/SceneObject.h"

namespace {
struct Call {
  Weak<Component> target;
  std::string method;
  GameCallback run;
  double due, period;
  bool over = false;
};
std::vector<Call>& All() {
  static auto& all = *new std::vector<Call>;
  return all;
}
bool Is(const Call& call, const Component* c, std::string_view method) {
  return !call.over && call.target == c && (method.empty() || call.method == method);
}
}  // namespace

void Calls::Add(Component* c, std::string_view method, double seconds, double period) {
  GameCallback run = MethodOf(c, method);
  if (!run) return Log::Error("{0} has no method {1} to call later", {c->ToText(), method});
  All().push_back({c, std::string(method), run, Clock::Now() + seconds, period});
}

void Calls::Cancel(const Component* c, std::string_view method) {
  for (Call& call : All())
    if (Is(call, c, method)) call.over = true;
}

// HasOwner is asked first because Owner throws without one.
void Calls::CancelBelow(const SceneObject& o) {
  for (Call& call : All())
    if (call.target && call.target->HasOwner() && call.target->Owner()->IsBelow(&o)) call.over = true;
}

bool Calls::Waits(const Component* c, std::string_view method) {
  return std::any_of(All().begin(), All().end(), [&](auto& call) { return Is(call, c, method); });
}

void Calls::RunDue() {
  auto& all = All();
  std::vector<size_t> due;  // what is added meanwhile waits for the next frame
  for (size_t i = 0; i < all.size(); ++i)
    if (!all[i].over && all[i].due <= Clock::Now()) due.push_back(i);
  std::stable_sort(due.begin(), due.end(), [&](size_t a, size_t b) { return all[a].due < all[b].due; });
  for (size_t i : due) {
    if (all[i].over) continue;
    // Copied, as the call may add others and so move the list's storage.
    GameCallback run = all[i].run;
    // Set before the call, so the method can cancel its own repetition. With a period of 1, a call
    // due at 5 that runs at 5.02 is next due at 6; one that runs at 8.3 is due at 8.3.
    if (all[i].period > 0)
      all[i].due = std::max(all[i].due + all[i].period, Clock::Now());  // after a long frame nothing rushes
    else
      all[i].over = true;
    Guarded([&] { run(); },
            [&] { return (run.Owner() ? run.Owner()->ToText() : "") + ", delayed " + All()[i].method; });
  }
  std::erase_if(all, [](auto& call) { return call.over || !call.target; });
}

// Infinity when no single call waits, and below zero for one that is overdue.
double Calls::NextDue() {
  double next = std::numeric_limits<double>::infinity();
  for (const Call& call : All())
    if (!call.over && call.period == 0 && call.target) next = std::min(next, call.due - Clock::Now());
  return next;
}

void Calls::Clear() { All().clear(); }
