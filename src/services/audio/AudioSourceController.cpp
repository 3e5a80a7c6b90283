#include "services/audio/AudioSourceController.h"

#include "core/ControllersManager.h"
#include "engine/scene/ObjectPool.h"
#include "engine/scene/World.h"
#include "services/audio/AudioManager.h"

namespace services {
namespace {

const Component::Known<AudioSourceController> known;
constexpr float minDuckDecibel = -80;

}  // namespace

bool AudioSourceController::Begin(Track track, int clipIndex, bool isMute, bool isInterruptible) {
  if (!isInterruptible && audioSource.clip && IsPlaying() && audioSource.clip == track->Clip()) return false;
  StopRoutines();
  stopping = false;
  duckMultiplier = 1;
  audioTrackData = track;
  audioSource.clip = clipIndex == -1 ? track->Clip() : track->GetClip(clipIndex);
  audioSource.priority = track->priority;
  audioSource.mute = isMute;
  return true;
}

void AudioSourceController::Play(float volume, float pitch, float pan) {
  baseVolume = volume;
  Apply();
  audioSource.pitch = pitch;
  audioSource.pan = std::clamp(pan, -1.0f, 1.0f);
  audioSource.loop = audioTrackData->type == TrackType::Music || audioTrackData->loop;
  audioSource.Play();
  if (!audioSource.loop) WaitForEnd();
}

void AudioSourceController::Initialize(Track track, bool isMute, bool isInterruptible, float pitch) {
  Initialize(std::move(track), -1, isMute, isInterruptible, pitch, 0);
}

void AudioSourceController::Initialize(Track track, int clipIndex, bool isMute, bool isInterruptible, float pitch,
                                       float pan) {
  if (!Begin(track, clipIndex, isMute, isInterruptible)) return;
  Play(track->Volume(), NearlyEqual(pitch, 1) ? track->Pitch() : pitch, pan);
  if (!isMute && !track->loop) Fade(track->Volume(), track->fadeIn.duration, track->fadeIn.curve);
}

void AudioSourceController::Initialize(Track track, float volume, float duration, const Curve& curve, bool isMute,
                                       bool isInterruptible) {
  if (!Begin(track, -1, isMute, isInterruptible)) return;
  Play(isMute ? volume : 0, track->Pitch(), 0);  // a muted one must be heard when the player turns the sound on
  if (!isMute) Fade(volume, duration, curve);
}

void AudioSourceController::ChangeVolume(float volume) {
  if (stopping) return;
  volumeFade.Stop();
  baseVolume = volume;
  Apply();
}

void AudioSourceController::ChangeVolume(float volume, float duration, const Curve& curve) {
  if (!stopping) Fade(volume, duration, curve);
}

// The newest fade counts: two at once would pull the volume to and fro, and the older one might have the last word.
void AudioSourceController::Fade(float volume, float duration, const Curve& curve) {
  volumeFade.Stop();
  volumeFade = FadeVolume(volume, duration, curve);
}

Routine AudioSourceController::FadeVolume(float volume, float duration, Curve curve) {
  float start = baseVolume;
  for (float elapsed = 0; elapsed < duration; elapsed += Time().realDelta) {
    baseVolume = start + (volume - start) * Clamp01(curve(elapsed / duration));
    Apply();
    co_await NextFrame();
  }
  baseVolume = volume;
  Apply();
  if (!NearlyEqual(volume, 0)) co_return;
  audioSource.Stop();
  WaitForEnd();
}

void AudioSourceController::SetDuckMultiplier(float multiplier, float duration) {
  duckFade.Stop();
  duckFade = FadeDuck(Clamp01(multiplier), duration);
}

Routine AudioSourceController::FadeDuck(float multiplier, float duration) {
  float start = LinearToDecibel(duckMultiplier), end = LinearToDecibel(multiplier);
  for (float elapsed = 0; elapsed < duration; elapsed += Time().realDelta) {
    duckMultiplier = DecibelToLinear(Lerp(start, end, Clamp01(elapsed / duration)));
    Apply();
    co_await NextFrame();
  }
  duckMultiplier = multiplier;
  Apply();
}

void AudioSourceController::StopSound() {
  constexpr float shortest = 0.05f;  // cut off at once, a sound would click
  if (!audioTrackData) return;
  if (audioTrackData->mixerGroup.empty()) StopSound(shortest, Ease::Linear);
  else StopSound(audioTrackData->fadeOut.duration, audioTrackData->fadeOut.curve);
}

void AudioSourceController::StopSound(float duration, const Curve& curve) {
  if (!audioTrackData || !audioSource.IsPlaying()) return;
  stopping = true;
  Fade(0, duration, curve);
}

// A sound reports its end and goes back to the pool once, however it ended. Music stays where it is.
void AudioSourceController::WaitForEnd() {
  if (Type() == TrackType::Sound && !endOfSound.IsRunning()) endOfSound = EndOfSound();
}

Routine AudioSourceController::EndOfSound() {
  co_await Until([this] { return !audioSource.IsPlaying(); });
  std::string name = audioTrackData->nameId, own = layerKeyOverride, layer = own.empty() ? audioTrackData->layer : own;
  EndTrack.Raise(name);
  if (!own.empty()) EndTrackAtLayerKeyOverride.Raise(name, own);
  if (audioSource.IsPlaying()) co_return;  // a listener has started the next one here
  if (auto* manager = GetController<AudioManager>()) manager->DeleteSourceFromDictionary(this, layer);
  layerKeyOverride.clear();
  ObjectPool::Recycle(Host());
}

float AudioSourceController::LinearToDecibel(float linear) {
  return linear <= 0 ? minDuckDecibel : std::max(minDuckDecibel, 20 * std::log10(linear));
}

float AudioSourceController::DecibelToLinear(float decibel) {
  return decibel <= minDuckDecibel ? 0 : std::pow(10.0f, decibel / 20);
}

}  // namespace services
