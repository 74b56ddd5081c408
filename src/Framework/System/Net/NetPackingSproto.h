// Messages in the encoding of Sproto.h, for a server that speaks it. A protocol gives each request a number, and the
// classes of request and response; the response comes back to whoever sent the request:
//
//   NetPackingSproto::SetProtocol({{7, Type::Named("Ask"), Type::Named("Told")}});
//   PSproto::Send(ask, {this, &Oracle::OnTold});  // (Ref<Told>)
#pragma once
#include <map>

#include "Framework/System/Net/NetPackage.h"

struct SprotoRequest {
  int tag;
  const Type* request;
  const Type* response;  // none when there is no answer
};

class PSproto : public NetPackage {
 public:
  PSproto(Ref<Object> content, int number) : message(std::move(content)), tag(number) {}
  static void Send(const Ref<Object>& message, GameCallback cb);
  void Handle() override;  // for its callback, or else for the handler of its number
  NetPacking* GetNetPacking() const override;
  std::string Encode() const;

  Ref<Object> message;
  int tag;
  int session = nextSession++;
  GameCallback callback;

 private:
  static inline int nextSession = 0;
};

class NetPackingSproto : public NetPacking {
 public:
  static NetPackingSproto* Instance();
  static void SetProtocol(std::vector<SprotoRequest> protocol);

  std::string Pack(const Value& message) override;  // a PSproto, or an object of the protocol
  bool Cut(BufferBuilder& received, std::string& frame) override;
  void OnPackage(const std::string& frame, const Answered& answered) override;

  // Whose response is still to come.
  void RegisterSession(const Type* request, int64_t session, GameCallback cb);
  void RemoveSession(int64_t session) { sessions_.erase(session); }
  void ClearSessions() { sessions_.clear(); }

  // For what the server sends by itself.
  void SetHandler(const Type* request, GameCallback cb) { handlers_[TagOf(request)] = std::move(cb); }
  void RemoveHandler(const Type* request) { handlers_.erase(TagOf(request)); }
  GameCallback GetHandler(int tag) const;

  int TagOf(const Type* request) const;  // 0 for one that is not in the protocol

 private:
  struct Session {
    int tag;
    GameCallback callback;
  };
  Ref<Object> New(int tag, bool response) const;
  std::vector<SprotoRequest> protocol_;
  std::map<int64_t, Session> sessions_;
  std::map<int, GameCallback> handlers_;
};
