#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"
#include "core/RemoteConfig.h"
#include "engine/scene/ObjectPool.h"
#include "services/audio/AudioSourceController.h"

namespace services {

// All sounds and music, by name and container. Sounds play on named layers, one at a time on each; there is one piece
// of music. The player's mute switches are kept on the device.
class AudioManager : public Manager {
 public:
  using Track = std::shared_ptr<AudioTrack>;
  bool IsMute() const { return isMute || isSilent; }
  bool IsMuteMusic() const { return isMuteMusic; }
  bool IsMuteSoundEffects() const { return isMuteSoundEffects; }
  bool IsDucked() const { return isDucked; }

  void PlaySound(const std::string& soundName, AudioContainerType container = AudioContainerType::Main,
                 bool isInterruptible = true, float pitch = 1);
  // Fades in to `volume`; a track that plays already only changes its volume.
  void PlaySound(const std::string& soundName, float volume, float duration, const Curve& curve,
                 AudioContainerType container = AudioContainerType::Main, bool isInterruptible = true);
  // For overlapping copies of one sound. The answer is the layer to stop it by; empty for music and unknown names.
  std::string PlaySoundOnNewLayer(const std::string& soundName, AudioContainerType container = AudioContainerType::Main,
                                  int clipIndex = -1, float pitch = 1, float pan = 0);
  void StopSound(const std::string& layer);
  void StopSound(const std::string& layer, float duration, const Curve& curve);
  void StopAll();  // music goes on

  // What a game plays (slots/kit/round/SlotSounds.h): a track of its own, nullptr where it has none of this name, or a
  // clip that stands for a moment.
  Track FindTrack(const std::string& name, AudioContainerType container) const;
  Track StarterTrack(const std::string& clip, const std::string& moment, AudioContainerType container);
  void PlaySound(const Track& track, bool isInterruptible = true, float pitch = 1);
  void StopSound(const Track& track);  // music, too, which has no layer
  std::string PlaySoundOnNewLayer(const Track& track, int clipIndex = -1, float pitch = 1, float pan = 0);
  void StopAll(AudioContainerType container);  // of a game that is left

  void ChangeVolume(float volume, const std::string& soundName,
                    AudioContainerType container = AudioContainerType::Main);
  void ChangeVolume(const std::string& soundName, float volume, float duration, const Curve& curve,
                    AudioContainerType container = AudioContainerType::Main);
  void ScaleLayerVolume(const std::string& layer, float multiplier);

  // Everything lower for a while. A second duck before the restore changes nothing.
  void DuckAudio(float musicCoefficient, float sfxCoefficient, float fadeDuration = 0);
  void RestoreAudio(float fadeDuration = 0);

  void SetSilent(bool on);             // while a film is heard; the player's switches stay as they are
  void MuteUnmuteSounds(bool mute);    // all, keeping the two switches below for later
  void MuteUnmuteAllMusic(bool mute);  // all three alike
  void MuteUnmuteMusic(bool mute);
  void MuteUnmuteSoundEffects(bool mute);

  // A container may be added twice, as by a game that opens again while it still closes: the first one is used until it
  // is removed.
  void AddTracks(std::shared_ptr<const AudioTracks> tracks, AudioContainerType container);
  void RemoveTracks(const std::shared_ptr<const AudioTracks>& tracks);
  bool HasAudioTrack(AudioContainerType container) const { return audioContainers.contains(container); }
  void SetTrackIndex(const std::string& soundName, AudioContainerType container, int index);
  float GetAudioTrackLength(const std::string& audioName, AudioContainerType container);
  AudioSourceController* GetMusicSourceController() const { return musicSourceController; }
  void DeleteSourceFromDictionary(AudioSourceController* source, const std::string& layer);  // its sound has ended

  Event<std::string> EndTrack;
  Event<std::string, std::string> EndTrackAtLayerKeyOverride;
  Event<> SoundSettingsUpdated;
  Event<> MusicReinitialized;

  void OnCreate() override;
  void OnStart() override;

 private:
  Track GetAudioTrack(const std::string& name, AudioContainerType container) const;  // a missing one is an error line
  Track FindToPlay(const std::string& name, AudioContainerType container);           // the main theme has variants
  AudioSourceController* SourceOf(const std::string& layer) const;
  AudioSourceController* TakeSource(const std::string& layer);
  AudioSourceController* SourcePlaying(const Track& track) const;
  bool PlaysMusic(const Track& track) const;
  bool IsMuted(TrackType type) const {
    return IsMute() || (type == TrackType::Music ? isMuteMusic : isMuteSoundEffects);
  }
  void ApplyDuck(AudioSourceController& source) const;
  void SetDuck(float music, float sfx, float fadeDuration);
  void SetSwitches(bool music, bool soundEffects);
  void MuteSources();
  void SavePrefs();
  void OnEndTrack(std::string name) { EndTrack.Raise(name); }
  void OnEndTrackAtLayer(std::string name, std::string layer) { EndTrackAtLayerKeyOverride.Raise(name, layer); }

  std::vector<Asset<AudioContainer>> mainAudioContainers = field("mainAudioContainers");
  Template audioSourcePrefab = field("audioSourcePrefab");
  std::string mainThemeName = field("mainThemeName", "Quorvel_lobby");

  std::unique_ptr<ObjectPool> pool;
  std::map<std::string, Ref<AudioSourceController>> soundSourcesDictionary;  // by layer
  std::multimap<AudioContainerType, std::shared_ptr<const AudioTracks>> audioContainers;
  std::map<AudioContainerType, AudioTracks> starterTracks;  // as they are asked for, by clip and moment
  Ref<AudioSourceController> musicSourceController;
  Ref<core::RemoteConfig> remoteConfig;
  bool isMute = false, isMuteMusic = false, isMuteSoundEffects = false;
  int newLayerCounter = 0;
  bool isDucked = false, isSilent = false;
  float musicDuckMultiplier = 1, sfxDuckMultiplier = 1;
};

// Shortcuts that do nothing without an audio manager.
inline void PlaySound(const std::string& soundName, AudioContainerType container = AudioContainerType::Main,
                      bool isInterruptible = true, float pitch = 1) {
  if (auto* audio = core::GetController<AudioManager>()) audio->PlaySound(soundName, container, isInterruptible, pitch);
}
inline void StopSound(const std::string& soundName) {
  if (auto* audio = core::GetController<AudioManager>()) audio->StopSound(soundName);
}

}  // namespace services
