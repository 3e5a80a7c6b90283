#pragma once
#include <memory>
#include <string>

#include "core/Analytic.h"
#include "engine/scene/Component.h"
#include "features/turbo/text/TurboGameTextModePanel.h"
#include "play/BetGameProxy.h"
#include "play/panel/AutomaticSpins.h"

namespace play {
class BetView;
class GamePage;
}  // namespace play

namespace features::turbo {

// Plays the open game as text: each spin is a request, a row, and a finish request; then the next one. Leaving ends the
// automatic spins. A play that the player hasn't seen to its end waits at the casino,
// and he is told when he comes back.
class TurboGameBetTextGame : public Component {
 public:
  void Init(GameName name);
  void CloseGame(bool isOpenedAnew = false);  // the same game, at once
  void OnPlayerChanged();                     // the game stays open
  void Show(bool on);

  bool IsOpen() const { return proxy != nullptr; }
  bool IsBusy() const { return state != State::Idle; }      // also once the casino wouldn't end a play
  bool IsWaiting() const { return state == State::Asked; }  // for the result
  bool IsAutoPlay() const;                                  // whether another play follows by itself

  void OnStart() override;
  void OnDisable() override { CloseGame(); }

 private:
  enum class State { Idle, Asked, Shown, Finishing };

  void Play(Decimal bet);
  void OnAutoplaySet(int spinAmount, Decimal bet);
  void OnStopPressed();
  void OnPlayAnswered(const Json& response);
  void OnPlayFailed(const std::string& response);
  void OnPlayRefused(const std::string&) { ComeToRest(play::AutomaticSpins::notPlayed); }
  void FinishGame();
  void OnFinishAnswered(const play::FinishGameResponse& response);
  void OnFinishFailed(const std::string& response);
  void OnClickReplay(const TextModeSpinData& spin);
  void Listen(bool on);
  void ComeToRest(play::AutomaticSpins::Reason why = play::AutomaticSpins::allPlayed);
  void LockTopPanel(bool on);
  void EndAutoPlay(play::AutomaticSpins::Reason why);
  Routine CoNextSpin();
  void Report(const std::string& event, AnalyticEvent::Data data) const;

  Ref<TurboGameTextModePanel> panel = field("panel");
  float delayNextAutoplay = field("delayNextAutoplay", 0.5f);

  Ref<play::BetView> betView;
  Ref<play::GamePage> page;
  Ref<TurboGameManager> turbo;
  std::shared_ptr<play::BetGameProxy> proxy;  // of this visit
  State state = State::Idle;
  long long player = -1;  // whose play it is
  Decimal currentBet;
  Decimal lastPlayPrize;
  bool locksTopPanel = false;
  bool isCounting = false;  // the casino is asked whether he has money for it
  Routine nextSpin;
};

}  // namespace features::turbo
