#include "Game/Common/Names.h"

#include "Engine/UI/InputField.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/BaseObject.h"

namespace GameUtil {
// Where names are written into texts, these would be read as a tag, a list or a script.
bool IsPlainName(const std::string& name) { return name.find_first_of(";$<>\r\n") == name.npos; }

std::string CleanName(const std::string& name) {
  return !IsPlainName(name) || !C::IsValidName(name) || Common::IsDigits(name) ? C::Text(3336) : name;
}

std::string TypedName(const std::string& text) {
  constexpr int kWidest = 18;  // Latin letters, or half as many Chinese ones
  std::string name(Trimmed(text));
  if (Common::TextWidth(name) > kWidest) name = Trimmed(Common::SubstringByWidth(name, 0, kWidest));
  if (!name.empty() && CleanName(name) == name) return name;
  UITip::ShowTip(3791);
  return "";
}

void CheckNameInput(InputField* field, const std::string& text) {
  if (IsPlainName(text) && C::IsValidName(text)) return;
  TipBadName();
  field->SetText("");
}

bool CheckInputNotEmpty(InputField* field) {
  if (!field->GetText().empty()) return true;
  TipEmptyInput();
  return false;
}

void AskName(BaseObject* named, const std::string& question) {
  auto rename = [named] {
    if (std::string name = TypedName(UIDialogInput::input); !name.empty()) named->SetCustomName(name);
  };
  UIDialogInput::ShowInput(question, "", named->DisplayName(), {named, rename},
                           static_cast<int>(InputField::Content::Standard));
}
}  // namespace GameUtil
