#pragma once
#include "core/ModelEvents.h"

namespace core {

// What the floors below the models ask of the player. The player model stands in `Current` as long as it lives: it
// survives restarts of the scenes, which empty the registry of managers.
class IPlayer : public virtual ModelEvents {
 public:
  virtual ~IPlayer() = default;
  virtual const std::string& AccessToken() const = 0;
  virtual const std::string& RefreshToken() const = 0;
  virtual bool Demo() const = 0;  // nobody has signed in
  virtual long long UserId() const = 0;
  virtual const std::string& RemoteService() const = 0;  // empty until the server named one

  Event<bool> DemoUpdated;

  static inline Ref<IPlayer> Current;
  // Somebody else plays from now on: whoever holds what belonged to the one before lets it go. Raised before anything
  // is taken or asked for the new one.
  static inline Event<> Changed;
};

// Nobody has signed in.
inline bool IsDemo() { return !IPlayer::Current || IPlayer::Current->Demo(); }

// Who plays: a user, 0 for everybody without a name, -1 before the casino has said it.
inline long long CurrentPlayer() {
  long long id = IPlayer::Current ? IPlayer::Current->UserId() : -1;
  return id != -1 && IsDemo() ? 0 : id;
}

// What a request signs itself with; empty before the first sign-in.
inline std::string CurrentToken() { return IPlayer::Current ? IPlayer::Current->AccessToken() : ""; }

}  // namespace core
