/*
 * Draws the home screen from its template with the test assets and one main loop step, and saves
 * the picture when the PICTURES environment variable names a folder for it.
 */
#include <gtest/gtest.h>

#include "AssetFolders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Interface.h"

namespace {
struct InterfaceDraw : testing::Test {
  void SetUp() override {
    Assets::SetFolders({ASSETS, ASSETS "/../tests/Look"});
    Interface::Install();
    Screen::Open("", false);
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    Screen::Close();
    // Both pointers outlive the fixture, so they are reset before the next test starts.
    MainLoop::layout = MainLoop::draw = nullptr;
    Assets::SetFolders({});
  }
};
}  // namespace

TEST_F(InterfaceDraw, Home) {
  Templates::Load("Look/Home")->Copy();
  MainLoop::Step(0.01);
  if (const char* to = getenv("PICTURES")) Screen::Save(std::string(to) + "/home.png");
}
