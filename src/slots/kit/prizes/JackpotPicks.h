#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/kit/prizes/PickScreen.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// A jackpot that closed things may bring, and how many of it lie open.
class JackpotCounter : public Component {
 public:
  void OnCreate() override;
  void Count(int open);
  void Beat() { motion->Play("near"); }
  const std::string& Jackpot() const { return jackpot; }

 private:
  std::string jackpot = field("jackpot");  // its name in game.json
  Ref<Text> name = field("name");
  std::vector<Ref<Image>> lamps = field("lamps");
  Ref<TweenAnimation> motion = field("motion");  // "count", "near", "win"
  int shown = 0;
};

// Closed things in front of the slot, and the player opens one after the other until the casino's list is over: the
// player wins the jackpot of which enough are alike. Each looks like the picture of its name, and those before it may
// change what all are worth.
//   {"from": "slots/JackpotPicks", "with": {"game": "quennel", "step": "QuennelCoins", "picture": "games/quennel/coin",
//   "term": "TERM"}}
class JackpotPicks : public SpinFeature {
 public:
  JackpotPicks() : SpinFeature(When::WithBonus) {}
  Decimal WinAmount(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override { return FoundIn(result).has_value(); }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 protected:
  struct Found {
    std::vector<std::string> things;  // in the order of their opening
    std::string won;                  // the jackpot
    Decimal pays = 0;
  };
  virtual std::optional<Found> FoundIn(const LineOutput& result) const = 0;  // no value: the result holds none
  virtual Routine CoBefore(LineOutputPtr result);                            // what leads to it
  virtual Routine CoTell(Found one);                                         // what it pays

 private:
  void ShowCounters(size_t open);
  void OnRevealed(int open) { ShowCounters(static_cast<size_t>(open)); }

  Ref<PickScreen> screen = field("screen");
  std::string picture = field("picture");  // of a thing: this, and its name in small letters
  std::string term = field("result", "Slot_JackpotWon");
  std::optional<Found> found;
};

}  // namespace slots
