#pragma once
#include <string>

#include "api/INetworkTransportSystem.h"

// A road to the casino that a test answers itself, in `SendRequest`.
struct QuietTransport : api::INetworkTransportSystem {
  int InProgressRequestsAmount() const override { return 0; }
  bool HasInProgressRequests(const api::Route&) const override { return false; }
  void SetBaseUrl(const std::string&) override {}
  void OpenLink(api::Request) override {}
  void OpenLink(const std::string&) override {}
};
