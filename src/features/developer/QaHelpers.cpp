#include "core/ControllersManager.h"
#include "engine/draw/Target.h"
#include "engine/files/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "features/developer/Developer.h"
#include "services/device/VibrationManager.h"

namespace features::developer {
namespace {

// A knock for each tap on its button, while the panel's switch for play and stop is on.
class VibrationStartStopButton : public Component {
 public:
  void OnStart() override {
    vibrationManager = GetController<VibrationManager>();
    if (button) button->Clicked.Subscribe(this, &VibrationStartStopButton::OnClick);
  }

 private:
  void OnClick() {
    if (vibrationManager && vibrationManager->IsActiveButtonStartStopVibration())
      vibrationManager->PlayVibration(0.5f, 0.5f);
  }
  Ref<Button> button = field("button");
  Ref<VibrationManager> vibrationManager;
};

// Takes a test interface out of a scene before anything in it can be touched.
class TestUIDisabler : public Component {
 public:
  void OnCreate() override {
    for (auto* toggle : GetAllBelow<Toggle>()) toggle->Changed.Clear();
    for (auto* button : GetAllBelow<Button>()) button->Clicked.Clear();
    for (auto* input : GetAllBelow<InputField>()) input->Changed.Clear();
    Host()->Destroy();
  }
};

// Writes the picture or gradient on its object into a file, for those who draw.
class ImageSaver : public Component {
 public:
  void SaveImage() {
    auto* image = Get<Image>();
    if (!image) return;
    Vec2 size = Host()->Size() * pixelsPerUnit;
    Target target(static_cast<int>(size.x), static_cast<int>(size.y));
    Painter painter;
    painter.Begin(target);
    image->Paint(painter, {{}, size});
    painter.End();
    std::string name = Host()->Name() + std::to_string(std::hash<const Object*>()(Host())) + ".png";
    auto file = UserFolder() / "Figma Gradients" / "GeneratedGradientImages" / name;
    if (WriteFile(file, target.Read().EncodePng())) MQLogger::Log("saved " + file.string());
  }

 private:
  static constexpr float pixelsPerUnit = 2;
};

const Component::Known<VibrationStartStopButton> vibration;
const Component::Known<TestUIDisabler> disabler;
const Component::Known<ImageSaver> saver;
const Action::Known save("SaveImage", &ImageSaver::SaveImage);

}  // namespace
}  // namespace features::developer
