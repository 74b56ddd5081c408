// All tests are one program. A test fails on every error line that it has not allowed, also when the failure was
// caught. Each starts in English with the same dice, without preferences, and with a folder of its process for what the
// program writes.
#include <gtest/gtest.h>

#include "AssetFolders.h"
#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Folders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/UI/Theme.h"
#include "Framework/Common/Common.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
class ErrorLines : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override {
    Expected::Reset();
    Clock::Reset();
    Preferences::Open("");  // the last test's folder is gone
    Common::SetLanguage(Language::English);
    Dice::Rules().Seed(1);
    Dice::Other().Seed(2);
    Folders::Open(folder_.path);
    Assets::SetFolders({ASSETS, MADE_ASSETS, SCENE_ASSETS});
    [[maybe_unused]] static const bool known = (Theme::Load(), true);  // templates name its colours
  }
  void OnTestEnd(const testing::TestInfo&) override {
    for (auto& line : Expected::Unexpected()) ADD_FAILURE() << "logged: " << line;
    Object::FreeUnheld();
  }
  TestFolder folder_;
};
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new ErrorLines);
  Log::Quiet(true);
  Expected::Watch();
  return RUN_ALL_TESTS();
}
