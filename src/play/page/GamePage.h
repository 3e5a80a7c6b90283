#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/device/Display.h"
#include "play/GamesManager.h"
#include "play/interfaces/GamePageInterfaces.h"
#include "play/page/GamePageProxy.h"
#include "play/page/GamePlay.h"
#include "play/page/GameReport.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/DefaultPage.h"
#include "shell/pages/IManyPages.h"
#include "shell/settings/FullAnimationNode.h"

namespace services {
class IPopup;
}

namespace play {

class RulesPages;

// The page of one game. It loads the game's root below itself, asks the lobby what may be bet and whether a play was
// left unfinished, and binds game and bet panel (GamePlay). When the player leaves, the built game stays for his next
// visit, as long as the games manager lets it.
//
// Answers that come after the player has left change nothing. After a failure the player is led back to the lobby.
class GamePage : public shell::DefaultPage, public shell::IManyPages, public shell::ILoadingGame {
 public:
  void OnCreate() override;
  void OnStart() override;

  void Become(const Param& wanted) override { ChooseRoot(wanted); }
  void Activate(const Param& param) override;  // takes a PageId to open the game as that page, or an amount for the bet
  void Deactivate() override;
  void LoadGame();
  void SwitchHud();  // changes to the bet panel with the highest priority
  void FullDestroyGame();
  void SetPageId(PageId page);

  void InitGameForPrefab();  // opens the game that its scene has already ("instanceObject")

  GameName Name() const { return name; }
  bool HasPortraitMode() const { return hasPortraitMode; }
  bool IsShown() const { return isActive || isIniting; }
  bool TryDispose();  // destroys the game; returns false if it is still needed

  // Whether the game is built. Until then the player may leave the loading screen.
  bool IsInstantiate() const override { return gamePlay->Game(); }
  bool IsRecovery() const override { return !recoverResponse.IsNull(); }
  void SetBackToLobbyStateChange(bool popupShown, bool leaves) override;

  GamePageProxy* PageProxy() const { return gamePageProxy.get(); }
  shell::FullAnimationNode& FullAnimationNode() { return animationNode; }
  GameReport& Report() { return *report; }
  GamePlay& Play() const { return *gamePlay; }
  void OnPlayGame(Decimal bet) { gamePlay->OnPlayGame(bet); }
  bool IsAutoPlay() const { return gamePlay->IsAutoPlay(); }
  int AutoplayRounds() const { return gamePlay->AutoplayRounds(); }
  // How many trial spins are left in a game that is locked for the player; no value in any other.
  std::optional<int> TrialSpins() const { return amountOfTrialBets; }
  void SetTrialSpins(std::optional<int> left);
  void ResetGame();  // starts the game anew with the same panel
  void ChangeRulesBet(Decimal bet);

  bool IsOver(const Json& play) const;  // false: its free spins go on

  Event<> ProxyCreated;
  Event<> LastGameShown;  // raised when the player was told what an unfinished play has won

 protected:
  virtual std::string RootName() const;  // the template of the game in landscape

  GameName name = field("name", noGame);
  std::string gameRootName;        // the template of the game
  std::string gameAnimationsName;  // the package with its animations, the same in portrait

 private:
  // Opening
  void ChooseRoot(const Param& param);
  bool AskOrientation();
  void Hold(Orientation orientation, bool remember);
  void ShowLoader();
  Routine CoLoad();
  Routine CoShow();
  std::set<std::string> PictureFolders() const;
  void OnBuilt(const std::string& rootName, Object* root);
  void OnInstantiateAsync(Object* root);
  void ShowLoadedGame();
  bool IsLoading() const;                               // false if the player has left meanwhile
  void GiveUp(const char* why = "SomethingGoesWrong");  // tells the player why, and opens the lobby
  bool NeedsAnimations() const;
  void LoadAnimations();
  void OnTypeAnimationChange(bool useFullAnimation);
  Routine CoBringAnimations();
  void OnDemoUpdated(bool) { gamePlay->isFreeSpins = false; }

  // The unfinished play
  void EndUnfinishedPlay(const Json& response);
  void OnFailureFinishRequest(const std::string& response);
  void OnLoadLastGameWithRecoverPopup(const FinishGameResponse& response);
  void OnRecoverPopupClosed(const FinishGameResponse& response);
  void ForgetWin() const;  // call it when the player has seen what an unfinished play has won
  void OpenSettled();
  void OnRecoverFailed(const std::string& response);
  void SendRecoverAnalyticData(const Json& play) const;

  // Game and panel
  void InitGame();
  void SetBetGameAndView();
  std::function<void(bool)> AllowStart() const;
  void InitRules();
  void UnbindGame();
  void OnReadyToPlay();

  // Closing
  void Dispose();
  void RememberUnfinishedBet();
  bool BetGameIsPlaying() const;
  std::string PreferenceKey() const;

  bool isRemote = field("isRemote", false);
  bool autoDispose = field("autoDispose", true);
  bool hasAnimationBundle = field("hasAnimationBundle", true);
  bool hasPortraitMode = field("hasPortraitMode", false);
  bool ignoreLowAnimations = field("ignoreLowAnimations", false);
  Ref<Object> instanceObject = field("instanceObject");

  PageId defaultPageId{};  // its own, whatever it shows now
  shell::FullAnimationNode animationNode;
  std::unique_ptr<GameReport> report;
  Ref<GamePlay> gamePlay;
  std::shared_ptr<GamePageProxy> gamePageProxy;

  Ref<Object> gameRoot;
  std::string loadedRootName;  // the template that was downloaded
  Ref<IGameAnimation> gameAnimation;
  Ref<IAnimationReceiver> animConfigSetter;
  bool hasAnimations = false;  // whether the game has its animations, or will get them
  Ref<RulesPages> rulesPages;

  Routine loading;
  bool isComing = false;   // whether the game has to be downloaded first
  bool isGuests = false;   // whether the game was built for play money
  bool isIniting = false;  // true from the tap on its tile until the game can be played
  std::optional<Decimal> customDefaultBet;
  Json recoverResponse;  // the unfinished play, until the game is ready
  std::optional<int> amountOfTrialBets;
};

}  // namespace play
