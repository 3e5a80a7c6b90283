#pragma once
#include "core/names/AudioContainerType.h"
#include "engine/data/Field.h"

namespace slots {

// The sounds of a game by what they say: "Reel_Stop" plays BRE_Reel_Stop of Brellow's container. {0} stands for the
// reel, {1} for the reel counted from 1: "Scatter_{1}". A game that calls one differently says so:
// "names": {"Reel_Stop": "reel_stop_{0}"}. One that is another while free spins run stands in "freeSpins":
// {"Reel_Stop":
// "Reel_Stop_FS"}.
struct SlotSounds {
  AudioContainerType container = field("container", AudioContainerType::Starter);
  std::string prefix = field("prefix");

  // What a line sounds like when it holds one of these symbols; the first that fits counts, else "Winline".
  struct Line {
    std::vector<int> ids = field("ids");
    std::string name = field("name");
  };
  std::vector<Line> lines = field("lines");
  Json names = raw("names"), freeSpins = raw("freeSpins");

  void Play(const std::string& name, bool isInterruptible = true, int reel = 0) const;
  void PlayOver(const std::string& name, int reel = 0) const;  // those of its name that still sound go on
  void Stop(const std::string& name) const;
  void TakeTurn(const std::string& name, int reel) const;  // of several clips that of this reel is next
  const std::string& OfLines(const std::vector<int>& symbols) const;
};

struct GameSounds {  // for classes that read no other part of game.json
  SlotSounds sounds = field("sounds");
};

}  // namespace slots
