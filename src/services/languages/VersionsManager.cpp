#include "services/languages/VersionsManager.h"

#include "core/market/CountryContainer.h"
#include "core/market/InfoMQContainer.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/data/Csv.h"
#include "engine/files/Files.h"
#include "engine/net/Http.h"

namespace services {
namespace {

const Component::Known<VersionsManager> known;

std::string ShippedCopy(const std::string& name) { return ReadAssetText("Localizations/" + name).value_or(""); }

// Neither half a file nor a page that asks to sign in may be kept for the life of a version.
bool IsUsable(const std::string& text) {
  if (text.starts_with('<')) return false;
  return text.starts_with('{') ? Json::Parse(text).has_value() : ParseCsv(text).size() > 1;
}

}  // namespace

void VersionsManager::OnCreate() {
  const CountryData& market = CountryContainer::Current();
  version = market.version.appVersion;
  remoteAssetsPath = market.assetsUrl.prod + "/v" + Replace(version, ".", "") + "/StreamingAssets/Localizations/";
  ServerType server = InfoMQContainer::Instance().typeServer;
  loadFromSA = server != ServerType::Marquell_Prod && server != ServerType::Pellagrin_Prod;
}

std::string VersionsManager::AddressOf(const std::string& name) const {
  return name.find_first_of("/\\") == name.npos ? remoteAssetsPath + name : name;
}

std::shared_ptr<const VersionsManager::File> VersionsManager::LoadLocalization(const std::string& name) {
  auto file = std::make_shared<File>();
  if (loadFromSA) {
    MQLogger::Log("Versions System: read localization file " + name);
    *file = {true, ShippedCopy(name)};
    return file;
  }
  std::string address = AddressOf(name);
  std::filesystem::path kept = CacheFolder() / "localizations" / HashText(address + " " + version);
  if (auto text = ReadFile(kept); text && IsUsable(*text)) {
    *file = {true, std::move(*text)};
    return file;
  }
  MQLogger::Log("Versions System: start loading localization file from " + address);
  Http::Shared().Send({.url = address}, [=](HttpAnswer answer) {
    if (answer.IsSuccess() && IsUsable(answer.body)) {
      WriteFile(kept, answer.body);
      *file = {true, std::move(answer.body)};
    } else {
      MQLogger::Log("Download from server failed, trying the shipped copy of " + name);
      *file = {true, ShippedCopy(name)};
    }
  });
  return file;
}

}  // namespace services
