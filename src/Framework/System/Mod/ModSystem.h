// The player's mods, in the player's order: keeps the list, prepares them, switches them on and off, and lays what the
// enabled ones bring over what the game has, later ones over earlier ones.
//
// Packages in the folder "mods" beside the lives join the list at the start, and leave it when they are gone.
#pragma once
#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/Mod/Mod.h"
#include "Framework/System/Mod/ModSDK.h"

enum class ModAddResult { None, Duplicated, InvalidUrl };
enum class ModEnableResult { None, Duplicated, NeedInstall, AppInvalid, VersionInvalid, DependencyError };

class ModSystem : public SystemBase {
 public:
  static inline Weak<ModSystem> instance;
  // Whether any mod was on in this run: such lives count for no best value.
  static bool modHasEnabled() { return instance && instance->hasEnabled_; }

  // Its own events, each with the mod.
  static constexpr const char* eAdded = "modAdded";
  static constexpr const char* eRemoved = "modRemoved";
  static constexpr const char* ePrepared = "modPrepared";  // well or badly
  static constexpr const char* eEnabled = "modEnabled";    // or no longer

  Routine Prepare() override;

  // --- The list. Whoever changes the order saves it.
  std::vector<Ref<Mod>> mods;
  std::vector<Ref<Mod>> enabledMods() const;
  Ref<Mod> get(const std::string& name, bool onlyEnabled) const;
  virtual Ref<Mod> create(const std::string& url) { return Make<Mod>(url); }
  ModAddResult add(const std::string& url);
  ModAddResult add(const Ref<Mod>& mod);
  void remove(const Ref<Mod>& mod);
  void clear();
  void save();
  // With what it needs. Switched off, it takes along what it needs.
  ModEnableResult enable(const Ref<Mod>& mod, bool on);
  Ref<Mod> NeededBy(Mod& mod) const;  // one that stays on, or none

  // --- Their files
  static std::string Folder();  // "mods", beside the lives
  static std::vector<std::string> getDirMods(const std::string& folder);
  // The list follows these packages: new ones join, changed ones are installed again, others leave.
  void syncMods(const std::vector<std::string>& paths);
  void prepareMods();
  Ref<AsyncHandle> loadMods(std::vector<Ref<Mod>> mods);
  bool loaded() const;
  std::string cachePath() const;
  std::function<void(Mod* mod, std::function<void(std::string)> answer)> modGetPassword;  // else the player is asked

  // --- Sharing them; without a service nothing happens, and nobody is called back
  Ref<IModSDK> modSDK;
  std::vector<ModConfig> modConfig;
  static constexpr ModPlatform modPlatform = ModPlatform::LMMod;
  static constexpr const char* uploadIDName = "idLMMod";
  const ModConfig* getModConfig(ModPlatform platform) const;
  void uploadMod(const Ref<ModItem>& item, IModSDK::Done done);
  void queryMod(int kind, int page, IModSDK::Listed done);
  void syncMod(IModSDK::Done done = nullptr);

  // --- What they bring
  bool ok() const { return active_; }  // one is on, and what it brings is in use
  virtual void rebuildCaches();
  virtual void modLoaded(Mod* mod);
  const Mod::Assets* getCache(const std::string& kind);
  Value getAsset(const std::string& kind, const std::string& name);  // else the game's own
  Ref<JsonObject> getJson(const std::string& table);
  Ref<JsonObject> getJson(const std::string& table, const std::string& id);
  Ref<AudioClip> getSound(const std::string& name);
  Ref<Sprite> getSprite(const std::string& name);
  std::string getScript(const std::string& path) { return getAsset("Script", path).ToStr(); }
  bool hasScript(const std::string& path);

  // The game's own can be hidden, by name or, with an empty one, all of a kind. It counts from the next rebuild on.
  void removeBaseAsset(const std::string& kind, const std::string& name);
  void addBaseAsset(const std::string& kind, const std::string& name);
  bool baseAssetRemoved(const std::string& kind, const std::string& name) const;
  void resetBaseAssets();

  bool needRestart = false;  // a mod that asks for it was switched

  // Set in the template "App".
  std::string cacheDir = "mod";
  std::string version = "0";  // of the interface for mods
  std::string modExt = ".mod";
  int maxPrepare = 0;  // preparations that one call may start; 0: one
  std::vector<std::string> cacheDirs{"Config", "Sound", "Texture", "Script"};
  std::string removeIdTag = "-";
  std::string urlTutorial = "Mods/index.html";  // how to make one: a page that is shipped, or a web address

 protected:
  void OnAwake() override;
  virtual void prepareDone(const Ref<Mod>& mod);
  virtual Value getBaseAsset(const std::string& kind, const std::string& name);

 private:
  friend class ModConfigSystem;
  void loadList();
  void initSDK();
  void SyncFolder();
  void BeginMods();
  Routine LoadMods(Ref<StepAsyncHandle> handle, std::vector<Ref<Mod>> mods);
  Routine PrepareOne(Ref<Mod> mod);
  ModEnableResult EnableNeeded(const Ref<Mod>& mod, bool on);
  void reprepare(const Ref<Mod>& mod);
  Routine AskPasswords();
  void setPassword(const Ref<Mod>& mod, const std::string& text);

  bool hasEnabled_ = false, active_ = false, asking_ = false;
  std::vector<Mod*> enabling_;  // while their needs are looked at
  std::vector<Weak<Mod>> locked_;
  OrderedMap<Mod::Assets> caches_;
  OrderedMap<std::vector<std::string>> removedBaseAssets_;
  bool hidesAnew_ = false;  // since the last rebuild
};
