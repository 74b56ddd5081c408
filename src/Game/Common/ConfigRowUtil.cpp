#include "Game/Common/ConfigRowUtil.h"

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"

namespace {
Value Column(const Ref<JsonObject>& row, const Name& name) { return row ? row->Get(name) : Value(); }
}  // namespace

namespace ConfigRowUtil {
std::string GetName(const Ref<JsonObject>& row, bool replace) { return Localize(Column(row, "name").ToStr(), replace); }
std::string GetDesc(const Ref<JsonObject>& row) { return Localize(Column(row, "desc").ToStr()); }

std::string Localize(const std::string& text, bool replace) {
  if (text.empty() || !Common::HasTextId(text)) return text;
  return Common::GetText(text, Common::CurrentLanguage(), replace);
}

std::string GetIcon(const Ref<JsonObject>& row) { return Column(row, "icon").ToStr(); }
Ref<Sprite> GetIconSprite(const Ref<JsonObject>& row) { return GameUtil::HeadIcon(GetIcon(row)); }

std::string SexText(int sex) {
  constexpr int texts[]{2097, 2098, 3527};
  return C::Text(sex >= 0 && sex < 3 ? texts[sex] : 0);
}

bool CanMarry(const Ref<JsonObject>& row) { return Column(row, "marry").ToInt() == 1; }

bool IsPlaceless(const Ref<JsonObject>& row) {
  int place = Column(row, "place").ToInt();
  return place < 1 && place != -4;  // -4 is a pet
}
}  // namespace ConfigRowUtil
