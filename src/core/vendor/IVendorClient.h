#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/data/Json.h"

namespace core {

// The phone's library of the vendor whose pushes, crash reports, analytics and remote values we use. The platform's
// side implements it and registers; a desktop has none. Every callback comes on the main thread, on a later frame.
class IVendorClient {
 public:
  virtual ~IVendorClient() = default;

  // Nothing else here may be called before this has answered "Available", and no second check may run beside the first
  // one: see VendorDependencyCheckerLock.
  virtual void CheckDependencies(std::function<void(std::string status)> done) = 0;
  static inline bool IsVendorInitialized = false;  // a check has answered "Available"

  virtual void StartCrashReporter() {}
  virtual void SetCrashReporterUserId(const std::string& id) {}

  enum class Fetched { Success, Pending, Invalid, Throttled, Error, Unknown };
  virtual void SetRemoteDefaults(const Json& values, std::function<void()> done) = 0;
  virtual void FetchRemoteValues(std::function<void(Fetched result, std::string until)> done) = 0;
  virtual void ActivateRemoteValues(std::function<void()> done) = 0;
  virtual const std::map<std::string, std::string>& RemoteValues() const = 0;
};

}  // namespace core
