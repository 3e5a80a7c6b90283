#include "services/audio/StarterTracks.h"

#include "engine/base/Text.h"
#include "engine/data/Assets.h"

namespace services {
namespace {

struct StarterTrack {
  std::vector<std::string> names = field("names");
  AudioTrack track = field("track");
};

}  // namespace

std::shared_ptr<AudioTrack> MakeStarterTrack(const std::string& name) {
  static const auto starters =
      ReadValue<std::vector<StarterTrack>>(ReadDataFile("sounds/starter.json").value_or(Json()));
  std::string lower = Lower(name);
  for (const StarterTrack& starter : starters)
    for (const std::string& part : starter.names) {
      if (lower.find(Lower(part)) == lower.npos) continue;
      auto track = std::make_shared<AudioTrack>(starter.track);
      track->nameId = track->layer = name;
      return track;
    }
  return nullptr;
}

}  // namespace services
