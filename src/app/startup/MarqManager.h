#pragma once
#include <string>

#include "api/ReqEvtArgs.h"
#include "app/Layers.h"
#include "core/IFingerprint.h"
#include "core/Manager.h"

namespace services {
class FirstLoginChecker;
class LocalizeManager;
}  // namespace services
namespace shell {
class LoaderCommandManager;
}

namespace app {

class AppUpdater;
class LoaderScene;

// The way from the first frame to the lobby: fingerprint, sign-in, the servers for this version, updates, what the
// lobby shows, the main scene. Each step waits for the one before; the remote configuration arrives beside them. Where
// the casino doesn't let the client go on, the player is asked to try again.
class MarqManager : public Manager, public IFingerprint {
 public:
  const std::string& FingerPrint() const override { return fingerPrint; }
  void SetFingerPrint(std::string text) { fingerPrint = std::move(text); }

  void OnCreate() override;
  void OnStart() override;

 private:
  Routine Begin();
  Routine GuardRemoteConfig();
  void OnRemoteConfigReceived() { isRemoteConfigReady = true; }

  void Authenticate();
  void RefreshTokens();
  void OnAuthenticated(const ReqEvtArgs& answer);
  void OnRefreshed(const ReqEvtArgs& answer);
  void AskToWait();
  void AskToUnlock();
  void OnLetIn(const ReqEvtArgs& answer);
  void UpdateHosts();
  void OnHosts(const ReqEvtArgs& answer);
  Routine CheckUpdates();
  Routine LoaderTasks();
  void AskToRetry(void (MarqManager::*step)());

  void OnPlayerDemoUpdated(bool isDemoUser);
  void NameRealPlayer();
  void OnSceneUnloaded(std::string scene);

  Ref<LoaderScene> loader = field("loader");
  Ref<LoaderCommandManager> commandManager = field("commandManager");
  Ref<LocalizeManager> localizeManager = field("localizeManager");
  Ref<FirstLoginChecker> firstLoginChecker = field("firstLoginChecker");
  Ref<AppUpdater> updater = field("updater");

  std::string fingerPrint;
  bool hasRetried = false;  // to renew the session
  bool isRemoteConfigReady = false;
  bool isDemo = true;
  Json credentials;  // the answer that let the player in: it also tells of updates
};

}  // namespace app
