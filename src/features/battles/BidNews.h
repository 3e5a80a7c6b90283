#pragma once
#include <map>
#include <optional>

#include "core/ControllersManager.h"
#include "core/Manager.h"
#include "core/Names.h"
#include "features/battles/BattleData.h"
#include "services/popups/ShowPopup.h"

namespace features::battles {

bool IsOnBattlePage();

// Shows the player what becomes of his bid: its step on the battle page, or a popup wherever else he is. What he answers
// is for BattleLobbyController to carry out.
class BidNews : public Manager {
 public:
  void Show(const BidData& bid);     // the step that the bid has come to
  void TellAnew() { offered = {}; }  // also an opponent of whom he has read
  void OpenBattlePage();
  void ReopenBattlePage();

  // What waits until the casino has answered his last order: an opponent who was found meanwhile, and the question in the
  // lobby whether a bid of his goes on.
  void TellWhatWaits();
  void AskLater(const std::optional<BidData>& bid) { toAsk = bid; }  // nothing: he has decided
  bool IsAskingInLobby() const;

  void ShowPopupErrorBid(const char* why = "Battles_ErrorPopup_mainText");
  void ShowPopupExpiredDeepLink();
  void ShowPopupFriendCoward();
  void ShowPopupHasActiveBattle(const BidData& bid);
  void AskToGiveUp(const StaticBattleData& rules, services::PopupButton first, services::PopupButton second);
  void TellDearer(const BidData& bid);              // than he has read
  void TellNoBattle();                              // though both had agreed
  void TellTooLate(const StaticBattleData& rules);  // he has cancelled it, and a battle has begun all the same
  void TellGone(const BidData& bid);                // the other one has ended it

  // Popups that speak of the present bid or battle. Once something new has happened to it their buttons would be wrong:
  // `CloseQuestions` closes those that the player hasn't answered by then.
  enum class Topic { Other, OpenBid, FriendGone };  // `OpenBid`: whether his bid goes on
  void CloseWithNews(IPopup* question, Topic topic = Topic::Other);
  void CloseQuestions();
  bool HasQuestions() const { return !questions.empty(); }

 private:
  void ShowStep(SubPageId step, const BidData& bid);
  void TellOffer(const BidData& bid);
  void TellFriendGone(const BidData& bid);
  void TellNoFriend(const char* title, const char* text, bool canSearch);
  void AskWhetherItGoesOn(const BidData& bid);
  IPopup* PopupAbout(Topic topic) const;  // one of `questions`, or nothing

  std::map<IPopup*, Topic> questions;           // popups that are shown, or wait until they can be
  std::optional<BidData> toAsk;                 // about which he is to be asked in the lobby
  bool isUntold = false;                        // he hasn't heard yet who was found
  std::pair<long long, StatusBidType> offered;  // the bid, and the step of it, of which a popup has told
};

inline BidNews* News() { return GetController<BidNews>(); }

}  // namespace features::battles
