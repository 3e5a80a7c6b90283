#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/ControllersManager.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "features/battles/BattleData.h"
#include "features/battles/BattleRequests.h"
#include "services/popups/IPopup.h"

namespace features::battles {

// The player's wish for a battle, from its creation until the two have agreed. Each word of the casino about it comes
// here, and leads the battle page to the step that follows; elsewhere the player is only told. Found in the registry.
class BattleLobbyController : public Manager {
 public:
  const std::optional<BidData>& Bid() const { return cachedBidData; }
  Event<> BidUpdated;  // another one, another state of it, or none any more

  // What the player wants. A refusal is told, and leads back to where a battle is set up.
  void CreateNewBid(const SearchBattleData& search);
  void SearchContinueBattle();
  void SearchAgainBattleBid();
  void FuzzySearchBattleBid();
  void ConvertToSearch();
  void PostAcceptBattle(std::function<void(bool)> done);  // whether the casino took it
  void PostDeclineSearchBattle();
  // Also works without one, and while it is being created. `leave` leads a player on who is still on the battle page.
  void DeleteBid(std::function<void()> leave = {});
  void PreAcceptBattle(const std::string& code);  // a friend's invitation

  void GetCurrentBid(std::function<void(const std::optional<BidData>&)> answered, std::function<void()> failed = {});
  // The battle is the other's. Where the answer got lost, `found` hears how it stands.
  void GiveUp(long long battle, AnswerHandler answered, AnswerHandler found);
  void GetCurrentBidFromLobby();  // a battle or a search that waits for the player

  // What the casino says.
  void GetBidWebSocket(const std::optional<BidData>& bid);
  void GetBidChange(const std::optional<BidData>& bid);

  void FollowStatus(const BidData& bid);  // to the step that it has come to

  void OpenBattlePage();
  void ShowPopupErrorBid();
  void ShowPopupFriendCoward();
  void ShowPopupHasActiveBattle();
  void Keep(IPopup* question);                      // until it is answered, or `CloseQuestions`
  void CloseQuestions();                            // about what is over: a battle begins
  void OnResultTold(const BattleLoadData& battle);  // the player may look for the next opponent already

  void OnCreate() override;
  void OnStart() override;

 private:
  void Change(Request request, std::function<void(const BidData&)> done = {});
  void OnChanged(const ReqEvtArgs& answer, int asked, const std::function<void(const BidData&)>& done);
  void OnPreAccepted(const ReqEvtArgs& answer, bool isLookedUp);
  bool IsPutOff(std::function<void()> wish);
  void GoOn();
  void ReopenBattlePage();
  void LeaveExpiredPair(const BidData& bid);
  void Take(const std::optional<BidData>& bid);
  void Hear(const BidData& bid);
  bool IsOld(const BidData& bid, int asked) const;
  void ShowStep(SubPageId step);
  void TellOffer();
  void TellSearchOver();
  void WatchSearch();
  void GiveUpBattle();
  void ShowPopupExpiredDeepLink();
  void ShowPopupHasActiveBid();
  Routine CoAskInLobby();
  long long IdBid() const { return cachedBidData ? cachedBidData->IdBid : 0; }

  std::optional<BidData> cachedBidData;
  int news = 0;                       // what the line has told, counted
  std::function<void()> afterChange;  // what the player wants once `change` is answered
  Order change{this}, giveUp{this}, preAccept{this};
  Question current{this}, lobbyCheck{this};
  bool isLobbyCheckWaiting = false;     // for what becomes of an invitation
  std::vector<IPopup*> questions;       // that wait or are shown
  IPopup* friendCowardPopup = nullptr;  // one of them
  long long expiredPair = 0;            // the bid that was deleted because no battle followed
  long long deletedAgain = 0;           // the bid that was still there as the player signed out
  long long offered = 0;                // the bid whose offer was told outside the battle page
  bool isSearchOver = false;            // told there, too
  Tween searchEnd;
  Routine asking;
};

inline BattleLobbyController* Lobby() { return GetController<BattleLobbyController>(); }

}  // namespace features::battles
