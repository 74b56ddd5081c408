/*
 * Runs a connection from the main thread by polling a non-waiting socket once a frame. Only the
 * host lookup has a thread of its own; its result comes back through the main thread's queue and
 * starts the first address. Heartbeat() then finishes the connecting, or goes on to the next
 * address after an error, and later reads what has arrived. Every failure ends in Close(), which
 * also cuts off a lookup still under way.
 */
#include "Framework/System/Net/SocketConnector.h"

#include <poll.h>

#include <cerrno>
#include <memory>
#include <thread>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Framework/Common/Loom.h"

struct SocketConnector::Lookup {
  SocketConnector* owner;  // none once the attempt was given up; only the main thread looks at it
};

SocketConnector::~SocketConnector() {
  if (lookup_) lookup_->owner = nullptr;
}

bool SocketConnector::Connect() {
  if (state != ConnectState::Closed) return true;
  state = ConnectState::Connecting;
  Log::Info("connecting {0}:{1}", {host, port});
  lookup_ = std::make_shared<Lookup>(Lookup{this});
  // The thread works on copies of host and port and never touches the connector, which may be gone
  // before the lookup ends.
  std::thread([lookup = lookup_, host = host, port = port] {
    std::vector<NetAddress> found;
    std::string error;
    try {
      found = ResolveHost(host, port);
    } catch (const SocketError& e) {
      error = e.what();
    }
    Loom::QueueOnMainThread([lookup, found, error] {
      if (!lookup->owner) return;
      if (!error.empty()) return lookup->owner->Close("Connect error: DnsGetHostAddresses " + error);
      lookup->owner->addresses_ = found;
      lookup->owner->ConnectNext("dns get host failed");
    });
  }).detach();
  return true;
}

void SocketConnector::ConnectNext(const std::string& lastError) {
  if (addresses_.empty()) return Close("Connect error: " + lastError);
  const NetAddress next = addresses_.front();
  addresses_.erase(addresses_.begin());
  // While connecting, this holds the start of the attempt, so that CONNECT_TIMEOUT runs afresh for
  // each address.
  lastSendTime = Clock::Unscaled();
  try {
    socket_ = Socket::To(next);
  } catch (const SocketError& e) {
    ConnectNext(e.what());
  }
}

void SocketConnector::Heartbeat() {
  if (!socket_) return;
  if (!IsConnected()) {
    if (Clock::Unscaled() - lastSendTime >= CONNECT_TIMEOUT) return Close("Update: connect timeout.");
    const int now = socket_.Poll(POLLOUT);
    // The error is asked for first, because a failed attempt can make the socket writable too.
    if (std::string error = socket_.Error(); !error.empty()) return ConnectNext(error);
    if (!(now & POLLOUT)) return;
    state = ConnectState::Connected;
    lastSendTime = Clock::Unscaled();
    if (onConnected) onConnected();
    return;
  }
  if (socket_.Poll(POLLIN)) Receive();
  NetConnector::Heartbeat();
}

void SocketConnector::Receive() {
  std::string received;
  char block[65536];
  ssize_t n = 0;
  // Stops after 512 KiB or a little more, so that a busy server cannot hold up the frame; n is
  // then above 0 and the link stays open.
  while (received.size() < 8 * sizeof block && (n = recv(socket_.Fd(), block, sizeof block, 0)) > 0)
    received.append(block, static_cast<size_t>(n));
  // Kept at once, since onData may change errno; self likewise keeps the connector alive should
  // the handler drop it.
  const int error = errno;
  Ref<SocketConnector> self = this;
  if (!received.empty() && onData) onData(received);
  if (n == 0) Close("Update: connection is closed by server.");
  if (n < 0 && error != EWOULDBLOCK) Close("Update Receive error: " + std::string(strerror(error)));
}

bool SocketConnector::Send(std::string_view bytes) {
  if (!IsConnected()) return false;
  const ssize_t n = send(socket_.Fd(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
  if (n == static_cast<ssize_t>(bytes.size())) {
    lastSendTime = Clock::Unscaled();
    return true;
  }
  // Nothing is kept for later, so a message that went out only in part leaves the stream unusable
  // and the link is closed.
  Close(n >= 0                 ? "Send error: socket send buffer has not enough space."
        : errno == EWOULDBLOCK ? "Send error: socket send buffer is full."
                               : "Send error: " + std::string(strerror(errno)));
  return false;
}

void SocketConnector::Close(const std::string& reason) {
  if (state == ConnectState::Closed) return;
  if (lookup_) lookup_->owner = nullptr;
  lookup_ = nullptr;
  addresses_.clear();
  socket_ = {};
  // Set before onClosed, so that the handler can call Connect() again.
  state = ConnectState::Closed;
  if (onClosed) onClosed(reason);
}
