// The way into a battle and out of it, and the line over which the casino speaks. BattleSteps.cpp lets the two play.
#include "features/battles/BattleController.h"

#include <fmt/format.h>

#include "api/NetworkManager.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/Game.h"
#include "core/IGamesManager.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "features/battles/BattleBetProxy.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattleRequests.h"
#include "features/battles/BetViewBattle.h"
#include "play/AutoSpinsController.h"
#include "play/BetProxyController.h"
#include "play/WaitingRounds.h"
#include "play/hud/HUDController.h"
#include "play/hud/WidgetInSlotController.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/GamePage.h"
#include "services/overrides/OverrideAutoSpinPopupManager.h"
#include "services/overrides/SharingButtonBlockerShowManager.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/popups/ShowPopup.h"
#include "services/push/DataPushBlockerManager.h"
#include "shell/loader/IGameLoader.h"
#include "shell/pages/PageNavigator.h"
#include "shell/toppanel/TopPanelController.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/prizes/IPickGameImplementing.h"

namespace features::battles {
namespace {

const Component::Known<BattleController> known;

constexpr int mostFailures = 30;    // then the line is given up, until somebody needs it
constexpr double longestPause = 8;  // seconds: a step lasts less than a minute
constexpr double afterCashier = 1;  // seconds until what was held back is told
constexpr double errorShown = 2;
constexpr float reopenPause = 1;  // after the casino has closed the line

bool HasUnseenText() {
  auto* turbo = FindController<play::ITurboGameManager>();
  return turbo && turbo->HasUnseenText();
}

bool IsPlaying(const slots::SlotGame& slot) { return slot.IsBusy() || HasUnseenText(); }

}  // namespace

void BattleController::OnCreate() {
  line.longestPause = longestPause;
  line.Opened.Subscribe(this, &BattleController::OnOpened);
  line.Received.Subscribe(this, &BattleController::OnText);
  line.Closed.Subscribe(this, &BattleController::OnClosed);
  IPlayer::Changed.Subscribe(this, &BattleController::OnPlayerChanged);
}

void BattleController::OnStart() {
  if (auto* navigator = GetController<IPageNavigator>())
    navigator->PageChanged.Subscribe(this, &BattleController::OnPageChanged);
  if (auto* panel = GetController<TopPanelController>())
    panel->OnHideableItemClicked.Subscribe(this, &BattleController::ShowGiveUpPopup);
}

// What belonged to one player opens nothing for the next.
void BattleController::OnPlayerChanged() {
  bool wasOpen = battle || showingError.IsRunning();
  EndBattle();
  CloseSSE();
  ForgetLeft();
  hasLeft = false;
  leftRounds.clear();
  if (showingError.IsRunning()) {
    showingError.Stop();
    HideError();
  }
  auto leave = [this] {  // the game has lost its panel with the battle
    if (Page() && Page()->IsActive()) OpenPage(PageId::GameSelector);
  };
  if (wasOpen) World::Current().Later(WhileAlive(this, leave));
}

void BattleController::UpdatePushes() {
  if (auto* pushes = GetController<DataPushBlockerManager>()) pushes->SetBlockPush(ConcernsPage());
}

bool BattleController::ConcernsPage() const { return IsBusy() || VisiblePage() == PageId::BattleRoot; }

// ---- the line

void BattleController::CreateSSE(bool anew) {
  if (anew) ForgetLeft();
  if (line.IsWanted() && !anew) return;
  failures = 0;
  line.Open([] {
    auto* network = GetController<NetworkManager>();
    return (network ? network->hosts : HostData::Shared()).UrlWebSocket() + "?token=" + EscapeUrl(CurrentToken());
  });
}

void BattleController::CloseSSE() { line.Close(); }

// What was told meanwhile is lost, perhaps also how the battle ended.
void BattleController::OnOpened() {
  if (Followed()) LookForEnd();
}

// A line that broke comes back by itself. What is asked meanwhile renews the player's session, which the next attempt
// needs.
void BattleController::OnClosed(int code, const std::string& reason) {
  MQLogger::Log(fmt::format("Close WebSocket {0} reason {1}", code, reason));
  if (reason == "MULTIPLE_ACTIVE_SESSIONS") {
    CloseSSE();
    IPopup* popup = ShowPopup(PopupData::BattlesMultipleActiveSession, "Battles_Feature_31", "Battles_Feature_82",
                              {"Battles_ErrorPopup_button"});
    auto leave = [this] {
      if (!ConcernsPage()) return;
      EndBattle();
      OpenPage(PageId::GameSelector);
    };
    return WhenPopupGone(popup, WhileAlive(this, leave));
  }
  if (++failures > mostFailures) return IsBusy() ? GetWSError("the line doesn't come back") : CloseSSE();
  if (code == WebSocket::broken) return AskBalance();
  // The casino restarts: a battle goes on, and so does the search for one.
  auto reopen = [this, soFar = failures] {
    if (!Followed() && !Lobby()->Bid()) return;
    CreateSSE();
    failures = soFar;
  };
  CallLater(this, reopenPause, reopen, TweenClock::Real);
}

// The answer reaches the balance by itself.
void BattleController::AskBalance() {
  Request request = Quietly(BattleRequests::BalanceOnBattle());
  balance.Ask(request, {});
}

void BattleController::OnText(const std::string& text) {
  failures = 0;  // only now: a line that opens and says nothing counts as a failure
  auto message = WebSocketMessage::Read(text);
  if (!message) return;
  MQLogger::Log("Message from WebSocket received: " + NameOf(message->Type));
  using enum WebSocketMessageType;
  bool isOfBattle = message->Type != BidLoad && message->Type != BidChange && message->Type != BattleStart;
  if (isBattleNow && isOfBattle && (IsAtCashier() || !hud || !held.empty())) held.push_back(std::move(*message));
  else Handle(*message);
}

bool BattleController::IsAtCashier() const { return VisiblePage() == PageId::Purchase; }

void BattleController::ReleaseHeldMessages() {
  if (IsAtCashier()) releaseAt = Time().real + afterCashier;
  if (Time().real < releaseAt) return;
  while (isBattleNow && !held.empty()) {
    WebSocketMessage next = std::move(held.front());
    held.pop_front();
    Handle(next);
  }
}

void BattleController::Handle(const WebSocketMessage& message) {
  using enum WebSocketMessageType;
  switch (message.Type) {
    case BidLoad:
    case BidChange: {
      auto bid = message.As<BidData>();
      if (!bid && Followed()) return LookForEnd();  // it has become this battle
      return message.Type == BidLoad ? Lobby()->GetBidWebSocket(bid) : Lobby()->GetBidChange(bid);
    }
    case BidDelete:
      return;
    case BattleStart:
    case BattleLoad:
      if (auto data = message.As<BattleLoadData>()) OnBattle(*data, message.Type == BattleLoad);
      return;
    case EphemeralStep:
    case BattleStep:
      if (auto data = message.As<StepBattleData>()) OnOpponentStep(*data, message.Type == BattleStep);
      return;
    case BattleStepScore:
      if (auto data = message.As<StepBattleData>()) OnStepScore(*data);
      return;
    case FinishBattle:
      if (auto data = message.As<FinishBattleData>()) OnFinish(*data);
      return;
    case EmojiMessage:
      return ReceiveEmoji(message);
    case Error:
      return GetWSError(message.Data.Text());
  }
}

// ---- in

void BattleController::OnBattle(const BattleLoadData& data, bool isResumed) {
  if (battle && battle->Id == data.Id) {
    standing.LetGo();  // the battle goes on
    missingResult.Stop();
    if (isBattleNow) return CatchUp(data);
    battle = data;
    return TakeAsSeen(data);
  }
  if (left && left->Is(data)) {  // the player has left it, and is asked whether to go back
    standing.LetGo();
    missingResult.Stop();
    left = data;
    return;
  }
  EndBattle();
  ForgetLeft();
  CreateSSE();  // the line of a former battle was closed with it
  auto* navigator = GetController<PageNavigator>();
  PageId page = GameOf(data.GameType).page;
  gamePage = navigator && page != PageId::None ? dynamic_cast<Component*>(navigator->GetPage(page)) : nullptr;
  if (!gamePage) {
    MQLogger::LogError("A battle in a game that isn't here: " + std::to_string(data.Id));
    CloseSSE();
    return Lobby()->ShowPopupErrorBid();
  }
  battle = data;
  TakeAsSeen(data);
  Lobby()->CloseQuestions();
  hasLeft = showFinishBattle = false;
  UpdatePushes();
  // Hides the widgets of other features.
  if (auto* widgets = GetController<WidgetInSlotController>()) widgets->RegisterWidget(WidgetPriority::High);
  entering = CoEnter(isResumed);
}

GamePage* BattleController::Page() const {
  return gamePage ? gamePage->GetBelow<GamePage>(Inactive::Include) : nullptr;
}

slots::SlotGame* BattleController::Slot() const {
  GamePage* page = Page();
  return page ? dynamic_cast<slots::SlotGame*>(page->Play().Game()) : nullptr;
}

bool BattleController::IsGameOpen() const {
  auto* loader = GetController<IGameLoader>();
  return Slot() && Page()->IsActive() && !(loader && loader->IsActive());
}

bool BattleController::IsGameShown() const { return VisiblePage() == GameOf(battle->GameType).page; }

bool BattleController::IsAtRest() const {
  auto* slot = Slot();
  return slot && Page()->IsActive() && !slot->IsPlaying() &&
         slot->StateMachine().CurrentState() == slots::SlotStateMachineState::Idle;
}

// When the player comes back into a battle, unfinished free spins are part of it. When a battle begins, whatever still
// runs or was left unfinished in that game is the player's own: it is played to its end first.
Routine BattleController::CoEnter(bool isResumed) {
  if (isResumed) TakeOver();
  auto* games = GetController<IGamesManager>();
  bool isPlaying = !isResumed && games && IsGameOpen() && IsGameShown() && IsPlaying(*Slot());
  if (isPlaying) games->EndAutoPlay();  // opening the game anew would cut the spin short
  else {
    if (const Game& open = GameOf(GetController<IPageNavigator>()->CurrentPageId())) leftRounds.insert(open.number);
    OpenPage(GameOf(battle->GameType).page);
  }
  if (!battle) co_return;  // what opening its game has set off has ended it
  co_await Until([this] { return IsGameOpen(); });
  if (!isResumed) {
    auto* panels = GetController<HUDController>();
    if (IsPlaying(*Slot())) {
      bool needsTap = HasUnseenText();  // or to see the panel, on which its win is told
      if (panels && !needsTap) panels->WarpTopPanelAndHud(Page()->Host());
      Lobby()->Keep(ShowPopup(PopupData::Universal, "Battles_Unfinished_title", "Battles_Unfinished_text",
                              {"Battles_Unfinished_button"}));
      // The time of the battle's first step runs already. A free spin that was refused waits for a tap of the player,
      // who gets the panel for it.
      for (double began = Time().real; !IsGameOpen() || IsPlaying(*Slot()); co_await NextFrame()) {
        if (bool waits = IsGameOpen() && IsAtRest(); panels && waits != std::exchange(needsTap, waits)) {
          if (waits) panels->UnWarpTopPanel();
          else panels->WarpTopPanelAndHud(Page()->Host());
        }
        Hurry(Time().real - began);
      }
      EndHurry();
      auto* autoSpins = GetController<AutoSpinsController>();
      // The player reads what the free spins have won.
      co_await Until([autoSpins] { return !autoSpins || autoSpins->IsAutopinsAvailable(); });
      Lobby()->CloseQuestions();
    }
    TakeOver();
    if (panels) panels->UnWarpTopPanel();
    Page()->SwitchHud();
  }
  SetBattle();
}

void BattleController::TakeOver() {
  if (!sample) {
    Object* shelf = Object::New("Shelf", Host());
    shelf->SetActive(false);  // games only grow their panel from it
    sample = battleBetView.Build<BetViewBattle>(shelf);
  }
  isTakenOver = true;
  if (auto* panels = GetController<HUDController>()) panels->RegistrationWithPriority(sample, PriorityHud::High);
  if (auto* proxies = GetController<BetProxyController>()) proxies->RegisterBetProxy(this);
}

// Any other game that opens meanwhile plays as usual. Another look of a game goes by that game's number.
std::shared_ptr<IBetProxy> BattleController::GetProxy(GameName name) {
  if (!battle || name != GameOf(battle->GameType).Played().number) return std::make_shared<BetGameProxy>(name);
  auto proxy = std::make_shared<BattleBetProxy>(name, this);
  proxy->OnPlayGameError.Subscribe(this, &BattleController::OnSpinRefused);
  proxy->OnPlayGameRefused.Subscribe(this, &BattleController::OnSpinRefused);
  requests = proxy;
  return proxy;
}

// A game that was long out of sight is built anew, and its panel with it: before the game itself is bound to the page.
bool BattleController::FindPanel() {
  hud = Page()->GetBelow<BetViewBattle>();
  if (!hud) return false;
  hud->SetPanels(*battle);
  for (auto* game : Page()->GetAllBelow<slots::IPickGameImplementing>(Inactive::Include))
    game->OnActivate.Subscribe(this, &BattleController::PickRandomGame);
  return true;
}

void BattleController::SetBattle() {
  if (!FindPanel()) return GetWSError("the game shows no panel for battles");
  isBattleNow = true;
  restedAt = Time().real;
  bool isMine = battle->Mine().state.YourStep;
  ownSpinSent = isMine && Slot()->IsPlaying();  // free spins that go on by themselves
  SwitchIsYourStep(isMine);
  ShowTopPanel(true);
  ShowTurn();
  AskBalance();  // the stake is paid
  Analytic::Send({"mq_start_battle", {{"game", NameOf(battle->GameType)}, {"battleID", battle->Id}}});
}

void BattleController::ShowTopPanel(bool isBattle) {
  auto* panel = GetController<TopPanelController>();
  if (!panel) return;
  panel->SetActiveAllHideableItems(!isBattle);
  panel->SetActiveHideableItem(FeatureWidgetType::BattleSurrender, isBattle);
  panel->SetHideableObjectsHidden(isBattle);
}

// ---- out

void BattleController::EndBattle() {
  if (entering.IsRunning()) Lobby()->CloseQuestions();  // the one about unfinished spins
  entering.Stop();
  takingTurn.Stop();
  missingResult.Stop();
  held.clear();
  if (!battle) return;
  if (auto* panels = GetController<HUDController>()) panels->UnWarpTopPanel();  // `CoEnter` may have covered it
  CloseSSE();
  if (hud) hud->OnEndBattle();
  if (std::exchange(isBattleNow, false)) ShowTopPanel(false);
  SwitchIsYourStep(true);  // the slot's popups and free spins are the player's own again
  isYourStep = false;
  if (std::exchange(isTakenOver, false)) {
    if (auto* panels = GetController<HUDController>()) panels->DeleteHud(sample, PriorityHud::High);
    if (auto* proxies = GetController<BetProxyController>()) proxies->DeleteBetProxy(this);
  }
  if (auto* widgets = GetController<WidgetInSlotController>()) widgets->DeleteWidget(WidgetPriority::High);
  leftRounds.insert(battle->GameType);
  battle.reset();
  result.reset();
  steps.clear();
  ownSteps.clear();
  replayed = nullptr;
  EndHurry();
  answerSSE.reset();
  turn.reset();
  isStepTimed = false;
  lastStepNumber = 0;
  ownSpinSent = hasReplayEnded = false;
  tryFinish.LetGo();
  standing.LetGo();
  UpdatePushes();
}

void BattleController::ForgetLeft() {
  left.reset();
  if (!battle) result.reset();
}

// The cashier lies on the way of a battle; the lobby and other games don't.
void BattleController::OnPageChanged(IPage* page) {
  UpdatePushes();
  if (!battle) return TellLeftRounds();
  PageId id = page->PageIdentifier();
  bool isGame = GameOf(id);
  bool isOwnGame = id == GameOf(battle->GameType).page;
  if (id == PageId::GameSelector || id == PageId::BattleRoot || (isGame && !isOwnGame)) {
    TellWaitingResult();
    if (!showFinishBattle) left = battle;
    EndBattle();
    if (left) CreateSSE();
    hasLeft = true;
    if (id == PageId::GameSelector) Lobby()->OpenBattlePage();
    return TellLeftRounds();
  }
  if (isBattleNow) ShowTopPanel(isOwnGame);
  if (isBattleNow && isOwnGame) AskBalance();
}

// While the battle may still go on it comes first. One is told at a time: he may go back into it at once.
void BattleController::TellLeftRounds() {
  PageId page = VisiblePage();
  if (battle || left || (page != PageId::BattleRoot && page != PageId::GameSelector)) return;
  while (!leftRounds.empty() && !WaitingRounds::TellWhere(leftRounds.extract(leftRounds.begin()).value())) continue;
}

void BattleController::GetWSError(const std::string& text) {
  MQLogger::LogError("Get Error WebSocket " + text);
  if (result) return ShowEndBattlePopup();  // it is over anyway
  bool concernsPage = ConcernsPage();
  if (IsBusy()) {
    hasLeft = true;  // if the battle goes on all the same, the player is asked whether to go back
    AskBalance();    // the stake may be back, or a prize have come
  }
  EndBattle();
  CloseSSE();
  ForgetLeft();
  if (!concernsPage) return Lobby()->ShowPopupErrorBid();  // the player is elsewhere while an opponent is looked for
  if (!showingError.IsRunning()) showingError = CoShowError();
}

// The game stays open until the page changes: free spins that the opponent has won must not be played for the player's
// money.
Routine BattleController::CoShowError() {
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) freeSpins->RegisterStopper();
  if (auto* loader = GetController<IGameLoader>()) loader->Activate({});
  co_await Seconds(errorShown);
  ShowPopup(PopupData::Universal, "Battles_ErrorPopup_title", "Battles_ErrorPopup_mainText",
            {"Battles_ErrorPopup_button"});
  Lobby()->OpenBattlePage();
  HideError();
}

void BattleController::HideError() {
  if (auto* loader = GetController<IGameLoader>()) loader->Deactivate();
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) freeSpins->StopStopper();
}

}  // namespace features::battles
