// The game in its window.
#include <dlfcn.h>

#include <csignal>
#include <random>

#include "AssetFolders.h"
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Interface.h"
#include "Framework/App/App.h"

namespace {
// A broken template may leave a title without a word or a button, so the system says it, once.
void TellOfBrokenTemplates() {
  Log::Listen([told = false](const Log::Line& line) mutable {
    if (line.kind != Log::Kind::Error || !line.text.starts_with("Resources/") || std::exchange(told, true)) return;
    Screen::Tell(
        "有些文件读不出来，重新装一次就好。\n\nSome files can't be read. Installing the game again mends it.\n\n" +
        line.text);
  });
}

// Closing the terminal that the game was started from quits it as any other signal does, and what it says there may go
// unheard.
void OutliveTerminal() {
  if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
  std::signal(SIGPIPE, [](int) {});  // unlike one that is ignored, it ends with the programs that this one starts
}

// An X server that ends first, as when somebody logs out, takes the program along: its library exits after this call.
void OutliveDesktop() {
  using Handler = int (*)(void* display);
  void* library = dlopen("libX11.so.6", RTLD_LAZY | RTLD_NOLOAD);
  auto* setHandler = library ? dlsym(library, "XSetIOErrorHandler") : nullptr;
  if (!setHandler) return;
  reinterpret_cast<Handler (*)(Handler)>(setHandler)([](void*) {
    if (MainLoop::onQuit) Guarded(MainLoop::onQuit, "the end of the desktop");
    return 0;
  });
}
}  // namespace

int main() {
  OutliveTerminal();
  Dice::Other().Seed(std::random_device{}());  // each start proposes other names and begins with other music
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  Folders::Open();
  Preferences::Open(Folders::Data() + "/preferences");
  if (!Screen::Open("两水 Two Waters", true)) return 1;
  OutliveDesktop();
  TellOfBrokenTemplates();
  Interface::Install();
  if (!App::Launch()) return 1;
  const int result = MainLoop::Run();
  Scenes::Clear();
  Preferences::Flush();
  Screen::Close();
  return result;
}
