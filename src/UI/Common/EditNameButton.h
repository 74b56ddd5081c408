// Lets the player rename what a window shows. Not the object changes but its name's text, so the new name stands
// wherever that text does, in every life and language. An empty name brings the old one back.
//
//   editName->setObject(place, {this, &UIPlace::OnRenamed});      in OnShow; (new name)
#pragma once
#include "Framework/App/BaseScript.h"

class BaseObject;

class EditNameButton : public BaseScript {
 public:
  GameCallback cb;
  std::string key;  // the text id of the name
  int max = 18;     // the longest name: so many Latin letters, or half as many Chinese ones

  // The button hides when the name is no text of the table: who was born or founded in this life has one alone.
  void setObject(BaseObject* object, GameCallback cb);
  bool needEdit() const;
  void cmdEditName();

 private:
  void OnConfirm();
};
