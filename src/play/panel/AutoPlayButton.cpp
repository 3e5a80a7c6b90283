#include "play/panel/AutoPlayButton.h"

#include "core/ControllersManager.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/theme/ColorThemeManager.h"

namespace play {
namespace {
const Component::Known<AutoPlayButton> known;

std::optional<Color> First(const ColorTheme& theme, ThemeElementColor element) {
  auto colors = theme.GetColors(element);
  return colors.empty() ? std::nullopt : std::optional(colors.front());
}
void Paint(Graphic* graphic, const std::optional<Color>& color) {
  if (graphic && color) graphic->SetColor(*color);
}
}  // namespace

void AutoPlayButton::OnCreate() {
  ClickComponent::OnCreate();
  if (text) text->SetText(std::to_string(spinAmount));
}

void AutoPlayButton::OnStart() {
  if (auto* themes = GetController<ColorThemeManager>())
    themes->ColorThemeChange.Subscribe(this, &AutoPlayButton::ApplyTheme);
  ApplyTheme();
}

void AutoPlayButton::ApplyTheme() {
  auto* themes = GetController<ColorThemeManager>();
  if (!themes) return;
  textSelectColor = First(themes->Theme(), ThemeElementColor::TextGrey_152536toF1F1F1);
  buttonSelectColor = First(themes->Theme(), ThemeElementColor::AutoGameHUDSelectFF0090to332150);
  buttonDeSelectColor = First(themes->Theme(), ThemeElementColor::AutoGameHUDDeSelectF1F1F1to902FF2);
  DeSelColor();
}

void AutoPlayButton::SelColor() {
  Paint(text, textSelect);
  Paint(buttonSelect, buttonSelectColor);
}

void AutoPlayButton::DeSelColor() {
  Paint(text, textSelectColor);
  Paint(buttonSelect, buttonDeSelectColor);
}

}  // namespace play
