/*
 * Ties an object to one row of a table through its tid, and takes name, icon and description from
 * that row. The row is looked up when first needed and kept in config.
 */
#include "Game/Entity/BaseObject.h"

#include "Framework/Common/ClassExtention.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Record.h"

// Only a row that was found is kept. Once it is, a later change of tid does not lead to another
// row.
Ref<JsonObject> BaseObject::ConfigRow() {
  if (!config) config = C::Table(TableName(), tid);
  return config;
}

std::string BaseObject::TableName() {
  throw std::logic_error("override TableName for: " + ClassExtention::ShortTypeName(typeid(*this)));
}

Value BaseObject::Column(const Name& name) {
  if (!config) ConfigRow();
  return config ? config->Get(name) : Value();
}

std::string BaseObject::DisplayName() { return ConfigRowUtil::GetName(ConfigRow()); }
std::string BaseObject::Icon() { return ConfigRowUtil::GetIcon(ConfigRow()); }
Ref<Sprite> BaseObject::IconSprite() { return GameUtil::HeadIcon(Icon()); }
std::string BaseObject::GetDesc() { return ConfigRowUtil::GetDesc(ConfigRow()); }

void BaseObject::Fields(Record& r) { r("tid", tid); }
std::string BaseObject::Save(Ref<JsonObject> json) { return Record::Save(*this, json); }
void BaseObject::Load(const std::string& text, Ref<JsonObject> json) { Record::Load(*this, text, json); }

// After SetChanged the comparison with the row overwrites needSave, even where a setter had made
// it true.
bool BaseObject::NeedSave() {
  if (Changed()) needSave = DiffersFromConfig();
  return needSave;
}

// A text that yields no object gives an empty one, so the caller always has something to read
// from.
Ref<JsonObject> BaseObject::Source(const std::string& text, const Ref<JsonObject>& json) {
  auto source = json ? json : Json::ParseObject(text);
  return source ? source : Make<JsonObject>();
}
