#include "engine/ui/Toggle.h"
#include "services/popups/IOrientationPopup.h"
#include "services/popups/PopupUniversal.h"

namespace services {

// Asks how a game is to be held: lying (the main button) or upright. Its texts come with its template.
class PopupOrientationSwitcher : public PopupUniversal, public IOrientationPopup {
 public:
  void Initialize(int variantId) override {
    PopupUniversal::Initialize(variantId);
    if (Text* label = closeBtn ? closeBtn->GetBelow<Text>(Inactive::Include) : nullptr) label->SetTerm(portraitTerm);
  }
  void EnableToggle(bool on) override {
    if (toggle) toggle->Host()->Parent()->SetActive(on);
  }
  bool IsToggleOn() const override { return toggle && toggle->IsOn(); }
  void SetToggle(bool on) override {
    if (toggle) toggle->SetOn(on);
  }
  void SetToggleText(const std::string& text) {
    if (toggleText) toggleText->SetText(text);
  }

 private:
  Ref<Toggle> toggle = field("toggle");
  Ref<Text> toggleText = field("toggleText");
  std::string portraitTerm = field("portraitTerm");
};

namespace {
const Component::Known<PopupOrientationSwitcher> known;
}

}  // namespace services
