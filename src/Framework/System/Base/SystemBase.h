// A system of the framework: a component of the application object that is prepared once, in its turn, at the start.
#pragma once
#include "Framework/App/BaseScript.h"

class SystemBase : public BaseScript {
 public:
  // In the application's list, and the key under which a system stores what is its own; its class unless it is given
  // one.
  std::string Name;
  bool Prepared() const { return prepared_; }

  // Loads what the system needs. One that loads anything is a routine and ends with the base:
  //   Routine ConfigSystem::Prepare() { co_await LoadTables(); co_await SystemBase::Prepare(); }
  virtual Routine Prepare();
  virtual void Unprepare() { prepared_ = false; }

 private:
  bool prepared_ = false;
};
