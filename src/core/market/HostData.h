#pragma once
#include <map>
#include <string>

#include "core/names/Country.h"
#include "core/names/ServerType.h"
#include "engine/data/Field.h"

namespace core {

// Where the servers of each environment stand (assets/config/Hosts.json), and which of them this client talks to now.
// MARQUELL_SERVER puts another address in place of the development servers: the local casino takes a free port.
class HostData {
 public:
  static const HostData& Shared();  // nothing chosen yet: copy it

  void SetUrl(ServerType type);
  void SetSharedUrl(ServerType type);  // the gateway stands in where an environment has no shard
  void SetCustomURL(const std::string& host);
  // An address that a server names will receive the player's tokens: https alone, or this machine while developing.
  bool SetUrl(const std::string& address);

  std::string Url() const { return url.empty() ? Gateway(ServerType::Marquell_Dev) : url; }
  std::string ShardUrl() const { return shardUrl; }
  std::string UrlWebSocket() const { return Or(urlWebSocket, webSocketUrl); }
  std::string UrlGameWebSocket() const { return Or(urlGameWebSocket, gameWebSocketUrl); }
  std::string CollectorUrl(ServerType type) const;  // of our own analytics; empty for none

  Country GetCurrentCountry(ServerType type) const { return GetCurrentCountry(Gateway(type)); }
  Country GetCurrentCountry(const std::string& address) const;  // the market whose word stands in it

 private:
  using Addresses = std::map<ServerType, std::string>;
  std::string Gateway(ServerType type) const;
  static std::string Or(const std::string& chosen, const Addresses& addresses);  // else the usual socket

  Addresses hostUrls = field("hostUrls");
  Addresses hostUrlsShard = field("hostUrlsShard");
  Addresses webSocketUrl = field("webSocketUrl");
  Addresses gameWebSocketUrl = field("gameWebSocketUrl");
  Addresses collectorHosts = field("collectorHosts");
  std::map<Country, std::string> countryTypeServer = field("countryTypeServer");

  std::string url, shardUrl, urlWebSocket, urlGameWebSocket;
};

}  // namespace core
