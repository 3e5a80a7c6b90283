#pragma once
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "features/battles/BattleCosts.h"
#include "play/records/LobbyGameData.h"
#include "shell/avatar/ProfileWidget.h"
#include "shell/carousel/SnapCarousel.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultSubPage.h"
#include "shell/widgets/PriceLabel.h"

namespace features::battles {

// One of several values, with a button to either side: `features/battles/Chooser`.
class ChooserValueByIndex : public Component {
 public:
  void SetData(std::vector<std::string> list);  // from its first; nothing to choose: a dash
  int Index() const { return index; }
  void Pause(bool on);  // a dash meanwhile
  Event<> Updated;

  void OnCreate() override;

 private:
  void OnPlusClicked() { Step(1); }
  void OnMinusClicked() { Step(-1); }
  void Step(int by);
  void Show();
  Ref<Button> minusButton = field("minusButton"), plusButton = field("plusButton");
  Ref<Text> valueText = field("valueText");
  bool isOneValue = field("isOneValue", false);  // offers only the first value of any list
  std::vector<std::string> values;
  int index = 0;
  bool isPaused = false;
};

// The games in which battles are played, side by side; the middle one is chosen, and comes back with the next visit.
// Data besides SnapCarousel's: "item" (a template), "cards" (where they stand).
class ChooserGameBattle : public SnapCarousel {
 public:
  void SetData(const std::vector<PageId>& enabledGames);
  PageId Chosen() const { return lastPlayedGame; }
  Event<PageId> GameChosen;  // also the first one
  Event<bool> MoveChanged;   // a finger has taken the cards, or let them go

  void OnCreate() override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;

 private:
  void OnCentred(int index);
  Template item = field("item");
  Ref<Object> cards = field("cards");
  std::vector<PageId> games;
  PageId lastPlayedGame{};
  bool isLaidOut = false;
};

// Where the player sets up a battle: the game, the bet and the number of spins; then he looks for an opponent or
// invites a friend. The casino says what a game's battles cost. "prize": PriceLabels; "how": what the battle costs in
// all, and how much the player has if that is too little; "blocker": why a battle can't begin, for a moment after a
// tap.
class BattleMainSubPage : public DefaultSubPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void AskForGames();
  void AskForPrices();
  void ShowWays();
  void OnChooseGame(PageId page);
  void OnAnswers();
  void OnBetUpdated();
  void ShowProfile();
  void FindOpponent() { StartBattle(PairType::SEARCH_OPPONENT); }
  void FindFriend() { StartBattle(PairType::FRIEND); }
  void StartBattle(PairType type);
  void CreateBid(PairType type);
  void ShowBlocker(BlockerStartBattleViewerType why);
  void LetStart(bool on);
  BattleCosts Costs() const;  // of what is chosen
  void ShowCosts();
  void OnChangeMove(bool moving);
  const BattleBets* Bet() const;
  void OnPlayerChanged();
  void OnBalance();

  Ref<ChooserGameBattle> chooser = field("chooser");
  Ref<ChooserValueByIndex> betChooser = field("betChooser"), spinChooser = field("spinChooser");
  Ref<PriceLabel> price = field("price"), prize = field("prize");
  Ref<Text> how = field("how");
  Ref<ProfileWidget> profile = field("profile");
  Ref<Button> findOpponent = field("findOpponent"), findFriend = field("findFriend");
  Ref<Text> blocker = field("blocker");
  Ref<LoadingContent> loadingContent = field("loadingContent");
  Ref<Object> noGames = field("noGames"), terms = field("terms");
  Question games{this}, params{this}, lobbyInfo{this};
  std::optional<DataCurrentGameParams> offer;  // of the chosen game
  std::optional<LobbyGameData> game;
  BlockerStartBattleViewerType lastBlocker = BlockerStartBattleViewerType::None;  // why no battle can begin
  bool isMoving = false, hasGames = true, isChecking = false;
  Sequence blocking;
  Tween flash;  // of a price that he can't pay
};

}  // namespace features::battles
