/*
 * Declares a source of remote values that has the vendor's library checked first, then goes from
 * fetching to activation through private callbacks, and answers lookups by key with an optional
 * text.
 */
#pragma once
#include <optional>
#include <string>

#include "core/remote/AbstractRemoteConfigService.h"
#include "core/vendor/IVendorClient.h"

namespace core {

// The vendor's servers send the values.
class VendorRemoteConfigController : public AbstractRemoteConfigService {
 public:
  VendorRemoteConfigController() : AbstractRemoteConfigService(RemoteConfigServiceType::Vendor) {}

  void Init() override;
  void UpdateRemoteValues() override;
  std::optional<std::string> Find(const std::string& key) const override;

 private:
  void CheckDependencies();
  void OnFetched(IVendorClient::Fetched result, const std::string& until);
  void OnActivated();
};

}  // namespace core
