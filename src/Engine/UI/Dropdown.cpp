/*
 * Shows one choice out of several and opens a list to pick another. Show makes an object with a
 * canvas of its own above the rest and copies `list` into it, Fill adds a copy of `item` for each
 * option, and Place puts the list beside the control. A tap on a line leads to Choose, one on the
 * Cover to Hide. `list` and `item` serve as patterns; `opened_` holds what was made from them and
 * is cleared when Hide destroys it.
 */
#include "Engine/UI/Dropdown.h"

#include "Engine/UI/Button.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Text.h"

namespace {
constexpr int kAboveEverything = 100'000'000;
constexpr int kMostRows = 8;

// Lies below an open list and takes what is tapped beside it.
struct Cover : Graphic {
  Weak<Dropdown> dropdown;
  void Draw(Painter&, const Rect&) override {}
  uint32_t HandledEvents() const override { return Bit(PointerKind::Down) | Bit(PointerKind::Cancel); }
  void OnPointerEvent(PointerKind kind, PointerData& data) override {
    data.used = true;
    if (dropdown) dropdown->Hide();
  }
};
}  // namespace
MEMBERS(Dropdown, Selectable, options_, value_, onValueChanged, caption, image, list, item, Show, Hide)

Value Convert<Dropdown::Option>::From(const Dropdown::Option& o) {
  // Without a picture an option is written as plain text, with one as a pair of text and picture;
  // To reads both.
  if (!o.image) return o.text;
  return Make<JsonArray>(std::vector<Value>{o.text, o.image});
}

bool Convert<Dropdown::Option>::To(const Value& v, Dropdown::Option& to) {
  auto pair = v.To<JsonArray>();
  to = pair ? Dropdown::Option{pair->At(0).ToStr(), pair->At(1).To<Sprite>()} : Dropdown::Option{v.ToStr(), nullptr};
  return true;
}

void Dropdown::ClearOptions() {
  options_.clear();
  ShowState();
}

void Dropdown::AddOptions(const std::vector<std::string>& texts) {
  for (auto& text : texts) options_.push_back({text, nullptr});
  ShowState();
}

void Dropdown::AddOption(std::string text, Ref<Sprite> image) {
  options_.push_back({std::move(text), std::move(image)});
  ShowState();
}

void Dropdown::SetValue(int value) {
  bool changed = value != value_;
  value_ = value;
  // Comes before the listeners are called, so they find the new caption.
  ShowState();
  if (changed) onValueChanged.Invoke({value});
}

std::string Dropdown::Caption() const {
  return value_ >= 0 && value_ < std::ssize(options_) ? options_[static_cast<size_t>(value_)].text : "";
}

void Dropdown::ShowState() {
  Selectable::ShowState();
  if (caption) caption->SetText(Caption());
  if (!image) return;
  // A caption that is not empty means that the value is in range, so the index holds.
  auto sprite = Caption().empty() ? nullptr : options_[static_cast<size_t>(value_)].image;
  image->SetSprite(sprite);
  image->Owner()->SetActive(!!sprite);
}

void Dropdown::SwitchedOn(bool on) {
  Selectable::SwitchedOn(on);
  // The open list hangs below the topmost canvas, so it would not vanish with this control.
  if (!on) Hide();
}

uint32_t Dropdown::HandledEvents() const { return Selectable::HandledEvents() | Bit(PointerKind::Click); }

void Dropdown::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  if (kind == PointerKind::Click && Interactable()) Show();
}

void Dropdown::Show() {
  if (IsOpen() || options_.empty() || !list || !item) return;
  SceneObject* root = Owner();
  // Goes on past the first canvas found, so the topmost one is left in `root`.
  for (SceneObject* o = root; o; o = o->Parent())
    if (o->Get<Canvas>()) root = o;
  auto cover = SceneObject::New("options", root);
  cover->SetAnchors({0, 0}, {1, 1});
  cover->Add<Canvas>()->SetSortingOrder(kAboveEverything);
  cover->Add<Cover>()->dropdown = this;
  opened_ = cover.Get();
  auto copy = list->Copy(cover.Get());
  Fill(*copy);
  Place(*copy, *cover);
}

void Dropdown::Fill(SceneObject& copiedList) {
  auto view = copiedList.GetBelow<ScrollView>(true);
  for (int i = 0; i < std::ssize(options_); ++i) {
    const Option& option = options_[static_cast<size_t>(i)];
    auto line = item->Copy(view->content.Get());
    // Place finds the chosen line by this name.
    line->name = std::to_string(i);
    if (auto text = line->GetBelow<Text>(true)) text->SetText(option.text);
    if (SceneObject* picture = line->Find("image")) {
      picture->SetActive(!!option.image);
      if (auto image = picture->Get<Image>()) image->SetSprite(option.image);
    }
    if (SceneObject* mark = line->Find("mark")) mark->SetActive(i == value_);
    line->GetOrAdd<Button>()->onClick.Add(GameCallback(this, [this, i] { Choose(i); }));
    line->SetActive(true);
  }
}

// Below the control, or above it where more room is.
void Dropdown::Place(SceneObject& copiedList, SceneObject& cover) {
  auto view = copiedList.GetBelow<ScrollView>(true);
  copiedList.SetActive(true);
  // The sizes read next are right only once the new lines are laid out.
  LayoutGroup::RebuildNow(&copiedList);
  Rect face = Owner()->WorldArea(), screen = cover.WorldArea();
  float frame = copiedList.Size().y - view->View().height, row = item->Size().y;
  // With a frame of 10, rows of 40 and content 480 high: 10 + min(480, 320) is 330. Given 200
  // below and 300 above, it opens upward and is cut to 300.
  float wanted = frame + std::min(view->content->Size().y, row * kMostRows);
  float below = face.y - screen.y - 8, above = screen.Top() - face.Top() - 8;
  bool down = wanted <= below || below >= above;
  copiedList.SetAnchors({0, 0}, {0, 0});
  copiedList.SetPivot({0, down ? 1.f : 0.f});
  copiedList.SetSize({face.width, std::min(wanted, down ? below : above)});
  copiedList.SetWorldPosition({face.x, down ? face.y - 2 : face.Top() + 2, 0});
  // The height may have been cut, and Reveal needs the final view.
  LayoutGroup::RebuildNow(&copiedList);
  SceneObject* chosen = view->content->Child(std::to_string(value_));
  if (!chosen) return;
  view->Reveal(chosen);
  EventSystem::Select(chosen);  // the arrow keys go on from here
}

void Dropdown::Hide() {
  if (!opened_) return;
  SceneObject* selected = EventSystem::Selected();
  // Asked while the list still exists: a selection inside it returns to the control, one elsewhere
  // stays.
  bool back = selected && selected->IsBelow(opened_.Get());
  opened_->SetActive(false);
  opened_->Destroy();
  opened_ = nullptr;
  if (back) EventSystem::Select(Owner());
}

void Dropdown::Choose(int option) {
  // Closed first, so a listener finds no open list and may open it again.
  Hide();
  SetValue(option);
}
