/*
 * Carries the player's mods from a saved list to assets in use. Prepare reads the list, matches it
 * with the folder, loads the enabled mods that are at hand and leaves the rest until the app has
 * started. From then on prepareMods starts preparations, and each one ends in prepareDone, which
 * calls prepareMods again, so the queue empties itself. The list is shared by routines and event
 * listeners, so loops during which it may change run over copies. Changes to it are saved before
 * their event is sent. Packages that need a password wait in a second queue, served by one routine
 * at a time.
 */
#include "Framework/System/Mod/ModSystem.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Mod/ModLMMod.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UISystem.h"

MEMBERS(ModSystem, SystemBase, cacheDir, version, modExt, maxPrepare, cacheDirs, removeIdTag, urlTutorial)

namespace {
// The key under which the list is stored; with another one, lists saved earlier would no longer be
// found.
constexpr const char* kSaved = "mod";
constexpr int kPassword = 87;
}  // namespace

// The instance is set this early because static members such as getDirMods reach the settings
// through it.
void ModSystem::OnAwake() {
  SystemBase::OnAwake();
  instance = this;
}

// The order matters: the saved list must be there before the folder is compared with it, or each
// package would count as new. Whether a mod is enabled is asked after that comparison, as it can
// remove some. prepareMods does nothing before the app has started, hence the wait.
Routine ModSystem::Prepare() {
  loadList();
  App::Shared()->WaitStart({this, &ModSystem::BeginMods});
  initSDK();
  Guarded([this] { SyncFolder(); }, "the folder of the mods");
  hasEnabled_ = !enabledMods().empty();
  // The title waits for what is at hand, not for the web.
  std::vector<Ref<Mod>> atHand = enabledMods();
  // Drops the mods that come from elsewhere and are not installed, or whose installed folder is
  // gone. They stay enabled, and prepareMods takes them up after the start.
  std::erase_if(atHand, [](auto& mod) {
    return mod->needCache() && (!mod->installed || !FileUtility::DirExists(mod->installPath()));
  });
  if (!atHand.empty()) co_await loadMods(atHand);
  save();
  App::Shared()->WaitStart({this, &ModSystem::prepareMods});
  co_await SystemBase::Prepare();
}

// In the player's order, whichever was loaded first.
void ModSystem::BeginMods() {
  // Rebuilt before any mod begins, so an asset looked up at that moment already comes from the
  // full set of enabled mods.
  rebuildCaches();
  for (auto& mod : enabledMods())
    if (mod->loaded) mod->Begin();
}

// --- The list

std::vector<Ref<Mod>> ModSystem::enabledMods() const {
  std::vector<Ref<Mod>> enabled;
  std::ranges::copy_if(mods, std::back_inserter(enabled), [](auto& mod) { return mod->enabled; });
  return enabled;
}

// Names need not be unique in the list, only among enabled mods, so the first match in the
// player's order wins. enable asks with onlyEnabled to find a rival of the same name.
Ref<Mod> ModSystem::get(const std::string& name, bool onlyEnabled) const {
  for (auto& mod : mods)
    if (mod->name() == name && (mod->enabled || !onlyEnabled)) return mod;
  return nullptr;
}

// Nothing saved, unreadable text or a missing array all leave the list empty, and an entry that is
// no object is skipped.
void ModSystem::loadList() {
  const std::string saved = EncryptedPrefs::GetString(kSaved);
  auto list = saved.empty() ? nullptr : Json::ParseObject(saved, "the list of mods");
  auto entries = list ? list->Array("mod") : nullptr;
  if (!entries) return;
  for (const Value& entry : *entries) {
    auto known = entry.To<JsonObject>();
    if (!known) continue;
    // Made through the virtual create, so a derived system gets its own kind of mod; the empty
    // address is filled in by deserialize.
    mods.push_back(create(""));
    mods.back()->deserialize(*known);
  }
}

void ModSystem::save() {
  auto entries = Make<JsonArray>();
  for (auto& mod : mods) {
    auto entry = Make<JsonObject>();
    mod->serialize(*entry);
    entries->Add(entry);
  }
  // An empty list is stored as empty text, which loadList takes for nothing saved.
  EncryptedPrefs::SetString(kSaved, mods.empty() ? "" : Json::Write(Make<JsonObject>({{"mod", entries}})));
}

// The mod is created from the address that checkUrl returns, not from the one given, so that
// different spellings of one address can be recognised as duplicates.
ModAddResult ModSystem::add(const std::string& url) {
  const std::string known = Mod::checkUrl(url);
  return known.empty() ? ModAddResult::InvalidUrl : add(create(known));
}

// Only the address decides what is a duplicate. Two packages with the same name may both be
// listed; enable keeps them from being on together.
ModAddResult ModSystem::add(const Ref<Mod>& mod) {
  if (std::ranges::any_of(mods, [&](auto& known) { return known->url == mod->url; })) return ModAddResult::Duplicated;
  mods.push_back(mod);
  save();
  EmitEvent(eAdded, {mod});
  prepareMods();
  return ModAddResult::None;
}

void ModSystem::remove(const Ref<Mod>& mod) {
  // Read before unprepare, which may unload the mod and so change the answer.
  const bool wasOn = mod->loaded;
  mod->unprepare();
  // A mod that was not in the list ends here, without a save or an event.
  if (!std::erase(mods, mod)) return;
  save();
  if (wasOn) rebuildCaches();
  EmitEvent(eRemoved, {mod});
  prepareMods();
}

void ModSystem::clear() {
  // Runs over a copy, as a listener may change the list. Unlike in remove, the mods are still
  // listed while their events are sent; saving and rebuilding happen once, at the end.
  for (auto& mod : std::vector(mods)) {
    mod->unprepare();
    EmitEvent(eRemoved, {mod});
  }
  mods.clear();
  save();
  rebuildCaches();
}

// --- Sharing

namespace ModUtil {
// Steam quietly gives no service, other unsupported platforms log an error as well. Callers must
// expect null.
Ref<IModSDK> CreateSDK(ModPlatform platform) {
  if (platform == ModPlatform::Steam) return nullptr;
  if (platform != ModPlatform::LMMod) {
    Log::Error("mod [{0}] not supported.", {platform});
    return nullptr;
  }
  auto sdk = Make<ModLMMod>();
  sdk->type = platform;
  return sdk;
}
}  // namespace ModUtil

// Without a base address modSDK stays null, and the sharing methods below then do nothing. The
// configuration passed to init is null when modConfig has no entry for the platform. A service
// with manual synchronisation is left alone until asked.
void ModSystem::initSDK() {
  if (ModLMMod::BaseUrl().empty()) return;  // nobody runs one
  Log::Info("init mod: LMMod");
  modSDK = ModUtil::CreateSDK(modPlatform);
  if (!modSDK) return;
  modSDK->init(getModConfig(modPlatform));
  if (!modSDK->manualSync()) modSDK->sync(nullptr);
}

// The pointer leads into modConfig and holds only until that vector changes.
const ModConfig* ModSystem::getModConfig(ModPlatform platform) const {
  auto found = std::ranges::find(modConfig, platform, &ModConfig::platform);
  return found == modConfig.end() ? nullptr : &*found;
}

void ModSystem::uploadMod(const Ref<ModItem>& item, IModSDK::Done done) {
  if (modSDK) modSDK->upload(item, std::move(done));
}
void ModSystem::queryMod(int kind, int page, IModSDK::Listed done) {
  if (modSDK) modSDK->query(kind, page, std::move(done));
}
void ModSystem::syncMod(IModSDK::Done done) {
  if (modSDK) modSDK->sync(std::move(done));
}

// --- On and off

ModEnableResult ModSystem::enable(const Ref<Mod>& mod, bool on) {
  using enum ModEnableResult;
  if (on) {
    if (!mod->installed) return NeedInstall;
    // This also finds the mod itself, so switching on one that is already on gives Duplicated.
    if (get(mod->name(), true)) return Duplicated;
    if (mod->app() != Common::AppId()) return AppInvalid;
    // The interface version has to be equal, whereas a needed mod may be newer than asked for.
    if (Common::CompareVersion(mod->modVersion(), version) != 0) return VersionInvalid;
  }
  // If A needs B and B needs A, enabling A puts A in enabling_, then B, and the second call for A
  // ends here. The error travels back through B, and neither is switched on.
  if (std::ranges::find(enabling_, mod.Get()) != enabling_.end()) return DependencyError;  // it needs itself
  enabling_.push_back(mod.Get());
  const ModEnableResult needed = EnableNeeded(mod, on);
  enabling_.pop_back();
  if (on && needed != None) return needed;
  mod->enabled = on;
  if (!on && mod->running()) {  // what was under way may have loaded it
    mod->stopPrepare();
    mod->prepareType = ModPrepareType::None;
  }
  if (on) {
    hasEnabled_ = true;
    prepareMods();
  } else if (mod->loaded) {
    mod->unload();
    rebuildCaches();
  }
  // Stays set once it is, even when the mod is switched back.
  needRestart |= mod->needRestart();
  save();
  EmitEvent(eEnabled, {mod});
  return None;
}

// Mods in enabling_ are passed over because they still count as enabled while their needs are
// examined. If A is being switched off and needs B, A does not hold B; another enabled mod that
// needs B does.
Ref<Mod> ModSystem::NeededBy(Mod& mod) const {
  const auto needs = std::ranges::find_if(mods, [&](auto& other) {
    return other->enabled && std::ranges::find(enabling_, other.Get()) == enabling_.end() &&
           std::ranges::count(other->dependency(), mod.name(), &Mod::Needed::name) > 0;
  });
  return needs == mods.end() ? nullptr : *needs;
}

ModEnableResult ModSystem::EnableNeeded(const Ref<Mod>& mod, bool on) {
  // A copy, since the nested calls to enable send events during the loop.
  for (auto& needed : std::vector(mod->dependency())) {
    auto other = get(needed.name, false);
    if (!on) {
      if (other && other->enabled && !NeededBy(*other)) enable(other, false);
      continue;
    }
    // Tested in this order so that a mod that is too old is never switched on: for "1.2", version
    // 1.3 serves and 1.1 does not. An empty version accepts any.
    const bool serves = other &&
                        (needed.version.empty() || Common::CompareVersion(other->version(), needed.version) >= 0) &&
                        (other->enabled || enable(other, true) == ModEnableResult::None);
    if (!serves) return ModEnableResult::DependencyError;
  }
  return ModEnableResult::None;
}

// --- Their files

std::string ModSystem::Folder() { return FileUtility::PersistentDir() + "mods"; }
std::string ModSystem::cachePath() const { return FileUtility::TempDir() + cacheDir; }

// A missing folder counts as an empty one. The extension comes from the instance, so a system must
// be awake.
std::vector<std::string> ModSystem::getDirMods(const std::string& folder) {
  if (!FileUtility::DirExists(folder)) return {};
  auto files = FileUtility::GetFiles(folder);
  std::erase_if(files, [](auto& file) { return !file.ends_with(instance->modExt); });
  return files;
}

void ModSystem::SyncFolder() {
  for (auto& mod : mods) {  // the lives may have been moved, and the mods with them
    // When the folder has moved, the stored address no longer fits. Without this correction
    // syncMods would add the package as new and remove the old entry, with its place in the order
    // and whether it was enabled.
    const std::string here = FileUtility::ToFileUrl(Folder() + "/" + mod->file);
    if (mod->needCache() || mod->url == here) continue;
    mod->uninstall();
    mod->url = here;
  }
  // syncMods removes whatever is not named, so mods without a file in the folder have to be added
  // to the list by their address.
  std::vector<std::string> packages = getDirMods(Folder());
  for (auto& mod : mods)
    if (mod->needCache()) packages.push_back(mod->url);  // has no file to compare
  syncMods(packages);
}

void ModSystem::syncMods(const std::vector<std::string>& paths) {
  std::vector<std::string> urls;
  for (const std::string& path : paths) {
    // Collected in the checked form, the one the mods carry, for the lookup here and for the
    // removal at the end.
    urls.push_back(Mod::checkUrl(path));
    auto known = std::ranges::find_if(mods, [&](auto& mod) { return mod->url == urls.back(); });
    if (known == mods.end())
      add(path);
    else if (Ref<Mod> mod = *known;
             !mod->needCache() && mod->md5 != CryptoUtility::Md5Hex(FileUtility::ReadBytes(path)))
      reprepare(mod);
  }
  // Backwards, because removing an entry shifts only those behind it, which have been looked at.
  // The extra Ref is needed as well: remove takes a reference, and one into the list would name
  // another mod after the erase.
  for (size_t i = mods.size(); i-- > 0;)
    if (std::ranges::find(urls, mods[i]->url) == urls.end()) remove(Ref<Mod>(mods[i]));
}

// prepareMods passes over prepared mods, so this one must first be taken back to unprepared.
void ModSystem::reprepare(const Ref<Mod>& mod) {
  mod->unprepare();
  prepareMods();
}

bool ModSystem::loaded() const {
  return std::ranges::all_of(mods, [](auto& mod) { return mod->loaded || !mod->enabled; });
}

void ModSystem::prepareMods() {
  if (!App::Started()) return;  // the title comes first
  // Counts what this call starts, not what is running. With maxPrepare at 0 the limit is max(0, 1)
  // = 1, and the next mod follows when prepareDone calls again. Mods that are switched off are
  // prepared too.
  int started = 0;
  for (auto& mod : std::vector(mods)) {
    if (mod->prepared() || mod->running() || mod->prepareFailed()) continue;
    StartRoutine(PrepareOne(mod), "PrepareOne");
    if (++started >= std::max(maxPrepare, 1)) return;
  }
}

Ref<AsyncHandle> ModSystem::loadMods(std::vector<Ref<Mod>> list) {
  auto handle = Make<StepAsyncHandle>();
  // Set before the routine runs, so the steps have their goal: three mods make three steps, and a
  // mod that fails makes none.
  handle->total = static_cast<int64_t>(list.size());
  handle->StartRoutine(LoadMods(handle, std::move(list)));
  return handle;
}

// Both arguments are taken by value, as references could dangle once the routine is suspended.
Routine ModSystem::LoadMods(Ref<StepAsyncHandle> handle, std::vector<Ref<Mod>> list) {
  for (auto& mod : list)  // what only has to be read is read side by side
    if (mod->installed && !mod->prepared() && !mod->running() && !mod->prepareFailed())
      StartRoutine(PrepareOne(mod), "PrepareOne");
  Ref<Mod> failed;  // the first one: the others are loaded all the same
  for (auto& mod : list) {
    while (mod->running()) co_await NextFrame();
    // Reached by mods that were not installed, which are therefore prepared one after another, and
    // by those whose preparation was stopped meanwhile.
    if (!mod->prepared() && !mod->prepareFailed()) co_await PrepareOne(mod);
    if (mod->prepared())
      handle->NextStep();
    else if (!failed)
      failed = mod;
  }
  if (failed) handle->Fail(failed->prepareHandle ? failed->prepareHandle->result : Value("stopped"));
}

Routine ModSystem::PrepareOne(Ref<Mod> mod) {
  co_await mod->prepare();
  prepareDone(mod);
}

// Runs after success and failure alike. The next preparations are started before listeners hear of
// this one.
void ModSystem::prepareDone(const Ref<Mod>& mod) {
  save();
  prepareMods();
  EmitEvent(ePrepared, {mod});
  const ModPrepareError error = mod->prepareError();
  if (error == ModPrepareError::Unknown && mod->prepareType == ModPrepareType::Install)
    Log::Warning("{0} is not installed. {1}", {mod->file, mod->prepareHandle->result});
  if (error != ModPrepareError::NeedPassword) return;
  // Held weakly, so a mod removed while it waits its turn is not kept alive for the question.
  locked_.push_back(mod);
  // Lets one asking routine run at a time; a mod that joins later is found by its loop.
  if (!std::exchange(asking_, true)) StartRoutine(AskPasswords(), "AskPasswords");
}

// One after the other, once there is something on the screen.
Routine ModSystem::AskPasswords() {
  while (!App::Started() || !App::UI()->GetTopWindow()) co_await NextFrame();
  while (!locked_.empty()) {
    Ref<Mod> mod = locked_.front();
    locked_.erase(locked_.begin());
    // The mod may be gone by now, or have got its password in another way.
    if (!mod || mod->prepareError() != ModPrepareError::NeedPassword) continue;
    if (modGetPassword) {
      // This way does not wait for the answer, so several questions can be open at once.
      modGetPassword(mod.Get(), [this, mod](std::string answer) { setPassword(mod, answer); });
      continue;
    }
    // Closing the dialog without an answer leaves the mod failed, and it is not asked about again
    // until another preparation ends for want of a password.
    Weak<UIDialogInput> dialog = UIDialogInput::ShowInput(
        Common::GetText(kPassword), mod->file, "", {this, [this, mod] { setPassword(mod, UIDialogInput::input); }}, 0);
    while (dialog && App::UI()->IsShowing(dialog.Get())) co_await NextFrame();
  }
  asking_ = false;
}

// stopPrepare has to come first, since prepareMods passes over failed mods. A wrong password fails
// once more and leads back to the question.
void ModSystem::setPassword(const Ref<Mod>& mod, const std::string& text) {
  mod->password = text;
  mod->stopPrepare();
  prepareMods();
}
