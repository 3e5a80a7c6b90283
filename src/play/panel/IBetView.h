#pragma once
#include "engine/scene/Object.h"
#include "play/records/Bet.h"

namespace play {

NAMED_ENUM(BetType, Default = 0, Battle = 1)

// What the game page knows of any bet panel. It turns taps into events and shows what it is told: whether there is money,
// and what the casino says, is the page's business.
class IBetView {
 public:
  virtual ~IBetView() = default;

  // `forceUpdateToDefault`: the default bet even when the player's present one is in the list.
  virtual void Init(float defaultBet, const std::vector<Bet>& bets, bool forceUpdateToDefault) = 0;
  virtual void Deactivate() = 0;
  virtual void ValidatePlayButton(bool isValid) = 0;
  virtual void ValidateStopButton(bool isValid) = 0;
  virtual void ValidateStopAutoplayButton(bool isValid) = 0;
  virtual void UpdateScore(double score, float delay, bool immediate) = 0;
  virtual void SetFinalView(bool isWin, int matches, int maxMatches, double result, bool updateScore,
                            bool needPlaySounds) = 0;
  virtual void ChangeButtonStateOnPlayMode(bool isActive) = 0;  // whatever must rest while the reels turn
  virtual void UpdateAutoPlay(int value) = 0;                   // automatic spins left
  virtual void SetChosenValues(int value, int maxValue) = 0;
  virtual void OnEnoughMoney() = 0;
  virtual Object* RootObject() const = 0;
  virtual void SetBet() = 0;  // says once more what the bet is
  virtual play::BetType BetType() const = 0;

  Event<bool> ActiveStatusChanged;
  Event<float> PlayGame;
  Event<float> BetChanged;
  Event<> ResetGame;
  Event<> StopGame;
  Event<bool> FastAnimationStateChanged;
  Event<int, float, bool> AutoplaySet;  // automatic spins (0: stop), bet, asked by free spins
};

}  // namespace play
