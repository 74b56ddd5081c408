/*
 * Keeps the game's link to its server and turns what happens on it into events, reconnects and the
 * loading window. OnAwake() makes the link; Prepare() hangs the handlers on it and registers the
 * reply types before the base class prepares. Sending connects first where needed, and a closed
 * link is reopened by a delayed call until the background attempts run out. A lost answer merely
 * notes a tip, which the next frame update shows.
 */
#include "Framework/System/Net/NetSystem.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(NetSystem, SystemBase, host, port, maxReconnectTimes, reconnectDelay, package, connector, encodeAlg, encodePwd,
        Reconnect)

void NetSystem::OnAwake() {
  SystemBase::OnAwake();
  tcp = Make<NetRequest>(package, connector);
  tcp->SetCrypt(CryptoUtility::CreateCrypt(encodeAlg, encodePwd));
}

Routine NetSystem::Prepare() {
  tcp->onConnected = [this] { OnConnected(); };
  tcp->onClosed = [this](const std::string& reason) { OnClosed(reason); };
  tcp->onLost = [this](const std::string& name, bool quiet, NetRequest::Lost how) { OnLost(name, quiet, how); };
  tcp->onAnswered = [this](const std::string& name) {
    if (name != NetPackingJson::HEARTBEAT_ID) EmitEvent(EVENT_ANY);
  };
  tcp->Packing()->AddMessageCallback({this, &NetSystem::OnMessage});
  RegisterReplyTypes();
  co_await SystemBase::Prepare();
}

// SRank answers CRank, and so comes under its number.
void NetSystem::RegisterReplyTypes() {
  NetPacking* packing = NetPackingJson::Instance();
  for (const Type* reply : Type::All()) {
    // The names alone pair the two: SRank without its S, behind a C, gives CRank, whose field
    // "sid" holds the number. A reply without such a class, or with an empty number, is logged and
    // left out.
    if (!reply->Is(Type::Of(typeid(PJsonRet))) || reply->ClassName() == "PJsonRet") continue;
    const Type* request = Type::Named("C" + std::string(reply->ClassName().substr(1)));
    const std::string id = request ? ReflectionUtility::GetFieldValue(request, "sid").ToStr() : "";
    if (id.empty())
      logError("no request belongs to {0}", {reply->ClassName()});
    else if (packing->PackageNamed(id) != reply)
      packing->AddNetPackage(id, reply);
  }
}

void NetSystem::Connect() {
  if (!HasServer()) return;
  // The link keeps its own copy of the address, and Reconnect() uses that copy: a changed host or
  // port counts only from the next Connect().
  tcp->host = host, tcp->port = port;
  EmitEvent(EVENT_CONNECTING);
  tcp->Connect();
}

void NetSystem::Connect(const std::string& toHost, int toPort) {
  host = toHost, port = toPort;
  Connect();
}

void NetSystem::Send(NetPackage* request) {
  if (!HasServer()) return;
  if (!IsConnected()) Connect();
  tcp->Send(request);
}

void NetSystem::Send(std::string bytes) {
  if (!HasServer()) return;
  if (!IsConnected()) Connect();
  tcp->Send(std::move(bytes));
}

Ref<NetRequest> NetSystem::CreateRequest(const std::string& toHost, int toPort, const std::string& packing,
                                         std::function<void()> onConnected) {
  auto request = Make<NetRequest>(packing, "tcp");
  request->host = toHost, request->port = toPort;
  request->onConnected = std::move(onConnected);
  return request;
}

void NetSystem::OnConnected() {
  log("net connected.");
  reconnectTimes = 0;
  CancelCalls("Reconnect");
  EmitEvent(EVENT_CONNECTED);
}

// In the background ever more seldom, and then no more; at once again and again while somebody waits.
void NetSystem::OnClosed(const std::string& reason) {
  log("net closed: {0}", {reason});
  CancelCalls("Reconnect");
  // With a reconnectDelay of 1 and nobody waiting, reconnectTimes of 0, 1 and 2 give 5, 10 and 15
  // seconds. The call still pending is cancelled first, so that two closings do not leave two
  // timers.
  CallLater("Reconnect", reconnectDelay * static_cast<float>(tcp->Waits() ? 1 : reconnectTimes * 5 + 5));
  EmitEvent(EVENT_CLOSED, {reason});
}

void NetSystem::Reconnect() {
  // Attempts count only while nobody waits, as && stops before the increment. With a maximum of 3
  // the fourth call gives up; OnConnected() starts the count afresh.
  if (!tcp->Waits() && ++reconnectTimes > maxReconnectTimes)
    return log("reconnect max times, still failed, try later.");
  log("reconnect {0}..", {reconnectTimes});
  tcp->Connect();
}

void NetSystem::OnMessage(Args& args) {
  const std::string name = args.at(0).ToStr();
  const Value data = args.size() > 1 ? args[1] : Value();
  EmitEvent(name, {data});
  Common::Emit(EVENT_MSG, {name, data});
}

void NetSystem::OnLost(const std::string& name, bool quiet, NetRequest::Lost how) {
  constexpr int kTips[] = {19000, 3905, 19006, 3123};  // by `how`
  log("no answer to {0}", {name});
  // Several losses in one frame give one tip, that of the last one that was not quiet.
  if (!quiet) lostTip_ = kTips[static_cast<size_t>(how)];
  if (const Type* reply = tcp->Packing()->PackageNamed(name)) As<PJsonRet>(reply->New())->OnLost();
}

void NetSystem::OnUpdateHook() {
  if (int tip = std::exchange(lostTip_, 0)) UITip::ShowTip(tip);
  if (waiting_ == tcp->Waits()) return;
  waiting_ = !waiting_;
  auto ui = App()->UI();
  if (!waiting_) return ui->Hide("UILoading");
  if (auto loading = ui->Show("UILoading", ui->GetContainer(WindowLevel::Front5)->container()))
    loading->CancelCalls("OnTimeout");  // the link has its own patience
}
