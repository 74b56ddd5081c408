// The root of the game's object model: an instance of one row of a data table. It takes name, description and icon from
// its row, and knows whether it holds anything that the row does not give and that must therefore be saved.
//
// Objects of the model are reached through Ref, Weak and Found and are never const: reading may work something out and
// keep it.
#pragma once
#include <algorithm>

#include "Engine/Core/Json.h"

class Record;
class Sprite;

using Ids = std::vector<std::string>;       // of roles, things, places, events
using Rows = std::vector<Ref<JsonObject>>;  // of a data table

template <class T>
bool Contains(const std::vector<T>& list, const std::type_identity_t<T>& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

class BaseObject : public Object {
 public:
  // Makes an object of any class from its row and initialises it: BaseObject::Create<GameEvent>("1201"). A thing made
  // so is a short-lived holder of its row; what joins a role or a list comes from ThingFactory::Create.
  template <class T>
  static Ref<T> Create(const std::string& tid) {
    auto object = Make<T>();
    object->tid = tid;
    object->Init();
    return object;
  }

  std::string tid;  // the key of its row

  // Runs once, before the object is used. An override runs that of its base first.
  virtual void Init() { inited_ = true; }
  bool Inited() const { return inited_; }
  // The object leaves the game and lets go of what it holds. Whoever still refers to it may go on reading.
  virtual void OnDispose() {}

  // The row, looked up on first use and shared with the table: never change it. None when the table has no such row.
  virtual Ref<JsonObject> ConfigRow();
  virtual void SetConfigRow(Ref<JsonObject> row) { config = std::move(row); }
  virtual std::string TableName();
  // One column of the row; null without a row, and so 0, false or "".
  Value Column(const Name& name);

  virtual std::string DisplayName();
  virtual void SetCustomName(const std::string& name) {}
  virtual std::string Icon();
  virtual void SetIcon(const std::string& icon) {}
  virtual Ref<Sprite> IconSprite();
  virtual std::string GetDesc();                    // as the row has it
  virtual std::string Desc() { return GetDesc(); }  // as it is shown
  std::string ToText() const override { return tid; }

  // What a record keeps of it: one list for saving and loading (Record.h). An override calls its base first.
  virtual void Fields(Record& r);
  // Writes into the given object and returns "", or returns the JSON text when none is given.
  virtual std::string Save(Ref<JsonObject> json);
  virtual void Load(const std::string& text, Ref<JsonObject> json);

  // Whether a registry has to save it. Setters say so; after SetChanged the object compares itself with its row
  // instead.
  virtual bool NeedSave();
  virtual void SetNeedSave(bool value) { needSave = value; }
  virtual bool DiffersFromConfig() { return false; }
  virtual bool Changed() { return changed_; }
  virtual void SetChanged(bool value) { changed_ = value; }

 protected:
  // The object that Load is to read: the given one, or that of the text.
  static Ref<JsonObject> Source(const std::string& text, const Ref<JsonObject>& json);

  Ref<JsonObject> config;
  bool needSave = false;

 private:
  bool inited_ = false, changed_ = false;
};
