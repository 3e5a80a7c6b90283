#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/LineOutput.h"
#include "slots/kit/round/WinLinePresenter.h"

namespace slots {

struct PlayedSpin;

// What a game answers otherwise than most. It is given the usual answer, and has no state: what needs some is a
// SpinFeature.
//   struct JorvathRules : LineRules {
//     bool HasAnticipation(const LineOutput& result, int reel, bool usual) const override { … }
//   };
//   {"from": "slots/Slot", "with": {"game": "jorvath"}, "swap": {"LineRules": "JorvathRules"}}
class LineRules : public Component {
 public:
  // What an answer leaves out, or tells otherwise: called once it has been read, before its sums are mended.
  virtual void Complete(LineOutput& result, const PlayedSpin&) const {}
  // Whether this reel is waited for, once those before it stand.
  virtual bool HasAnticipation(const LineOutput&, int reel, bool usual) const { return usual; }
  // The reel that may be waited for once this one stands; -1: all stays as it is.
  virtual int Next(const LineOutput&, int reel) const { return reel + 1; }
  // Seconds after the reels may land, for each. The usual ones are longer from each reel on that is waited for.
  virtual std::vector<float> Stops(const LineOutput&, std::vector<float> usual) const { return usual; }
  // Whether a symbol has a land animation: see "landAnimation" in slots/config/SlotIcon.h.
  virtual bool HasLandAnimation(int symbol, int reel, bool usual) const { return usual; }
  // Changes the strip of a reel before it turns.
  virtual void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const {}
  virtual std::vector<std::string> Texts(const LineOutput&, std::vector<std::string> usual) const { return usual; }
  virtual std::string LineSound(const std::vector<int>& symbols, std::string usual) const { return usual; }
  // The sound that plays in place of this one; "": none.
  virtual std::string SoundFor(const std::string& sound, int reel) const { return sound; }
  virtual WinLinePresenter::Win Shown(const LineWin& win, WinLinePresenter::Win usual) const { return usual; }

 protected:
  LineSlotView* View() const;
  float TimeFor(int reel) const;                                         // so long it keeps one waiting
  static void Wait(std::vector<float>& stops, int from, float seconds);  // this reel, and all after it
  Asset<PrizeGame> game = field("game");
};

}  // namespace slots
