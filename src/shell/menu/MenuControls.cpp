/*
 * Two menu buttons, one for the sound and one for the language. Each looks up its manager at the
 * start and hides its own object if that manager is missing. A click then changes the manager's
 * state. The sound button's picture is drawn from that state when the manager's event comes, not
 * from the click itself.
 */
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "services/audio/AudioManager.h"
#include "services/languages/LanguageManager.h"

namespace shell {

// All sound at once.
class AudioButtonController : public Component {
 public:
  void OnStart() override {
    audio = GetController<AudioManager>();
    // Returning before anything is subscribed lets the other methods use `audio` without a check.
    if (!audio) return Host()->SetActive(false);
    Need<Button>()->Clicked.Subscribe(this, &AudioButtonController::ChangeSoundVolume);
    audio->SoundSettingsUpdated.Subscribe(this, &AudioButtonController::Show);
    // The event tells only of later updates, so the first picture is set here.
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

// The next language; hidden where there is only one, or where the market offers no choice.
class LangButtonController : public Component {
 public:
  void OnStart() override {
    auto* languages = GetController<LanguageManager>();
    bool isOffered = CountryContainer::Current().countryDependingUIElements.IsActive(ElementsUI::LanguageChange);
    // The check for null stands first because the next one calls the manager. With a single
    // language, 1 < 2 hides the button.
    if (!languages || languages->NumberOfLanguages() < 2 || !isOffered) return Host()->SetActive(false);
    Need<Button>()->Clicked.Subscribe(languages, &LanguageManager::ChangeLanguage);
    text->SetText(languages->LangButtonText());
  }

 private:
  Ref<Text> text = field("text");
};

namespace {

const Component::Known<AudioButtonController> sound;
const Component::Known<LangButtonController> language;

}  // namespace
}  // namespace shell
