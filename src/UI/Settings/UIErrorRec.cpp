/*
 * Fills a dropdown with the local times of the stored error records and sends the chosen one, or
 * the life being played, through Upload. The dropdown's index is the one link to a record, so the
 * options are rebuilt whenever the window is shown and after a deletion.
 */
#include "UI/Settings/UIErrorRec.h"

#include "Engine/UI/Dropdown.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/StoredLife.h"

MEMBERS(UIErrorRec, UIWindow, dropdown, CmdOK, CmdDelete, CmdCur)

void UIErrorRec::OnShow() {
  UIWindow::OnShow();
  Refresh();
}

void UIErrorRec::Refresh() {
  dropdown->ClearOptions();
  for (int i = 0; i < GameSmall::ErrorRecNum(); ++i)
    dropdown->AddOption(Common::FromUnixTime(GameSmall::ErrorRecTime(i)).ToLocal().ToText());
  dropdown->SetValue(0);
}

// Option i was added for ErrorRecTime(i), so option 2 reads the record errorRecStartId + 2. The
// options must keep that order.
void UIErrorRec::CmdOK() { Upload(GameSmall::GetRecord(GameSmall::errorRecStartId + dropdown->GetValue())); }

void UIErrorRec::CmdDelete() {
  GameSmall::ClearErrorRecord();
  Refresh();
}

void UIErrorRec::CmdCur() {
  // Saved first, so that the present state is stored before the record at recIndex is read.
  // Without a running game the record is sent as it lies there.
  if (auto game = GameUtil::CurGame()) game->SaveCurrent();
  Upload(GameSmall::GetRecord(GameSmall::recIndex));
}

void UIErrorRec::Upload(const std::string& record) { StoredLife::SendRecord(record); }
