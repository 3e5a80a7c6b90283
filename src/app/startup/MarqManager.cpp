/*
 * Takes the client from its start to the main scene: sign-in, servers, version check, loading.
 * Begin waits for the fingerprint and the key store, then picks RefreshTokens, AskToUnlock or
 * Authenticate. Either kind of sign-in ends in OnLetIn, which keeps the answer in credentials and
 * goes on through UpdateHosts, OnHosts and CheckUpdates to LoaderTasks; each is reached from the
 * one before, so a failed step can be repeated without the earlier ones. The remote configuration
 * comes alongside, and only LoaderTasks waits for it. When MainScene is unloaded, the managers and
 * the models' listeners are removed.
 */
#include "app/startup/MarqManager.h"

#include "api/Asking.h"
#include "api/requests/ServiceRequests.h"
#include "api/requests/SignInRequests.h"
#include "app/startup/AppUpdater.h"
#include "app/startup/AskAtStart.h"
#include "app/startup/LoaderScene.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/LoadingAwaiter.h"
#include "core/RemoteConfig.h"
#include "core/games/IGamesManager.h"
#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "core/phone/Phone.h"
#include "core/remote/ConfigurationSegmentedDto.h"
#include "core/vendor/IVendorClient.h"
#include "core/vendor/VendorDependencyCheckerLock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/AppLifecycle.h"
#include "engine/files/SecureStorage.h"
#include "models/GameData.h"
#include "models/PlayerModel.h"
#include "services/analytics/AnalyticSender.h"
#include "services/analytics/AnalyticsClients.h"
#include "services/analytics/VendorAnalytic.h"
#include "services/device/AppIconModifier.h"
#include "services/device/FingerprintUtil.h"
#include "services/device/FirstLoginChecker.h"
#include "services/languages/LocalizeManager.h"
#include "shell/loading/LoaderCommandManager.h"
#include "shell/session/LogoutManager.h"

namespace app {
namespace {

const Component::Known<MarqManager> known;

constexpr double fingerprintTimeout = 10;
constexpr double remoteConfigTimeout = 40;

INetworkTransportSystem& Transport() { return *Ref<INetworkTransportSystem>(GetController<INetworkTransportSystem>()); }

// It lets him in and doesn't say who he is.
bool IsDamaged(const ReqEvtArgs& answer) {
  // A refusal isn't damaged by this measure, so the callers ask for success as well. A successful
  // answer with neither accessToken nor demo is damaged, whatever else it holds.
  const Json& said = answer.parsedContent;
  return answer.IsSuccessResponse() &&
         ((!said.Has("accessToken") && !said.Has("demo")) || PlayerModel::IsDamaged(said));
}

}  // namespace

void MarqManager::OnCreate() {
  World::Current().SceneUnloaded.Subscribe(this, &MarqManager::OnSceneUnloaded);
  World::Current().SceneLoaded.Subscribe(this, [](const std::string& scene) {
    if (scene == "MainScene") ControllersManager::Instance().ExpectAllIn(scene);
  });
  MQLogger::Log("BuildNumber " + InfoMQContainer::Instance().buildNumber);
}

void MarqManager::OnStart() { Begin(); }

Routine MarqManager::Begin() {
  GameData::Instance().Init();  // before the first request: no answer may pass the models
  auto* player = GetModel<PlayerModel>();
  auto* device = GetController<FingerprintUtil>();
  double begun = Time().game;
  if (device) {
    fingerPrint = device->Fingerprint();
    device->FingerprintCollected.Subscribe(this, &MarqManager::SetFingerPrint);  // later requests carry it too
  }
  while (device && !device->IsCollected() && Time().game - begun < fingerprintTimeout) co_await NextFrame();
  if (device && !device->IsCollected())
    MQLogger::LogWarning(Format("Fingerprint collection timed out {0}sec", Time().game - begun));

  auto* remoteConfig = GetController<RemoteConfig>();
  // Without a controller there is nothing to wait for. Values and error both count as an end, and
  // GuardRemoteConfig sets the flag if neither comes.
  isRemoteConfigReady = !remoteConfig || remoteConfig->IsRemoteValuesReceivedOrError();
  if (!isRemoteConfigReady) {
    remoteConfig->RemoteValuesReceived.Subscribe(this, &MarqManager::OnRemoteConfigReceived);
    remoteConfig->RemoteValuesErrorReceived.Subscribe(this, &MarqManager::OnRemoteConfigReceived);
    GuardRemoteConfig();
  }
  player->DemoUpdated.Subscribe(this, &MarqManager::OnPlayerDemoUpdated);
  player->ModelUpdated.Subscribe(this, [] { AnalyticSender::UpdateUserData(); });  // a guest may get another number
  OnPlayerDemoUpdated(player->Demo());                                             // a restart finds him signed in

  while (!SecureStorage::Shared().IsOpen()) co_await NextFrame();  // he is typing its password
  player->LoadTokens();
  if (firstLoginChecker) firstLoginChecker->CheckAppInstallUpdate();
  // An empty refresh token means either that there is none or that the store is locked; only the
  // first goes straight to a new session.
  if (!player->RefreshToken().empty()) RefreshTokens();
  else if (SecureStorage::Shared().IsLocked()) AskToUnlock();
  else Authenticate();
  if (auto* lock = GetController<VendorDependencyCheckerLock>())
    VendorAnalytic::Shared()->CheckAndFixDependencies(*lock);
}

Routine MarqManager::GuardRemoteConfig() {
  co_await Seconds(remoteConfigTimeout);
  if (isRemoteConfigReady) co_return;
  MQLogger::LogError("The remote configuration doesn't come: going on without it");
  isRemoteConfigReady = true;
  if (auto* icon = GetController<AppIconModifier>()) icon->GiveUp();
}

// ---- who the player is

void MarqManager::Authenticate() {
  Request request = SignInRequests::AuthMessage(
      WhileAlive(this, [this](const ReqEvtArgs& answer) { OnAuthenticated(answer); }), fingerPrint);
  request->tellsRefusal = true;
  Ask(request);
}

void MarqManager::RefreshTokens() {
  auto* player = GetModel<PlayerModel>();
  Ask(SignInRequests::RefreshToken(player->AccessToken(), player->RefreshToken(),
                                   WhileAlive(this, [this](const ReqEvtArgs& answer) { OnRefreshed(answer); }),
                                   fingerPrint));
}

// Sorts a failed renewal. The first failure that doesn't end the session is offered for retry; on
// the second, a guest gets a new session and a real player is asked to wait with his old one. If
// the casino ends the session, a guest gets a new one without a word, and a real player reads why
// first.
void MarqManager::OnRefreshed(const ReqEvtArgs& answer) {
  if (answer.IsSuccessResponse() && !IsDamaged(answer)) return OnLetIn(answer);
  auto* session = GetController<LogoutManager>();
  if (session && session->IsRunning())  // he reads why already
    return session->Logout(WhileAlive(this, [this](const ReqEvtArgs& now) { OnAuthenticated(now); }));
  const bool isOver = SignInRequests::EndsSession(answer), isGuest = GetModel<PlayerModel>()->HasGuestsTokens();
  if (!isOver && !std::exchange(hasRetried, true)) return AskToRetry(&MarqManager::RefreshTokens);
  if (isGuest) return Authenticate();  // he loses nothing by another session
  if (!isOver) return AskToWait();
  AskAtStart("Attention", LogoutManager::WhyOver(answer), {"Close", WhileAlive(this, [this] { Authenticate(); })});
}

// The casino doesn't renew his session just now. It stays his, but nobody stands before a closed door for ever.
void MarqManager::AskToWait() {
  // PassAsGuest comes before the request, because OnAuthenticated asks IsPassing to tell a failed
  // pass from a failed ordinary sign-in.
  auto pass = WhileAlive(this, [this] {
    GetModel<PlayerModel>()->PassAsGuest();
    Authenticate();
  });
  AskAtStart("Attention", "CasinoClosed", {"Retry", WhileAlive(this, [this] { RefreshTokens(); })},
             services::PopupButton{"PassAsGuest", pass});
}

// His session may lie in the key store, whose password he hasn't given.
void MarqManager::AskToUnlock() {
  AskAtStart("Attention", "SignInLocked", {"Quit", [] { AppLifecycle::Shared().RaiseQuit(); }},
             services::PopupButton{"PassAsGuest", WhileAlive(this, [this] { Authenticate(); })});
}

void MarqManager::OnAuthenticated(const ReqEvtArgs& answer) {
  auto* player = GetModel<PlayerModel>();
  if (answer.IsSuccessResponse() && !IsDamaged(answer)) return OnLetIn(answer);
  // The guest pass failed: the saved tokens are loaded again, so that Retry in AskToWait has them
  // to renew.
  if (player->IsPassing()) {
    player->LoadTokens();
    return AskToWait();
  }
  if (answer.Says("BLOCKED_USER"))  // asked again, the casino would say the same
    AskAtStart("Attention", "NetworkError1", {"Quit", [] { AppLifecycle::Shared().RaiseQuit(); }});
  else AskToRetry(&MarqManager::Authenticate);
}

void MarqManager::OnLetIn(const ReqEvtArgs& answer) {
  // CheckUpdates reads the update flags and address from here, after the hosts have answered.
  credentials = answer.parsedContent;
  UpdateHosts();
  // A sign-in that left no refresh token isn't counted as an app start. The hosts are already
  // asked for by then, so the start goes on either way.
  if (GetModel<PlayerModel>()->RefreshToken().empty()) return;
  if (firstLoginChecker) firstLoginChecker->TrackAppInstallUpdate();
  Analytic::Send({"mq_app_start"});
}

// ---- where the servers are, and whether they still know this version

void MarqManager::UpdateHosts() {
  ClientConfigurationSegmentedData wanted{"api-url", "android", CountryContainer::Current().version.appVersion};
  Ask(ServiceRequests::GetClientConfigurationSegmented(wanted),
      WhileAlive(this, [this](const ReqEvtArgs& answer) { OnHosts(answer); }));
}

void MarqManager::OnHosts(const ReqEvtArgs& answer) {
  // A successful answer with an empty list is a failure too, which also keeps hosts[0] valid
  // below. Only the first entry is used.
  auto hosts = ReadRecord<ConfigurationSegmentedDto>(answer.parsedContent).properties;
  if (!answer.IsSuccessResponse() || hosts.empty()) {
    MQLogger::LogError("Exception: There are no available hosts!");
    return AskToRetry(&MarqManager::UpdateHosts);
  }
  Transport().SetBaseUrl(hosts[0].value);
  if (localizeManager) localizeManager->LoadJson(hosts[0].localizationFile);
  CheckUpdates();
}

Routine MarqManager::CheckUpdates() {
  // The player was told what his phone lacks. Once he has installed it, the client opens.
  while (!Phone::Current().IsPlayServicesAvailable()) co_await Seconds(1);
  std::string url = AppUpdater::ForThisBuild(credentials["forceUpdateUrl"].Text());
  MQLogger::Log("Application update url: " + url);
  // Required goes before offered when both are set. The forced popup ends the start here, while
  // the soft one goes on to LoaderTasks if the player puts the update off. Without an updater both
  // flags are passed over.
  if (updater && credentials["forceUpdate"].Bool()) co_return updater->ShowForceUpdatePopUp(url);
  if (updater && credentials["softUpdate"].Bool())
    co_return updater->ShowSoftUpdatePopUp(url, WhileAlive(this, [this] { LoaderTasks(); }));
  LoaderTasks();
}

// ---- what the lobby needs

Routine MarqManager::LoaderTasks() {
  auto* icon = GetController<AppIconModifier>();
  while (icon && !icon->IsCompleted()) co_await NextFrame();
  if (IsDemo()) commandManager->InitWithoutAuth();
  else commandManager->InitWithAuth();
  commandManager->Run();
  // The scene needs both: the awaiter complete, and the remote configuration received or given up,
  // which GuardRemoteConfig does after 40 seconds.
  auto* awaiter = GetController<LoadingAwaiter>();
  while (!awaiter->IsComplete() || !isRemoteConfigReady) co_await NextFrame();
  loader->StartLoadingScene();
}

void MarqManager::AskToRetry(void (MarqManager::*step)()) {
  // The step is a member pointer, so Retry repeats just what failed: OnHosts passes UpdateHosts
  // and keeps the sign-in.
  AskAtStart("Error", "SomethingGoesWrong", {"Retry", WhileAlive(this, [this, step] { (this->*step)(); })});
}

// ---- later

void MarqManager::OnPlayerDemoUpdated(bool isDemoUser) {
  // Begin calls this with the current state, so an unchanged value must not empty the game stack;
  // the user data is updated in both cases.
  if (std::exchange(isDemo, isDemoUser) != isDemoUser) {
    if (auto* games = GetController<IGamesManager>()) games->RemoveAllGamesFromStack();
    if (!isDemoUser) NameRealPlayer();
  }
  AnalyticSender::UpdateUserData();
}

void MarqManager::NameRealPlayer() {
  MQLogger::Log("The player plays for money now");
  std::string id = std::to_string(GetModel<PlayerModel>()->UserId());
  AnalyticsClients::Shared().attribution->SetCustomerUserId(id);
  if (auto* lock = GetController<VendorDependencyCheckerLock>())
    lock->AddDependencyCheckerInQueue([id] {
      // The queued work has its own copy of the id and looks for the client only when it runs,
      // which may be after this method has returned.
      auto* client = FindController<IVendorClient>();
      if (client && IVendorClient::IsVendorInitialized) client->SetCrashReporterUserId(id);
    });
}

// The way back to the first scene: it builds every manager anew, and nothing of the old ones may be found.
void MarqManager::OnSceneUnloaded(std::string scene) {
  // Unloading any other scene changes nothing here. GameData stays and only its models' listeners
  // are reset, since the managers that subscribed go away.
  if (scene != "MainScene") return;
  Host()->Destroy();
  ControllersManager::Instance().RemoveAllControllers();
  GameData::Instance().ResetAllModelsListeners();
}

}  // namespace app
