// All tests are one program. A test fails on every error line that it has not allowed, also when the failure was caught.
#include <gtest/gtest.h>

#include "Engine/Core/Log.h"
#include "tests/Expected.h"

namespace {
class ErrorLines : public testing::EmptyTestEventListener {
  void OnTestStart(const testing::TestInfo&) override { Expected::Reset(); }
  void OnTestEnd(const testing::TestInfo&) override {
    for (auto& line : Expected::Unexpected()) ADD_FAILURE() << "logged: " << line;
    Object::FreeUnheld();
  }
};
}  // namespace

int main(int argc, char** argv) {
  testing::InitGoogleTest(&argc, argv);
  testing::UnitTest::GetInstance()->listeners().Append(new ErrorLines);
  Log::Quiet(true);
  Expected::Watch();
  return RUN_ALL_TESTS();
}
