/*
 * Reads and writes the account straight through to the encrypted preferences under fixed keys. No
 * copy is held here, so a getter sees what a setter has just written. Two methods reach further:
 * items go to the player of the running life, and the guide opens the window that belongs to the
 * stored step.
 */
#include "Framework/System/Base/DataSystem.h"

#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(DataSystem, BaseDataSystem, moneyBuy)

std::string DataSystem::UserName() { return EncryptedPrefs::GetString("name"); }
void DataSystem::SetUserName(const std::string& name) { EncryptedPrefs::SetString("name", name); }
std::string DataSystem::UserIcon() { return EncryptedPrefs::GetString("icon"); }
void DataSystem::SetUserIcon(const std::string& icon) { EncryptedPrefs::SetString("icon", icon); }
int DataSystem::UserSex() { return EncryptedPrefs::GetInt("sex"); }
void DataSystem::SetUserSex(int sex) { EncryptedPrefs::SetInt("sex", sex); }
// Anything but a stored 1 counts as no.
bool DataSystem::UserVip() { return EncryptedPrefs::GetInt("vip") == 1; }

std::string DataSystem::UserItem() { return EncryptedPrefs::GetString("item"); }
// The text is parsed anew at each call: with "5006-30;1001-2" the id "1001" gives 2.
int DataSystem::GetItem(const std::string& id) { return GameUtil::ParseCounts(UserItem(), '-').Get(id); }

void DataSystem::UserAddItem(const std::string& items) {
  auto game = GameUtil::CurGame();
  // Without a running game or a player nothing is given and nothing is logged.
  if (!game || !game->player) return;
  EventLog::Begin();
  // Nothing here takes the items out of the stored text, so a second call with an empty text gives
  // them all again.
  game->player->AddThingsByText(items.empty() ? UserItem() : items);
  EventLog::End();
}

int DataSystem::UserRecTimes() { return EncryptedPrefs::GetInt("rec_times"); }

int DataSystem::InitMoney() { return EncryptedPrefs::GetInt("acc_init_m"); }
void DataSystem::SetInitMoney(int money) { EncryptedPrefs::SetInt("acc_init_m", money); }
// 16 stands in until an age has been stored.
int DataSystem::InitAge() { return EncryptedPrefs::GetInt("acc_init_age", 16); }
void DataSystem::SetInitAge(int age) { EncryptedPrefs::SetInt("acc_init_age", age); }
int DataSystem::CanInitMoney() { return EncryptedPrefs::GetInt("acc_cinit_m"); }
void DataSystem::SetCanInitMoney(int money) { EncryptedPrefs::SetInt("acc_cinit_m", money); }

int DataSystem::GuideStep() { return EncryptedPrefs::GetInt("guide"); }
void DataSystem::SetGuideStep(int step) { EncryptedPrefs::SetInt("guide", step); }

void DataSystem::Guide(int step) {
  // Showing a window does not move the guide on; SetGuideStep or NextGuide does that. Until then
  // the same step opens its window again.
  if (step != GuideStep()) return;
  auto ui = ::App::UI();
  if (step == 0 && ui->HasWindow("UIDialogUserEdit"))
    ui->Show("UIDialogUserEdit", ui->GetContainer(WindowLevel::Front1)->container());
  if (step == 1 && ui->HasWindow("UIGuide")) ui->Show("UIGuide");
}

int DataSystem::UserVersion() { return EncryptedPrefs::GetInt("version"); }
void DataSystem::SetUserVersion(int version) { EncryptedPrefs::SetInt("version", version); }

void DataSystem::SetAdsTimes(int kind, int times) { NotBuilt(); }
void DataSystem::InitPayReceipt() { NotBuilt(); }
