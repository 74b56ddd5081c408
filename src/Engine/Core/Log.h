// The log: plain English lines at three levels. Any thread may write.
#pragma once
#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "Engine/Core/Texts.h"

namespace Log {
enum class Kind { Error = 0, Assert = 1, Warning = 2, Info = 3, Exception = 4 };

struct Line {
  Kind kind;
  std::string text;
  std::string trace;  // where it was written, for errors and exceptions
};

void Write(Kind kind, std::string text);
inline void Info(std::string_view format, const Args& args = {}) { Write(Kind::Info, FormatLine(format, args)); }
inline void Warning(std::string_view format, const Args& args = {}) { Write(Kind::Warning, FormatLine(format, args)); }
inline void Error(std::string_view format, const Args& args = {}) { Write(Kind::Error, FormatLine(format, args)); }
// A failure that was caught: `where` says what was running ("UIShop::OnTab of shop/tabs"), the rest goes on.
void Failure(std::string_view where, std::exception_ptr error = std::current_exception());
// The message of a failure.
std::string MessageOf(std::exception_ptr error);

// Hears every line from now on, on the thread that writes it; the number ends it.
int Listen(std::function<void(const Line&)> listener);
void Unlisten(int number);

// Whether lines stay away from standard error; whoever listens hears them all the same.
void Quiet(bool quiet);
}  // namespace Log

// Runs something that may fail without ending what is around it: hooks, handlers and queued work called by the engine.
template <class F>
bool Guarded(F&& run, auto&& where) {
  try {
    run();
    return true;
  } catch (...) {
    if constexpr (std::is_invocable_v<decltype(where)>)
      Log::Failure(where());
    else
      Log::Failure(where);
    return false;
  }
}
