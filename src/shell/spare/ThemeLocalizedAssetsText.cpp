#include "shell/widgets/ThemeFollower.h"

// A companion of texts that depend on the theme. No page uses them yet.
namespace shell {
namespace {

// A text with a small picture in it, one by day and another at night. "localizationKey": its {0} is the picture;
// "night": pictures.
class ThemeLocalizedAssetsText : public ThemeFollower {
 private:
  void OnTheme() override {
    auto* text = infoText ? infoText.Get() : Get<Text>();
    if (!text) return;
    text->SetTerm(localizationKey);
    text->SetParameters({" <sprite name=" + (IsNight() ? night : day) + ">"});
  }
  Ref<Text> infoText = field("infoText");
  std::string localizationKey = field("localizationKey"), day = field("day"), night = field("night");
};

const Component::Known<ThemeLocalizedAssetsText> themeText;

}  // namespace
}  // namespace shell
