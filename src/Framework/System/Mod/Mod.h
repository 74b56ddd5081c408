// A mod: a zip archive "name.mod" with tables, pictures, sounds and scripts that change the game. Its package lies in a
// folder or on the web; it is unpacked into a folder of its own, loaded from there while it is enabled, and begins with
// its script "name/index.js".
//
//   auto mod = ModSystem::instance->create("/home/x/lamps.mod");
//   mod->enabled = true;
//   co_await mod->prepare();
#pragma once
#include <optional>

#include "Framework/Common/AsyncHandle.h"
#include "Framework/Common/EventSubscriptions.h"

class AssetBundle;
class AudioClip;
class Sprite;

enum class ModPrepareType { None, Install, Load };
enum class ModPrepareError { None, NeedPassword, Unknown = 999 };

class Mod : public EventEmitter, public IEventHandler {
 public:
  static constexpr const char* eLoad = "load";      // after its script has begun
  static constexpr const char* eUnload = "unload";  // its subscriptions end
  static constexpr const char* infoFile = "index.json";

  Mod() = default;
  explicit Mod(const std::string& url);  // or a path
  // An address for a path; empty when there is no such file.
  static std::string checkUrl(const std::string& url);

  // Installs what is not installed, and loads it when it is enabled.
  Ref<AsyncHandle> prepare();
  void stopPrepare();
  void unprepare();  // also removes what is installed
  Ref<AsyncHandle> install();
  void uninstall();
  void deleteCache();
  Ref<AsyncHandle> load();
  void unload();

  // What the package says of itself in "index.json".
  std::string name() const { return Info("name"); }
  std::string title() const { return info ? Info("title") : file; }
  std::string desc() const { return info ? Info("desc") : url; }
  std::string version() const { return Info("version"); }
  std::string modVersion() const { return Info("modVersion"); }  // of the game's interface for mods
  std::string app() const { return Info("app"); }
  bool needRestart() const { return info && info->Int("restart") == 1; }
  struct Needed {
    std::string name, version;
  };
  const std::vector<Needed>& dependency();

  bool prepared() const { return installed && (!enabled || loaded); }
  bool preparing() const { return prepareType != ModPrepareType::None; }
  bool prepareFailed() const { return preparing() && prepareHandle && !prepareHandle->IsSucceeded(); }  // or runs
  bool running() const { return prepareHandle && !prepareHandle->done; }
  ModPrepareError prepareError() const;

  // Its files by kind ("Config", "Texture", "Sound", "Script", "AB") and name; none when it has none.
  using Assets = OrderedMap<Value>;
  const Assets* getAssets(const std::string& kind) const { return assets_.Find(kind); }
  Value getAsset(const std::string& kind, const std::string& name) const;
  Ref<JsonObject> getJson(const std::string& name) const;
  Ref<AudioClip> getSound(const std::string& name) const;
  Ref<Sprite> getSprite(const std::string& name) const;
  std::string getScript(const std::string& path) const { return getAsset("Script", path).ToStr(); }
  Ref<AssetBundle> getAssetBundle(const std::string& name) const;

  virtual void setup();
  virtual void serialize(JsonObject& to) const;
  virtual void deserialize(const JsonObject& from);
  virtual std::string dump() const { return ToText(); }
  std::string ToText() const override;  // "<lamps:ILE>"

  void handle(std::string_view event, GameCallback cb, Weak<IEventEmitter> emitter = nullptr) override;
  void removeHandlers() override;
  // Its script begins, among those of the others.
  void Begin();
  // Ends with the mod's scripts; owns what they subscribe on the mod.
  Object* ScriptOwner();

  std::string cachePath() const;    // of a downloaded package
  std::string installPath() const;  // its own for each address
  bool hasCache() const;
  bool needCache() const;  // it has to be downloaded

  std::string url, file, dirName;
  bool enabled = false, installed = false, loaded = false;
  bool scriptFailed = false;  // to begin: it goes on without
  std::string password;       // of its package
  std::string md5;            // of the package that is installed
  Ref<JsonObject> info;       // "index.json"
  Ref<StepAsyncHandle> prepareHandle;
  ModPrepareType prepareType = ModPrepareType::None;

 protected:
  virtual void setAssets(const JsonObject& files);  // by path
  virtual Value convertAsset(const std::string& kind, const std::string& path, const Value& asset);
  virtual bool keepExtension(const std::string& kind) const { return kind == "Script"; }
  virtual void onLoaded();
  virtual void onUnloaded();

 private:
  std::string Info(const char* key) const { return info ? info->Text(std::string_view(key)) : ""; }
  std::string FolderName() const;
  void LoadInfo();
  bool BeginScript();
  Routine Prepare(Ref<StepAsyncHandle> handle);
  Routine Install(Ref<StepAsyncHandle> handle);
  Routine Load(Ref<StepAsyncHandle> handle);

  OrderedMap<Assets> assets_;
  std::optional<std::vector<Needed>> dependency_;
  EventSubscriptions subscriptions_;
  Ref<Object> scriptOwner_;
};
