#include "features/battles/BattleController.h"

#include <fmt/format.h>

#include "api/NetworkManager.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/Game.h"
#include "core/IGamesManager.h"
#include "core/MaskSecrets.h"
#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattlePopups.h"
#include "features/battles/BattleRequests.h"
#include "features/battles/BetViewBattle.h"
#include "features/wallet/PriceImage.h"
#include "play/AutoSpinsController.h"
#include "play/BetGameProxy.h"
#include "play/BetProxyController.h"
#include "play/WaitingRounds.h"
#include "play/hud/HUDController.h"
#include "play/hud/WidgetInSlotController.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/GamePage.h"
#include "services/audio/AudioManager.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/popups/ShowPopup.h"
#include "services/web/WebViewManager.h"
#include "shell/loader/IGameLoader.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/PageNavigator.h"
#include "shell/toppanel/TopPanelController.h"
#include "slots/game/SlotGame.h"

namespace features::battles {
namespace {

const Component::Known<BattleController> known;

constexpr int mostFailures = 30;     // then the line is given up, until somebody needs it
constexpr double longestPause = 8;   // seconds: a step lasts less than a minute
constexpr double afterCashier = 1;   // seconds until the player hears what came while he was there
constexpr double errorShown = 2;     // seconds
constexpr float reopenPause = 1;     // seconds after the casino has closed the line
constexpr double resultPause = 5;    // seconds until a result that is on its way has come
constexpr double longestBattle = 1;  // days; one that isn't in the history by then never will be

// The turbo mode has played something as text, and the player hasn't read yet what it has won.
bool HasUnseenText() {
  auto* turbo = FindController<play::ITurboGameManager>();
  return turbo && turbo->HasUnseenText();
}

bool IsPlaying(const slots::SlotGame& slot) { return slot.IsBusy() || HasUnseenText(); }

WebViewManager* BankPage() {
  auto* web = FindController<WebViewManager>();
  return web && web->Page() ? web : nullptr;
}

// The battle's game would open unseen below his bank's page, where he may be in the middle of a payment.
void TellBegunAtBank() {
  auto go = [] {
    if (auto* bank = BankPage()) bank->LeaveWebView();
  };
  Lobby()->CloseWithNews(ShowPopupAnyway(PopupData::Universal, "Battles_Begun_title", "Battles_Begun_text",
                                         {"Battles_Begun_go", go}, PopupButton{"Battles_Begun_later"}));
}

}  // namespace

void BattleController::OnCreate() {
  RegisterUnderway(this);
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
    panel->HideableItemClicked.Subscribe(this, &BattleController::ShowGiveUpPopup);
  if (auto* recovery = GetController<HiddenRecoveryManager>()) recovery->AddHiddenRecover(this);
}

// Another player signs in, or nobody. The battle of the one before isn't shown to him.
void BattleController::OnPlayerChanged() {
  bool wasOpen = steps || showingError.IsRunning();
  EndBattle();
  CloseSSE();
  ForgetLeftBattle();
  hasLeft = false;
  leftRounds.clear();
  if (showingError.IsRunning()) {
    showingError.Stop();
    HideError();
  }
  auto leave = [this] {  // the game's panel has gone with the battle
    auto* page = gamePage ? gamePage->GetBelow<GamePage>(Inactive::Include) : nullptr;
    if (page && page->IsActive()) OpenPageAnyway(PageId::GameSelector);
  };
  if (wasOpen) World::Current().Later(WhileAlive(this, leave));
}

// False while the player does something else, perhaps while an opponent is looked for.
bool BattleController::ConcernsPage() const { return IsBusy() || VisiblePage() == PageId::BattleRoot; }

// ---- what leads away from it

// Says what the player is asked before he goes somewhere else during a battle. The lobby, the battle page and other
// games would end the battle for him; anything else that covers the battle's game costs him time of his turn.
std::optional<LeaveQuestion> BattleController::AsksBefore(const Destination& where) const {
  if (!steps || result || where.subPage != SubPageId{}) return {};
  if (where.page == GameOf(steps->Battle().GameType).page) return {};
  bool ends = where.page == PageId::GameSelector || where.page == PageId::BattleRoot || GameOf(where.page);
  if (!ends && !steps->IsGameShown()) return {};
  return LeaveQuestion{Term("Battles_Leave")};
}

PageId BattleController::GoesOnAt() const {
  return steps && !result && !steps->IsGameShown() ? GameOf(steps->Battle().GameType).page : PageId::None;
}

// ---- the line

void BattleController::CreateSSE(bool anew) {
  if (anew) ForgetLeftBattle();
  if (line.IsWanted() && !anew) return;
  failures = 0;
  line.Open([] {
    auto* network = GetController<NetworkManager>();
    return (network ? network->hosts : HostData::Shared()).UrlWebSocket() + "?token=" + EscapeUrl(CurrentToken());
  });
}

void BattleController::CloseSSE() { line.Close(); }

// The casino doesn't repeat what it has told while the line was broken, and that may have been the battle's end.
void BattleController::OnOpened() {
  if (Followed()) LookForEnd();
}

void BattleController::OnClosed(int code, const std::string& reason) {
  MQLogger::Log(fmt::format("Close WebSocket {0} reason {1}", code, reason));
  if (reason == "MULTIPLE_ACTIVE_SESSIONS") {
    CloseSSE();
    IPopup* popup = ShowPopup(PopupData::BattlesMultipleActiveSession, "Battles_Feature_31", "Battles_Feature_82",
                              {"Battles_ErrorPopup_button"});
    auto leave = [this] {
      if (!ConcernsPage()) return;
      EndBattle();
      OpenPageAnyway(PageId::GameSelector);
    };
    return WhenPopupGone(popup, WhileAlive(this, leave));
  }
  if (++failures > mostFailures) return IsBusy() ? GetWSError("the line doesn't come back") : CloseSSE();
  // A line that broke opens again by itself. If the player's session has ended meanwhile, this question renews it, and
  // the next attempt has a token that counts.
  if (code == WebSocket::broken) return AskForBalance();
  // The casino has closed the line, as it does when it restarts. Battles and searches go on after that.
  auto reopen = [this, soFar = failures] {
    if (!Followed() && !Lobby()->Bid()) return;
    CreateSSE();
    failures = soFar;
  };
  CallLater(this, reopenPause, reopen, TweenClock::Real);
}

void BattleController::OnText(const std::string& text) {
  failures = 0;  // only now: a line that opens and says nothing counts as a failure
  MQLogger::Log("Message from WebSocket received: " + ForLog(text));
  auto message = WebSocketMessage::Read(text);
  if (!message) return;
  using enum WebSocketMessageType;
  bool isOfBattle = message->Type != BidLoad && message->Type != BidChange && message->Type != BattleStart;
  if (IsRunning() && isOfBattle && (IsAtCashier() || !steps->Panel() || !held.empty()))
    held.push_back(std::move(*message));
  else Handle(*message);
}

void BattleController::ReleaseHeldMessages() {
  if (IsAtCashier()) releaseAt = Time().real + afterCashier;
  if (Time().real < releaseAt) return;
  while (IsRunning() && !held.empty()) {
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
      if (!bid && Followed()) return LookForEnd();  // there is no bid any more, as it has become this battle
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
      if (auto data = message.As<StepBattleData>(); data && steps)
        steps->OnOpponentStep(*data, message.Type == BattleStep);
      return;
    case BattleStepScore:
      if (auto data = message.As<StepBattleData>(); data && steps) steps->OnStepScore(*data);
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

// The casino starts a battle (`isResumed` is false), or tells how a running one stands.
void BattleController::OnBattle(const BattleLoadData& data, bool isResumed) {
  if (steps && steps->Battle().Id == data.Id) {
    currentBid.LetGo();
    askingHistory.Stop();  // the battle goes on, so there is no result to look for
    return steps->Update(data);
  }
  if (leftBattle && leftBattle->Is(data)) {  // a popup asks the player whether he goes back into it
    currentBid.LetGo();
    askingHistory.Stop();
    leftBattle = data;
    return;
  }
  EndBattle();
  ForgetLeftBattle();
  if (!FindUnheard([&](const BattleLoadData& one) { return one.Is(data); })) unheard.Keep(data);
  CreateSSE();  // the line of a former battle was closed with it
  auto* navigator = GetController<PageNavigator>();
  PageId page = GameOf(data.GameType).page;
  gamePage = navigator && page != PageId::None ? dynamic_cast<Component*>(navigator->GetPage(page)) : nullptr;
  if (!gamePage) {
    MQLogger::LogError("A battle in a game that isn't here: " + std::to_string(data.Id));
    CloseSSE();
    return Lobby()->ShowPopupErrorBid();
  }
  steps = std::make_shared<BattleSteps>(data, gamePage);
  steps->TimeUp.Subscribe(this, &BattleController::OnTimeUp);
  steps->LastSpinEnded.Subscribe(this, &BattleController::LookForEnd);
  Lobby()->CloseQuestions();
  hasLeft = showFinishBattle = false;
  // During a battle the game shows no widgets of other features.
  if (auto* widgets = GetController<WidgetInSlotController>()) widgets->RegisterWidget(WidgetPriority::High);
  entering = CoEnter(isResumed);
}

// A player who comes back into his battle may have free spins there that aren't played yet. They are part of the
// battle, so it takes the game over at once. When a battle begins, whatever runs in its game or was left unfinished
// there is the player's own, and he plays it to its end first.
Routine BattleController::CoEnter(bool isResumed) {
  if (isResumed) TakeOver();
  auto* games = GetController<IGamesManager>();
  bool isPlaying = !isResumed && games && steps->IsGameOpen() && steps->IsGameShown() && IsPlaying(*steps->Slot());
  if (isPlaying) {
    games->EndAutoPlay();  // the spin turns on; if the game opened anew, the spin would be cut short
  } else {
    if (BankPage()) {
      TellBegunAtBank();
      co_await Until([] { return !BankPage(); });
      Lobby()->CloseQuestions();
      if (result) co_return;  // his time was up while he paid
    }
    if (const Game& open = GameOf(NeedController<IPageNavigator>()->CurrentPageId())) leftRounds.insert(open.number);
    OpenPageAnyway(GameOf(steps->Battle().GameType).page);
  }
  if (!steps) co_return;  // somebody who heard of the new page has ended the battle
  co_await Until([this] { return steps->IsGameOpen(); });
  if (!isResumed) {
    endingPlay = CoEndUnfinishedPlay();
    co_await endingPlay;
    TakeOver();
    if (auto* panels = GetController<HUDController>()) panels->UnWarpTopPanel();
    steps->Page()->SwitchHud();
  }
  SetBattle();
}

// The time of the battle's first step runs already, so the game goes faster than usual. Its own panel is hidden, so
// that the player bets nothing more. It stays where he has to tap: for a text that he hasn't read, and for a free spin
// that the casino has refused.
Routine BattleController::CoEndUnfinishedPlay() {
  if (!IsPlaying(*steps->Slot())) co_return;
  auto* panels = GetController<HUDController>();
  bool needsPanel = HasUnseenText();
  if (panels && !needsPanel) panels->WarpTopPanelAndHud(steps->Page()->Host());
  Lobby()->CloseWithNews(ShowPopup(PopupData::Universal, "Battles_Unfinished_title", "Battles_Unfinished_text",
                                   {"Battles_Unfinished_button"}));
  for (double began = Time().real; !steps->IsGameOpen() || IsPlaying(*steps->Slot()); co_await NextFrame()) {
    bool waitsForTap = steps->IsGameOpen() && steps->IsAtRest();
    if (panels && waitsForTap != std::exchange(needsPanel, waitsForTap)) {
      if (waitsForTap) panels->UnWarpTopPanel();
      else panels->WarpTopPanelAndHud(steps->Page()->Host());
    }
    steps->Hurry(Time().real - began);
  }
  steps->EndHurry();
  auto* autoSpins = GetController<AutoSpinsController>();
  // A popup may still tell what the free spins have won, and the player reads it.
  co_await Until([autoSpins] { return !autoSpins || autoSpins->IsAutopinsAvailable(); });
  Lobby()->CloseQuestions();
}

// From now on the game takes its panel and its requests from the battle.
void BattleController::TakeOver() {
  if (!sample) {
    Object* shelf = Object::New("Shelf", Host());
    shelf->SetActive(false);
    sample = battleBetView.Build<BetViewBattle>(shelf);
  }
  isTakenOver = true;
  if (auto* panels = GetController<HUDController>()) panels->RegistrationWithPriority(sample, PriorityHud::High);
  if (auto* proxies = GetController<BetProxyController>()) proxies->RegisterBetProxy(this);
}

// Any other game that opens during the battle plays as usual. A game may have several looks, each with a number of its
// own; the number under which it is played is the same for all.
std::shared_ptr<IBetProxy> BattleController::GetProxy(GameName name) {
  bool isOfBattle = steps && name == GameOf(steps->Battle().GameType).Played().number;
  return isOfBattle ? steps->MakeRequests(name) : std::make_shared<BetGameProxy>(name);
}

bool BattleController::Condition(const ReqEvtArgs& refusal) const {
  return IsRunning() && refusal.route == "PlayGame" && refusal.Says("NOT_FINISHED_PLAY_EXISTS");
}

void BattleController::SetBattle() {
  if (!steps->Begin()) return GetWSError("the game shows no panel for battles");
  ShowTopPanel(true);
  steps->ShowTurn();
  AskForBalance();  // the casino has taken the stake from it
  const BattleLoadData& battle = steps->Battle();
  Analytic::Send({"mq_start_battle", {{"game", NameOf(battle.GameType)}, {"battleID", battle.Id}}});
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
  if (entering.IsRunning()) Lobby()->CloseQuestions();  // one of them tells of the unfinished play
  entering.Stop();
  endingPlay.Stop();
  askingHistory.Stop();
  held.clear();
  if (!steps) return;
  if (auto* panels = GetController<HUDController>())
    panels->UnWarpTopPanel();  // the unfinished play may have hidden it
  CloseSSE();
  if (IsRunning()) ShowTopPanel(false);
  steps->End();
  leftRounds.insert(steps->Battle().GameType);
  // The steps may be what has called this. They live on until the frame is over.
  World::Current().Later([ended = std::exchange(steps, {})] {});
  if (std::exchange(isTakenOver, false)) {
    if (auto* panels = GetController<HUDController>()) panels->DeleteHud(sample, PriorityHud::High);
    if (auto* proxies = GetController<BetProxyController>()) proxies->DeleteBetProxy(this);
  }
  if (auto* widgets = GetController<WidgetInSlotController>()) widgets->DeleteWidget(WidgetPriority::High);
  result.reset();
  tryFinish.LetGo();
  currentBid.LetGo();
}

void BattleController::ForgetLeftBattle() {
  leftBattle.reset();
  if (!steps) result.reset();
}

// Whoever opens the lobby, the battle page or another game leaves the battle. Other pages, such as the cashier, lie on
// top of its game, and he comes back from them.
void BattleController::OnPageChanged(IPage* page) {
  if (!steps) return TellLeftRounds();
  PageId id = page->PageIdentifier();
  bool isOwnGame = id == GameOf(steps->Battle().GameType).page;
  if (id == PageId::GameSelector || id == PageId::BattleRoot || (GameOf(id) && !isOwnGame)) {
    TellWaitingResult();
    if (!showFinishBattle) leftBattle = steps->Latest();
    EndBattle();
    if (leftBattle) CreateSSE();
    hasLeft = true;
    if (id == PageId::GameSelector) Lobby()->OpenBattlePage();
    return TellLeftRounds();
  }
  if (IsRunning()) ShowTopPanel(isOwnGame);
  if (IsRunning() && isOwnGame) AskForBalance();
}

// Tells the player of a round that a battle has cut short and that waits for him. It waits until the battle is surely
// over. Only one is told at a time, as he may go back into that game at once.
void BattleController::TellLeftRounds() {
  PageId page = VisiblePage();
  if (steps || leftBattle || (page != PageId::BattleRoot && page != PageId::GameSelector)) return;
  while (!leftRounds.empty() && !WaitingRounds::TellWhere(leftRounds.extract(leftRounds.begin()).value())) continue;
}

// The battle can't go on here. The casino has said so, or the client can't show it.
void BattleController::GetWSError(const std::string& text) {
  MQLogger::LogError("Get Error WebSocket " + text);
  if (result) return ShowEndBattlePopup();  // it is over anyway
  bool concernsPage = ConcernsPage() && !IsAtCashier();
  if (IsBusy()) {
    hasLeft = true;   // if the casino lets the battle go on all the same, the player is asked whether he goes back
    AskForBalance();  // he may have got his stake back, or a prize
  }
  EndBattle();
  CloseSSE();
  ForgetLeftBattle();
  if (!concernsPage) return Lobby()->ShowPopupErrorBid();
  if (!showingError.IsRunning()) showingError = CoShowError();
}

// The game stays open until the page changes. Free spins that the opponent has won there must not start meanwhile, as
// they would cost the player's money.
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

// ---- its end

void BattleController::OnFrame() {
  if (!steps && leftBattle && result && !IsAtCashier()) return ShowEndBattlePopup();
  if (!IsRunning() || !steps->EnsurePanel()) return;
  ReleaseHeldMessages();
  if (!IsRunning()) return;  // one of the messages has ended the battle
  steps->Advance();
  if (IsRunning() && result && !showFinishBattle && steps->IsAllShown()) ShowEndBattlePopup();
}

// Only the casino ends a battle. It may still think that the step has time left, so it is asked again.
void BattleController::OnTimeUp() {
  Request request = Quietly(BattleRequests::TryFinishBattle(steps->Battle().Id));
  tryFinish.Ask(request, [this](const ReqEvtArgs& answer) {
    MQLogger::Log("OnGetTryFinish " + answer.content);
    LookForEnd();
  });
}

// When the points decide, the player sees the last spin first. When somebody has given up or come too late, he sees at
// least the end of a spin of his own. `OnFrame` tells the result after it.
void BattleController::OnFinish(const FinishBattleData& data) {
  if (!Followed() || data.Id != Followed()->Id || showFinishBattle) return;
  result = data;
  if (!steps) return;
  steps->OnDecided();
  bool waits = data.FinishCode == FinishBattleType::ByScore || steps->IsOwnSpinTurning();
  if (!waits || !IsRunning()) ShowEndBattlePopup();
}

// Asks whether the casino still knows of the battle. If not, and if no result comes either, the casino has told the
// result while the line was broken.
void BattleController::LookForEnd() {
  Request request = Quietly(BattleRequests::GetCurrentBid());
  currentBid.Ask(request, [this](const ReqEvtArgs& answer) {
    bool isOver = answer.IsSuccessResponse() && !answer.parsedContent.Has("id");
    if (!isOver || !Followed() || result || askingHistory.IsRunning()) return;
    if (steps) steps->OnDecided();
    askingHistory = CoAskHistory();
  });
}

// The phone may have kept this battle. If not, what the bid says of it is enough to find it in the casino's history.
void BattleController::LookForResult(const BidData& bid) {
  if (steps || (leftBattle && line.IsWanted())) return;
  showFinishBattle = false;
  askingHistory = CoAskHistory();
  leftBattle = FindUnheard([&](const BattleLoadData& one) { return bid.LedTo(one); });
  if (leftBattle) return;
  leftBattle = Default<BattleLoadData>();
  leftBattle->Id = static_cast<int>(bid.IdBid);
  leftBattle->GameType = bid.GameType;
  leftBattle->Config = bid.Config;
  leftBattle->UserId = bid.UserId;
  leftBattle->PairUserId = bid.PairId;
  leftBattle->CreatedAt = bid.CreatedAt;
  leftBattle->AvatarMy = bid.AvatarMy;
  leftBattle->AvatarOpponent = bid.AvatarOpponent;
}

std::optional<BattleLoadData> BattleController::FindUnheard(
    const std::function<bool(const BattleLoadData&)>& is) const {
  auto all = unheard.Left();
  auto found = std::ranges::find_if(all, is);
  return found == all.end() ? std::nullopt : std::optional(*found);
}

void BattleController::TellUnheardResult() {
  if (steps || leftBattle) return;
  leftBattle = FindUnheard([](const BattleLoadData&) { return true; });
  if (!leftBattle) return;
  showFinishBattle = false;
  askingHistory = CoAskHistory();
}

// The result may still be on its way over the line. If it doesn't come, the casino's history is asked for it.
Routine BattleController::CoAskHistory() {
  do co_await RealSeconds(resultPause);
  while (IsAtCashier() || !held.empty());
  if (!Followed() || result) co_return;
  Request request = Quietly(BattleRequests::GetHistoryBattle());
  history.Ask(request, [this](const ReqEvtArgs& answer) { OnHistory(answer); });
}

// The casino's history lists the battles that are over. It doesn't give their numbers. The one that is looked for had
// the same two players, and was their first after it was agreed on.
void BattleController::OnHistory(const ReqEvtArgs& answer) {
  if (!Followed() || result) return;
  auto data = Default<FinishBattleData>();
  static_cast<BattleLoadData&>(data) = steps ? steps->Latest() : *leftBattle;
  auto isThisOne = [&](const HistoryDataItem& item) {
    std::set<long long> both{item.UserProfile.UserId, item.PairUserProfile.UserId};
    return both == std::set{data.UserId, data.PairUserId} && item.Date.AddSeconds(1) >= data.CreatedAt;
  };
  auto items = ReadValue<std::vector<HistoryDataItem>>(answer.parsedContent["items"]);
  std::erase_if(items, [&](const HistoryDataItem& item) { return !isThisOne(item); });
  auto found = std::ranges::min_element(items, {}, &HistoryDataItem::Date);
  if (!answer.IsSuccessResponse() || found == items.end()) {
    if (steps) return GetWSError("the battle is over, and nobody heard how");
    bool isLost = answer.IsSuccessResponse() && leftBattle->CreatedAt.AddDays(longestBattle) < DateTime::Now();
    if (isLost) unheard.Forget(*leftBattle);
    return leftBattle.reset();
  }
  data.WinUserId = found->WinUserId;
  data.WinPrize = found->Prize;
  int lastStep = 0;
  for (const auto& [user, state] : data.UsersState)
    if (state.PreviousStep) lastStep = std::max(lastStep, state.PreviousStep->StepNumber);
  if (found->WinUserId && lastStep < data.Spins) return OnFinish(data);  // somebody gave up or came too late
  data.FinishCode = FinishBattleType::ByScore;
  // After a draw both have the same points. The last points of one of them may not have been told here.
  long long most = std::max(data.Mine().Score(), data.Opponent().Score());
  for (auto& [user, state] : data.UsersState)
    if (!found->WinUserId && state.PreviousStep) state.PreviousStep->CumScore = most;
  OnFinish(data);
}

void BattleController::ShowEndBattlePopup() {
  if (std::exchange(showFinishBattle, true)) return;
  AskForBalance();
  auto mine = result->Mine(), opponent = result->Opponent();
  const StaticBattleData rules = Followed()->Config;
  bool wasLeft = !steps;
  auto leave = [this, id = result->Id, wasLeft] {
    bool isStillHere =
        wasLeft ? !steps && !Lobby()->Bid() && VisiblePage() == PageId::BattleRoot : steps && steps->Battle().Id == id;
    if (!isStillHere) return;
    EndBattle();
    if (IsAtCashier() || BankPage()) return;  // he was paying in as it began, and goes on
    Lobby()->OpenBattlePage();
    TellLeftRounds();  // if the battle page was open already, nobody hears of a new page and tells them
  };
  Lobby()->OnResultTold(*Followed());
  auto tell = [&] {
    if (wasLeft && result->UsersState.empty()) return TellFromBooks(rules, leave);
    if (result->WinUserId != CurrentPlayer())
      return ShowBattlePopup(
          PopupData::PopupBattleFinishLose,
          BattleFinishLoseData{mine.Score(), mine.avatar, opponent.Score(), opponent.avatar, result->FinishCode,
                               rules.LostBy(!result->WinUserId), rules.Price.Currency, result->WinUserId},
          leave);
    PlaySound("Battles_Popup_Win");
    ShowBattlePopup(PopupData::PopupBattleFinishWin,
                    BattleFinishWinData{mine.Score(), mine.avatar, result->WinPrize, opponent.Score(), opponent.avatar},
                    leave);
  };
  auto kept = FindUnheard([&](const BattleLoadData& one) { return one.Is(*Followed()); });
  unheard.Tell(kept.value_or(*Followed()), tell);
  Analytic::Send({"mq_battle_finish",
                  {{"reasonEndBattle", result->FinishCode},
                   {"cumScore", mine.Score()},
                   {"cumScoreOpponent", opponent.Score()},
                   {"game", NameOf(result->GameType)},
                   {"battleID", result->Id}}});
  if (!wasLeft) return;
  ForgetLeftBattle();
  if (!Lobby()->Bid()) CloseSSE();  // else the next battle needs it
}

// For a battle that went on while the player wasn't here. The casino's history tells how it ended, but no points.
void BattleController::TellFromBooks(const StaticBattleData& rules, std::function<void()> leave) const {
  bool hasWon = result->WinUserId == CurrentPlayer(), isDraw = !result->WinUserId;
  IPopup* popup = ShowPopup(PopupData::Universal,
                            hasWon   ? "Battles_Won_title"
                            : isDraw ? "Battles_Feature_73"
                                     : "Battles_Feature_60",
                            "Battles_Meanwhile", {"Battles_ErrorPopup_button"});
  if (!popup) return;
  Decimal amount = hasWon ? result->WinPrize.Amount : rules.LostBy(isDraw);
  std::string sum = wallet::RatesText({{amount, rules.Price.Currency}});
  std::string text = Format(Term("Battles_Meanwhile"), GameOf(result->GameType).Title());
  if (amount > 0) text += "\n" + Format(Term(hasWon ? "Battles_Gain" : "Battles_Cost"), sum);
  popup->UpdateMainText(text);
  WhenPopupGone(popup, std::move(leave));
}

// The player leaves while the reels still show the last spin, or straight from the cashier, where no message reaches
// him. If the battle is over by then, he hears the result now.
void BattleController::TellWaitingResult() {
  for (const WebSocketMessage& told : held)
    if (told.Type == WebSocketMessageType::FinishBattle)
      if (auto data = told.As<FinishBattleData>(); data && data->Id == steps->Battle().Id) result = *data;
  if (result) ShowEndBattlePopup();
}

void BattleController::ShowGiveUpPopup(FeatureWidgetType clicked) {
  if (clicked != FeatureWidgetType::BattleSurrender || !IsRunning() || result) return;
  IPopup* popup = ShowPopup(PopupData::BattlePopup, "Battles_Feature_49", "Battles_Feature_50", {"Battles_Feature_15"},
                            PopupButton{"Battles_Feature_51", WhileAlive(this, [this] { OnClickSurrender(); })});
  const StaticBattleData& rules = steps->Battle().Config;
  std::string stake = wallet::RatesText({{rules.Stake(), rules.Price.Currency}});
  if (popup) popup->UpdateMainText(Format(Term("Battles_Feature_50"), stake));
}

void BattleController::OnClickSurrender() {
  if (!steps || result) return;
  const auto& bid = Lobby()->Bid();
  auto answered = WhileAlive(this, [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) {
      LookForEnd();
      return TellRefusal(answer);
    }
    if (answer.parsedContent.Has("winUserId"))
      OnFinish(ReadRecord<FinishBattleData>(answer.parsedContent));  // else the line brings it
  });
  Lobby()->GiveUp(bid ? bid->IdBid : steps->Battle().Id, answered,
                  WhileAlive(this, [this](const ReqEvtArgs&) { LookForEnd(); }));
}

// ---- the panel

void BattleController::OnAutoSpinChanged(bool) {
  if (steps) steps->TryPlayAutoSpin();
}

void BattleController::SendEmoji(EmojiType emoji) {
  std::string query = EmojiQuery(emoji);
  if (query.empty() || !steps || !GetController<INetworkTransportSystem>()) return;
  Ask(Quietly(BattleRequests::PostSendEmoji(query)));
  const BattleLoadData& battle = steps->Battle();
  Analytic::Send({"mq_battle_emojiSend",
                  {{"spin", battle.Spins},
                   {"bet", battle.Bet},
                   {"typeEmoji", NameOf(emoji)},
                   {"game", NameOf(battle.GameType)},
                   {"battleID", battle.Id}}});
}

void BattleController::ReceiveEmoji(const WebSocketMessage& message) {
  if (!IsRunning()) return;
  if (!message.Data.IsObject()) return MQLogger::LogError("EmojiData is null");
  EmojiType emoji = ReadEmoji(message.Data["type"].Text());
  steps->Panel()->ShowMessageReceiver(emoji);
  const BattleLoadData& battle = steps->Battle();
  Analytic::Send({"mq_battle_emojiReceived",
                  {{"spin", battle.Spins},
                   {"bet", battle.Bet},
                   {"typeEmoji", emoji},
                   {"game", NameOf(battle.GameType)},
                   {"battleID", battle.Id}}});
}

}  // namespace features::battles
