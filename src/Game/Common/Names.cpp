#include "Game/Common/Names.h"

#include "Engine/UI/InputField.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/BaseObject.h"

namespace {
// Blanks of any width, and of none.
bool IsSeen(const std::string& name) {
  for (size_t at = 0; at < name.size();) {
    const char32_t c = NextChar(name, at);
    if (c > ' ' && c != 0xA0 && (c < 0x2000 || c > 0x200F) && c != 0x3000 && c != 0xFEFF) return true;
  }
  return false;
}
}  // namespace

namespace GameUtil {
// Where names are written into texts, these would be read as a tag, a list or a script.
bool IsPlainName(const std::string& name) { return name.find_first_of(";$<>\r\n") == name.npos; }

std::string CleanName(const std::string& name) {
  return !IsPlainName(name) || !C::IsValidName(name) || Common::IsDigits(name) ? C::Text(3336) : name;
}

std::string TypedName(const std::string& text, int widest) {
  std::string name(Trimmed(text));
  if (Common::TextWidth(name) > widest) name = Trimmed(Common::SubstringByWidth(name, 0, widest));
  if (IsSeen(name) && CleanName(name) == name) return name;
  UITip::ShowTip(3791);
  return "";
}

void CheckNameInput(InputField* field, const std::string& text) {
  constexpr int kWidest = 20;  // of the chronicle's lines it should leave something
  if (!text.empty()) field->SetText(TypedName(text, kWidest));
}

bool CheckInputNotEmpty(InputField* field) {
  if (!field->GetText().empty()) return true;
  TipEmptyInput();
  return false;
}

void AskName(BaseObject* named, const std::string& question, int widest) {
  auto rename = [named, widest] {
    if (std::string name = TypedName(UIDialogInput::input, widest); !name.empty()) named->SetCustomName(name);
  };
  UIDialogInput::ShowInput(question, "", named->DisplayName(), {named, rename},
                           static_cast<int>(InputField::Content::Standard));
}
}  // namespace GameUtil
