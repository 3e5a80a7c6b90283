/*
 * Passes events and facts about the user to the vendor's client, which must be started first.
 * Until then Pass keeps each call in the pool. CheckAndFixDependencies leads to Start, at once or
 * after a check, and Start replays the pool in order and then sets the user anew.
 */
#include "services/analytics/VendorAnalytic.h"

#include "core/ControllersManager.h"
#include "core/market/InfoMQContainer.h"
#include "core/vendor/IVendorClient.h"
#include "core/vendor/VendorDependencyCheckerLock.h"
#include "services/analytics/AnalyticsClients.h"

namespace services {
namespace {

constexpr size_t maxEventsPoolSize = 100;

VendorAnalyticsClient& Client() { return *AnalyticsClients::Shared().analytics; }

}  // namespace

std::shared_ptr<VendorAnalytic> VendorAnalytic::Shared() {
  // The pointer is allocated and never freed, so the instance is not destroyed with the other
  // statics at exit.
  static auto& shared = *new std::shared_ptr<VendorAnalytic>(std::make_shared<VendorAnalytic>());
  return shared;
}

void VendorAnalytic::CheckAndFixDependencies(VendorDependencyCheckerLock& lock) {
  if (IVendorClient::IsVendorInitialized) return Start();
  lock.AddDependencyCheckerInQueue([this, lock = Ref(&lock)] {
    auto* client = FindController<IVendorClient>();
    if (!client) return;  // a machine without the vendor's library
    // The lock is held until the check answers and is released whatever the status, before Start.
    // It is tested there because it may be gone by then.
    lock->Lock();
    client->CheckDependencies([this, lock](const std::string& status) {
      if (lock) lock->Unlock();
      if (status == "Available") Start();
      else MQLogger::LogError("The vendor's analytics stay off: " + status);
    });
  });
}

void VendorAnalytic::Start() {
  IVendorClient::IsVendorInitialized = true;
  Client().Start(TimeSpan::Seconds(30 * 60));
  // This must be set before UpdateUserInfo below, which would otherwise land in the pool that has
  // just been emptied.
  isInitialized = true;
  MQLogger::Log("Analytics: the vendor's client is ready, " + std::to_string(pool.size()) + " entries waited for it");
  // The pool is emptied before the first action runs, so the loop works on a list that nobody else
  // can change.
  for (const auto& action : std::exchange(pool, {})) Guarded("an event for the vendor", action);
  UpdateUserInfo();
}

void VendorAnalytic::Pass(std::string what, std::function<void()> action, bool always) {
  if (isInitialized) return action();
  // The limit counts waiting user entries too, but does not stop new ones: with 100 entries an
  // event is dropped and a change of user is still queued.
  if (always || pool.size() < maxEventsPoolSize) return pool.push_back(std::move(action));
  MQLogger::Log("Analytics: the pool for the vendor's client is full, dropped: " + what);
}

void VendorAnalytic::Send(const AnalyticEvent& event) {
  if (event.name.empty()) return MQLogger::LogError("Analytics: an event without a name");
  if (!event.data || exceptions.Contain(event)) return;  // this client takes only what has data, be it empty
  std::map<std::string, std::string> parameters;
  for (const auto& [key, value] : *event.data)
    if (!value.value.IsNull()) parameters.emplace(key, value.Text());
  // The action holds copies, since it may run long after the event is gone.
  Pass(event.name, [name = event.name, parameters] { Client().LogEvent(name, parameters); }, false);
}

void VendorAnalytic::UpdateUserInfo() {
  // The user is read now and not inside the action, so that events replayed later follow the user
  // who was there when they were queued.
  const IPlayer* player = IPlayer::Current;
  std::string type = IsDemo() ? "DemoUser" : "RealUser";
  std::string id = player ? std::to_string(player->UserId()) : "",
              server = NameOf(InfoMQContainer::Instance().typeServer);
  Pass(
      "user",
      [=] {
        Client().SetUserProperty("userType", type);
        Client().SetUserId(id);
        Client().SetUserProperty("server", server);
      },
      true);
}

}  // namespace services
