/*
 * Carries out requests on one background thread, where libcurl drives them side by side. The game
 * thread fills a Transfer and hands it to Worker, which reads file addresses directly and wraps
 * the others in an Exchange; either way a Sink takes the bytes. Both threads own the Transfer
 * together. Progress and `done` may be read at any time, but error and body not before `done` is
 * set, because these strings have no lock. Cancelling raises a flag in the Transfer, which the
 * progress callback of an Exchange turns into an abort.
 */
#include "Engine/Platform/WebRequest.h"

#include <curl/curl.h>

#include <atomic>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <mutex>
#include <thread>

namespace fs = std::filesystem;

struct WebRequest::Transfer {
  // With an empty `file` the answer is collected in `body`; without a form the request is a plain
  // GET.
  std::string url, file;
  std::unique_ptr<Form> form;
  int patience = kPatience;

  std::atomic<bool> done = false, cancelled = false;
  std::atomic<float> progress = 0;
  // Written before `done` is, and never again.
  std::string error, body;

  void Finish(std::string why) {
    error = std::move(why);
    if (!error.empty()) body.clear();
    progress = 1;
    // Comes last, since it hands the strings to the other thread: set any earlier, it would let
    // Body() read a text that is still changing.
    done = true;
  }
};

namespace {
using Transfer = WebRequest::Transfer;

// Spaces and letters beyond ASCII, as people write them into addresses.
std::string Encoded(const std::string& url) {
  std::string out;
  // A percent sign is kept, so an address that is already encoded is not encoded twice. "a b%20c"
  // becomes "a%20b%20c", and an "é" in UTF-8 becomes "%C3%A9".
  for (unsigned char c : url) {
    char code[4];
    if (c > ' ' && c < 0x7f)
      out += static_cast<char>(c);
    else if (snprintf(code, sizeof code, "%%%02X", c))
      out += code;
  }
  return out;
}

// Receives into memory, or into a file beside the one that is wanted.
class Sink {
 public:
  explicit Sink(Transfer& transfer) : transfer_(transfer) {
    if (transfer.file.empty()) return;
    // A plain counter is enough, as sinks are made on the worker's thread alone. It keeps two
    // downloads to the same file apart: "a.zip.1.part" and "a.zip.2.part".
    static int number = 0;
    part_ = transfer.file + "." + std::to_string(++number) + ".part";
    std::error_code ignored;
    fs::create_directories(fs::path(part_).parent_path(), ignored);
    out_.open(part_, std::ios::binary | std::ios::trunc);
  }
  // Clears up after a transfer that was dropped before Close. After a successful Close the part
  // has its final name already, and nothing is found here.
  ~Sink() {
    std::error_code ignored;
    if (!part_.empty()) fs::remove(part_, ignored);
  }
  bool Write(const char* bytes, size_t size) {
    if (!part_.empty()) return out_.write(bytes, static_cast<std::streamsize>(size)).good();
    if (transfer_.body.size() + size > WebRequest::largestBody) return false;
    transfer_.body.append(bytes, size);
    return true;
  }
  // With or without an error so far; gives it back, or what went wrong with the file. Then nothing of that is left.
  std::string Close(std::string error = "") {
    if (part_.empty()) return error;
    // Closing writes out what is still buffered, so a full disk shows in the stream's state before
    // the rename. The part lies in the folder of the wanted file, so the rename stays within one
    // file system and an older file remains until it is replaced.
    out_.close();
    std::error_code failed;
    if (error.empty() && out_) fs::rename(part_, transfer_.file, failed);
    if (error.empty() && (!out_ || failed)) error = "cannot write " + transfer_.file;
    if (!error.empty()) fs::remove(part_, failed);
    return error;
  }

 private:
  Transfer& transfer_;
  std::string part_;
  std::ofstream out_;
};

void ReadFile(Transfer& t) {
  std::string path = t.url.substr(std::string_view("file://").size());
  path = "/" + path.substr(std::min(path.find_first_not_of('/'), path.size()));
  std::error_code error;
  std::ifstream in(path, std::ios::binary);
  if (!in || !fs::is_regular_file(path, error)) return t.Finish("cannot read " + path);
  Sink sink(t);
  std::vector<char> block(1 << 16);
  // The last, shorter block sets the stream's fail state too, so the count decides and not the
  // stream: 70000 bytes come as 65536, then 4464, then 0. When a write to a file fails, Close is
  // given no error and finds the reason in the stream itself.
  while (in.read(block.data(), static_cast<std::streamsize>(block.size())), in.gcount() > 0)
    if (!sink.Write(block.data(), static_cast<size_t>(in.gcount())))
      return t.Finish(sink.Close(t.file.empty() ? path + " is too long" : ""));
  t.Finish(sink.Close(in.bad() ? "cannot read " + path : ""));
}

// One request with the library.
class Exchange {
 public:
  // The library keeps pointers to this object, for the callbacks and the error text, so it must
  // stay where it is until the handle is gone. Hence it cannot be copied, and Worker holds it by
  // unique_ptr.
  explicit Exchange(std::shared_ptr<Transfer> transfer)
      : transfer_(std::move(transfer)), sink_(*transfer_), curl_(curl_easy_init()) {
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_URL, Encoded(transfer_->url).c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    const bool secret = transfer_->form && Lower(transfer_->url.substr(0, 6)) == "https:";
    Set(CURLOPT_REDIR_PROTOCOLS_STR, secret ? "https" : "http,https");  // a form never leaves its safe way
    Set(CURLOPT_FOLLOWLOCATION, 1L);
    Set(CURLOPT_MAXREDIRS, 10L);
    Set(CURLOPT_FAILONERROR, 1L);
    // Keeps the library from using signals for its timeouts, which do not go together with
    // threads.
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_ERRORBUFFER, error_);
    Set(CURLOPT_CONNECTTIMEOUT, static_cast<long>(transfer_->patience));
    // Gives up when less than one byte a second arrives or leaves for `patience` seconds. There is
    // no limit on the whole duration, so a slow but steady download may take as long as it needs.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, static_cast<long>(transfer_->patience));
    Set(CURLOPT_WRITEFUNCTION, &Exchange::Write);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_NOPROGRESS, 0L);
    Set(CURLOPT_XFERINFOFUNCTION, &Exchange::Progress);
    Set(CURLOPT_XFERINFODATA, this);
    if (transfer_->form) SendForm(*transfer_->form);
  }
  Exchange(const Exchange&) = delete;
  ~Exchange() {
    // The handle goes first, because it still refers to the form's parts and the headers, which it
    // does not own. Either may be null.
    curl_easy_cleanup(curl_);
    curl_mime_free(parts_);
    curl_slist_free_all(headers_);
  }
  CURL* Handle() const { return curl_; }
  void Finish(CURLcode code) {
    transfer_->Finish(sink_.Close(code == CURLE_OK ? "" : *error_ ? error_ : curl_easy_strerror(code)));
  }

 private:
  template <class V>
  void Set(CURLoption option, V value) {
    curl_easy_setopt(curl_, option, value);
  }

  void SendForm(const Form& form) {
    headers_ = curl_slist_append(nullptr, "Expect:");  // don't ask first: not every server answers that
    Set(CURLOPT_HTTPHEADER, headers_);
    if (std::any_of(form.fields.begin(), form.fields.end(), [](auto& field) { return field.isFile; })) {
      parts_ = curl_mime_init(curl_);
      for (auto& field : form.fields) {
        curl_mimepart* part = curl_mime_addpart(parts_);
        curl_mime_name(part, field.name.c_str());
        curl_mime_data(part, field.value.data(), field.value.size());
        if (field.isFile) curl_mime_filename(part, field.fileName.c_str());
      }
      Set(CURLOPT_MIMEPOST, parts_);
      return;
    }
    std::string text;
    for (auto& field : form.fields)
      text += (text.empty() ? "" : "&") + Escaped(field.name) + "=" + Escaped(field.value);
    // The size must be set before the text, since it tells the library how many bytes to copy. The
    // copy is needed because `text` ends with this method. Fields a = "x y" and b = "1&2" are sent
    // as "a=x%20y&b=1%262".
    Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(text.size()));
    Set(CURLOPT_COPYPOSTFIELDS, text.c_str());
  }
  std::string Escaped(const std::string& text) {
    char* escaped = curl_easy_escape(curl_, text.data(), static_cast<int>(text.size()));
    std::string out = escaped ? escaped : "";
    curl_free(escaped);
    return out;
  }

  // Returning fewer bytes than were offered makes the library end the transfer with a write error.
  static size_t Write(char* bytes, size_t one, size_t count, void* self) {
    return static_cast<Exchange*>(self)->sink_.Write(bytes, one * count) ? one * count : 0;
  }
  static int Progress(void* self, curl_off_t allDown, curl_off_t down, curl_off_t allUp, curl_off_t up) {
    Transfer& t = *static_cast<Exchange*>(self)->transfer_;
    // Both totals are 0 while no size is known. Progress never falls: after an upload of 100 out
    // of 100, an answer of 300 bytes would bring it down to 100 / 400, so the larger value stays.
    if (allDown + allUp > 0)
      t.progress = std::max<float>(t.progress, static_cast<float>(down + up) / static_cast<float>(allDown + allUp));
    return t.cancelled;
  }

  std::shared_ptr<Transfer> transfer_;
  Sink sink_;
  CURL* curl_;
  curl_mime* parts_ = nullptr;
  curl_slist* headers_ = nullptr;
  char error_[CURL_ERROR_SIZE] = "";
};

// The thread that all requests share; sleeps while there are none.
class Worker {
 public:
  static Worker& Get() {
    static Worker worker;
    return worker;
  }
  void Add(std::shared_ptr<Transfer> transfer) {
    {
      std::lock_guard guard(lock_);
      added_.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(multi_); }

 private:
  Worker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi_ = curl_multi_init();
    thread_ = std::thread([this] { Run(); });
  }
  // The thread must have ended before anything is taken apart, as it uses the handles without a
  // lock. What was still under way is dropped, and the sinks remove its partial files.
  ~Worker() {
    ending_ = true;
    Wake();
    thread_.join();
    for (auto& one : exchanges_) curl_multi_remove_handle(multi_, one->Handle());
    exchanges_.clear();
    curl_multi_cleanup(multi_);
  }

  void Run() {
    while (!ending_) {
      Begin();
      int running = 0;
      curl_multi_perform(multi_, &running);
      int left = 0;
      // The result is copied out of the message before End runs, because removing the handle makes
      // the message invalid.
      while (CURLMsg* message = curl_multi_info_read(multi_, &left))
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      // Sleeps up to an hour, but wakes for network traffic, the library's own timeouts and
      // Wake(). A Wake() that comes between Begin and this line is not lost: the poll then returns
      // at once.
      curl_multi_poll(multi_, nullptr, 0, 3600 * 1000, nullptr);
    }
  }

  void Begin() {
    std::vector<std::shared_ptr<Transfer>> added;
    {
      std::lock_guard guard(lock_);
      // Takes the whole list in one go, so that the game thread never waits for the lock while a
      // file is read or a handle is set up.
      added.swap(added_);
    }
    for (auto& transfer : added) {
      if (transfer->url.starts_with("file://")) {
        ReadFile(*transfer);
        continue;
      }
      exchanges_.push_back(std::make_unique<Exchange>(std::move(transfer)));
      curl_multi_add_handle(multi_, exchanges_.back()->Handle());
    }
  }

  void End(CURL* handle, CURLcode code) {
    auto at = std::find_if(exchanges_.begin(), exchanges_.end(), [&](auto& one) { return one->Handle() == handle; });
    // The handle must leave the multi handle before erasing the Exchange cleans it up.
    curl_multi_remove_handle(multi_, handle);
    (*at)->Finish(code);
    exchanges_.erase(at);
  }

  CURLM* multi_;
  std::mutex lock_;
  std::vector<std::shared_ptr<Transfer>> added_;
  std::vector<std::unique_ptr<Exchange>> exchanges_;
  std::atomic<bool> ending_ = false;
  std::thread thread_;
};
}  // namespace

Ref<WebRequest> WebRequest::Start(std::shared_ptr<Transfer> transfer) {
  Ref<WebRequest> request(new WebRequest(transfer));
  Worker::Get().Add(std::move(transfer));
  return request;
}

Ref<WebRequest> WebRequest::Get(const std::string& url, int patience) { return Download(url, "", patience); }

Ref<WebRequest> WebRequest::Post(const std::string& url, Form form, int patience) {
  auto transfer = std::make_shared<Transfer>();
  transfer->url = url;
  transfer->form = std::make_unique<Form>(std::move(form));
  transfer->patience = patience;
  return Start(std::move(transfer));
}

Ref<WebRequest> WebRequest::Download(const std::string& url, const std::string& file, int patience) {
  auto transfer = std::make_shared<Transfer>();
  transfer->url = url;
  transfer->file = file;
  transfer->patience = patience;
  return Start(std::move(transfer));
}

void WebRequest::Then(GameCallback cb) { RunningRoutine::Start(this, CallBack(std::move(cb)), "callback"); }

Routine WebRequest::CallBack(GameCallback cb) {
  // The reference in the awaited expression holds the request while it waits. Cancelling ends the
  // wait as well, hence the check after it.
  co_await Ref<WebRequest>(this);
  if (!transfer_->cancelled) cb({this});
}

void WebRequest::Cancel() {
  transfer_->cancelled = true;
  Worker::Get().Wake();
}

bool WebRequest::Done() const { return transfer_->done || transfer_->cancelled; }
float WebRequest::Progress() const { return transfer_->progress; }

namespace {
const std::string kNothing, kCancelled = "cancelled";
}
// A cancelled request counts as done at once, while the worker may still be writing its strings.
// So the flag is looked at first, and a constant is returned instead of them.
const std::string& WebRequest::Error() const {
  return transfer_->cancelled ? kCancelled : transfer_->done ? transfer_->error : kNothing;
}
const std::string& WebRequest::Body() const {
  return transfer_->done && !transfer_->cancelled ? transfer_->body : kNothing;
}
const std::string& WebRequest::Url() const { return transfer_->url; }
