#include "services/theme/Themed.h"

#include "core/ControllersManager.h"
#include "engine/ui/Image.h"
#include "services/theme/ColorThemeManager.h"

namespace services {
namespace {
const Component::Known<Themed> known("Themed");
}

void Themed::OnCreate() {
  if (auto* manager = GetController<ColorThemeManager>()) manager->ColorThemeChange.Subscribe(this, &Themed::Apply);
  Apply();
}

void Themed::SetLook(std::string name) {
  look = std::move(name);
  Apply();
}

void Themed::Apply() {
  const ThemeLook* found = ColorThemeManager::Current().GetLook(look);
  auto* graphic = Get<Graphic>();
  if (!found || !graphic) return MQLogger::LogError(Host()->Path() + " has no look \"" + look + "\"");
  if (found->color) graphic->SetColor(*found->color);
  auto* image = dynamic_cast<Image*>(graphic);
  if (!image) return;
  if (!found->picture.empty()) image->SetPictureName(found->picture);
  if (found->gradient.size() > 1) image->SetGradient(found->gradient[0], found->gradient[1]);
}

}  // namespace services
