// What the platform under the program offers beyond the machine itself: a plug-in, a publishing channel, networks of
// advertisements. Each is a service with a name; it takes operations with plain texts. As shipped there is none. A
// platform that has some derives from this class and puts itself in place before the program starts:
//
//   struct Phone : Services {
//     bool Has(const std::string& service) const override;
//     std::string Call(const std::string& service, const std::string& operation, const Texts& arguments) override;
//   };
#pragma once
#include <functional>
#include <string>
#include <vector>

class Services {
 public:
  using Texts = std::vector<std::string>;

  static Services& Active() { return *active_; }
  static void Use(Services* platform) { active_ = platform ? platform : &None(); }

  virtual ~Services() = default;
  virtual bool Has(const std::string& service) const { return false; }
  // What it answers at once. All that comes later, `told` hears.
  virtual std::string Call(const std::string& service, const std::string& operation, const Texts& arguments) {
    return "";
  }

  // (service, text), on whatever thread the service speaks. Set before the first call.
  static inline std::function<void(const std::string& service, const std::string& text)> told;

 private:
  static Services& None() {
    static Services none;
    return none;
  }
  static inline Services* active_ = &None();
};
