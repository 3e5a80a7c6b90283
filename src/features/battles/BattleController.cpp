#include "features/battles/BattleController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/games/GamePicture.h"
#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/draw/FullScreen.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattleRequests.h"
#include "features/battles/BattleResults.h"
#include "features/battles/BetViewBattle.h"
#include "features/wallet/PriceImage.h"
#include "play/AutoSpinsController.h"
#include "play/BetGameProxy.h"
#include "play/BetProxyController.h"
#include "play/GamesManager.h"
#include "play/WaitingRounds.h"
#include "play/hud/HUDController.h"
#include "play/hud/WidgetInSlotController.h"
#include "play/interfaces/ITurboGameManager.h"
#include "play/page/GamePage.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/popups/ShowPopup.h"
#include "services/web/WebViewManager.h"
#include "shell/loading/IGameLoader.h"
#include "shell/network/TellRefusal.h"
#include "shell/pages/PageNavigator.h"
#include "shell/toppanel/TopPanelController.h"
#include "slots/game/SlotGame.h"

namespace features::battles {
namespace {

const Component::Known<BattleController> known;

constexpr double afterCashier = 1;  // seconds until the player hears what came while he was there
constexpr double errorShown = 2;    // seconds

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
  News()->CloseWithNews(ShowPopupAnyway(PopupData::Universal, "Battles_Begun_title", "Battles_Begun_text",
                                        {"Battles_Begun_go", go}, PopupButton{"Battles_Begun_later"}));
}

}  // namespace

void BattleController::OnCreate() {
  RegisterUnderway(this);
  line.Opened.Subscribe(this, &BattleController::OnOpened);
  line.Received.Subscribe(this, &BattleController::OnMessage);
  line.TakenOver.Subscribe(this, &BattleController::OnTakenOver);
  line.Lost.Subscribe(this, &BattleController::OnLost);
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
  line.ComeBack();
  Results()->Forget();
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
  if (!steps || Results()->IsKnown() || where.subPage != SubPageId{}) return {};
  if (where.page == steps->GamePageId()) return {};
  bool ends = where.page == PageId::GameSelector || where.page == PageId::BattleRoot || GameOf(where.page);
  if (!ends && !steps->IsGameShown()) return {};
  return LeaveQuestion{Format(Term("Battles_Leave"), steps->Battle().Config.StakeText())};
}

PageId BattleController::GoesOnAt() const {
  return steps && !Results()->IsKnown() && !steps->IsGameShown() ? steps->GamePageId() : PageId::None;
}

// ---- the line

bool BattleController::NeedsLine() const { return Results()->Followed() || Lobby()->Bid(); }

void BattleController::CreateSSE(bool anew) {
  if (anew) Results()->Forget();
  line.Open(anew);
}

// The casino doesn't repeat what it has told while the line wasn't there. That may have been the end of the battle, or
// the beginning and the end of one that the bid has led to.
void BattleController::OnOpened() {
  if (Results()->Followed()) Results()->LookForEnd();
  else Lobby()->LookForBid();
}

// Everything about this battle is told on the other device from now on.
void BattleController::OnTakenOver() {
  if (steps) steps->OnDecided();
  Results()->LetGo();
  Lobby()->LetGo();
  IPopup* popup = ShowPopup(PopupData::BattlesMultipleActiveSession, "Battles_Feature_31", "Battles_Feature_82",
                            {"Battles_ErrorPopup_button"});
  auto leave = [this] {
    if (!ConcernsPage() || !IsElsewhere()) return;  // he may be back here before he has read it
    EndBattle();
    OpenPageAnyway(PageId::GameSelector);
  };
  WhenPopupGone(popup, WhileAlive(this, leave));
}

// Nobody can play a battle that he doesn't hear. It counts as left, so he hears how it ended once the line is back.
void BattleController::OnLost() {
  if (!steps) return;
  Results()->Leave();
  LeadOut("Battles_LineLost");
  CreateSSE();
}

void BattleController::OnMessage(const WebSocketMessage& message) {
  using enum WebSocketMessageType;
  bool isOfBattle = message.Type != BidLoad && message.Type != BidChange && message.Type != BattleStart;
  if (IsRunning() && isOfBattle && (IsAtCashier() || !steps->Panel() || !held.empty())) held.push_back(message);
  else Handle(message);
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
      if (!bid && Results()->Followed())
        return Results()->LookForEnd();  // there is no bid any more, as it has become this battle
      return message.Type == BidLoad ? Lobby()->GetBidWebSocket(bid) : Lobby()->GetBidChange(bid);
    }
    case BidDelete:
      return Lobby()->OnBidDeleted(message.As<BidData>());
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
      if (auto data = message.As<FinishBattleData>()) Results()->Take(*data);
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
  if (Results()->GoesOn(data)) {
    if (steps) steps->Update(data);  // else a popup asks the player whether he goes back into it
    return;
  }
  EndBattle();
  isResumed = isResumed && Results()->WasIn(data);  // it may have begun while the line was down
  if (!isResumed) AskForAttention();
  Results()->Begin(data);
  CreateSSE();  // the line of a former battle was closed with it
  auto* navigator = GetController<PageNavigator>();
  PageId page = core::ShownLook(GameOf(data.GameType).page);
  gamePage = navigator && page != PageId::None ? dynamic_cast<Component*>(navigator->GetPage(page)) : nullptr;
  if (!gamePage) {
    MQLogger::LogError("A battle in a game that isn't here: " + std::to_string(data.Id));
    CloseSSE();
    return News()->ShowPopupErrorBid();
  }
  steps = std::make_shared<BattleSteps>(data, page, gamePage);
  steps->TimeUp.Subscribe(this, &BattleController::OnTimeUp);
  steps->LastSpinEnded.Subscribe(Results(), &BattleResults::LookForEnd);
  News()->CloseQuestions();
  hasLeft = false;
  // During a battle the game shows no widgets of other features.
  if (auto* widgets = GetController<WidgetInSlotController>()) widgets->RegisterWidget(WidgetPriority::High);
  entering = CoEnter(isResumed);
}

// A player who comes back into his battle may have free spins there that aren't played yet. They are part of the
// battle, so it takes the game over at once. When a battle begins, whatever runs in its game or was left unfinished
// there is the player's own, and he plays it to its end first.
Routine BattleController::CoEnter(bool isResumed) {
  if (isResumed) TakeOver();
  auto* games = GetController<GamesManager>();
  bool isPlaying = !isResumed && games && steps->IsGameOpen() && steps->IsGameShown() && IsPlaying(*steps->Slot());
  if (isPlaying) {
    // The spin turns on; if the game opened anew, the spin would be cut short.
    games->EndAutoPlay(AutomaticSpins::battle);
  } else {
    if (BankPage()) {
      TellBegunAtBank();
      co_await Until([] { return !BankPage(); });
      News()->CloseQuestions();
      if (Results()->IsKnown()) co_return;  // his time was up while he paid
    }
    if (const Game& open = GameOf(NeedController<IPageNavigator>()->CurrentPageId())) leftRounds.insert(open.number);
    OpenPageAnyway(steps->GamePageId());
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
  News()->CloseWithNews(ShowPopup(PopupData::Universal, "Battles_Unfinished_title", "Battles_Unfinished_text",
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
  co_await Until([autoSpins] { return !autoSpins || autoSpins->MayGoOn(); });
  News()->CloseQuestions();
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
  if (entering.IsRunning()) News()->CloseQuestions();  // one of them tells of the unfinished play
  entering.Stop();
  endingPlay.Stop();
  Results()->StopLooking();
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
  Results()->End();
  tryFinish.LetGo();
}

// Whoever opens the lobby, the battle page or another game leaves the battle. Other pages, such as the cashier, lie on
// top of its game, and he comes back from them.
void BattleController::OnPageChanged(IPage* page) {
  if (!steps) return TellLeftRounds();
  PageId id = page->PageIdentifier();
  bool isOwnGame = id == steps->GamePageId();
  if (id == PageId::GameSelector || id == PageId::BattleRoot || (GameOf(id) && !isOwnGame)) {
    // He may come straight from the cashier, where no message reaches him.
    for (const WebSocketMessage& told : std::exchange(held, {}))
      if (told.Type == WebSocketMessageType::FinishBattle) Handle(told);
    Results()->Leave();
    EndBattle();
    if (Results()->HasLeft()) CreateSSE();
    hasLeft = true;
    if (id == PageId::GameSelector) News()->OpenBattlePage();
    return TellLeftRounds();
  }
  if (IsRunning()) ShowTopPanel(isOwnGame);
  if (IsRunning() && isOwnGame) AskForBalance();
}

// Tells the player of a round that a battle has cut short and that waits for him. It waits until the battle is surely
// over. Only one is told at a time, as he may go back into that game at once.
void BattleController::TellLeftRounds() {
  PageId page = VisiblePage();
  if (steps || Results()->HasLeft() || (page != PageId::BattleRoot && page != PageId::GameSelector)) return;
  while (!leftRounds.empty() && !WaitingRounds::TellWhere(leftRounds.extract(leftRounds.begin()).value())) continue;
}

// The battle can't go on here. The casino has said so, or the client can't show it.
void BattleController::GetWSError(const std::string& text) {
  MQLogger::LogError("Get Error WebSocket " + text);
  LeadOut("Battles_ErrorPopup_mainText");
  Results()->Forget();
}

void BattleController::LeadOut(const char* why) {
  if (Results()->IsKnown()) return Results()->Tell();  // it is over anyway
  bool concernsPage = ConcernsPage() && !IsAtCashier();
  if (IsBusy()) {
    hasLeft = true;   // if the casino lets the battle go on all the same, the player is asked whether he goes back
    AskForBalance();  // he may have got his stake back, or a prize
  }
  EndBattle();
  CloseSSE();
  if (!concernsPage) return News()->ShowPopupErrorBid(why);
  if (!showingError.IsRunning()) showingError = CoShowError(why);
}

// The game stays open until the page changes. Free spins that the opponent has won there must not start meanwhile, as
// they would cost the player's money.
Routine BattleController::CoShowError(const char* why) {
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) freeSpins->RegisterStopper();
  if (auto* loader = GetController<IGameLoader>()) loader->Activate({});
  co_await Seconds(errorShown);
  ShowPopup(PopupData::Universal, "Battles_ErrorPopup_title", why, {"Battles_ErrorPopup_button"});
  News()->OpenBattlePage();
  HideError();
}

void BattleController::HideError() {
  if (auto* loader = GetController<IGameLoader>()) loader->Deactivate();
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) freeSpins->StopStopper();
}

// ---- its end

void BattleController::OnFrame() {
  if (!IsRunning() || !steps->EnsurePanel()) return;
  ReleaseHeldMessages();
  if (!IsRunning()) return;  // one of the messages has ended the battle
  steps->Advance();
  if (IsRunning() && Results()->IsToTell() && steps->IsAllShown()) Results()->Tell();
}

// Only the casino ends a battle. It may still think that the step has time left, so it is asked again.
void BattleController::OnTimeUp() {
  Request request = Quietly(BattleRequests::TryFinishBattle(steps->Battle().Id));
  tryFinish.Ask(request, [](const ReqEvtArgs& answer) {
    MQLogger::Log("OnGetTryFinish " + answer.content);
    Results()->LookForEnd();
  });
}

// `hadLeft`: the player heard of it outside the battle.
void BattleController::OnResultRead(int battle, bool hadLeft) {
  bool isStillHere = hadLeft ? !steps && !Lobby()->Bid() && VisiblePage() == PageId::BattleRoot
                             : steps && steps->Battle().Id == battle;
  if (!isStillHere) return;
  leaving = CoLeave(battle);
}

// The casino may still owe him the end of his last spin. He stays until it has come, or leaves by himself.
Routine BattleController::CoLeave(int battle) {
  if (steps) {
    co_await Until([this] { return !steps || IsAtCashier() || BankPage() || !steps->IsOwnSpinTurning(); });
    if (!steps || steps->Battle().Id != battle) co_return;
  }
  EndBattle();
  if (IsAtCashier() || BankPage()) co_return;  // he was paying in as it began, and goes on
  News()->OpenBattlePage();
  TellLeftRounds();  // if the battle page was open already, nobody hears of a new page and tells them
}

void BattleController::ShowGiveUpPopup(FeatureWidgetType clicked) {
  if (clicked != FeatureWidgetType::BattleSurrender || !IsRunning() || Results()->IsKnown()) return;
  News()->AskToGiveUp(steps->Battle().Config, {"Battles_Feature_15"},
                      {"Battles_Feature_51", WhileAlive(this, [this] { OnClickSurrender(); })});
}

void BattleController::OnClickSurrender() {
  if (!steps || Results()->IsKnown()) return;
  const auto& bid = Lobby()->Bid();
  auto answered = [](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) {
      Results()->LookForEnd();
      return TellRefusal(answer);
    }
    if (answer.parsedContent.Has("winUserId"))
      Results()->Take(ReadRecord<FinishBattleData>(answer.parsedContent));  // else the line brings it
  };
  Lobby()->GiveUp(bid ? bid->IdBid : steps->Battle().Id, answered, [](const ReqEvtArgs&) { Results()->LookForEnd(); });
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
