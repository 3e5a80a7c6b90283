#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "features/account/Account.h"
#include "services/audio/AudioManager.h"
#include "services/languages/LanguageManager.h"
#include "services/theme/Themed.h"

namespace features::account {

// Chooses one language. Data: "LanguageCode", "chosen" (shown while it is the one).
class LanguageRadioButton : public Component {
 public:
  void OnCreate() override {
    Get<Button>()->Clicked.Subscribe(this, &LanguageRadioButton::OnClick);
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

// All sound at once, in the menu. Data: "icon", "soundOnSprite", "soundOffSprite".
class AudioButtonController : public Component {
 public:
  void OnStart() override {
    audio = GetController<AudioManager>();
    Get<Button>()->Clicked.Subscribe(this, &AudioButtonController::ChangeSoundVolume);
    audio->SoundSettingsUpdated.Subscribe(this, &AudioButtonController::Show);
    Show();
  }

 private:
  void ChangeSoundVolume() {
    audio->MuteUnmuteSounds(!audio->IsMute());
    Analytic::Send({"mq_audio", {{"mq_on", audio->IsMute()}, {"mq_type", "all"}, {"mq_source", "left_panel"}}});
  }
  void Show() { icon->SetPictureName(audio->IsMute() ? soundOffSprite : soundOnSprite); }

  Ref<AudioManager> audio;
  Ref<Image> icon = field("icon");
  std::string soundOnSprite = field("soundOnSprite", "icons/sound_on"),
              soundOffSprite = field("soundOffSprite", "icons/sound_off");
};

namespace {

const Component::Known<LanguageRadioButton> language("LanguageRadioButton");
const Component::Known<AudioButtonController> sound("AudioButtonController");

}  // namespace
}  // namespace features::account
