/*
 * Takes each event from Analytic::Sent and passes it to the registered collectors, at once or in
 * packages. In package mode Take only queues, and OnLateFrame decides when the queue is due;
 * losing focus and being destroyed empty it without waiting. The remote configuration can change
 * the mode and limits at any time while it runs. All calls to collectors go through ForEach, which
 * contains their exceptions.
 */
#include "services/analytics/AnalyticSender.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/market/CountryContainer.h"
#include "core/names/RemoteConfigParam.h"
#include "engine/device/AppLifecycle.h"
#include "services/analytics/AnalyticsClients.h"
#include "services/analytics/AttributionAnalytic.h"
#include "services/analytics/MarquellAnalytic.h"
#include "services/analytics/ProductAnalytic.h"
#include "services/analytics/VendorAnalytic.h"

namespace services {
namespace {

const Component::Known<AnalyticSender> known("Analytic");
Ref<AnalyticSender> instance;

}  // namespace

void AnalyticSender::OnCreate() {
  nextSend = Time().real + sendTimeCheck;
  instance = this;
  // Subscribed before OnStart registers the collectors; in package mode, events reported in
  // between wait in the queue.
  Analytic::Sent.Subscribe(this, &AnalyticSender::Take);
  AppLifecycle::Shared().FocusChanged.Subscribe(this, &AnalyticSender::OnApplicationFocus);
}

void AnalyticSender::OnStart() {
  if (auto* remoteConfig = GetController<RemoteConfig>()) {
    remoteConfig->RemoteValuesReceived.Subscribe(this, &AnalyticSender::OnRemoteConfigUpdated);
    // The values may have arrived before the subscription, so they are also read directly.
    OnRemoteConfigUpdated();
  }
  AnalyticsClients::Shared().socialKit->ActivateApp("v25.0");
  RegisterAll();
}

void AnalyticSender::RegisterAll() {
  MQLogger::Log("Analytics: create and register analytic objects");
  Register(std::make_shared<MarquellAnalytic>());
  Register(std::make_shared<AttributionAnalytic>());
  Register(VendorAnalytic::Shared());
  const std::string& productKey = CountryContainer::Current().productAnalyticsKeystore.forProd;
  // A market without a key gets no product collector.
  if (!productKey.empty()) Register(std::make_shared<ProductAnalytic>(productKey));
}

void AnalyticSender::OnRemoteConfigUpdated() {
  auto* remoteConfig = GetController<RemoteConfig>();
  // Until there is an answer, the values of the fields stay in force; an empty configuration
  // leaves them as well.
  if (!remoteConfig || !remoteConfig->IsRemoteValuesReceivedOrError()) return;
  Json config = remoteConfig->GetJsonValue(RemoteConfigParam::AnalyticsConfig);
  if (!config.IsObject() || config.Size() == 0) return;
  sendMode = static_cast<AnalyticSendMode>(ReadValue<int>(config["Mode"]));
  eventCountToSend = ReadValue<int>(config["EventCountToSend"]);
  // Whole seconds: 12.7 becomes 12. The new delay counts from the next send, since nextSend is
  // already set.
  sendTimeCheck = std::trunc(static_cast<float>(config["MessageDelay"].Double()));
}

template <class F> void AnalyticSender::ForEach(F send) {
  // Goes over a copy, so a collector that leads to another Register while it sends doesn't
  // invalidate the loop.
  for (auto& collector : std::vector(analytics)) {
    try {
      send(*collector);
    } catch (const std::exception& failure) {
      // No error: errors are reported as events, and would come here again for ever.
      MQLogger::LogWarning(std::string("Analytics: a collector failed: ") + failure.what());
    }
  }
}

void AnalyticSender::Take(const AnalyticEvent& event) {
  if (sendMode == AnalyticSendMode::PackageMode) eventsToSend.push_back(event);
  if (sendMode == AnalyticSendMode::SingleMode) ForEach([&](IAnalytic& collector) { collector.Send(event); });
}

void AnalyticSender::OnLateFrame() {
  double now = Time().real;
  bool packed = sendMode == AnalyticSendMode::PackageMode;  // if no longer, what is left goes at once
  bool isLastFrame = AppLifecycle::Shared().IsQuitting();
  // With a limit of 20 and a delay of 30, three events wait until the time is up, while a
  // twentieth makes the package due in the same late frame.
  bool due = !packed || isLastFrame || nextSend < now || std::ssize(eventsToSend) >= eventCountToSend;
  // An empty queue doesn't move nextSend, so after a long quiet time the next event goes out
  // without a new delay.
  if (eventsToSend.empty() || !due) return;
  SendAllNow();
  nextSend = now + sendTimeCheck;
}

void AnalyticSender::SendAllNow() {
  // What a collector reports while it sends belongs to the next package.
  auto package = std::exchange(eventsToSend, {});
  if (!package.empty()) ForEach([&](IAnalytic& collector) { collector.Send(std::span<const AnalyticEvent>(package)); });
}

void AnalyticSender::OnApplicationFocus(bool focus) {
  if (!focus) SendAllNow();
}

// The queue lives in this object, so what is left must go out now or be lost.
void AnalyticSender::OnDestroy() { SendAllNow(); }

void AnalyticSender::UpdateUserData() {
  // Static, so callers need no reference to the sender; before it is created the call does
  // nothing.
  if (instance) instance->ForEach([](IAnalytic& collector) { collector.UpdateUserInfo(); });
}

}  // namespace services
