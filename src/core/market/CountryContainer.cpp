/*
 * Gives the profile of the current market and the settings that depend on it. Instance supplies
 * the loaded container, and Current picks the profile by the country that InfoMQContainer names.
 * Describe builds a profile by laying a market's own keys over the common ones.
 */
#include "core/market/CountryContainer.h"

#include "core/games/Game.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/PageId.h"
#include "engine/base/Log.h"
#include "engine/data/Assets.h"

namespace core {
namespace {

// A page that belongs to no game gets the root of the empty record, which is an empty name.
std::string UsualName(PageId page) { return page == PageId::Purchase ? "PayInPagePro" : GameOf(page).root; }

}  // namespace

const CountryContainer& CountryContainer::Instance() {
  static const CountryContainer none = Default<CountryContainer>();
  auto container = LoadAsset<CountryContainer>("config/CountryContainer");
  return container ? *container : none;
}

const CountryData& CountryContainer::Current() {
  Country market = InfoMQContainer::Instance().GetCurrentCountry();
  if (const CountryData* profile = Instance().GetCountryData(market)) return *profile;
  // Kept by market, so the error is logged once and the profile is built once. References into a
  // map stay valid when others are added.
  static std::map<Country, CountryData> undescribed;
  auto found = undescribed.find(market);
  if (found != undescribed.end()) return found->second;
  MQLogger::LogError("There is no profile for the market " + NameOf(market));
  // With the country as its only key, the rest comes from the common values and the field
  // defaults.
  Json own = Json::Object({{"country", NameOf(market)}});
  return undescribed.emplace(market, Instance().Describe(own)).first->second;
}

const Json& CountryContainer::RemoteDefaults() {
  static const Json none;
  auto own = Instance().remoteDefaults.find(InfoMQContainer::Instance().GetCurrentCountry());
  return own == Instance().remoteDefaults.end() ? none : own->second;
}

bool CountryContainer::OffersAnimations() {
  const CountryData& market = Current();
  // IsActive logs an error for a switch that the market doesn't list, so it is asked only when the
  // choice is open.
  bool isSettled = market.typeShowAnimation == TypeShowAnimation::AlwaysOn ||
                   market.typeShowAnimation == TypeShowAnimation::AlwaysOff;
  return !isSettled && market.countryDependingUIElements.IsActive(ElementsUI::ToggleAnimation);
}

CountryData CountryContainer::Describe(const Json& own) const {
  Json market = everywhere;
  // Works on top-level keys: a market with its own "currencyFormat" replaces the common one whole,
  // so it must repeat the parts it wants to keep.
  for (const auto& [key, value] : own.Entries()) market.Set(key, value);
  auto described = ReadRecord<CountryData>(market);
  // The build's own version, if it has one, wins over the profile's.
  if (const std::string& release = InfoMQContainer::Instance().appVersion; !release.empty())
    described.version.appVersion = release;
  return described;
}

// Initialises countryData while the container is still being built. Describe reads everywhere, so
// that member must stay declared before countryData.
std::vector<CountryData> CountryContainer::DescribeAll(const Json& markets) const {
  std::vector<CountryData> all;
  for (const Json& own : markets.Items()) all.push_back(Describe(own));
  return all;
}

// The pointer leads into countryData and lives as long as the container; null means that the
// market has no profile.
const CountryData* CountryContainer::GetCountryData(Country country) const {
  auto found = std::ranges::find(countryData, country, &CountryData::country);
  return found == countryData.end() ? nullptr : &*found;
}

std::string CountryContainer::GetPrefabName(PageId page, bool horizontal) const {
  const auto& own = Current().pageIdDataList;
  auto found = std::ranges::find(own, page, &PageIdData::pageId);
  std::string name;
  if (found != own.end()) name = horizontal ? found->prefabNames.horizontalName : found->prefabNames.verticalName;
  // For Purchase without an entry this gives "PayInPagePro" lying down and an empty name upright.
  // An entry with an empty horizontal name falls back in the same way.
  return horizontal && name.empty() ? UsualName(page) : name;
}

}  // namespace core
