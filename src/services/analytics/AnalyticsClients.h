#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "engine/data/Json.h"

namespace services {

// The clients that take analytics on a phone. Each class here does nothing, which is right for a machine without them;
// a phone derives from it and puts its own into `AnalyticsClients`.

class VendorAnalyticsClient {
 public:
  virtual ~VendorAnalyticsClient() = default;
  virtual void Start(TimeSpan sessionTimeout) {}
  virtual void SetUserId(const std::string& id) {}
  virtual void SetUserProperty(const std::string& name, const std::string& value) {}
  virtual void LogEvent(const std::string& name, const std::map<std::string, std::string>& parameters) {}
};

// Finds out which advertisement an installation came from.
class AttributionClient : public Owner {
 public:
  virtual void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) {}
  virtual void SetCustomerUserId(const std::string& id) {}
  virtual void UpdateUninstallToken(const std::string& pushToken) {}
  virtual std::string AttributionId() const { return {}; }
  virtual std::string ConversionData() const { return {}; }  // JSON; empty until it is known
  Event<std::string> ConversionDataLoaded;
};

class ProductAnalyticsClient {
 public:
  virtual ~ProductAnalyticsClient() = default;
  virtual void Start(const std::string& apiKey) {}
  virtual void SetUserId(const std::string& id) {}
  virtual void SetUserProperties(const Json& properties) {}
  virtual void LogEvent(const std::string& name, const std::optional<Json>& data) {}
};

class SocialKit {
 public:
  virtual ~SocialKit() = default;
  virtual void ActivateApp(const std::string& apiVersion) {}  // starts the kit when it isn't yet
};

struct AnalyticsClients {
  static AnalyticsClients& Shared();

  std::shared_ptr<VendorAnalyticsClient> analytics = std::make_shared<VendorAnalyticsClient>();
  std::shared_ptr<AttributionClient> attribution = std::make_shared<AttributionClient>();
  std::shared_ptr<ProductAnalyticsClient> productAnalytics = std::make_shared<ProductAnalyticsClient>();
  std::shared_ptr<SocialKit> socialKit = std::make_shared<SocialKit>();
};

}  // namespace services
