#pragma once
#include <memory>
#include <string>

#include "engine/scene/Component.h"
#include "engine/sound/AudioSource.h"
#include "services/audio/AudioTrack.h"

namespace services {

// One playing voice. It belongs to the audio manager, and goes back to its pool when its sound has ended.
// What is heard is always the base volume times the duck multiplier.
class AudioSourceController : public Component {
 public:
  using Track = std::shared_ptr<AudioTrack>;

  void Initialize(Track track, bool isMute, bool isInterruptible = true, float pitch = 1);
  void Initialize(Track track, int clipIndex, bool isMute, bool isInterruptible = true, float pitch = 1, float pan = 0);
  // From silence to `volume`.
  void Initialize(Track track, float volume, float duration, const Curve& curve, bool isMute,
                  bool isInterruptible = true);

  void SetLayerKeyOverride(std::string layerKey) { layerKeyOverride = std::move(layerKey); }
  void ChangeVolume(float volume);
  void ChangeVolume(float volume, float duration, const Curve& curve);
  void ChangeVolume(float volume, const AudioTrackFade& fade) { ChangeVolume(volume, fade.duration, fade.curve); }
  void SetDuckMultiplier(float multiplier, float duration = 0);  // a fade runs in decibels
  void StopSound();                                              // with the track's own fade when it has a mixer group
  void StopSound(float duration, const Curve& curve);
  void MuteUnmuteSound(bool isMute) { audioSource.mute = isMute; }

  const SoundClip& GetTrack() const { return audioSource.clip; }
  const Track& GetAudioTrack() const { return audioTrackData; }
  float GetVolume() const { return baseVolume; }
  TrackType Type() const { return audioTrackData ? audioTrackData->type : TrackType::Music; }
  bool IsPlaying() const { return audioSource.IsPlaying() && !stopping; }  // one on its way out has ended already
  const AudioSource& Source() const { return audioSource; }

  static float LinearToDecibel(float linear);
  static float DecibelToLinear(float decibel);

  Event<std::string> EndTrack;                                 // the sound's name
  Event<std::string, std::string> EndTrackAtLayerKeyOverride;  // and the layer it had to itself

 private:
  bool Begin(Track track, int clipIndex, bool isMute, bool isInterruptible);
  void Play(float volume, float pitch, float pan);
  void Apply() { audioSource.volume = baseVolume * duckMultiplier; }
  void Fade(float volume, float duration, const Curve& curve);
  void WaitForEnd();
  Routine FadeVolume(float volume, float duration, Curve curve);
  Routine FadeDuck(float multiplier, float duration);
  Routine EndOfSound();

  AudioSource audioSource;
  Track audioTrackData;
  std::string layerKeyOverride;
  float baseVolume = 1, duckMultiplier = 1;
  bool stopping = false;
  Routine volumeFade, duckFade, endOfSound;
};

}  // namespace services
