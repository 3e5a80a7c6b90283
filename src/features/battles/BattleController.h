#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "api/Asking.h"
#include "core/Manager.h"
#include "core/pages/Underway.h"
#include "engine/scene/Template.h"
#include "features/battles/BattleData.h"
#include "features/battles/BattleLine.h"
#include "features/battles/BattleSteps.h"
#include "play/IProxyOverride.h"
#include "shell/network/HiddenRecoveryManager.h"
#include "shell/pages/IPage.h"
#include "shell/toppanel/HideableTopPanel.h"

namespace features::battles {

// Leads the player into a battle and out of it, and holds the line over which the casino speaks of bids and battles.
//
// The casino starts a battle. Its game opens, and a play that was left unfinished there ends first. Then the battle's
// panel takes the place of the game's own, and BattleSteps lets the two players take their turns until the casino names
// the winner. Who leaves the game leaves the battle: the casino waits for him until the time of his step is over, and
// the line stays open to tell BattleResults how the battle ends.
class BattleController : public Manager, public IProxyOverride, public IUnderway, public IHiddenRecover {
 public:
  void CreateSSE(bool anew = false);  // opens the line; `anew`: also an open one, so that the casino tells all again
  void CloseSSE() { line.Close(); }
  bool IsListening() const { return line.IsWanted(); }
  bool IsElsewhere() const { return line.IsElsewhere(); }  // another device of the player has the battles
  void ComeBack() { line.ComeBack(); }                     // he opens them here

  bool IsBusy() const { return steps != nullptr; }  // a battle loads or runs
  bool IsRunning() const { return steps && steps->HasBegun(); }
  BattleSteps* Steps() const { return steps.get(); }  // the battle in which the player is
  const BattleLoadData* Battle() const { return steps ? &steps->Battle() : nullptr; }
  // Whether the player has just left a battle by himself, so that the battle page doesn't lead him back. True once.
  bool HasLeft() { return std::exchange(hasLeft, false); }

  // ---- what the search for its result calls
  bool HasHeldMessages() const { return !held.empty(); }
  void OnResultRead(int battle, bool hadLeft);
  void GetWSError(const std::string& text);

  // ---- what goes on without him if he leaves
  bool IsUnderway() const override { return IsBusy(); }
  std::optional<LeaveQuestion> AsksBefore(const Destination& where) const override;
  PageId GoesOnAt() const override;
  bool IsUndisturbed() const override { return ConcernsPage(); }
  bool GoesOnHidden() const override { return NeedsLine(); }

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
  bool NeedsLine() const;
  void OnOpened();
  void OnTakenOver();
  void OnLost();
  void OnMessage(const WebSocketMessage& message);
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
  Routine CoLeave(int battle);
  void OnPageChanged(IPage* page);
  void ShowTopPanel(bool isBattle);
  void TellLeftRounds();
  void LeadOut(const char* why);
  Routine CoShowError(const char* why);
  void HideError();
  void OnPlayerChanged();

  void OnTimeUp();
  void ShowGiveUpPopup(FeatureWidgetType clicked);
  void ReceiveEmoji(const WebSocketMessage& message);

  Template battleBetView = field("battleBetView");

  BattleLine line{[this] { return NeedsLine(); }};
  // Messages about the battle that wait: while the player is at the cashier, and until its panel stands in the game.
  std::deque<WebSocketMessage> held;
  double releaseAt = 0;  // on the real clock: when they are read after he has been at the cashier

  std::shared_ptr<BattleSteps> steps;
  Ref<Component> gamePage;    // of the last battle
  Ref<BetViewBattle> sample;  // games grow the battle's panel from this one
  Routine entering, endingPlay, showingError, leaving;
  bool isTakenOver = false, hasLeft = false;
  // Games that the player had to leave as a battle began or ended: a round may wait there.
  std::set<GameName> leftRounds;

  Question tryFinish{this};
};

}  // namespace features::battles
