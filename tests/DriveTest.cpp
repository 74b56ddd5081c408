/*
 * Plays the scene "controls" through Driver with the same one-line commands that the drive program
 * reads. Run gives back what a command prints, which is empty for those that merely act or check,
 * and throws DriveFailure with a reason when something doesn't hold. Find reaches the objects
 * themselves, so a test can compare the state of a control with what the lines did to it.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Text.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

TEST(Driver, PlaysASceneByLines) {
  Driver drive({.scene = "controls"});
  TestFolder folder;
  const std::string picture = folder / "controls.png";
  // The order matters: type goes to the field that the tap before it has opened, and options/4 is
  // there once the dropdown has been tapped.
  for (const std::string& line :
       {std::string("# a new name"), std::string("tap name"), std::string("type 沈青禾"), std::string("key Enter"),
        std::string("expect \"沈青禾\""), std::string("refuse \"姓名 Name\""), std::string("tap \"云州城 Yunzhou\""),
        std::string("tap options/4"), std::string("expect 杏花村"), std::string("tap \"十六 Sixteen\""),
        std::string("drag half/handle 40 0"), std::string("wheel view 3"), std::string("step 0.5"), "shot " + picture})
    EXPECT_EQ(drive.Run(line), "") << line;
  EXPECT_EQ(drive.Find("place")->Get<Dropdown>()->GetValue(), 4);
  EXPECT_GT(drive.Find("half")->Get<Slider>()->GetValue(), 0.6f);
  EXPECT_GT(std::filesystem::file_size(picture), 10000u);
  EXPECT_NE(drive.Run("tree buttons").find("controls/basics/buttons/rows/a0/label  \"交谈\""), std::string::npos);
}

TEST(Driver, PressesTheLinkOfALongTextAndNotItsMiddle) {
  Driver drive({.scene = "controls"});
  auto object = SceneObject::New("year", drive.Find("r0")->Parent());
  auto text = object->Add<Text>();
  std::string lines, heard;
  // With 40 lines before it and 40 after, the link is one word in a text of 81 lines.
  for (int i = 0; i < 40; ++i) lines += "A quiet year.\n";
  text->SetText(lines + "You remembered to <link=air>breathe</link>.\n" + lines);
  text->onLink.Add(GameCallback(text, [&](Args& args) { heard = args[0].ToStr(); }));
  drive.Settle();
  drive.Tap("\"breathe\"");
  EXPECT_EQ(heard, "air");
}

TEST(Driver, LeavesNothingOfAStartThatFails) {
  Expected::Error("Scene/nowhere");
  EXPECT_THROW(Driver({.scene = "nowhere"}), DriveFailure);
  EXPECT_TRUE(Scenes::Roots().empty());
  // Would reach a listener that the failed constructor had left behind.
  Log::Info("nobody listens");
}

TEST(Driver, SaysWhatDoesNotHold) {
  Driver drive({.scene = "controls"});
  for (auto [line, reason] :
       std::vector<std::pair<std::string, std::string>>{{"tap nothing", "nothing is not there"},
                                                        {"tap a4", "a4 is switched off"},
                                                        {"tap t3", "t3 takes no such thing"},
                                                        {"type x", "nothing is being edited"},
                                                        {"expect \"风雪\"", "nothing on the screen says \"风雪\""},
                                                        {"refuse \"交谈\"", "something on the screen says \"交谈\""},
                                                        {"dance", "there is no such command"}}) {
    try {
      drive.Run(line);
      // Reached when the command went through although it should have thrown.
      ADD_FAILURE() << line;
    } catch (const DriveFailure& e) {
      EXPECT_EQ(e.what(), reason);
    }
  }
  drive.Run("tap place");
  EXPECT_THROW(drive.Run("tap a0"), DriveFailure);  // behind the open list
  drive.Run("key Escape");
  drive.Run("tap a0");

  // An error in the log makes the next command throw, even one that would work. allow takes a
  // piece of the line: "the roof" covers "the roof leaks" from then on.
  Expected::Error("the roof leaks");
  Log::Error("the roof leaks");
  EXPECT_THROW(drive.Run("tap a0"), DriveFailure);
  drive.Run("allow the roof");
  Log::Error("the roof leaks");
  drive.Run("tap a0");
}
