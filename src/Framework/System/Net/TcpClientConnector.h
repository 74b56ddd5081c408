// A connection on a thread of its own, which hands everything that happens to the main thread.
#pragma once
#include <memory>

#include "Framework/System/Net/NetConnector.h"

class TcpClientConnector : public NetConnector {
 public:
  ~TcpClientConnector() override;
  using NetConnector::Connect;
  bool Connect() override;
  bool Send(std::string_view bytes) override;
  void Close(const std::string& reason) override;

 private:
  struct Link;  // one attempt and the connection that it becomes, shared by the two threads
  void Leave();
  void OnConnectDone();
  void OnReadDone();

  std::shared_ptr<Link> link_;
};
