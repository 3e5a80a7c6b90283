#pragma once
#include <functional>
#include <string>

#include "engine/motion/TweenAnimation.h"
#include "engine/ui/CanvasGroup.h"
#include "play/BetGame.h"
#include "play/panel/BetView.h"
#include "play/records/PlayResult.h"
#include "slots/kit/round/SlotSounds.h"
#include "slots/kit/round/Toast.h"

namespace slots {

// A game without reels. The player chooses something and bets, the casino answers once, the game shows the result, and
// one finish request ends the play. From the bet until the end nothing can be chosen.
//
// A game can have a TweenAnimation with the sets "choose", "play" and "result", which moves its panels. Then the panel
// shows the result, before the casino has booked it, and its reset button starts the next game. Without it the result is
// told afterwards, and the player's choice stays for the next play.
class InstantGame : public BetGame {
 public:
  void Init(GameName name, std::function<void(bool)> allowStart, GamePage* page) override;
  void Play(Decimal bet) override;
  void ResetBetGame() override { GameReset.Raise(); }
  void CloseGame() override;

  virtual void Choose(const Json& play) {}  // makes the same choice as in this recorded play

 protected:
  // What differs from game to game.
  virtual void Prepare() = 0;                    // resets the table before the player chooses
  virtual void Lock(bool on) = 0;                // locks everything with which the player chooses
  virtual bool IsReady() const { return true; }  // whether the choice is complete, so that the player can bet
  virtual Json Input() const { return {}; }      // the choice, as it is sent to the casino
  virtual const char* Music() const { return "Background"; }
  virtual void OnAsked() {}  // called when the bet was sent
  // Shows the result and then calls `Finish`. If the answer can't be shown, throw an exception before anything moves:
  // the player gets the prize all the same.
  virtual void Show(const PlayResult& answer) = 0;
  virtual void OnResult(bool isWin) {}                        // called when the panel tells the result
  virtual std::pair<int, int> Matches() const { return {}; }  // for the panel: how many of how many choices have won
  virtual void Leave() {}                                     // called when the game closes: stop all animations

  Json PaysAt(Decimal bet) const;  // the casino's table of prizes for this bet; null if there is none
  void Finish();
  Routine CoFinishAnyway(Routine shows);  // calls `Finish` if this routine, which would have done so, fails
  void TellReady();                       // call it after each change of the choice
  bool IsAutoPlay() const;                // whether another play follows by itself
  void PublishLastWin() const;
  void PlaySound(const std::string& name, bool isInterruptible = true) const {
    game->sounds.Play(name, isInterruptible);
  }
  void StopSound(const std::string& name) const { game->sounds.Stop(name); }

  void OfferPlay() override;
  void OnFinishAnswered(const FinishGameResponse& response) override;
  void OnPlayAnswered(const Json& response) override;

  Asset<GameSounds> game = field("game");
  Ref<BetView> betView = field("betView");
  PlayResult answer = Default<PlayResult>();

 private:
  void LetChoose(bool on);
  void TellEnd();
  void TellWin();
  void Slide(const std::string& to);
  Ref<CanvasGroup> hint = field("hint");  // visible while the player may choose
  Ref<Toast> won = field("won");          // tells a win, if the table doesn't show it
  Ref<TweenAnimation> slides;
  std::string slid;       // the set of panel animation that played last
  Decimal playedBet = 0;  // the bet, since an answer may leave it out
  Ref<GamePage> page;
};

}  // namespace slots
