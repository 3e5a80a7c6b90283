#include "models/PlayerModel.h"

#include "core/EventBusController.h"
#include "core/events/DemoUserEvent.h"
#include "engine/base/Change.h"
#include "engine/data/Field.h"
#include "engine/files/Secrets.h"

namespace models {
namespace {

template <class T>
bool Take(const Json& from, const char* key, T& held) {
  return !from[key].IsNull() && Change(held, ReadValue<T>(from[key]));
}

}  // namespace

PlayerModel::PlayerModel() { IPlayer::Current = static_cast<IPlayer*>(this); }

void PlayerModel::Parse(const ReqEvtArgs& args, const RequestInfo&) {
  const Json& body = args.parsedContent;
  if (Take(body, "accessToken", accessToken)) Secrets::Shared().Set(accessTokenPrefsKey, accessToken);
  bool changed = Take(body, "refreshToken", refreshToken);
  // Servers may renew it with every refresh: an old one would sign the player out at the next start.
  if (changed) Secrets::Shared().Set(refreshTokenPrefsKey, refreshToken);
  changed |= Take(body, "demo", demo);
  changed |= Take(body, "userId", userId);
  changed |= Take(body, "remoteService", remoteService);
  if (!changed) return;
  if (remoteService.empty()) remoteService = "default";
  if (std::exchange(prevDemo, demo) != demo) {
    DemoUpdated.Raise(demo);
    EventBusController::Publish(DemoUserEvent{});
  }
  ModelUpdated.Raise();
}

void PlayerModel::LoadTokens() {
  accessToken = Secrets::Shared().Get(accessTokenPrefsKey);
  refreshToken = Secrets::Shared().Get(refreshTokenPrefsKey);
}

void PlayerModel::UpdateModel() {
  std::string stored = Secrets::Shared().Get(refreshTokenPrefsKey);
  if (stored == refreshToken) return;
  refreshToken = std::move(stored);
  ModelUpdated.Raise();
}

void PlayerModel::SetToken(const std::string& newToken, long long newUserId, bool isDemo) {
  accessToken = refreshToken = newToken;
  userId = newUserId;
  prevDemo = demo = isDemo;
  DemoUpdated.Raise(isDemo);
  Secrets::Shared().Set(accessTokenPrefsKey, accessToken);
  ModelUpdated.Raise();
}

void PlayerModel::ResetModel() {
  accessToken.clear();
  refreshToken.clear();
  remoteService.clear();
  demo = true;
  prevDemo.reset();
  userId = -1;
  ModelReset.Raise();
}

void PlayerModel::ResetAllListeners() {
  ModelUpdated.Clear();
  ModelReset.Clear();
  DemoUpdated.Clear();
}

}  // namespace models
