#include "lobby/leaderboards/LeaderboardsManager.h"

#include "api/Asking.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"

namespace lobby {
namespace {

const Component::Known<LeaderboardsManager> known;

}  // namespace

void LeaderboardsManager::OnCreate() {
  GetModel<LobbyModel>()->LeaderboardsDisplayed.Subscribe(this, &LeaderboardsManager::OnDisplayed);
}

bool LeaderboardsManager::IsLeaderboardsDisplayed() const { return GetModel<LobbyModel>()->IsLeaderboardDisplayed(); }

void LeaderboardsManager::UpdateServerInfo() {
  Request question = Quietly(Make(GET, {"LeaderboardShortInfo", "/api/v2/leaderboards/short"}));
  Ask(question, WhileAlive(this, [this](const ReqEvtArgs& answer) {
        if (!answer.IsSuccessResponse() || !answer.parsedContent.IsObject()) return;
        shortData = ReadRecord<ShortResponse>(answer.parsedContent);
        ShortChanged.Raise();
      }));
}

void LeaderboardsManager::UpdateFull() {
  Ask({"LeaderboardFullInfo", "/api/v2/leaderboards/full"}, WhileAlive(this, [this](const ReqEvtArgs& answer) {
        if (!answer.IsSuccessResponse() || !answer.parsedContent.IsObject()) return FullFailed.Raise();
        fullData = ReadRecord<FullResponse>(answer.parsedContent);
        FullChanged.Raise();
      }));
}

}  // namespace lobby
