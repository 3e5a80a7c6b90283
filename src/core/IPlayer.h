#pragma once
#include <string>

#include "core/ModelEvents.h"

namespace core {

// The player, as the rooms below `models` see it. `Current` is the player model, which outlives restarts of the scenes;
// those empty the registry of managers.
class IPlayer : public virtual ModelEvents {
 public:
  virtual ~IPlayer() = default;
  virtual const std::string& AccessToken() const = 0;
  virtual const std::string& RefreshToken() const = 0;
  virtual bool Demo() const = 0;  // a guest, not signed in
  virtual long long UserId() const = 0;
  virtual const std::string& RemoteService() const = 0;  // empty until the server named one

  Event<bool> DemoUpdated;

  static inline Ref<IPlayer> Current;
  // Another player has signed in, or the player has signed out. Subscribers drop what belonged to the one before.
  // Raised before anything is stored or asked for the new one.
  static inline Event<> Changed;
};

// True for a guest, and until the casino has said who plays.
inline bool IsDemo() { return !IPlayer::Current || IPlayer::Current->Demo(); }

// The id of the user who plays; 0 for any guest, -1 until the casino has said it.
inline long long CurrentPlayer() {
  long long id = IPlayer::Current ? IPlayer::Current->UserId() : -1;
  return id != -1 && IsDemo() ? 0 : id;
}

// The token that requests are sent with; empty until the casino has given one.
inline std::string CurrentToken() { return IPlayer::Current ? IPlayer::Current->AccessToken() : ""; }

}  // namespace core
