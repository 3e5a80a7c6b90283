/*
 * Wipes what the device remembers when the client belongs to another casino than the one noted in
 * a mark file. The mark is made of server type, country and domain, or the port for a custom
 * server. Without a mark nothing is wiped and it is only written.
 */
#include "app/startup/CasinoChange.h"

#include <set>

#include "core/market/HostData.h"
#include "core/market/InfoMQContainer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "engine/net/Http.h"
#include "engine/net/HttpAddress.h"
#include "models/PlayerModel.h"

namespace app {
namespace {

// "https://api2.casino.com.ng/v2" -> "casino.com.ng": a new server is still the same casino.
std::string DomainOf(const std::string& address) {
  const std::string host = engine::HttpAddress::Read(address).host;
  if (engine::IsLoopbackHost(host)) return host;
  std::vector<std::string> parts = engine::Split(host, ".");
  static const std::set<std::string> shared = {"ac", "co", "com", "edu", "gov", "net", "org"};
  const size_t size = parts.size();
  // Three parts stay when a two-letter ending follows a shared word: casino.com.ng. For
  // api.casino.com the ending has three letters, so two stay: casino.com.
  const size_t kept = size > 2 && parts[size - 1].size() == 2 && shared.contains(parts[size - 2]) ? 3 : 2;
  if (size > kept) parts.erase(parts.begin(), parts.end() - kept);
  return engine::Join(parts, ".");
}

std::string OwnCasino() {
  const core::InfoMQContainer& build = core::InfoMQContainer::Instance();
  // A copy, so that SetUrl leaves the shared hosts as they are.
  core::HostData hosts = core::HostData::Shared();
  hosts.SetUrl(build.typeServer);
  const bool isCustom = build.typeServer == core::ServerType::Custom;
  return engine::NameOf(build.typeServer) + " " + engine::NameOf(build.GetCurrentCountry()) + " " +
         (isCustom ? build.customPort : DomainOf(hosts.Url()));
}

void Empty(const std::filesystem::path& folder, const std::set<std::filesystem::path>& but = {}) {
  std::error_code error;
  // Listed first, since removing entries while the iterator runs leaves open what it still finds.
  std::vector<std::filesystem::path> all;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) all.push_back(entry.path());
  for (const auto& one : all)
    if (!but.contains(one)) std::filesystem::remove_all(one, error);
}

}  // namespace

void ForgetOtherCasino() {
  const std::filesystem::path mark = engine::UserFolder() / "casino";
  const std::string own = OwnCasino();
  auto known = engine::ReadFile(mark);
  if (known == own) return;
  // The added spaces make whole words match: a mark of "Live Niger" doesn't pass for the beginning
  // of "Live Nigeria casino.com.ng", while "Live Nigeria" does.
  const bool isOlder = known && (own + " ").starts_with(*known + " ");  // older clients didn't note the domain
  // The tokens first, and the mark last: whatever breaks off here begins anew at the next start.
  if (known && !isOlder) {
    auto& secrets = engine::SecureStorage::Shared();
    secrets.DeleteAll();
    for (const char* token : {models::PlayerModel::accessTokenPrefsKey, models::PlayerModel::refreshTokenPrefsKey})
      secrets.Disown(token);  // the key store may be locked: then nobody knows what it holds
    engine::Preferences::Shared().DeleteAll();
    // The old mark has to outlive the wipe: if it went with the rest, an interrupted run would
    // find no mark next time and skip what was left.
    Empty(engine::UserFolder(), {mark, engine::SecureStorage::DisownedFile()});
    Empty(engine::CacheFolder());
    core::CustomPrefsManager::Instance().Reload();
  }
  engine::WriteFile(mark, own);
}

}  // namespace app
