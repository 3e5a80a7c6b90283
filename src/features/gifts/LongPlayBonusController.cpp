/*
 * Adds up the time between results while the pauses stay short, and orders wheel spins once the
 * sum reaches the configured amount. Results come in through OnPlayAnswered, from the current game
 * or from BetTaken on a text game. What is measured stands in `played`, which ResetTimer clears as
 * a whole. Spins that were given end in Give, which announces them and confirms them when the
 * listener calls back.
 */
#include "features/gifts/LongPlayBonusController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/time/ServerClock.h"
#include "engine/data/Assets.h"
#include "play/GamesManager.h"
#include "play/page/GameEvents.h"
#include "play/page/GamePage.h"
#include "play/records/Output.h"
#include "shell/pages/PageNavigator.h"

namespace features::gifts {
namespace {

const Component::Known<LongPlayBonusController> known;

bool IsOffered() { return !IsDemo() && Remote<bool>(RemoteConfigParam::LongPlayBonusEnabled); }

// Respins, or spins of a bonus, anywhere in it.
bool HoldsMoreSpins(const Json& result) {
  // Goes down through lists and objects. The key alone counts, whatever its value: {"respins": 0}
  // is a hit too.
  return std::ranges::any_of(result.Items(), HoldsMoreSpins) ||
         std::ranges::any_of(result.Entries(), [](const auto& one) {
           return one.first == "respins" || one.first == "bonus_spins" || HoldsMoreSpins(one.second);
         });
}

}  // namespace

void LongPlayBonusController::OnStart() {
  if (auto* games = GetController<GamesManager>())
    games->CurrentGameSet.Subscribe(this, &LongPlayBonusController::OnCurrentGameSet);
  if (auto* navigator = GetController<PageNavigator>())
    navigator->ActivatingPage.Subscribe(this, &LongPlayBonusController::OnActivatingPage);
  if (auto* remote = GetController<RemoteConfig>())  // he may have a game open by then
    remote->RemoteValuesReceived.Subscribe(this, [this] {
      if (auto* games = GetController<GamesManager>()) OnCurrentGameSet(games->CurrentGame());
    });
  // On the reels it hears of each result by the game itself.
  EventBusController::On<BetTaken>().Subscribe(this, [this](const BetTaken& bet) {
    BetView* panel = bet.page.Play().Panel();
    if (panel && panel->IsTextGame() && IsOffered()) OnPlayAnswered({}, false);
  });
  IPlayer::Changed.Subscribe(this, &LongPlayBonusController::ResetTimer);
  asking.waits = confirming.waits = OtherOffers();
}

// Opening another page afterwards doesn't clear the flag; the next result does.
void LongPlayBonusController::OnActivatingPage(PageId page) { played.isPurchase |= page == PageId::Purchase; }

void LongPlayBonusController::OnCurrentGameSet(BetGame* game) {
  // The same game can come twice, as when the remote values arrive, and must not be subscribed
  // twice.
  if (lastGame) lastGame->PlayAnswered.Unsubscribe(this, &LongPlayBonusController::OnPlayAnswered);
  // Without a game `lastGame` stays as it is, so coming back to the same one isn't taken for a
  // change.
  if (!game || !IsOffered()) return;
  if (!config) LoadConfig();
  // A change of game ends the measuring only where the config forbids it, and no longer once the
  // bonus is earned.
  if (lastGame != game && config && !config->canChangeGame && !played.earned) ResetTimer();
  lastGame = game;
  const std::string& id = GameOf(game->Name()).id;  // a wheel has none
  const auto data = id.empty() ? std::nullopt : ReadDataFile("games/" + id + "/game.json");
  // A pause is allowed when the file or the entry is missing.
  seriesMayPause = !data || (*data)["seriesMayPause"].Bool(true);
  game->PlayAnswered.Subscribe(this, &LongPlayBonusController::OnPlayAnswered);
}

void LongPlayBonusController::LoadConfig() {
  auto request = [] { return Make(GET, {"LongPlayBonusConfig", "/api/v2/subscription_bonus/long_play/config_param"}); };
  configuring.Ask(request,
                  [this](const ReqEvtArgs& answer) { config = ReadRecord<LongPlayBonusConfig>(answer.parsedContent); });
}

void LongPlayBonusController::OnPlayAnswered(const Json& response, bool) {
  // Results don't count until the config has come, and an amount of zero or less turns the
  // measuring off.
  if (!config || config->inGameTimeAmount <= 0) return;
  DateTime now = ServerNow();
  if (played.started) {
    double elapsed = (now - *played.lastBetTime).TotalSeconds();
    // With a betPeriodicity of 30, a pause of 45 seconds ends the play, unless the last result
    // held more spins (up to 600) or the purchase page was opened since (up to 240).
    bool playsOn = elapsed <= config->betPeriodicity || (played.isLastSpinWithBonus && elapsed <= bonusTimeLimit) ||
                   (played.isPurchase && elapsed <= purchaseTimeOut);
    // Once the bonus is earned, even a long pause keeps the time and is added in full.
    if (!playsOn && !played.earned) return ResetTimer();  // the next result begins anew
    played.inGameTime += elapsed;
    InGameTimeUpdated.Raise();
  } else {
    played.started = now;
    TimerStarted.Raise();
  }
  played.lastBetTime = now;
  played.isPurchase = false;
  // Judged by this result for the pause that follows it.
  played.isLastSpinWithBonus = seriesMayPause && HoldsMoreSpins(play::OutputOf(response));
  // With an amount of 600 reached at 605, the next try waits for 665 seconds of play.
  if (played.inGameTime >= std::max<double>(config->inGameTimeAmount, played.nextTry)) AskForBonus();
}

// He keeps the time that he has played until the wheels have come, whatever he does meanwhile. If they don't, they are
// asked for again a minute later.
void LongPlayBonusController::AskForBonus() {
  played.nextTry = played.inGameTime + pauseBetweenTries;
  // Set by the first try only, so later tries send the same end of the time.
  if (!played.earned) played.earned = ServerNow();
  Json time = Json::Object({{"timerStart", played.started->Text("o")}, {"timerEnd", played.earned->Text("o")}});
  auto request = Quietly(Make(POST, {"LongPlayBonusData", "/api/v2/subscription_bonus/long_play/add"}, time));
  // Must be made before the order goes out, or new spins would already be in it.
  const WheelBalances before;
  // A failed balance request decides nothing, hence no value; a successful one tells whether spins
  // have come in since `before`.
  auto isDone = [before](const ReqEvtArgs& balance) -> std::optional<bool> {
    return balance.IsSuccessResponse() ? std::optional(before.Since().IsWheel()) : std::nullopt;
  };
  asking.Send(
      request, [this](const ReqEvtArgs& answer) { OnBonus(answer); }, AskForBalance(),
      [this, before](const ReqEvtArgs&) {
        if (before.Since().IsWheel()) ResetTimer();
        Give(before.Since());
      },
      {isDone, [] {}});
}

void LongPlayBonusController::OnBonus(const ReqEvtArgs& answer) {
  // An undecided answer leaves `played` alone, so the earned time isn't lost. A decided refusal
  // clears it.
  if (!answer.IsDecided()) return;
  ResetTimer();
  if (!answer.IsSuccessResponse()) return;
  const Json& body = answer.parsedContent;
  Give({ReadValue<BonusBalanceType>(body["currency"]), ReadValue<int>(body["count"])});
}

void LongPlayBonusController::Give(const GivenWheels& given) {
  if (!given.IsWheel()) return;
  Analytic::Send({"mq_long_play_bonus_given"});
  // The callback may run much later, when somebody else is playing; the spins are then left
  // unconfirmed.
  auto take = WhileAlive(this, [this, given, player = CurrentPlayer()] {
    if (player == CurrentPlayer()) confirming.Send(given.Confirmation(), {}, AskForBalance(), {});
  });
  // With nobody to show them, the spins are taken at once.
  if (BonusIssued.HasSubscribers()) BonusIssued.Raise(given, take);
  else take();
}

void LongPlayBonusController::ResetTimer() {
  played = {};
  TimerReset.Raise();
}

}  // namespace features::gifts
