/*
 * Gets remote values from the vendor's client in a chain of callbacks. Init queues a check of the
 * library, and a good answer starts the update: defaults are set, then values are fetched, then
 * activated. Only after activation are the values sent to analytics and the listeners told.
 * Lookups go straight to the client and keep no copy here.
 */
#include "core/vendor/VendorRemoteConfigController.h"

#include "core/Analytic.h"
#include "core/ControllersManager.h"
#include "core/remote/RemoteConfigParamsMapping.h"
#include "core/vendor/VendorDependencyCheckerLock.h"

namespace core {
namespace {

const Component::Known<VendorRemoteConfigController> known;

}  // namespace

void VendorRemoteConfigController::Init() {
  auto* lock = GetController<VendorDependencyCheckerLock>();
  // If an earlier check has succeeded, nothing is queued and this method asks for no values.
  if (!IVendorClient::IsVendorInitialized && lock)
    lock->AddDependencyCheckerInQueue(WhileAlive(this, [this] { CheckDependencies(); }));
}

void VendorRemoteConfigController::CheckDependencies() {
  auto* client = FindController<IVendorClient>();
  if (!client) return;
  Ref<VendorDependencyCheckerLock> lock = GetController<VendorDependencyCheckerLock>();
  lock->Lock();
  client->CheckDependencies([lock, self = Ref(this)](const std::string& status) {
    // Comes before the test of self: the lock must open even if this controller has been
    // destroyed, or the queue would wait on.
    if (lock) lock->Unlock();
    // A later failure does not take back an earlier success.
    IVendorClient::IsVendorInitialized |= status == "Available";
    if (status != "Available") MQLogger::LogError("Could not resolve the vendor's dependencies: " + status);
    else if (self) self->UpdateRemoteValues();
  });
}

// On a machine without the vendor's library nobody waits for it.
void VendorRemoteConfigController::UpdateRemoteValues() {
  auto* client = FindController<IVendorClient>();
  if (!client) return RemoteValuesErrorReceived.Raise();
  if (!IVendorClient::IsVendorInitialized) return;
  client->SetRemoteDefaults(
      RemoteConfigParamsMapping::GetDefaults(), WhileAlive(this, [this] {
        FindController<IVendorClient>()->FetchRemoteValues(WhileAlive(
            this, [this](IVendorClient::Fetched result, const std::string& until) { OnFetched(result, until); }));
      }));
}

void VendorRemoteConfigController::OnFetched(IVendorClient::Fetched result, const std::string& until) {
  using enum IVendorClient::Fetched;
  switch (result) {
    case Success:
      return FindController<IVendorClient>()->ActivateRemoteValues(WhileAlive(this, [this] { OnActivated(); }));
    // A pending fetch raises neither event, and neither does an unknown result. The cases that
    // break out of the switch report an error to the listeners.
    case Pending:
      return MQLogger::Log("Latest Fetch call still pending.");
    case Invalid:
      MQLogger::LogWarning("Fetch invalid");
      break;
    case Throttled:
      MQLogger::LogWarning("Fetch throttled until " + until);
      break;
    case Error:
      MQLogger::LogError("Fetch failed for unknown reason");
      break;
    case Unknown:
      return;
  }
  RemoteValuesErrorReceived.Raise();
}

void VendorRemoteConfigController::OnActivated() {
  AnalyticEvent::Data data;
  for (const auto& [key, value] : FindController<IVendorClient>()->RemoteValues()) {
    MQLogger::Log(key + " = " + value);
    data.emplace_back(key, value);
  }
  Analytic::Send({"mq_remote_config_recieved", data});
  RemoteValuesReceived.Raise();
}

std::optional<std::string> VendorRemoteConfigController::Find(const std::string& key) const {
  auto* client = FindController<IVendorClient>();
  if (!client) return {};
  const auto& values = client->RemoteValues();
  auto found = values.find(key);
  // An empty value counts as no value.
  return found == values.end() || found->second.empty() ? std::nullopt : std::optional(found->second);
}

}  // namespace core
