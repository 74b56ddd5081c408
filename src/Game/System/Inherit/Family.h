// What the lives of one slot leave to each other. It lies beside the slot's record, is stored together with it, and is
// also read by the title, which has no life running.
#pragma once
#include "Game/Entity/BaseObject.h"

class Role;

class Family {
 public:
  int week = 0;                   // lives before the present one in the line
  int bonusMoney = 0;             // waits for the next life
  Ref<JsonObject> child, backup;  // who carries on; who did so last, if nobody does: see Keep

  std::string last, home;  // who lived last, and where
  int road = 0;            // of the three that their story took
  OrderedMap<int> news;    // how many lives ago each line was told, by row of "event"
  OrderedMap<int> talk;    // how often which small talk was heard, by text
  int finished = 0;        // the last small thing that its last life got done, by text
  // For the child, people of the country: its parents, all before them, and those who were dear to its parent.
  Ids parents, grandparents, courted;
  Ids Forebears() const;

  static Family Of(int slot);
  void Store();  // as soon as the preferences are saved
  static void Forget(int slot);

  // Whether something lies there that cannot be read. It stays as it is, and the family begins anew.
  bool Lost() const { return lost_; }
  void PutAside(const Ref<JsonObject>& role);  // one that cannot be brought back to life

  // A role with all that it has, so that it can enter a life in which nobody knows it.
  static Ref<JsonObject> Keep(Role& role);
  static Ref<JsonObject> KeepTalents(Role& role);  // without all else that it has
  static Ref<Role> BringBack(const Ref<JsonObject>& kept);
  std::string ChildName() const;
  std::string ChildIcon() const;

  void RememberNews(const Ids& told);  // at the end of a life

  void Fields(Record& r);

 private:
  std::string key_;
  bool lost_ = false;
};
