#include "Game/Common/GameUtil.h"

#include "Framework/Common/NotBuilt.h"

Found<GameSmall> GameUtil::CurGame() {
  NotBuilt();
  return {};
}

int GameUtil::CapToInt(int64_t value, bool jitter) {
  NotBuilt();
  return {};
}

float GameUtil::Round3(float value) {
  NotBuilt();
  return {};
}

int GameUtil::AddClamp(int a, int b) {
  NotBuilt();
  return {};
}

int GameUtil::SubClamp(int a, int b) {
  NotBuilt();
  return {};
}

int GameUtil::MulClamp(const std::vector<float>& factors) {
  NotBuilt();
  return {};
}

float GameUtil::FpMakeParam1() {
  NotBuilt();
  return {};
}

float GameUtil::FpMakeParam2() {
  NotBuilt();
  return {};
}

float GameUtil::FpMakeParam3() {
  NotBuilt();
  return {};
}

float GameUtil::FpMakeParam4() {
  NotBuilt();
  return {};
}

float GameUtil::BattleFactor() {
  NotBuilt();
  return {};
}

float GameUtil::PowerFactor() {
  NotBuilt();
  return {};
}

float GameUtil::ElementFactor() {
  NotBuilt();
  return {};
}

float GameUtil::ElementFactor2() {
  NotBuilt();
  return {};
}

int GameUtil::SkillDeleteRefund() {
  NotBuilt();
  return {};
}

const std::vector<float>& GameUtil::EquipQualityFactors() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

std::string GameUtil::BigNumText(int64_t value, int decimals, bool plus) {
  NotBuilt();
  return {};
}

std::string GameUtil::QualityName(int quality, bool colored) {
  NotBuilt();
  return {};
}

std::string GameUtil::QualityColor(int quality, const std::string& text) {
  NotBuilt();
  return {};
}

std::string GameUtil::ColorText(int grade, const std::string& text) {
  NotBuilt();
  return {};
}

Color GameUtil::TableColor(int index) {
  NotBuilt();
  return {};
}

std::string GameUtil::StarText(int n) {
  NotBuilt();
  return {};
}

std::string GameUtil::GradeChar(int i) {
  NotBuilt();
  return {};
}

std::string GameUtil::NamePart(int i) {
  NotBuilt();
  return {};
}

std::string GameUtil::TextOrSelf(const std::string& text) {
  NotBuilt();
  return {};
}

std::string GameUtil::NoneText() {
  NotBuilt();
  return {};
}

std::string GameUtil::CleanName(const std::string& name) {
  NotBuilt();
  return {};
}

std::string GameUtil::JoinCounts(const std::vector<Ref<ThingGetEntry>>& entries, char separator) {
  NotBuilt();
  return {};
}

std::string GameUtil::JoinCounts(const OrderedMap<int>& counts, char separator) {
  NotBuilt();
  return {};
}

OrderedMap<int> GameUtil::ParseCounts(const std::string& text, char separator) {
  NotBuilt();
  return {};
}

Ref<Sprite> GameUtil::GetSprite(const std::string& name, const std::string& atlas, const std::string& folder) {
  NotBuilt();
  return {};
}

Ref<Sprite> GameUtil::HeadIcon(const std::string& name) {
  NotBuilt();
  return {};
}

std::string GameUtil::ReadRecord(int slot) {
  NotBuilt();
  return {};
}

void GameUtil::LoadTable(const std::string& name, GameCallback callback) { NotBuilt(); }

void GameUtil::EncodeTable(const std::string& name, const std::string& json) { NotBuilt(); }
