/*
 * Follows the jackpots of single games: it prepares the view when a game opens, adds chances as
 * bets are taken, tells the player about changes and keeps each jackpot's progress up to date.
 * Progress runs in a circle: Take stores a record and starts a wait, the wait ends in a request,
 * and its answer goes back to Take. The poll map holds one entry per jackpot, and removing it ends
 * the circle. What the player was already told is kept in the preferences, so it outlives the
 * session.
 */
#include "features/jackpots/collectable/CollectableJackpotController.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/names/PageId.h"
#include "core/names/RemoteConfigParam.h"
#include "core/prefs/CustomPrefsManager.h"
#include "core/time/ServerClock.h"
#include "engine/base/Format.h"
#include "engine/data/CountedWord.h"
#include "engine/data/Localization.h"
#include "features/jackpots/JackpotRequests.h"
#include "features/jackpots/collectable/CollectableJackpotView.h"
#include "play/page/GamePage.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/NetworkErrorsManager.h"
#include "shell/pages/IPageNavigator.h"

namespace features::jackpots {
namespace {

const Component::Known<CollectableJackpotController> known;

// The last jackpot and the shown error are kept per game, the chances per jackpot.
std::string LastJackpotKey(GameName game) { return "LastJackpotId_" + GameOf(game).server; }
std::string ChancesKey(int jackpotId) { return "CollectableJackpotChances_" + std::to_string(jackpotId); }
std::string ErrorShownKey(GameName game) { return "PlayErrorPopupShown_" + GameOf(game).server; }
int Kept(const std::string& key, int fallback) {
  return CustomPrefsManager::Instance().GetPref(key, fallback, PrefsDataType::Custom);
}
void Keep(const std::string& key, int value) {
  CustomPrefsManager::Instance().SetPrefValue(key, value, PrefsDataType::Custom);
}

// One game's requests go without its name.
std::string ApiGameType(GameName game) { return GameOf(game).id == "gorvessa" ? "" : GameOf(game).server; }

void OpenLobby() { OpenPage(PageId::GameSelector); }

// "CollectableJackpot_popup_BetsBlocked_Title" and so on. False: nobody saw it.
bool ShowWord(const std::string& name, bool leadsToLobby, int count = 0) {
  auto* popups = GetController<IPopupManager>();
  // Callers note a message as told only when this function returns true, so one that couldn't be
  // shown gets another chance.
  if (IsDemo() || !popups) return false;
  auto word = [&](const char* part) { return Term("CollectableJackpot_popup_" + name + part); };
  IPopup* popup = popups->Show(PopupData::CollectableJackpot);
  popup->UpdateTitle(word("_Title"));
  // The count is passed twice, as a number and as the word that agrees with it.
  popup->UpdateMainText(Format(word("_MainText"), count, CountedWord("JackpotChances", count)));
  popup->UpdateButtonText(0, word("_Button"));
  popup->EnableButton(1, false);
  if (leadsToLobby) popup->AddButtonCallback(0, std::function<void()>(OpenLobby));
  return true;
}

}  // namespace

void CollectableJackpotController::OnStart() {
  if (auto* remote = GetController<RemoteConfig>())
    remote->RemoteValuesReceived.Subscribe(this, &CollectableJackpotController::ReadConfigs);
  if (auto* errors = GetController<NetworkErrorsManager>())
    errors->JackpotChanged.Subscribe(this, &CollectableJackpotController::OnJackpotChanged);
  IPlayer::Changed.Subscribe(this, [this] {
    // Both maps hold what was told to the former player.
    progress.clear();
    active.clear();
  });
  EventBusController::On<GameOpened>().Subscribe(this, &CollectableJackpotController::OnGameOpened);
  EventBusController::On<BetTaken>().Subscribe(this, &CollectableJackpotController::OnBetTaken);
  EventBusController::On<GameClosed>().Subscribe(this, [this](const GameClosed&) {
    if (shown) shown->OnDeactivate();
  });
  // Values may have arrived before the subscription, so they are also read once now.
  ReadConfigs();
}

void CollectableJackpotController::ReadConfigs() {
  if (auto* remote = GetController<RemoteConfig>())
    configs =
        remote
            ->GetDeserializableJsonValue<CollectableJackpotRemoteConfigs>(RemoteConfigParam::CollectableJackpotConfigs)
            .configs;
}

CollectableJackpotRemoteConfig CollectableJackpotController::GetConfig(int jackpotId) const {
  // The jackpot's own entry wins, then the entry with id -1 that serves all others; without
  // either, the built-in values below apply.
  for (int id : {jackpotId, -1})
    if (auto found = std::ranges::find(configs, id, &CollectableJackpotRemoteConfig::jackpotId); found != configs.end())
      return *found;
  auto usual = Default<CollectableJackpotRemoteConfig>();
  usual.delayBeforeProgressRequest = 5;
  usual.keepWaitingProgressPeriod = 30;
  usual.chancesNextPageSize = 60;
  return usual;
}

// ---- in a game

void CollectableJackpotController::OnGameOpened(const GameOpened& opened) {
  const auto& jackpot = opened.data.jackpotData;
  bool isRunning = jackpot && jackpot->isRunning;
  // Hidden views are searched too, so one that the game brings along is used instead of building a
  // second.
  shown = opened.root.GetBelow<CollectableJackpotView>(Inactive::Include);
  if (!isRunning) {
    if (shown) shown->DisableView();  // the game goes on without it
    return;
  }
  if (!shown) {
    Object* place = opened.root.Child("JackpotPlace");  // where the game's own things leave room
    shown = view.Build<CollectableJackpotView>(place ? place : &opened.root);
  }
  // Take may run before CheckPopup notes which game the jackpot belongs to, because its wait lasts
  // at least five seconds before the game is needed for a request.
  Take(jackpot->progress, true);
  CheckPopup(*jackpot, opened.page.Name());
  // This follows CheckPopup, which has to compare with the last jackpot id before the answer here
  // replaces it.
  GetCurrentActiveJackpot(opened.page.Report().ServerId());
  if (shown) shown->Init(*jackpot, opened.page.Name());
}

// One chance for each price that the bet has begun.
void CollectableJackpotController::OnBetTaken(const BetTaken& taken) {
  const auto& data = taken.page.PageProxy()->GetLobbyGameData();
  if (IsDemo() || !shown || !data || !data->jackpotData || !data->jackpotData->isRunning) return;
  // Rounding goes up: a bet of 2.5 at a price of 1 gives 3 chances, a bet of exactly 1 gives 1. A
  // bet of zero gives none and is skipped below.
  Decimal chances = taken.bet.DividedBy(data->jackpotData->chancePrice, 0, Rounding::Ceiling);
  if (chances > 0) shown->IncreaseChances(static_cast<int>(chances.ToDouble()));
}

std::optional<float> CollectableJackpotController::Collected() const {
  // No value means that no active view exists, which differs from a progress of zero.
  return shown && shown->Host()->IsActive() ? std::optional(shown->CollectedProgress()) : std::nullopt;
}

void CollectableJackpotController::CheckPopup(const CollectableJackpotData& data, GameName game) {
  // The game is noted for guests as well: progress requests look it up by jackpot, and
  // OnJackpotChanged uses the current one.
  currentGame = games[data.jackpotId] = game;
  if (IsDemo()) return;  // it would count as told, and the player would never read it after signing in
  std::string blocked = "BetsBlockedPopupShown_" + std::to_string(data.jackpotId);
  int last = Kept(LastJackpotKey(game), -1);
  if (data.finished) {
    // The block is told once per jackpot, and noted only if the popup was really shown.
    if (Kept(blocked, 0) != 1 && ShowWord("BetsBlocked", false)) Keep(blocked, 1);
  } else if (data.active && last != data.jackpotId) {
    // A new jackpot may have settings of its own; ReadConfigs runs again when the values arrive.
    if (auto* remote = GetController<RemoteConfig>()) remote->UpdateRemoteValues();
    // After a jackpot change reported during play the player already knows, so the start isn't
    // announced a second time.
    if (data.chancesCount == 0 && Kept(ErrorShownKey(game), 0) != 1) ShowWord("NewJackpotStarted", false);
    // If jackpot 7 was last and 8 opens with 12 chances, the popup tells of 12 carried over. With
    // -1 no earlier jackpot is known, so nothing can have moved.
    if (data.chancesCount > 0 && last != -1 && last < data.jackpotId)
      ShowWord("ChancesTransfer", false, data.chancesCount);
  }
  // Written only after the comparisons above, which need the old id.
  Keep(LastJackpotKey(game), data.jackpotId);
  // The note silences one opening only; the next new jackpot is announced again.
  Keep(ErrorShownKey(game), 0);
}

void CollectableJackpotController::OnJackpotChanged(bool isNew) {
  auto* popups = GetController<IPopupManager>();
  // Jackpots aren't for guests: one reads only that this game can't go on.
  if (IsDemo() && popups) popups->ShowErrorPopUp(Term("SomethingGoesWrong"), OpenLobby);
  // For guests ShowWord returns false, so nothing is noted for them. For others the note keeps
  // CheckPopup from repeating the news when the game is opened again.
  if (ShowWord(isNew ? "JackpotChangedInGame" : "NotConfigured", true)) Keep(ErrorShownKey(currentGame), 1);
  JackpotChanged.Raise(isNew);
}

void CollectableJackpotController::GetCurrentActiveJackpot(const std::string& serverId) {
  GameName game = GameOf(serverId).number;
  current.Ask(Quietly(JackpotRequests::GetCurrentActiveCollectableJackpot(serverId)),
              [this, game](const ReqEvtArgs& answer) {
                // An answer without a jackpot id is passed over like a failure: an earlier record
                // stays and nobody is notified.
                if (!answer.IsSuccessResponse() || !answer.parsedContent.Has("jackpotId")) return;
                // The record is stored before the event, so listeners find it through
                // CurrentActiveJackpot.
                active.insert_or_assign(game, ReadRecord<CollectableJackpotData>(answer.parsedContent));
                if (!IsDemo()) Keep(LastJackpotKey(game), active.at(game).jackpotId);
                ActiveJackpotReceived.Raise(game);
              });
}

const CollectableJackpotData* CollectableJackpotController::CurrentActiveJackpot(GameName game) const {
  auto found = active.find(game);
  return found == active.end() ? nullptr : &found->second;
}

// ---- its progress

const CollectableJackpotProgress* CollectableJackpotController::ProgressOf(int jackpotId) const {
  // Null means that nothing was received yet for this jackpot; the pointer leads into the map and
  // is lost when the player changes.
  auto found = progress.find(jackpotId);
  return found == progress.end() ? nullptr : &found->second;
}

void CollectableJackpotController::Take(const CollectableJackpotProgress& record, bool isHandedIn) {
  const CollectableJackpotProgress* held = ProgressOf(record.jackpotId);
  // Periods are told apart by their start. A record with the same start is the old one again, and
  // listeners aren't called for it.
  bool isNew = !held || held->periodStart != record.periodStart;
  progress.insert_or_assign(record.jackpotId, record);
  if (isNew) ProgressUpdated.Raise(record);
  // The former wait ends before a new one takes its place, so a jackpot isn't polled twice over.
  StopWaitingProgress(record.jackpotId);
  // A record handed in by an opening game waits for its announced time even if it is known; only a
  // repeated answer from the casino gets the plain pause.
  polls[record.jackpotId] = CoFollow(record, !isNew && !isHandedIn);
}

// Until the casino announces the next period; while it still tells the old one, a while longer. By the real clock, also
// when a game runs faster.
Routine CollectableJackpotController::CoFollow(CollectableJackpotProgress record, bool isKnown) {
  // The record is taken by value because the wait outlasts the caller's copy and the map entry it
  // may come from.
  auto config = GetConfig(record.jackpotId);
  if (isKnown) {
    // A configured period of 0 still waits 5 seconds, so the casino isn't asked without pause.
    co_await RealSeconds(std::max(5, config.keepWaitingProgressPeriod));
  } else {
    // The clock is looked at every 5 seconds. With the next update at 12:00:00 and a delay of 5,
    // the request goes out at the first look from 12:00:05 on. Without an announced time one wait
    // is enough.
    do co_await RealSeconds(5);
    while (!record.nextUpdateTime.IsDefault() &&
           ServerNow() < record.nextUpdateTime.AddSeconds(config.delayBeforeProgressRequest));
  }
  AskForProgress(record.jackpotId);
}

void CollectableJackpotController::AskForProgress(int jackpotId) {
  auto answered = WhileAlive(this, [this, jackpotId](const ReqEvtArgs& answer) {
    // The entry stays in the map while the request is under way, though its wait is over; its
    // absence means that nobody wants the answer.
    if (!polls.contains(jackpotId)) return;  // the game was closed meanwhile
    if (!answer.IsSuccessResponse()) {
      // A failure keeps the circle going with the longer pause. If no record is held any more, no
      // new wait is started.
      if (const auto* held = ProgressOf(jackpotId)) polls[jackpotId] = CoFollow(*held, true);
      return;
    }
    auto record = ReadRecord<CollectableJackpotProgress>(answer.parsedContent);
    // An answer without a usable id belongs to the jackpot that was asked for; stored under -1, it
    // would never be found.
    if (record.jackpotId == -1) record.jackpotId = jackpotId;
    Take(record, false);
  });
  Ask(Quietly(JackpotRequests::GetCollectableJackpotProgress(jackpotId, ApiGameType(games[jackpotId]))), answered);
}

void CollectableJackpotController::StopWaitingProgress(int jackpotId) {
  auto poll = polls.find(jackpotId);
  if (poll == polls.end()) return;
  // The routine is stopped before its entry goes; an answer still on its way is turned down by the
  // check in AskForProgress.
  poll->second.Stop();
  polls.erase(poll);
}

// ---- for the page

void CollectableJackpotController::GetHistory(GameName game,
                                              std::function<void(std::optional<CollectableJackpotsHistory>)> told) {
  history.Ask(
      Quietly(JackpotRequests::GetCollectableJackpotsHistory(GameOf(game).server)), [told](const ReqEvtArgs& answer) {
        // The caller is told of a failure as well, as an empty optional, so the page can tell it
        // from an empty history.
        told(answer.IsSuccessResponse() ? std::optional(ReadRecord<CollectableJackpotsHistory>(answer.parsedContent))
                                        : std::nullopt);
      });
}

void CollectableJackpotController::GetChancesPage(int jackpotId, GameName game, int size, int firstIndex,
                                                  const std::string& filter,
                                                  std::function<void(std::optional<CollectableJackpotChances>)> told) {
  // Guests get the same empty result at once, before this call returns and without a request.
  if (IsDemo()) return told({});
  chances.Ask(
      Quietly(JackpotRequests::GetCollectableJackpotChances(jackpotId, size, firstIndex, filter, ApiGameType(game))),
      [told](const ReqEvtArgs& answer) {
        told(answer.IsSuccessResponse() ? std::optional(ReadRecord<CollectableJackpotChances>(answer.parsedContent))
                                        : std::nullopt);
      });
}

void CollectableJackpotController::LetGo() {
  // Only the page's own questions are dropped; the polling of progress goes on.
  history.LetGo();
  chances.LetGo();
}

// ---- the player's chances

int CollectableJackpotController::KnownChances(int jackpotId) { return Kept(ChancesKey(jackpotId), 0); }

void CollectableJackpotController::KeepChances(int jackpotId, int count) { Keep(ChancesKey(jackpotId), count); }

}  // namespace features::jackpots
