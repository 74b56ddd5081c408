// Requests over http and https, and files by address ("file://" with any number of slashes before the path). They run
// beside the game, several at a time:
//
//   auto page = WebRequest::Get("https://example.org/news");
//   co_await page;
//   if (page->Error().empty()) Show(page->Body());
//
//   WebRequest::Post(url, Form().Add("name", name).Add("age", 18))->Then(this, &Ranking::OnReply);  // (request)
//
// Nobody needs to hold one that is under way.
#pragma once
#include <atomic>

#include "Engine/Core/Callback.h"
#include "Engine/Core/Routine.h"

// What a web form sends, in this order. With a file in it, it goes in several parts.
class Form {
 public:
  struct Field {
    std::string name, value;
    bool isFile = false;
    std::string fileName;
  };
  Form& Add(std::string name, const Value& value) {
    fields.push_back({std::move(name), value.ToStr()});
    return *this;
  }
  Form& AddFile(std::string name, std::string bytes, std::string fileName) {
    fields.push_back({std::move(name), std::move(bytes), true, std::move(fileName)});
    return *this;
  }
  std::vector<Field> fields;
};

class WebRequest : public Waitable {
 public:
  // A request fails when nothing moves for `patience` seconds.
  static constexpr int kPatience = 30;
  static Ref<WebRequest> Get(const std::string& url, int patience = kPatience);
  static inline std::atomic<size_t> largestBody = 64 << 20;  // in memory; a longer one is an error, or a download
  static Ref<WebRequest> Post(const std::string& url, Form form, int patience = kPatience);  // also an empty form
  // Straight into a file, which is there only when everything arrived.
  static Ref<WebRequest> Download(const std::string& url, const std::string& file, int patience = kPatience);

  // Calls back with the request on the main thread, in a later frame.
  void Then(GameCallback cb);
  template <class T, class F>
  void Then(T* owner, F methodOrClosure) {
    Then(GameCallback(owner, std::move(methodOrClosure)));
  }
  void Cancel();  // nobody is called back any more

  // Also becomes true while the main thread does nothing but ask.
  bool Done() const;
  bool KeepWaiting() override { return !Done(); }
  float Progress() const;  // 0 to 1

  // Once it is done. The error is empty when all went well; a status of 400 or above is one.
  const std::string& Error() const;
  const std::string& Body() const;  // text or bytes as they came; nothing after an error
  const std::string& Url() const;
  std::string ToText() const override { return "request of " + Url(); }

  struct Transfer;  // what the two threads share

 private:
  explicit WebRequest(std::shared_ptr<Transfer> transfer) : transfer_(std::move(transfer)) {}
  static Ref<WebRequest> Start(std::shared_ptr<Transfer> transfer);
  Routine CallBack(GameCallback cb);
  std::shared_ptr<Transfer> transfer_;
};
