// The game's server on this machine, for one test. It frames and deciphers by itself, so that a mistake of the game's
// classes does not go unseen. What it answers is JSON without "_id":
//
//   GameServer server;
//   server.answers["201"] = R"({"ranks": [], "my": 3})";
//   server.Join(App::Net());
//   ... EXPECT_EQ(server.Asked("201").size(), 1u);
//
// It takes requests and speaks on threads of its own; what it was asked is kept as the texts that came.
#pragma once
#include <arpa/inet.h>
#include <openssl/evp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <map>
#include <mutex>
#include <stdexcept>
#include <string>
#include <thread>
#include <vector>

#include "tests/LocalPort.h"

class GameServer {
 public:
  explicit GameServer(int given = 0) : port(given) {
    listening_ = ListenLocally(port);
    accepting_ = std::thread([this] {
      for (int client; (client = accept(listening_, nullptr, nullptr)) >= 0;) {
        std::lock_guard guard(lock_);
        clients_.push_back(client);
        talks_.emplace_back([this, client] { Talk(client); });
      }
    });
  }
  ~GameServer() {
    ending_ = true;
    shutdown(listening_, SHUT_RDWR);
    accepting_.join();
    Break();
    for (auto& talk : talks_) talk.join();
    for (int client : clients_) close(client);
    close(listening_);
  }

  // Set before the game connects, or with `Set`. Without an answer it says {"code": 0}.
  std::map<std::string, std::string> answers;
  std::function<std::string(const std::string& id, const std::string& request)> answer;  // instead, unless it is empty
  void Set(const std::string& id, const std::string& reply) {
    std::lock_guard guard(lock_);
    answers[id] = reply;
  }
  // For a server of another language: whatever has come and makes a message is taken away, and answered with bytes.
  std::function<std::string(std::string& come)> speaks;
  std::atomic<bool> silent = false;
  std::atomic<int> delay = 0;                 // milliseconds before each answer
  std::atomic<bool> breaksWhenAsked = false;  // instead of an answer

  std::vector<std::string> Asked(const std::string& id) {
    std::lock_guard guard(lock_);
    return asked_[id];
  }
  std::string received;  // the bytes of all frames; read it when nobody speaks
  int Connections() {
    std::lock_guard guard(lock_);
    return static_cast<int>(clients_.size());
  }
  void Break() {
    std::lock_guard guard(lock_);
    for (int client : clients_) shutdown(client, SHUT_RDWR);
  }
  void SendBytes(const std::string& bytes) {  // to all
    std::lock_guard guard(lock_);
    for (int client : clients_) send(client, bytes.data(), bytes.size(), MSG_NOSIGNAL);
  }
  void Say(const std::string& json) { SendBytes(Frame(json)); }

  template <class Net>
  void Join(Net&& net) {
    net->host = "127.0.0.1", net->port = port;
  }
  int port;

  static std::string Frame(const std::string& text) {
    const std::string body = Cipher(text, true);
    const uint32_t length = htonl(static_cast<uint32_t>(body.size()));
    return std::string(reinterpret_cast<const char*>(&length), 4) + body;
  }
  static std::string Cipher(const std::string& bytes, bool encrypt) {
    const std::string password = "tidepool 7.2";
    unsigned char key[32], iv[16];
    EVP_Digest(password.data(), password.size(), key, nullptr, EVP_sha256(), nullptr);
    EVP_Digest(password.data(), password.size(), iv, nullptr, EVP_md5(), nullptr);
    std::string out(bytes.size() + 16, '\0');
    int first = 0, last = 0;
    EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
    EVP_CipherInit_ex(cipher, EVP_aes_256_cbc(), nullptr, key, iv, encrypt);
    EVP_CipherUpdate(cipher, reinterpret_cast<unsigned char*>(out.data()), &first,
                     reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<int>(bytes.size()));
    const bool good = EVP_CipherFinal_ex(cipher, reinterpret_cast<unsigned char*>(out.data()) + first, &last);
    EVP_CIPHER_CTX_free(cipher);
    if (!good) throw std::runtime_error("the game enciphers in another way");
    out.resize(static_cast<size_t>(first + last));
    return out;
  }
  // A text member of a request.
  static std::string Member(const std::string& json, const std::string& name) {
    const size_t at = json.find("\"" + name + "\":\"");
    if (at == json.npos) return "";
    const size_t begin = at + name.size() + 4;
    return json.substr(begin, json.find('"', begin) - begin);
  }

 private:
  bool Read(int client, char* to, size_t size) {
    for (ssize_t n; size; to += n, size -= static_cast<size_t>(n))
      if ((n = recv(client, to, size, 0)) <= 0) return false;
    return true;
  }
  void TalkOtherwise(int client) {
    std::string come;
    char block[4096];
    for (ssize_t n; (n = recv(client, block, sizeof block, 0)) > 0;) {
      come.append(block, static_cast<size_t>(n));
      if (const std::string told = speaks(come); !told.empty()) send(client, told.data(), told.size(), MSG_NOSIGNAL);
    }
  }
  void Talk(int client) {
    if (speaks) return TalkOtherwise(client);
    uint32_t length = 0;
    while (Read(client, reinterpret_cast<char*>(&length), 4)) {
      std::string body(ntohl(length), '\0');
      if (!Read(client, body.data(), body.size())) return;
      const std::string request = Cipher(body, false), id = Member(request, "_id");
      {
        std::lock_guard guard(lock_);
        received += std::string(reinterpret_cast<const char*>(&length), 4) + body;
        asked_[id].push_back(request);
      }
      if (id == "hb" || silent) continue;
      for (int waited = 0; waited < delay && !ending_; ++waited)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      if (breaksWhenAsked) {
        shutdown(client, SHUT_RDWR);
        return;
      }
      std::string reply = answer ? answer(id, request) : "";
      std::lock_guard guard(lock_);
      if (reply.empty()) reply = answers.contains(id) ? answers[id] : R"({"code": 0})";
      reply.insert(1, "\"_id\": \"" + id + "\"" + (reply == "{}" ? "" : ", "));
      const std::string frame = Frame(reply);
      for (size_t sent = 0; sent < frame.size();) {
        const ssize_t n = send(client, frame.data() + sent, frame.size() - sent, MSG_NOSIGNAL);
        if (n <= 0) return;
        sent += static_cast<size_t>(n);
      }
    }
  }

  int listening_;
  std::atomic<bool> ending_ = false;
  std::mutex lock_;  // for what stands below, and the answers
  std::vector<int> clients_;
  std::vector<std::thread> talks_;
  std::map<std::string, std::vector<std::string>> asked_;
  std::thread accepting_;
};
