#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "api/Asking.h"
#include "core/Manager.h"
#include "core/Underway.h"
#include "engine/net/WebSocket.h"
#include "engine/scene/Template.h"
#include "features/battles/BattleData.h"
#include "features/battles/BattleSteps.h"
#include "play/IProxyOverride.h"
#include "services/popups/Unheard.h"
#include "shell/network/HiddenRecoveryManager.h"
#include "shell/pages/IPage.h"
#include "shell/toppanel/HideableTopPanel.h"

namespace features::battles {

// Leads the player into a battle and out of it, and holds the line over which the casino speaks of bids and battles.
//
// The casino starts a battle. Its game opens, and a play that was left unfinished there ends first. Then the battle's
// panel takes the place of the game's own, and BattleSteps lets the two players take their turns until the casino names
// the winner. Who leaves the game leaves the battle: the casino waits for him until the time of his step is over, and
// the line stays open to tell how the battle ends.
class BattleController : public Manager, public IProxyOverride, public IUnderway, public IHiddenRecover {
 public:
  void CreateSSE(bool anew = false);  // opens the line; `anew`: also an open one, so that the casino tells all again
  void CloseSSE();

  bool IsBusy() const { return steps != nullptr; }  // a battle loads or runs
  bool IsRunning() const { return steps && steps->HasBegun(); }
  const BattleLoadData* Battle() const { return steps ? &steps->Battle() : nullptr; }
  // Whether the player has just left a battle by himself, so that the battle page doesn't lead him back. True once.
  bool HasLeft() { return std::exchange(hasLeft, false); }
  // Tells how the battle of this bid has ended. The player wasn't there, and the line hasn't told it.
  void LookForResult(const BidData& bid);
  // Does the same for a battle that went on as the client was closed, or as the player signed out.
  void TellUnheardResult();

  // ---- what goes on without him if he leaves
  bool IsUnderway() const override { return IsBusy(); }
  std::optional<LeaveQuestion> AsksBefore(const Destination& where) const override;
  PageId GoesOnAt() const override;
  bool IsUndisturbed() const override { return ConcernsPage(); }

  // ---- what the battle's panel calls
  bool IsYourStep() const { return steps && steps->IsYourStep(); }
  bool CanPlay() const { return steps && steps->CanPlay(); }
  void OnAutoSpinChanged(bool);
  void SendEmoji(EmojiType emoji);
  void OnClickSurrender();

  std::shared_ptr<IBetProxy> GetProxy(GameName name) override;
  // The casino refuses a spin since it holds an earlier one. The game shows that one, so no popup tells of the refusal.
  bool Condition(const ReqEvtArgs& refusal) const override;
  void Recover(const ReqEvtArgs&) override {}
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  // The line
  void OnOpened();
  void OnText(const std::string& text);
  void OnClosed(int code, const std::string& reason);
  void Handle(const WebSocketMessage& message);
  void ReleaseHeldMessages();
  bool ConcernsPage() const;

  // In and out
  void OnBattle(const BattleLoadData& data, bool isResumed);
  Routine CoEnter(bool isResumed);
  Routine CoEndUnfinishedPlay();
  void TakeOver();
  void SetBattle();
  void EndBattle();
  void OnPageChanged(IPage* page);
  void ShowTopPanel(bool isBattle);
  void TellLeftRounds();
  void GetWSError(const std::string& text);
  Routine CoShowError();
  void HideError();
  void OnPlayerChanged();

  // Its end
  void OnTimeUp();
  void OnFinish(const FinishBattleData& data);
  void LookForEnd();
  void OnHistory(const ReqEvtArgs& answer);
  Routine CoAskHistory();
  void ShowEndBattlePopup();
  void TellWaitingResult();
  void TellFromBooks(const StaticBattleData& rules, std::function<void()> leave) const;
  const BattleLoadData* Followed() const { return steps ? &steps->Battle() : leftBattle ? &*leftBattle : nullptr; }
  void ForgetLeftBattle();  // also how it ended
  // Looks among the battles whose result the player hasn't read yet.
  std::optional<BattleLoadData> FindUnheard(const std::function<bool(const BattleLoadData&)>& is) const;
  void ShowGiveUpPopup(FeatureWidgetType clicked);
  void ReceiveEmoji(const WebSocketMessage& message);

  Template battleBetView = field("battleBetView");

  WebSocket line;
  int failures = 0;  // attempts to open the line that have failed in a row
  // Messages about the battle that wait: while the player is at the cashier, and until its panel stands in the game.
  std::deque<WebSocketMessage> held;
  double releaseAt = 0;  // on the real clock: when they are read after he has been at the cashier

  std::shared_ptr<BattleSteps> steps;        // the battle in which the player is
  std::optional<BattleLoadData> leftBattle;  // the battle that the player has left while it goes on
  Ref<Component> gamePage;                   // of the last battle
  Ref<BetViewBattle> sample;                 // games grow the battle's panel from this one
  Routine entering, endingPlay, askingHistory, showingError;
  bool isTakenOver = false, hasLeft = false;
  std::set<GameName>
      leftRounds;  // games that the player had to leave as a battle began or ended: a round may wait there

  std::optional<FinishBattleData> result;
  bool showFinishBattle = false;                      // the player has been told the result
  Unheard<BattleLoadData> unheard{"UnheardBattles"};  // those whose result the player hasn't read yet
  Question tryFinish{this}, currentBid{this}, history{this};
};

}  // namespace features::battles
