#include "models/PlayerModel.h"

#include "api/requests/SignInRequests.h"
#include "core/EventBusController.h"
#include "core/events/DemoUserEvent.h"
#include "engine/base/Change.h"
#include "engine/data/Field.h"
#include "engine/files/SecureStorage.h"

namespace models {
namespace {

template <class T> bool Take(const Json& from, const char* key, T& held) {
  return !from[key].IsNull() && Change(held, ReadValue<T>(from[key]));
}

// An empty one would leave no way to renew the session.
bool TakeToken(const Json& from, const char* key, std::string& held) {
  return from[key].IsText() && !from[key].Text().empty() && Take(from, key, held);
}

// The answer to a sign-in brings tokens and an id, but no "demo": only the routes that begin or renew a session send
// it. So such an answer means that the player is a guest no longer.
bool LetsMemberIn(const Json& answer, const std::string& route) {
  bool isSession = route == SignInRequests::authentication || route == SignInRequests::refresh;
  return !isSession && answer.Has("accessToken") && answer["userId"].Int() > 0 && answer["demo"].IsNull();
}

}  // namespace

PlayerModel::PlayerModel() { IPlayer::Current = static_cast<IPlayer*>(this); }

bool PlayerModel::IsDamaged(const Json& answer) {
  const Json& demo = answer["demo"];
  return !demo.IsNull() && demo.Type() != Json::Kind::Bool;
}

void PlayerModel::Parse(const ReqEvtArgs& args, const RequestInfo& request) {
  if (!args.IsSuccessResponse()) return;
  const Json& body = args.parsedContent;
  long long former = CurrentPlayer();
  const bool letsIn = LetsMemberIn(body, request.route);
  if (letsIn) isPassing = false;
  if (TakeToken(body, "accessToken", accessToken) || letsIn) Keep(accessTokenPrefsKey, accessToken, letsIn);
  bool changed = TakeToken(body, "refreshToken", refreshToken);
  // Servers may renew it with every refresh: an old one would sign the player out at the next start.
  if (changed || letsIn) Keep(refreshTokenPrefsKey, refreshToken, letsIn);
  // An unreadable "demo" must not turn a member into a guest, or a guest into a member.
  if (!IsDamaged(body)) changed |= Take(body, "demo", demo);
  if (letsIn) changed |= Change(demo, false);
  const bool saysWho = letsIn || body["demo"].Type() == Json::Kind::Bool;
  if (saysWho && body.Has("accessToken")) Keep(guestPrefsKey, demo ? "1" : "", false);
  // An answer may name other players too. The player's own id comes together with tokens.
  if ((former <= 0 || body.Has("accessToken")) && body["userId"].Int() > 0) changed |= Take(body, "userId", userId);
  changed |= Take(body, "remoteService", remoteService);
  if (!changed) return;
  AnnounceOther(former);
  if (remoteService.empty()) remoteService = "default";
  if (std::exchange(prevDemo, demo) != demo) {
    DemoUpdated.Raise(demo);
    EventBusController::Publish(DemoUserEvent{});
  }
  ModelUpdated.Raise();
}

// When a player signs in, the key store may still hold the tokens of another one and not answer just now. They don't
// count any more: the next start would sign the other one in, without a word.
void PlayerModel::Keep(const char* key, const std::string& token, bool isOfOtherPlayer) const {
  if (isPassing) return;
  if (isOfOtherPlayer) SecureStorage::Shared().Disown(key);
  SecureStorage::Shared().Set(key, token);
}

void PlayerModel::AnnounceOther(long long former) const {
  if (former != -1 && CurrentPlayer() != former) Changed.Raise();
}

void PlayerModel::LoadTokens() {
  accessToken = SecureStorage::Shared().Get(accessTokenPrefsKey);
  refreshToken = SecureStorage::Shared().Get(refreshTokenPrefsKey);
  isPassing = false;
}

bool PlayerModel::HasGuestsTokens() const { return !SecureStorage::Shared().Get(guestPrefsKey).empty(); }

void PlayerModel::UpdateModel() {
  std::string stored = SecureStorage::Shared().Get(refreshTokenPrefsKey);
  if (stored == refreshToken) return;
  refreshToken = std::move(stored);
  ModelUpdated.Raise();
}

void PlayerModel::SetToken(const std::string& newToken, long long newUserId, bool isDemo) {
  long long former = CurrentPlayer();
  accessToken = refreshToken = newToken;
  userId = newUserId;
  prevDemo = demo = isDemo;
  AnnounceOther(former);
  DemoUpdated.Raise(isDemo);
  SecureStorage::Shared().Set(accessTokenPrefsKey, accessToken);
  ModelUpdated.Raise();
}

void PlayerModel::ResetModel() {
  long long former = CurrentPlayer();
  accessToken.clear();
  refreshToken.clear();
  remoteService.clear();
  demo = true;
  prevDemo.reset();
  userId = -1;
  AnnounceOther(former);
  ModelReset.Raise();
}

void PlayerModel::ResetAllListeners() {
  ModelUpdated.Clear();
  ModelReset.Clear();
  DemoUpdated.Clear();
}

}  // namespace models
