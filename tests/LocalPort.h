// A free port of this machine, for the servers that tests play.
#pragma once
#include <netinet/in.h>
#include <sys/socket.h>

#include <stdexcept>

// The socket that listens there; `port` tells where. One that is given is shared with other copies of the tests.
inline int ListenLocally(int& port) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  address.sin_port = htons(static_cast<uint16_t>(port));
  const int listening = socket(AF_INET, SOCK_STREAM, 0), on = 1;
  if (port)
    for (int shared : {SO_REUSEADDR, SO_REUSEPORT}) setsockopt(listening, SOL_SOCKET, shared, &on, sizeof on);
  if (bind(listening, reinterpret_cast<sockaddr*>(&address), size) || listen(listening, 16))
    throw std::runtime_error("no port for a test");
  getsockname(listening, reinterpret_cast<sockaddr*>(&address), &size);
  port = ntohs(address.sin_port);
  return listening;
}
