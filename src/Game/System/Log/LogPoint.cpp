#include "Game/System/Log/LogPoint.h"

#include "Framework/Common/NotBuilt.h"

std::string LogPoint::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseObject::Save(json);
}

void LogPoint::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseObject::Load(text, json);
}

void LogPoint::Set(const std::string& key, const std::string& value) { NotBuilt(); }

int LogPoint::IntValue() {
  NotBuilt();
  return {};
}

const std::vector<std::string>& LogPoint::ValueList() {
  NotBuilt();
  static std::vector<std::string> none;
  return none;
}

const std::vector<std::string>& LogPoint::KeyList() {
  NotBuilt();
  static std::vector<std::string> none;
  return none;
}

void LogPoint::SetValueList(std::vector<std::string> list) { NotBuilt(); }

void LogPoint::SetKeyList(std::vector<std::string> list) { NotBuilt(); }

bool LogPoint::IsBetterThan(LogPoint* other) {
  NotBuilt();
  return {};
}

void LogPoint::Merge(LogPoint* newer) { NotBuilt(); }

std::string LogPoint::LineText(bool rich) {
  NotBuilt();
  return {};
}

std::string LogPoint::ValueText(bool rich) {
  NotBuilt();
  return {};
}

std::string LogPoint::KeyText(bool rich) {
  NotBuilt();
  return {};
}
