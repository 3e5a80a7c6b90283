#pragma once
#include <optional>
#include <string>

#include "core/IPlayer.h"
#include "models/IParsable.h"

namespace models {

// Who the player is to the casino. Both tokens also stand in the protected storage, so that the next start finds them.
class PlayerModel : public Owner, public IParsable, public IPlayer {
 public:
  PlayerModel();

  const std::string& AccessToken() const override { return accessToken; }
  const std::string& RefreshToken() const override { return refreshToken; }
  bool Demo() const override { return demo; }  // nobody has signed in
  long long UserId() const override { return userId; }
  const std::string& RemoteService() const override { return remoteService; }

  void LoadTokens();             // of the last run; announces nothing
  bool HasGuestsTokens() const;  // nobody had signed in when they were stored
  // A member whose session can't be renewed just now goes on as a guest: his own tokens stay in the protected storage
  // until somebody signs in, so the next start is his again.
  void PassAsGuest() { isPassing = true; }
  bool IsPassing() const { return isPassing; }
  void SetToken(const std::string& newToken, long long newUserId, bool isDemo);  // from the page that holds a web build

  static bool IsDamaged(const Json& answer);  // "demo" is there, but doesn't say whether this is a guest
  void Parse(const ReqEvtArgs& args, const RequestInfo& requestInfo) override;
  void UpdateModel() override;  // takes the refresh token that others stored
  void ResetModel() override;   // leaves the protected storage alone
  void ResetAllListeners() override;

  Event<> ModelReset;

  static constexpr const char* accessTokenPrefsKey = "access_token";
  static constexpr const char* refreshTokenPrefsKey = "reftresh_token";
  static constexpr const char* guestPrefsKey = "is_guest";

 private:
  void Keep(const char* key, const std::string& token, bool isOfOtherPlayer) const;
  void AnnounceOther(long long former) const;

  std::string accessToken, refreshToken, remoteService;
  bool demo = true, isPassing = false;
  std::optional<bool> prevDemo;  // as last announced: the first answer after a reset announces it in any case
  long long userId = -1;
};

}  // namespace models
