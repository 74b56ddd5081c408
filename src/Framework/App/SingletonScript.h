// A component of which there is one: SingletonScript<UITip>::Instance(). The first that is created counts; once it is
// destroyed the next one takes its place.
#pragma once
#include "Framework/App/BaseScript.h"

template <class T>
class SingletonScript : public BaseScript {
 public:
  static T* Instance() { return instance_.Get(); }

 protected:
  void OnAwake() override {
    BaseScript::OnAwake();
    if (!instance_) instance_ = dynamic_cast<T*>(this);
  }

 private:
  static inline Weak<T> instance_;
};
