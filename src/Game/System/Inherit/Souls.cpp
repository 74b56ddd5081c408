/*
 * Keeps the list of souls read from the table, answers which of them are owned and what they add
 * up to, and sells them. A purchase has two halves: Buy asks BuyRefusal, lets the player confirm
 * where needed and passes the id on to ShopBuy, while OnBought hands out the goods once the price
 * is paid. The balance is not held here but read from the account by SoulValue, and the
 * InheritSoul event tells listeners of its changes.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"

// Clearing first keeps a second load from doubling the list. Each new entry starts as not owned,
// so what is owned has to be set again after this. Rows with a negative type are left out.
void InheritSystem::LoadSouls() {
  souls.clear();
  if (auto table = C::Table("soul"))
    for (auto [id, value] : table->Each())
      if (auto row = value.To<JsonObject>(); row && row->Int("type") >= 0) souls.push_back(Make<SoulEntry>(row));
}

// An empty param1 fits every soul, and SoulKind::All fits every kind. What is found stays in the
// order of the table.
std::vector<Ref<SoulEntry>> InheritSystem::GetSouls(SoulKind kind, const std::string& param1, bool ownedOnly) {
  std::vector<Ref<SoulEntry>> found;
  for (auto& soul : souls)
    if ((kind == SoulKind::All || soul->Kind() == kind) && (param1.empty() || soul->Param1() == param1) &&
        (soul->Owned() || !ownedOnly))
      found.push_back(soul);
  return found;
}

Found<SoulEntry> InheritSystem::GetSoul(const std::string& id) {
  for (auto& soul : souls)
    if (soul->Id() == id) return soul.Get();
  return nullptr;
}

// Levels don't add up, amounts do.
int InheritSystem::GetSoulValue(Thing* thing, const std::string& key, const std::vector<Ref<SoulEntry>>* among) {
  // Whoever asks about many things passes the owned souls in, which saves collecting them for each
  // thing.
  const auto owned = among ? *among : GetSouls(SoulKind::Thing, "", true);
  int64_t value = 0;
  for (auto& soul : owned) {
    if (soul->Key() != key || !soul->MatchesThing(thing)) continue;
    // Two matching souls with amounts 2 and 3 give 3 for "lv" but 5 for "count". The sum is kept
    // in 64 bits and cut to an int only at the end.
    value = key == "lv" ? std::max<int64_t>(value, soul->Amount()) : value + soul->Amount();
  }
  return ClampToInt(value);
}

// --- Buying

// A life that is over adds nothing more to it.
bool InheritSystem::HeirHas(SoulEntry& soul) {
  auto heir = Heir();
  if (!heir) return false;
  const auto things = heir->GetThingsExcept(ThingType::Talent);
  return std::ranges::any_of(things, [&](auto& thing) { return thing->count > 0 && soul.MatchesThing(thing.Get()); });
}

// An empty answer means that it can be bought. The first reason found is the one told, so the
// price comes last, after everything that more souls would not change.
std::string InheritSystem::BuyRefusal(SoulEntry& soul) {
  const bool forever = soul.Row->Int("forever") == 1;
  if (soul.Owned()) return C::Text(4386);
  if (const std::string prev = soul.Row->Text("prev"); C::IsSet(prev))
    if (auto first = GetSoul(prev); first && !first->Owned()) return C::Format(4384, {first->Name()});
  if (!soul.IsCondMet()) return soul.CondText();
  if (soul.Kind() == SoulKind::Shop) {
    const auto& items = soul.Items();
    if (forever && !items.empty() && App::Data()->GetItem(items[0]->id) >= items[0]->Count()) return C::Text(4386);
    if (!forever && g->Over()) return C::Text(4394);
    if (!forever && !CheckAddThings(items).empty()) return C::Text(4385);
  }
  return SoulValue() < soul.Cost() ? C::Text(4153) : "";
}

void InheritSystem::Buy(const Ref<SoulEntry>& soul) {
  if (const std::string why = BuyRefusal(*soul); !why.empty()) return UITip::ShowTip(why);
  // Holds the soul itself, not the reference that Buy was given, because the login answer and the
  // question below may come after Buy has returned.
  const auto buy = [this, soul] {
    GameUtil::CheckLoginVerified({this, [soul](int result) {
                                    if (result == 0) GameUtil::ShopBuy(soul->Id());
                                  }});
  };
  constexpr int kOnlyLater = 25232;
  // Souls for things work only when things are handed over. Once the life is over and its heir
  // holds nothing that fits, the soul can help later lives only, so the player is asked first.
  const bool helpsNow = soul->Kind() != SoulKind::Thing || !g->Over() || HeirHas(*soul);
  if (helpsNow) return buy();
  UIDialog::Ask({.text = C::Text(kOnlyLater), .forGood = true}, {this, buy});
}

// It is paid for, by this computer or at the server, and is kept together with its price.
void InheritSystem::OnBought(const std::string& product, const std::string& held) {
  Ref<SoulEntry> soul = GetSoul(product);
  if (!soul) return;
  App::Data()->SetUserItem(held);
  if (soul->Kind() == SoulKind::Shop) {
    // A pack that is for good is only told by its name; any other goes into the running life
    // through ImportThings, which also counts it against the limits.
    const bool forever = soul->Row->Int("forever") == 1;
    EventLog::Good(C::Format(4387, {forever ? soul->Name() : ImportThings(soul->Items())}), soul->Name());
  } else {
    App::Data()->SetAchieveState("s", product);
    if (auto sound = App::Sound()) sound->PlayEffect(9);
    UITip::ShowTip(4156);
  }
  Common::Emit(Event::InheritSoul, {SoulValue()});
  g->SaveCurrent();  // what was paid and what came for it are kept together
}

void InheritSystem::ApplyPropertySouls(Role* role) {
  for (auto& soul : GetSouls(SoulKind::Property, "", true)) soul->ApplyTo(role);
}

void InheritSystem::ResetSoul() {
  for (auto& soul : souls) soul->SetOwned(false);
  Common::Emit(Event::InheritSoul, {SoulValue()});
}

int InheritSystem::SoulValue() { return App::Data()->Diamond(); }

void InheritSystem::SetSoulValue(int value) {
  if (value == SoulValue()) return;
  App::Data()->SetDiamond(value);
  Common::Emit(Event::InheritSoul, {value});
}

// All that the line ever put into souls it still owns, plus what is left: a balance of 100 with
// owned souls of 30 and 50 gives 180.
int InheritSystem::SoulTotal() {
  int64_t total = SoulValue();
  for (auto& soul : GetSouls(SoulKind::All, "", true)) total += soul->Cost();
  return ClampToInt(total);
}
