#include "services/audio/AudioSubManager.h"

#include "core/ControllersManager.h"

namespace services {
namespace {

const Component::Known<AudioSubManager> known("AudioSubManager");

}  // namespace

void AudioSubManager::Register() {
  if (!audioContainer) return;
  audioTracks = TracksByName(*audioContainer);
  if (auto* manager = GetController<AudioManager>()) manager->AddTracks(audioTracks, audioContainerType);
}

void AudioSubManager::RefreshAudioTracks() {
  OnDestroy();
  Register();
}

void AudioSubManager::OnDestroy() {
  if (auto* manager = GetController<AudioManager>()) manager->RemoveTracks(audioContainerType);
}

}  // namespace services
