// One life: the player's role, the place and the year, the systems that make the world go on, and the record on disk.
//
// GameSmall.cpp holds its start and end, GameRound.cpp the year, GameRecords.cpp the records, GameVars.cpp what the
// story reads of it.
#pragma once
#include "Game/Common/IEventVar.h"
#include "Game/Life/GameBase.h"
#include "Game/Life/Rowless.h"

class GameSystem;
class Place;
class Role;
class Sprite;
class TextCtrl;
class Thing;
class TilemapMgr;

class GameSmall : public GameBase, public IEventVar {
 public:
  GameSmall() { UseFrames(kFrame); }

  enum class PlayerRecKind { Single, Team };

  static inline int recIndex = 0;  // the slot of this life
  static constexpr int kSlots = 5;
  static constexpr int errorRecStartId = 1000, errorRecMax = 10;  // slots of lives that were put aside
  static inline const std::vector<std::string> playerRecDropKeys{"appoints", "fighted", "roundAppointValue",
                                                                 "roundTeamMind", "classId"};

  Ref<Role> player;
  Ref<Place> place;
  int round = -1;          // 0 in the first year
  std::string overResult;  // why the life is ending
  int reviveCount = 0;
  bool Loaded = false;  // from a record
  // Whether this life ever had mods: then it counts for no best value.
  bool WithMods() const;
  OrderedMap<int> stats;
  uint64_t seed = 0;  // the life's number

  // Set in the scene.
  int maxReviveTimes = 1;
  Weak<TilemapMgr> tilemapMgr;
  Ref<Sprite> defaultIcon;
  std::string storyWindow, gameWindow;  // with which a new life opens, and one that goes on

  void RestartGame() override;
  void NewGame();
  // A life that is over waits for the player's choice when it can be won back once; then one of these follows.
  void RealOver();
  void Revive();
  void SaveAndQuit();
  void PlayMusic();

  // The player, as windows change it.
  std::string PlayerName();
  void SetPlayerName(const std::string& name);
  std::string PlayerIcon();
  void SetPlayerIcon(const std::string& icon);
  int PlayerSex();
  void SetPlayerSex(int sex);

  Found<GameSystem> GetSystem(const std::string& name);
  template <class T>
  Found<T> GetSystem() {
    for (auto& system : systems)
      if (T* t = dynamic_cast<T*>(system.Get())) return t;
    return nullptr;
  }

  int GetStat(const std::string& name) { return stats.Get(name); }
  void SetStat(const std::string& name, int value) { stats[name] = value; }
  static void AddStat(const std::string& name, int amount = 1);

  std::string GetVar(const std::string& name) override;
  void SetVar(const std::string& name, const std::string& value) override;

  // The next year, at a place; at a random one, and without growing older, when it is the first.
  void NextRound(const std::string& placeId);
  const std::string& PlaceId() { return placeId; }
  void SetPlace(const std::string& id);

  // Why no life can be opened at all, or "".
  static std::string WhyNoLife();
  // Chooses the slot whose life is opened next, and keeps other running copies of the program away from it. Returns why
  // that can't be, or "".
  static std::string OpenSlot(int slot);
  static void LeaveSlot();
  // What the title has to say about a life that could not be opened; it asks once.
  static std::string TakeNotice() { return std::exchange(notice, ""); }

  // Keeps the life together with whatever else was set in EncryptedPrefs since the last time, all or nothing. False
  // when that failed; the player is told.
  bool SaveCurrent();
  // While a battle is watched, or waits for that, the life isn't saved: whoever leaves is back where they were before.
  bool HasBattleAhead() const;
  static inline bool keepsLives = true;  // not where lives are only looked at
  void SaveSoon();                       // without waiting for the disk: after each year, and every half minute
  bool EmitSaveCurrent();                // all but the life itself
  // The last page of a life has been read, and its slot is free. What was set for those who come after is kept with it.
  void CloseLife();

  // Records. Save returns the text, and stores it with what the list of records shows.
  std::string Save(int slot, bool write);
  bool Load(int slot);  // false when a new life began, since there was none
  enum class RecordFault { None, Damaged, TooOld };
  static RecordFault CheckRecord(const Ref<JsonObject>& record);
  static std::string GetRecord(int slot);
  static void SetRecord(const std::string& text, int slot);
  static void ClearRecord(int slot);
  static bool DeleteLife(int slot);  // with its family
  static Ref<JsonObject> getRecordInfo(int slot);
  void setRecordInfo(const std::string& text, int slot);
  static void StoreRecordInfo(const Ref<JsonObject>& info, int slot);
  static void clearRecordInfo(int slot);
  virtual Ref<JsonObject> MakeRecordInfo();
  std::string GetPlayerRec(PlayerRecKind kind);  // the player, to be shown to others

  // Records that could not be loaded, the oldest first.
  static int ErrorRecNum();
  static int64_t ErrorRecTime(int i);
  static void SaveErrorRecord(const std::string& text);
  static void RemoveErrorRecord(int i);
  static void ClearErrorRecord();
  // The slots of those that lie nowhere else, and their way back into the first free slot; false when there is none.
  static std::vector<int> LivesPutAside();
  static int FreeSlot();  // -1 when each holds a life, readable or not, or somebody waits there
  static bool TakeBack(int slot);

 protected:
  void OnGameInit() override;
  void OnGameStart() override;
  void OnGameStop() override;
  void OnGameReset() override;
  void OnGameRemove() override;
  void OnGameOver(const std::string& reason) override;
  void OnAppPause(bool paused) override;
  void OnAppQuit() override;
  void OnStartHook() override;
  void OnUpdateHook() override;
  void OpenFirstWindow();
  void InitSystems();
  void StartSystems();
  void UpdateSystems();
  void StopSystems();
  void OverSystems(const std::string& reason);
  bool LoadOrNewGame();
  void TakeProfile();
  bool BackToTitle(const std::string& why);
  void EndAgain();
  bool MaySave();  // asked before the life is stored, whoever wants it
  bool SaveLife(bool (*save)());
  int CalcInitMoney();
  bool RenewAds();  // false when there are none
  void OnBack();
  void OnRoleSetThing(Ref<Role> role, Ref<Thing> thing, int added);
  void OnRoleRemove(const std::string& id);
  void OnTextLink(const std::string& link, Ref<TextCtrl> text);
  void OrderYear();
  void UpdateRound();
  void LoadState(const Ref<JsonObject>& record);

  std::vector<Weak<GameSystem>> systems;  // as in the scene
  std::vector<Weak<GameSystem>> yearly;   // as they take their turns in a year
  Rowless rowless;
  bool hadMods = false;
  std::string placeId;
  bool appPaused = false;
  bool ended = false;  // for good: only its last page is still to be read
  static inline std::string notice;
};
