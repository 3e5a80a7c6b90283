#include "play/page/GamePage.h"

#include <fmt/format.h>

#include "api/GamesAsyncDownloadManager.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/games/Game.h"
#include "core/market/CountryContainer.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/prefs/CustomPrefsManager.h"
#include "core/time/DateTimeExtensions.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/data/Json.h"
#include "engine/data/Localization.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Stage.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerModel.h"
#include "play/BetGameProxy.h"
#include "play/WaitingRounds.h"
#include "play/hud/HUDController.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/GameEvents.h"
#include "play/rules/RulesPages.h"
#include "services/device/ScreenOrientationController.h"
#include "services/popups/IOrientationPopup.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "shell/network/TellError.h"
#include "shell/pages/IPageNavigator.h"

namespace play {
namespace {

const Component::Known<GamePage> known;

LobbyGameInfo* LobbyInfo(GameName game) { return GetModel<LobbyModel>()->GetGameLobbyGameInfo(game); }
std::string RootOf(PageId page, bool horizontal = true) {
  return CountryContainer::Instance().GetPrefabName(page, horizontal);
}

// Analysts know the root of some games by another name, which is "reportedRoot" in their game.json.
std::string ReportedRoot(const Game& game, const std::string& root) {
  if (root != game.root) return root;
  return ReadDataFile("games/" + game.id + "/game.json").value_or(Json())["reportedRoot"].Text(root);
}

// His tap would stake another bet than he has read.
void TellOtherBet(Decimal named, Decimal shown) {
  if (named <= 0 || shown == named) return;
  auto* popup = ShowPopup(PopupData::Universal, "Attention", "BetNotOffered", {"Close"});
  if (popup) popup->UpdateMainText(Format(Term("BetNotOffered"), MoneyText(named), MoneyText(shown)));
}

}  // namespace

void GamePage::OnCreate() {
  DefaultPage::OnCreate();
  if (name == GameName::Undefined) SetPageId(pageIdentifier);
  gameRootName = RootOf(pageIdentifier);
  gameAnimationsName = gameRootName + "Animations";
  defaultPageId = pageIdentifier;
  gamePlay = Host()->Add<GamePlay>();
  report = std::make_unique<GameReport>(GameOf(name).server);
}

void GamePage::OnStart() {
  if (auto* turbo = FindController<ITurboGameManager>()) turbo->RegisterGamePage(this);
  GetModel<PlayerModel>()->DemoUpdated.Subscribe(this, &GamePage::OnDemoUpdated);
}

void GamePage::SetPageId(PageId page) {
  pageIdentifier = page;
  name = GameOf(page).Played().number;
}

std::string GamePage::RootName() const { return RootOf(pageIdentifier); }

// ---- opening

void GamePage::Activate(const Param& param) {
  ChooseRoot(param);
  report = std::make_unique<GameReport>(GameOf(name).server);
  report->OpeningStarted(ReportedRoot(GameOf(name), gameRootName));
  animationNode.AnimationTypeChanged.Subscribe(this, &GamePage::OnTypeAnimationChange);
  const Decimal* bet = param.Find<Decimal>();
  customDefaultBet = bet ? std::optional(*bet) : std::nullopt;
  isIniting = true;
  if (!AskOrientation()) LoadGame();
}

// Some pages serve several games. Such a page opens the game that is asked for, or else its own: a battle that begins
// in Yorvalin must not open Nessarin, which he has played there last.
void GamePage::ChooseRoot(const Param& param) {
  PageId wanted = param.Find<Decimal>() ? PageId::None : param.Or(PageId::None);
  if (wanted == PageId::None) wanted = defaultPageId;
  // A game that is still built is destroyed if another one is wanted, or if a guest has played it and a member comes:
  // it would still show the guest's bet, which had cost him nothing.
  if (wanted != pageIdentifier || (gameRoot && isGuests != IsDemo())) FullDestroyGame();
  if (wanted != pageIdentifier) SetPageId(wanted);
  WaitingRounds::NoteLook(name, pageIdentifier);
  gameRootName = RootName();
  gameAnimationsName = gameRootName + "Animations";
}

// Whether the player is being asked how he wants to hold the phone; the game loads when he has answered.
bool GamePage::AskOrientation() {
  std::string portrait = hasPortraitMode && !IsDemo() ? RootOf(pageIdentifier, false) : "";
  auto* screen = portrait.empty() ? nullptr : GetController<ScreenOrientationController>();
  if (!screen) return false;
  auto* popups = GetController<IPopupManager>();
  if (!popups || !screen->CheckOrientationPopupEnabled()) {
    if (screen->SetSavedGameScreenOrientation(name) == Orientation::Portrait) gameRootName = portrait;
    return false;
  }
  auto* popup = popups->Show(PopupData::OrientationSwitcher);
  auto* choice = dynamic_cast<IOrientationPopup*>(popup);
  if (choice) choice->EnableToggle(true);
  auto choose = [&](Orientation orientation) -> std::function<void()> {
    return WhileAlive(this, [this, choice, orientation] {
      bool remember = choice && choice->IsToggleOn();
      if (remember) choice->SetToggle(false);
      if (IsLoading()) Hold(orientation, remember);
    });
  };
  popup->EnableButton(1, true);
  popup->AddButtonCallback(0, choose(Orientation::LandscapeLeft));
  popup->AddButtonCallback(1, choose(Orientation::Portrait));
  WhenPopupGone(popup, WhileAlive(this, [this] {
                  if (IsLoading()) LoadGame();
                }));
  return true;
}

void GamePage::Hold(Orientation orientation, bool remember) {
  auto* screen = GetController<ScreenOrientationController>();
  if (!screen) return;
  if (orientation == Orientation::Portrait) {
    gameRootName = RootOf(pageIdentifier, false);
    screen->SetPortraitOrientation(name);
  }
  if (!remember) return;
  screen->DisableOrientationPopup();
  screen->SaveGameScreenOrientation(name, orientation);
}

void GamePage::LoadGame() {
  MQLogger::Log(fmt::format("Loading Game {}, screen orientation {}", gameRootName,
                            static_cast<int>(Display::Shared().GetOrientation())));
  isIniting = true;
  ShowLoader();
  if (auto* games = GetController<GamesManager>()) {
    games->lastGameName = NameOf(name);
    games->UpdateStack(this);
  }
  loading.Stop();
  loading = CoLoad();
}

void GamePage::ShowLoader() {
  auto* loader = GetController<shell::IGameLoader>();
  isComing = isRemote && !gameRoot &&
             (Content::Shared().HasToCome(gameRootName) ||
              (NeedsAnimations() && Content::Shared().HasToCome(gameAnimationsName)));
  if (!loader) return;
  loader->Activate(shell::GameLoaderData{.IsRemote = isComing,
                                         .GameName = gameRootName,
                                         .GamePage = this,
                                         .GameServerId = report->ServerId(),
                                         .StartPreloaderTime = static_cast<float>(Time().real),
                                         .Look = pageIdentifier});
}

bool GamePage::NeedsAnimations() const {
  const bool areShown = hasAnimationBundle && (ignoreLowAnimations || animationNode.NeedFullAnimation());
  return Contains(GamesAsyncDownloadManager::PackagesOf(RootName(), areShown), gameAnimationsName);
}

Routine GamePage::CoLoad() {
  if (gameRoot) co_return ShowLoadedGame();
  auto* downloads = GetController<GamesAsyncDownloadManager>();
  if (!downloads) co_return GiveUp();
  const std::string root = loadedRootName = gameRootName, animations = gameAnimationsName;
  downloads->SetDownloadRoot(root);
  if (NeedsAnimations()) downloads->SetDownloadAnimations(animations);
  while (downloads->RootIsLoading(root) || downloads->AnimationsIsLoading(animations)) {
    auto* loader = GetController<shell::IGameLoader>();
    if (isComing && loader) loader->ChangeProgress(downloads->GetLoadingProgress(root, animations));
    co_await NextFrame();
  }
  if (isComing && !downloads->IsLoaded(root))
    co_return GiveUp(downloads->HasNoRoom(root) ? "NoRoomForGame" : WhatFailed(downloads->IsLost(root)));
  if (auto* loader = GetController<shell::IGameLoader>(); isComing && loader) loader->ChangeProgress(1);
  // The template is read, built and drawn in different frames, so that the loading screen keeps moving.
  do co_await NextFrame();
  while (!Template::Preload(GamesAsyncDownloadManager::ContentName(root)));
  co_await NextFrame();
  downloads->InstantiateAsync(root, Host(), WhileAlive(this, [this, root](Object* built) { OnBuilt(root, built); }));
}

// The player may have left meanwhile, or asked for another root.
void GamePage::OnBuilt(const std::string& rootName, Object* root) {
  if (IsLoading() && !gameRoot && rootName == gameRootName) return OnInstantiateAsync(root);
  if (root) root->Destroy();
}

void GamePage::OnInstantiateAsync(Object* root) {
  gameRoot = root;
  if (gameRoot) loading = CoShow();
  else GiveUp();
}

Routine GamePage::CoShow() {
  co_await NextFrame();
  for (double end = Time().real + 2; !Stage::Current().Preload(disabledCanvas) && Time().real < end;)
    co_await NextFrame();
  ShowLoadedGame();
}

bool GamePage::IsLoading() const {
  auto* navigator = GetController<shell::IPageNavigator>();
  return isIniting && (!navigator || navigator->CurrentPageId() == pageIdentifier);
}

void GamePage::ShowLoadedGame() {
  report->recover.Start();
  if (!gamePageProxy) {
    gameAnimation = gameRoot->GetBelow<IGameAnimation>(Inactive::Include);
    animConfigSetter = gameRoot->GetBelow<IAnimationReceiver>(Inactive::Include);
    gamePageProxy = std::make_shared<GamePageProxy>(name);
    isGuests = IsDemo();
    ProxyCreated.Raise();
  }
  LoadAnimations();
  if (auto* hud = GetController<HUDController>()) hud->SetActiveHighPriorityHud(gameRoot);
  UpdateSubpagesList();
  DefaultPage::Activate({});
  // A link may have opened the page while its rules were shown.
  auto* navigator = GetController<shell::IPageNavigator>();
  if (navigator && navigator->CurrentSubPageId() != SubPageId::None) navigator->TryActivateMainSubPage();
  gamePlay->isFreeSpins = false;  // unless an unfinished play has some
  BetGameProxy::GoOnFrom(name, {});
  gamePageProxy->LoadLobbyGameData(
      WhileAlive(this,
                 [this] {
                   WaitingRounds::NoteSeries(GameOf(name).id, {});  // it has ended elsewhere
                   OpenSettled();
                 }),
      WhileAlive(this, [this](const Json& response) { EndUnfinishedPlay(response); }),
      WhileAlive(this, [this](const std::string& response) { OnRecoverFailed(response); }));
}

void GamePage::LoadAnimations() {
  if (hasAnimations || !animConfigSetter || !NeedsAnimations()) return;
  hasAnimations = true;
  std::vector<std::string> names = animConfigSetter->AnimationConfig();
  if (names.empty()) names = {gameAnimationsName};
  for (int index = 0; const std::string& one : names) {
    std::string content = GamesAsyncDownloadManager::ContentName(one);
    Content::Shared().Get(Content::Shared().IsPackage(one) ? one : content + ".json",
                          WhileAlive(this, [this, content, index](const Fetch& fetch) {
                            if (fetch.status != Fetch::Status::Done)
                              return MQLogger::LogError("Failed to load animation config for key: " + content);
                            if (animConfigSetter) animConfigSetter->LoadAnimationConfig(content, index);
                          }));
    ++index;
  }
}

void GamePage::OnTypeAnimationChange(bool useFullAnimation) {
  if (useFullAnimation) CoBringAnimations();
}

// Downloads the whole animations if necessary, and then switches the game to them.
Routine GamePage::CoBringAnimations() {
  const int choice = shell::FullAnimationNode::Choices();
  const std::string animations = gameAnimationsName;
  auto* downloads = hasAnimationBundle && Content::Shared().IsPackage(animations)
                        ? GetController<GamesAsyncDownloadManager>()
                        : nullptr;
  if (downloads) {
    MQLogger::Log("Start AddDependenciesFullAnimation");
    FetchHandle download = downloads->SetDownloadAnimations(animations);
    while (!download->IsDone()) co_await NextFrame();
    if (choice != shell::FullAnimationNode::Choices()) co_return;
    if (download->status != Fetch::Status::Done) {
      animationNode.DurationChangeUseFullAnimation(false);  // the switch goes back
      if (isActive) ShowPopup(PopupData::Universal, "Error", "AnimationsNotLoaded", {"Close"});
      co_return;
    }
  }
  animationNode.FastChangeUseFullAnimation(true);
  LoadAnimations();
  MQLogger::Log("End AddDependenciesFullAnimation");
}

// Leads the player back to the lobby, and tells him why the game doesn't open, unless a popup has told him already.
void GamePage::GiveUp(const char* why) {
  auto* popups = GetController<IPopupManager>();
  bool isTold = gamePageProxy && gamePageProxy->IsFailureTold();
  if (popups && !isTold && !popups->CheckPopupShowing()) popups->ShowErrorPopUp(Term(why));
  shell::OpenPageAnyway(PageId::GameSelector);
}

// ---- game and panel

void GamePage::InitGame() {
  if (!IsLoading()) return;
  const auto& data = gamePageProxy->GetLobbyGameData();
  if (!data || data->bets.empty()) return GiveUp();
  amountOfTrialBets = data->trialBetsDelta;
  report->OpeningFinished();
  SetBetGameAndView();
}

void GamePage::InitRules() {
  if (!gamePlay->Game()) return;  // the player has left
  const LobbyGameData& data = *gamePageProxy->GetLobbyGameData();
  Decimal bet = gamePlay->CurrentBet() > 0 ? gamePlay->CurrentBet() : data.defaultBetAmount;
  rulesPages = gameRoot->GetBelow<RulesPages>(Inactive::Include);
  if (rulesPages) rulesPages->Init(name, data.bets, bet);
}

void GamePage::SetBetGameAndView() {
  UnbindGame();
  auto* panel = GetBelow<BetView>();
  auto* game = gameRoot ? gameRoot->GetBelow<BetGame>(Inactive::Include) : nullptr;
  if (!panel || !game) {
    MQLogger::LogError("BetView is missing. Slot HUD was not instantiated.");
    return GiveUp();
  }
  gamePlay->Bind(this, panel, game);
  game->ReadyToPlay.Subscribe(this, &GamePage::OnReadyToPlay);

  const LobbyGameData& data = *gamePageProxy->GetLobbyGameData();
  const Decimal waiting = gamePageProxy->RecoveredBet(), custom = customDefaultBet.value_or(0);
  const auto own = waiting > 0 ? WaitingRounds::BetAfter(name, waiting) : std::nullopt;
  // A campaign or a link names a bet. One below it wouldn't count for the campaign. Otherwise the bet at which he has
  // left the game comes first: he may have chosen it after that round.
  const Decimal bet = custom > 0 ? BetChoice::AtLeast(data.bets, custom) : own.value_or(data.defaultBetAmount);
  panel->Init(bet, data.bets, custom > 0);
  panel->LetChangeBet(true);
  game->Init(name, AllowStart(), this);
  const auto& jackpot = data.jackpotData;
  // -1 also removes the number of an earlier draw
  game->SetJackpotId(jackpot && jackpot->isRunning ? jackpot->jackpotId : -1);
  EventBusController::Publish(GameOpened{*this, *gameRoot, data});
  if (const Json response = std::exchange(recoverResponse, {}); !response.IsNull()) {
    SendRecoverAnalyticData(response);
    BetGameProxy::GoOnFrom(name, response);
    const Decimal his = panel->Bet();
    game->Recover(response);
    gamePlay->ReturnToBet(his, custom > 0);
  }
  // In a later frame, as this one has taken long already.
  World::Current().Later(WhileAlive(this, [this] { InitRules(); }));
}

std::function<void(bool)> GamePage::AllowStart() const {
  return WhileAlive(gamePlay, [play = gamePlay](bool on) {
    if (play->Panel()) play->Panel()->LetPlay(on);
  });
}

// The game raises this event each time it comes to rest. Only the first one ends the loading.
void GamePage::OnReadyToPlay() {
  if (!std::exchange(isIniting, false)) return;
  if (auto* loader = GetController<shell::IGameLoader>()) loader->Deactivate();
  if (customDefaultBet && gamePlay->Panel()) TellOtherBet(*customDefaultBet, gamePlay->Panel()->Bet());
}

void GamePage::SwitchHud() {
  MQLogger::Log("Start  SwitchHud  ");
  bool isOpen = gamePlay->Game();
  UnbindGame();
  if (auto* hud = GetController<HUDController>(); hud && gameRoot) hud->SetActiveHighPriorityHud(gameRoot);
  if (isOpen) SetBetGameAndView();
}

void GamePage::UnbindGame() {
  bool wasBound = gamePlay->Game();
  if (BetGame* game = gamePlay->Game()) game->ReadyToPlay.Drop(this);
  gamePlay->Unbind();
  if (rulesPages) rulesPages->Deactivate();
  if (wasBound) EventBusController::Publish(GameClosed{*this});
}

void GamePage::ResetGame() {
  const auto& data = gamePageProxy->GetLobbyGameData();
  if (gameAnimation) gameAnimation->ResetGame();
  gamePlay->Panel()->Init(data->defaultBetAmount, data->bets, false);
  gamePlay->Game()->ResetBetGame();
  gamePlay->Game()->Init(name, AllowStart(), nullptr);
}

void GamePage::ChangeRulesBet(Decimal bet) {
  if (rulesPages) rulesPages->ChangeBet(bet);
}

void GamePage::SetTrialSpins(std::optional<int> left) {
  amountOfTrialBets = left;
  EventBusController::Publish(TrialSpinsChanged{left});
}

void GamePage::InitGameForPrefab() {
  if (!instanceObject) return;
  loading.Stop();
  instanceObject->SetActive(true);
  gameRoot = instanceObject;
  gamePageProxy = nullptr;
  if (auto* games = GetController<GamesManager>()) {
    games->UpdateStack(this);
    games->lastGameName = NameOf(name);
  }
  isIniting = true;
  ShowLoadedGame();
}

// ---- closing

void GamePage::Deactivate() {
  auto* loader = GetController<shell::IGameLoader>();
  if (isIniting && loader && loader->IsActive()) loader->Deactivate();
  bool wasOpen = std::exchange(isIniting, false) || isActive;
  loading.Stop();
  recoverResponse = {};
  if (gamePageProxy) gamePageProxy->ForgetCallbacks();
  DefaultPage::Deactivate();
  if (!wasOpen) return;

  animationNode.AnimationTypeChanged.Unsubscribe(this, &GamePage::OnTypeAnimationChange);
  if (auto* games = GetController<GamesManager>()) games->lastGameName.clear();
  if (gamePlay->Game()) RememberUnfinishedBet();
  report->Closed();
  UnbindGame();
  // Other pages are shown in landscape, or turn with the phone.
  auto* screen = GetController<ScreenOrientationController>();
  if (screen && !screen->GetGameScreenOrientation(name).empty()) screen->SetLandscapeOrientation(name);
}

std::string GamePage::PreferenceKey() const {
  LobbyGameInfo* info = LobbyInfo(name);
  return info ? info->Name + "LastUnfinishedBet" : "";
}

void GamePage::RememberUnfinishedBet() {
  if (LobbyGameInfo* info = LobbyInfo(name))
    info->Change([&](LobbyGameInfo& it) { it.TrialBetsDelta = amountOfTrialBets; });
  WaitingRounds::Mark(name, BetGameIsPlaying());
}

bool GamePage::BetGameIsPlaying() const {
  if (IsDemo()) return false;
  const BetGame& game = *gamePlay->Game();
  auto* turbo = FindController<ITurboGameManager>();
  if (WaitingRounds::IsUnfinished(name) || (turbo && turbo->HasUnseenText())) return true;
  return game.IsBusy() && !game.IsOpponents() && !(turbo && turbo->IsReplay());
}

bool GamePage::TryDispose() {
  if (autoDispose) Dispose();
  return autoDispose;
}

// The folders of all pictures that this game shows. Some games also use another one's, as the looks of Tovarrin do.
std::set<std::string> GamePage::PictureFolders() const {
  std::set<std::string> folders{"games/" + Lower(loadedRootName) + "/"};
  for (const Image* image : gameRoot ? gameRoot->GetAllBelow<Image>(Inactive::Include) : std::vector<Image*>())
    if (const auto& picture = image->GetPicture(); picture && picture->Name().starts_with("games/"))
      folders.insert(picture->Name().substr(0, picture->Name().find('/', 6) + 1));
  return folders;
}

void GamePage::Dispose() {
  UnbindGame();
  if (std::exchange(hasAnimations, false) && animConfigSetter) animConfigSetter->ClearAnimConfigList();
  for (const std::string& folder : PictureFolders()) Picture::LetGo(folder);
  if (gameRoot && gameRoot != instanceObject) gameRoot->Destroy();
  gameRoot = nullptr;
  gamePageProxy = nullptr;
  if (auto* downloads = GetController<GamesAsyncDownloadManager>()) {
    downloads->ReleaseGameRootHandle(loadedRootName);
    Template::Forget(GamesAsyncDownloadManager::ContentName(loadedRootName));  // a game's is about a megabyte
    downloads->ReleaseGameAnimationHandle(gameAnimationsName);
  }
}

void GamePage::FullDestroyGame() {
  Dispose();
  if (auto* games = GetController<GamesManager>()) games->RemoveGameFromStack(this);
}

// The player has left the loading screen. The download goes on, so that the game opens faster the next time.
void GamePage::SetBackToLobbyStateChange(bool, bool leaves) {
  if (!leaves) return;
  loading.Stop();
  recoverResponse = {};
}

}  // namespace play
