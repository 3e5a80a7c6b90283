#include "app/startup/CasinoChange.h"

#include <set>

#include "core/InfoMQContainer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"
#include "models/PlayerModel.h"

namespace app {
namespace {

std::string OwnCasino() {
  const core::InfoMQContainer& build = core::InfoMQContainer::Instance();
  std::string host = build.typeServer == core::ServerType::Custom ? " " + build.customPort : "";
  return engine::NameOf(build.typeServer) + " " + engine::NameOf(build.GetCurrentCountry()) + host;
}

void Empty(const std::filesystem::path& folder, const std::set<std::filesystem::path>& but = {}) {
  std::error_code error;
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
  if (known) {  // the tokens first, and the mark last: whatever breaks off here begins anew at the next start
    auto& secrets = engine::SecureStorage::Shared();
    secrets.DeleteAll();
    for (const char* token : {models::PlayerModel::accessTokenPrefsKey, models::PlayerModel::refreshTokenPrefsKey})
      secrets.Disown(token);  // the key store may be locked: then nobody knows what it holds
    engine::Preferences::Shared().DeleteAll();
    Empty(engine::UserFolder(), {mark, engine::SecureStorage::DisownedFile()});
    Empty(engine::CacheFolder());
    core::CustomPrefsManager::Instance().Reload();
  }
  engine::WriteFile(mark, own);
}

}  // namespace app
