#include "services/audio/AudioSubManager.h"

#include "core/ControllersManager.h"

namespace services {
namespace {

const Component::Known<AudioSubManager> known;

}  // namespace

void AudioSubManager::OnCreate() {
  if (!audioContainer) return;
  audioTracks = std::make_shared<const AudioTracks>(TracksByName(*audioContainer));
  if (auto* manager = GetController<AudioManager>()) manager->AddTracks(audioTracks, audioContainerType);
}

void AudioSubManager::RefreshAudioTracks() {
  OnDestroy();
  OnCreate();
}

void AudioSubManager::OnDestroy() {
  if (auto* manager = GetController<AudioManager>()) manager->RemoveTracks(audioTracks);
}

}  // namespace services
