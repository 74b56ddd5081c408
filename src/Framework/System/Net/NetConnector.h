// The lowest layer of a link to a server: opens one connection, writes and delivers bytes, keeps it alive with a
// heartbeat, and closes it with a reason. It knows nothing of messages. What it reports comes on the main thread.
#pragma once
#include <sys/socket.h>

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Core/Object.h"

class NetConnector : public Object {
 public:
  enum class ConnectState { Closed, Connecting, Connected };
  static constexpr double HEARTBEAT_INTERVAL = 20;  // seconds
  static constexpr double CONNECT_TIMEOUT = 10;

  // In any state but Closed this does nothing.
  bool Connect(std::string toHost, int toPort) {
    host = std::move(toHost), port = toPort;
    return Connect();
  }
  virtual bool Connect() = 0;
  virtual bool Send(std::string_view bytes) = 0;  // false when there is no connection, or none any more
  virtual void Close(const std::string& reason) = 0;
  virtual void Heartbeat();  // each frame

  ConnectState State() const { return state; }
  bool IsConnected() const { return state == ConnectState::Connected; }

  std::string host;
  int port = 0;
  std::string heartbeat;  // empty: none is sent

  std::function<void()> onConnected;
  std::function<void(const std::string& reason)> onClosed;  // once for each attempt or connection
  std::function<void(std::string_view bytes)> onData;

 protected:
  ConnectState state = ConnectState::Closed;
  double lastSendTime = -HEARTBEAT_INTERVAL;
};

namespace NetConnectorFactory {
// "tcp": works on a thread of its own. "socket": asks in every frame, without waiting. None for another name.
Ref<NetConnector> Create(std::string_view name);
}  // namespace NetConnectorFactory

// For the connectors.
struct SocketError : std::runtime_error {
  using runtime_error::runtime_error;
};
struct NetAddress {
  sockaddr_storage address;
  socklen_t size;
};
std::vector<NetAddress> ResolveHost(const std::string& host, int port);  // waits; fails when there is no such host

class Socket {
 public:
  Socket() = default;
  explicit Socket(int fd) : fd_(fd) {}
  Socket(Socket&& s) noexcept : fd_(std::exchange(s.fd_, -1)) {}
  Socket& operator=(Socket s) noexcept {
    std::swap(fd_, s.fd_);
    return *this;
  }
  ~Socket();
  // Begins to connect; fails when that cannot even begin.
  static Socket To(const NetAddress& address);
  std::string Error() const;   // of a connection that was begun; empty when there is none
  int Poll(int events) const;  // which of them hold now
  explicit operator bool() const { return fd_ >= 0; }
  int Fd() const { return fd_; }

 private:
  int fd_ = -1;
};
