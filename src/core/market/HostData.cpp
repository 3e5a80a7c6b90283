/*
 * Picks the addresses the client talks to from tables keyed by environment. SetUrl and
 * SetSharedUrl copy entries into the chosen strings of one object, and the getters fall back to a
 * table while a choice is empty. For Marquell_Dev, MARQUELL_SERVER overrides the gateway,
 * collector and sockets.
 */
#include "core/market/HostData.h"

#include <cstdlib>

#include "core/market/InfoMQContainer.h"
#include "engine/base/Log.h"

namespace core {
namespace {

std::string Find(const std::map<ServerType, std::string>& addresses, ServerType type) {
  auto found = addresses.find(type);
  return found == addresses.end() ? "" : found->second;
}

std::string LocalCasino(ServerType type) {
  const char* given = type == ServerType::Marquell_Dev ? std::getenv("MARQUELL_SERVER") : nullptr;
  return given ? given : "";
}

}  // namespace

const HostData& HostData::Shared() {
  static const HostData none = Default<HostData>();
  auto hosts = LoadAsset<HostData>("config/Hosts");
  return hosts ? *hosts : none;
}

std::string HostData::Gateway(ServerType type) const {
  std::string local = LocalCasino(type);
  return local.empty() ? Find(hostUrls, type) : local;
}

std::string HostData::CollectorUrl(ServerType type) const {
  std::string local = LocalCasino(type);
  return local.empty() ? Find(collectorHosts, type) : local;
}

std::string HostData::Or(const std::string& chosen, const Addresses& addresses) {
  return chosen.empty() ? Find(addresses, ServerType::Marquell_Preprod) : chosen;
}

// A type without a gateway leaves url as it was, yet both sockets are overwritten, and an empty
// one later falls back to Marquell_Preprod. For Custom, call SetCustomURL first.
void HostData::SetUrl(ServerType type) {
  if (std::string gateway = Gateway(type); !gateway.empty()) url = gateway;
  std::string local = LocalCasino(type);  // http becomes ws
  urlWebSocket = local.empty() ? Find(webSocketUrl, type) : "ws" + local.substr(4) + "/ws";
  urlGameWebSocket = local.empty() ? Find(gameWebSocketUrl, type) : "ws" + local.substr(4) + "/game/ws";
}

void HostData::SetSharedUrl(ServerType type) {
  shardUrl = Find(hostUrlsShard, type);
  if (!shardUrl.empty()) return;
  MQLogger::Log("Can't Find SharedUrl for type " + NameOf(type) + ", switch to usual URL");
  // Url() reads the present choice, so SetUrl belongs before this.
  shardUrl = Url();
}

void HostData::SetCustomURL(const std::string& host) { hostUrls[ServerType::Custom] = "https://" + host; }

bool HostData::SetUrl(const std::string& address) {
  bool here = (address.starts_with("http://127.0.0.1:") || address.starts_with("http://localhost:")) &&
              !InfoMQContainer::Instance().IsProdServer();
  if (!here && !address.starts_with("https://")) {
    MQLogger::LogError("The server named an address that is not safe for tokens: " + address);
    return false;
  }
  url = address;
  return true;
}

Country HostData::GetCurrentCountry(const std::string& address) const {
  // Markets are tried in Country order and the first match wins; an empty word would match every
  // address.
  for (const auto& [country, word] : countryTypeServer)
    if (!word.empty() && address.find(word) != address.npos) return country;
  MQLogger::LogError("Can't find county by URL " + address);
  return Country::Belarus;
}

}  // namespace core
