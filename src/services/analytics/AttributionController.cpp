/*
 * Hands the attribution client's conversion data to AttributionProxy. OnStart forwards it at once
 * if it is there and otherwise waits for ConversionDataLoaded; leaving demo mode forwards it
 * again.
 */
#include "services/analytics/AttributionController.h"

#include "core/IPlayer.h"
#include "services/analytics/AnalyticsClients.h"
#include "services/analytics/AttributionProxy.h"

namespace services {
namespace {

const Component::Known<AttributionController> known;

AttributionClient& Client() { return *AnalyticsClients::Shared().attribution; }

}  // namespace

void AttributionController::OnStart() {
  if (IPlayer* player = IPlayer::Current) player->DemoUpdated.Subscribe(this, &AttributionController::OnDemoUpdated);
  if (std::string data = Client().ConversionData(); !data.empty()) Forward(data);
  else Client().ConversionDataLoaded.Subscribe(this, &AttributionController::Forward);
}

void AttributionController::Forward(std::string conversionData) {
  // Unsubscribing comes first so that loading is answered once: if OnDemoUpdated has already
  // forwarded the data, a late load event does not send it again.
  Client().ConversionDataLoaded.Unsubscribe(this, &AttributionController::Forward);
  AttributionProxy::SendMobileAttributionData(conversionData);
}

void AttributionController::OnDemoUpdated(bool isDemo) {
  if (std::string data = Client().ConversionData(); !isDemo && !data.empty()) Forward(data);
}

}  // namespace services
