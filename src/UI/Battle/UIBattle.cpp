/*
 * Plays a watched battle, one moment after another. OnUpdateHook counts pause down, and at zero
 * GoOn shows queued moments of the bout until one sets a new pause; with the queue empty it ends
 * the pair, waits for the player's choice or lets time pass in the bout. Begin gives BattleSystem
 * two callbacks: OnGroupFight starts a pair and keeps its done for EndPair to call, and
 * OnBattleEnd shows the result and closes the window later. LeaveBout clears what belongs to one
 * pair.
 */
#include "UI/Battle/UIBattle.h"

#include "Engine/Core/Clock.h"
#include "Engine/Scene/Tween.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleSystem.h"
#include "UI/Battle/Ink.h"
#include "UI/Battle/UIBattleItem.h"

MEMBERS(UIBattle, UIWindow, listGroups, listSkills, textGroupInfo0, textGroupInfo1, textRound, textSpeed, textAuto,
        textResult, textEnd, rope, knot, board, effectContainer, goResult, stamp, goChooser, wordTemplate,
        skillTextTemplate, OnBtnAuto, OnBtnSpeed, OnBtnSkip, OnSkillSelect)

namespace {
constexpr int kSides = 2, kSeats = Bout::kSeats, kFastest = 3;
// Seconds at speed 1. The name of a skill can be read at any speed.
constexpr float kTurn = 0.15f, kName = 0.8f, kFlight = 0.5f, kNumber = 0.3f, kFall = 0.3f, kPairOver = 1,
                kResult = 1.5f;
constexpr float kPace = 4;  // nobody wants to watch people wait
}  // namespace

// --- Opening and closing

void UIBattle::OnShow() {
  UIWindow::OnShow();
  // The items are made at the first opening only; later ones just clear them.
  if (items.empty()) {
    items.resize(kSides * kSeats);
    // Lane by lane, and in each the seat that is further left first.
    for (int side = 0; side < kSides; ++side)
      for (int i = 0; i < kSeats; ++i) {
        // On side 0 the even places are the back seats, on side 1 the odd ones, so that the front
        // rows face each other. Place 0 is seat 3 on side 0 but seat 0 on side 1; place 3 is seat
        // 1 and seat 4. Stored by seat, they are found by ItemOf.
        const bool back = (i % 2 == 0) == (side == 0);
        auto item = listGroups.at(static_cast<size_t>(side))->Add<UIBattleItem>();
        item->side = side;
        items[static_cast<size_t>(side * kSeats + i / 2 + (back ? 3 : 0))] = item;
      }
  }
  for (auto& item : items) item->Clear();
  // The battle itself starts with the next update, through Begin.
  begun = ended = false;
  fought = false;
  pause = 0;
  goResult->SetActive(false);
  HideChoices();
  speed = std::clamp(static_cast<int>(App::Data()->BattleSpeed()), 1, kFastest);
  ShowSettings();
}

void UIBattle::LeaveBout() {
  // Also called when the bout has been left already, as OnHide does after EndPair or a skip. It
  // drops groupDone without calling it, so whoever needs that must take it out first.
  if (bout) bout->Leave();
  bout = nullptr;
  groupDone = nullptr;
  moments.clear();
  actor = nullptr;
  HideChoices();
  effectContainer->DestroyChildren();
}

void UIBattle::OnHide() {
  UIWindow::OnHide();
  // Otherwise the Hide that OnBattleEnd has put off could close the window after it was opened
  // again.
  CancelCalls();
  LeaveBout();
  if (BattleSystem::active) BattleSystem::active->FinishWatched();
}

void UIBattle::OnDestroyed() {
  UIWindow::OnDestroyed();
  if (bout) bout->Leave();
}

void UIBattle::OnCancel() {
  // Between pairs and after the last there is nothing to interrupt, so the window just closes.
  // During a bout the question comes first, and OnUpdateHook stands still while it shows.
  if (!bout) return Hide();
  question = UIDialog::ShowDialog2(24500, -1, 0, {}, 0,
                                   {nullptr,
                                    [] {
                                      if (auto game = GameUtil::CurGame()) game->SaveAndQuit();
                                    }},
                                   WindowLevel::TopMost);
}

// --- Pairs of groups

void UIBattle::Begin() {
  // Set before the checks, so that it is tried once for each opening, even if there is nothing to
  // watch.
  begun = true;
  auto battles = BattleSystem::active;
  if (!battles || !battles->Watching() || battles->CurGroups().empty()) return;
  battles->StartGroup(
      {this, &UIBattle::OnBattleEnd},
      [self = Weak<UIBattle>(this)](Ref<BattleGroup> a, Ref<BattleGroup> b, std::function<void()> done) {
        if (self) self->OnGroupFight(a, b, std::move(done));
      });
}

void UIBattle::OnGroupFight(Ref<BattleGroup> a, Ref<BattleGroup> b, std::function<void()> done) {
  for (auto& item : items) item->Clear();
  bout = Make<Bout>(a, b, BattleSystem::active->record);
  groupDone = std::move(done);
  textGroupInfo0->SetTextRaw(bout->Group(0).DisplayName());
  textGroupInfo1->SetTextRaw(bout->Group(1).DisplayName());
  ShowRound();
  // Nobody sits yet, so the rope goes by the fighters' own Sp. It jumps, as the old share belongs
  // to the pair before.
  ShowRope(true);
}

void UIBattle::EndPair() {
  // Taken out before LeaveBout clears it, and called last: it may start the next pair through
  // OnGroupFight, whose new bout and groupDone LeaveBout would wipe out.
  const auto done = std::exchange(groupDone, nullptr);
  // Stays true once any pair has got as far as a round. If none has, OnBattleEnd adds a tip naming
  // the winner.
  fought |= bout->Round() > 0;
  LeaveBout();
  if (done) done();
}

void UIBattle::OnBattleEnd(int winner) {
  // A second call changes nothing.
  if (std::exchange(ended, true)) return;
  auto battles = BattleSystem::active;
  // A negative index counts as group 0. A negative winner is a draw and is tested before the
  // comparison with own.
  const int own = std::max(0, battles->CurBattlePlayerGroup());
  struct End {
    const char *character, *color;
    int text, sound;
  };
  const End end = winner < 0      ? End{"平", "seal-ochre", 3364, 16}
                  : winner == own ? End{"胜", "seal-red", 3363, 14}
                                  : End{"败", "seal-black", 3365, 15};
  const auto& groups = battles->CurGroups();
  const bool known = winner >= 0 && winner < std::ssize(groups);
  const std::string name = known ? groups[static_cast<size_t>(winner)]->DisplayName() : "";
  textResult->SetTextFormatId(end.text, {name});
  if (known && !fought) UITip::ShowTip(C::Format(4373, {name}));
  stamp->Get<Image>()->SetSprite(Make<SealSprite>(end.character, Color::Named(end.color)));
  goResult->SetActive(true);
  Tween::Kill(stamp);
  stamp->SetScale({2, 2});
  Tween(stamp).Scale(1, 0.2).Ease(Easing::InCubic);
  // Waits just as long as the stamp takes to shrink to its size, so the board shakes when it
  // lands.
  Tween(goResult).Wait(0.2).Shake({6, 6}, 0.2);
  Play(end.sound);
  CallLater("Hide", kResult);
}

// --- What happened, one thing at a time

void UIBattle::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  // Comes before the countdown, so a pause has not run out when the question is closed.
  if (question && question->IsShowing()) return;
  if (!begun) Begin();
  pause = std::max(0.f, pause - Clock::Delta());
  if (bout && pause <= 0) GoOn();
}

void UIBattle::GoOn() {
  if (moments.empty())
    for (auto& moment : bout->TakeMoments()) moments.push_back(std::move(moment));
  // Moments that set no pause are shown together in one frame; the first that does ends the loop.
  while (!moments.empty() && pause <= 0) {
    const Moment moment = std::move(moments.front());
    moments.pop_front();
    ShowMoment(moment);
  }
  if (pause > 0) return;
  // Asked only once the queue is empty, so the last moments of a bout are seen before it is left.
  if (bout->Over()) return EndPair();
  if (bout->Chooser()) {
    // Auto may have been switched on while the choices were open. With three choices this passes
    // 3, an index that stands for none of them.
    if (App::Data()->AutoBattle())  // since a moment ago
      bout->Choose(bout->Choices().size());
    else if (!choosing)
      ShowChoices();
    // No time passes in the bout until the choice is made.
    return;
  }
  // A frame of 0.016 seconds at speed 2 moves the bout on by 0.128.
  bout->Pass(Clock::Delta() * kPace * static_cast<float>(speed));
  for (int i = 0; i < kSides * kSeats; ++i)
    items[static_cast<size_t>(i)]->ShowGauge(bout->At(i / kSeats, i % kSeats).gauge);
}

UIBattleItem& UIBattle::ItemOf(const Bout::Seat* seat) {
  // The same order as OnShow stores them in: all seats of side 0, then those of side 1.
  return *items.at(static_cast<size_t>(seat->side * kSeats + seat->number));
}

void UIBattle::ShowMoment(const Moment& moment) {
  using Kind = Moment::Kind;
  // Enter and State set no pause, so what follows them appears in the same frame.
  switch (moment.kind) {
    case Kind::Enter:
      ItemOf(moment.to).Sit(moment);
      ShowRope(true);
      break;
    case Kind::Turn: ShowTurn(moment); break;
    case Kind::Flight: ShowFlight(moment); break;
    case Kind::Hurt: ShowHurt(moment); break;
    case Kind::Word: ShowWord(moment); break;
    case Kind::State:
      ItemOf(moment.to).ShowValues(moment);
      ItemOf(moment.to).ShowStates();
      break;
    case Kind::Fall:
      ItemOf(moment.to).Fall();
      ShowRope();
      pause = Hurried(kFall);
      break;
    case Kind::End:
      if (actor) actor->SetTurn(false);
      textEnd->SetTextRaw(moment.text);
      textEnd->Owner()->SetActive(true);
      pause = Hurried(kPairOver);
      break;
  }
}

void UIBattle::ShowTurn(const Moment& moment) {
  if (actor) actor->SetTurn(false);
  UIBattleItem& item = ItemOf(moment.from);
  actor = &item;
  item.SetTurn(true);
  ShowRound();
  // Neither this nor kName goes through Hurried, so the speed button does not shorten them.
  pause = kTurn;
  if (moment.text.empty()) return;
  pause = kName;
  Play(204);
  if (item.word) item.word->Destroy();  // it would lie over the name
  Ref<SceneObject> name = skillTextTemplate->Copy(effectContainer.Get());
  TextCtrl* words = name->Get<TextCtrl>();
  words->SetTextRaw(moment.text);
  constexpr float kGrown = 1.5f, kSwing = 0.05f;  // OutBack goes so far beyond it
  const Rect room = effectContainer->WorldArea();
  // Never more than half the room, or the lower bound of the clamp would exceed the upper one. A
  // name 200 wide in a room from 0 to 600 has a half of 155, so its middle stays between 155 and
  // 445.
  const float half = std::min(name->Get<Text>()->PreferredSize().x * (kGrown + kSwing), room.width) / 2;
  const Vec2 above = item.Middle() + Vec2{0, 66};
  name->SetWorldPosition({std::clamp(above.x, room.x + half, room.Right() - half), above.y});
  if (moment.thing) words->t().SetColor(GameUtil::GradeColor(moment.thing->Quality()));
  Tween(name).Scale(kGrown, 0.5).Ease(Easing::OutBack);
  // Fades when it has finished growing and is gone after 0.8 seconds, as long as the pause for a
  // name.
  Tween(words->t().g).Wait(0.5).Fade(0, 0.3).Then(name, &SceneObject::Destroy);
}

void UIBattle::Play(int sound) {
  constexpr double kApart = 0.08;
  const double now = Clock::Unscaled();
  // Several hits in one frame would pile up the same sound. A dropped one is not noted: asked for
  // at 0, 0.05 and 0.1 seconds, it plays the first and the third time.
  if (auto last = heard.find(sound); last != heard.end() && now - last->second < kApart) return;
  heard[sound] = now;
  if (auto sounds = App::Sound()) sounds->PlayEffect(sound);
}

SceneObject* UIBattle::AddEffect(const char* name, Vec2 at) {
  // Everything is put below effectContainer, so LeaveBout can remove effects whose tweens are
  // still running.
  Ref<SceneObject> effect = SceneObject::New(name, effectContainer.Get());
  effect->SetWorldPosition(at);
  return effect.Get();
}

// The stroke stays a moment longer than what flew along it.
void UIBattle::ShowFlight(const Moment& moment) {
  UIBattleItem& from = ItemOf(moment.from);
  const Vec2 way = ItemOf(moment.to).Middle() - from.Middle();
  pause = Hurried(kFlight);
  if (speed < kFastest) from.Lean();
  // Without a distance there is no direction, and the divisions below would fail. The pause
  // remains.
  if (way.Length() < 1) return;
  SceneObject* flight = AddEffect("flight", from.Middle());
  auto* stroke = flight->Add<BrushStroke>();
  stroke->SetColor(Color::Named("ink"));
  // Both ends keep 46 away from the middles of the items: at a distance of 200 the stroke runs
  // from 0.23 to 0.77 of the way.
  stroke->from = way * (46 / way.Length());
  stroke->to = way * (1 - 46 / way.Length());
  SceneObject* seal = nullptr;
  if (moment.thing) {
    seal = AddEffect("seal", from.Middle());
    // As a child of flight it shares the stroke's coordinates and goes when flight is destroyed.
    seal->SetParent(flight);
    seal->SetSize({40, 40});
    seal->Add<Image>()->SetSprite(moment.thing->IconSprite());
  }
  Tween(flight)
      .Change(0, 1, pause,
              [stroke, seal](float part) {
                stroke->SetReach(part);
                if (seal) seal->SetPosition(stroke->At(part));
              })
      .Ease(Easing::InQuad)
      .Wait(0.2)
      .Then(flight, &SceneObject::Destroy);
}

void UIBattle::ShowHurt(const Moment& moment) {
  UIBattleItem& item = ItemOf(moment.to);
  item.Hurt();
  item.ShowValues(moment);
  Play(201);
  // At the highest speed the lines are left out. No pause is set here, so the next moment follows
  // at once.
  if (speed == kFastest) return;
  SceneObject* lines = AddEffect("splash", item.Middle());
  auto* splash = lines->Add<Splash>();
  splash->SetColor(Color::Named("seal"));
  Tween(lines).Change(0, 24, 0.2, [splash](float way) { splash->SetWay(way); }).Then(lines, &SceneObject::Destroy);
}

void UIBattle::ShowWord(const Moment& moment) {
  // Indexed by the value of moment.word, so the order has to match BattleTextType; at() throws for
  // a value beyond the last.
  static const std::array colors{"seal", "on-seal", "#2d6a72", "quiet", "good", "#2d6a72"};
  UIBattleItem& item = ItemOf(moment.to);
  // Before ShowRope, which reads the strength from the items.
  item.ShowValues(moment);
  ShowRope();
  if (moment.word == BattleTextType::Evd) item.Slip();
  if (moment.word == BattleTextType::Blk) {  // a short line between the two
    // On the side that faces the opponent: to the right for side 0, to the left for side 1.
    SceneObject* guard = AddEffect("guard", item.Middle() + Vec2{item.side == 0 ? 48.f : -48.f, 0});
    guard->SetSize({5, 56});
    auto* line = guard->Add<Box>();
    line->SetStyle("plain");
    line->SetColor(Color::Named("ink"));
    Tween(guard).Wait(0.2).Then(guard, &SceneObject::Destroy);
  }
  if (moment.word == BattleTextType::Heal) {
    item.Mend();
    Play(13);
  }
  Ref<SceneObject> word = wordTemplate->Copy(effectContainer.Get());
  word->SetWorldPosition(item.Middle() + Vec2{0, 58});
  // Remembered so that ShowTurn can remove it early.
  item.word = word.Get();
  TextCtrl* words = word->Get<TextCtrl>();
  words->SetTextRaw(moment.text);
  words->t().SetColor(Color::Named(colors.at(static_cast<size_t>(moment.word))));
  if (moment.word == BattleTextType::Crit) {
    word->Get<Box>()->SetStyle("mark");
    word->SetRotation(6);
    word->SetScale({1.6f, 1.6f});
    Tween(word).Scale(1.25f, 0.12).Ease(Easing::InQuad);
    if (speed < kFastest) Tween(board).Shake({4, 4}, 0.15);
  }
  Tween(word->Get<CanvasGroup>()).Wait(1).Fade(0, 0.5).Then(word, &SceneObject::Destroy);
  Tween(word).MoveY(word->Position().y + 50, 1);
  // Two numbers over one head would hide each other.
  const bool elsewhere =
      !moments.empty() && moments.front().kind == Moment::Kind::Word && moments.front().to != moment.to;
  // Words over different heads appear together: for A, B, C in a row only the last one pauses. A
  // second word for the same one, or an empty queue, brings the pause at once.
  if (!elsewhere) pause = Hurried(kNumber);
}

// Each side's strength as a share of both.
void UIBattle::ShowRope(bool atOnce) {
  double strength[kSides] = {};
  for (int side = 0; side < kSides; ++side)
    for (Fighter& fighter : bout->Group(side).Fighters()) {
      // Who is on screen counts with the Sp shown there, so the rope does not run ahead of the
      // moments still queued. The others count with their own, not below 0. 300 against 100 gives
      // 0.75, and nothing on both sides 0.5.
      auto shown = std::find_if(items.begin(), items.end(), [&](auto& item) { return item->Shown() == fighter.role; });
      strength[side] += shown != items.end() ? (*shown)->Sp() : std::max(0, fighter.role->Sp());
    }
  const double both = strength[0] + strength[1];
  const float to = both > 0 ? static_cast<float>(strength[0] / both) : 0.5f;
  auto set = [this](float part) {
    share = part;
    rope->SetFillAmount(part);
    knot->SetAnchors({part, 0.5f}, {part, 0.5f});
  };
  // An older movement would pull against the new one. share holds the place reached so far, and
  // the new one sets out from there.
  Tween::Kill(rope->Owner());
  if (atOnce) return set(to);
  Tween(rope->Owner()).Change(share, to, 0.3, set);
}

void UIBattle::ShowRound() {
  // Takes away the closing words of the pair before.
  textEnd->Owner()->SetActive(false);
  textRound->SetTextFormat({bout->Round(), BattleSystem::active->maxRound});
}

// --- The player's choice

void UIBattle::ShowChoices() {
  choosing = true;
  const Bout::Seat& seat = *bout->Chooser();
  if (actor) actor->SetTurn(false);
  actor = &ItemOf(&seat);
  actor->SetTurn(true);
  for (auto& item : items)
    if (item->side == seat.side) item->SetPale(item != actor);
  goChooser->SetActive(true);
  goChooser->Find("chooser")->Get<Image>()->SetSprite(seat.fighter->role->IconSprite());
  listSkills->Remove(-1);
  // Added in the order of Choices(), because OnSkillSelect hands the index straight to Choose.
  for (const Bout::Choice& choice : bout->Choices()) {
    auto item = listSkills->Add<UIBattleSkillItem>();
    item->Show(choice);
    if (choice.auto_) EventSystem::Select(item->Owner());
  }
}

void UIBattle::HideChoices() {
  choosing = false;
  goChooser->SetActive(false);
  for (auto& item : items)
    if (item) item->SetPale(false);
}

void UIBattle::OnSkillSelect(int index, Ref<SceneObject> item) {
  // Ignores a tap that comes after the choice was made or the bout was left.
  if (!choosing || !bout || index < 0) return;
  HideChoices();
  bout->Choose(static_cast<size_t>(index));
}

// --- Auto, speed, skip

void UIBattle::ShowSettings() {
  textAuto->t().SetColor(Color::Named(App::Data()->AutoBattle() ? "#e0b45c" : "on-dark"));
  textSpeed->SetTextFormat({speed});
}

void UIBattle::OnBtnAuto() {
  App::Data()->SetAutoBattle(!App::Data()->AutoBattle());
  ShowSettings();
  // Clears choosing but chooses nothing itself: the bout still has its Chooser, and the next GoOn
  // answers for the player.
  if (App::Data()->AutoBattle()) HideChoices();
}

void UIBattle::OnBtnSpeed() {
  // Goes 1, 2, 3 and back to 1.
  speed = speed % kFastest + 1;
  App::Data()->SetBattleSpeed(static_cast<float>(speed));
  ShowSettings();
}

void UIBattle::OnBtnSkip() {
  if (bout) {
    const Ref<Bout> left = bout;
    const bool over = left->Over();
    // Held here because LeaveBout lets go of the bout. A pair already decided is passed as null,
    // so that it is not handed over to be fought again.
    const Ref<BattleGroup> a = &left->Group(0), b = &left->Group(1);
    LeaveBout();
    fought = true;
    BattleSystem::active->SkipBattle(over ? nullptr : a, over ? nullptr : b);
  }
  Hide();
}
