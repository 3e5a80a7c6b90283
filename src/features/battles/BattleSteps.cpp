// The turns of a battle: whose it is, what the opponent won, and how it ends.
#include <fmt/format.h>

#include "api/Asking.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/data/Localization.h"
#include "features/battles/BattleController.h"
#include "features/battles/BattleLobbyController.h"
#include "features/battles/BattlePopups.h"
#include "features/battles/BattleRequests.h"
#include "features/battles/BetViewBattle.h"
#include "features/wallet/PriceImage.h"
#include "play/page/GamePage.h"
#include "services/audio/AudioManager.h"
#include "services/overrides/OverrideAutoSpinPopupManager.h"
#include "services/overrides/SharingButtonBlockerShowManager.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/TellRefusal.h"
#include "shell/toppanel/TopPanelController.h"
#include "slots/game/SlotGame.h"
#include "slots/kit/prizes/IPickGameImplementing.h"

namespace features::battles {
namespace {

constexpr std::array<double, 3> balanceTimes = {35, 20, 5};  // seconds left, when the balance is asked for
constexpr double tryFinishPause = 4;                         // seconds
constexpr double resultPause = 5;                            // seconds until a result that is on its way has come

// What the slot gets in place of a play answer.
Json AnswerOf(const PreviousStep& step, Decimal bet) {
  return Json::Object({{"betAmount", bet},
                       {"input", step.PlayInput},
                       {"output", step.PlayOutput},
                       {"playPrize", step.PlayPrize},
                       {"textGame", false}});
}

// The player's own time may run already: the longer it takes, the faster it goes on.
double PaceOf(double seconds) { return std::clamp((seconds - 1) / 2.5, 1.0, 6.0); }

}  // namespace

// Everything waits for the reels: a spin to show, a turn that passes, the result.
void BattleController::OnFrame() {
  if (!battle && left && result && !IsAtCashier()) return ShowEndBattlePopup();
  if (!isBattleNow) return;
  if (!hud) return FindPanel() ? ShowTurn() : void();
  ReleaseHeldMessages();
  if (!isBattleNow) return;  // one of them has ended it
  TickStepTimer();
  double now = Time().real;
  if (replayed && IsAtRest()) hasReplayEnded = true;  // also one that the way to the cashier has cut short
  if (replayed && (hasReplayEnded || now > replayEnd)) EndReplay();
  else if (replayed) Hurry(now - replayEnd + replayLimit);
  bool rests = IsAtRest() && !replayed;
  if (rests || replayed || IsAtCashier()) restedAt = now;
  if (rests) CountShownSteps();
  auto next = std::ranges::find(steps, false, &OpponentStep::wasShown);
  bool isAllShown = next == steps.end() && !replayed;
  if (result && !showFinishBattle && ((rests && isAllShown && !hud->IsScoreFlying()) || now - restedAt > restLimit))
    return ShowEndBattlePopup();
  if (!rests) return;
  if (!isAllShown) return Replay(*next);
  if (turn) SetEndOfStep(*std::exchange(turn, {}));
}

// ---- the opponent's

// Finds the opponent's step among the known ones, or adds it in the order of the step numbers. So a step that is told
// twice is shown once.
BattleController::OpponentStep* BattleController::Take(const PreviousStep& step) {
  if (step.BattleId != battle->Id || step.UserId == CurrentPlayer()) return nullptr;
  for (OpponentStep& known : steps)
    if (known.step.Is(step)) return &known;
  auto place = std::ranges::find_if(
      steps, [&](const OpponentStep& one) { return !one.wasShown && one.step.StepNumber > step.StepNumber; });
  return &*steps.insert(place, {step, {}});
}

// The steps that were played before the player came aren't shown any more.
void BattleController::TakeAsSeen(const BattleLoadData& data) {
  auto mine = data.Mine(), opponent = data.Opponent();
  StartStepTimer(data.CreatedAt);
  for (const auto& step : {mine.state.PreviousStep, opponent.state.PreviousStep}) {
    if (!step || step->StepNumber < lastStepNumber) continue;
    lastStepNumber = step->StepNumber;
    if (step->FinishedAt) StartStepTimer(*step->FinishedAt);
  }
  if (mine.state.PreviousStep) ownSteps.push_back(*mine.state.PreviousStep);
  if (opponent.state.PreviousStep)
    if (OpponentStep* step = Take(*opponent.state.PreviousStep)) step->wasShown = step->isCounted = true;
}

void BattleController::OnOpponentStep(const StepBattleData& data, bool isRecord) {
  if (!battle) return;
  OpponentStep* step = Take(data.OpponentStep);
  if (!step) return;
  if (!step->wasShown) isStepTimed = false;  // one that was shown already: the time of the next step runs
  if (isRecord && !step->record) step->record = data;
}

void BattleController::Replay(OpponentStep& next) {
  // Through any other requests than the battle's it would be a bet of the player's own.
  if (next.step.PlayOutput.IsNull() || requests.expired()) {
    MQLogger::LogError(fmt::format("The opponent's spin {} can't be shown", next.step.StepNumber));
    next.wasShown = true;
    if (!next.record) StartStepTimer(ServerNow());
    return;
  }
  replayed = &next;
  hasReplayEnded = false;
  replayEnd = Time().real + replayLimit;
  answerSSE = AnswerOf(next.step, battle->Bet);
  SwitchIsYourStep(false);
  ShowTurn();
  if (next.step.PlayType != PlaySpinType::FREE_SPIN) hud->ResetResultField();
  Slot()->Play(battle->Bet);
  if (answerSSE) hasReplayEnded = true;  // the slot didn't play
  answerSSE.reset();
}

void BattleController::Hurry(double seconds) {
  isHurrying = true;
  Time().scale = IsGameShown() ? PaceOf(seconds) : 1;
}

void BattleController::EndHurry() {
  if (std::exchange(isHurrying, false)) Time().scale = 1;
}

void BattleController::EndReplay() {
  EndHurry();
  if (!replayed->record) StartStepTimer(ServerNow());  // without a record: the opponent may have left during this spin
  replayed->wasShown = true;
  replayed = nullptr;
  if (hasReplayEnded) return;
  MQLogger::LogError("The opponent's spin came to no end");
  Page()->SwitchHud();  // which begins the game anew
}

void BattleController::CountShownSteps() {
  for (OpponentStep& one : steps) {
    if (one.isCounted || !one.record || !one.wasShown) continue;
    one.isCounted = true;
    lastStepNumber = std::max(lastStepNumber, one.step.StepNumber);
    const PreviousStep& counted = one.record->OpponentStep;
    hud->SetPanelScoreOpponent(counted.CumScore, counted.Score);
    if (&one == &steps.back()) StartStepTimer(counted.FinishedAt.value_or(ServerNow()));  // else the opponent plays on
    if (one.record->MyStep || !one.step.WinsMoreSpins(battle->GameType)) turn = one.record->MyStep;
  }
}

// ---- the player's own

// The player's spin of this step, or the first of its free spins, is sent. If the casino refuses it, `OnSpinRefused`
// gives the step back.
void BattleController::OnOwnSpin() {
  if (!isBattleNow || ownSpinSent) return;
  ownSpinSent = true;
  isStepTimed = false;
  ShowTurn();
}

void BattleController::OnSpinRefused(const std::string&) {
  if (!isBattleNow || replayed || !isYourStep) return;
  ownSpinSent = false;
  if (hud) hud->OnEndBattle();  // no automatic spin tries the same again
  isStepTimed = true;
  ShowTurn();
}

void BattleController::OnStepScore(const StepBattleData& data) {
  const PreviousStep& step = data.OpponentStep;
  if (step.UserId && step.UserId != CurrentPlayer()) return OnOpponentScore(data);
  bool isNew = battle && step.BattleId == battle->Id &&
               std::ranges::none_of(ownSteps, [&](const PreviousStep& known) { return known.Is(step); });
  if (!isNew) return;
  ownSteps.push_back(step);
  takingTurn.Stop();
  lastStepNumber = std::max(lastStepNumber, step.StepNumber);
  if (!isBattleNow) {  // a spin that was left unfinished has ended while the game opens
    battle->UsersState.insert_or_assign(CurrentPlayer(), UserState{data.MyStep, step});
    return;
  }
  hud->SetPanelScoreMy(step.CumScore, step.Score);
  StartStepTimer(step.FinishedAt.value_or(ServerNow()));
  auto* slot = Slot();
  bool isSeries = step.WinsMoreSpins(battle->GameType) || (!step.FsLast && slot && slot->IsFSNow());
  if (!isSeries) SetEndOfStep(data.MyStep);
}

// The points may come without the spin itself, which is known already.
void BattleController::OnOpponentScore(StepBattleData data) {
  PreviousStep& scored = data.OpponentStep;
  for (const OpponentStep& one : steps)
    if (scored.PlayOutput.IsNull() && one.step.StepNumber == scored.StepNumber) scored.PlayOutput = one.step.PlayOutput;
  OnOpponentStep(data, true);
}

void BattleController::TryPlayAutoSpin() {
  if (!hud || !hud->IsAutoSpin() || !CanPlay() || !IsAtRest()) return;
  hud->ResetResultField();
  Page()->OnPlayGame(battle->Bet);  // which looks for the money first
  if (!ownSpinSent) return hud->OnEndBattle();
  Analytic::Send(
      {"mq_battle_play_auto_spin",
       {{"game", NameOf(battle->GameType)}, {"bet", battle->Bet}, {"spins", battle->Spins}, {"battleID", battle->Id}}});
}

// Boxes and wheels of the opponent's spins, and of automatic ones, open by themselves. What is in them is drawn
// already, so any of them will do.
void BattleController::PickRandomGame(slots::IPickGameImplementing* game) {
  if (isBattleNow && (replayed || (hud && hud->IsAutoSpin())))
    game->PickItem(Random::Shared().Next(game->ItemsCount()));
}

// ---- after the line was broken

// How things stand by now. A spin that was missed is still shown; the rest is only taken over.
void BattleController::CatchUp(const BattleLoadData& now) {
  battle = now;
  auto mine = now.Mine(), opponent = now.Opponent();
  if (const auto& missed = opponent.state.PreviousStep)
    if (OpponentStep* step = Take(*missed); step && !step->record)
      step->record = StepBattleData{mine.state.YourStep, *missed};
  if (const auto& own = mine.state.PreviousStep;
      own && std::ranges::none_of(ownSteps, [&](const PreviousStep& known) { return known.Is(*own); })) {
    ownSteps.push_back(*own);
    lastStepNumber = std::max(lastStepNumber, own->StepNumber);
    hud->SetPanelScoreMy(own->CumScore, own->Score);
    StartStepTimer(own->FinishedAt.value_or(ServerNow()));
  }
  takingTurn.Stop();
  if (!mine.state.YourStep) turn = false;
  else if (!ownSpinSent || IsAtRest()) takingTurn = CoTakeTurn(true);
}

// What the casino says of the player's last spin may be on its way: it counts more, and no second one is paid before.
Routine BattleController::CoTakeTurn(bool isMine) {
  co_await RealSeconds(1);
  if (!turn && IsAtRest()) turn = isMine;
}

// ---- whose turn it is

void BattleController::SetEndOfStep(bool isMine) {
  if (isMine) ownSpinSent = false;
  SwitchIsYourStep(isMine);
  // The slot may still wait for free spins of the opponent that couldn't be shown.
  if (auto* slot = Slot(); isMine && slot && slot->IsOpponents() && !hud->IsPlayable()) Page()->SwitchHud();
  ShowTurn();
  TryPlayAutoSpin();
}

// While the opponent's spins are shown, popups close by themselves, free spins don't start by themselves, and wins
// can't be shared.
void BattleController::SwitchIsYourStep(bool isMine) {
  isYourStep = isMine;
  if (auto* popups = GetController<OverrideAutoSpinPopupManager>()) {
    if (isMine) popups->StopOverride();
    else popups->RegisterOverride(true);
  }
  if (auto* freeSpins = GetController<StopperFreeSpinsManager>()) {
    if (isMine) freeSpins->StopStopper();
    else freeSpins->RegisterStopper();
  }
  if (auto* sharing = GetController<SharingButtonBlockerShowManager>()) {
    if (isMine) sharing->StopBlocker();
    else sharing->RegisterBlocker();
  }
}

void BattleController::ShowTurn() {
  if (!hud) return;
  hud->SetSpins(SpinsLeft(), battle->Spins / 2);
  hud->ValidateOpponentStep(!isYourStep);
  if (auto* panel = GetController<TopPanelController>())
    panel->SetInteractableHideableItem(FeatureWidgetType::BattleSurrender, isYourStep && !ownSpinSent);
}

// The steps of both are counted together. The player's own counts from the tap on, though the casino tells of it later.
int BattleController::SpinsLeft() const {
  bool isCounted = !ownSteps.empty() && ownSteps.back().StepNumber == lastStepNumber;
  int own = !isYourStep ? 0 : !ownSpinSent ? 1 : isCounted ? 0 : -1;
  return std::clamp((battle->Spins - lastStepNumber + own) / 2, 0, battle->Spins / 2);
}

// ---- the time of a step

// It runs from the end of the last one; without any, from the beginning of the battle.
void BattleController::StartStepTimer(DateTime begin) {
  isStepTimed = true;
  stepEnd = begin.ToUtc().AddSeconds(battle->Config.MaxStepTime);
  balancesAsked = 0;
  nextTryFinish = 0;
}

void BattleController::TickStepTimer() {
  double left = isStepTimed ? (stepEnd - ServerNow()).TotalSeconds() : 0;
  hud->ShowStepTime(static_cast<float>(left / std::max(1, battle->Config.MaxStepTime)), isYourStep);
  if (!isStepTimed) return;
  bool asks = false;
  for (; balancesAsked < balanceTimes.size() && left < balanceTimes[balancesAsked]; ++balancesAsked) asks = true;
  if (asks) AskBalance();
  if (left > 0 || result || Time().real < nextTryFinish) return;
  nextTryFinish = Time().real + tryFinishPause;  // the casino decides, and may think otherwise a moment longer
  Request request = Quietly(BattleRequests::TryFinishBattle(battle->Id));
  tryFinish.Ask(request, [this](const ReqEvtArgs& answer) {
    MQLogger::Log("OnGetTryFinish " + answer.content);
    LookForEnd();
  });
}

// ---- its end

void BattleController::OnFinish(const FinishBattleData& data) {
  if (!Followed() || data.Id != Followed()->Id || showFinishBattle) return;
  result = data;
  isStepTimed = false;
  if (battle && (data.FinishCode != FinishBattleType::ByScore || !isBattleNow))
    ShowEndBattlePopup();  // else the last spin is shown first
}

// When the casino knows of no battle any more and no result comes, that was told while the line was broken.
void BattleController::LookForEnd() {
  Request request = Quietly(BattleRequests::GetCurrentBid());
  standing.Ask(request, [this](const ReqEvtArgs& answer) {
    bool isOver = answer.IsSuccessResponse() && !answer.parsedContent.Has("id");
    if (isOver && Followed() && !result && !missingResult.IsRunning()) missingResult = CoMissResult();
  });
}

void BattleController::LookForResult(const BidData& bid) {
  if (battle || (left && line.IsWanted())) return;
  left = Default<BattleLoadData>();
  left->Id = static_cast<int>(bid.IdBid);
  left->GameType = bid.GameType;
  left->Config = bid.Config;
  left->UserId = bid.UserId;
  left->PairUserId = bid.PairId;
  left->CreatedAt = bid.CreatedAt;
  left->AvatarMy = bid.AvatarMy;
  left->AvatarOpponent = bid.AvatarOpponent;
  showFinishBattle = false;
  missingResult = CoMissResult();
}

Routine BattleController::CoMissResult() {
  do co_await RealSeconds(resultPause);
  while (IsAtCashier() || !held.empty());
  if (!Followed() || result) co_return;
  Request request = Quietly(BattleRequests::GetHistoryBattle());
  past.Ask(request, [this](const ReqEvtArgs& answer) { OnHistory(answer); });
}

// The battles that are over, the last first. This one begins no earlier than it was made, with the same opponent.
void BattleController::OnHistory(const ReqEvtArgs& answer) {
  if (!Followed() || result) return;
  const BattleLoadData& ended = *Followed();
  auto isThisOne = [&](const HistoryDataItem& item) {
    std::set<long long> both{item.UserProfile.UserId, item.PairUserProfile.UserId};
    return both == std::set{ended.UserId, ended.PairUserId} && item.Date.AddSeconds(1) >= ended.CreatedAt;
  };
  auto items = ReadValue<std::vector<HistoryDataItem>>(answer.parsedContent["items"]);
  auto found = std::ranges::find_if(items, isThisOne);
  if (!answer.IsSuccessResponse() || found == items.end())
    return battle ? GetWSError("the battle is over, and nobody heard how") : left.reset();
  auto data = Default<FinishBattleData>();
  static_cast<BattleLoadData&>(data) = ended;
  if (!ownSteps.empty()) data.UsersState.insert_or_assign(CurrentPlayer(), UserState{false, ownSteps.back()});
  for (const OpponentStep& one : steps)
    data.UsersState.insert_or_assign(one.step.UserId,
                                     UserState{false, one.record ? one.record->OpponentStep : one.step});
  data.WinUserId = found->WinUserId;
  data.WinPrize = found->Prize;
  if (found->WinUserId && lastStepNumber < ended.Spins) return OnFinish(data);
  data.FinishCode = FinishBattleType::ByScore;
  long long most = std::max(data.Mine().Score(), data.Opponent().Score());
  for (auto& [user, state] : data.UsersState)  // a draw: the last points of one of the two may not have been told
    if (!found->WinUserId && state.PreviousStep) state.PreviousStep->CumScore = most;
  OnFinish(data);
}

void BattleController::ShowEndBattlePopup() {
  if (std::exchange(showFinishBattle, true)) return;
  AskBalance();
  auto mine = result->Mine(), opponent = result->Opponent();
  const StaticBattleData rules = Followed()->Config;
  bool isGone = !battle;
  auto leave = [this, id = result->Id, isGone] {
    bool isHere =
        isGone ? !battle && !Lobby()->Bid() && VisiblePage() == PageId::BattleRoot : battle && battle->Id == id;
    if (!isHere) return;  // the player has gone on already
    EndBattle();
    Lobby()->OpenBattlePage();
    TellLeftRounds();  // the page may have been open already
  };
  Lobby()->OnResultTold(*Followed());
  if (isGone && result->UsersState.empty()) {
    TellFromBooks(rules, leave);
  } else if (result->WinUserId == CurrentPlayer()) {
    PlaySound("Battles_Popup_Win");
    ShowBattlePopup(PopupData::PopupBattleFinishWin,
                    BattleFinishWinData{mine.Score(), mine.avatar, result->WinPrize, opponent.Score(), opponent.avatar},
                    leave);
  } else {
    ShowBattlePopup(PopupData::PopupBattleFinishLose,
                    BattleFinishLoseData{mine.Score(), mine.avatar, opponent.Score(), opponent.avatar,
                                         result->FinishCode, rules.LostBy(!result->WinUserId), rules.Price.Currency},
                    leave);
  }
  Analytic::Send({"mq_battle_finish",
                  {{"reasonEndBattle", result->FinishCode},
                   {"cumScore", mine.Score()},
                   {"cumScoreOpponent", opponent.Score()},
                   {"game", NameOf(result->GameType)},
                   {"battleID", result->Id}}});
  if (!isGone) return;
  ForgetLeft();
  if (!Lobby()->Bid()) CloseSSE();  // else it is needed for the next battle
}

// For a battle that was played before the client was started anew: the casino's history tells no scores.
void BattleController::TellFromBooks(const StaticBattleData& rules, std::function<void()> leave) const {
  bool hasWon = result->WinUserId == CurrentPlayer(), isDraw = !result->WinUserId;
  IPopup* popup = ShowPopup(PopupData::Universal,
                            hasWon   ? "Battles_Won_title"
                            : isDraw ? "Battles_Feature_73"
                                     : "Battles_Feature_60",
                            "Battles_Cost", {"Battles_Result_button"});
  if (!popup) return;
  Decimal amount = hasWon ? result->WinPrize.Amount : rules.LostBy(isDraw);
  std::string sum = wallet::RatesText({{amount, rules.Price.Currency}});
  popup->UpdateMainText(amount > 0 ? Format(Term(hasWon ? "Battles_Gain" : "Battles_Cost"), sum) : "");
  WhenPopupGone(popup, std::move(leave));
}

// Whoever goes while the last spin is shown, or straight from the cashier, hears the end all the same.
void BattleController::TellWaitingResult() {
  for (const WebSocketMessage& told : held)
    if (told.Type == WebSocketMessageType::FinishBattle)
      if (auto data = told.As<FinishBattleData>(); data && data->Id == battle->Id) result = *data;
  if (result) ShowEndBattlePopup();
}

void BattleController::ShowGiveUpPopup(FeatureWidgetType clicked) {
  if (clicked != FeatureWidgetType::BattleSurrender || !isBattleNow) return;
  IPopup* popup = ShowPopup(PopupData::BattlePopup, "Battles_Feature_49", "Battles_Feature_50", {"Battles_Feature_15"},
                            PopupButton{"Battles_Feature_51", WhileAlive(this, [this] { OnClickSurrender(); })});
  std::string stake = wallet::RatesText({{battle->Config.Stake(), battle->Config.Price.Currency}});
  if (popup) popup->UpdateMainText(Format(Term("Battles_Feature_50"), stake));
}

void BattleController::OnClickSurrender() {
  if (!battle || result) return;
  const auto& bid = Lobby()->Bid();
  auto answered = WhileAlive(this, [this](const ReqEvtArgs& answer) {
    if (!answer.IsSuccessResponse()) {
      LookForEnd();
      return TellRefusal(answer);
    }
    if (answer.parsedContent.Has("winUserId"))
      OnFinish(ReadRecord<FinishBattleData>(answer.parsedContent));  // else it comes over the line
  });
  Lobby()->GiveUp(bid ? bid->IdBid : battle->Id, answered,
                  WhileAlive(this, [this](const ReqEvtArgs&) { LookForEnd(); }));
}

// ---- what they tell one another

void BattleController::SendEmoji(EmojiType emoji) {
  std::string query = EmojiQuery(emoji);
  if (query.empty() || !battle || !GetController<INetworkTransportSystem>()) return;
  Ask(Quietly(BattleRequests::PostSendEmoji(query)));
  Analytic::Send({"mq_battle_emojiSend",
                  {{"spin", battle->Spins},
                   {"bet", battle->Bet},
                   {"typeEmoji", NameOf(emoji)},
                   {"game", NameOf(battle->GameType)},
                   {"battleID", battle->Id}}});
}

void BattleController::ReceiveEmoji(const WebSocketMessage& message) {
  if (!isBattleNow) return;
  if (!message.Data.IsObject()) return MQLogger::LogError("EmojiData is null");
  EmojiType emoji = ReadEmoji(message.Data["type"].Text());
  hud->ShowMessageReceiver(emoji);
  Analytic::Send({"mq_battle_emojiReceived",
                  {{"spin", battle->Spins},
                   {"bet", battle->Bet},
                   {"typeEmoji", emoji},
                   {"game", NameOf(battle->GameType)},
                   {"battleID", battle->Id}}});
}

}  // namespace features::battles
