#pragma once
#include "core/names/GameName.h"
#include "engine/base/Event.h"
#include "play/records/FinishGameResponse.h"

namespace play {

class GamePage;
class GameElementList;

// What the game page knows of any game that takes a bet.
class IBetGame {
 public:
  virtual ~IBetGame() = default;

  // `allowStart` switches the page's play button.
  virtual void Init(GameName name, std::function<void(bool)> allowStart, const GameElementList* elements,
                    GamePage* page) = 0;
  virtual void Play(float bet) = 0;
  virtual void ResetBetGame() = 0;
  virtual void Stop() = 0;
  virtual void Recover(const std::string& response) = 0;
  virtual void UseFastAnimation(bool on) = 0;
  virtual void CloseGame() = 0;
  virtual bool IsPlaying() const = 0;

  struct Finished {
    bool isWin = false;
    int matches = 0, maxMatches = 0;
    double winAmount = 0;
    float bet = 0;
    bool updateScore = false;
    bool isFs = false;  // free spins remain
  };
  Event<const Finished&> GameAnimationFinished;
  Event<> GameInitFinished;
  Event<> GamePlayed;
  Event<const std::string&> GamePlayError;  // with the answer's text; the game is at rest again
  Event<const std::string&, bool> GameGetResultSuccess;  // and whether fast animation was asked for
  Event<const std::string&> GameRecoverySuccess;
  Event<const std::string&> GameRecoveryFail;
  Event<const FinishGameResponse&> GameFinishedSuccess;
  Event<double, float, bool> GameScoreChanged;  // score, delay, at once
  Event<bool> ForceStopConditionChanged;
  Event<float> ShowDemoPopUp;
  Event<int, float, bool> AutoSpinsChanged;  // how many, bet, free spins
  Event<> FinishRequestStarted;
  Event<> StartRequestStarted;
  Event<bool> ReplayGameChanged;
  Event<const std::string&> ReplayResult;
};

}  // namespace play
