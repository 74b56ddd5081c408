// Bouts against the stored strength of other players: a tab for those who fight alone and one for those with company.
// The server ranks them. The fight itself is fought here.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Image;
class ListCtrl;
class TabCtrl;
class TextCtrl;
class Toggle;
struct PvpData;
struct SPvpFightStart;
struct SPvpGetList;

class UIPvp : public UIWindow {
 public:
  void OnShow() override;
  void OnTab(int index);
  void Challenge(const std::string& rid);  // or says why not

  int MyRank = -1;  // from 0

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPvp>;
  struct Board {
    const char* key;  // as the server knows it
    int record;       // GameSmall::PlayerRecKind
  };
  const Board& CurBoard() const;
  std::string PlayerRec() const;  // as the player is now
  void SetTimes(int times);
  Found<PvpData> Find(const std::string& rid) const;

  void OnNetList(Ref<SPvpGetList> reply);
  void OnFightStart(Ref<SPvpFightStart> reply);
  void OnOver(const std::string& other, int winner);

  Weak<ListCtrl> list;
  Weak<Image> icon;
  Weak<TabCtrl> tab;
  Weak<Toggle> toggleUseNewForm;
  Weak<TextCtrl> textTimes, textNobody;

  std::vector<Ref<PvpData>> rows;
  std::string MyRec;                          // as the server has the player
  int Times = -1;                             // bouts left
  static inline bool useNewForm = true;       // fights as one is now, and is stored so
  static inline bool warnUseNewForm = false;  // that was said once
};
