/*
 * Lets controls and data play sounds by name. Two components subscribe on start to the button or
 * toggle on their own object and play at each event; the third waits for the action "PlaySounds".
 * The registrations at the end make the components and the action known.
 */
#include "core/ControllersManager.h"
#include "engine/ui/Action.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "services/audio/AudioManager.h"

namespace shell {

// Beside a button: each tap is heard.
class ButtonAudioComponent : public Component {
 public:
  void OnStart() override {
    // Without a Button on the same object nothing is subscribed. The name and the container are
    // read at the tap, not at the start.
    if (auto* button = Get<Button>()) button->Clicked.Subscribe(this, [this] { PlaySound(soundName, containerType); });
  }

 private:
  std::string soundName = field("soundName", "Quorvel_sfx_Click");
  AudioContainerType containerType = field("containerType", AudioContainerType::Main);
};

// Beside a toggle.
class ToggleAudioComponent : public Component {
 public:
  void OnStart() override {
    if (auto* toggle = Get<Toggle>())
      toggle->Changed.Subscribe(this,
                                [this](bool on) { PlaySound(on ? soundNameForOn : soundNameForOff, containerType); });
  }

 private:
  // Both names have the same default, so on and off sound alike until the data sets one of them.
  std::string soundNameForOn = field("soundNameForOn", "Quorvel_sfx_Click"),
              soundNameForOff = field("soundNameForOff", "Quorvel_sfx_Click");
  AudioContainerType containerType = field("containerType", AudioContainerType::Main);
};

// What data plays: one after the other. Data: "soundNames"; the action "PlaySounds".
class SoundsPlayer : public Component {
 public:
  void PlaySounds() {
    // Goes through the names in the order of the data and doesn't itself wait between the calls;
    // an empty list plays nothing.
    for (const std::string& name : soundNames) PlaySound(name, AudioContainerType::Main);
  }

 private:
  std::vector<std::string> soundNames = field("soundNames");
};

namespace {
const Component::Known<SoundsPlayer> sounds;
const Action::Known play("PlaySounds", &SoundsPlayer::PlaySounds);
const Component::Known<ButtonAudioComponent> button;
const Component::Known<ToggleAudioComponent> toggle;
}  // namespace

}  // namespace shell
