/*
 * Brings a package from its address to running content and back. prepare() runs install and load
 * in turn as child handles: install fetches the archive and unpacks it into a folder of its own,
 * load reads that folder into assets_ by kind and name, and onLoaded starts the script. The flags
 * installed and enabled decide which steps are needed; both are serialized, while loaded is not,
 * so the content is read again after a restart. unload and uninstall undo the two steps in reverse
 * order.
 */
#include "Framework/System/Mod/Mod.h"

#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Awaited.h"
#include "Framework/App/App.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/File/ZipUtility.h"
#include "Framework/Common/FrameShare.h"
#include "Framework/System/Asset/AssetSystem.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Mod/ModFiles.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/Script/ScriptSystem.h"

namespace {
// ASCII only, and an empty text is not plain. It filters folder names and decides which mod names
// may be used for a script.
bool IsPlain(std::string_view name) {
  return !name.empty() && std::ranges::all_of(name, [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == '-';
  });
}
// Cuts off the length of the prefix without looking at it, so the address must be that of a file.
std::string PathOf(const std::string& url) { return url.substr(FileUtility::FileUrlPrefix.size()); }
}  // namespace

Mod::Mod(const std::string& u) : url(FileUtility::IsUrl(u) ? u : FileUtility::ToFileUrl(u)) { setup(); }

// An address is passed on without a look at what lies there; a path must exist, else the result is
// empty.
std::string Mod::checkUrl(const std::string& url) {
  if (FileUtility::IsUrl(url)) return url;
  return FileUtility::FileExists(url) ? FileUtility::ToFileUrl(url) : "";
}

void Mod::setup() {
  file = FileUtility::GetFileName(url);
  dirName = FileUtility::GetFileNameWithoutExtension(url);
}

// --- Where it lies

// Two packages may have the same file name, and any name at all.
std::string Mod::FolderName() const {
  std::string plain;
  for (char c : dirName)
    if (IsPlain({&c, 1})) plain += c;
  // A dirName of "My Mod (2)" gives "MyMod2-" and twelve digits. The digits come from the whole
  // address, so equal names stay apart and the same address finds its folder again after a
  // restart.
  return plain.substr(0, 40) + "-" + CryptoUtility::Md5Hex(url).substr(0, 12);
}
std::string Mod::cachePath() const { return ModSystem::instance->cachePath() + "/" + FolderName() + ".mod"; }
std::string Mod::installPath() const { return ModSystem::instance->cachePath() + "/" + FolderName(); }
bool Mod::hasCache() const { return FileUtility::FileExists(cachePath()); }
bool Mod::needCache() const { return !FileUtility::IsFileUrl(url); }

// --- Preparing

Ref<AsyncHandle> Mod::prepare() {
  prepareHandle = Make<StepAsyncHandle>();
  prepareHandle->total = 2;
  prepareHandle->StartRoutine(Prepare(prepareHandle));
  return prepareHandle;
}

void Mod::stopPrepare() {
  // The field is emptied first, so whatever Stop sets off finds no preparation here, and a second
  // call does nothing.
  if (auto handle = std::exchange(prepareHandle, nullptr)) handle->Stop();
}

void Mod::unprepare() {
  // Has to come first: an installation still running could write into the folder that uninstall
  // deletes.
  stopPrepare();
  prepareType = ModPrepareType::None;
  if (loaded) unload();
  if (installed) uninstall();
}

Routine Mod::Prepare(Ref<StepAsyncHandle> handle) {
  // The flag is kept between runs and may outlive the folder; then the package is installed anew.
  if (installed && !FileUtility::DirExists(installPath())) installed = false;
  for (ModPrepareType step : {ModPrepareType::Install, ModPrepareType::Load}) {
    // Loading is needed whenever the mod is enabled, even if it is loaded already; its assets are
    // then read again.
    const bool needed = step == ModPrepareType::Install ? !installed : enabled;
    if (needed) {
      prepareType = step;
      handle->child = step == ModPrepareType::Install ? install() : load();
      // The destructor also runs at the end of each round, where the child is done and left alone.
      // If the routine is dropped during the wait, the child is stopped with it.
      struct StopChild {  // when this is stopped
        Ref<AsyncHandle> child;
        ~StopChild() {
          if (!child->done) child->Stop();
        }
      } stop{handle->child};
      co_await handle->child;
      if (!handle->child->IsSucceeded()) {
        // prepareHandle and prepareType are left as they are, so prepareError() can still read the
        // failure.
        handle->Fail(handle->child->result);
        co_return;
      }
    }
    // A step that was not needed counts too, so the count still reaches the total of 2.
    handle->NextStep();
  }
  // A newer prepare() may have put its own handle here, which must not be cleared.
  if (prepareHandle == handle) prepareHandle = nullptr;
  prepareType = ModPrepareType::None;
}

ModPrepareError Mod::prepareError() const {
  if (!prepareFailed()) return ModPrepareError::None;
  auto failure = prepareHandle->result.To<Failure>();
  // Goes by the word "password" in the message, so a message worded differently becomes Unknown.
  return failure && failure->message.find("password") != std::string::npos ? ModPrepareError::NeedPassword
                                                                           : ModPrepareError::Unknown;
}

// --- Installing

Ref<AsyncHandle> Mod::install() {
  auto handle = Make<StepAsyncHandle>();
  handle->total = 2;
  handle->StartRoutine(Install(handle));
  return handle;
}

Routine Mod::Install(Ref<StepAsyncHandle> handle) {
  const std::string package = needCache() ? cachePath() : PathOf(url);
  if (needCache()) {
    // The old copy goes before the download, so what is found afterwards comes from this one.
    deleteCache();
    FileUtility::EnsureDir(ModSystem::instance->cachePath());
    handle->child = AssetSystem::loadAsset(url, package);
    co_await handle->child;
    if (!handle->child->IsSucceeded()) {
      handle->Fail(handle->child->result);
      co_return;
    }
  }
  handle->NextStep();
  if (!FileUtility::FileExists(package)) throw std::runtime_error("mod file missing: " + package);
  // The prefix also matches folders whose names go on after this one's; the digits of the address
  // keep other mods apart.
  for (const std::string& folder : FileUtility::GetDirs(ModSystem::instance->cachePath()))
    if (folder.starts_with(installPath())) FileUtility::DeleteDir(folder, true);  // also what was broken off
  handle->child = ZipUtility::Unzip(package, installPath(), password);
  co_await handle->child;
  if (!handle->child->IsSucceeded()) {
    handle->Fail(handle->child->result);
    co_return;
  }
  handle->NextStep();
  // Raised only after the unpacking has succeeded. What was read from an earlier package is
  // dropped, since LoadInfo reads nothing while info is set and dependency() would go on giving
  // its old list.
  installed = true;
  info = nullptr;
  dependency_.reset();
  LoadInfo();
  md5 = CryptoUtility::Md5Hex(FileUtility::ReadBytes(package));
}

void Mod::uninstall() {
  FileUtility::DeleteDir(installPath(), true);
  // Only a downloaded copy is deleted; a package given as a local file stays where it is.
  if (needCache()) deleteCache();
  installed = false;
  md5.clear();
}

void Mod::deleteCache() {
  if (hasCache()) FileUtility::DeleteFile(cachePath());
}

void Mod::LoadInfo() {
  const std::string path = installPath() + "/" + infoFile;
  if (!info && FileUtility::FileExists(path)) info = Json::ParseObject(FileUtility::ReadText(path), path);
}

const std::vector<Mod::Needed>& Mod::dependency() {
  // Parsed at the first call and kept until the next installation: "a:1.2|b" becomes {a, 1.2} and
  // {b, ""}. An unset optional means not parsed yet, an empty list that nothing is needed.
  if (!dependency_) {
    dependency_.emplace();
    const std::string all = Info("dependency");
    if (!all.empty())
      for (const std::string& one : Split(all, "|")) {
        auto parts = Split(one, ":");
        dependency_->push_back({parts[0], parts.size() > 1 ? parts[1] : ""});
      }
  }
  return *dependency_;
}

// --- Loading

Ref<AsyncHandle> Mod::load() {
  auto handle = Make<StepAsyncHandle>();
  handle->total = 1;
  handle->StartRoutine(Load(handle));
  return handle;
}

namespace {
// A picture comes ready from the reading and is only taken over here; sounds and bundles are made
// from their bytes. Without a result this throws, which fails the whole load. Other types stay
// plain bytes.
Value AssetOf(ModFiles::File file) {
  Ref<Object> made;
  switch (AssetSystem::getAssetType(file.path)) {
    case AssetType::Text: return FileUtility::DecodeText(std::move(file.bytes));
    case AssetType::Texture: made = file.picture.release(); break;
    case AssetType::AudioClip: made = AudioClip::FromBytes(std::move(file.bytes)); break;
    case AssetType::AssetBundle: made = AssetBundle::FromBytes(std::move(file.bytes), file.path); break;
    default: return file.bytes;
  }
  if (!made) throw std::runtime_error(file.path + " is damaged");
  return made;
}
}  // namespace

Routine Mod::Load(Ref<StepAsyncHandle> handle) {
  auto reading = ModFiles::Read(installPath());
  // One step more than there are files, so three files make a total of 4 and the handle is not
  // full while assets are still being made.
  handle->total = static_cast<int64_t>(reading->Total()) + 1;
  JsonObject files;
  try {
    for (Awaited awaited; !reading->Ready();) {
      while (handle->count < static_cast<int64_t>(reading->Done())) handle->NextStep();
      co_await NextFrame();
    }
    FrameShare share;
    for (auto& file : reading->Take()) {
      // Copied before the file is moved from, since the order in which the arguments below are
      // evaluated is not fixed.
      const std::string path = file.path;
      files.Set(path, AssetOf(std::move(file)));
      // Goes on with the next file in the same frame until the share is used, then waits for the
      // next frame and begins a new share.
      if (!share.Used()) continue;
      co_await NextFrame();
      share.Begin();
    }
    setAssets(files);
  } catch (const std::exception& error) {
    Log::Error("{0} would not load. {1}", {file, error.what()});
    // Thrown on, so neither the change of `loaded` nor onLoaded below is reached.
    throw;
  }
  while (handle->count < handle->total) handle->NextStep();
  // Only the change from not loaded to loaded starts the script; a repeated load just replaces the
  // assets.
  if (!std::exchange(loaded, true)) onLoaded();
}

void Mod::setAssets(const JsonObject& files) {
  assets_.Clear();
  OrderedMap<Assets> all;  // or none, when one would not load
  const std::string folder = installPath() + "/";
  for (auto [path, asset] : files.Each()) {
    // Only the first slash splits: "Sound/ui/click.ogg" is of the kind "Sound" with the name
    // "ui/click.ogg". A file directly in the folder has an empty kind.
    std::string name = path.Str().substr(folder.size()), kind;
    if (size_t slash = name.find('/'); slash != name.npos) {
      kind = name.substr(0, slash);
      name = name.substr(slash + 1);
    }
    // A name without a dot stays whole, because rfind then gives npos.
    if (!keepExtension(kind)) name = name.substr(0, name.rfind('.'));
    // Names that become equal without their endings, as "a.png" and "a.jpg" may, share one place,
    // and the later file stays.
    all[kind][name] = convertAsset(kind, path.Str(), asset);
  }
  assets_ = std::move(all);
}

Value Mod::convertAsset(const std::string& kind, const std::string& path, const Value& asset) {
  if (Lower(kind) == "config") {
    auto table = ConfigSystem::parseJson(asset.ToStr(), path);
    if (!table) throw std::runtime_error(path + " is no table");
    return table;
  }
  // Anything but a picture stays as it is, and getSprite then throws for it.
  if (Lower(kind) == "texture")
    if (auto picture = asset.To<Texture>()) return Make<PictureSprite>(picture);
  return asset;
}

Value Mod::getAsset(const std::string& kind, const std::string& name) const {
  const Assets* all = getAssets(kind);
  return all ? all->Get(name) : Value();
}

namespace {
// A missing asset gives null quietly; one of another type throws, so a mix-up is not taken for a
// gap.
template <class T>
Ref<T> Expect(const Value& asset, const std::string& name) {
  auto found = asset.To<T>();
  if (!found && !asset.IsNull()) throw std::runtime_error(name + " is something else");
  return found;
}
}  // namespace
Ref<JsonObject> Mod::getJson(const std::string& name) const {
  return Expect<JsonObject>(getAsset("Config", name), name);
}
Ref<AudioClip> Mod::getSound(const std::string& name) const { return Expect<AudioClip>(getAsset("Sound", name), name); }
Ref<Sprite> Mod::getSprite(const std::string& name) const { return Expect<Sprite>(getAsset("Texture", name), name); }
Ref<AssetBundle> Mod::getAssetBundle(const std::string& name) const {
  return Expect<AssetBundle>(getAsset("AB", name), name);
}

// --- Its script

void Mod::onLoaded() {
  if (!App::Started()) return;           // they all begin with the program
  ModSystem::instance->rebuildCaches();  // its script is among them
  Begin();
}

void Mod::Begin() {
  Guarded(
      [this] {
        // A failed script is only noted. modLoaded and eLoad follow all the same, so the other
        // assets of the mod can still be used.
        scriptFailed = !BeginScript();
        ModSystem::instance->modLoaded(this);
        EmitEvent(eLoad);
      },
      "Mod.__load error");
}

bool Mod::BeginScript() {
  const std::string own = name(), entry = own + "/index.js";
  // Asked before the name is checked, so a mod without scripts may have any name.
  if (!getAssets("Script")) return true;
  if (!IsPlain(own)) {
    Log::Error("{0}: a mod's name has letters, digits, \"_\" and \"-\" only", {file});
    return false;
  }
  return Guarded(
      [&] {
        // The result is initMod bound to the new script object, so the call below needs to pass
        // only this mod. Both texts go in through Json::Write, which makes them quoted strings of
        // the script.
        auto begin = App::Script()->Eval<ScriptFunction>(
            "(() => { const module = require(" + Json::Write(entry) + "); require.register(" + Json::Write(own) +
            ", module); const mod = new module.Mod(); return mod.initMod.bind(mod); })()");
        Args args = {this};
        if (begin) begin->Call(args);
      },
      file);
}

void Mod::unload() {
  // Gathered before assets_ is cleared, because ForgetModules needs the paths afterwards.
  std::vector<std::string> scripts;
  if (const Assets* all = getAssets("Script"))
    for (auto [path, text] : all->Each()) scripts.push_back(path.Str());
  assets_.Clear();
  // Listeners already find `loaded` false, but the script's modules are still there while they
  // run.
  if (std::exchange(loaded, false)) onUnloaded();
  if (auto script = App::Script(); script && script->env) script->env->ForgetModules(scripts, name());
  // Comes last, after the assets and modules have been let go.
  App::Asset()->ClearUnused();
}

void Mod::onUnloaded() {
  // The event goes out before the handlers are removed, so the mod's own may still hear it.
  EmitEvent(eUnload);
  removeHandlers();
}

void Mod::handle(std::string_view event, GameCallback cb, Weak<IEventEmitter> emitter) {
  subscriptions_.handle(event, std::move(cb), std::move(emitter));
}
void Mod::removeHandlers() {
  subscriptions_.removeHandlers();
  scriptOwner_ = nullptr;
}
// Made at the first call and dropped by removeHandlers, after which the next call gives a new
// object; the pointer must not be kept beyond that.
Object* Mod::ScriptOwner() {
  if (!scriptOwner_) scriptOwner_ = Make<Object>();
  return scriptOwner_.Get();
}

// --- As it is kept

void Mod::serialize(JsonObject& to) const {
  to.Set("url", url);
  // Only what is set gets written, since deserialize takes a missing member as off or empty.
  if (installed) to.Set("install", 1);
  if (!password.empty()) to.Set("pwd", password);
  if (enabled) to.Set("en", 1);
  if (!md5.empty()) to.Set("md5", md5);
}

void Mod::deserialize(const JsonObject& from) {
  url = from.Text("url");
  installed = from.Int("install") == 1;
  password = from.Text("pwd");
  enabled = from.Int("en") == 1;
  md5 = from.Text("md5");
  // Has to follow the url, from which it derives file and dirName; LoadInfo in turn needs dirName
  // to find the folder.
  setup();
  if (installed) LoadInfo();
}

// A mod "shop" that is installed and enabled but not loaded reads "<shop:IE>"; without a name the
// address stands there.
std::string Mod::ToText() const {
  return "<" + (name().empty() ? url : name()) + ":" + (installed ? "I" : "") + (loaded ? "L" : "") +
         (enabled ? "E" : "") + ">";
}
