#include <fmt/format.h>

#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/scene/Template.h"
#include "engine/ui/Preview.h"
#include "services/audio/StarterTracks.h"
#include "slots/kit/round/SlotSounds.h"

namespace slots {
namespace {

std::string ClipsOf(const AudioTrack& track) {
  std::string names = track.clips.empty() ? track.clip.Name() : track.clips.front().Name();
  if (track.clips.size() > 1)
    names += " to " + track.clips.back().Name().substr(track.clips.back().Name().find('/') + 1);
  const double halfTones = std::round(12 * std::log2(track.pitchRange.x));
  return halfTones == 0 ? names : fmt::format("{} {:+}", names, halfTones);
}

// What a game plays at each moment, those that share a clip together: "sounds/Brellow".
bool ListSounds(const std::string& name) {
  if (!name.starts_with("sounds/")) return false;
  const std::string id = Lower(name.substr(name.find('/') + 1));
  auto game = ReadDataFile("games/" + id + "/game.json");
  if (!game) return false;
  const SlotSounds sounds = ReadRecord<GameSounds>(*game).sounds;
  std::vector<std::string> moments = services::StarterMoments();
  for (const auto& [moment, clip] : sounds.clips.Entries()) AddUnique(moments, moment);
  const std::string own = "sounds/" + Lower(NameOf(sounds.container));
  if (const auto tracks = ReadDataFile(own + ".json")) {  // else the starter's sounds are all that it has
    Json manager = Json::Object({{"is", "AudioSubManager"}, {"audioContainer", own}});
    manager.Set("audioContainerType", NameOf(sounds.container));
    Template::FromJson(Json::Object({{"components", Json::List({manager})}})).Build(nullptr);
    for (const Json& track : (*tracks)["audioClips"].Items())
      if (std::string moment = track["nameId"].Text(); moment.starts_with(sounds.prefix))
        AddUnique(moments, moment.substr(sounds.prefix.size()));
  }
  std::map<std::string, std::string> played;
  for (const std::string& moment : moments) {
    auto track = sounds.Find(moment);
    played[track ? ClipsOf(*track) : "silent"] += " " + moment;
  }
  for (const auto& [clip, of] : played) fmt::print("{:36}{}\n", clip, of);
  return true;
}

const Preview::Known sounds("sounds", ListSounds);

}  // namespace
}  // namespace slots
