#pragma once
#include <deque>
#include <functional>
#include <list>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/net/WebSocket.h"
#include "engine/scene/Template.h"
#include "features/battles/BattleData.h"
#include "play/IProxyOverride.h"
#include "shell/pages/IPage.h"
#include "shell/toppanel/HideableTopPanel.h"

namespace play {
class GamePage;
}
namespace slots {
class IPickGameImplementing;
class SlotGame;
}  // namespace slots

namespace features::battles {

class BetViewBattle;

// Runs a battle in the slot that it names. Its life: the casino starts it, its game opens, a play that was left
// unfinished there ends first, the battle's panel takes the place of the game's, and the two play in turns until the
// casino names the winner. The opponent's spins are shown on the player's own reels, each of them once, whatever the
// line did meanwhile. Whoever leaves the game leaves the battle; it waits for him a while. Found in the registry.
class BattleController : public Manager, public IProxyOverride {
 public:
  // The line over which the casino speaks of bids and battles.
  void CreateSSE(bool anew = false);  // `anew`: the casino tells again how things stand, also of a running battle
  void CloseSSE();

  bool IsBusy() const { return battle.has_value(); }  // a battle loads or runs
  bool IsRunning() const { return isBattleNow; }
  const std::optional<BattleLoadData>& Battle() const { return battle; }
  // The player has left a battle, and isn't led back into it. True once.
  bool HasLeft() { return std::exchange(hasLeft, false); }
  void LookForResult(const BidData& bid);  // of a battle that the player had left, unless the line still tells it
  void UpdatePushes();                     // none while the battle page is shown or a battle runs

  // ---- what the panel asks
  bool IsYourStep() const { return isYourStep; }
  bool CanPlay() const { return isBattleNow && isYourStep && !ownSpinSent && !result; }
  void OnAutoSpinChanged(bool) { TryPlayAutoSpin(); }
  void SendEmoji(EmojiType emoji);
  void OnClickSurrender();

  // ---- what the battle's requests ask
  std::shared_ptr<IBetProxy> GetProxy(GameName name) override;
  std::optional<Json> TakeReplay() { return std::exchange(answerSSE, {}); }  // nothing: the player's own spin
  void OnOwnSpin();
  void OnReplayFinished() { hasReplayEnded = true; }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  // The opponent's spin: seen when it was shown, counted when the casino has recorded it too.
  struct OpponentStep {
    PreviousStep step;
    std::optional<StepBattleData> record;
    bool wasShown = false, isCounted = false;
  };

  // The line
  void OnOpened();
  void OnText(const std::string& text);
  void OnClosed(int code, const std::string& reason);
  void Handle(const WebSocketMessage& message);
  void AskBalance();
  void ReleaseHeldMessages();
  bool IsAtCashier() const;
  bool ConcernsPage() const;  // false: the player does something else, perhaps while an opponent is looked for

  // In and out
  void OnBattle(const BattleLoadData& data, bool isResumed);
  Routine CoEnter(bool isResumed);
  void TakeOver();
  bool FindPanel();
  void SetBattle();
  void EndBattle();
  void OnPageChanged(IPage* page);
  void ShowTopPanel(bool isBattle);
  void TellLeftRounds();
  void GetWSError(const std::string& text);
  Routine CoShowError();
  void HideError();
  void OnPlayerChanged();
  GamePage* Page() const;
  slots::SlotGame* Slot() const;
  bool IsGameOpen() const;
  bool IsGameShown() const;  // with nothing on top
  bool IsAtRest() const;     // the reels can take another spin

  // Steps
  void OnOpponentStep(const StepBattleData& data, bool isRecord);
  OpponentStep* Take(const PreviousStep& step);
  void TakeAsSeen(const BattleLoadData& data);
  void Replay(OpponentStep& next);
  void EndReplay();
  void Hurry(double seconds);  // speeds up what the battle has waited for so long
  void EndHurry();
  void CountShownSteps();
  void OnStepScore(const StepBattleData& data);
  void OnOpponentScore(StepBattleData data);
  void CatchUp(const BattleLoadData& now);
  Routine CoTakeTurn(bool isMine);
  void SetEndOfStep(bool isMine);
  void SwitchIsYourStep(bool isMine);
  void ShowTurn();
  int SpinsLeft() const;
  void TryPlayAutoSpin();
  void PickRandomGame(slots::IPickGameImplementing* game);
  void OnSpinRefused(const std::string& response);

  // The time of a step
  void StartStepTimer(DateTime begin);
  void TickStepTimer();

  // Its end
  void OnFinish(const FinishBattleData& data);
  void LookForEnd();
  void OnHistory(const ReqEvtArgs& answer);
  Routine CoMissResult();
  void ShowEndBattlePopup();
  void TellWaitingResult();
  void TellFromBooks(const StaticBattleData& rules, std::function<void()> leave) const;
  const std::optional<BattleLoadData>& Followed() const { return battle ? battle : left; }
  void ForgetLeft();  // and how it ended
  void ShowGiveUpPopup(FeatureWidgetType clicked);
  void ReceiveEmoji(const WebSocketMessage& message);

  Template battleBetView = field("battleBetView");
  double replayLimit = field("replayLimit", 60.0);  // seconds until one that can't end is given up
  double restLimit = field("restLimit", 30.0);      // so long a result waits for reels that don't come to rest

  WebSocket line;
  int failures = 0;                   // attempts in a row
  std::deque<WebSocketMessage> held;  // while the player is at the cashier
  double releaseAt = 0;

  std::optional<BattleLoadData> battle;
  std::optional<BattleLoadData> left;  // by the player, while it runs: the line stays open, and tells how it ends
  Ref<Component> gamePage;
  Ref<BetViewBattle> sample, hud;  // what games grow their panel from; the one in the battle's game
  Routine entering, takingTurn, missingResult, showingError;
  bool isBattleNow = false, isTakenOver = false, hasLeft = false;
  std::set<GameName> leftRounds;  // games out of which the battle, or its end, has led him

  bool isYourStep = false;
  bool ownSpinSent = false;            // one a step
  std::vector<PreviousStep> ownSteps;  // those the casino has counted
  std::list<OpponentStep> steps;       // in their order
  int lastStepNumber = 0;
  std::optional<bool> turn;  // the casino's last word on whose it is; it counts once all before it was shown
  OpponentStep* replayed = nullptr;
  std::optional<Json> answerSSE;
  std::weak_ptr<IBetProxy> requests;  // of the slot in which the battle is played
  bool hasReplayEnded = false, isHurrying = false;
  double replayEnd = 0, restedAt = 0;  // on the real clock

  DateTime stepEnd;          // by the casino's clock
  bool isStepTimed = false;  // not while the reels turn
  size_t balancesAsked = 0;  // in this step
  double nextTryFinish = 0;

  std::optional<FinishBattleData> result;
  bool showFinishBattle = false;
  Question balance{this}, tryFinish{this}, standing{this}, past{this};
};

}  // namespace features::battles
