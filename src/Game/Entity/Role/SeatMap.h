// Which role sits on which numbered seat, in the order in which the seats were taken.
#pragma once
#include <string>
#include <utility>
#include <vector>

class Record;

class SeatMap {
 public:
  using Seat = std::pair<int, std::string>;  // number, role id

  void Fields(Record& r);

  const std::string* Find(int seat) const {
    for (const Seat& s : seats_)
      if (s.first == seat) return &s.second;
    return nullptr;
  }
  // The seat of a role, the first one in order, or -1.
  int SeatOf(const std::string& role) const {
    for (const Seat& s : seats_)
      if (s.second == role) return s.first;
    return -1;
  }
  void Set(int seat, const std::string& role) {
    for (Seat& s : seats_)
      if (s.first == seat) {
        s.second = role;
        return;
      }
    seats_.emplace_back(seat, role);
  }
  void Remove(int seat) {
    std::erase_if(seats_, [&](const Seat& s) { return s.first == seat; });
  }
  void Clear() { seats_.clear(); }
  bool Empty() const { return seats_.empty(); }
  size_t Size() const { return seats_.size(); }
  auto begin() const { return seats_.begin(); }
  auto end() const { return seats_.end(); }

 private:
  std::vector<Seat> seats_;
};
