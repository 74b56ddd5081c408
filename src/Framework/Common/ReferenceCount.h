// Counts how many want a state to be on. It ends when all have let go; letting go once too often does no harm.
#pragma once

class ReferenceCount {
 public:
  static ReferenceCount& Retain(ReferenceCount& counter) {
    ++counter.count_;
    return counter;
  }
  static ReferenceCount& Release(ReferenceCount& counter) {
    if (counter.count_ > 0) --counter.count_;
    return counter;
  }
  static bool IsHeld(const ReferenceCount& counter) { return counter.count_ > 0; }
  void Reset() { count_ = 0; }

 private:
  int count_ = 0;
};
