/*
 * Keeps the latest short and full answers about wins and tells the views when they change.
 * UpdateServerInfo asks for both, UpdateFull for the full one alone. With the test switch on, both
 * are made up on the spot and read by the same records as real answers, so the views can't tell
 * the difference.
 */
#include "lobby/leaderboards/LeaderboardsManager.h"

#include "api/Asking.h"
#include "core/time/ServerClock.h"
#include "engine/base/Text.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace lobby {
namespace {

const Component::Known<LeaderboardsManager> known;

}  // namespace

void LeaderboardsManager::OnCreate() {
  GetModel<LobbyModel>()->LeaderboardsDisplayed.Subscribe(this, &LeaderboardsManager::OnDisplayed);
}

bool LeaderboardsManager::IsLeaderboardsDisplayed() const {
  return useTestDataForTickers || GetModel<LobbyModel>()->IsLeaderboardDisplayed();
}

void LeaderboardsManager::SetUseTestDataForTickers(bool on) {
  // The switch must turn before the event, because listeners ask IsLeaderboardsDisplayed at once.
  // After switching off, the sample wins stay until the casino's answers replace them.
  useTestDataForTickers = on;
  DisplayChanged.Raise();
  UpdateServerInfo();
}

// As the casino would say it: some games have won in the last minutes.
Json LeaderboardsManager::SampleAnswer() {
  Json wins;
  double amount = 12.5;
  long long when = ServerNow().ToUnixMs();
  for (const core::Game& game : core::Games()) {
    // Takes the first 12 games that are not merely announced.
    if (game.isAnnounced || wins.Size() == 12) continue;
    // Each win is 1.8 times the one before and a minute older: 22.5, then 40.5, then 72.9.
    amount *= 1.8;
    when -= 60'000;
    wins.Add(Json::Object({{"game", Upper(game.server)}, {"amount", amount}, {"recorded", when}}));
  }
  Json top = Json::Object({{"game", wins.Items().front()["game"]}, {"totalWins", amount}});
  return Json::Object(
      {{"topEntries", wins}, {"ticker", wins}, {"weeklyTop", wins}, {"monthlyTop", wins}, {"topGame", top}});
}

void LeaderboardsManager::UpdateServerInfo() {
  if (useTestDataForTickers) {
    shortData = ReadRecord<ShortResponse>(SampleAnswer());
    ShortChanged.Raise();
    return UpdateFull();
  }
  Request question = Quietly(Make(GET, {"LeaderboardShortInfo", "/api/v2/leaderboards/short"}));
  Ask(question, WhileAlive(this, [this](const ReqEvtArgs& answer) {
        // A failed or misshapen answer changes nothing and raises no event, so the tile keeps its
        // earlier wins.
        if (!answer.IsSuccessResponse() || !answer.parsedContent.IsObject()) return;
        shortData = ReadRecord<ShortResponse>(answer.parsedContent);
        ShortChanged.Raise();
      }));
  // Doesn't wait for the short answer, so neither depends on the success of the other.
  UpdateFull();
}

void LeaderboardsManager::UpdateFull() {
  if (useTestDataForTickers) {
    fullData = ReadRecord<FullResponse>(SampleAnswer());
    return FullChanged.Raise();
  }
  Ask(Quietly(Make(GET, {"LeaderboardFullInfo", "/api/v2/leaderboards/full"})),
      WhileAlive(this, [this](const ReqEvtArgs& answer) {
        // Unlike the short question, this one reports its failure, so that the page can replace
        // its loading note. An earlier full answer is kept.
        if (!answer.IsSuccessResponse() || !answer.parsedContent.IsObject()) return FullFailed.Raise();
        fullData = ReadRecord<FullResponse>(answer.parsedContent);
        FullChanged.Raise();
      }));
}

}  // namespace lobby
