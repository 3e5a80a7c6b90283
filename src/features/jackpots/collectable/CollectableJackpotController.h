#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "engine/scene/Template.h"
#include "features/jackpots/Jackpots.h"
#include "play/interfaces/GamePageInterfaces.h"
#include "play/page/GameEvents.h"

namespace features::jackpots {

class CollectableJackpotView;

// The jackpots that single games collect: what the casino says of them, and when to ask for more. While a game is open
// its jackpot's progress is followed by the casino's own timetable. Data: "view" (for games that bring none of their
// own).
class CollectableJackpotController : public Manager, public ICollectableJackpot {
 public:
  void OnStart() override;
  void OnDestroy() override { progress.clear(); }

  std::optional<float> Collected() const override;
  void GetCurrentActiveJackpot(const std::string& serverId);
  void StopWaitingProgress(int jackpotId);

  CollectableJackpotRemoteConfig GetConfig(int jackpotId) const;
  const CollectableJackpotProgress* ProgressOf(int jackpotId) const;
  // The game's jackpot as the casino last told it; nothing before that, and never another game's.
  const CollectableJackpotData* CurrentActiveJackpot(GameName game) const;

  // For the page: the last jackpots of a game, and the player's chances. Nothing when the casino refuses.
  void GetHistory(GameName game, std::function<void(std::optional<CollectableJackpotsHistory>)> told);
  void GetChancesPage(int jackpotId, GameName game, int size, int firstIndex, const std::string& filter,
                      std::function<void(std::optional<CollectableJackpotChances>)> told);
  void LetGo();  // the page was left

  // How many chances the player has, as this phone remembers from the last visit to the game.
  static int KnownChances(int jackpotId);
  static void KeepChances(int jackpotId, int count);

  GameName PageGame = noGame;  // whose jackpots the page shows

  Event<const CollectableJackpotProgress&> ProgressUpdated;  // of a new period
  Event<GameName> ActiveJackpotReceived;
  Event<bool> JackpotChanged;  // a play was refused: the game has another jackpot now; false: it has none

 private:
  void OnGameOpened(const GameOpened& opened);
  void OnBetTaken(const BetTaken& taken);
  void CheckPopup(const CollectableJackpotData& data, GameName game);
  void Take(const CollectableJackpotProgress& record, bool isHandedIn);
  Routine CoFollow(CollectableJackpotProgress record, bool isKnown);
  void AskForProgress(int jackpotId);
  void OnJackpotChanged(bool isNew);
  void ReadConfigs();

  Template view = field("view");
  Ref<CollectableJackpotView> shown;  // in the open game
  std::map<int, CollectableJackpotProgress> progress;
  std::map<int, Routine> polls;
  std::map<int, GameName> games;  // in which a jackpot was last opened
  std::map<GameName, CollectableJackpotData> active;
  std::vector<CollectableJackpotRemoteConfig> configs;
  GameName currentGame = noGame;
  Question current{this}, history{this}, chances{this};
};

}  // namespace features::jackpots
