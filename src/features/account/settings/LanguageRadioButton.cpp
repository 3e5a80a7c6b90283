#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "features/account/Account.h"
#include "services/languages/LanguageManager.h"

namespace features::account {

// Chooses one language. "chosen": shown while it is the one.
class LanguageRadioButton : public Component {
 public:
  void OnCreate() override {
    Ref(Get<Button>())->Clicked.Subscribe(this, &LanguageRadioButton::OnClick);
    Localization::Instance().Changed.Subscribe(this, &LanguageRadioButton::Show);
    Show();
  }

 private:
  void OnClick() {
    if (auto* languages = GetController<LanguageManager>()) languages->SetLanguage(languageCode);
  }
  void Show() { chosen->SetActive(Localization::Instance().LanguageCode() == languageCode); }

  std::string languageCode = field("LanguageCode");
  Ref<Object> chosen = field("chosen");
};

namespace {

const Component::Known<LanguageRadioButton> known;

}  // namespace
}  // namespace features::account
