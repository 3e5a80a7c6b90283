/*
 * Looks up a named look in the current theme and puts its colour, picture and gradient on the
 * object's graphic. A theme change keeps the present fade, while creation and SetLook show the
 * look in full.
 */
#include "services/theme/Themed.h"

#include "core/ControllersManager.h"
#include "engine/ui/Image.h"
#include "services/theme/ColorThemeManager.h"

namespace services {
namespace {
const Component::Known<Themed> known;
}

void Themed::OnCreate() {
  if (auto* manager = GetController<ColorThemeManager>())
    manager->ColorThemeChange.Subscribe(this, &Themed::OnThemeChange);
  Apply();
}

void Themed::SetLook(std::string name) {
  look = std::move(name);
  Apply();
}

// What has faded stays so: the dark layer behind popups would cover the screen.
void Themed::OnThemeChange() {
  auto* graphic = Get<Graphic>();
  // With an opacity of 0 there is no ratio to take, so the look counts as unfaded.
  Apply(graphic && opacity > 0 ? graphic->GetAlpha() / opacity : 1);
}

void Themed::Apply(float shown) {
  const ThemeLook* found = ColorThemeManager::Current().GetLook(look);
  auto* graphic = Get<Graphic>();
  if (!found || !graphic) return MQLogger::LogError(Host()->Path() + " has no look \"" + look + "\"");
  if (found->color) {
    Color color = *found->color;
    // Keeps the look's own alpha and shows the faded one: from 0.4 of 0.8, a new look of 0.6 gets
    // 0.3.
    opacity = std::exchange(color.a, color.a * shown);
    graphic->SetColor(color);
  }
  auto* image = dynamic_cast<Image*>(graphic);
  if (!image) return;
  if (!found->picture.empty()) image->SetPictureName(found->picture);
  if (found->gradient.size() > 1) image->SetGradient(found->gradient[0], found->gradient[1]);
}

}  // namespace services
