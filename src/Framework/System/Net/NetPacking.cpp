/*
 * Cuts a stream into frames and turns each into a message for its own Handle or for the callbacks.
 * Unpack repeats Cut and OnPackage until no whole frame is left. A frame that cannot be read is
 * logged and dropped and the next one follows, while a BrokenStream from Cut leaves Unpack and
 * ends the reading. Only the JSON kind finds a name in its messages and tells `answered`; binary
 * and text frames go to the callbacks as plain text.
 */
#include "Framework/System/Net/NetPacking.h"

#include "Engine/Core/JsonReader.h"
#include "Engine/Core/Log.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/Net/NetPackage.h"
#include "Framework/System/Net/NetPackingSproto.h"

// Every call gives the one shared instance, so a cipher or a callback set on it holds for all
// links of that kind.
NetPacking* NetPackingFactory::Create(std::string_view name) {
  if (name == "json") return NetPackingJson::Instance();
  if (name == "text") return NetPackingText::Instance();
  if (name == "sproto") return NetPackingSproto::Instance();
  return nullptr;
}

void NetPacking::Unpack(BufferBuilder& received, const Answered& answered) {
  for (std::string frame; Cut(received, frame);) OnPackage(frame, answered);
}

void NetPacking::AddNetPackage(const std::string& name, const Type* type) {
  // The first class registered for a name stays; a later one is only logged.
  if (const Type* known = packageTypes_.Get(name))
    return Log::Warning("msg package [{0}] has been set: {1} -> {2}", {name, known->ClassName(), type->ClassName()});
  packageTypes_[name] = type;
}

bool NetPacking::DispatchMessage(Args args) {
  // Runs over a copy, because a callback may add or remove callbacks while it is called.
  for (auto& cb : std::vector<GameCallback>(callbacks_)) cb(args);
  return !callbacks_.empty();
}

void NetPacking::LogUnreadable(const std::string& name, size_t length) {
  Log::Warning("a message was dropped: number {0}, {1} bytes, {2}",
               {name.empty() ? "unknown" : name, length, Log::MessageOf(std::current_exception())});
}

// --- Binary

std::string NetPackingBinary::Pack(const Value& message) {
  const std::string body = Encrypt(message.ToStr());
  const auto n = static_cast<uint32_t>(body.size());
  // Highest byte first, and counted after enciphering: a body of 300 bytes begins with 0, 0, 1,
  // 44.
  const char length[] = {static_cast<char>(n >> 24), static_cast<char>(n >> 16), static_cast<char>(n >> 8),
                         static_cast<char>(n)};
  return std::string(length, 4) + body;
}

bool NetPackingBinary::Cut(BufferBuilder& received, std::string& frame) {
  if (received.Length() < 4) return false;
  uint32_t length = 0;
  // The cast keeps bytes from 128 up from turning negative and spoiling the higher bits. 0, 0, 1,
  // 44 gives 1 * 256 + 44 = 300.
  for (char c : received.Peek(4)) length = length << 8 | static_cast<uint8_t>(c);
  // Checked before waiting for the body, so a wrong length does not make us gather bytes for it.
  // With the length wrong, the start of the next frame is unknown too.
  if (length < 1 || length > kLongest) throw BrokenStream("a frame of " + std::to_string(length) + " bytes");
  // Nothing has been taken yet, so the next call reads the same length again once more bytes are
  // there.
  if (received.Length() < 4 + length) return false;
  received.Take(4);
  frame = received.Take(length);
  return true;
}

void NetPackingBinary::OnPackage(const std::string& frame, const Answered&) {
  try {
    DispatchMessage({Decrypt(frame)});
  } catch (...) {
    LogUnreadable("", frame.size());
  }
}

// --- JSON

namespace {
// Finds what a message is called, and reads no further.
class NameReader : public JsonValues<NameReader> {
 public:
  bool Key(const char* s, unsigned size, bool) {
    // Depth 1 is the inside of the outermost object; an `_id` further in belongs to the content
    // and does not count.
    isNext_ = depth_ == 1 && std::string_view(s, size) == "_id";
    return true;
  }
  bool Put(const Value& v) {
    if (isNext_) name = v.ToStr();
    // False stops the reader as soon as the name is found.
    return !isNext_;
  }
  bool StartObject() { return Enter(); }
  bool StartArray() { return Enter(); }
  bool EndObject(unsigned) { return Leave(); }
  bool EndArray(unsigned) { return Leave(); }

  std::string name;

 private:
  // An `_id` whose value is an object or array stops the reading as well, and NameOf then throws
  // for want of a name.
  bool Enter() { return !isNext_ && ++depth_ <= kDeepestJson; }
  bool Leave() { return --depth_ >= 0; }
  bool isNext_ = false;
  int depth_ = 0;
};

std::string NameOf(const std::string& message) {
  NameReader reader;
  SkimJson(message, reader);
  if (reader.name.empty()) throw std::runtime_error("no object with an _id");
  return reader.name;
}
}  // namespace

NetPackingJson* NetPackingJson::Instance() {
  // The Ref is never deleted, so the instance is still there while other statics are destroyed at
  // exit.
  static const auto& instance = *new Ref<NetPackingJson>(new NetPackingJson);
  return instance.Get();
}

std::string NetPackingJson::Pack(const Value& message) {
  return NetPackingBinary::Pack(Serialization::ToText(message));
}

void NetPackingJson::SetCrypt(Ref<BaseCrypt> crypt) {
  NetPackingBinary::SetCrypt(std::move(crypt));
  // The heartbeat is kept ready enciphered, so it must be packed anew with each cipher. Until the
  // first call it is empty.
  heartbeat_ = Pack(HEARTBEAT);
}

void NetPackingJson::OnPackage(const std::string& frame, const Answered& answered) {
  std::string name;
  // Parts a message that cannot be read from one whose handling throws. The second was already
  // reported as answered and is only logged, so no request is settled twice.
  bool readable = false;
  try {
    std::string text = Decrypt(frame);
    name = NameOf(text);
    const Ref<Object> message = Serialization::Read(PackageNamed(name), std::move(text));
    readable = true;
    if (answered) answered(name, true);
    if (auto package = As<NetPackage>(message))
      package->Handle();
    else if (!DispatchMessage({name, message}))
      Log::Warning("nobody takes messages of number {0}", {name});
  } catch (...) {
    LogUnreadable(name, frame.size());
    // Without a name nobody could tell which request this belonged to.
    if (!readable && answered && !name.empty()) answered(name, false);
  }
}

// --- Text

NetPackingText* NetPackingText::Instance() {
  static const auto& instance = *new Ref<NetPackingText>(new NetPackingText);
  return instance.Get();
}

std::string NetPackingText::Pack(const Value& message) { return Encrypt(message.ToStr()) + std::string(DELIMITER); }

bool NetPackingText::Cut(BufferBuilder& received, std::string& frame) {
  // Empty texts are skipped: of two delimiters, "ab" and a delimiter, the first frame returned is
  // "ab".
  for (size_t at; (at = received.IndexOf(DELIMITER)) != std::string::npos;) {
    frame = received.Take(at);
    received.Take(DELIMITER.size());
    if (!frame.empty()) return true;
  }
  // Reached only when no delimiter is left, so this measures a single unfinished text.
  if (received.Length() > kLongest) throw BrokenStream("a text without an end");
  return false;
}

void NetPackingText::OnPackage(const std::string& frame, const Answered&) {
  try {
    DispatchMessage({Decrypt(frame)});
  } catch (...) {
    LogUnreadable("", frame.size());
  }
}
