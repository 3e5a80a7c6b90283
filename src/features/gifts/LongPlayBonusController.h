#pragma once
#include <functional>
#include <optional>
#include <string>

#include "api/PatientOrder.h"
#include "api/PatientQuestion.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "engine/base/DateTime.h"
#include "features/gifts/GivenWheels.h"
#include "play/BetGame.h"

namespace features::gifts {

struct LongPlayBonusConfig {
  bool canChangeGame = field("can_change_game");
  int betPeriodicity = field("periodicity_bet");  // seconds: the longest pause that still counts as playing on
  int inGameTimeAmount = field("time_in_game");   // seconds that earn the bonus
};

// Rewards whoever plays on: measures the time between results, and asks for the bonus when there is enough of it.
class LongPlayBonusController : public Manager {
 public:
  // Spins were given. The callback takes them: call it when the player has seen them.
  Event<const GivenWheels&, std::function<void()>> BonusIssued;
  Event<> TimerStarted, InGameTimeUpdated, TimerReset;
  double InGameTime() const { return played.inGameTime; }  // seconds

  void OnStart() override;

 private:
  void OnCurrentGameSet(BetGame* game);
  void LoadConfig();
  void OnPlayAnswered(const Json& response, bool isFast);
  void OnActivatingPage(PageId page);
  void AskForBonus();
  void OnBonus(const ReqEvtArgs& answer);
  void Give(const GivenWheels& given);
  void ResetTimer();

  // Seconds that a bonus series or a payment may take, and seconds of play before the wheels are asked for once more.
  static constexpr double bonusTimeLimit = 600, purchaseTimeOut = 240, pauseBetweenTries = 60;
  std::optional<LongPlayBonusConfig> config;
  struct Played {
    std::optional<DateTime> started, lastBetTime;  // UTC
    std::optional<DateTime> earned;                // enough of it, and the casino hasn't answered yet
    double inGameTime = 0, nextTry = 0;            // seconds of play
    bool isLastSpinWithBonus = false, isPurchase = false;
  } played;
  Ref<BetGame> lastGame;
  bool seriesMayPause = true;  // "seriesMayPause": false in its game.json: there a long pause always ends the play
  PatientQuestion configuring{this};
  PatientOrder asking{this};
  Order confirming{this};
};

}  // namespace features::gifts
