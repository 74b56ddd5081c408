// What a player waits for at a server on this machine, beside the same enciphered bytes over a bare socket: a board of
// a hundred rows until it stands in its window, and a life of 1 MB, sent and fetched. And a tap on the title while a
// server never answers.
#include <benchmark/benchmark.h>

#include <array>

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Net/NetHandler.h"
#include "bench/Life.h"
#include "tests/GameServer.h"

namespace {
// Another one each time, as another tab has it: other people, in another order.
std::string Board(int number) {
  static const char* const names[] = {"两水", "青石渡", "林间客", "沈长河", "小满"};
  std::string rows;
  for (int i = 0; i < 100; ++i)
    rows += (i ? "," : "") + std::string(R"({"rid": ")") + std::to_string(100 + number * 7 + i) + R"(", "score": ")" +
            std::to_string(9876543 - i * 5321 - number * 1234) + R"(", "name": ")" + names[(i + number) % 5] +
            std::to_string(i) + R"(", "icon": "7"})";
  return R"({"my": 5, "session": 0, "ranks": [)" + rows + "]}";
}

// A life as JSON inside JSON: every quote is escaped.
std::string Story() {
  std::string life;
  for (int i = 0; life.size() < 1 << 20; ++i)
    life += "{\\\"id\\\":" + std::to_string(i) + ",\\\"name\\\":\\\"两水\\\"},";
  return life;
}

void BareSocket(benchmark::State& state, const std::string& asked, const std::string& told) {
  GameServer server;
  server.answers["7"] = told;
  const std::string question = GameServer::Frame(R"({"_id":"7","x":")" + asked + "\"}");
  const size_t answer = GameServer::Frame(R"({"_id": "7", )" + told.substr(1)).size();
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  address.sin_port = htons(static_cast<uint16_t>(server.port));
  const int client = socket(AF_INET, SOCK_STREAM, 0);
  if (connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address)) return state.SkipWithError("no server");
  std::string block(1 << 18, '\0');
  for (auto _ : state) {
    for (size_t sent = 0; sent < question.size();)
      sent += static_cast<size_t>(send(client, question.data() + sent, question.size() - sent, 0));
    for (size_t read = 0; read < answer;) read += static_cast<size_t>(recv(client, block.data(), block.size(), 0));
  }
  close(client);
}

struct Joined {
  Joined() {
    server.Join(App::Net());
    App::Data()->token = "t";
    App::Data()->SetRid("5");
  }
  // Until the answer has been handled.
  void Answer(const char* event) {
    bool told = false;
    Common::Once(event, {App::Instance(), [&] { told = true; }});
    while (!told) MainLoop::Step(1e-5);
  }
  Life::Files files;
  Driver driver;
  GameServer server;
};

void BoardBare(benchmark::State& state) { BareSocket(state, "", Board(0)); }
void BoardInItsWindow(benchmark::State& state) {
  Joined game;
  game.server.answer = [boards = std::array{Board(0), Board(1)}, next = 0u](auto& id, auto&) mutable {
    return id == "201" ? boards[next++ % 2] : "";
  };
  App::UI()->Show("UIRankNet");
  game.driver.Settle();
  for (auto _ : state) {
    NetHandler::SendRank(0, ".power", "", 0, true);
    game.Answer(NetHandler::EVENT_RANK);  // and the same frame lays the list out
  }
}

void LifeBare(benchmark::State& state) { BareSocket(state, Story(), R"({"code": 0})"); }
void LifeSent(benchmark::State& state) {
  Joined game;
  const std::string life = Replace(Story(), "\\", "");
  App::Data()->SetUserRecTimes(1000000);
  for (auto _ : state) {
    NetHandler::SendRecordSet(life, "def");
    game.Answer("user_rec_times");
  }
}

void FetchBare(benchmark::State& state) { BareSocket(state, "", R"({"other": "1", "rec": ")" + Story() + "\"}"); }
void LifeFetched(benchmark::State& state) {
  Joined game;
  game.server.answers["107"] = R"({"other": "1", "rec": ")" + Story() + "\"}";
  for (auto _ : state) {
    NetHandler::SendRecordRankGet("1", ".power");
    game.Answer(NetHandler::EVENT_REC_RANK);
  }
}

void TapOnTheTitle(benchmark::State& state) {
  Life::Files files;
  Driver driver;
  GameServer server;
  server.silent = true;
  if (state.range(0)) {
    server.Join(App::Net());
    NetHandler::SendOnline();
  }
  for (auto _ : state) {
    driver.Tap("start");
    state.PauseTiming();
    driver.Key("Escape");
    state.ResumeTiming();
  }
}
}  // namespace

BENCHMARK(BoardBare)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(BoardInItsWindow)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(LifeBare)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(LifeSent)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(FetchBare)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(LifeFetched)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(TapOnTheTitle)->ArgName("silent server")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();
