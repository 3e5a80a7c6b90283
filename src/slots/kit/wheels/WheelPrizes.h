#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "shell/widgets/PrizeWheel.h"
#include "slots/kit/prizes/PrizeSymbol.h"

namespace slots {

// The prizes on the sectors of a wheel. It writes them on the sectors, and finds the sector at which the wheel has to
// stop for the prize that was won. Add it to the object of a PrizeWheel. "wheel" in game.json lists the prizes,
// clockwise from the top, by a name for each list. Prizes are written as on symbols (prizes/Prizes.h); a number alone
// is a plain count:
//   "wheel": {"base": [8, "Money|250", "x3"], "free": [3, 5, "Money|100"]}
//   {"is": "WheelPrizes", "game": "games/ID/game", "sectors": "base"}
class WheelPrizes : public Component {
 public:
  void OnCreate() override;
  // Writes the prizes of this list of game.json on the sectors. Amounts are for `atBet`, or for the current bet if it
  // is 0.
  void Show(const std::string& sectors, Decimal atBet = 0);
  void Show(const std::vector<std::string>& held, Decimal atBet = 0);  // the same with prizes that the casino has sent
  Routine CoChange(std::string sectors);  // the same, animated: labels shrink, change and grow again
  const std::string& Shown() const { return shown; }

  // Finds the sector at which the wheel stops for this prize. If the casino names a sector, that is returned; otherwise
  // one with this prize, or with one of the same kind, or any. If it holds something else, the prize is written on it:
  // on a wheel that the player sees only while it turns fast, so that nothing gives the prize away. Returns -1 only if
  // `won` is empty.
  int Find(const std::string& won, int named = -1);
  std::string Found() const { return found < 0 ? std::string() : sectors[static_cast<size_t>(found)].prize; }
  void Beat(bool on);  // animates the winning sector
  // Where a sector with this prize is on the screen, or the wheel's middle.
  Vec2 PlaceOf(const std::string& prize) const;

 private:
  struct Sector {
    std::string prize, look;  // `look` is the template of its label
    Ref<PrizeLabel> label;
  };
  void Write(size_t sector, const std::string& prize);
  Object* Place(size_t sector) const;
  void OnPassed();
  void OnLanded();
  void WriteLate();

  struct Game {  // read from game.json
    std::map<std::string, std::vector<std::string>> wheel = field("wheel");
  };
  Asset<Game> game = field("game");
  Asset<PrizeGame> prizes = field("game");
  std::string shown = field("sectors");
  std::string label = field("label", "slots/SectorLabel");               // the template for prizes that name none
  bool tellsBig = field("tellsBig", false);                              // whether large amounts have another style
  float lift = field("lift", 1.5f), liftTime = field("liftTime", 0.8f);  // how the winning sector grows
  float changeTime = field("changeTime", 0.25f);
  Ref<shell::PrizeWheel> wheel;
  std::vector<Sector> sectors;
  Decimal bet = 0;
  int found = -1;
  std::string late;  // the prize that is still to be written on the sector that was found
  int passed = 0;    // pegs since then
};

}  // namespace slots
