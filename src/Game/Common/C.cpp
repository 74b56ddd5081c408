#include "Game/Common/C.h"

#include "Framework/Common/NotBuilt.h"

std::string C::Text(int id) {
  NotBuilt();
  return {};
}

std::string C::Text(const std::string& key) {
  NotBuilt();
  return {};
}

std::string C::TextOrRaw(const std::string& text) {
  NotBuilt();
  return {};
}

std::string C::Format(const std::string& format, const Args& args) {
  NotBuilt();
  return {};
}

std::string C::Format(int id, const Args& args) {
  NotBuilt();
  return {};
}

std::string C::Global(int id) {
  NotBuilt();
  return {};
}

float C::Global(const std::string& name) {
  NotBuilt();
  return {};
}

Ref<JsonObject> C::Table(const std::string& table, const std::string& id) {
  NotBuilt();
  return {};
}

Ref<JsonObject> C::FindRow(const std::string& table, const std::string& id) {
  NotBuilt();
  return {};
}

bool C::IsValidName(const std::string& text) {
  NotBuilt();
  return {};
}

void C::UseTables(Source source) { NotBuilt(); }
