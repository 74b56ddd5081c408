// The game in its window.
#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Interface.h"
#include "Framework/App/App.h"

int main() {
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  Folders::Open();
  if (!Guarded([] { Preferences::Open(Folders::Data() + "/preferences"); }, "No place for lives and settings"))
    return 1;
  if (!Screen::Open("两水 Two Waters", true)) return 1;
  Interface::Install();
  if (!App::Launch()) return 1;
  const int result = MainLoop::Run();
  Scenes::Clear();
  Preferences::Flush();
  Screen::Close();
  return result;
}
