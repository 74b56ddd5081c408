// A careless player: taps at random among what can be tapped, year after year and life after life, quits and starts
// again. Nothing may be logged as an error, and from everywhere there is a way back to the next year.
//   CARELESS_YEARS=300 CARELESS_SEED=7 ./check "Careless.*"
#include <gtest/gtest.h>

#include <deque>
#include <filesystem>
#include <iostream>

#include "Engine/Core/Dice.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Map/MapSystem.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
// Plays the game with random taps, keys and words, and turns what goes wrong into test failures.
// Play repeats Act and CountYears until enough years have passed, and calls Start whenever no
// driver is there; a DriveFailure is caught and given to Report, after which play goes on. The
// driver goes with each quit, while the data folder, the dice and the counters stay, so a new
// start finds what the last one left. The player's choices come from one seeded dice. Setting
// reads the number of years and the seed from the environment, or takes the default.
int Setting(const char* name, int otherwise) {
  const char* value = getenv(name);
  return value ? atoi(value) : otherwise;
}

class CarelessPlayer {
 public:
  CarelessPlayer(uint64_t seed, std::string language) : dice_(seed), seed_(seed), language_(std::move(language)) {}

  void Play(int years) {
    constexpr int kPatience = 1500, kFaults = 10;  // taps without a year; faults until it gives up
    // Counts rounds since the last new year. After 1500 of them the player is stuck, which is
    // reported as a fault and ends the play.
    for (int idle = 0; years_ < years && faults_ < kFaults; ++idle) {
      const int before = years_;
      try {
        if (!driver_) Start();
        Act();
        if (MainLoop::Quitting()) Leave("quit");
      } catch (const DriveFailure& e) {
        Report(e.what());
      }
      CountYears();
      if (years_ != before) idle = 0;
      // Compares fifties and not remainders, so a jump from 49 to 51 is told as well.
      if (years_ / 50 != before / 50) Tell();
      if (idle < kPatience) continue;
      Report("no year has passed for " + std::to_string(kPatience) + " taps");
      break;
    }
    driver_.reset();
    Tell();
  }

 private:
  void Tell() const {
    std::cout << "[ careless ] " << years_ << " years in " << lives_ << " lives, " << taps_ << " taps, " << fights_
              << " fights watched" << std::endl;
  }
  bool Chance(int percent) { return dice_.Below(100) < percent; }
  void Note(std::string what) {
    ++taps_;
    last_.push_back(std::move(what));
    if (last_.size() > 30) last_.pop_front();
  }

  void Start() {
    Note("start");
    driver_ = std::make_unique<Driver>(Driver::Options{data_.path, language_, dice_.Next(), ""});
    // A new driver does not know the faults already reported, and would fail on them again after
    // each start.
    for (const std::string& fault : known_) driver_->Allow(fault);
  }
  void Leave(std::string how) {
    Note(std::move(how));
    driver_.reset();
    // No life is being followed now, so the first round seen after the next start does not count
    // as years gone by.
    round_ = -1;
  }

  // The first case that can act wins. If the wood is closed or no tap lands, the next case has its
  // turn, and the last one waits five seconds.
  void Act() {
    if (InputField::Edited()) {
      const char* words[] = {"沈青禾", "Wren", " ", "<color=red>a;b", "123456789012345678901234567890", "-1"};
      // The bound must match the number of words above.
      const std::string word = words[dice_.Below(6)];
      Note("type " + word);
      driver_->Type(word);
      if (Chance(50)) driver_->Key("Enter");
    } else if (Chance(10)) {
      Note("key Escape");
      driver_->Key("Escape");
    } else if (dice_.Below(400) == 0) {
      Leave("the power fails");
    } else if (Chance(1) && GoIntoTheWood()) {
      driver_->Settle();
    } else if (!TapSomething()) {
      Note("wait");
      driver_->Step(5);
    }
  }

  // Taps alone would seldom find the way there.
  bool GoIntoTheWood() {
    auto game = GameUtil::CurGame();
    if (!game || game->Over() || !game->player->IsAdult() || MapSystem::active->MapShowing()) return false;
    Note("into the wood");
    return MapSystem::active->ShowMap(std::to_string(1 + dice_.Below(MapSystem::pracMax)), false);
  }

  // What can be tapped, in any order; the next year more often than other things.
  bool TapSomething() {
    std::vector<Ref<SceneObject>> choices;
    for (auto& root : std::vector<Ref<SceneObject>>(Scenes::Roots()))
      if (root)
        root->Walk([&](SceneObject& o) {
          auto control = o.Active() ? o.Get<Selectable>() : nullptr;
          const bool ends = o.name == "BtnReplay" || o.name == "BtnHome" || o.name == "del";
          if (ends && !Chance(10)) return true;  // most lives are lived to their end
          // An object counts only if it handles the click itself; a label that passes clicks on to
          // its button is left out.
          if (o.Active() && (!control || control->Interactable()) &&
              EventSystem::HandlerOf(&o, PointerKind::Click) == &o)
            choices.push_back(&o);
          return true;
        });
    // A Fisher-Yates shuffle with the player's own dice. The order that std::shuffle gives for a
    // seed may differ between libraries.
    for (size_t i = choices.size(); i > 1; --i)
      std::swap(choices[i - 1], choices[static_cast<size_t>(dice_.Below(static_cast<int>(i)))]);
    // Each stable partition brings its favourites to the front and keeps the order of the rest, so
    // a later one outranks those before it. In the loop below the button of the dialog ends up
    // first, then the appointed roles, then the people of the place.
    if (Chance(50)) std::stable_partition(choices.begin(), choices.end(), [](auto& o) { return o->name == "BtnYear"; });
    // Loves a fight: an arranged one first, else somebody to arrange one with.
    if (Chance(25))
      for (const char* first : {"/listPlaceRoles/", "/listAppointedRoles/", "UIDialogAppoint/bg/buttons/btnPositive"})
        std::stable_partition(choices.begin(), choices.end(),
                              [&](auto& o) { return o->Path().find(first) != std::string::npos; });
    if (MapSystem::active && MapSystem::active->MapShowing() && Chance(70))  // walks far in the wood
      std::stable_partition(choices.begin(), choices.end(),
                            [](auto& o) { return o->Path().find("/steps/") != std::string::npos; });
    // An earlier try may have scrolled something or made a choice vanish, so each is tested again;
    // the first tap that lands is enough.
    for (auto& o : choices)
      if (o && Tap(*o)) return true;
    return false;
  }

  // Anywhere on it, unless something else lies there.
  bool Tap(SceneObject& o) {
    if (auto view = o.GetAbove<ScrollView>(false); view && !view->View().Overlaps(o.WorldArea())) {
      // Scrolling may move the object or switch it off, hence the step and the second look at
      // Active.
      view->Reveal(&o);
      driver_->Step(0);
      if (!o.Active()) return false;
    }
    const Rect area = o.WorldArea().Intersect({0, 0, Screen::Size().x, Screen::Size().y});
    Vec2 point = area.Min() + area.Size() * Vec2{static_cast<float>(dice_.Unit()), static_cast<float>(dice_.Unit())};
    std::string what = o.Path();
    if (auto text = o.Get<Text>(); text && text->Layout().LinkCount() > 0) {
      const int link = dice_.Below(text->Layout().LinkCount());
      point = o.ToWorld() * (text->LayoutPlace() + text->Layout().LinkCenter(link));
      what += ", link " + text->LinkTarget(link);
    }
    auto front = Canvas::FrontAt(point);
    // Refused before Note, so that a try that fails is neither counted nor listed among the last
    // taps.
    if (!front || EventSystem::HandlerOf(front->Owner(), PointerKind::Click) != &o) return false;
    Note("tap " + what);
    EventSystem::Press(point);
    driver_->Step(0);
    EventSystem::Release(point);
    if (!Chance(20)) driver_->Settle();  // or taps on while things still move
    driver_->Step(0);
    return true;
  }

  void CountYears() {
    const bool watching = driver_ && BattleSystem::active && BattleSystem::active->Watching();
    // Counts a fight when it comes into sight, not at each look while it lasts.
    fights_ += watching && !watching_;
    watching_ = watching;
    auto game = driver_ ? GameUtil::CurGame() : nullptr;
    const int round = game && !game->Over() ? game->round : -1;
    // From round 3 to round 5 adds two years; from -1 to 5, after a start, adds none.
    if (round > round_ && round_ >= 0) years_ += round - round_;
    // Counted once, because round_ becomes -1 right after.
    if (game && game->Over() && round_ >= 0) ++lives_;
    round_ = round;
  }

  // Once for each fault; then it plays on.
  void Report(std::string what) {
    // Without its prefix of eight characters the message can be remembered and allowed, so that
    // the same error does not stop the play again.
    if (what.starts_with("logged: ")) {
      what = what.substr(8);
      known_.push_back(what);
      Expected::Error(what);
      if (driver_) driver_->Allow(what);
    }
    ++faults_;
    std::string taps,
        picture = std::filesystem::temp_directory_path() /
                  ("careless-" + language_ + std::to_string(seed_) + "-" + std::to_string(faults_) + ".png");
    for (auto& tap : last_) taps += "\n  " + tap;
    // Taking the picture can fail too; the reason then stands where its path would.
    try {
      if (driver_) driver_->Shot(picture);
    } catch (const DriveFailure& e) {
      picture = e.what();
    }
    ADD_FAILURE() << what << "\nyear " << years_ << ", CARELESS_SEED=" << seed_ << ", " << language_
                  << ", picture: " << picture << "\nthe last taps:" << taps;
  }

  TestFolder data_;
  Dice dice_;
  uint64_t seed_;
  std::string language_;
  // Empty between a quit and the next Start. Declared after data_, so it is destroyed before the
  // folder.
  std::unique_ptr<Driver> driver_;
  std::deque<std::string> last_;
  std::vector<std::string> known_;
  int years_ = 0, lives_ = 0, taps_ = 0, faults_ = 0, round_ = -1, fights_ = 0;
  bool watching_ = false;
};

void PlayCarelessly(const std::string& language) {
  CarelessPlayer(static_cast<uint64_t>(Setting("CARELESS_SEED", 1)), language).Play(Setting("CARELESS_YEARS", 8));
}
}  // namespace

TEST(Careless, PlayerFindsNoFaultInChinese) { PlayCarelessly("zh"); }
TEST(Careless, PlayerFindsNoFaultInEnglish) { PlayCarelessly("en"); }
