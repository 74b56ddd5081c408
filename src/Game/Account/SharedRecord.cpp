/*
 * Merges a record that several running copies change, by comparing each side with the text they
 * last had in common. Read sets that common text, and Write moves it on to whatever it stores.
 * Read therefore comes before the first Write: otherwise a stored record counts as wholly new and
 * is joined in full.
 */
#include "Game/Account/SharedRecord.h"

#include "Framework/Common/Data/EncryptedPrefs.h"

namespace {
constexpr char kVersion[] = "version";

// Numbers, and objects of such.
Value Joined(const Value& before, const Value& mine, const Value& theirs, SharedRecord::Numbers numbers) {
  const auto own = mine.To<JsonObject>(), other = theirs.To<JsonObject>();
  if (own || other) {
    auto all = Make<JsonObject>();
    for (auto& side : {own, other})
      if (side)
        for (auto [name, value] : side->Each()) all->Set(name, Joined(before[name], mine[name], theirs[name], numbers));
    return all;
  }
  if (theirs == before) return mine;
  if (mine == before) return theirs;
  // Both changes count from the same start: with 10 before, 13 here and 12 stored, 12 + 13 - 10
  // gives 15. Highest would give 13.
  if (numbers == SharedRecord::Numbers::AddUp) return theirs.ToLong() + mine.ToLong() - before.ToLong();
  return mine.ToDouble() > theirs.ToDouble() ? mine : theirs;
}

std::string Join(const std::string& before, const std::string& mine, const std::string& theirs,
                 SharedRecord::Numbers numbers) {
  auto read = [](const std::string& text) { return text.empty() ? Value() : Json::Parse(text, "a shared record"); };
  const Value own = read(mine), other = read(theirs), version = own[kVersion];
  if (other[kVersion] != version) return mine;  // they count something else
  auto all = Joined(read(before), own, other, numbers).To<JsonObject>();
  // The version went through the joining like any number; with no record before, 1 and 1 would
  // have become 2.
  all->Set(kVersion, version);
  return Json::Write(all);
}
}  // namespace

SharedRecord::SharedRecord(std::string key, Numbers numbers) : key_(std::move(key)), numbers_(numbers) {
  EncryptedPrefs::Share(
      key_, [numbers](auto& before, auto& mine, auto& theirs) { return Join(before, mine, theirs, numbers); });
}

Ref<JsonObject> SharedRecord::Read() {
  known_ = EncryptedPrefs::GetString(key_);
  return known_.empty() ? nullptr : Json::ParseObject(known_, key_);
}

Ref<JsonObject> SharedRecord::Write(const Ref<JsonObject>& mine) {
  const std::string own = Json::Write(mine), stored = EncryptedPrefs::GetString(key_);
  const bool others = stored != known_;
  // Once joined, the caller must go on with the returned object: its old one lacks the others'
  // share, and the next Write would undo it.
  known_ = others ? Join(known_, own, stored, numbers_) : own;
  EncryptedPrefs::SetString(key_, known_);
  return others ? Json::ParseObject(known_, key_) : nullptr;
}
