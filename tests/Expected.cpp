/*
 * Collects the error lines of the log and compares them with what a test has announced. Watch
 * fills errors, Error fills allowed, and Unexpected gives the errors that hold no announced part;
 * one lock guards both lists.
 */
#include "tests/Expected.h"

#include <algorithm>
#include <mutex>

#include "Engine/Core/Log.h"

namespace {
std::mutex lock;
std::vector<std::string> allowed, errors;
}  // namespace

void Expected::Error(std::string part) {
  std::lock_guard guard(lock);
  allowed.push_back(std::move(part));
}

bool Expected::Seen(const std::string& part) {
  std::lock_guard guard(lock);
  return std::any_of(errors.begin(), errors.end(), [&](auto& e) { return e.find(part) != e.npos; });
}

void Expected::Watch() {
  Log::Listen([](const Log::Line& line) {
    // Every kind but these two counts as an error.
    if (line.kind == Log::Kind::Info || line.kind == Log::Kind::Warning) return;
    std::lock_guard guard(lock);
    errors.push_back(line.text);
  });
}

// The listener set by Watch stays in place.
void Expected::Reset() {
  std::lock_guard guard(lock);
  allowed.clear();
  errors.clear();
}

std::vector<std::string> Expected::Unexpected() {
  std::lock_guard guard(lock);
  std::vector<std::string> out;
  for (auto& e : errors)
    if (std::none_of(allowed.begin(), allowed.end(), [&](auto& a) { return e.find(a) != e.npos; })) out.push_back(e);
  return out;
}
