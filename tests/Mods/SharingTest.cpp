// "Find mods" against a service played here.
#include <gtest/gtest.h>

#include <mutex>
#include <source_location>

#include "AssetFolders.h"
#include "Engine/UI/Button.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/File/ZipUtility.h"
#include "Framework/System/Mod/ModLMMod.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Game/Account/DataSystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/TestFolder.h"
#include "tests/TestServer.h"

namespace {
// 23 mods, of which the third is a real one.
class Service {
 public:
  // Packs the lamps mod once, and the result is served as the package for both subscribing and
  // syncing. The folder exists by now, as members are built before this body runs.
  Service() { ZipUtility::ZipDirNow(ASSETS "/Mods/lamps", folder / "lamps.mod"); }
  // The base address is static and would outlast this object, so it is emptied before the server
  // goes away.
  ~Service() { ModLMMod::setBaseUrl(""); }

  // Counts good logins and also makes the valid token: after the second login only "t2" passes,
  // and "t1" is refused.
  int logins = 0;
  // forgetsLogin works once, as the request it turns away also clears it.
  bool forgetsLogin = false, subscribed = false;
  std::string uploaded;
  std::vector<std::string> asked;
  std::mutex lock;  // each request has a thread of its own
  TestFolder folder;
  // Declared last, so it is built after and destroyed before the folder, the lock and the other
  // state that Answer uses.
  TestServer server{[this](const std::string& request) { return TestServer::Reply("200 OK", Answer(request)); }};

 private:
  std::string Answer(const std::string& request) {
    std::lock_guard guard(lock);
    // The second word of the request line is the path. Fields are not parsed: has() looks for them
    // anywhere in the request text.
    const std::string path = Split(request, " ")[1], package = server.url + "/files/lamps.mod";
    // Served before the path is noted and before the token is checked, so a download needs no
    // login.
    if (path == "/files/lamps.mod") return FileUtility::ReadBytes(folder / "lamps.mod");
    const auto has = [&](const std::string& field) { return request.find(field) != request.npos; };
    asked.push_back(path);
    if (path == "/auth/user/")
      return has("name=7&pwd=secret") ? R"({"code": 0, "token": "t)" + std::to_string(++logins) + "\"}"
                                      : R"({"code": 5})";
    if (!path.starts_with("/mod/")) return "{}";
    // The token may come as a form field or as a value that ends its line, as in a multipart body.
    if (!has("token=t" + std::to_string(logins)) && !has("t" + std::to_string(logins) + "\r\n"))
      return R"({"code": 4})";
    if (std::exchange(forgetsLogin, false)) return R"({"code": 999})";
    if (path == "/mod/query/") {
      std::string items;
      // Pages count from 0 and hold ten mods. For page=2, i is 20 and end is min(30, 23) = 23,
      // which gives the ids 21 to 23.
      for (int i = has("page=2") ? 20 : has("page=1") ? 10 : 0, end = std::min(i + 10, 23); i < end; ++i)
        items +=
            (items.empty() ? "" : ",") +
            Format(
                R"({{"title": "Mod {0}", "desc": "About {0}", "image": "file:///etc/x.png", "id": {0}, "subs": {1}}})",
                {i + 1, i == 2 && subscribed ? 1 : 0});
      return R"({"code": 0, "total": 23, "items": [)" + items + "]}";
    }
    if (path == "/mod/subs/") {
      // Set for whichever mod is named, so the test can also see that the request for the fourth
      // mod came in.
      subscribed = has("subs=1");
      return R"({"code": 0, "mod": ")" + (has("id=3&") ? package : "file:///etc/passwd") + "\"}";
    }
    if (path == "/mod/sync/") return R"({"code": 0, "items": ["", ")" + package + "\"]}";
    // The comma keeps the whole request for the test to search, then yields the reply.
    if (path == "/mod/upload/") return uploaded = request, R"({"code": 0, "id": 42})";
    return "";
  }
};

void Until(Driver& driver, const std::function<bool()>& done,
           std::source_location from = std::source_location::current()) {
  // Each step sleeps a millisecond of real time so that the server's threads can answer. After
  // 10000 steps the expectation fails with the caller's line, but the test goes on.
  for (int i = 0; i < 10000 && !done(); ++i) {
    driver.Step(1.0 / 60);
    usleep(1000);
  }
  EXPECT_TRUE(done()) << "line " << from.line();
}
// Until the last reply has been heard.
void Rest(Driver& driver) {
  // A fixed wait of at least 0.2 seconds, for checks that something did not happen and so have no
  // condition to wait for.
  for (int i = 0; i < 40; ++i) {
    driver.Step(1.0 / 60);
    usleep(5000);
  }
}
}  // namespace

TEST(Sharing, FindSubscribeAndSync) {
  Service service;
  // Registered before the Driver is made, so that the program finds this address when it starts.
  Common::Once("app_init", {nullptr, [&] { App::Data()->server = service.server.url; }});
  Driver driver({.language = "en"});
  ModLMMod::loginProvider = [](const ModLMMod::Account& account) { account("7", "secret"); };
  auto& mods = ModSystem::instance->mods;
  const auto shown = [&](const char* text) { return [&driver, text] { return driver.Shows(text); }; };

  driver.Tap("btnMod");
  driver.Tap("\"Find mods\"");
  Until(driver, shown("About 10"));
  driver.Refuse("About 11");
  service.forgetsLogin = true;  // whoever asks next logs in again
  driver.Tap("btnDown");
  // The flag falls when the service refuses the request, which is before the program has heard the
  // reply; hence the Rest after it.
  Until(driver, [&] { return !service.forgetsLogin; });
  Rest(driver);
  driver.Tap("btnUp");
  Until(driver, [&] { return service.logins == 2; });
  driver.Tap("btnDown");
  Until(driver, shown("About 11"));
  driver.Tap("btnDown");
  Until(driver, shown("About 23"));
  EXPECT_FALSE(driver.Find("btnDown")->Get<Button>()->Interactable());
  driver.Tap("btnUp");
  driver.Tap("btnUp");
  Until(driver, shown("About 3"));

  // Children count from 0, so this is the mod with id 3, the one whose reply names a real package.
  driver.Tap("UIModDownload/viewport/content/2/bg");
  driver.Tap("togSel");
  Until(driver, [&] { return mods.size() == 1 && mods[0]->installed; });
  EXPECT_EQ(mods[0]->name(), "lamps");
  driver.Key("Escape");
  Until(driver, shown("Subscribed"));
  driver.Tap("UIModDownload/viewport/content/2/bg");
  driver.Tap("togSel");
  Until(driver, [&] { return mods.empty(); });
  driver.Key("Escape");
  Until(driver, [&] { return !driver.Shows("Subscribed"); });

  // A reply names no file of this machine.
  driver.Tap("UIModDownload/viewport/content/3/bg");
  driver.Tap("togSel");
  // Waits for the request first and then for its reply, or the list would be empty merely because
  // nothing had arrived yet.
  Until(driver, [&] { return service.subscribed; });
  Rest(driver);
  EXPECT_TRUE(mods.empty());
  driver.Key("Escape");

  driver.Tap("sync");
  driver.Tap("btnPositive");
  Until(driver, [&] { return mods.size() == 1 && mods[0]->installed; });

  auto item = Make<ModItem>();
  item->title = "Lamps & more";
  item->content = service.folder.path;
  // Starts at something other than 0, so the wait can end only when the callback has brought 0.
  int code = -2;
  ModSystem::instance->uploadMod(item, [&](int c) { code = c; });
  Until(driver, [&] { return code == 0; });
  EXPECT_EQ(item->id, 42u);
  // The title must arrive with its ampersand as typed, not escaped or cut off there.
  EXPECT_NE(service.uploaded.find("Lamps & more"), std::string::npos);
  EXPECT_NE(service.uploaded.find("filename=\"lamps.mod\""), std::string::npos);
}
