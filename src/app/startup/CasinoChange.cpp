#include "app/startup/CasinoChange.h"

#include "core/InfoMQContainer.h"
#include "core/prefs/CustomPrefsManager.h"
#include "engine/base/Enum.h"
#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/files/SecureStorage.h"

namespace app {
namespace {

std::string OwnCasino() {
  const core::InfoMQContainer& build = core::InfoMQContainer::Instance();
  std::string host = build.typeServer == core::ServerType::Custom ? " " + build.customPort : "";
  return engine::NameOf(build.typeServer) + " " + engine::NameOf(build.GetCurrentCountry()) + host;
}

void Empty(const std::filesystem::path& folder, const std::filesystem::path& but) {
  std::error_code error;
  std::vector<std::filesystem::path> all;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) all.push_back(entry.path());
  for (const auto& one : all)
    if (one != but) std::filesystem::remove_all(one, error);
}

}  // namespace

void ForgetOtherCasino() {
  const std::filesystem::path mark = engine::UserFolder() / "casino";
  const std::string own = OwnCasino();
  auto known = engine::ReadFile(mark);
  if (known == own) return;
  if (known) {  // the tokens first, and the mark last: whatever breaks off here begins anew at the next start
    engine::SecureStorage::Shared().DeleteAll();
    engine::Preferences::Shared().DeleteAll();
    Empty(engine::UserFolder(), mark);
    Empty(engine::CacheFolder(), {});
    core::CustomPrefsManager::Instance().Reload();
  }
  engine::WriteFile(mark, own);
}

}  // namespace app
