#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/base/Enum.h"
#include "engine/scene/Component.h"

namespace slots {

class SlotView;

// What shows counts in the panel at once. If it is a big win, it is celebrated once all of it has shown. What a part of
// a spin brings is
//   Own    a win by itself
//   Lines  one win with the lines, and with the other parts that say so
//   Steps  one with those parts alone
//   None   never celebrated
NAMED_ENUM(BigWinGroup, Own = 0, Lines = 1, Steps = 2, None = 3)

// An amount, and how much of it is only our own guess: jackpots that come by their names alone.
struct Worth {
  Decimal sum = 0, guessed = 0;
  Decimal Certain() const { return guessed > 0 ? 0 : sum; }  // 0: the answer doesn't say it, and it can't be worked out
};

// Makes them `total` together. A jackpot is worth what the others leave, and several that are alike share that equally.
// Different ones are worth as much as our own table says, as long as it lasts; `rest` takes whatever stays. Where they
// are more than `total` together, the last ones are worth less. Returns what is left of `total`.
Decimal ShareOut(Decimal total, const std::vector<Worth*>& all, Worth* rest = nullptr);
std::vector<Worth> ShareOut(Decimal total, std::vector<Worth> all);

// What this spin has won, part by part, and how much of it the player has been told. From the result to the end of the
// round this class alone says what stands in WIN: it never falls, and ends at what the casino says. Only while a
// big-win popup counts up to the next sum, WIN follows it (`SlotView::OnBigWinCounts`). `play/page/GamePlay` sets it to
// 0 for the next play.
class WinTracker : public Component {
 public:
  static const Decimal theRest;  // what the others leave

  struct Part {
    const Component* who = nullptr;  // shows it
    Worth win = {};                  // or `theRest`
    BigWinGroup bigWinGroup = BigWinGroup::None;
    Decimal counted = 0, celebrated = 0;
    bool isOver = false;
  };

  // ---- a spin
  void Begin(Decimal before);  // its result is there: so much has its series won
  // Parts stand in the order in which they show; together they are all that was won: `total`, if the casino says it.
  void Open(std::optional<Decimal> total, std::vector<Part> parts);
  Routine CoClose();                             // whatever hasn't shown counts now
  void Stand(Decimal win, bool isSeen = false);  // no round plays, or one has failed: WIN says this

  // ---- as it shows
  void Turn(const Component* to);  // what follows belongs to the part of this component
  Decimal Left() const;            // of that
  // Never more than is left. `isSeen`: the player knows it, and WIN needn't count up to it.
  void Count(Decimal piece, bool isSeen = false);
  void CountTo(Decimal sum);                     // so much of the present part has been shown
  void Reach(Decimal win, bool isSeen = false);  // the same, as WIN says it
  // A piece shows, and counts, unless a big-win popup is about to count it. Returns what waits for that big-win popup.
  Decimal Show(Decimal piece);
  // The component's part is over: the rest counts, and is celebrated unless more of the same win is to come.
  Routine CoSettle(const Component* who);
  Routine CoTell(Decimal more = 0);  // only that: what has counted by now, with so much more

  void Told();                          // a popup has told what has counted: no big-win popup tells it again
  bool TellRunningTotal(Decimal sum);   // all that free spins have won, with what began them; false: no popup does
  void Name(const std::string& prize);  // the next big-win popup or box says it beside its sum
  std::vector<std::string> TakeNames() { return std::exchange(names, {}); }
  Decimal Coming() const;  // what a popup will tell after this part; 0: there is none, or it also tells others
  // The prize banner has shown this win already. A big-win popup for the same sum opens only from 40 bets on, and shows
  // the whole amount without counting up.
  void Know(Decimal sum) { known = sum; }
  bool IsGreat(Decimal sum) const;  // the largest shows are for such a win; a big one is what the view says

  Decimal Before() const { return before; }  // this spin, in its series of free spins
  Decimal Total() const { return total; }    // of this spin
  Decimal WinOf(const Component* who) const;
  bool HasCelebrated() const { return hasCelebrated; }  // the last win that was judged

 private:
  bool IsOneWin(const Part& with) const;  // the part whose turn it is
  bool IsMoreToCome() const;              // of this win
  Decimal Waiting() const;                // of it: what has counted, and is still to be celebrated
  SlotView& View() const;

  std::vector<Part> parts;
  Part nobody;  // what the parts lack
  Part* now = &nobody;
  std::vector<std::string> names;
  Decimal before, total, best, known;  // `best`: spin of the series
  bool hasCelebrated = false;
};

}  // namespace slots
