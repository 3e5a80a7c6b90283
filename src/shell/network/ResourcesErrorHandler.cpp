#include "shell/network/ResourcesErrorHandler.h"

#include "api/Restart.h"
#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/games/IGamesManager.h"
#include "core/names/RemoteConfigParam.h"
#include "core/pages/Underway.h"
#include "core/remote/CDNSwitcher.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/data/Localization.h"
#include "engine/device/Network.h"
#include "engine/files/Content.h"
#include "engine/scene/World.h"
#include "services/popups/ShowPopup.h"

namespace shell {

const Component::Known<ResourcesErrorHandler> known;

void ResourcesErrorHandler::OnStart() {
  Content::Shared().LoadFailed.Subscribe(this, &ResourcesErrorHandler::OnLoadError);
}

void ResourcesErrorHandler::OnLoadError(std::string name, std::string reason) {
  if (Content::Shared().Server().empty()) return;  // something is missing in the program itself
  auto* remoteConfig = GetController<RemoteConfig>();
  auto* cdnSwitcher = GetController<CDNSwitcher>();
  if (!remoteConfig || !cdnSwitcher || !remoteConfig->IsRemoteValuesReceivedOrError() || CDNSwitcher::IsForced())
    return;
  auto fallback = remoteConfig->GetDeserializableJsonValue<FallbackCdnData>(RemoteConfigParam::FallbackCDN);
  if (fallback.cdns.empty() || Content::Shared().BrokenInRow() < std::max(1.0, fallback.exceptionsAmount)) return;

  std::string current = cdnSwitcher->CurrentCdnPath();
  auto place = std::ranges::find(fallback.cdns, current);
  bool last = place == fallback.cdns.end() || ++place == fallback.cdns.end();
  std::string next = last ? fallback.cdns.front() : *place;
  if (next == current) return;  // there is no other
  Analytic::Send({"mq_cdn_force_change", {{{"current_cdn", current}, {"new_cdn", next}}}});
  MQLogger::Log("ResourcesErrorHandler.OnLoadError: currentCDN = " + current + ", newCDN = " + next);
  cdnSwitcher->ForceSwitchCDN(next);
  Content::Shared().LoadFailed.Unsubscribe(this, &ResourcesErrorHandler::OnLoadError);
  CountDown(fallback.timeToReload);
}

// Never while something is under way, and never without a connection: the player would lose what he has.
bool ResourcesErrorHandler::CanRestart() {
  return World::Current().SceneName() == "MainScene" && GetController<IPopupManager>() && Network::reachable &&
         !IsAnythingUnderway();
}

void ResourcesErrorHandler::EndAutoPlay() {
  if (auto* games = GetController<IGamesManager>()) games->EndAutoPlay();
}

// The player sees the time that is left. The notice has no button, so it must not cover what he has to answer: as soon
// as something begins, such as a round, a battle or a payment on a bank's page, it goes, and it comes again afterwards.
// It also comes again if something else has closed it.
Routine ResourcesErrorHandler::CountDown(double timeToReload) {
  for (;;) {
    EndAutoPlay();
    co_await Until(&ResourcesErrorHandler::CanRestart);
    Ref<IPopup> popup =
        ShowPopupAnyway(PopupData::Universal, "ForceUpdatePU0", "ForceCDNChangePopupMessage", {"Close"});
    popup->EnableButton(0, false);
    EndAutoPlay();  // he may have begun again meanwhile
    std::string text = Term("ForceCDNChangePopupMessage");
    popup->UpdateMainText(Format(text, timeToReload));
    auto isGone = std::make_shared<bool>(false);
    WhenPopupGone(popup, [isGone] { *isGone = true; });
    auto mustGo = [isGone] { return *isGone || IsAnythingUnderway(); };
    co_await Until(
        [popup, mustGo] { return mustGo() || NeedController<IPopupManager>()->CurrentPopup() == popup.Get(); });
    for (double left = timeToReload; left > 0 && !mustGo(); --left) {
      popup->UpdateMainText(Format(text, left));
      const double next = Time().game + 1;
      co_await Until([mustGo, next] { return mustGo() || Time().game >= next; });
    }
    co_await Until([mustGo] { return mustGo() || CanRestart(); });
    const bool canRestart = !mustGo();
    if (!*isGone) NeedController<IPopupManager>()->HidePopup(popup);
    if (canRestart) co_return Restart(loadingSceneName);
  }
}

}  // namespace shell
