#include "lobby/random/LobbyRandomGameManager.h"

#include "api/Asking.h"
#include "core/names/PageId.h"
#include "core/pages/PageNameMapping.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "lobby/random/LobbyRandomGamePanel.h"

namespace lobby {
namespace {

const Component::Known<LobbyRandomGameManager> known;
constexpr std::string_view alwaysKept = "fornavel";  // also where the lobby has no tile for it

}  // namespace

void LobbyRandomGameManager::OnCreate() {
  if (blocker) blocker->SetActive(false);
}

void LobbyRandomGameManager::GetConfig() {
  if (config || std::exchange(isAsked, true)) return;
  Request question = Quietly(Make(GET, {"LobbyRandomConfig", "/api/v2/lobby/random/config"}));
  Ask(question, WhileAlive(this, [this](const ReqEvtArgs& answer) {
        isAsked = false;
        if (answer.IsSuccessResponse()) OnConfig(answer.parsedContent);
      }));
}

void LobbyRandomGameManager::OnConfig(const Json& answer) {
  if (!answer.Has("enabled") || !answer.Has("enableRandomAfter"))
    return MQLogger::Log("LobbyRandomConfig: the answer does not contain the required keys");
  config.emplace();
  config->Enabled = answer["enabled"].Bool();
  config->EnableRandomAfter =
      ReadWhole(Json(answer["enableRandomAfter"].Int() / (answer["isEnableRandomAfter"].Bool() ? 1 : 1000)), 0);
  for (const auto& [name, weight] : answer["gameNameToWeight"].Entries()) {
    PageId page = PageNameMapping::GetPageId(Lower(name));
    if (page != PageId::None && (Lower(name) == alwaysKept || (lobbyGameContainer && lobbyGameContainer->Find(page)))) {
      config->Games.push_back(page);
      continue;
    }
    MQLogger::LogError("Disabled Random game: " + name + " - random game will be disabled!");
    config->Enabled = false;
  }
  ConfigChanged.Raise();
}

void LobbyRandomGameManager::SetRandomGameSelectionInProgress(bool on) {
  isInProgress = on;
  if (!on) {
    ++request;
    waiting.Kill();
  }
  if (blocker) blocker->SetActive(on);
}

void LobbyRandomGameManager::SelectRandomGame() {
  SetRandomGameSelectionInProgress(true);
  uint64_t own = ++request;
  auto fail = [this, own] {
    if (own == request) OnGame(PageId::None);
  };
  waiting = CallLater(this, limit, fail, TweenClock::Real);
  Ask({"LobbyRandomSelect", "/api/v2/lobby/random/select"}, WhileAlive(this, [this, own](const ReqEvtArgs& answer) {
        if (own != request) return;
        OnGame(answer.IsSuccessResponse() ? PageNameMapping::GetPageId(Lower(answer.parsedContent["name"].Text()))
                                          : PageId::None);
      }));
}

void LobbyRandomGameManager::OnGame(PageId page) {
  waiting.Kill();
  ++request;
  if (page != PageId::None && lobbyGameContainer && lobbyGameContainer->Find(page) && HasPage(page))
    return GameLoaded.Raise(page);
  MQLogger::Log("LobbyRandom: game not loaded");
  SetRandomGameSelectionInProgress(false);
  GameNotLoaded.Raise();
}

std::string LobbyRandomGameManager::PictureOf(PageId page) const {
  return LobbyImagesUtils::GetSpriteName(page, lobbyGameContainer.get());
}

std::string LobbyRandomGameManager::RandomPicture() const {
  if (!config || config->Games.empty()) return "icons/question";
  return PictureOf(Random::Shared().Pick(config->Games));
}

}  // namespace lobby
