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
#include "shell/loader/IGameLoader.h"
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
// Whatever arrives after the player has left finds a hidden page and changes nothing; whatever fails leads to the
// lobby.
class GamePage : public shell::DefaultPage, public shell::IManyPages, public shell::ILoadingGame {
 public:
  void OnCreate() override;
  void OnStart() override;

  void Become(const Param& wanted) override { ChooseRoot(wanted); }
  void Activate(const Param& param) override;  // a PageId: as that page; an amount: with that bet
  void Deactivate() override;
  void LoadGame();
  void SwitchHud();  // to the bet panel that counts most now
  void FullDestroyGame();
  void SetPageId(PageId page);

  // For looking at a game that stands in the scene already.
  void SetInstanceObject(Object* object) { instanceObject = object; }
  void InitGameForPrefab();

  virtual GameName Name() const { return name; }
  GameName HeldGame() const { return name; }
  bool HasPortraitMode() const { return hasPortraitMode; }
  bool IsShown() const { return isActive || isIniting; }
  bool TryDispose();  // false: it keeps its game

  // Until then the player may leave its loading screen.
  bool IsInstantiate() const override { return gamePlay->Game(); }
  bool IsRecovery() const override { return !recoverResponse.IsNull(); }
  void SetBackToLobbyStateChange(bool popupShown, bool leaves) override;

  GamePageProxy* PageProxy() const { return gamePageProxy.get(); }
  shell::FullAnimationNode& FullAnimationNode() { return animationNode; }
  GameReport& Report() { return *report; }
  GamePlay& Play() const { return *gamePlay; }
  void PlayGame(Decimal bet) { gamePlay->PlayGame(bet); }
  void OnPlayGame(Decimal bet) { gamePlay->OnPlayGame(bet); }
  bool IsEnoughMoney(Decimal bet) { return gamePlay->IsEnoughMoney(bet); }
  bool IsAutoPlay() const { return gamePlay->IsAutoPlay(); }
  int AutoplayRounds() const { return gamePlay->AutoplayRounds(); }
  std::optional<int> TrialSpins() const { return amountOfTrialBets; }  // left, in a game that is otherwise closed
  void SetTrialSpins(std::optional<int> left);
  void ResetGame();  // the game begins anew on its bound panel
  void ChangeRulesBet(Decimal bet);

  // Whether the player is told of the finished play in this answer; else its free spins go on.
  virtual bool ProcessGamesWithFs(bool showPopup, const Json& play);

  Event<> OnCreateProxy;
  Event<> OnShowLastGameWithRecoverPopup;  // the player took what an unfinished play had won

 protected:
  virtual std::string RootName() const;  // of the template to build, lying
  static bool IsBackFromAside();         // from a page that was opened over the game, which waits
  virtual void OnInstantiateAsync(Object* root);
  virtual void OnLoadLastGameWithRecover(const Json& response);
  virtual void OnFailureFinishRequest(const std::string& response);

  GameName name = field("name", noGame);
  std::string gameRootName;        // of the template to build
  std::string gameAnimationsName;  // of what it holds apart; the same however the screen is held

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
  void ShowLoadedGame();
  bool IsLoading() const;                               // and the player still wants it
  void GiveUp(const char* why = "SomethingGoesWrong");  // back to the lobby
  bool NeedsAnimations() const;
  void LoadAnimations();
  void OnTypeAnimationChange(bool useFullAnimation);
  Routine CoBringAnimations();
  void OnDemoUpdated(bool) { gamePlay->isFreeSpins = false; }

  // The unfinished play
  void OnLoadLastGameWithRecoverPopup(const FinishGameResponse& response);
  void OnRecoverPopupClosed(const FinishGameResponse& response);
  void ForgetWin() const;  // of the unfinished play: he has read it
  void OnLoadLastGameNoRecover();
  void OnRecoverFailed(const std::string& response);
  void OnGameRecoverySuccess(const Json& response) { SendRecoverAnalyticData(response); }
  void OnGameRecoveryFail(const std::string& response);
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

  Asset<LobbyGame> lobbyGame = field("lobbyGame");
  bool isRemote = field("isRemote", false);
  bool autoDispose = field("autoDispose", true);
  bool hasAnimationBundle = field("hasAnimationBundle", true);
  bool hasPortraitMode = field("hasPortraitMode", false);
  bool ignoreLowAnimations = field("ignoreLowAnimations", false);
  Ref<Object> instanceObject = field("instanceObject");

  PageId defaultPageId{}, lastPageId{};
  shell::FullAnimationNode animationNode;
  std::unique_ptr<GameReport> report;
  Ref<GamePlay> gamePlay;
  std::shared_ptr<GamePageProxy> gamePageProxy;

  Ref<Object> gameRoot;
  std::string loadedRootName;  // as it was downloaded
  Ref<IGameAnimation> gameAnimation;
  Ref<IAnimationReceiver> animConfigSetter;
  bool hasAnimations = false;  // it has been given them, or will be
  Ref<RulesPages> rulesPages;
  std::unique_ptr<GameElementList> gameElementsList;

  Routine loading;
  bool isComing = false;   // its root has to be downloaded first
  bool isGuests = false;   // the built game is for play money
  bool isIniting = false;  // from the tap on its tile until the game can be played
  std::optional<Decimal> customDefaultBet;
  Json recoverResponse;  // of the unfinished play, until the game is bound
  std::optional<int> amountOfTrialBets;
};

}  // namespace play
