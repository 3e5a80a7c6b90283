#include "services/audio/StarterTracks.h"

#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace services {
namespace {

struct StarterTrack {
  std::vector<std::string> names = field("names");
  AudioTrack track = field("track");
  SoundClip counted = field("counted");  // in its place for a name with a number: one of a row
  bool rises = field("rises", true);     // where there is no row, higher with the number
};

bool IsThere(const std::string& clip) { return FindAssetFile("sounds/" + clip + ".ogg").has_value(); }

std::optional<size_t> NumberOf(const std::string& name) {
  size_t digit = name.find_last_not_of("0123456789") + 1;
  return digit == name.size() ? std::nullopt : std::optional<size_t>(std::strtoul(name.c_str() + digit, nullptr, 10));
}

// A game's own set lies in a folder of its name: Vessomar/line is played in place of starter/line. Of several
// (scatter_1 to scatter_3) the number in the asked name chooses; without one they take turns.
void TakeOwn(AudioTrack& track, const std::string& name, const std::string& folder) {
  constexpr std::string_view common = "starter/";
  const std::string& clip = track.clip.Name();
  if (!clip.starts_with(common)) return;
  std::string own = folder + "/" + clip.substr(common.size());
  if (IsThere(own)) track.clip = SoundClip(own);
  for (int i = 1; IsThere(own + "_" + std::to_string(i)); ++i) track.clips.emplace_back(own + "_" + std::to_string(i));
  if (auto number = NumberOf(name); number && !track.clips.empty())
    track.clips = {track.clips[std::clamp<size_t>(*number, 1, track.clips.size()) - 1]};
}

// Up the scale, and down again where there are more: no two in a row sound alike.
void Rise(AudioTrack& track, size_t number) {
  constexpr float halfTones[] = {-3, 0, 2, 4, 7, 9, 12, 14};
  constexpr size_t top = std::size(halfTones) - 1;
  size_t place = number % (2 * top);
  float pitch = std::exp2(halfTones[std::min(place, 2 * top - place)] / 12);
  track.pitchRange = {pitch, pitch};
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
      auto number = NumberOf(name);
      if (number && starter.counted) track->clip = starter.counted;
      TakeOwn(*track, name, folder);
      if (number && starter.rises && track->clips.empty() && track->type == TrackType::Sound) Rise(*track, *number);
      return track;
    }
  return nullptr;
}

}  // namespace services
