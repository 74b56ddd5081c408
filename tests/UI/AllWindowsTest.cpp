// Opens every window that there is a template for, in both languages, and looks at it as a careful reader would.
#include <gtest/gtest.h>

#include <filesystem>

#include "AssetFolders.h"
#include "Engine/Core/Dice.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/BeginLife.h"

namespace {
// Loads the templates of the game and measures the texts of its windows against the boxes and the
// screen they are drawn on. The reading test begins a life, shows one window prefab after another
// in both languages, lets some time pass and hands the window to Read, which asks Fault about its
// texts; further tabs are read in the same way. What was not showing at the start is hidden before
// the next round. Template names are sorted because a directory is listed in no certain order.
std::vector<std::string> TemplatesIn(const std::string& folder) {
  std::vector<std::string> names;
  for (auto& file : std::filesystem::directory_iterator(ASSETS "/Resources/" + folder))
    if (file.path().extension() == ".json") names.push_back(folder + "/" + file.path().stem().string());
  std::sort(names.begin(), names.end());
  return names;
}

// An edge may stand out by up to two units: against an outer left edge of 100, an inner one at 99
// passes and one at 97 does not.
bool Within(const Rect& inner, const Rect& outer) {
  constexpr float kSlack = 2;
  return inner.x >= outer.x - kSlack && inner.y >= outer.y - kSlack && inner.Right() <= outer.Right() + kSlack &&
         inner.Top() <= outer.Top() + kSlack;
}

// What is wrong with a text as it stands on the screen; empty when nothing is.
std::string Fault(const Text& text) {
  if (text.GetText().find("错误字串") != std::string::npos) return "is missing";
  const TextLayout& layout = text.Layout();
  const SceneObject& o = *text.Owner();
  float left = layout.Size().x, right = 0;  // wrapped lines are aligned within a width that is more than theirs
  for (auto& line : layout.Lines()) left = std::min(left, line.left), right = std::max(right, line.left + line.width);
  // The layout hangs down from LayoutPlace and y grows upwards, so its lowest point lies a full
  // height below that place.
  const Vec2 low = o.ToWorld() * (text.LayoutPlace() + Vec2{left, -layout.Size().y}),
             high = low + Vec2{right - left, layout.Size().y};
  const Rect drawn{low.x, low.y, high.x - low.x, high.y - low.y};
  auto ctrl = o.Get<TextCtrl>();
  const bool fixed = ctrl && !ctrl->textId.empty();
  // An ellipsis that the text itself does not end with was put there by the layout, in place of
  // words that found no room.
  if (fixed && !layout.Lines().empty() && !layout.Lines().back().glyphs.empty() &&
      layout.Lines().back().glyphs.back().character == U'…' && !text.GetText().ends_with("…"))
    return "does not fit";
  // The box that it is printed on must hold it, unless it can be scrolled.
  for (const SceneObject* above = &o; above; above = above->Parent()) {
    // The nearest one decides, beginning with the object itself: a mask met before a visible box
    // ends the search without a fault, and a box with an alpha of 0 is passed over.
    if (above->Get<Mask>()) return "";
    auto box = above->Get<Box>();
    if (box && box->GetColor().a > 0) return Within(drawn, above->WorldArea()) ? "" : "stands outside its box";
  }
  return Within(drawn, {0, 0, Screen::Size().x, Screen::Size().y}) ? "" : "stands outside the screen";
}

// A failure added here does not stop the test, so one run can name several bad texts, each with
// its path.
void Read(const UIWindow& window, const std::string& where) {
  for (Text* text : window.Owner()->GetAllBelow<Text>())
    if (text->On() && !text->GetText().empty())
      if (std::string fault = Fault(*text); !fault.empty())
        ADD_FAILURE() << where << ": " << text->Owner()->Path() << ": \"" << text->GetText() << "\" " << fault;
}
}  // namespace

TEST(Windows, EveryTemplateLoadsWithoutAMistake) {
  for (auto folder : {"Prefab", "Scene"})
    for (const std::string& name : TemplatesIn(folder)) EXPECT_TRUE(Templates::Load(name)) << name;
  Templates::Clear();
}

TEST(Windows, EveryOneCanBeReadInBothLanguages) {
  Driver driver;
  BeginLifeAtHome(driver);  // most have something to show only in a life
  auto friends = RelationSystem::active->GetRelation(GameUtil::PlayerId, true);
  friends->GetFeel("99101", true)->SetRelationFlags(RoleFeel::Friend);  // only then an animal has a window
  auto ui = App::UI();
  // These windows belong to the life itself. The clean-up at the end of each round leaves them
  // alone.
  const auto always = ui->ShowingWindows();
  const char* pictures = getenv("PICTURES");
  for (const std::string& path : TemplatesIn("Prefab")) {
    const std::string name = path.substr(path.rfind('/') + 1);
    auto made = Templates::Load(path);
    if (!name.starts_with("UI") || !made || !made->Get<UIWindow>()) continue;
    // Asked once for both languages: a window that already stands open is fetched by its name and
    // not shown a second time.
    const bool open = ui->IsShowing(name);
    // Compared after both languages, so that a window that rolls the dice of the rules while it
    // opens is caught.
    const std::string dice = Dice::Rules().State();
    for (int language : {Language::ChineseSimplified, Language::English}) {
      Common::SetLanguage(language);
      if (name == "UIMap") {  // it shows a floor
        GameUtil::Player()->SetAge(20);
        MapSystem::active->ShowMap("1", false);
      }
      Ref<UIWindow> window = open ? ui->GetWindow(name) : ui->Show(name, made->Get<UIWindow>()->windowParam);
      ASSERT_TRUE(window) << name;
      const std::string where = name + (language == Language::English ? " in English" : " in Chinese");
      driver.Step(0.3);
      if (pictures)
        driver.Shot(std::string(pictures) + "/" + name + (language == Language::English ? "-en" : "") + ".png");
      if (window) Read(*window, where);
      for (TabCtrl* tab : window ? window->Owner()->GetAllBelow<TabCtrl>() : std::vector<TabCtrl*>()) {
        // Tab 0 is left out, since the window has just been read as it opened.
        for (size_t i = 1; i < tab->toggles.size(); ++i) {
          tab->SetCurSel(static_cast<int>(i));
          driver.Step(0.1);
          if (pictures)
            driver.Shot(std::string(pictures) + "/" + name + "-" + std::to_string(i) +
                        (language == Language::English ? "-en" : "") + ".png");
          Read(*window, where + ", tab " + std::to_string(i));
        }
        // A window that stays open must begin the second language on the same tab as the first.
        tab->SetCurSel(0);
      }
      for (UIWindow* opened : ui->ShowingWindows())  // also what it opened in its turn
        if (std::find(always.begin(), always.end(), opened) == always.end()) ui->Hide(opened);
      driver.Step(0.3);
    }
    if (name != "UIMap")  // a floor is laid out
      EXPECT_EQ(Dice::Rules().State(), dice) << name << ": who only looks changes no life";
  }
  // The language and the scenes are shared by the whole process, so the next test would inherit
  // them.
  Common::SetLanguage(Language::ChineseSimplified);
  Scenes::Clear();
}
