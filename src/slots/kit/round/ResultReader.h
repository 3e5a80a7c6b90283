#pragma once
#include "slots/game/PlaySlotStyleGameResponse.h"
#include "slots/game/RunningTotal.h"
#include "slots/kit/round/LineOutput.h"

namespace slots {

class LineTable;

// What an answer doesn't say of its spin.
struct PlayedSpin {
  std::shared_ptr<const PlaySlotStyleGameResponse> response;
  bool isFree = false;     // free spins run
  std::string kind = "";   // of these: see `FreeSpinMode`
  Decimal wonBefore = 0;   // by the paid spin and the free spins since
  int freeSpinsLeft = 0;   // before the answer
  bool isResumed = false;  // the player comes back to it: no reel spins
  bool isOwn = true;       // else another player's
};

// Reads the answer to a spin into the game's own record, and mends what casinos leave out or tell in different ways: how
// long lines are, what multiplies them, and what was won in all. It knows no view.
class ResultReader {
 public:
  struct Game {  // what it reads of game.json
    std::string id = field("id"), reskinOf = field("reskinOf");
    struct Lines {
      std::string length = field("length");  // the key that says how many cells have won, where it isn't "deg"
      bool byCells = field("byCells");       // the answer tells lines by their cells alone
    };
    Lines lines = field("lines");
  };
  // What was won at least, and how many amounts were added up to it.
  struct Certain {
    Decimal byLines = 0, byOthers = 0;
    int amounts = 0;
  };
  // Where games differ.
  struct Ways {
    std::function<std::shared_ptr<LineOutput>()> record;           // if the game has none of its own
    std::function<void(LineOutput&, const PlayedSpin&)> complete;  // see `LineRules::Complete`
    std::function<Certain(const LineOutput&)> certain;
  };

  // `nextMode`: answers call the mode of the next spin, and not of this one.
  ResultReader(std::shared_ptr<const Game> game, const LineTable* lines, bool nextMode, Ways ways);

  // An exception comes from the game's own code. What was won counts all the same: see `Total`.
  void Read(const PlayedSpin& spin);
  void Forget() { result = nullptr; }

  LineOutputPtr Result() const { return result; }  // as it was read last; nullptr before the first
  Decimal Total() const { return total; }          // what was won with it
  // The same without it; 0 if no free spins go on with it.
  Decimal Before() const { return before.value_or(0); }

 private:
  Json Completed(const PlayedSpin& spin) const;
  std::shared_ptr<LineOutput> ReadRecord(const Json& answer, const PlayedSpin& spin) const;
  RunningTotal::Spin Told(const LineOutput& result, Decimal prize) const;
  void Multiply(LineOutput& result, const Json& answer) const;

  std::shared_ptr<const Game> game;
  const LineTable* lines;
  bool nextMode;
  Ways ways;

  RunningTotal running;
  std::optional<Decimal> before;
  Decimal total = 0;
  std::shared_ptr<const LineOutput> result;
};

}  // namespace slots
