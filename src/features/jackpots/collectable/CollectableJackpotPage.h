#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "features/jackpots/collectable/ChanceFinder.h"
#include "features/jackpots/collectable/CollectableJackpotController.h"
#include "shell/lists/PagedList.h"
#include "shell/loading/LoadingContent.h"
#include "shell/pages/DefaultPage.h"
#include "shell/tabs/MarquellRulesPartButton.h"

namespace features::jackpots {

// One chance of the player: nine digits. The one that won shines. `inProgress` stands for one that is still to come.
class CollectableJackpotAutoSpawnItem : public Component {
 public:
  static constexpr int inProgress = -2;
  void Init(int chance, bool isWinning);
  static std::string TextOf(int chance);  // "000 012 345"
  static std::string DigitsOf(int chance);

 private:
  Ref<Text> number = field("number");
  Ref<Image> back = field("back");
};

// What a jackpot is about while it is collected, and what came of it later. "picture": of the game; "hidesAmounts":
// games that don't tell how much there is to win.
class CollectableJackpotInfoTab : public Component {
 public:
  void OnCreate() override;
  void SetupActiveJackpotInfo(const CollectableJackpotData& data, GameName game);
  void SetupPastJackpotInfo(const CollectableJackpotsHistoryItem& data, GameName game);

 private:
  void Say(const Ref<Text>& line, const std::string& words);  // a line without words is gone
  void SetLink(const std::string& url);
  void SetGame(GameName game);
  Ref<Text> text = field("text"), date = field("date"), sum = field("sum"), chance = field("chance"),
            winner = field("winner");
  Ref<Button> watch = field("watch");
  Ref<Image> picture = field("picture");
  Ref<Object> rules = field("rules");  // in numbers, while it is collected
  std::vector<GameName> hidesAmounts = field("hidesAmounts");
  std::string usualPicture = field("usualPicture", "backgrounds/lobby_night");  // for a game without one
  std::string streamUrl;
};

// "{"12": 5000}": what of a jackpot moves on to the next one, by its number.
std::optional<long long> MovingAmount(const Json& amounts, int displayNumber);

// The last jackpots of a game: the player's chances in each, and what it is about. "tabs": chances, a search among
// them, information; "panels": theirs; "jackpots": buttons, at least three; "noChances": what an empty one says.
class CollectableJackpotPage : public shell::DefaultPage {
 public:
  void OnStart() override;
  void Activate(const Param& param) override;
  void Deactivate() override;

 private:
  void Ask();
  void Forget();
  void OnHistory(const std::optional<CollectableJackpotsHistory>& fresh);
  void SelectTab(int index);
  void SelectJackpot(int index);
  void ShowInfo();
  void OpenChances();
  void AskForChances(const shell::PagedList<int>::Page& wanted, int jackpotId, int winning);
  std::string NameOfJackpot(const CollectableJackpotsHistoryItem& jackpot) const;
  std::string WantedFilter() const;
  int WinningChance() const;  // the player's own, or -1

  std::vector<Ref<shell::MarquellRulesPartButton>> tabs = field("tabs"), jackpots = field("jackpots");
  std::vector<Ref<Object>> panels = field("panels");
  Ref<shell::RecycledList> list = field("list");
  Ref<ChanceFinder> finder = field("finder");
  Ref<CollectableJackpotInfoTab> info = field("info");
  Ref<Text> noChances = field("noChances");
  Ref<shell::LoadingContent> loadingContent = field("loadingContent");
  Ref<Object> nothing = field("nothing");

  std::vector<CollectableJackpotsHistoryItem> history;
  size_t picked = 0;
  std::string filter;  // of the chances that are listed
  GameName game = noGame;
  shell::PagedList<int> chances;
  int received = 0;                                                   // of these chances, as the casino counts them
  std::optional<int> listed;                                          // the jackpot that they belong to
  std::map<int, std::pair<shell::PagedList<int>::Kept, int>> loaded;  // the same of others, by jackpot
};

}  // namespace features::jackpots
