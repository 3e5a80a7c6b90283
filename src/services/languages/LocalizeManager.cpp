#include "services/languages/LocalizeManager.h"

#include "core/ControllersManager.h"
#include "core/market/CountryContainer.h"
#include "core/names/Country.h"
#include "core/remote/ConfigurationSegmentedDto.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "engine/data/Localization.h"

namespace services {
namespace {

const Component::Known<LocalizeManager> known;

using Import = Localization::Import;

// The words that only this market has, such as its currency: they hold until the casino's own come.
std::string OfMarket() {
  return ReadAssetText("Localizations/" + Lower(NameOf(CountryContainer::Current().country)) + ".words").value_or("");
}

}  // namespace

void LocalizeManager::OnStart() {
  Localization::Instance().ImportCsv(OfMarket(), Import::Replace);
  if (auto* awaiter = GetController<LoadingAwaiter>()) awaiter->AddLoadable(this);
}

void LocalizeManager::LoadJson(const std::string& descriptorFile) {
  StopRoutines();
  Load(descriptorFile);
  EndWaiting();
}

// The start doesn't wait longer than this for texts; later ones are used as soon as they come.
Routine LocalizeManager::EndWaiting() {
  co_await RealSeconds(timeout);
  isComplete = true;
}

Routine LocalizeManager::Load(std::string descriptorFile) {
  auto* versions = Get<VersionsManager>();
  std::string main;
  std::vector<std::string> secondary;
  if (versions && !descriptorFile.empty()) {
    auto descriptor = versions->LoadLocalization(descriptorFile);
    co_await Until([=] { return descriptor->isDone; });
    auto catalogue = ReadRecord<ConfigurationSegmentedDto>(Json::Parse(descriptor->text).value_or(Json()));
    if (!catalogue.properties.empty()) {
      main = catalogue.properties[0].localizationFile;
      secondary = catalogue.properties[0].secondaryFiles;
    }
  }

  if (!main.empty()) {
    auto table = versions->LoadLocalization(main);
    co_await Until([=] { return table->isDone; });
    if (table->text.empty()) MQLogger::LogError("No texts in " + main + ": the client goes on with those it came with");
    else {
      Localization::Instance().ImportCsv(OfMarket(), Import::Replace);
      Localization::Instance().ImportCsv(table->text, Import::Merge);
    }
  }

  std::vector<std::shared_ptr<const VersionsManager::File>> tables;
  for (const std::string& name : secondary) {
    tables.push_back(versions->LoadLocalization(name));
    co_await NextFrame();
  }
  // In the order of the list, whichever comes first: later tables correct earlier ones.
  for (const auto& table : tables) {
    co_await Until([=] { return table->isDone; });
    if (!table->text.empty()) Localization::Instance().ImportCsv(table->text, Import::Merge);
  }
  isComplete = true;
}

}  // namespace services
