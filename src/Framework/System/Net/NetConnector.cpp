/*
 * Holds what the connectors share: the heartbeat, the choice of a connector by name, the lookup of
 * a host and a socket that closes itself. ResolveHost waits for its answer, but nothing in Socket
 * does: To only begins a connection, Poll asks how far it is, and Error tells how it ended.
 * Failures of lookup and of beginning are thrown as SocketError.
 */
#include "Framework/System/Net/NetConnector.h"

#include <netdb.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <unistd.h>

#include <cerrno>
#include <memory>

#include "Engine/Core/Clock.h"
#include "Framework/System/Net/SocketConnector.h"
#include "Framework/System/Net/TcpClientConnector.h"

void NetConnector::Heartbeat() {
  // Exactly 20 seconds after lastSendTime is still too early, since only a longer gap sends.
  if (!IsConnected() || heartbeat.empty() || Clock::Unscaled() - lastSendTime <= HEARTBEAT_INTERVAL) return;
  Send(heartbeat);
  lastSendTime = Clock::Unscaled();
}

Ref<NetConnector> NetConnectorFactory::Create(std::string_view name) {
  if (name == "tcp") return Make<TcpClientConnector>();
  if (name == "socket") return Make<SocketConnector>();
  return nullptr;
}

std::vector<NetAddress> ResolveHost(const std::string& host, int port) {
  addrinfo wanted{};
  wanted.ai_socktype = SOCK_STREAM;
  addrinfo* list = nullptr;
  if (int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &list))
    throw SocketError(gai_strerror(error));
  // Owns the list from here on, so it is freed even when the vector throws while growing.
  std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> all(list, &freeaddrinfo);
  std::vector<NetAddress> addresses;
  for (addrinfo* one = list; one; one = one->ai_next) {
    memcpy(&addresses.emplace_back().address, one->ai_addr, one->ai_addrlen);
    addresses.back().size = one->ai_addrlen;
  }
  return addresses;
}

Socket::~Socket() {
  if (fd_ >= 0) close(fd_);
}

Socket Socket::To(const NetAddress& to) {
  // Non-blocking, so connect returns at once, usually with EINPROGRESS, which counts as begun and
  // not as failed.
  Socket s(socket(to.address.ss_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
  const int size = 524288, on = 1;
  // Buffer sizes are set before connect because TCP settles its window scale in the handshake.
  setsockopt(s.fd_, SOL_SOCKET, SO_SNDBUF, &size, sizeof size);
  setsockopt(s.fd_, SOL_SOCKET, SO_RCVBUF, &size, sizeof size);
  setsockopt(s.fd_, IPPROTO_TCP, TCP_NODELAY, &on, sizeof on);
  if (!s || (connect(s.fd_, reinterpret_cast<const sockaddr*>(&to.address), to.size) && errno != EINPROGRESS))
    throw SocketError(strerror(errno));
  return s;
}

std::string Socket::Error() const {
  int error = 0;
  socklen_t size = sizeof error;
  // Reading SO_ERROR also clears it, so a second call no longer tells of the same error.
  getsockopt(fd_, SOL_SOCKET, SO_ERROR, &error, &size);
  return error ? strerror(error) : "";
}

int Socket::Poll(int events) const {
  pollfd one{fd_, static_cast<short>(events), 0};
  // A timeout of 0 makes poll return at once. The result may hold POLLERR or POLLHUP although
  // `events` did not name them.
  return poll(&one, 1, 0) > 0 ? one.revents : 0;
}
