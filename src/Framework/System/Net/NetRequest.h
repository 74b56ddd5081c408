// A link to a server: a connector and a packing. It connects when something is to be sent, sends in the order given,
// and finds for each answer the request that it belongs to. A request gets its answer or is lost, never both kept open:
// when there is no connection for 10 seconds, when no answer comes for 20 or none that can be read, or when the link
// breaks in between. Only what merely reads is then asked once more.
#pragma once
#include <optional>

#include "Engine/Drive/Awaited.h"
#include "Framework/System/Net/NetConnector.h"
#include "Framework/System/Net/NetPackage.h"

class NetRequest : public Object {
 public:
  static constexpr double kConnectPatience = 10, kAnswerPatience = 20;  // seconds
  enum class Lost { NoConnection, NoAnswer, Unreadable, Broken };

  NetRequest(std::string_view packingName, std::string_view connectorName);

  void Connect();
  void Close() { connector_->Close(""); }
  bool IsConnected() const { return connector_->IsConnected(); }

  void Send(NetPackage* request);
  void Send(std::string bytes);  // a finished frame, to which no answer is due
  bool Waits() const;            // whether somebody sits and waits for an answer

  NetConnector* Connector() const { return connector_.Get(); }
  NetPacking* Packing() const { return packing_.Get(); }
  void SetCrypt(Ref<BaseCrypt> crypt);

  std::string host;
  int port = 0;

  std::function<void()> onConnected;  // after what had waited was sent
  std::function<void(const std::string& reason)> onClosed;
  std::function<void(const std::string& name)> onAnswered;  // any message that can be read, before it is handled
  std::function<void(const std::string& name, bool quiet, Lost how)> onLost;

 private:
  struct Outgoing {
    std::string bytes, answer;
    bool repeats = false, quiet = true;
    bool sent = false;
    double since = 0;  // it was sent, or given to us
    std::optional<Awaited> awaited;
  };
  void Add(Outgoing one);
  void SendWaiting();
  void OnConnected();
  void OnClosed(const std::string& reason);
  void OnData(std::string_view bytes);
  void OnAnswered(const std::string& name, bool readable);
  void OnTick();
  void Lose(const std::function<std::optional<Lost>(const Outgoing&)>& how);

  Ref<NetConnector> connector_;
  Ref<NetPacking> packing_;
  BufferBuilder received_;
  std::vector<Outgoing> outgoing_;  // not yet sent, or not yet answered
};
