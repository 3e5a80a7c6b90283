#pragma once
#include <optional>
#include <vector>

#include "api/Asking.h"
#include "core/time/FreshTerms.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "features/sparks/SparksData.h"
#include "features/wallet/PriceImage.h"
#include "shell/loading/LoadingPanelOnce.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/Tabs.h"
#include "shell/timers/DigitalTimerAnimation.h"

namespace features::sparks {

// The page of sparks: the raffle, its history and the pinata, each behind a tab. What opens it may name one: "main",
// "history", "pinata". "priceImages": what the player has.
class SparksRootPage : public DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void SetPageWithParam(const Param& param);
  SubPageTab* FindTab(TypeTabsSubPage type) const;
  void OnClickTab(SubPageTab* tab);
  void OnLoaded(SubPageWithTab*) { loadingPanelOnce->HideLoadingPanel(); }
  void ShowBalance();
  void OnPlayerChanged() { loadingPanelOnce->ResetLoadingPanel(); }

  std::vector<Ref<SubPageTab>> subPageTabs = field("subPageTabs");
  Ref<LoadingPanelOnce> loadingPanelOnce = field("loadingPanelOnce");
  Ref<CanvasGroup> balance = field("balance");
  std::vector<Ref<PriceImage>> priceImages = field("priceImages");
  Ref<SubPageTab> currentSubPageTab;
  std::optional<TypeTabsSubPage> lastTab;  // also of an earlier visit
};

// Tells for a moment how many bets make today an active day.
class ToolTipActivity : public Component {
 public:
  void OnCreate() override;
  void Show(int amountOfBets);

 private:
  Ref<CanvasGroup> group = field("globalCanvasGroup");
  Ref<Text> text = field("amountToActivityDaysText");
  Sequence showing;
};

// What the player won in the last raffle; shown until he has closed it.
class WinPopupSparksPopup : public Component {
 public:
  void OnCreate() override;
  void ShowWinPopup(const WinPopupSparksData& data);
  void HidePopup();
  Event<> Read;  // he has closed it

 private:
  Ref<Text> descriptionText = field("descriptionText"), amountPrizeText = field("amountPrizeText"),
            amountCollectedText = field("amountCollectedText");
  Ref<Button> sparksButton = field("sparksButton");
  Ref<CanvasGroup> canvasGroup = field("canvasGroup");
  Tween fade;
};

class GamesWithSparksPart;

// The raffle that runs: its pool, the time left, the player's multipliers and the slots that sparkle.
class SparksMainPage : public SubPageWithTab {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

  Event<const MainSparksData&> MainDataReceived;

 private:
  void AskForRaffle();
  void ShowRaffle(const MainSparksData& data);
  void AskForLastRaffle();
  void ShowToolTip() {
    if (betsRemaining) toolTipActivity->Show(*betsRemaining);
  }
  void Forget();  // what was told to the former player

  Ref<Text> prizePoolText = field("prizePoolText"), minerMultiplierText = field("minerMultiplierText"),
            dailyMultiplier = field("dailyMultiplier");
  Ref<Button> showToolTipButton = field("showToolTipButton");
  Ref<ToolTipActivity> toolTipActivity = field("toolTipActivity");
  Ref<DigitalTimerAnimation> digitalTimer = field("digitalTimer");
  Ref<CanvasGroup> statusPanel = field("statusPanel"), enabledPinataGroup = field("enabledPinataGroup");
  Ref<GamesWithSparksPart> gamesWithSparksPart = field("gamesWithSparksPart");
  Ref<WinPopupSparksPopup> winPopupSparksPopup = field("winPopupSparksPopup");
  Question main{this}, lastRaffle{this};
  std::optional<int> betsRemaining;               // until today counts as an active day
  std::string unread;                             // the day of the raffle whose prize is shown now
  bool isShown = false;                           // an answer, since the page has opened
  FreshTerms raffle{[this] { AskForRaffle(); }};  // until its draw; then another one begins, perhaps in other games
};

}  // namespace features::sparks
