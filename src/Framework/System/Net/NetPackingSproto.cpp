/*
 * Sends and receives messages that carry a header with a type and a session. Send registers the
 * session of a request together with its callback, and OnPackage uses the session of a response to
 * find both the class to decode into and whom to call. Messages with a type of their own go to the
 * handler of that number. The link sees no answer name on these packages, so the pairing rests on
 * the sessions here alone. SetProtocol must come first, since tags and classes are looked up in
 * it.
 */
#include "Framework/System/Net/NetPackingSproto.h"

#include "Engine/Core/Log.h"
#include "Framework/System/Net/Sproto.h"

namespace {
// The most that two bytes of length can tell.
constexpr size_t kLongestFrame = 0xffff;

// Goes before every message. A response has no type.
struct SprotoHeader : Object {
  int64_t type = -1, session = -1;
};
}  // namespace
MEMBERS(SprotoHeader, Object, type, session)
MEMBERS(PSproto, NetPackage)

void PSproto::Send(const Ref<Object>& message, GameCallback cb) {
  auto* packing = NetPackingSproto::Instance();
  auto package = Make<PSproto>(message, packing->TagOf(Type::Of(message.Get())));
  // Registered before sending, so the session is known whenever the response comes.
  packing->RegisterSession(Type::Of(message.Get()), package->session, std::move(cb));
  package->NetPackage::Send();
}

NetPacking* PSproto::GetNetPacking() const { return NetPackingSproto::Instance(); }

std::string PSproto::Encode() const {
  SprotoHeader header;
  header.type = tag, header.session = session;
  // Header and message are packed as one piece and then enciphered, so the length below is that of
  // the finished bytes.
  const std::string body = GetNetPacking()->Encrypt(Sproto::Pack(Sproto::Encode(header) + Sproto::Encode(*message)));
  if (body.size() > kLongestFrame) throw std::length_error("a message of " + std::to_string(body.size()) + " bytes");
  // Highest byte first: 300 bytes give 1, 44.
  return std::string{static_cast<char>(body.size() >> 8), static_cast<char>(body.size())} + body;
}

void PSproto::Handle() {
  // A request from the server has no callback of its own and goes to the handler; without either,
  // it is dropped silently.
  const GameCallback cb = callback ? callback : NetPackingSproto::Instance()->GetHandler(tag);
  if (cb) cb({message});
}

NetPackingSproto* NetPackingSproto::Instance() {
  static const auto& instance = *new Ref<NetPackingSproto>(new NetPackingSproto);
  return instance.Get();
}

void NetPackingSproto::SetProtocol(std::vector<SprotoRequest> protocol) {
  Instance()->protocol_ = std::move(protocol);
  // Open sessions hold tags of the old protocol, which might now mean other classes. Handlers
  // stay, under their old numbers.
  Instance()->ClearSessions();
}

int NetPackingSproto::TagOf(const Type* request) const {
  for (auto& entry : protocol_)
    if (entry.request == request) return entry.tag;
  return 0;
}

Ref<Object> NetPackingSproto::New(int tag, bool response) const {
  // An entry without the wanted class is passed over, so a response to a request that has none
  // ends in the exception.
  for (auto& entry : protocol_)
    if (const Type* type = response ? entry.response : entry.request; entry.tag == tag && type) return type->New();
  throw Sproto::Damaged("the protocol has no message " + std::to_string(tag));
}

GameCallback NetPackingSproto::GetHandler(int tag) const {
  auto at = handlers_.find(tag);
  return at == handlers_.end() ? GameCallback() : at->second;
}

void NetPackingSproto::RegisterSession(const Type* request, int64_t session, GameCallback cb) {
  sessions_[session] = {TagOf(request), std::move(cb)};
}

std::string NetPackingSproto::Pack(const Value& message) {
  // Failure gives an empty string instead of an exception, and NetRequest::Add does not queue
  // empty bytes.
  try {
    if (auto package = message.To<PSproto>()) return package->Encode();
    if (message.ToObject()) return PSproto(message.To<Object>(), 0).Encode();
    throw std::invalid_argument("it is no message of this kind");
  } catch (const std::exception& e) {
    Log::Error("NetPackingSproto pack error: {0}", {e.what()});
    return "";
  }
}

bool NetPackingSproto::Cut(BufferBuilder& received, std::string& frame) {
  while (received.Length() >= 2) {
    const std::string_view head = received.Peek(2);
    const size_t length = static_cast<size_t>(static_cast<uint8_t>(head[0])) << 8 | static_cast<uint8_t>(head[1]);
    if (received.Length() < 2 + length) return false;
    received.Take(2);
    frame = received.Take(length);
    // A length of 0 is skipped and the loop looks for the next frame: 0, 0, 0, 2, x, y gives the
    // frame "xy".
    if (length) return true;
  }
  return false;
}

void NetPackingSproto::OnPackage(const std::string& frame, const Answered&) {
  std::string name;
  try {
    const std::string bytes = Sproto::Unpack(Decrypt(frame));
    SprotoHeader header;
    const size_t body = Sproto::Decode(bytes, header);
    // Type 7 is a request with number 7; type -1 with session 3 is the response to whatever was
    // sent as session 3.
    const bool response = header.type < 0;
    name = std::to_string(response ? header.session : header.type);
    const auto waiting = sessions_.find(header.session);
    // Callbacks get the unpacked bytes undecoded, with the offset at which the message begins
    // behind its header, as no session tells its class.
    if (response && waiting == sessions_.end()) {
      if (!DispatchMessage({header.session, bytes, body}))
        Log::Warning("nobody takes the response to request {0}", {name});
      return;
    }
    const int tag = response ? waiting->second.tag : static_cast<int>(header.type);
    auto package = Make<PSproto>(New(tag, response), tag);
    if (response) {
      package->callback = waiting->second.callback;
      // The session ends before the body is decoded and handled, so each response is delivered at
      // most once, even when decoding fails.
      sessions_.erase(waiting);
    }
    Sproto::Decode(std::string_view(bytes).substr(body), *package->message);
    package->Handle();
  } catch (...) {
    LogUnreadable(name, frame.size());
  }
}
