#include "features/account/signin/AuthChecker.h"

#include "core/IPlayer.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "engine/files/Preferences.h"
#include "engine/scene/World.h"
#include "lobby/filter/FavoritesButtonController.h"
#include "models/GameData.h"
#include "models/ProfileModel.h"
#include "shell/pages/Covers.h"
#include "shell/pages/IPageNavigator.h"

namespace features::account {
namespace {

const Component::Known<AuthChecker> known;

constexpr const char* loginCount = "login_count";

// Whose sign-in was counted since the program was opened. The client begins anew for another language, too.
struct Counted {
  long long player = 0;
};

}  // namespace

void AuthChecker::OnStart() {
  if (!IsDemo() && World::Current().Service<Counted>().player != CurrentPlayer()) OnSignedIn();
}

void AuthChecker::OnSignedIn() {
  World::Current().Service<Counted>().player = CurrentPlayer();
  Count();
  check.Stop();
  check = CheckLoginCount();
}

void AuthChecker::Count() {
  Preferences::Shared().Set(loginCount, Preferences::Shared().GetInt(loginCount) + 1);
  Preferences::Shared().Save();
}

bool AuthChecker::ShouldAttachEmail() const {
  auto* profile = GetModel<ProfileModel>();
  return !IsDemo() && profile->IsLoaded && profile->ProfileData.Email.empty() &&
         Preferences::Shared().GetInt(loginCount) > 1 && CountryContainer::Current().isAttachEmailPageAvailable;
}

// A moment after each sign-in, if the player is in the lobby then. There it waits while something lies over it, and while
// he looks for a game.
Routine AuthChecker::CheckLoginCount() {
  auto isBusy = [] {
    return IsInLobby() && (lobby::IsLookingForGame() ||
                           IsCoveredBy({Cover::Popup, Cover::WebPage, Cover::Menu, Cover::LoadingScreen}));
  };
  co_await Until([] { return GetModel<ProfileModel>()->IsLoaded; });
  do {
    co_await Until([isBusy] { return !isBusy(); });
    co_await Seconds(1);
  } while (isBusy());
  if (IsInLobby() && ShouldAttachEmail()) OpenPage(PageId::AttachEmail);
}

}  // namespace features::account
