#pragma once
#include <string>
#include <vector>

#include "core/names/AudioContainerType.h"
#include "engine/data/Field.h"
#include "services/audio/AudioTrack.h"

namespace slots {

// The sounds of a game by the moments that they belong to. {0} stands for the reel, {1} for the reel counted from 1:
// "Scatter_{1}". What plays is, in this order:
// - the clip that the game names: "clips": {"Wild_Fly": "whoosh"}; "" is silence;
// - a track of the game's own (assets/sounds/ID.json): BRE_Reel_Stop for "Reel_Stop". A game that spells it otherwise
//   says so: "names": {"Reel_Stop": "reel_stop_{0}"};
// - the clip that all games play then (assets/sounds/starter.json).
// A moment that is another while free spins run stands in "freeSpins": {"Reel_Stop": "Reel_Stop_FS"}.
// `./look sounds/ID` lists them all.
struct SlotSounds {
  using Track = std::shared_ptr<services::AudioTrack>;

  AudioContainerType container = field("container", AudioContainerType::Starter);
  std::string prefix = field("prefix");

  // What a line sounds like when it holds one of these symbols; the first that fits counts, else "Winline".
  struct Line {
    std::vector<int> ids = field("ids");
    std::string name = field("name");
  };
  std::vector<Line> lines = field("lines");
  Json names = raw("names"), freeSpins = raw("freeSpins"), clips = raw("clips");

  void Play(const std::string& name, bool isInterruptible = true, int reel = 0) const;
  void PlayOver(const std::string& name, int reel = 0) const;  // those of its name that still sound go on
  void Stop(const std::string& name, int reel = 0) const;
  void StopAll() const;                                    // music goes on
  void TakeTurn(const std::string& name, int reel) const;  // of several clips that of this reel is next
  const std::string& OfLines(const std::vector<int>& symbols) const;

  Track Find(const std::string& name, int reel = 0) const;  // nullptr for silence
  bool Knows(const std::string& name) const;                // by a clip: it needs no track of the game's

 private:
  const Json* ClipFor(const std::string& name) const;  // that the game names
};

struct GameSounds {  // for classes that read no other part of game.json
  SlotSounds sounds = field("sounds");
};

}  // namespace slots
