#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "slots/kit/prizes/PickScreen.h"
#include "slots/kit/prizes/Prizes.h"
#include "slots/kit/round/SpinFeature.h"

namespace slots {

// Shows one of the jackpots that can be picked, and how many of its items have been found.
class JackpotCounter : public Component {
 public:
  void OnCreate() override { name->SetText(jackpot); }
  // Whether three of its items win it. Otherwise it shows its name alone, without lamps.
  void NeedThree(bool on);
  void Count(int open);  // shows that so many of its items were found
  void Beat() { motion->Play("near"); }
  const std::string& Jackpot() const { return jackpot; }

 private:
  std::string jackpot = field("jackpot");  // its name in game.json
  Ref<Text> name = field("name");
  std::vector<Ref<Image>> lamps = field("lamps");
  Ref<TweenAnimation> motion = field("motion");  // "count", "near", "win"
  std::optional<Vec2> namePlace;                 // above the lamps
  int shown = 0;
  bool needsThree = true;
};

// A pick game for jackpots in front of the reels. The player opens closed items one after the other, and each shows one
// of the jackpots. The jackpot of which enough were found is won. Which item comes next is decided by the casino's
// list, not by the player's choice. A game derives from this and reads the list from its results (`FoundIn`).
//   {"from": "slots/JackpotPicks",
//    "with": {"game": "quennel", "step": "QuennelCoins", "picture": "games/quennel/coin", "term": "TERM"}}
class JackpotPicks : public SpinFeature {
 public:
  JackpotPicks() : SpinFeature(When::WithBonus) {}
  Decimal WinAmount(const LineOutput& result) const override;
  bool IsDue(const LineOutput& result) const override { return FoundIn(result).has_value(); }
  Routine CoPlay(LineOutputPtr result) override;
  void Stop() override;

 protected:
  struct Found {
    std::vector<std::string> things;  // what each opened item shows, in their order
    std::string won;                  // the name of the jackpot
    Decimal pays = 0;
  };
  virtual std::optional<Found> FoundIn(const LineOutput& result) const = 0;  // no value if the spin has no pick game
  virtual Routine CoBefore(LineOutputPtr result);                            // plays before the items appear
  virtual Routine CoTell(Found one);                                         // plays after them

 private:
  static bool AreAlike(const Found& one);  // whether three items of its kind have won the jackpot
  void ShowCounters(size_t open);
  void OnRevealed(int open) { ShowCounters(static_cast<size_t>(open)); }

  Ref<PickScreen> screen = field("screen");
  std::string picture = field("picture");  // the beginning of the items' pictures; their name in small letters follows
  std::string term = field("result", "Slot_JackpotWon");
  // Asked in place of the screen's words if the casino's list wins a jackpot with fewer than three items. Without it
  // that never happens in this game.
  std::string question = field("question");
  std::optional<Found> found;
};

}  // namespace slots
