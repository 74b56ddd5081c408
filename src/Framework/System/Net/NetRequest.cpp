/*
 * Keeps a list of what is to be sent or still awaits its answer, and moves each entry through it.
 * Add queues and connects if needed, SendWaiting sends in order, and an entry then leaves through
 * OnAnswered or Lose, or at once when no answer is due. Connector events drive all this, along
 * with OnTick, which sends heartbeats and ends what has waited too long. Entries leave the list
 * before anybody is told, so a listener may send again.
 */
#include "Framework/System/Net/NetRequest.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"

NetRequest::NetRequest(std::string_view packingName, std::string_view connectorName)
    : connector_(NetConnectorFactory::Create(connectorName)), packing_(NetPackingFactory::Create(packingName)) {
  if (!connector_ || !packing_)
    throw std::invalid_argument("no link of kind " + std::string(packingName) + ", " + std::string(connectorName));
  connector_->heartbeat = packing_->HeartbeatBytes();
  connector_->onConnected = [this] { OnConnected(); };
  connector_->onClosed = [this](const std::string& reason) { OnClosed(reason); };
  connector_->onData = [this](std::string_view bytes) { OnData(bytes); };
  Common::On("update", {this, &NetRequest::OnTick});
}

void NetRequest::SetCrypt(Ref<BaseCrypt> crypt) {
  packing_->SetCrypt(std::move(crypt));
  // The connector holds a copy of finished bytes, which would still be in the old cipher.
  connector_->heartbeat = packing_->HeartbeatBytes();
}

void NetRequest::Connect() { connector_->Connect(host, port); }

void NetRequest::Send(NetPackage* request) {
  Outgoing one{request->Pack(), request->AnswerName(), request->OnlyReads(), request->Quiet()};
  // Waits looks for this mark, which goes when the entry does. Quiet requests and those without an
  // answer never carry it.
  if (!one.quiet && !one.answer.empty()) one.awaited.emplace();
  Add(std::move(one));
}

// With no answer name it leaves the list once sent. If no connection comes in time, onLost gets an
// empty name.
void NetRequest::Send(std::string bytes) { Add({std::move(bytes)}); }

void NetRequest::Add(Outgoing one) {
  if (one.bytes.empty()) return;
  one.since = Clock::Unscaled();
  outgoing_.push_back(std::move(one));
  if (IsConnected())
    SendWaiting();
  else
    Connect();
}

void NetRequest::SendWaiting() {
  for (size_t i = 0; i < outgoing_.size() && IsConnected();) {
    Outgoing& one = outgoing_[i];
    if (!one.sent) {
      if (!connector_->Send(one.bytes)) return;  // and closed the link: it is sent when there is another
      one.sent = true;
      one.since = Clock::Unscaled();
      // The bytes are needed again only for a request that may be repeated.
      if (!one.repeats) one.bytes.clear();
      Common::Emit("send.ok");
    }
    // Looked up by index again, because a listener to "send.ok" may have added an entry and moved
    // the vector, leaving `one` dangling.
    if (outgoing_[i].answer.empty())
      outgoing_.erase(outgoing_.begin() + static_cast<ptrdiff_t>(i));
    else
      ++i;
  }
}

bool NetRequest::Waits() const {
  return std::any_of(outgoing_.begin(), outgoing_.end(), [](auto& one) { return one.awaited.has_value(); });
}

void NetRequest::OnConnected() {
  // Half a frame from the last connection would be taken for the beginning of the new stream.
  received_.Clear();
  SendWaiting();
  if (onConnected) onConnected();
}

void NetRequest::OnClosed(const std::string& reason) {
  // What was sent and may not be asked twice is lost now; unsent entries stay with their old time.
  Lose([](const Outgoing& one) { return one.sent && !one.repeats ? std::optional(Lost::Broken) : std::nullopt; });
  // Clearing `repeats` allows one repetition only: a second break after sending loses the request.
  // Its wait for a connection starts anew.
  for (Outgoing& one : outgoing_)
    if (std::exchange(one.sent, false)) one.repeats = false, one.since = Clock::Unscaled();
  if (onClosed) onClosed(reason);
}

void NetRequest::OnData(std::string_view bytes) {
  received_.Append(bytes);
  try {
    packing_->Unpack(received_, [this](const std::string& name, bool readable) { OnAnswered(name, readable); });
  } catch (const BrokenStream& e) {
    connector_->Close(e.what());
  }
}

void NetRequest::OnAnswered(const std::string& name, bool readable) {
  // The oldest sent request with this name is taken, so two equal requests are settled in the
  // order they were sent. A message nobody asked for finds none and still reaches onAnswered.
  const auto request = std::find_if(outgoing_.begin(), outgoing_.end(),
                                    [&](const Outgoing& one) { return one.sent && one.answer == name; });
  const bool asked = request != outgoing_.end(), quiet = asked && request->quiet;
  if (asked) outgoing_.erase(request);
  if (readable && onAnswered) onAnswered(name);
  if (!readable && asked && onLost) onLost(name, quiet, Lost::Unreadable);
}

void NetRequest::OnTick() {
  connector_->Heartbeat();
  const double now = Clock::Unscaled();
  Lose([&](const Outgoing& one) -> std::optional<Lost> {
    // Queued at 100 and never sent, a request is lost at 110; sent at 104, it is lost at 124,
    // since sending sets `since` anew.
    if (now - one.since < (one.sent ? kAnswerPatience : kConnectPatience)) return std::nullopt;
    return one.sent ? Lost::NoAnswer : Lost::NoConnection;
  });
}

void NetRequest::Lose(const std::function<std::optional<Lost>(const Outgoing&)>& how) {
  struct Gone {
    std::string name;
    bool quiet;
    Lost how;
  };
  // Names and reasons are copied out first, as the entries are gone by the time onLost is called.
  std::vector<Gone> gone;
  std::erase_if(outgoing_, [&](const Outgoing& one) {
    const auto lost = how(one);
    if (lost) gone.push_back({one.answer, one.quiet, *lost});
    return lost.has_value();
  });
  for (auto& one : gone)  // whoever hears of it may ask again at once
    if (onLost) onLost(one.name, one.quiet, one.how);
}
