#include "services/audio/StarterTracks.h"

#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace services {
namespace {

struct StarterTrack {
  std::vector<std::string> names = field("names");
  AudioTrack track = field("track");
};

bool IsThere(const std::string& clip) { return FindAssetFile("sounds/" + clip + ".ogg").has_value(); }

// A game's own set lies in a folder of its name: Vessomar/line is played in place of starter/line. Of several
// (scatter_1 to scatter_3) the number in the asked name chooses; without one they take turns.
void TakeOwn(AudioTrack& track, const std::string& name, const std::string& folder) {
  constexpr std::string_view common = "starter/";
  const std::string& clip = track.clip.Name();
  if (!clip.starts_with(common)) return;
  std::string own = folder + "/" + clip.substr(common.size());
  if (IsThere(own)) track.clip = SoundClip(own);
  for (int i = 1; IsThere(own + "_" + std::to_string(i)); ++i)
    track.clips.emplace_back(own + "_" + std::to_string(i));
  size_t digit = name.find_last_not_of("0123456789") + 1;
  if (track.clips.empty() || digit == name.size()) return;
  size_t number = std::clamp<size_t>(std::strtoul(name.c_str() + digit, nullptr, 10), 1, track.clips.size());
  track.clips = {track.clips[number - 1]};
}

}  // namespace

std::shared_ptr<AudioTrack> MakeStarterTrack(const std::string& name, const std::string& folder) {
  static const auto starters =
      ReadValue<std::vector<StarterTrack>>(ReadDataFile("sounds/starter.json").value_or(Json()));
  std::string lower = Lower(name);
  for (const StarterTrack& starter : starters)
    for (const std::string& part : starter.names) {
      if (lower.find(Lower(part)) == lower.npos) continue;
      auto track = std::make_shared<AudioTrack>(starter.track);
      track->nameId = track->layer = name;
      TakeOwn(*track, name, folder);
      return track;
    }
  return nullptr;
}

}  // namespace services
