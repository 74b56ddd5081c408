// A title: a rank that power brings, or an honour with its own conditions.
#pragma once

// Wraps a row of the title table: most values are read from the row whenever asked, while the
// effect of a Prop title and the conditions are parsed once in the constructor. Changing Row later
// would therefore leave those parsed fields as they were.
class EventConditions;
class Role;

// The numbers are those of effect_type in the table, 0 to 2, so the order must stay.
enum class TitleEffectType { None, Prop, Unlock };

class Title : public Object {
 public:
  explicit Title(Ref<JsonObject> row);

  Ref<JsonObject> Row;
  std::string EffectProp;  // raised while it is worn
  int EffectValue = 0;
  // Null if the row has no condition.
  Ref<EventConditions> Conds;

  std::string Id() { return Row->Text("id"); }
  int Type() { return Row->Int("type"); }
  int Power() { return Row->Int("power"); }
  int MinTitlePowerId() { return Row->Int("titlep"); }
  TitleEffectType EffectType() { return static_cast<TitleEffectType>(Row->Int("effect_type")); }
  int Quality() { return Row->Int("quality"); }
  int Layer() { return Row->Int("layer"); }
  float Mp() { return Row->Float("mp"); }
  float Rela() { return Row->Float("rela"); }
  // Only the exact text "1" switches it on.
  bool AutoAdd() { return Row->Text("auto_add") == "1"; }
  bool AutoRemove() { return Row->Text("auto_rm") == "1"; }

  std::string Name();
  std::string GetDisplayName();
  std::string GetCondText();
  std::string GetEffectText();
  bool CheckCond();
  bool CanHave(Role* role);
};
