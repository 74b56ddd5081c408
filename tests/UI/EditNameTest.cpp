/*
 * Types names into the edit button and checks both the callback's argument and the text that
 * C::Text then gives for the same id. The cases run in order on one object, so a refused entry is
 * expected to leave the name set before it.
 */
#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/BaseObject.h"
#include "UI/Common/EditNameButton.h"

namespace {
struct Named : BaseObject {
  explicit Named(const Value& name) { SetConfigRow(Make<JsonObject>({{"name", name}})); }
};
}  // namespace

TEST(EditName, ThePlayerGivesAnotherName) {
  Driver driver;
  auto button = Templates::Load("Prefab/EditName")->Copy(::App::UI()->GetContainer(WindowLevel::Front1)->container());
  auto edit = button->Get<EditNameButton>();
  std::string name;
  const GameCallback renamed{nullptr, [&](Args& args) { name = args.at(0).ToStr(); }};
  // Names given as words, not as a text id, cannot be edited, so the button hides.
  for (const char* none : {"0", "李白"}) {
    edit->setObject(Make<Named>(none).Get(), renamed);
    EXPECT_FALSE(button->Active()) << none;
  }
  edit->setObject(Make<Named>(51001).Get(), renamed);
  // Read before any edit, because C::Text returns the new name afterwards.
  const std::string own = C::Text(51001);
  struct Case {
    const char *typed, *name;
  };
  // Ten Chinese characters are cut to nine and nineteen letters to eighteen, so a Chinese
  // character takes the room of two letters. An empty entry brings back the original name.
  for (const Case& c : std::vector<Case>{{"一二三四五六七八九十", "一二三四五六七八九"},
                                         {"abcdefghijklmnopqrs", "abcdefghijklmnopqr"},
                                         {"a$b", "abcdefghijklmnopqr"},
                                         {"1984", "abcdefghijklmnopqr"},
                                         {"　 ", "abcdefghijklmnopqr"},
                                         {"", ""}}) {
    driver.Fill("EditName", c.typed);
    driver.Key("Enter");
    EXPECT_EQ(name, *c.name ? c.name : own) << c.typed;
    EXPECT_EQ(C::Text(51001), name);
  }
  // Going back to the original must remove the replacement, not store an equal one.
  EXPECT_EQ(Common::Replaces().Count(), 0);
  Scenes::Clear();
}
