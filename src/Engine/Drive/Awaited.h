// While one of these lives, somebody waits for an answer from outside the program. The driver lives on simulated time,
// but for such an answer it waits as a player does.
#pragma once

class Awaited {
 public:
  Awaited() { ++count_; }
  Awaited(const Awaited&) : Awaited() {}
  Awaited& operator=(const Awaited&) { return *this; }
  ~Awaited() { --count_; }
  static bool Any() { return count_ > 0; }

 private:
  static inline int count_ = 0;
};
