#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/LineOutput.h"
#include "slots/kit/round/WinLinePresenter.h"

namespace slots {

struct PlayedSpin;

// The questions that a game may answer in its own way. Most functions get the usual answer and return the game's. A
// class derived from this must not keep any state; use a SpinFeature for that.
//   struct JorvathRules : LineRules {
//     bool HasAnticipation(const LineOutput& result, int reel, bool usual) const override { … }
//   };
//   {"from": "slots/Slot", "with": {"game": "jorvath"}, "swap": {"LineRules": "JorvathRules"}}
class LineRules : public Component {
 public:
  // Called after an answer was read and before its sums are worked out. Override it to fill in what the game's answers
  // leave out or say in their own way.
  virtual void Complete(LineOutput& result, const PlayedSpin&) const {}
  // Whether this reel spins longer once those before it have stopped, since it may complete a feature.
  virtual bool HasAnticipation(const LineOutput&, int reel, bool usual) const { return usual; }
  // Called when `reel` has stopped. Returns the reel that comes next: if `HasAnticipation` says so, it begins to spin
  // longer now. -1: no reel begins to, and one that already spins longer goes on.
  virtual int Next(const LineOutput&, int reel) const { return reel + 1; }
  // For each reel, how many seconds after the answer it stops. In `usual`, an anticipated reel and all after it stop
  // later.
  virtual std::vector<float> Stops(const LineOutput&, std::vector<float> usual) const { return usual; }
  // Whether a symbol has a land animation: see "landAnimation" in slots/config/SlotIcon.h.
  virtual bool HasLandAnimation(int symbol, int reel, bool usual) const { return usual; }
  // Changes the strip of a reel before it spins. `result` is nullptr before the first spin.
  virtual void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const {}
  // The texts on the symbols of the window, such as prizes and multipliers.
  virtual std::vector<std::string> Texts(const LineOutput&, std::vector<std::string> usual) const { return usual; }
  // The name of the sound for a win with these symbols.
  virtual std::string LineSound(const std::vector<int>& symbols, std::string usual) const { return usual; }
  // The sound that replaces this one; "" for silence.
  virtual std::string SoundFor(const std::string& sound, int reel) const { return sound; }
  // How a winning line is shown: its cells, its colour and its amount.
  virtual WinLinePresenter::Win Shown(const LineWin& win, WinLinePresenter::Win usual) const { return usual; }

 protected:
  LineSlotView* View() const;
  float TimeFor(int reel) const;                                         // by how much an anticipated reel stops later
  static void Wait(std::vector<float>& stops, int from, float seconds);  // delays this reel and all after it
  Asset<PrizeGame> game = field("game");
};

}  // namespace slots
