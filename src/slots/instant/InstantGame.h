#pragma once
#include <functional>
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/CanvasGroup.h"
#include "play/BetGame.h"
#include "play/panel/BetView.h"
#include "slots/kit/round/SlotSounds.h"
#include "slots/kit/round/Toast.h"

namespace slots {

class BigWinPopup;

// What the casino answers to a play of a game without reels.
struct PlayBaseStyleGameResponse {
  Decimal BetAmount = field("betAmount");
  Json Input = raw("input"), Output = raw("output");  // what was chosen, and what came out
  Decimal PlayPrize = field("playPrize");             // above 0: a win, whatever the game shows
};

// A game without reels. The player chooses, the casino answers once, the game shows it, and one finish request ends the
// play. Nothing can be chosen from the bet until it is the player's turn again, however the play ends.
//
// A win that is large for its bet is celebrated before the play ends.
//
// Where the panels make room for the play (a TweenAnimation beside the game, with the sets "choose", "play" and
// "result"), its end shows on the panel, and the panel's reset begins the next game; elsewhere the player goes on with
// what he has chosen.
class InstantGame : public BetGame {
 public:
  void Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
            GamePage* page) override;
  void Play(Decimal bet) override;
  void ResetBetGame() override { GameReseted.Raise(); }
  void CloseGame() override;
  bool WaitsWhenLeft() const override { return IsBusy() && !IsCelebrating(); }

  virtual void Choose(const Json& play) {}  // the same as in this recorded play

 protected:
  // What differs from game to game.
  virtual void Prepare() = 0;                    // the table before the player has chosen anything
  virtual void Lock(bool on) = 0;                // what he chooses with
  virtual bool IsReady() const { return true; }  // he has chosen all that a play needs
  virtual Json Input() const { return {}; }      // what he has chosen
  virtual const char* Music() const { return "Background"; }
  virtual void OnAsked() {}  // the bet is on its way
  // Shows it and then calls `Finish`. What can't be shown is thrown before anything moves: the player gets his prize.
  virtual void Show(const PlayBaseStyleGameResponse& answer) = 0;
  virtual void OnResult(bool isWin) {}                        // the casino has booked it
  virtual std::pair<int, int> Matches() const { return {}; }  // so many of so many, for the panel
  virtual void Leave() {}                                     // the game is closed: whatever moves stops

  Json PaysAt(Decimal bet) const;  // what the casino says that it pays at this bet; nothing: it says nothing
  void Finish();
  void TellReady();         // after each change of the choice
  bool IsAutoPlay() const;  // another play follows by itself
  void PublishLastWin() const;
  void PlaySound(const std::string& name, bool isInterruptible = true) const {
    game->sounds.Play(name, isInterruptible);
  }
  void StopSound(const std::string& name) const { game->sounds.Stop(name); }

  void OfferPlay() override;
  void OnRecoverGameLoaded(const Json&) override {}
  void OnGameFailFinished(const std::string& failResponse) override;
  void OnGameFinished(const FinishGameResponse& response) override;
  void OnGameGetResultSuccess(const Json& response) override;

  Asset<GameSounds> game = field("game");
  Ref<BetView> betView = field("betView");
  PlayBaseStyleGameResponse answer = Default<PlayBaseStyleGameResponse>();

 private:
  void LetChoose(bool on);
  Routine CoCelebrate();
  Decimal BigWinThreshold() const;
  void OnBigWinCounts(Decimal more);
  void OnCelebrated();
  void TellWin();
  bool IsCelebrating() const;  // he has seen what he won
  void Slide(const std::string& to);
  Ref<BigWinPopup> winPopup;
  Ref<CanvasGroup> hint = field("hint");  // shown while the player may choose
  Ref<Toast> won = field("won");          // tells a sum that has no big-win popup, where the table doesn't
  const float beforeBigWin = field("beforeBigWin", 0.8f);
  Routine bigWin;  // until its popup opens
  Ref<TweenAnimation> slides;
  std::string slid;            // where the panels went last
  Decimal playedBet = 0;       // an answer may leave it out
  bool hasCelebrated = false;  // the panel says the win already
  Ref<GamePage> page;
};

}  // namespace slots
