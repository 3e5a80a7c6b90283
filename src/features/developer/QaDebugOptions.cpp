/*
 * Offers three groups: the speed of the game's clock, vibrations, and forgetting stored player
 * data. The last two pass the tester's choices on to a manager or a cleaner. The clock needs more
 * care, because its scale is also set elsewhere: the tester's factor is kept apart from the game's
 * own speed, and each frame checks whether that has changed.
 */
#include "core/ControllersManager.h"
#include "core/prefs/CustomPrefsCleanerDebugOptions.h"
#include "engine/scene/World.h"
#include "features/developer/DebugPanel.h"
#include "services/device/VibrationManager.h"

// What the panel offers in every place.
namespace features::developer {
namespace {

// How fast everything that runs on the game's clock goes, on top of what the player has chosen.
class TimeScaleDebugOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    auto read = [this] { return speed; };
    // Slider and number share this limit: a typed 50 becomes 10, and -1 becomes 0, which brings
    // the scale to 0.
    auto write = [this](float value) { Set(std::clamp(value, 0.0f, 10.0f)); };
    list.Begin("Time");
    list.Slider("Speed", read, write);
    list.Number("Exactly", read, write);
    list.Button("Normal speed", [this] { Set(1); });
  }
  void OnFrame() override {
    // A scale that differs from the one last written here was set by someone else. Setting the
    // same speed again takes it over as the usual one and multiplies it anew.
    if (Time().scale != shown) Set(speed);  // the game runs at another speed now
  }
  // A factor of 1 gives the clock back at the game's own speed; otherwise the tester's would
  // outlast this component.
  void OnDestroy() override { Set(1); }

 private:
  void Set(float value) {
    // Only a foreign scale may become the usual one, or the factor would be multiplied in again at
    // each call. With usual 1 and speed 3 the scale is 3. If the game then sets 2, that differs
    // from shown, usual becomes 2 and the scale 6. On the next frame 6 equals shown, and nothing
    // happens.
    if (Time().scale != shown) usual = Time().scale;
    speed = value;
    Time().scale = shown = usual * speed;
  }
  // The tester's factor, the game's own scale, and the product last written to the clock.
  float speed = 1, usual = 1, shown = 1;
};

// Which vibrations there are, and the rhythm of a big win. The manager forgets it at the end.
class VibrationsDebugOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    auto* manager = GetController<VibrationManager>();
    if (!manager) return;
    std::vector<std::string> rhythms;
    for (const auto& [type, name] : NamesOf(BigWinVibrationType())) rhythms.emplace_back(name);
    list.Begin("Vibration");
    list.Choice(
        "Big win", rhythms, [this] { return NameOf(type); },
        [=, this](const std::string& name) {
          // The choices were made from the enum's own names, which is why the parsed value is used
          // without a check.
          type = *ParseEnum<BigWinVibrationType>(name);
          manager->SelectBigWinType(type);
        });
    list.Switch(
        "On a big win", [=] { return manager->IsActiveBigWinVibration(); },
        [=](bool on) { manager->SetBigWinVibrationActive(on); });
    list.Switch(
        "On play and stop", [=] { return manager->IsActiveButtonStartStopVibration(); },
        [=](bool on) { manager->SetButtonStartStopVibrationActive(on); });
    list.Switch(
        "On each reel", [=] { return manager->IsActiveReelVibration(); },
        [=](bool on) { manager->SetReelVibrationActive(on); });
    list.Button("Setup", [=, this] {
      // Hands the manager the rhythm kept here once more, so a forgotten choice can be renewed
      // without picking it again.
      manager->SelectBigWinType(type);
      Need<DebugPanel>()->Close();
    });
  }

 private:
  BigWinVibrationType type = BigWinVibrationType::LinearIncrease;
};

// What this device remembers of players.
class PrefsDebugOptions : public Component, public IDebugOptions {
 public:
  void Offer(DebugList& list) override {
    list.Begin("Remembered on this device");
    list.Field("User ID", cleaner.UserId);
    list.Button("Forget this user", [this] { cleaner.DeleteUserDataByID(); });
    list.Button("Forget demo", [this] { cleaner.DeleteDemoPrefs(); });
    list.Button("Forget common", [this] { cleaner.DeleteCommonPrefs(); });
    list.Button("Forget all users", [this] { cleaner.DeleteAllUserData(); });
  }

 private:
  core::CustomPrefsCleanerDebugOptions cleaner;
};

const Component::Known<TimeScaleDebugOptions> timeScale;
const Component::Known<VibrationsDebugOptions> vibrations;
const Component::Known<PrefsDebugOptions> prefs;

}  // namespace
}  // namespace features::developer
