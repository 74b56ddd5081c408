/*
 * Gives each connection attempt a detached thread that looks up the host, connects, sends and
 * reads. Connector and thread share a Link: the buffers are behind its lock, while its owner
 * pointer belongs to the main thread. The thread reports by queueing calls there, and these do
 * nothing once Leave() has cleared the owner. Closing thus never waits for the thread, which finds
 * the end mark when it is woken and lets go of the Link itself.
 */
#include "Framework/System/Net/TcpClientConnector.h"

#include <poll.h>
#include <sys/eventfd.h>
#include <unistd.h>

#include <cerrno>
#include <mutex>
#include <thread>

#include "Engine/Core/Log.h"
#include "Framework/Common/Loom.h"

namespace {
constexpr size_t kMostUnread = 16 << 20;  // a server that talks faster than the game listens has to wait
}

struct TcpClientConnector::Link : std::enable_shared_from_this<Link> {
  Link(TcpClientConnector* connector) : owner(connector), host(connector->host), port(connector->port) {}
  ~Link() { close(wake); }

  TcpClientConnector* owner;  // none once it was given up; only the main thread looks at it
  const std::string host;
  const int port;
  const int wake = eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC);
  std::mutex lock;  // for the rest
  std::string toSend, received;
  int direct = -1;  // the socket, while it is connected and the thread has nothing left to send
  bool ended = false;

  void Wake() const { eventfd_write(wake, 1); }
  void Report(std::function<void(TcpClientConnector&)> what) {
    Loom::QueueOnMainThread([self = shared_from_this(), what = std::move(what)] {
      // The reference keeps the connector alive while its handlers run, even if one of them drops
      // it.
      if (Ref<TcpClientConnector> to = self->owner) what(*to);
    });
  }
  void ReportEnd(const std::string& reason) {
    Report([reason](TcpClientConnector& to) { to.Close(reason); });
  }

  // What the system takes at once needs no turn of the thread, which sends the rest and finds out what is wrong.
  void Send(std::string_view bytes) {
    std::lock_guard guard(lock);
    // Bytes may go straight to the socket only when none are queued, or they would overtake the
    // earlier ones. A failed send counts as 0 bytes taken: all of it is queued, and the thread
    // meets the error.
    if (direct >= 0 && toSend.empty())
      bytes.remove_prefix(
          static_cast<size_t>(std::max<ssize_t>(0, send(direct, bytes.data(), bytes.size(), MSG_NOSIGNAL))));
    if (bytes.empty()) return;
    toSend += bytes;
    Wake();
  }

  // --- On its thread
  void Run() {
    const char* doing = "Get host address error: ";
    try {
      const auto addresses = ResolveHost(host, port);
      doing = "Connect error: ";
      Socket socket = ConnectTo(addresses);
      // An empty socket means that the attempt was given up, so there is nobody to tell.
      if (!socket) return;
      Report([](TcpClientConnector& to) { to.OnConnectDone(); });
      Talk(socket);
      // Must come while the socket is still open; afterwards the main thread could send to a
      // descriptor that is closed or belongs to something else.
      NoMoreDirect();
    } catch (const SocketError& e) {
      ReportEnd(doing + std::string(e.what()));
    }
  }

  // Waits until one of these events holds, or anybody wakes the thread.
  int Wait(const Socket& socket, int events, int milliseconds) {
    pollfd all[] = {{socket.Fd(), static_cast<short>(events), 0}, {wake, POLLIN, 0}};
    poll(all, 2, milliseconds);
    eventfd_t ignored;
    // The counter keeps a wake that comes before poll(), so none is lost between unlocking and
    // waiting. It has to be read, or every later poll() would return at once.
    if (all[1].revents) eventfd_read(wake, &ignored);
    return all[0].revents;
  }
  void NoMoreDirect() {
    std::lock_guard guard(lock);
    direct = -1;
  }
  bool Ended() {
    std::lock_guard guard(lock);
    return ended;
  }

  Socket ConnectTo(const std::vector<NetAddress>& addresses) {
    std::string error = "no address";
    for (const NetAddress& address : addresses) {
      try {
        Socket socket = Socket::To(address);
        const int now = Wait(socket, POLLOUT, static_cast<int>(CONNECT_TIMEOUT * 1000));
        // Leave() wakes the thread as well, so this is checked before 0 events are taken for a
        // timeout.
        if (Ended()) return {};
        error = now ? socket.Error() : "it took too long";
        if (error.empty()) return socket;
      } catch (const SocketError& e) {
        error = e.what();
      }
    }
    throw SocketError(error);
  }

  void Talk(const Socket& socket) {
    std::string sending;
    size_t sent = 0;
    std::vector<char> block(1 << 18);
    for (;;) {
      size_t unread;
      {
        std::lock_guard guard(lock);
        if (ended) return;
        // Taking the queue and setting direct happen under one lock: the main thread sees either
        // waiting bytes or a closed direct way, and the order of the bytes holds.
        if (sent == sending.size()) sending = std::exchange(toSend, ""), sent = 0;
        direct = sending.empty() ? socket.Fd() : -1;
        unread = received.size();
      }
      // With 16 MiB unread the thread stops asking for input, and the system's own buffers then
      // slow the server down.
      const int now = Wait(socket, (sent < sending.size() ? POLLOUT : 0) | (unread < kMostUnread ? POLLIN : 0), -1);
      if (now & POLLOUT) {
        const ssize_t n = send(socket.Fd(), sending.data() + sent, sending.size() - sent, MSG_NOSIGNAL);
        if (n < 0 && errno != EWOULDBLOCK) return ReportEnd("Send error: " + std::string(strerror(errno)));
        sent += static_cast<size_t>(std::max<ssize_t>(n, 0));
      }
      if (now & (POLLIN | POLLHUP | POLLERR)) {
        const ssize_t n = recv(socket.Fd(), block.data(), block.size(), 0);
        if (n == 0) return ReportEnd("Connection is closed by server.");
        if (n > 0)
          Received({block.data(), static_cast<size_t>(n)});
        else if (errno != EWOULDBLOCK)
          return ReportEnd("Read error: " + std::string(strerror(errno)));
      }
    }
  }

  void Received(std::string_view bytes) {
    bool first;
    {
      std::lock_guard guard(lock);
      first = received.empty();
      received += bytes;
    }
    // One report covers all that gathers until OnReadDone() empties the buffer; only the first
    // bytes after that need another.
    if (first) Report([](TcpClientConnector& to) { to.OnReadDone(); });
  }
};

TcpClientConnector::~TcpClientConnector() { Leave(); }

bool TcpClientConnector::Connect() {
  if (state != ConnectState::Closed) return true;
  state = ConnectState::Connecting;
  Log::Info("connect {0}:{1}..", {host, port});
  link_ = std::make_shared<Link>(this);
  std::thread([link = link_] { link->Run(); }).detach();
  return true;
}

void TcpClientConnector::OnConnectDone() {
  state = ConnectState::Connected;
  if (onConnected) onConnected();
}

void TcpClientConnector::OnReadDone() {
  std::string bytes;
  {
    std::lock_guard guard(link_->lock);
    bytes.swap(link_->received);
  }
  // The thread may have stopped reading at this size and waits without a limit, so it must be
  // woken. This comes before onData, whose handler may close the link and clear link_.
  if (bytes.size() >= kMostUnread) link_->Wake();
  if (onData) onData(bytes);
}

bool TcpClientConnector::Send(std::string_view bytes) {
  if (!IsConnected()) return false;
  link_->Send(bytes);
  // True means taken over, not sent; a later error arrives through Close().
  return true;
}

void TcpClientConnector::Leave() {
  if (!link_) return;
  link_->owner = nullptr;
  {
    // Waking comes after the mark, so that the thread finds it set when it looks.
    std::lock_guard guard(link_->lock);
    link_->ended = true;
  }
  link_->Wake();
  link_ = nullptr;
}

void TcpClientConnector::Close(const std::string& reason) {
  if (state == ConnectState::Closed) return;
  Leave();
  state = ConnectState::Closed;
  if (onClosed) onClosed(reason);
}
