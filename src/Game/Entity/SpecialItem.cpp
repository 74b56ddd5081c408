// What the items do that are unlike all others, by their number in column "param1".
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/Growth/NewSkill.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/ExchangeCode.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Role/Seeking.h"
#include "Game/System/Shop/Market.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"

// One use. Each effect answers whether the item is used up at once; where the player still has to choose, it goes when
// the choice is made, and stays when there is none.
class SpecialUse {
 public:
  SpecialUse(Item& item, Role& user) : item_(&item), user_(&user) {}

  // The answer goes back through UseSpecial. A number without a case here, such as 1 or 9, has no
  // effect of its own and still answers true.
  bool Run() {
    switch (item_->Column("param1").ToInt()) {
      case 0: return Say();
      case 2: return PayAccount();
      case 5: return AskAround();
      case 6: return AskPassword();
      case 7: return CallPedlar();
      case 8: return Unpack();
      case 10: return KeepForHeir();
      case 11: return ChangeFeelings();
      case 12: return MeetOthers();
      case 13: return MakeFiner();
      default: return true;
    }
  }

 private:
  using Fates = std::vector<Ref<ThingRequirement>>;
  // FinerGear leaves out whatever has reached this grade, and FinerSkill asks for no grade above
  // it.
  static constexpr int kTopGrade = 6;

  // A value given to this one item wins over the column that all items of its sort share.
  std::string Param(const Name& column, const std::string& own = "") {
    return own.empty() ? item_->Column(column).ToStr() : own;
  }
  bool Chooses() { return item_->Column("param3").ToInt() == 1; }
  std::string Name() { return item_->DisplayName(); }
  // The owner is asked for again because the item may have left him while a window stood open.
  void UseUp() const {
    if (item_->owner) item_->UseUp();
  }
  // The player picks one of these; `then` answers whether the item has done its work.
  template <class T, class F>
  bool Offer(const std::vector<Ref<T>>& offered, F then) {
    std::vector<Ref<Thing>> things(offered.begin(), offered.end());
    // The window outlives this call, so the callback takes a copy of the whole use, whose Refs
    // hold the item and the user. An item without an owner does nothing, and it is used up only
    // when `then` answers true. Offer itself answers false, so that the item isn't used up before
    // the choice.
    GameUtil::ChooseThing(things, {item_.Get(), [use = *this, then](Args& chosen) mutable {
                                     if (use.item_->owner && then(use, chosen[0].To<T>())) use.UseUp();
                                   }});
    return false;
  }
  static bool Refuse(int text) { return UITip::ShowTip(text), false; }

  // --- 0: a saying; where there is a server, every fifth asks for a code
  bool Say() {
    constexpr int kSayings = 90001, kCount = 14, kAsks = 5;
    // Shared by all items of this kind. It runs 1, 2, 3, 4, 0, and only the 0 of the fifth use can
    // lead to the question. Without a server that use gives a saying like the others.
    static int uses = 0;
    uses = (uses + 1) % kAsks;
    if (uses != 0 || !App::Net() || !App::Net()->HasServer())
      return EventLog::Good(C::Text(kSayings + Common::Rand(kCount)), Name()), true;
    ExchangeCode::Ask();
    return true;
  }

  // --- 2: for the account. What it gets and what the life gives up are kept together.
  bool PayAccount() {
    if (!GameUtil::CanKeep()) return false;
    const std::string what = Param("param2");
    if (what == "0") {
      const int amount = item_->Column("param3").ToInt();
      App::Data()->SetMoney(GameUtil::AddClamp(App::Data()->Money(), amount));
      EventLog::Good(C::Format(3348, {amount}), C::Text(3349));
    } else if (what == "1") {
      App::Data()->SetUserVip(true);
      EventLog::Good(C::Text(3350), C::Text(3349));
    }
    // The item goes before the life is saved, so the saved life no longer holds what has been paid
    // out. The answer is false because it has already been used up here.
    UseUp();
    GameUtil::CurGame()->SaveCurrent();
    return false;
  }

  // --- 5: somebody is found by name
  bool AskAround() {
    constexpr int kMost = 5;  // a year, with the one that everybody sells
    // Only this one item is counted. After four uses the fifth still passes and stores 5; the
    // sixth finds 5 >= 5, is refused, and the item stays.
    if (item_->tid == GameUtil::SeekThingId) {
      auto& things = *ThingSystem::active;
      const int uses = things.GetUseThing(item_->tid);
      if (uses >= kMost) return EventLog::Refuse(C::Text(4429)), false;
      things.SetUseThing(item_->tid, uses + 1);
    }
    GameUtil::AskSeekName("", Name());
    return true;
  }

  // --- 6: a box that opens to a word. A wrong one breaks it.
  bool AskPassword() {
    // The item's own `param1` and `param2` come first, then the columns "param2" and "param3".
    // Both are read now and travel with the callback.
    const std::string word = Param("param2", item_->param1), event = Param("param3", item_->param2);
    auto open = [use = *this, word, event]() mutable {
      if (!use.item_->owner) return;
      // A box without a word opens to nothing, not even to an empty input.
      if (!word.empty() && UIDialogInput::input == word)
        GameEventSystem::active->DoEvent(event, false);
      else
        EventLog::Bad(C::Text(4096), use.Name());
      use.item_->owner->RemoveThing(use.item_->id);
    };
    UIDialogInput::ShowInput(Name(), C::Text(4095), "", {item_.Get(), open}, kText);
    return false;
  }

  // --- 7 and 8: a pedlar with his goods; whatever is inside
  bool CallPedlar() { return Market::Open(Market::Travelling(), Name()), true; }

  bool Unpack() {
    const std::string drop = Param("param2", item_->param1);
    // A box with no drop set is used up and gives nothing.
    if (!C::IsSet(drop)) return true;
    DropSystem::Things got;
    DropSystem::active->Drop(drop, got);
    std::vector<std::string> names;
    for (auto& thing : got) names.push_back(C::Format(kSoMany, {thing->DisplayName(), thing->count}));
    // Told before the things are added, so that whatever the adding itself logs, such as a Ban
    // that keeps one of them off, comes after this list.
    EventLog::Good(C::Format(4187, {C::List(names)}), Name());
    for (auto& thing : got) user_->AddThing(thing->tid, thing->count);
    return true;
  }

  // --- 10: what nobody would buy goes to whoever comes after
  bool KeepForHeir() {
    auto things = user_->GetThings(item_->Column("param2").ToInt());
    // Left out are the item itself, whatever has a price, and what is already marked for the heir.
    std::erase_if(things, [this](auto& thing) { return thing == item_ || thing->Price() != 0 || thing->inherit; });
    if (things.empty()) return Refuse(4589);
    return Offer(things, [](SpecialUse&, const Ref<Thing>& thing) {
      thing->SetInherit(true);
      UITip::ShowTip(C::Format(4590, {thing->DisplayName()}));
      return true;
    });
  }

  // --- 11: "100020=50;100021=30"
  void ChangeFeeling(const C::Entry& entry) {
    const std::string text = entry.Text(0);
    // The id may be written as a variable or a script, which is worked out at the moment of use.
    const std::string id = StringUtil::IsVarOrScript(text) ? StringUtil::EvalValue(text) : text;
    const int amount = entry.Int(1);
    EventLog::Good(C::Format(4592, {Role::GetRoleName(id), StringUtil::SignedText(amount)}), Name());
    RelationSystem::AddFeel(id, item_->owner->tid, amount);
  }
  bool ChangeFeelings() {
    const auto entries = C::Entries(item_->Column("param2"), '=');
    if (!Chooses()) {
      OnOnePage("a change of feelings", [&] {
        for (auto& entry : entries) ChangeFeeling(entry);
      });
      return true;
    }
    std::vector<Ref<Role>> people;
    // Built one for one with `entries`, so the place of a person in this list is also the place of
    // his amount. Leaving somebody out here would shift all who follow.
    for (auto& entry : entries) people.push_back(RoleSystem::active->GetRole(entry.Text(0)).Get());
    auto change = [use = *this, people, entries](Args& chosen) mutable {
      const auto at = std::find(people.begin(), people.end(), chosen[0].To<Role>());
      // Somebody who isn't in the list changes nothing, and the item stays.
      if (at == people.end() || !use.item_->owner) return;
      use.ChangeFeeling(entries[static_cast<size_t>(at - people.begin())]);
      use.UseUp();
    };
    GameUtil::ChooseRole(people, {item_.Get(), change});
    return false;
  }

  // --- 12: other people to run into, five in all
  bool MeetOthers() {
    constexpr int kYears = 5;
    // Round 5 still works. From round 6 on the item is lost with nothing but a message.
    if (GameUtil::CurGame()->round > kYears) {
      EventLog::Bad(C::Format(4707, {kYears}), Name());
      return true;
    }
    if (!Chooses()) return SetFates(C::Words(item_->Column("param2"))), true;
    return ChooseFate(ThingSystem::active->fatesRole, {}, {}, {});
  }

  // `sizes` says how many people the next fates are to name; empty for the first one, which may be any with several.
  bool ChooseFate(const Fates& left, const std::vector<size_t>& sizes, const Ids& people, const Ids& chosen) {
    std::vector<Ref<Thing>> offered;
    for (auto& fate : left) {
      // The first choice takes any fate with two people or more. After that the number must match
      // exactly: with sizes {2, 1} only fates of two people are offered now, and {1} is left for
      // the next window. Nobody may be named twice.
      const bool fits = sizes.empty() ? fate->roles.size() > 1 : fate->roles.size() == sizes[0];
      if (!fits || fate->SharesRole(people)) continue;
      offered.push_back(ThingFactory::Create(fate->tid));
      offered.back()->UpdateRound();  // it begins, and knows what it gives
    }
    // When nothing fits any more, the fates chosen so far are set and the item is used up here.
    // Without an earlier choice it stays. The answer is false either way.
    if (offered.empty()) return !chosen.empty() && (SetFates(chosen), UseUp(), false);
    // Each choice opens the next window and hands on what is known so far as arguments. The role's
    // fates change only at the end, so a chain broken off halfway leaves them as they were. The
    // steps between answer false, which keeps Offer from using up the item too early.
    return Offer(offered, [=](SpecialUse& use, const Ref<Thing>& thing) {
      // The things on offer were newly made for the window, so the requirement is found again by
      // its tid.
      auto fate = *std::find_if(left.begin(), left.end(), [&](auto& one) { return one->tid == thing->tid; });
      Fates others = left;
      std::erase(others, fate);
      Ids known = people, all = chosen;
      known.insert(known.end(), fate->roles.begin(), fate->roles.end());
      all.push_back(fate->tid);
      const auto rest =
          sizes.empty() ? ThingSystem::FatesBeside(fate->roles.size()) : std::vector(sizes.begin() + 1, sizes.end());
      if (!rest.empty()) return use.ChooseFate(others, rest, known, all);
      use.SetFates(all);
      return true;
    });
  }

  void SetFates(const Ids& ids) {
    Role& owner = *item_->owner;
    // Only fates that ask for people make room for the new ones. Those that ask for things alone
    // stay.
    for (auto& fate : owner.ThingsOf<Fate>())
      if (fate->Asks().HasRoles()) owner.RemoveThing(fate->tid, 1);
    OnOnePage("new fates", [&] {
      for (const std::string& id : ids)
        if (Ref<Thing> fate = owner.AddThing(id, 1)) EventLog::Good(C::Format(4593, {fate->DisplayName()}), Name());
    });
  }

  // --- 13: a weapon, a coat or a skill becomes finer
  bool MakeFiner() {
    const int what = item_->Column("param2").ToInt();
    // 1 is for gear, 0 for a skill. Any other number uses the item up without effect.
    return what == 1 ? FinerGear() : what == 0 ? FinerSkill() : true;
  }
  bool FinerGear() {
    auto gear = user_->GetThings(ThingType::Equipment);
    // Only weapons and shields below the top grade remain, and only where at least one piece is
    // there.
    std::erase_if(gear, [](auto& thing) {
      const int kind = thing->Param0();
      return thing->Quality() >= kTopGrade || thing->count < 1 ||
             (kind != Equipment::Weapon && kind != Equipment::Shield);
    });
    if (gear.empty()) return Refuse(4747);
    return Offer(gear, [](SpecialUse&, const Ref<Thing>& thing) {
      thing->SetQuality(thing->Quality() + 1);
      UITip::ShowTip(C::Format(4578, {1}));
      if (auto sounds = App::Sound()) sounds->PlayEffect(9);
      return true;
    });
  }
  // The new one comes first: where it is refused, the old one stays, and the item too.
  bool FinerSkill() {
    const auto skills = NewSkill(*user_).Sources();
    if (skills.empty()) return Refuse(4234);
    return Offer(skills, [](SpecialUse& use, const Ref<Thing>& thing) {
      auto old = As<Skill>(thing);
      // A skill of grade 3 is exchanged for one of grade 4. One of grade 6 is exchanged for
      // another of grade 6.
      const int grade = std::min(old->Quality() + 1, kTopGrade);
      auto& skills = *SkillSystem::active;
      auto row = skills.RandomSkill(old.Get(), SkillSystem::GetSkillSubTypeIndex(old.Get()), "", "", grade);
      const std::string id = row ? row->Text("id") : "";
      Ref<Thing> made = row ? use.user_->AddThing(id, 1).Get() : nullptr;
      // Either no skill fits or the role didn't take it. The false answer keeps the item, and the
      // old skill hasn't been touched yet.
      if (!made) {
        ThingSystem::active->RemoveData(id);
        return Refuse(4234);
      }
      use.user_->RemoveThing(old->tid, 1);
      const int now = made->Quality();
      UITip::ShowTip(C::Format(4239, {GameUtil::NamePart(now), GameUtil::ColorText(now, made->DisplayName())}));
      return true;
    });
  }

  static constexpr int kText = static_cast<int>(InputField::Content::Standard), kSoMany = 26002;
  Ref<Item> item_;
  Ref<Role> user_;
};

// The SpecialUse lives only for this call; windows that it opens work on copies. `user` must not
// be null.
bool Item::UseSpecial(Role* user) { return SpecialUse(*this, *user).Run(); }
