/*
 * Finds the profile of the current market and, in it, the template name of a page. Instance loads
 * the asset and Current picks the profile by the country that InfoMQContainer gives; where either
 * is absent a default object takes its place, so callers get a reference in any case.
 */
#include "core/CountryContainer.h"

#include "core/Game.h"
#include "core/InfoMQContainer.h"
#include "core/names/PageId.h"

namespace core {
namespace {

std::string UsualName(PageId page) { return page == PageId::Purchase ? "PayInPagePro" : GameOf(page).root; }

}  // namespace

const CountryContainer& CountryContainer::Instance() {
  static const CountryContainer none = Default<CountryContainer>();
  auto container = LoadAsset<CountryContainer>("config/CountryContainer");
  return container ? *container : none;
}

const CountryData& CountryContainer::Current() {
  static const CountryData none = Default<CountryData>();
  const CountryData* profile = Instance().GetCountryData(InfoMQContainer::Instance().GetCurrentCountry());
  return profile ? *profile : none;
}

const CountryData* CountryContainer::GetCountryData(Country country) const {
  auto found = std::ranges::find(countryData, country, &CountryData::country);
  return found == countryData.end() ? nullptr : &*found;
}

std::string CountryContainer::GetPrefabName(PageId page, bool horizontal) const {
  const auto& own = Current().pageIdDataList;
  auto found = std::ranges::find(own, page, &PageIdData::pageId);
  std::string name;
  if (found != own.end()) name = horizontal ? found->prefabNames.horizontalName : found->prefabNames.verticalName;
  // Upright, a missing name goes back empty. Lying down, Purchase without its own name gives
  // PayInPagePro, and another page the root of its game.
  return horizontal && name.empty() ? UsualName(page) : name;
}

}  // namespace core
