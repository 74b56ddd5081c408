// A web server on this machine for one test. It answers one request for each connection, each on a thread of its own.
#pragma once
#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <functional>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

#include "tests/LocalPort.h"

// Accepts connections on a background thread and gives each one a thread of its own, which reads a
// request, hands it to the answer function and sends back what that returns. Answers can overlap,
// so whatever they share needs its own guard. The destructor waits for the threads, so an answer
// that blocks must watch ending.
class TestServer {
 public:
  using Answer = std::function<std::string(const std::string& request)>;  // the whole reply
  explicit TestServer(Answer answer, int port = 0) : answer_(std::move(answer)) {
    listening_ = ListenLocally(port);
    url = "http://127.0.0.1:" + std::to_string(port);
    accepting_ = std::thread([this] {
      for (int client; (client = accept(listening_, nullptr, nullptr)) >= 0;)
        talks_.emplace_back([this, client] { Talk(client); });
    });
  }
  ~TestServer() {
    ending = true;
    // Makes the blocked accept fail, which ends its loop. Once that thread is joined talks_ grows
    // no more and can be walked.
    shutdown(listening_, SHUT_RDWR);
    accepting_.join();
    for (auto& talk : talks_) talk.join();
    close(listening_);
  }
  static std::string Reply(const std::string& status, const std::string& body) {
    return "HTTP/1.1 " + status + "\r\nConnection: close\r\nContent-Length: " + std::to_string(body.size()) +
           "\r\n\r\n" + body;
  }
  std::string url;
  std::atomic<bool> ending = false;  // for answers that would wait for ever

 private:
  void Talk(int client) {
    std::string request;
    char block[4096];
    size_t head = request.npos, length = 0;
    // Reads until the head, its four closing bytes and the body are in: a head that ends at 100
    // with a length of 20 needs 124 bytes.
    while (head == request.npos || request.size() < head + 4 + length) {
      ssize_t n = recv(client, block, sizeof block, 0);
      if (n <= 0) break;
      request.append(block, static_cast<size_t>(n));
      if (head == request.npos && (head = request.find("\r\n\r\n")) != request.npos)
        if (size_t at = request.find("Content-Length: "); at < head) length = std::stoul(request.substr(at + 16));
    }
    std::string reply = answer_(request);
    send(client, reply.data(), reply.size(), MSG_NOSIGNAL);
    close(client);
  }

  Answer answer_;
  int listening_;
  std::thread accepting_;
  std::vector<std::thread> talks_;
};
