/*
 * Sends log lines to standard error and to the listeners, on the writing thread. Write completes
 * the line, with a stack trace for errors and exceptions, before it takes the lock, and keeps the
 * lock while it prints and calls them. Failure turns an exception into text and goes the same way.
 */
#include "Engine/Core/Log.h"

#include <execinfo.h>

#include <cstdio>
#include <cstdlib>
#include <map>
#include <mutex>

#include "Engine/Core/Members.h"

namespace {
struct State {
  std::recursive_mutex lock;  // a listener may write a line itself
  std::map<int, std::function<void(const Log::Line&)>> listeners;
  int next = 1;
  bool quiet = false;
};
State& Get() {
  static auto& state = *new State;
  return state;
}

std::string Trace() {
  void* frames[24];
  int count = backtrace(frames, 24);
  char** names = backtrace_symbols(frames, count);
  std::string out;
  // Skips the three innermost frames, so that the trace starts near the caller and not inside the
  // log.
  for (int i = 3; names && i < count; ++i) out += std::string(names[i]) + "\n";
  free(names);
  return out;
}
}  // namespace

void Log::Write(Kind kind, std::string text) {
  Line line{kind, std::move(text), kind == Kind::Error || kind == Kind::Exception ? Trace() : ""};
  State& state = Get();
  std::lock_guard guard(state.lock);
  if (!state.quiet && kind != Kind::Info)  // notes are for who listens
    fprintf(stderr, "%s: %s\n", kind == Kind::Warning ? "warning" : "error", line.text.c_str());
  // Loops over a copy, since a listener may call Unlisten on itself, and erasing its entry would
  // break the loop. One removed meanwhile still gets this line.
  auto listeners = state.listeners;
  for (auto& [number, listener] : listeners) listener(line);
}

std::string Log::MessageOf(std::exception_ptr error) {
  try {
    if (error) std::rethrow_exception(error);
    return "no failure";
  } catch (const std::exception& e) {
    return e.what();
  } catch (...) {
    return "unknown failure";
  }
}

void Log::Failure(std::string_view where, std::exception_ptr error) {
  Write(Kind::Exception, std::string(where) + ": " + MessageOf(error));
}

int Log::Listen(std::function<void(const Line&)> listener) {
  State& state = Get();
  std::lock_guard guard(state.lock);
  state.listeners[state.next] = std::move(listener);
  return state.next++;
}

void Log::Unlisten(int number) {
  State& state = Get();
  std::lock_guard guard(state.lock);
  state.listeners.erase(number);
}

void Log::Quiet(bool quiet) { Get().quiet = quiet; }
