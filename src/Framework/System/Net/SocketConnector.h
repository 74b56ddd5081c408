// A connection that the main thread looks after itself, once a frame and without waiting.
#pragma once
#include "Framework/System/Net/NetConnector.h"

class SocketConnector : public NetConnector {
 public:
  ~SocketConnector() override;
  using NetConnector::Connect;
  bool Connect() override;
  bool Send(std::string_view bytes) override;
  void Close(const std::string& reason) override;
  void Heartbeat() override;

 private:
  struct Lookup;  // what the thread that asks for the host shares with this one
  void ConnectNext(const std::string& lastError);
  void Receive();

  std::shared_ptr<Lookup> lookup_;
  std::vector<NetAddress> addresses_;  // not yet tried
  Socket socket_;
};
