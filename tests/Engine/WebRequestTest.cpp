/*
 * Sends real requests to a small server inside the test and to files, and checks body, error text
 * and callbacks. The server echoes a request it has no special answer for, so a test can read back
 * what was sent. The first three tests wait by polling Done with no frame passing; the last one
 * steps the main loop, because that is where callbacks run.
 */
#include "Engine/Platform/WebRequest.h"

#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "Engine/Scene/MainLoop.h"
#include "tests/TestFolder.h"
#include "tests/TestServer.h"

namespace {
class Server : public TestServer {
 public:
  Server() : TestServer([this](const std::string& request) { return Answer(request); }) {}

 private:
  std::string Answer(const std::string& request) {
    std::string path = request.substr(0, request.find(" HTTP"));
    if (path == "GET /missing") return Reply("404 Not Found", "{\"code\": 1}");
    // Leads from http to a local file, which the request must refuse to follow.
    if (path == "GET /moved")
      return "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n";
    // Promises 100 bytes and sends 4, hence the 96 in the expected error.
    if (path == "GET /half") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf";
    if (path == "GET /silent")
      while (!ending) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    if (path == "GET /second") second_ = true;
    // Holds this answer back until /second has been asked for, so both requests must be served at
    // the same time.
    if (path == "GET /first")
      while (!second_ && !ending) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return Reply("200 OK", request);
  }
  std::atomic<bool> second_ = false;
};

// Spins without MainLoop::Step, so a request has to finish without help from the main thread.
void Await(const Ref<WebRequest>& request) {
  while (!request->Done()) std::this_thread::yield();
}
}  // namespace

TEST(WebRequest, GetsAndPostsWhileTheMainThreadOnlyAsks) {
  Server server;
  auto get = WebRequest::Get(server.url + "/山 水?a=1");
  Await(get);
  EXPECT_EQ(get->Error(), "");
  EXPECT_TRUE(get->Body().starts_with("GET /%E5%B1%B1%20%E6%B0%B4?a=1 HTTP")) << get->Body();
  EXPECT_EQ(get->Progress(), 1);

  auto post = WebRequest::Post(server.url, Form().Add("name", "水 & 山").Add("age", 18));
  Await(post);
  EXPECT_TRUE(post->Body().starts_with("POST / HTTP"));
  EXPECT_NE(post->Body().find("Content-Type: application/x-www-form-urlencoded"), std::string::npos);
  // Space and & inside a value become %20 and %26, so a plain & still parts the fields.
  EXPECT_TRUE(post->Body().ends_with("\r\n\r\nname=%E6%B0%B4%20%26%20%E5%B1%B1&age=18")) << post->Body();

  auto empty = WebRequest::Post(server.url, {});
  Await(empty);
  EXPECT_TRUE(empty->Body().starts_with("POST / HTTP") && empty->Body().ends_with("\r\n\r\n")) << empty->Body();

  // Adding a file turns the form into multipart; the fields keep the order in which they were
  // added.
  auto upload = WebRequest::Post(
      server.url, Form().Add("id", 7).AddFile("mod", std::string("a\0b", 3), "mod.zip").Add("last", "x"));
  Await(upload);
  const std::string& body = upload->Body();
  EXPECT_NE(body.find("multipart/form-data"), body.npos);
  EXPECT_NE(body.find("name=\"mod\"; filename=\"mod.zip\""), body.npos);
  // The length is given because of the zero byte: 4 for the blank line, 3 for the file, 2 for the
  // closing break.
  EXPECT_NE(body.find(std::string("\r\n\r\na\0b\r\n", 9)), body.npos);
  EXPECT_LT(body.find("name=\"id\""), body.find("name=\"mod\""));
  EXPECT_LT(body.find("name=\"mod\""), body.find("name=\"last\""));
}

TEST(WebRequest, FailuresGiveATextAndNoBody) {
  Server server;
  struct {
    std::string url, error;
  } cases[] = {{server.url + "/missing", "404"},
               {server.url + "/half", "96 bytes"},
               {server.url + "/moved", "Protocol \"file\""},
               {"http://127.0.0.1:1/", "connect"},
               {"ftp://127.0.0.1/x", "Protocol \"ftp\""},
               {"file:///no/such/file", "cannot read /no/such/file"},
               {"", "URL"}};
  for (auto& one : cases) {
    auto request = WebRequest::Get(one.url);
    Await(request);
    EXPECT_NE(request->Error().find(one.error), std::string::npos) << one.url << ": " << request->Error();
    EXPECT_EQ(request->Body(), "");
  }
  // Shared by all requests, so it is put back once this one has ended. The echoed request is
  // longer than 1 byte.
  const size_t usual = WebRequest::largestBody.exchange(1);
  auto endless = WebRequest::Get(server.url + "/a");
  Await(endless);
  WebRequest::largestBody = usual;
  EXPECT_NE(endless->Error(), "");
  EXPECT_EQ(endless->Body(), "");
  // The server keeps silent, so the limit of 1 is what ends this request.
  auto silent = WebRequest::Get(server.url + "/silent", 1);
  Await(silent);
  EXPECT_NE(silent->Error(), "");
}

TEST(WebRequest, FilesArriveWholeOrNotAtAll) {
  Server server;
  TestFolder folder;
  std::ofstream(folder / "山 1%.txt") << "stone";
  // One to three slashes lead to the same file, and the raw % in its name is not taken for an
  // escape.
  for (std::string slashes : {"file:/", "file://", "file:///"}) {
    auto read = WebRequest::Get(slashes + (folder / "山 1%.txt"));
    Await(read);
    EXPECT_EQ(read->Body(), "stone") << read->Error();
  }
  auto copy = WebRequest::Download("file://" + (folder / "山 1%.txt"), folder / "new/copy");
  Await(copy);
  auto failed = WebRequest::Download(server.url + "/half", folder / "half");
  Await(failed);
  EXPECT_NE(failed->Error(), "");
  std::string text;
  EXPECT_TRUE(std::ifstream(folder / "new/copy") >> text);
  EXPECT_EQ(text, "stone");
  size_t files = 0;
  for (auto& entry : std::filesystem::recursive_directory_iterator(folder.path)) files += entry.is_regular_file();
  // The source and its copy: the failed download left no part of itself behind.
  EXPECT_EQ(files, 2u);
}

TEST(WebRequest, CallsBackInALaterFrameInTheOrderOfTheEnds) {
  Server server;
  Ref<Object> owner = Make<Object>();
  std::string said;
  auto say = [&](std::string what) {
    return [&said, what](Args& args) { said += what + (args.at(0).To<WebRequest>()->Error().empty() ? " " : "! "); };
  };
  // No Ref is kept here, yet the callback must come.
  WebRequest::Get(server.url + "/first")->Then(owner.Get(), say("first"));  // is answered after the second
  auto second = WebRequest::Get(server.url + "/second");
  Await(second);
  // The request has already ended, but its callback still waits for a frame: said is empty below.
  second->Then(owner.Get(), say("second"));
  auto cancelled = WebRequest::Get(server.url + "/silent");
  cancelled->Then(owner.Get(), say("never"));
  cancelled->Cancel();
  EXPECT_EQ(said, "");
  // 13 is the length of "second first ". The bound of 2000 rounds keeps a lost callback from
  // hanging the test.
  for (int i = 0; i < 2000 && said.size() < 13; ++i) {
    MainLoop::Step(0.001);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  // Both may have ended before the first step, so either order can come.
  EXPECT_TRUE(said == "second first " || said == "first second ") << said;
  EXPECT_EQ(RunningRoutine::Count(), 0u);
}
