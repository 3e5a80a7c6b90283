#pragma once
#include <string>

#include "api/RequestInfo.h"
#include "services/analytics/IAnalytic.h"

namespace services {

// Events for the product-analytics client, which also knows what kind of player sends them.
class ProductAnalytic : public IAnalytic, public Owner {
 public:
  explicit ProductAnalytic(const std::string& apiKey);

  using IAnalytic::Send;
  void Send(const AnalyticEvent& event) override;

 private:
  void OnDemoUpdated(bool isDemo);
  void OnBalanceUpdated();
  // Asks the servers, and keeps what stands under the key of their answer as a property.
  void Load(Request request, std::string key, std::string property);
  void SetProperty(const std::string& name, const Json& value);

  AnalyticExceptions exceptions{AnalyticSystem::ProductAnalytics};
  Json userProperties = Json::Object();
};

}  // namespace services
