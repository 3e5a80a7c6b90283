#include "features/account/signin/AuthorizationController.h"

#include "api/Asking.h"
#include "api/requests/SignInRequests.h"
#include "core/Analytic.h"
#include "core/IFingerprint.h"
#include "core/RemoteConfig.h"
#include "core/games/Game.h"
#include "core/market/CountryContainer.h"
#include "core/names/PageId.h"
#include "core/pages/ServerActionPageMapping.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "engine/motion/Tween.h"
#include "features/account/signin/AuthChecker.h"
#include "features/account/signin/AuthorizationPage.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerModel.h"
#include "play/interfaces/ITurboGameManager.h"
#include "services/popups/ShowPopup.h"
#include "services/popups/WhenPopupShown.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/IPageNavigator.h"
#include "shell/session/UserDataRefresher.h"

namespace features::account {
namespace {

const Component::Known<AuthorizationController> known;

constexpr const char* installationStatusKey = "application_is_installed";
constexpr const char* linkKey = "PageAfterAuthorization";
constexpr float keyStoreTime = 3, passwordTime = 60, longestWait = 10;  // seconds

// The page that a link asked for before the player had signed in.
void ForgetSavedPage() {
  Preferences& saved = Preferences::Shared();
  saved.Delete(linkKey);
  saved.Delete("PageAfterAuthorizationParam");
  saved.Save();
}

void ActivateSavedPage() {
  auto page = static_cast<PageId>(Preferences::Shared().GetInt(linkKey));
  std::string param = Preferences::Shared().GetText("PageAfterAuthorizationParam");
  ForgetSavedPage();
  if (page != PageId::None)
    OpenPage(page, param.empty() ? Param() : Param(param), ServerActionPageMapping::IsOverlappedPage(page));
}

void ShowLoader(bool on) {
  auto* loader = GetController<IGameLoader>();
  if (!loader) return;
  if (on) loader->Activate({});
  else loader->Deactivate();
}

}  // namespace

void StepsPage::OnCreate() {
  DefaultPage::OnCreate();
  for (auto* page : GetAllBelow<AuthorizationPage>()) authPages.emplace_back(page);
}

void StepsPage::Activate(const Param& param) {
  if (!authProxy) authProxy.emplace();
  Data = {};
  for (const auto& page : authPages) page->Initialize(*this);
  DefaultPage::Activate(param);
}

void StepsPage::Deactivate() {
  bool wasActive = isActive;
  DefaultPage::Deactivate();
  Data = {};
  if (!wasActive) return;
  for (const auto& page : authPages) page->ResetFields();
}

void StepsPage::ChangeSubPage(SubPageId id) {
  if (!isActive) return;  // an answer for somebody who has left
  auto* navigator = GetController<IPageNavigator>();
  if (!navigator || !navigator->TryActivateSubPage(id, {}, true))
    MQLogger::LogError("Failed to active subPage : " + NameOf(id));
}

void AuthorizationController::OnCreate() {
  StepsPage::OnCreate();
  ControllersManager::Instance().AddController(this);
}

void AuthorizationController::Activate(const Param& param) {
  StepsPage::Activate(param);
  Analytic::Send({"mq_onetime_sign_in_open"});
}

void AuthorizationController::Deactivate() {
  StepsPage::Deactivate();
  if (IsDemo()) ForgetSavedPage();  // whoever signs in later asked for nothing
}

void AuthorizationController::CompleteSignIn(std::function<void()> signedIn) {
  ShowLoader(true);
  auto* player = GetModel<PlayerModel>();
  Ask(SignInRequests::RefreshToken(
      player->AccessToken(), player->RefreshToken(),
      WhileAlive(this, [this, signedIn](const ReqEvtArgs& answer) { OnRefreshed(answer, signedIn); }),
      CurrentFingerprint()));
}

void AuthorizationController::OnRefreshed(const ReqEvtArgs& answer, const std::function<void()>& signedIn) {
  if (answer.IsLost() || SignInRequests::EndsSession(answer)) {
    ShowLoader(false);
    if (!answer.IsLost()) return BeginAnew(answer);
    if (!isActive) return;
    TryActivateMainSubPage();
    for (const auto& page : authPages)
      if (page->IsActive()) page->ShowError("SomethingGoesWrong");
    return;
  }
  if (PlayerModel::IsDamaged(answer.parsedContent)) {  // asks again, rather than lets a member go on as a guest
    ShowLoader(false);
    ShowPopupAnyway(PopupData::ErrorConnect, "Error", "ConnectionError",
                    {"Retry", WhileAlive(this, [this, signedIn] { CompleteSignIn(signedIn); })});
    return;
  }
  if (auto* loader = GetController<IGameLoader>()) loader->HideIn(minLoaderTime);
  signedIn();
  RegisterInstall();
  GoOn();  // a game that opens now has the loading screen for itself
  CoKeepLoader();
}

// A replay that somebody shared is still on its way: its game takes the loading screen over.
Routine AuthorizationController::CoKeepLoader() {
  auto* loader = GetController<IGameLoader>();
  auto* turbo = GetController<play::ITurboGameManager>();
  while (loader && turbo && turbo->IsLoadingSharedReplay()) {
    loader->HideIn(minLoaderTime);
    co_await NextFrame();
  }
}

// The casino refuses the tokens that it has just given out. The player becomes a guest again, rather than half signed
// in.
void AuthorizationController::BeginAnew(const ReqEvtArgs& refusal) {
  auto* transport = GetController<INetworkTransportSystem>();
  transport->SessionLost.Raise(refusal);  // tells the player to sign in again
  transport->SendRequest(SignInRequests::AuthMessage({}, CurrentFingerprint()));
}

void AuthorizationController::RegisterInstall() {
  if (!CountryContainer::Current().registerInstallation || Preferences::Shared().Has(installationStatusKey)) return;
  authProxy->RegisterInstall([] {
    Preferences::Shared().Set(installationStatusKey, 1);
    Preferences::Shared().Save();
  });
}

void AuthorizationController::GoOn() {
  auto* navigator = GetController<IPageNavigator>();
  if (auto* refresher = GetController<UserDataRefresher>()) refresher->RefreshUserData();
  // The page below, or the game that the player has gone back to already, begins anew: it shows the balance of a guest.
  PageId shown = navigator->CurrentPageId();
  if (isActive || GameOf(shown)) OpenPageAnyway(shown == pageIdentifier ? parentPage : shown);
  if (GameOf(shown)) ShowPopup(PopupData::Universal, "SignedInTitle", "PlaysForMoneyNow", {"TutorialOk"});
  if (auto* checker = GetController<AuthChecker>()) checker->OnSignedIn();
  CoFollowLink();
  CoTellIfForgotten();
}

// What the page shows depends on the casino's settings and its offer, which are another player's now. As at the start
// of the client, the link waits for both, but not for ever.
Routine AuthorizationController::CoFollowLink() {
  if (!Preferences::Shared().Has(linkKey)) co_return;
  auto* remote = GetController<RemoteConfig>();
  const double latest = Time().real + longestWait;
  co_await Until([=] {
    const bool isKnown = (!remote || remote->IsRemoteValuesReceivedOrError()) && GetModel<LobbyModel>()->TilesPromo();
    return isKnown || Time().real >= latest;
  });
  ActivateSavedPage();
}

// He reads it once: at each start he would have to sign in anew, and not know why. The key store may be asking for a
// password; some never answer once he has cancelled that.
Routine AuthorizationController::CoTellIfForgotten() {
  co_await Seconds(keyStoreTime);
  const double latest = Time().real + passwordTime;
  co_await Until([=] { return SecureStorage::Shared().Lasts() || Time().real >= latest; });
  if (IsDemo() || SecureStorage::Shared().Lasts().value_or(false)) co_return;
  auto& seen = CustomPrefsManager::Instance();
  if (seen.GetPref("SignInNotKept", false, PrefsDataType::Custom)) co_return;
  WhenPopupShown(ShowPopup(PopupData::Universal, "Attention", "SignInNotKept", {"Close"}),
                 [&seen] { seen.SetPrefValue("SignInNotKept", true, PrefsDataType::Custom); });
}

}  // namespace features::account
