#include "services/audio/AudioTrack.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace services {
namespace {

float Draw(Vec2 range) { return NearlyEqual(range.x, range.y) ? range.y : Random::Shared().Range(range.x, range.y); }

}  // namespace

bool NearlyEqual(float a, float b) {
  constexpr float smallest = std::numeric_limits<float>::denorm_min();
  return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * smallest);
}

SoundClip AudioTrack::Clip() {
  int count = static_cast<int>(clips.size());
  if (count == 0) return clip;
  if (count == 1) return clips.front();
  if (reversed) {
    index = index > 0 ? std::min(index, count) - 1 : count - 1;
  } else if (shuffled) {
    int last = index;
    while (index == last) index = Random::Shared().Next(count);
  } else if (random) {
    index = Random::Shared().Next(count);
  } else if (sequentially) {
    index = index + 1 < count ? index + 1 : 0;
  } else {
    return {};
  }
  return clips[index];
}

SoundClip AudioTrack::GetClip(int clipIndex) const {
  if (clipIndex >= 0 && clipIndex < static_cast<int>(clips.size())) return clips[clipIndex];
  MQLogger::LogWarning("the sound " + nameId + " has no clip " + std::to_string(clipIndex));
  return FirstClip();
}

float AudioTrack::Volume() const { return Draw(volumeRange); }
float AudioTrack::Pitch() const { return Draw(pitchRange); }

AudioTracks TracksByName(const AudioContainer& container) {
  AudioTracks tracks;
  for (const auto& track : container.audioClips)
    if (track && !tracks.emplace(track->nameId, track).second)
      MQLogger::LogWarning("two sounds are called " + track->nameId);
  return tracks;
}

}  // namespace services
