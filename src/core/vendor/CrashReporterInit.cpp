/*
 * Queues a check of the vendor's library at start, provided both a lock and a client are found.
 * The check closes the lock until the answer comes. That answer sets the shared flag, starts the
 * reporter if the library is available, and goes to the subscribers either way.
 */
#include "core/vendor/CrashReporterInit.h"

#include "core/ControllersManager.h"
#include "core/vendor/IVendorClient.h"
#include "core/vendor/VendorDependencyCheckerLock.h"

namespace core {

const Component::Known<CrashReporterInit> known;

void CrashReporterInit::OnStart() {
  auto* lock = GetController<VendorDependencyCheckerLock>();
  if (lock && FindController<IVendorClient>())
    lock->AddDependencyCheckerInQueue(WhileAlive(this, [this] { CheckAndFixDependencies(); }));
}

void CrashReporterInit::CheckAndFixDependencies() {
  auto* lock = GetController<VendorDependencyCheckerLock>();
  lock->Lock();
  FindController<IVendorClient>()->CheckDependencies(
      WhileAlive(this, [this, lock = Ref(lock)](const std::string& status) {
        bool available = status == "Available";
        if (!available) MQLogger::LogError("The vendor's library can't be used: " + status);
        IVendorClient::IsVendorInitialized = available;
        if (available) FindController<IVendorClient>()->StartCrashReporter();
        VendorSupportStatusChange.Raise(available);
        // Comes last, so that the next check in the queue finds the flag already set.
        if (lock) lock->Unlock();
      }));
}

}  // namespace core
