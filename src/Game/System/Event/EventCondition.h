// Conditions of story events, upgrades and titles: "r.n16>=3", joined by "," (all) or ";" (any). A "$" begins a script.
#pragma once
#include <array>

#include "Engine/Core/Object.h"

class EventCondition : public Object {
 public:
  enum Operator : int {
    None = 0,
    GreaterEqual = 1,
    LessEqual = 2,
    NotEqual = 3,
    Greater = 4,
    Less = 5,
    Equal = 6,
    NotContain = 7,  // no bit in common
    Contain = 8,
  };
  static constexpr std::array<const char*, 8> operators{
      ">=", "<=", "!=", ">", "<", "=", "!:", ":"};  // how they are written, the first being GreaterEqual

  explicit EventCondition(const std::string& text);

  std::string key, value;  // both sides as written
  Operator op = None;
  bool isScript = false;

  bool Check();
  int Value();  // of the key alone when there is no operator, else 1 or 0
  int64_t RightValue() { return Eval(value); }
  static int64_t Eval(const std::string& text);
};

class EventConditions : public Object {
 public:
  enum class Mode { And, Or };

  explicit EventConditions(const std::string& text);

  std::vector<Ref<EventCondition>> items;
  Mode mode = Mode::And;

  bool Check();
  bool MayCome();  // still: nothing has gone too far, and the player has the things that they ask for
  bool IsElsewhere(const std::string& taskId);  // they ask for that task, but their story stands somewhere else
};
