#include "services/device/VibrationManager.h"

#include "core/market/CountryContainer.h"
#include "engine/base/Random.h"
#include "engine/device/Haptics.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"

namespace services {
namespace {

const Component::Known<VibrationManager> known;
constexpr const char* activeKey = "IsActiveVibration";

// The seconds between the pulses of a rhythm.
struct Rhythm {
  explicit Rhythm(BigWinVibrationType type) : type(type) {
    switch (type) {
      case BigWinVibrationType::HorseStep:
        interval = 0.2f;
        break;
      case BigWinVibrationType::RandomStep:
        interval = Drawn();
        break;
      case BigWinVibrationType::LinearIncrease:
      case BigWinVibrationType::Fan:
        interval = 0.4f;
        break;
      case BigWinVibrationType::FootballChant:
        interval = 0;
        break;
      default:
        interval = 0.15f;
    }
  }
  void Next() {
    ++pulses;
    switch (type) {
      case BigWinVibrationType::HorseStep:
        interval = pulses % 2 ? 0.1f : 0.2f;
        break;
      case BigWinVibrationType::RandomStep:
        interval = Drawn();
        break;
      case BigWinVibrationType::LinearIncrease:
        interval = std::max(0.1f, interval - 0.01f);
        break;
      case BigWinVibrationType::Fan:
        Swing();
        break;
      case BigWinVibrationType::FootballChant:
        interval = Chant();
        break;
      default:
        break;
    }
  }
  float interval = 0;

 private:
  static float Drawn() { return Random::Shared().Range(0.05f, 0.25f); }
  void Swing() {
    interval += growing ? 0.025f : -0.025f;
    if (interval < 0.1f || interval > 0.4f) growing = interval < 0.1f;
    interval = std::clamp(interval, 0.1f, 0.4f);
  }
  float Chant() const {
    constexpr float melody[] = {0, 0.3f, 0.3f, 0.13f, 0.13f, 0.3f, 0.13f, 0.13f, 0.13f, 0.3f, 0.13f, 0.5f};
    return melody[(pulses - 1) % std::size(melody)];
  }

  BigWinVibrationType type;
  size_t pulses = 0;
  bool growing = false;
};

}  // namespace

void VibrationManager::OnStart() {
  isCountryDataVibrationActive = CountryContainer::Current().vibrationOptions.IsActive();
  isActiveVibration = Preferences::Shared().GetInt(activeKey, 1) > 0 && isCountryDataVibrationActive;
}

void VibrationManager::SetActiveVibration(bool isActive) {
  isActiveVibration = isActive && isCountryDataVibrationActive;
  Preferences::Shared().Set(activeKey, isActiveVibration ? 1 : 0);
  Preferences::Shared().Save();
}

void VibrationManager::PlayVibration(float amplitude, float freq, float duration) {
  if (isActiveVibration) Haptics::Shared().Play({amplitude, freq, duration});
}

void VibrationManager::StopPlayingVibration() { Haptics::Shared().Stop(); }

void VibrationManager::PlayBigWinEndVibration() {
  if (isActiveBigWinVibration) PlayVibration(0.3f, 0.3f, 1);
}

void VibrationManager::PlayVibrationBigWin() {
  if (isActiveBigWinVibration && isActiveVibration) PlayRhythm(selectedType);
}

Routine VibrationManager::PlayRhythm(BigWinVibrationType type) {
  Rhythm rhythm(type);
  float elapsed = type == BigWinVibrationType::RandomStep ? 0 : rhythm.interval;  // all others begin with a pulse
  while (true) {
    elapsed += Time().delta;
    if (elapsed >= rhythm.interval) {
      PlayVibration(0.3f, 0.3f);
      elapsed = 0;
      rhythm.Next();
    }
    co_await NextFrame();
  }
}

}  // namespace services
