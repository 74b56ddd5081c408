// Somebody on a board of the server.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Image;
class TextCtrl;

class UIRankNetItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& button) override;

 protected:
  friend struct MembersOf<UIRankNetItem>;
  void OnAwake() override;

 private:
  // Takes an answer that any row may have asked for; the rid decides whether it concerns this one.
  void OnRecordRank(const std::string& rid, const std::string& record);
  Weak<Image> icon;
  Weak<TextCtrl> name, num, rank;
};

// The first three have a medal.
class UIRankScoreItem : public UIRankNetItem {
 public:
  void OnInit() override;
  // Empty on purpose: the base would send a request for the life.
  void OnSelect(const std::string&) override {}

 private:
  friend struct MembersOf<UIRankScoreItem>;
  // Active for indexes 0 to 2 only.
  Weak<SceneObject> tag;
  Weak<TextCtrl> textTag;
};
