/*
 * Reads the look of the interface from one JSON file into maps and finds styles in them by name
 * and face. The first lookup loads the file by itself. Load fills things in a fixed order: named
 * colours, inks, then the styles that may use both. Lookups hand out references and pointers into
 * the maps, so none may be kept across another Load, which empties them.
 */
#include "Engine/UI/Theme.h"

#include <set>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"

namespace {
// std::less<> lets a string_view be looked up without making a string of it.
template <class T>
using Styles = std::map<std::string, T, std::less<>>;

struct Look {
  Styles<BoxStyle> boxes;
  Styles<Theme::Letters> texts;
  Styles<float> measures;
  std::vector<std::pair<Color, Color>> inks;  // for a dark screen, on paper
  bool loaded = false;
};
Look& Read() {
  // Is never destroyed, so a lookup still works while other statics are being torn down at the end
  // of the program.
  static auto& look = *new Look;
  return look;
}
Look& Get() {
  if (!Read().loaded) Theme::Load();
  return Read();
}

constexpr const char* kFile = "Resources/Theme.json";

template <class T>
struct Field {
  std::string_view name;
  bool (*write)(T&, const Value&);
};
// With the member as a template argument each one gets a plain function of its own, which fits the
// pointer in Field. The member's type chooses the conversion, so a new entry in the tables below
// needs only its name and member.
template <auto field, class T>
bool Write(T& to, const Value& v) {
  return Convert<std::remove_cvref_t<decltype(to.*field)>>::To(v, to.*field);
}
const std::vector<Field<BoxStyle>> kBox{
    {"fill", Write<&BoxStyle::fill>},     {"radius", Write<&BoxStyle::radius>},
    {"line", Write<&BoxStyle::line>},     {"lineColor", Write<&BoxStyle::lineColor>},
    {"dashed", Write<&BoxStyle::dashed>}, {"shadow", Write<&BoxStyle::shadow>}};
const std::vector<Field<Theme::Letters>> kLetters{
    {"size", Write<&Theme::Letters::size>},           {"bold", Write<&Theme::Letters::bold>},
    {"spacing", Write<&Theme::Letters::spacing>},     {"lineSpacing", Write<&Theme::Letters::lineSpacing>},
    {"paragraph", Write<&Theme::Letters::paragraph>}, {"color", Write<&Theme::Letters::color>}};

// Each style begins as the one that it is "like" and changes what it names.
template <class T>
void ReadStyles(const Ref<JsonObject>& styles, const std::vector<Field<T>>& fields, Styles<T>& to) {
  if (!styles) return;
  for (auto [name, value] : styles->Each()) {
    T style;
    auto json = value.template To<JsonObject>();
    for (auto [key, part] : json->Each()) {
      auto field = std::find_if(fields.begin(), fields.end(), [&](auto& f) { return f.name == key.View(); });
      // Only styles read before this one can be a model. The model is copied whole, so "like" has
      // to come before the parts that differ, or it would overwrite them. An unknown model ends in
      // the error below, since no field has that name.
      auto model = key.View() == "like" ? to.find(part.View()) : to.end();
      if (model != to.end())
        style = model->second;
      else if (field == fields.end() || !field->write(style, part))
        Log::Error("{0}: {1}: {2} cannot be {3}", {kFile, name, key, part});
    }
    to[name.Str()] = style;
  }
}

// "tab" with the face "on-hovered" is "tab-on-hovered", else "tab-on", else "tab".
template <class T>
const T& Find(Styles<T>& styles, std::string_view name, std::string_view face) {
  if (!face.empty()) {
    std::string full;
    full.reserve(name.size() + face.size() + 1);
    full.append(name).append("-").append(face);
    // Cuts the last part of the face at each turn and stops at the length of the name, so a dash
    // in the name itself is never cut: "tool-tip" with "on" tries "tool-tip-on", and "tool-tip" is
    // left to the search below.
    for (; full.size() > name.size(); full.resize(full.rfind('-')))
      if (auto it = styles.find(full); it != styles.end()) return it->second;
  }
  if (auto it = styles.find(name); it != styles.end()) return it->second;
  Log::Error("{0}: there is no style {1}", {kFile, name});
  // The default is stored under the plain name, so the next search finds it without an error.
  // References into a std::map stay good when others are added.
  return styles[std::string(name)];  // said once
}

bool SameHue(Color a, Color b) { return a.r == b.r && a.g == b.g && a.b == b.b; }
}  // namespace

void Theme::Load() {
  Look& look = Read();
  look = {};
  // Set before the reading, so that a missing or broken file is not tried again at every lookup;
  // the styles then are defaults.
  look.loaded = true;
  auto text = Assets::Read(kFile);
  auto json = text ? Json::ParseObject(*text, kFile) : nullptr;
  if (!json) return Log::Error("{0}: the interface has no look without it", {kFile});

  auto color = [](const SharedText& name, const Value& value) {
    Color c;
    if (!Convert<Color>::To(value, c)) Log::Error("{0}: {1}: {2} is no colour", {kFile, name, value});
    return c;
  };
  // Comes before the styles, whose colours may be given by these names.
  if (auto colors = json->Object("colors"))
    for (auto [name, value] : colors->Each()) Color::Define(name, color(name, value));
  if (auto inks = json->Object("onPaper"))
    for (auto [name, pair] : inks->Each()) {
      // From here on the name means the ink, while the pair is kept for OnPaper, which gets the
      // screen colour as numbers. Both are read before Define changes the name.
      Color ink = color(name, pair.At(1));
      look.inks.emplace_back(color(name, pair.At(0)), ink);
      Color::Define(name, ink);
    }
  ReadStyles(json->Object("boxes"), kBox, look.boxes);
  ReadStyles(json->Object("texts"), kLetters, look.texts);
  if (auto measures = json->Object("measures"))
    for (auto [name, value] : measures->Each()) look.measures[name.Str()] = value.ToFloat();
}

const BoxStyle& Theme::Box(std::string_view name, std::string_view face) { return Find(Get().boxes, name, face); }
const Theme::Letters& Theme::Text(std::string_view name, std::string_view face) {
  return Find(Get().texts, name, face);
}

const float* Theme::Measure(std::string_view name) {
  auto it = Get().measures.find(name);
  return it == Get().measures.end() ? nullptr : &it->second;
}

Color Theme::OnPaper(Color color) {
  // Only an exact match of red, green and blue counts, and the first one wins. The alpha plays no
  // part in it and is passed on to the ink.
  for (auto& [screen, paper] : Get().inks)
    if (SameHue(screen, color)) return paper.Faded(color.a);
  return color;
}

Color Theme::OnPicture(Color color) { return SameHue(color, Color::Named("white")) ? Color{1, 1, 1, color.a} : color; }
