#pragma once
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/LineOutput.h"
#include "slots/kit/round/WinLinePresenter.h"

namespace slots {

// What a game answers otherwise than most. It is given the usual answer, and keeps nothing: that is a feature's.
//   struct ZelporinRules : LineRules {
//     std::vector<float> Longer(const LineOutput& result, std::vector<float> usual) const override { … }
//   };
//   {"from": "slots/Slot", "with": {"game": "zelporin"}, "swap": {"LineRules": "ZelporinRules"}}
class LineRules : public Component {
 public:
  virtual bool Awaits(const LineOutput&, int reel, bool usual) const { return usual; }  // this reel, once others stand
  virtual std::vector<float> Longer(const LineOutput&, std::vector<float> usual) const { return usual; }  // each turns
  virtual bool Greets(int symbol, int reel, bool usual) const { return usual; }  // as soon as it has landed
  virtual void ChangeStrip(std::vector<int>& strip, int reel, const LineOutput* result) const {}  // before it turns
  virtual std::vector<std::string> Texts(const LineOutput&, std::vector<std::string> usual) const { return usual; }
  virtual std::string LineSound(const std::vector<int>& symbols, std::string usual) const { return usual; }
  virtual std::string Heard(const std::string& sound, int reel) const { return sound; }  // in place of it; "": none
  virtual WinLinePresenter::Win Shown(const LineWin& win, WinLinePresenter::Win usual) const { return usual; }

 protected:
  LineSlotView* View() const;
  Asset<PrizeGame> game = field("game");
};

}  // namespace slots
