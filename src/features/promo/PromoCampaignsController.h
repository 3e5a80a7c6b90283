#pragma once
#include <functional>
#include <string>

#include "api/Asking.h"
#include "core/Manager.h"
#include "core/time/FreshTerms.h"
#include "features/promo/live/PromoGameProgressBar.h"
#include "play/page/GameEvents.h"
#include "shell/pages/IPageNavigator.h"

namespace features::promo {

// Whether there are campaigns at all, and where they reach beyond their page: the balances that belong to them, and the
// bar in games that count. Data: "bar" (a template).
class PromoCampaignsController : public Manager {
 public:
  void OnStart() override;

  bool IsFeatureEnabled() const;  // the casino chooses the form of the page that has them
  // Asks for the bonuses. A new list of campaigns is announced together with them, or without after two seconds.
  void UpdateBonusBalances();
  void CheckNewCampaignsAvailable(std::function<void(bool)> then);

 private:
  void OnGameOpened(const GameOpened& opened);
  void AskForProgress();
  void OnProgress(const ReqEvtArgs& answer);
  void TellOver();
  void OnPageChanged(IPage*) { Leave(); }
  void Leave();  // the game, or his own bets in it

  Template bar = field("bar");
  Question balances{this}, news{this}, progress{this};
  int lastUpdate = 0;  // of the bonuses: the wait of an earlier one ends nothing
  Ref<GamePage> game;  // whose page is open
  std::string gameId;
  Ref<PromoGameProgressBar> progressBarWidget;
  FreshTerms terms{[this] { AskForProgress(); }};  // as long as he plays for a campaign: it may end
};

}  // namespace features::promo
