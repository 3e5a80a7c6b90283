#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "shell/widgets/PrizeWheel.h"
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

// The sectors of a wheel know what they hold, so that it stops at what was won. It stands beside a PrizeWheel, wherever
// that turns: in place of the reels (WheelScreen), beside them, or two at once. "wheel" in game.json says by name what
// there is on it, clockwise from the top; a prize is written as on a symbol (prizes/Prizes.h), a bare number counts
// itself:
//   "wheel": {"base": [8, "Money|250", "x3"], "free": [3, 5, "Money|100"]}
//   {"is": "WheelPrizes", "game": "games/ID/game", "sectors": "base"}
class WheelPrizes : public Component {
 public:
  void OnCreate() override;
  void Show(const std::string& sectors, Decimal atBet = 0);  // these from now on; 0: money at the bet that is played
  void Show(const std::vector<std::string>& held, Decimal atBet = 0);  // the same, where the casino tells each
  Routine CoChange(std::string sectors);  // the same before the player's eyes: all shrink, and grow as the new ones
  const std::string& Shown() const { return shown; }

  // Where the wheel stops for this prize: at any of the sectors that hold it, else at one of its kind, else at any.
  // That one then holds it, as does one that the casino names, whatever the list says. -1 only when no prize is won.
  int Find(const std::string& won, int named = -1);
  std::string Found() const { return found < 0 ? std::string() : sectors[static_cast<size_t>(found)].prize; }
  void Beat(bool on);                            // the sector that has won, as long as what it brings shows
  Vec2 PlaceOf(const std::string& prize) const;  // on the screen, of the first that holds it; else the wheel's middle

 private:
  struct Sector {
    std::string prize, look;  // the template of its label
    Ref<PrizeLabel> label;
  };
  void Write(size_t sector, const std::string& prize);
  Object* Place(size_t sector) const;
  void OnLanded();

  struct Game {  // what it reads of game.json
    std::map<std::string, std::vector<std::string>> wheel = field("wheel");
  };
  Asset<Game> game = field("game");
  Asset<PrizeGame> prizes = field("game");
  std::string shown = field("sectors");
  std::string label = field("label", "slots/SectorLabel");  // of prizes that name none of their own
  bool tellsBig = field("tellsBig", false);                 // much money is written in another way than little
  float lift = field("lift", 1.5f), liftTime = field("liftTime", 0.8f);  // of the sector that has won
  float changeTime = field("changeTime", 0.25f);
  Ref<shell::PrizeWheel> wheel;
  std::vector<Sector> sectors;
  Decimal bet = 0;
  int found = -1;
};

}  // namespace slots
