#pragma once
#include <algorithm>
#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/sound/AudioSource.h"
#include "slots/reels/ReelFlex.h"

namespace games::travessin {
using namespace slots;

// The sounds that only this game has. Each plays the track of the same name.
NAMED_ENUM(TravessinSound, SpinStart = 10, ReelStop = 11, ActivatorLand = 20, KeyFly = 22, PrizeOpen = 23,
           MysteryReveal = 24, Coins = 25, MultiplierFly = 26, MultiplierApply = 27, WildFly = 28, MultiplierCount = 29,
           WildLand = 31, MultiplierCountStart = 32, MultiplierLand = 33, KeyUpdate = 34, KeyTrail = 35,
           BalloonRelease = 50, BalloonPop = 51, BalloonGolden = 52, SignNote = 53, SignJingle = 54,
           BalloonKeyUpdate = 55, KeysInsert = 56)

// Plays these sounds while the game is open. A sound that comes from one side, or several times at once, has a layer of
// its own.
class TravessinAudio : public Component {
 public:
  void Play(TravessinSound sound, int clip = -1, float pitch = 1, std::optional<float> pan = {}) const;
  void PlayAt(TravessinSound sound, Vec2 world, float pitch = 1) const { Play(sound, -1, pitch, PanOf(world)); }
  std::string PlayVoice(TravessinSound sound, int clip, float volume) const;  // returns the layer, or "" if silent
  void FadeOutVoice(const std::string& layer, float seconds) const;
  float PanOf(Vec2 world) const;  // how far left or right of the screen's middle a place sounds

 private:
  float PitchOf(TravessinSound sound, float pitch) const;
};

// Decides when a turning reel ticks, by the way it has gone since the last tick.
class ReelTickDistanceClock {
 public:
  void Reset(float phase) {
    distance = std::clamp(phase, 0.0f, 0.99f);
    lastTick = -1;
  }
  bool Advance(float cells, double now, float cellsPerTick, float interval);

 private:
  double distance = 0, lastTick = -1;
};

// Lets turning reels tick like a wheel of fortune: the faster they turn, the more often.
class TravessinReelTickAudio : public Component {
 public:
  void OnStart() override;
  void OnDisable() override;

 private:
  static constexpr size_t soundsPerReel = 3;
  struct Ticker {
    ReelTickDistanceClock clock;
    std::array<AudioSource, soundsPerReel> audioSources;
    int last = -1;  // the clip that was played last
  };
  void OnMovementStarted(ReelFlex* reel);
  void OnTravelled(ReelFlex* reel, float cells);
  bool CanPlay() const;

  std::vector<SoundClip> clips = field("clips");
  float volume = field("volume", 0.5f), cellsPerTick = field("cellsPerTick", 2.0f), interval = field("interval", 0.08f),
        pitchVariation = field("pitchVariation", 0.04f);
  std::vector<float> pans = field("pans");
  std::vector<std::unique_ptr<Ticker>> tickers;
};

}  // namespace games::travessin
