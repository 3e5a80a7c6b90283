#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "services/analytics/IAnalytic.h"

namespace core {
class VendorDependencyCheckerLock;
}

namespace services {

// Events for the vendor's analytics client. Until that client is ready they wait here, a hundred at most.
class VendorAnalytic : public IAnalytic, public Owner {
 public:
  static std::shared_ptr<VendorAnalytic> Shared();
  VendorAnalytic() { UpdateUserInfo(); }

  void CheckAndFixDependencies(VendorDependencyCheckerLock& lock);  // then the client starts

  using IAnalytic::Send;
  void Send(const AnalyticEvent& event) override;
  void UpdateUserInfo() override;  // who plays, and on which servers

 private:
  void Start();
  void Pass(std::string what, std::function<void()> action, bool always);

  AnalyticExceptions exceptions{AnalyticSystem::Vendor};
  bool isInitialized = false;
  std::vector<std::function<void()>> pool;  // in order, events and players alike
};

}  // namespace services
