#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/names/AudioContainerType.h"
#include "engine/motion/Curve.h"
#include "engine/sound/SoundClip.h"

namespace services {

NAMED_ENUM(TrackType, Music = 0, Sound = 1)

struct AudioTrackFade {
  float duration = field("duration");  // seconds
  Curve curve = field("curve");
};

// How one named sound or piece of music plays.
struct AudioTrack {
  std::string nameId = field("nameId");
  std::string layer = field("layer");            // a new sound on a layer takes the place of the last one
  std::string mixerGroup = field("mixerGroup");  // with one, stopping fades out
  TrackType type = field("type", TrackType::Music);
  SoundClip clip = field("clip");  // when there are no `clips`
  std::vector<SoundClip> clips = field("clips");
  bool sequentially = field("sequentially", true);
  bool random = field("random");
  bool reversed = field("reversed");
  bool shuffled = field("shuffled");  // at random, never the last one again
  int priority = field("priority", 128);
  Vec2 volumeRange = field("volumeRange", Vec2{1, 1});
  Vec2 pitchRange = field("pitchRange", Vec2{1, 1});
  bool loop = field("loop");  // music always does
  AudioTrackFade fadeIn = field("fadeIn");
  AudioTrackFade fadeOut = field("fadeOut");

  SoundClip Clip();  // chooses anew each time
  SoundClip FirstClip() const { return clips.empty() ? clip : clips.front(); }
  SoundClip GetClip(int clipIndex) const;
  void SetTrackIndex(int value) { index = value; }
  float Volume() const;  // drawn from the range
  float Pitch() const;

 private:
  int index = -1;  // of the clip chosen last
};

// The tracks of the lobby, a game or a feature.
struct AudioContainer {
  std::vector<std::shared_ptr<AudioTrack>> audioClips = field("audioClips");
};

using AudioTracks = std::map<std::string, std::shared_ptr<AudioTrack>>;
AudioTracks TracksByName(const AudioContainer& container);

bool NearlyEqual(float a, float b);

}  // namespace services
