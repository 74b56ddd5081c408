/*
 * Brings up what the application needs before launching it, and takes it down again with the
 * scenes first.
 */
#include "Framework/App/Start.h"

#include "AssetFolders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Interface.h"
#include "Framework/App/App.h"

bool Start::Open(bool visible, const std::string& data) {
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  Folders::Open(data);
  // Needs the folder opened just before.
  Preferences::Open(Folders::Data() + "/preferences");
  if (!Screen::Open("两水 Two Waters", visible)) return false;
  Interface::Install();
  return App::Launch();
}

void Start::Close() {
  // Before the flush, so a preference set by an ending component is still written.
  Scenes::Clear();
  Preferences::Flush();
  Screen::Close();
}
