// Whatever answers variables by name in text templates, story events and scripts.
#pragma once
#include <string>

class IEventVar {
 public:
  virtual ~IEventVar() = default;
  virtual std::string GetVar(const std::string& key) = 0;
  virtual void SetVar(const std::string& key, const std::string& value) = 0;
};
