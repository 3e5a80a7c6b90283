#pragma once
#include <optional>

#include "api/Asking.h"
#include "engine/base/Format.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/battles/BidCountdown.h"
#include "play/records/LobbyGameData.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/widgets/PriceLabel.h"

// The steps from the search for an opponent to the battle.
namespace features::battles {

class BattleLobbyController;

NAMED_ENUM(LookingOpponentSubPageType, None = 0, LookingOpponent = 1, ChooseSearch = 2, TimeIsUp = 3,
           CowardOpponent = 4)
LookingOpponentSubPageType SearchOf(const BidData& bid);  // how far the search for an opponent is
NAMED_ENUM(BottomStatePrePairType, None = 0, WaitingOpponent = 1, CanChoose = 2, CreateBattle = 3)

// An opponent is looked for. When none came, or the opponent declined, the player decides how to go on.
class LookingOpponentSubPage : public DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void SetPage(LookingOpponentSubPageType type);
  void SetPage(const BidData& bid);
  void OnTimeUp() { SetPage(LookingOpponentSubPageType::ChooseSearch); }
  void Search(void (BattleLobbyController::*how)());

  Ref<Object> searching = field("searching"), choosing = field("choosing");
  Ref<Text> title = field("title"), text = field("text");
  Ref<Button> searchButton = field("searchButton"), fuzzyButton = field("fuzzyButton"),
              againButton = field("againButton"), createButton = field("createButton"),
              closeButton = field("closeButton");
  Ref<BidCountdown> countdown = field("countdown");
};

// Both players with what each one stakes, and the prize: `features/battles/Versus`.
class MiddlePanelPrePairBattle : public Component {
 public:
  void Set(const BidData& bid);

 private:
  Ref<ProfileWidget> me = field("me"), opponent = field("opponent");
  Ref<PriceLabel> myStake = field("myStake"), opponentStake = field("opponentStake"), reward = field("reward");
  Ref<Text> game = field("game"), terms = field("terms");
};

// An opponent has been found. Who was asked accepts or declines; the other one waits. Data: "middlePanel", "choosing",
// "waiting", "expired" (the three lower parts), "acceptButton", "nextButton" and its "nextText", "createButton",
// "closeButton", "choosingTime", "waitingTime", "blocker": what speaks against accepting it.
class PrePairOpponentSubPage : public DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  BottomStatePrePairType StateOf(const BidData& shown) const;
  void ShowBottom(BottomStatePrePairType state);
  void ShowCosts();
  void OnClickGoToBattle();
  void Accept();
  void OnClickSearchNext();
  void OnClickCreate();
  void OnClickClose();
  void OnChoosingTimeUp();
  void OnWaitingTimeUp();
  void ShowBlocker(const char* term, std::vector<FormatValue> values = {});
  void Report(const char* event) const;

  Ref<MiddlePanelPrePairBattle> middlePanel = field("middlePanel");
  Ref<Object> choosing = field("choosing"), waiting = field("waiting"), expired = field("expired");
  Ref<Button> acceptButton = field("acceptButton"), nextButton = field("nextButton"),
              createButton = field("createButton"), closeButton = field("closeButton");
  Ref<Text> nextText = field("nextText"), blocker = field("blocker");
  Ref<BidCountdown> choosingTime = field("choosingTime"), waitingTime = field("waitingTime");
  Question lobbyInfo{this};
  std::optional<BidData> bid;
  std::optional<LobbyGameData> lobbyGame;
};

// The two have agreed, and the battle is about to begin.
class PairOpponentSubPage : public DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void OnEndTimer();
  void ShowTimeOut();
  Ref<MiddlePanelPrePairBattle> middlePanel = field("middlePanel");
  Ref<BidCountdown> countdown = field("countdown");
  Tween asking;  // asks the casino again and again once the time is over
  int asked = 0;
};

}  // namespace features::battles
