// The game's link to its server, and the window that stands while the player waits for an answer. As shipped there is
// no server: then nothing is sent, and nobody waits.
//
// NetConnector opens a connection, NetPacking makes frames of messages, NetRequest joins the two; NetPackage is a
// message.
#pragma once
#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/Net/NetRequest.h"

class NetSystem : public SystemBase {
 public:
  NetSystem() { UseFrames(kFrame); }

  bool HasServer() const { return !host.empty(); }
  void Connect();  // does nothing more when there is a connection
  void Connect(const std::string& toHost, int toPort);
  void Close() { tcp->Close(); }
  bool IsConnected() const { return tcp && tcp->IsConnected(); }

  // They connect by themselves. An answer handles itself; of others see "msg".
  void Send(NetPackage* request);
  void Send(std::string bytes);
  // Another link, which its owner looks after.
  Ref<NetRequest> CreateRequest(const std::string& toHost, int toPort, const std::string& packing,
                                std::function<void()> onConnected = nullptr);

  // Its own events.
  static constexpr const char* EVENT_CONNECTING = "connecting";
  static constexpr const char* EVENT_CONNECTED = "connected";
  static constexpr const char* EVENT_CLOSED = "closed";  // (reason)
  static constexpr const char* EVENT_ANY = "__msg";      // whatever came, but for the answer to a heartbeat
  static constexpr const char* EVENT_MSG = "msg";  // global: (name, message) that handles itself not; also by its name

  // Set in the template "App".
  std::string host;  // "example.org"
  int port = 9'191;
  int maxReconnectTimes = 3;
  float reconnectDelay = 1;  // seconds
  std::string package = "json", connector = "tcp";
  std::string encodeAlg = "aes-256-cbc", encodePwd = "tidepool 7.2";  // as the server has them

  Ref<NetRequest> tcp;

  Routine Prepare() override;

 protected:
  friend struct MembersOf<NetSystem>;
  void OnAwake() override;
  void OnUpdateHook() override;
  virtual void OnConnected();
  virtual void OnClosed(const std::string& reason);
  virtual void OnMessage(Args& args);

 private:
  void RegisterReplyTypes();
  void OnLost(const std::string& name, bool quiet, NetRequest::Lost how);
  void Reconnect();

  int reconnectTimes = 0;
  bool waiting_ = false;  // "UILoading" stands
  int lostTip_ = 0;       // what the player is to hear about what was lost in this frame
};
