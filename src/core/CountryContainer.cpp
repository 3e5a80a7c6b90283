#include "core/CountryContainer.h"

#include "core/GameNameMapping.h"
#include "core/InfoMQContainer.h"

namespace core {
namespace {

// A game's page is built from the template of its name, but for these.
std::string UsualName(PageId page) {
  switch (page) {
    case PageId::Pirrowen:
      return "Glosmer";
    case PageId::Ulvarest:
      return "Mirravel";
    case PageId::Cindrel:
      return "Ossavel";
    case PageId::CindrelBase:
      return "Cindrel";
    case PageId::Purchase:
      return "PayInPagePro";
    case PageId::None:
    case PageId::WheelOfFortune:
    case PageId::SuperWheel:
      return "";
    default:
      return GameNameMapping::GetGameNameByIdPageId(page) == GameName::Undefined ? "" : NameOf(page);
  }
}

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
  return horizontal && name.empty() ? UsualName(page) : name;
}

}  // namespace core
