#include "features/developer/DebugPanel.h"

#include "engine/scene/Template.h"
#include "engine/ui/Touch.h"
#include "features/developer/GameDebugOptions.h"
#include "play/page/GamePage.h"

namespace features::developer {
namespace {

const Component::Known<DebugPanel> known;
const Component::Known<DebugRow> row;

constexpr const char* key = "F1";
constexpr float topStrip = 80, samePlace = 40;  // canvas units
constexpr double quick = 0.4;
constexpr int tapsToOpen = 5;

std::string ShapeOf(const DebugList& list) {
  std::string shape;
  for (const auto& group : list.Groups()) {
    shape += group.title + "\n";
    for (const auto& option : group.options) shape += std::string(option.row) + " " + option.label + "\n";
  }
  return shape;
}

}  // namespace

// ---- a line

void DebugRow::OnCreate() {
  if (button) button->Clicked.Subscribe(this, &DebugRow::OnPressed);
  if (toggle) toggle->Changed.Subscribe(this, [this](bool on) { Write(on ? "true" : "false"); });
  if (input) input->Changed.Subscribe(this, [this](const std::string& text) { Write(text); });
  if (slider) slider->Changed.Subscribe(this, [this](float number) { Write(WriteNumber(number)); });
}

void DebugRow::Show(const DebugOption& shown) {
  option = shown;
  if (label) label->SetText(option.label);
  if (!option.read) return;
  std::string now = option.read();
  if (value) value->SetText(now);
  if (toggle) toggle->SetOnSilently(now == "true");
  if (slider) slider->SetValueSilently(ReadNumber(now).value_or(0));
  if (input && !input->IsFocused()) input->SetTextSilently(now);
}

void DebugRow::OnPressed() {
  if (option.choices.empty()) return Write({});
  auto now = std::ranges::find(option.choices, option.read());
  Write(now == option.choices.end() || now + 1 == option.choices.end() ? option.choices.front() : now[1]);
}

void DebugRow::Write(const std::string& text) {
  if (option.write) option.write(text);
  if (option.closes) NeedInParents<DebugPanel>()->Close();
  else Written.Raise();
}

// ---- the panel

void DebugPanel::OnCreate() {
  close->Clicked.Subscribe(this, &DebugPanel::Close);
  if (groups) groups->ButtonClicked.Subscribe(this, &DebugPanel::GoTo);
}

void DebugPanel::GoTo(int group) {
  Object* wanted = contents->ChildAt(group);
  float hidden = contents->Size().y - view->Viewport()->Size().y;
  if (!wanted || hidden <= 0) return;
  float above = contents->LocalArea().Max().y - contents->ToLocal(wanted->WorldCenter()).y - wanted->Size().y / 2;
  view->SetVerticalPosition(1 - std::clamp(above / hidden, 0.0f, 1.0f));
}

void DebugPanel::OnFrame() {
  if (WasCalled()) Toggle();
}

// Whatever lies below takes the taps as ever.
bool DebugPanel::WasCalled() {
  const Touch& touch = Touch::Current();
  if (touch.WasKeyPressed(key)) return true;
  if (!touch.WasPressed()) return false;
  Vec2 place = Host()->ToLocal(touch.Place());
  bool isNext = Time().real - lastTap < quick && (place - tapPlace).Length() < samePlace;
  taps = isNext ? taps + 1 : 1;
  lastTap = Time().real;
  tapPlace = place;
  if (taps < tapsToOpen || Host()->LocalArea().Max().y - place.y > topStrip) return false;
  taps = 0;
  return true;
}

void DebugPanel::Open() {
  sheet->SetActive(true);
  Offer();
}

void DebugPanel::Close() {
  Touch::Current().Select(nullptr);
  sheet->SetActive(false);
}

void DebugPanel::Say(std::string text) { said->SetText(text); }

void DebugPanel::Offer() {
  if (!IsOpen()) return;
  DebugList list;
  for (IDebugOptions* options : Host()->GetAll<IDebugOptions>()) options->Offer(list);
  if (auto* game = OpenGame() ? dynamic_cast<Component*>(OpenGame()->Play().Game()) : nullptr)
    for (IDebugOptions* options : game->GetAllBelow<IDebugOptions>()) options->Offer(list);
  if (std::string now = ShapeOf(list); now != shape || rows.empty()) {
    Build(list);
    shape = now;
  }
  auto shown = rows.begin();
  for (const auto& group : list.Groups())
    for (const auto& option : group.options) (*shown++)->Show(option);
}

void DebugPanel::Build(const DebugList& list) {
  static const Template group("features/developer/Group");
  static const Template leap("features/developer/Leap");
  for (Object* old : contents->Children()) old->Destroy();
  if (groups) groups->Clear();
  rows.clear();
  for (const auto& [title, options] : list.Groups()) {
    if (options.empty()) continue;
    Object* made = group.Build(contents);
    made->NeedChild("Title")->Need<Text>()->SetText(title);
    if (auto* button = groups ? leap.Build<Button>(groups->Host()) : nullptr) {
      button->NeedBelow<Text>()->SetText(title);
      groups->AddButton(button);
    }
    for (const DebugOption& option : options) {
      bool isButton = std::string_view(option.row) == "Button";
      auto* line = Template("features/developer/" + std::string(option.row))
                       .Build<DebugRow>(made->Child(isButton ? "Buttons" : "Lines"));
      line->Written.Subscribe(this, [this] { World::Current().Later(WhileAlive(this, [this] { Offer(); })); });
      rows.emplace_back(line);
    }
    made->NeedChild("Buttons")->SetActive(made->NeedChild("Buttons")->ChildCount() > 0);
  }
}

}  // namespace features::developer
