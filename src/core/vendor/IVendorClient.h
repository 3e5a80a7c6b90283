#pragma once
#include "engine/data/Json.h"

namespace core {

// The phone's library of the vendor whose pushes, crash reports, analytics and remote values we use. The platform's
// side implements it and registers; a desktop has none. Every callback comes on the main thread, on a later frame.
class IVendorClient {
 public:
  virtual ~IVendorClient() = default;

  // Nothing of it may be used before this came out "Available". Never twice at a time: see VendorDependencyCheckerLock.
  virtual void CheckDependencies(std::function<void(std::string status)> done) = 0;
  static inline bool IsVendorInitialized = false;  // somebody's check was fine

  virtual void StartCrashReporter() {}
  virtual void SetCrashReporterUserId(const std::string& id) {}

  enum class Fetched { Success, Pending, Invalid, Throttled, Error, Unknown };
  virtual void SetRemoteDefaults(const Json& values, std::function<void()> done) = 0;
  virtual void FetchRemoteValues(std::function<void(Fetched result, std::string until)> done) = 0;
  virtual void ActivateRemoteValues(std::function<void()> done) = 0;
  virtual const std::map<std::string, std::string>& RemoteValues() const = 0;
};

}  // namespace core
