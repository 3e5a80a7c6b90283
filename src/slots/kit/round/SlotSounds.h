#pragma once
#include <string>
#include <vector>

#include "core/names/AudioContainerType.h"
#include "engine/data/Field.h"
#include "services/audio/AudioTrack.h"

namespace slots {

// The sounds of a game. Code asks for them by the name of a moment, such as "Reel_Stop". In a name, {0} stands for the
// reel, and {1} for the reel counted from 1: "Scatter_{1}". The first of these that exists plays:
// - a track of the game's own (assets/sounds/ID.json): BRE_Reel_Stop for "Reel_Stop". A game that spells it otherwise
//   says so: "names": {"Reel_Stop": "reel_stop_{0}"}. One with another beginning than the rest has its whole name there;
// - the clip that the game names: "clips": {"Wild_Fly": "whoosh"}; "" is silence;
// - the clip that all games share for this moment (assets/sounds/starter.json).
// During free spins "freeSpins" can replace one name by another: {"Reel_Stop": "Reel_Stop_FS"}.
// `./look sounds/ID` lists them all.
struct SlotSounds {
  using Track = std::shared_ptr<services::AudioTrack>;

  AudioContainerType container = field("container", AudioContainerType::Starter);
  std::string prefix = field("prefix");  // the beginning of the names of the game's own tracks, such as "BRE_"

  // The sound of a winning line that contains one of these symbols. The first entry that fits counts; otherwise it is
  // "Winline".
  struct Line {
    std::vector<int> ids = field("ids");
    std::string name = field("name");
  };
  std::vector<Line> lines = field("lines");
  Json names = raw("names"), freeSpins = raw("freeSpins"), clips = raw("clips");

  // Pass false for `isInterruptible` to let the same sound play on, if it still does, instead of starting it again.
  void Play(const std::string& name, bool isInterruptible = true, int reel = 0) const;
  void PlayOver(const std::string& name, int reel = 0) const;  // doesn't end the same sound if it still plays
  void Stop(const std::string& name, int reel = 0) const;
  void StopAll() const;                                    // stops everything but music
  void TakeTurn(const std::string& name, int reel) const;  // if the sound has several clips, this reel's plays next
  const std::string& OfLines(const std::vector<int>& symbols) const;

  Track Find(const std::string& name, int reel = 0) const;  // nullptr for silence
  bool Knows(const std::string& name) const;                // whether there is a clip, so that no track is needed

 private:
  const Json* ClipFor(const std::string& name) const;  // the clip that "clips" names
};

struct GameSounds {  // for classes that read no other part of game.json
  SlotSounds sounds = field("sounds");
};

}  // namespace slots
