/*
 * Runs the client's networking against a GameServer on the same machine: a request is packed into
 * a frame, sent over a link, answered, and the unpacked answer ends in Handle, or in OnLost when
 * none can come. Both kinds of answer write to one static list, which SetUp empties and the tests
 * compare. Game time moves only when the main loop is stepped. Until therefore pairs tiny steps
 * with real sleep, so that sockets can work, while Pass jumps ahead to reach time limits.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Log.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/System/Net/NetPackingSproto.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/Net/Sproto.h"
#include "Framework/System/UI/UISystem.h"
#include "tests/GameServer.h"

// The text and the number are written in the order of MEMBERS, and sid follows them as "_id".
struct CTestAsk : PJson {
  static inline std::string sid = "7001";
  std::string what;
  int count = 0;
};
struct STestAsk : PJsonRet {
  std::string told;
  std::vector<int> list;
  // An answer that arrives is handled even if its code is a refusal; any code but 0 counts as one.
  void Handle() override { heard.push_back(code ? "refused " + std::to_string(code) : told); }
  void OnLost() override { heard.push_back("lost"); }
  static inline std::vector<std::string> heard;
};
struct CTestRead : CTestAsk {
  static inline std::string sid = "7002";
  // After a broken link only such a request is sent again by itself. A plain CTestAsk is reported
  // lost instead, as the server may already have acted on it.
  bool OnlyReads() const override { return true; }
};
// Inherits the static list too, so answers to 7001 and 7002 appear in one list in the order they
// came.
struct STestRead : STestAsk {};
MEMBERS(CTestAsk, PJson, sid, what, count)
MEMBERS(STestAsk, PJsonRet, told, list)
MEMBERS(CTestRead, CTestAsk, sid)
MEMBERS(STestRead, STestAsk)

struct SprotoPerson : Object {
  std::string name;
  int age = 0;
  bool marital = false;
  std::vector<Ref<SprotoPerson>> children;
  std::vector<int64_t> numbers;
  std::vector<std::string> titles;
  // The underscore is needed because friend is a C++ keyword.
  Ref<SprotoPerson> friend_;
  int64_t last = 0;
};
// The same first three fields as SprotoPerson. Sproto numbers fields by their place in MEMBERS, so
// that order is part of what goes over the wire.
struct SprotoThree : Object {
  std::string name;
  int age = 0;
  bool marital = false;
};
MEMBERS(SprotoPerson, Object, name, age, marital, children, numbers, titles, friend_, last)
MEMBERS(SprotoThree, Object, name, age, marital)

namespace {
using Texts = std::vector<std::string>;

// The parameter names the connector. Only the TEST_P tests have one; the TEST_F tests share the
// set-up but must not call GetParam().
struct NetTest : testing::TestWithParam<const char*> {
  void SetUp() override {
    // Starting takes several frames, so the loop is stepped until the App reports that it has
    // started, and only then is the net fetched.
    App::Launch()->testOpenScene = true;
    while (!App::Started()) MainLoop::Step(0.02);
    net = App::Net();
    STestAsk::heard.clear();
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    // The packings are single instances that outlive a test, and a cipher left in them would
    // change the frames of the next one.
    NetPackingText::Instance()->SetCrypt(nullptr);
    NetPackingSproto::Instance()->SetCrypt(nullptr);
  }
  // In real time, until it holds.
  static bool Until(const std::function<bool()>& holds) {
    // Gives up after 3000 rounds, at least three real seconds but only about three of game time,
    // so long time limits do not run out meanwhile.
    for (int i = 0; i < 3000 && !holds(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      MainLoop::Step(0.001);
    }
    // The condition is asked once more here, so it must bear being called repeatedly.
    return holds();
  }
  static void Pass(double seconds) {
    // Rounds up to half seconds: Pass(0.7) makes two steps and lets a whole second go by.
    for (; seconds > 0; seconds -= 0.5) MainLoop::Step(0.5);
  }
  template <class T>
  static void Ask(const std::string& what) {
    auto ask = Make<T>();
    ask->what = what;
    ask->Send();
  }
  Weak<NetSystem> net;
};
}  // namespace

TEST_F(NetTest, IsSilentWithoutAServer) {
  Ask<CTestAsk>("anything");
  net->Connect();
  EXPECT_FALSE(net->tcp->Waits());
  EXPECT_EQ(net->tcp->Connector()->State(), NetConnector::ConnectState::Closed);
}

TEST_F(NetTest, SpeaksAsServersKnowIt) {
  auto* json = NetPackingJson::Instance();
  // The first four bytes are the length, high byte first: 0x10, for the 16 bytes that follow.
  EXPECT_EQ(Hex(json->HeartbeatBytes()), "00000010477ad1d7bde0c2798c44894998073a32");
  auto ask = Make<CTestAsk>();
  ask->what = "两水";
  EXPECT_EQ(ask->Pack(), GameServer::Frame(R"({"what":"两水","count":0,"_id":"7001"})"));
}

// Both connectors, and whatever pieces the bytes come in.
TEST_P(NetTest, ExchangesMessages) {
  GameServer server;
  server.answers["7001"] = R"({"told": "well", "list": [1, 2], "unknown": {}})";
  auto link = Make<NetRequest>("json", GetParam());
  link->host = "127.0.0.1", link->port = server.port;
  // Nothing is connected yet. The link keeps all three requests and sends them in order once it
  // is.
  for (const char* what : {"a", "b", "c"}) {
    auto ask = Make<CTestAsk>();
    ask->what = what;
    link->Send(ask.Get());
  }
  EXPECT_TRUE(link->Waits());
  ASSERT_TRUE(Until([&] { return !link->Waits(); }));
  EXPECT_EQ(STestAsk::heard, Texts({"well", "well", "well"}));
  const auto asked = server.Asked("7001");
  ASSERT_EQ(asked.size(), 3u);
  EXPECT_EQ(GameServer::Member(asked[0], "what"), "a");
  EXPECT_EQ(GameServer::Member(asked[2], "what"), "c");

  // What nobody knows goes to the event; what cannot be read is left out, and the next is heard.
  Texts others;
  auto owner = Make<Object>();
  Common::On("msg", {owner.Get(), [&](Args& args) { others.push_back(args[0].ToStr() + args[1]["x"].ToStr()); }});
  // Five frames: an id without a message type, an array, a list that is a text, three bytes that
  // are no JSON, and a proper refusal. The explicit length 7 is needed because a plain literal
  // would end at its first zero byte.
  std::string bytes = GameServer::Frame(R"({"_id": 900, "x": "y"})") + GameServer::Frame("[1]") +
                      GameServer::Frame(R"({"_id": "7001", "list": "none"})") + std::string("\0\0\0\3abc", 7) +
                      GameServer::Frame(R"({"_id": "7001", "code": 3})");
  // One byte for each step, so every frame has to be assembled from pieces, its length included.
  for (char c : bytes) {
    server.SendBytes(std::string(1, c));
    MainLoop::Step(0.001);
  }
  ASSERT_TRUE(Until([&] { return STestAsk::heard.size() == 4; }));
  EXPECT_EQ(STestAsk::heard.back(), "refused 3");
  EXPECT_EQ(others, Texts({"900y"}));

  // Of what cannot be read, the log has no word.
  std::string log;
  const int listener = Log::Listen([&](const Log::Line& line) { log += line.text; });
  // Each unreadable message carries the word s3cret where a careless error text would quote it.
  // The log may name the message's number but not its content.
  server.Say(R"({"_id": "7001", "code": "s3cret"})");
  server.Say(R"({"_id": "7001", "list": ["s3cret"]})");
  server.Say(R"({"_id": "900", "s3cret": })");
  // A reader that simply recursed would run out of stack on a million open brackets.
  server.Say(R"({"deep":)" + std::string(1'000'000, '['));
  server.Say(R"({"code": 4, "_id": "7001"})");
  ASSERT_TRUE(Until([&] { return STestAsk::heard.size() == 5; }));
  Log::Unlisten(listener);
  EXPECT_NE(log.find("number 7001, "), log.npos);
  EXPECT_EQ(log.find("s3cret"), log.npos) << log;

  std::string why;
  link->onClosed = [&](const std::string& reason) { why = reason; };
  // As a length, high byte first, this is 0x7f000000 = 2130706432. The link must close at once
  // instead of waiting for that many bytes.
  server.SendBytes({0x7f, 0, 0, 0});
  EXPECT_TRUE(Until([&] { return !link->IsConnected(); }));
  EXPECT_EQ(why, "a frame of 2130706432 bytes");
}
// The same way for a server that speaks otherwise: texts with an end, and a small protocol of Sproto.
TEST_P(NetTest, SpeaksOtherLanguages) {
  const Ref<BaseCrypt> cipher = CryptoUtility::CreateCrypt("aes-256-cbc", "tidepool 7.2");
  const auto linked = [&](const char* packing, const GameServer& server) {
    auto link = Make<NetRequest>(packing, GetParam());
    link->SetCrypt(cipher);
    link->host = "127.0.0.1", link->port = server.port;
    return link;
  };
  Texts heard;
  const auto owner = Make<Object>();

  GameServer texts;
  // Gets everything received so far, removes one whole message and returns the reply, or returns
  // an empty text while the end is still missing. The reply holds two messages, so one read may
  // bring both.
  texts.speaks = [](std::string& come) {
    const size_t end = come.find("\r\n\r\n");
    if (end == come.npos) return std::string();
    const std::string asked = GameServer::Cipher(come.substr(0, end), false);
    come.erase(0, end + 4);
    return GameServer::Cipher(asked + "?", true) + "\r\n\r\n" + GameServer::Cipher("水", true) + "\r\n\r\n";
  };
  auto link = linked("text", texts);
  link->Packing()->AddMessageCallback({owner.Get(), [&](Args& args) { heard.push_back(args[0].ToStr()); }});
  link->Send(link->Packing()->Pack("两"));
  EXPECT_TRUE(Until([&] { return heard.size() == 2; }));
  EXPECT_EQ(heard, Texts({"两?", "水"}));

  // Header: two fields, type 5 and a session. Answer: the session alone, and somebody called Bob.
  GameServer people;
  people.speaks = [](std::string& come) {
    // Two bytes of length, high byte first, then the encrypted package; until all of it is there
    // nothing is taken.
    const size_t length = come.size() < 2 ? 0 : static_cast<size_t>(come[0] << 8 | static_cast<uint8_t>(come[1]));
    if (!length || come.size() < 2 + length) return std::string();
    const std::string packed = GameServer::Cipher(come.substr(2, length), false);
    come.clear();
    // 02 00 0c 00 SS SS 03 00: of these eight bytes the first tells which are not 0.
    const std::string session = packed.substr(3, packed[0] & 0x20 ? 2 : 1);
    // Two header fields: the odd value 1 skips the type, and the session is sent back as it came.
    // The body has one field whose data follows, three bytes long. Together that is 17 bytes,
    // filled up to 24 because packing works on groups of eight.
    std::string body = std::string("\2\0\1\0", 4) + session + std::string(2 - session.size(), '\0') +
                       std::string("\1\0\0\0\3\0\0\0Bob", 11);
    body.resize(24);
    const std::string told = GameServer::Cipher("\xff\2" + body, true);  // three times eight bytes as they are
    // The high byte of the length is fixed at 0, so the encrypted reply must stay below 256 bytes.
    return std::string{'\0', static_cast<char>(told.size())} + told;
  };
  const Type* ask = Type::Named("SprotoThree");
  NetPackingSproto::SetProtocol({{5, ask, Type::Named("SprotoPerson")}});
  link = linked("sproto", people);
  for (int i = 0; i < 2; ++i) {
    auto alice = Make<SprotoThree>();
    alice->name = "Alice";
    auto package = Make<PSproto>(alice, 5);
    // Registered before sending, so that the answer finds its callback by the session number.
    NetPackingSproto::Instance()->RegisterSession(
        ask, package->session,
        {owner.Get(), [&](Args& args) { heard.push_back(GetMember(args[0].ToObject(), "name").ToStr()); }});
    link->Send(package.Get());
    // Two texts were heard before, so the rounds wait for a third and a fourth entry.
    EXPECT_TRUE(Until([&] { return heard.size() == 3u + static_cast<size_t>(i); }));
  }
  EXPECT_EQ(heard.back(), "Bob");
}
INSTANTIATE_TEST_SUITE_P(Connectors, NetTest, testing::Values("tcp", "socket"));

// Each link puts its own pieces together.
TEST_F(NetTest, HasASecondLink) {
  GameServer first, second;
  first.silent = true;
  first.Join(net);
  second.answers["7001"] = R"({"told": "second"})";
  Ask<CTestAsk>("a");
  ASSERT_TRUE(Until([&] { return first.Asked("7001").size() == 1; }));
  const std::string frame = GameServer::Frame(R"({"_id": "7001", "told": "first"})");
  // Nine bytes are the length and the first five of the JSON. They stay behind in the first link
  // while the second receives a whole answer; a shared buffer would mix the two.
  first.SendBytes(frame.substr(0, 9));
  bool connected = false;
  auto link = net->CreateRequest("127.0.0.1", second.port, "json", [&] { connected = true; });
  auto ask = Make<CTestAsk>();
  link->Send(ask.Get());
  ASSERT_TRUE(Until([&] { return !link->Waits(); }));
  EXPECT_TRUE(connected);
  first.SendBytes(frame.substr(9));
  ASSERT_TRUE(Until([&] { return STestAsk::heard.size() == 2; }));
  EXPECT_EQ(STestAsk::heard, Texts({"second", "first"}));
}

TEST_F(NetTest, GivesUpVisiblyAndOnce) {
  GameServer server;
  server.Join(net);
  server.silent = true;
  Ask<CTestAsk>("a");
  Ask<CTestRead>("b");
  // Requests go out in order, so once the second has arrived the first has too, and the break
  // finds both unanswered.
  ASSERT_TRUE(Until([&] { return server.Asked("7002").size() == 1; }));
  EXPECT_TRUE(App::UI()->IsShowing("UILoading"));

  // The link breaks: what only reads is asked again, by itself.
  server.Break();
  ASSERT_TRUE(Until([&] { return !net->IsConnected(); }));
  EXPECT_EQ(STestAsk::heard, Texts({"lost"}));
  // Asking again takes some game time, which Until alone would pass only slowly.
  Pass(1);
  ASSERT_TRUE(Until([&] { return server.Asked("7002").size() == 2; }));
  EXPECT_EQ(server.Asked("7001").size(), 1u);
  EXPECT_TRUE(App::UI()->IsShowing("UILoading"));
  // The repeated question stays unanswered as well, and when patience ends it is lost and the
  // loading window goes.
  Pass(NetRequest::kAnswerPatience + 1);
  EXPECT_EQ(STestAsk::heard, Texts({"lost", "lost"}));
  EXPECT_FALSE(App::UI()->IsShowing("UILoading"));

  net->Close();
  net->port = 1;  // nobody is there
  Ask<CTestAsk>("c");
  // Stops a second short of the limit, when nothing may be given up yet; the two seconds after it
  // cross the limit.
  Pass(NetRequest::kConnectPatience - 1);
  EXPECT_EQ(STestAsk::heard.size(), 2u);
  Pass(2);
  EXPECT_EQ(STestAsk::heard.size(), 3u);
  server.Join(net);
  server.silent = false;
  Ask<CTestAsk>("d");
  ASSERT_TRUE(Until([&] { return STestAsk::heard.size() == 4; }));
  EXPECT_EQ(server.Asked("7001").size(), 2u);  // "c" was given up and does not follow
}

// Nobody waits for ever, and each asker hears how it ended.
TEST_F(NetTest, HearsOfAnswersThatAreNone) {
  GameServer server;
  server.Join(net);
  server.breaksWhenAsked = true;
  Ask<CTestRead>("a");
  // Five milliseconds of game time for each real one, so the wait before asking again passes
  // sooner.
  for (int i = 0; i < 1000 && net->tcp->Waits(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    MainLoop::Step(0.005);
  }
  EXPECT_EQ(STestAsk::heard, Texts({"lost"}));
  // Asked once and repeated once. A second break ends it, or a server that always breaks would be
  // asked for ever.
  EXPECT_EQ(server.Asked("7002").size(), 2u);
  server.breaksWhenAsked = false;
  // The answer's code cannot be read as a number. Somebody is waiting for this one, so it counts
  // as lost, whereas unreadable messages nobody waits for are just left out.
  server.Set("7001", R"({"code": "no number"})");
  Ask<CTestAsk>("b");
  ASSERT_TRUE(Until([&] { return !net->tcp->Waits(); }));
  EXPECT_EQ(STestAsk::heard, Texts({"lost", "lost"}));
}

TEST_F(NetTest, TakesTextsOneByOne) {
  auto* packing = NetPackingText::Instance();
  Texts heard;
  auto owner = Make<Object>();
  packing->AddMessageCallback({owner.Get(), [&](Args& args) { heard.push_back(args[0].ToStr()); }});
  BufferBuilder received;
  // The empty messages between A and B are passed over. B lacks half of its end and stays in the
  // buffer for the next Unpack.
  received.Append("A\r\n\r\n\r\n\r\nB\r\n");
  packing->Unpack(received);
  EXPECT_EQ(heard, Texts({"A"}));
  received.Append("\r\n");
  packing->Unpack(received);
  EXPECT_EQ(heard, Texts({"A", "B"}));
  packing->SetCrypt(CryptoUtility::CreateCrypt("aes-256-cbc", "x"));
  received.Append(packing->Pack("两水"));
  packing->Unpack(received);
  EXPECT_EQ(heard.back(), "两水");
}

TEST_F(NetTest, SpeaksSproto) {
  SprotoThree alice;
  alice.name = "Alice", alice.age = 13;
  // Sproto by hand: 0300 is three fields, 0000 says the name's data follows, 1c00 is (13 + 1) * 2
  // for the age and 0200 is (0 + 1) * 2 for false. Then come the length 5 and the letters.
  EXPECT_EQ(Hex(Sproto::Encode(alice)), "030000001c00020005000000416c696365");

  auto person = Make<SprotoPerson>();
  person->age = -5, person->last = 1LL << 40;
  person->children = {Make<SprotoPerson>(), Make<SprotoPerson>()};
  person->children[1]->name = std::string(300, 'x');
  // One number beyond 32 bits makes the whole array eight bytes wide, and -2 must keep its sign in
  // it.
  person->numbers = {1, -2, 1LL << 33};
  person->titles = {"", "二"};
  SprotoPerson read;
  const std::string bytes = Sproto::Encode(*person), packed = Sproto::Pack(bytes);
  EXPECT_LT(packed.size(), bytes.size());
  // Unpacking yields whole groups of eight bytes, so zeros may follow and only the beginning is
  // compared. Decode has to put up with them.
  EXPECT_EQ(Sproto::Unpack(packed).substr(0, bytes.size()), bytes);
  Sproto::Decode(Sproto::Unpack(packed), read);
  EXPECT_EQ(Sproto::Encode(read), bytes);
  for (size_t end = 0; end < bytes.size(); end += 7)
    EXPECT_THROW(Sproto::Decode(bytes.substr(0, end), read), Sproto::Damaged);

  // A request is answered once; what comes by itself goes to its handler.
  const Type *ask = Type::Named("SprotoThree"), *told = Type::Named("SprotoPerson");
  NetPackingSproto::SetProtocol({{5, ask, told}});
  auto* packing = NetPackingSproto::Instance();
  Texts heard;
  auto owner = Make<Object>();
  auto hear = [&](const std::string& how) {
    return GameCallback(owner.Get(), [&heard, how](Args& args) {
      heard.push_back(how + GetMember(args[0].ToObject(), "name").ToStr());
    });
  };
  packing->RegisterSession(ask, 3, hear("answer "));
  packing->SetHandler(ask, hear("push "));
  packing->AddMessageCallback({owner.Get(), [&](Args& args) { heard.push_back("unknown " + args[0].ToStr()); }});
  const auto frame = [](const std::string& header, const Object& body) {
    const std::string whole = Sproto::Pack(header + Sproto::Encode(body));
    return std::string{static_cast<char>(whole.size() >> 8), static_cast<char>(whole.size())} + whole;
  };
  SprotoPerson bob;
  bob.name = "Bob";
  // The session is written as (3 + 1) * 2 = 8, and the 1 before it skips the type.
  const std::string response = frame(std::string("\2\0\1\0\x08\0", 6), bob);  // session 3 alone
  BufferBuilder received;
  // Starts with a frame of length 0, which must do no harm. The first response uses up the
  // callback of session 3, so the same response again is unknown.
  received.Append(std::string(2, '\0') + response + response +
                  packing->Pack(Make<PSproto>(Make<SprotoThree>(alice), 5)));
  packing->Unpack(received);
  EXPECT_EQ(heard, Texts({"answer Bob", "unknown 3", "push Alice"}));
  // The packing outlives the test, while the handler refers to a local list.
  packing->RemoveHandler(ask);
}
