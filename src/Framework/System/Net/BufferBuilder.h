// Bytes that have come and do not yet make a whole frame.
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

class BufferBuilder {
 public:
  void Append(std::string_view bytes) {
    if (taken_ > data_.size() / 2) data_.erase(0, std::exchange(taken_, 0));  // so that many frames are not moved often
    data_ += bytes;
  }
  size_t Length() const { return data_.size() - taken_; }
  std::string_view Peek(size_t count) const {
    if (count > Length()) throw std::out_of_range("count");
    return std::string_view(data_).substr(taken_, count);
  }
  std::string Take(size_t count) {
    std::string bytes(Peek(count));
    taken_ += count;
    return bytes;
  }
  size_t IndexOf(std::string_view pattern) const {  // npos when it is not there as a whole
    return pattern.empty() ? std::string_view::npos : std::string_view(data_).substr(taken_).find(pattern);
  }
  void Clear() { *this = {}; }

 private:
  std::string data_;
  size_t taken_ = 0;
};
