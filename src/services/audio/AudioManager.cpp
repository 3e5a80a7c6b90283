/*
 * Plays sounds by name or by track: music through one source of its own, effects through pooled
 * sources, one for each layer. A name is looked up in the containers, a source is taken or reused,
 * and it is initialized with the present mute state and then ducked if need be.
 * soundSourcesDictionary holds the effect sources by layer, and stopping, muting and volume
 * changes reach them through it. OnCreate makes the pool and OnStart the music source; until then
 * music requests start nothing.
 */
#include "services/audio/AudioManager.h"

#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/files/Preferences.h"
#include "services/audio/StarterTracks.h"

namespace services {
namespace {

const Component::Known<AudioManager> known;
constexpr int preparedSources = 15;
constexpr const char* muteKey = "IsMuteAudio";
constexpr const char* muteMusicKey = "IsMuteMusic";
constexpr const char* muteEffectsKey = "IsMuteSoundEffects";

}  // namespace

void AudioManager::OnCreate() {
  pool = std::make_unique<ObjectPool>(audioSourcePrefab, Host());
  pool->Prepare(preparedSources);
}

void AudioManager::OnStart() {
  remoteConfig = GetController<RemoteConfig>();

  Preferences& preferences = Preferences::Shared();
  const FirstStartParams& first = CountryContainer::Current().firstStartParams;
  auto read = [&](const char* key, bool atFirst) {
    // A missing key is written at once with the market's first value, so later changes to that
    // default do not reach a player who already has a setting.
    if (!preferences.Has(key)) preferences.Set(key, atFirst ? 1 : 0);
    return preferences.GetInt(key) != 0;
  };
  isMute = read(muteKey, first.isMuteAudio);
  isMuteMusic = read(muteMusicKey, first.isMuteMusic);
  isMuteSoundEffects = read(muteEffectsKey, first.isMuteSoundEffects);
  preferences.Save();

  AudioTracks main;
  // merge keeps the entry that is already there, so a name found in two containers comes from the
  // first of them.
  for (const auto& container : mainAudioContainers)
    if (container) main.merge(TracksByName(*container));
  AddTracks(std::make_shared<const AudioTracks>(std::move(main)), AudioContainerType::Main);

  musicSourceController = audioSourcePrefab.Build<AudioSourceController>(Host());
  // This comes last because the music source has to exist to receive the mute state.
  MuteUnmuteSounds(isMute);
}

// ---- finding tracks and sources

AudioManager::Track AudioManager::FindTrack(const std::string& name, AudioContainerType container) const {
  // Of several containers under one type only the first is searched; another gets its turn when
  // RemoveTracks has taken that one away.
  if (auto tracks = audioContainers.lower_bound(container);
      tracks != audioContainers.end() && tracks->first == container)
    if (auto track = tracks->second->find(name); track != tracks->second->end()) return track->second;
  return nullptr;
}

AudioManager::Track AudioManager::GetAudioTrack(const std::string& name, AudioContainerType container) const {
  Track track = FindTrack(name, container);
  if (!track) MQLogger::LogError("AudioManager: " + name + " not found in " + NameOf(container));
  return track;
}

AudioManager::Track AudioManager::StarterTrack(const std::string& clip, const std::string& moment,
                                               AudioContainerType container) {
  // The track is made at the first request and kept, so later calls return the same object.
  // StopAll relies on that when it compares tracks.
  Track& track = starterTracks[container][clip + " " + moment];
  if (!track) track = MakeStarterTrack(clip, moment, NameOf(container));
  return track;
}

AudioManager::Track AudioManager::FindToPlay(const std::string& name, AudioContainerType container) {
  Track track = GetAudioTrack(name, container);
  // Only the main theme has variants. With the postfix "Winter" the theme's name plus "Winter" is
  // looked up, and if that track is missing or has no clip the plain theme plays.
  if (name != mainThemeName || !remoteConfig) return track;
  std::string postfix = remoteConfig->GetStringValue(RemoteConfigParam::MainThemePostfix);
  if (Trim(postfix).empty() || SameIgnoringCase(postfix, "default")) return track;
  Track variant = GetAudioTrack(name + postfix, container);
  return variant && variant->FirstClip() ? variant : track;
}

// Gives null both for an unknown layer and for one whose source no longer exists.
AudioSourceController* AudioManager::SourceOf(const std::string& layer) const {
  auto found = soundSourcesDictionary.find(layer);
  return found == soundSourcesDictionary.end() ? nullptr : found->second.Get();
}

// The source comes back registered and subscribed but not initialized; that is left to the caller.
// DeleteSourceFromDictionary undoes both steps.
AudioSourceController* AudioManager::TakeSource(const std::string& layer) {
  auto* source = pool->Take<AudioSourceController>(Host());
  if (!source) return nullptr;
  soundSourcesDictionary[layer] = source;
  source->EndTrack.Subscribe(this, &AudioManager::OnEndTrack);
  source->EndTrackAtLayerKeyOverride.Subscribe(this, &AudioManager::OnEndTrackAtLayer);
  return source;
}

// Music that was stopped still holds its clip; asked for again, it has to start.
bool AudioManager::PlaysMusic(const Track& track) const {
  // Pitch counts as well: the same clip at another pitch is treated as other music and starts
  // anew.
  return musicSourceController && musicSourceController->IsPlaying() &&
         musicSourceController->GetTrack() == track->Clip() &&
         NearlyEqual(musicSourceController->Source().pitch, track->Pitch());
}

AudioSourceController* AudioManager::SourcePlaying(const Track& track) const {
  // A sound is judged by its layer alone, so the source returned may be playing another track of
  // that layer.
  if (track->type == TrackType::Sound) return SourceOf(track->layer);
  return PlaysMusic(track) ? musicSourceController.Get() : nullptr;
}

// ---- playing

void AudioManager::PlaySound(const std::string& soundName, AudioContainerType container, bool isInterruptible,
                             float pitch) {
  if (Track track = FindToPlay(soundName, container)) PlaySound(track, isInterruptible, pitch);
}

void AudioManager::PlaySound(const Track& track, bool isInterruptible, float pitch) {
  if (track->type == TrackType::Sound) {
    // A layer's source is used again if there is one, so a second sound on the same layer takes
    // over from the first. PlaySoundOnNewLayer is the way to let them overlap.
    auto* source = SourceOf(track->layer);
    if (!source) source = TakeSource(track->layer);
    if (!source) return;
    source->Initialize(track, IsMuted(TrackType::Sound), isInterruptible, pitch);
    return ApplyDuck(*source);
  }
  if (!musicSourceController) return;
  // Music that is already playing is not restarted; only its volume goes back to the track's own,
  // for instance after ChangeVolume had lowered it.
  if (PlaysMusic(track)) {
    musicSourceController->ChangeVolume(track->Volume());
  } else {
    const bool isMuted = IsMuted(TrackType::Music);
    const auto& [duration, curve] = track->fadeIn;
    // A track with a fade-in rises to its own volume over that time; a duration of zero starts it
    // plainly.
    if (duration > 0)
      musicSourceController->Initialize(track, track->Volume(), duration, curve, isMuted, isInterruptible);
    else musicSourceController->Initialize(track, isMuted, isInterruptible);
    ApplyDuck(*musicSourceController);
  }
  // Raised even when the music simply went on, so listeners must not take it for a new start.
  MusicReinitialized.Raise();
}

void AudioManager::PlaySound(const std::string& soundName, float volume, float duration, const Curve& curve,
                             AudioContainerType container, bool isInterruptible) {
  Track track = FindToPlay(soundName, container);
  if (!track) return;
  bool music = track->type == TrackType::Music;
  // A track that has a source already is only moved to the new volume; otherwise one is started
  // with the same volume, duration and curve.
  if (auto* playing = SourcePlaying(track)) {
    playing->ChangeVolume(volume, duration, curve);
  } else if (auto* source = music ? musicSourceController.Get() : TakeSource(track->layer)) {
    source->Initialize(track, volume, duration, curve, IsMuted(track->type), isInterruptible);
    ApplyDuck(*source);
  }
  if (music) MusicReinitialized.Raise();
}

std::string AudioManager::PlaySoundOnNewLayer(const std::string& soundName, AudioContainerType container, int clipIndex,
                                              float pitch, float pan) {
  Track track = GetAudioTrack(soundName, container);
  return track ? PlaySoundOnNewLayer(track, clipIndex, pitch, pan) : "";
}

// The key returned is the one to pass to StopSound or ScaleLayerVolume. It is empty when nothing
// was started: for music, or when the pool gives no source.
std::string AudioManager::PlaySoundOnNewLayer(const Track& track, int clipIndex, float pitch, float pan) {
  if (track->type != TrackType::Sound) return {};
  // The counter is shared by all layers. If it stands at 4, a sound of layer "click" gets
  // "click_5", and the next sound ends in 6 whatever its layer.
  std::string layer = track->layer + "_" + std::to_string(++newLayerCounter);
  auto* source = TakeSource(layer);
  if (!source) return {};
  source->SetLayerKeyOverride(layer);
  source->Initialize(track, clipIndex, IsMuted(TrackType::Sound), true, pitch, pan);
  ApplyDuck(*source);
  return layer;
}

void AudioManager::StopSound(const std::string& layer) {
  if (auto* source = SourceOf(layer)) source->StopSound();
}

void AudioManager::StopSound(const std::string& layer, float duration, const Curve& curve) {
  if (auto* source = SourceOf(layer)) source->StopSound(duration, curve);
}

void AudioManager::StopSound(const Track& track) {
  if (auto* source = SourcePlaying(track)) source->StopSound();
}

void AudioManager::StopAll() {
  // The music source is not in this dictionary, so music plays on.
  for (auto& [layer, source] : soundSourcesDictionary)
    if (source) source->StopSound();
}

void AudioManager::StopAll(AudioContainerType container) {
  constexpr float fade = 0.2f;
  auto isOf = [&](const Track& track) {
    // Tracks are compared by pointer: a source is stopped only if its track is the very object
    // that a container holds. Starter tracks are kept apart from the containers and so are checked
    // separately.
    auto holds = [&](const AudioTracks& tracks) {
      return std::ranges::any_of(tracks, [&](const auto& one) { return one.second == track; });
    };
    // Unlike FindTrack, this goes through all containers of the type, as a sound may have been
    // started from one that is not first.
    auto [begin, end] = audioContainers.equal_range(container);
    return holds(starterTracks[container]) || std::any_of(begin, end, [&](auto& one) { return holds(*one.second); });
  };
  for (auto& [layer, source] : soundSourcesDictionary)
    if (source && isOf(source->GetAudioTrack())) source->StopSound(fade, Ease::Linear);
}

void AudioManager::DeleteSourceFromDictionary(AudioSourceController* source, const std::string& layer) {
  source->EndTrack.Drop(this);
  source->EndTrackAtLayerKeyOverride.Drop(this);
  // The layer may have passed to another source meanwhile; its entry is erased only while it still
  // points to this one.
  if (SourceOf(layer) == source) soundSourcesDictionary.erase(layer);
}

// ---- volume

void AudioManager::ChangeVolume(float volume, const std::string& soundName, AudioContainerType container) {
  Track track = GetAudioTrack(soundName, container);
  if (auto* source = track ? SourcePlaying(track) : nullptr) source->ChangeVolume(volume);
}

void AudioManager::ChangeVolume(const std::string& soundName, float volume, float duration, const Curve& curve,
                                AudioContainerType container) {
  Track track = GetAudioTrack(soundName, container);
  if (auto* source = track ? SourcePlaying(track) : nullptr) source->ChangeVolume(volume, duration, curve);
}

void AudioManager::ScaleLayerVolume(const std::string& layer, float multiplier) {
  // The factor applies to the present volume, so calls add up: 0.8 scaled by 0.5 gives 0.4, and a
  // second time 0.2.
  if (auto* source = SourceOf(layer)) source->ChangeVolume(source->GetVolume() * multiplier);
}

void AudioManager::DuckAudio(float musicCoefficient, float sfxCoefficient, float fadeDuration) {
  // Ducks are not counted. A second one is ignored along with its coefficients, and a single
  // RestoreAudio ends them all.
  if (std::exchange(isDucked, true)) return;
  SetDuck(Clamp01(musicCoefficient), Clamp01(sfxCoefficient), fadeDuration);
}

void AudioManager::RestoreAudio(float fadeDuration) {
  // Without a duck before it, this does nothing.
  if (std::exchange(isDucked, false)) SetDuck(1, 1, fadeDuration);
}

void AudioManager::SetDuck(float music, float sfx, float fadeDuration) {
  // The multipliers are stored for sources that start later, which ApplyDuck brings to the same
  // level.
  musicDuckMultiplier = music;
  sfxDuckMultiplier = sfx;
  if (musicSourceController) musicSourceController->SetDuckMultiplier(music, fadeDuration);
  for (auto& [layer, source] : soundSourcesDictionary)
    if (source) source->SetDuckMultiplier(sfx, fadeDuration);
}

void AudioManager::ApplyDuck(AudioSourceController& source) const {
  // SetDuck reaches only the sources in use at that moment, so each newly started one has to be
  // adjusted here.
  if (isDucked) source.SetDuckMultiplier(source.Type() == TrackType::Music ? musicDuckMultiplier : sfxDuckMultiplier);
}

// ---- the player's switches

void AudioManager::MuteSources() {
  if (musicSourceController) musicSourceController->MuteUnmuteSound(IsMuted(TrackType::Music));
  for (auto& [layer, source] : soundSourcesDictionary)
    if (source) source->MuteUnmuteSound(IsMuted(TrackType::Sound));
}

// Silence leaves the player's three switches alone and is not saved, but listeners are told of it.
void AudioManager::SetSilent(bool on) {
  isSilent = on;
  MuteSources();
  SoundSettingsUpdated.Raise();
}

void AudioManager::SetSwitches(bool music, bool soundEffects) {
  isMuteMusic = music;
  isMuteSoundEffects = soundEffects;
  // The overall mute follows from the two switches: with music muted, muting effects sets it as
  // well, and freeing either one clears it.
  isMute = music && soundEffects;
  MuteSources();
  SavePrefs();
}

void AudioManager::MuteUnmuteMusic(bool mute) { SetSwitches(mute, isMuteSoundEffects); }
void AudioManager::MuteUnmuteSoundEffects(bool mute) { SetSwitches(isMuteMusic, mute); }

// Both switches keep their place while everything is muted.
void AudioManager::MuteUnmuteSounds(bool mute) {
  // Unmuting while both switches are off would leave everything silent, so both are turned on
  // again. If only music is muted, it stays muted.
  if (!mute && isMuteMusic && isMuteSoundEffects) isMuteMusic = isMuteSoundEffects = false;
  isMute = mute;
  MuteSources();
  SavePrefs();
}

// Unlike MuteUnmuteSounds, this overwrites both switches, so their earlier positions are lost.
void AudioManager::MuteUnmuteAllMusic(bool mute) { SetSwitches(mute, mute); }

void AudioManager::SavePrefs() {
  Preferences& preferences = Preferences::Shared();
  preferences.Set(muteKey, isMute ? 1 : 0);
  preferences.Set(muteMusicKey, isMuteMusic ? 1 : 0);
  preferences.Set(muteEffectsKey, isMuteSoundEffects ? 1 : 0);
  preferences.Save();
  // Listeners hear of the change only after it has been saved.
  SoundSettingsUpdated.Raise();
}

// ---- containers

void AudioManager::AddTracks(std::shared_ptr<const AudioTracks> tracks, AudioContainerType container) {
  audioContainers.emplace(container, std::move(tracks));
}

void AudioManager::RemoveTracks(const std::shared_ptr<const AudioTracks>& tracks) {
  // The container is found by pointer, so the caller must keep and pass the same object that went
  // to AddTracks; equal contents do not count. Sources already playing its tracks are not stopped
  // here.
  std::erase_if(audioContainers, [&](const auto& one) { return one.second == tracks; });
}

void AudioManager::SetTrackIndex(const std::string& soundName, AudioContainerType container, int index) {
  // An unknown name is logged by GetAudioTrack and otherwise ignored.
  if (Track track = GetAudioTrack(soundName, container)) track->SetTrackIndex(index);
}

float AudioManager::GetAudioTrackLength(const std::string& audioName, AudioContainerType container) {
  Track track = GetAudioTrack(audioName, container);
  // A missing track counts as length zero, so a caller that waits for the end of the sound does
  // not wait at all.
  return track ? static_cast<float>(track->Clip().Length()) : 0;
}

}  // namespace services
