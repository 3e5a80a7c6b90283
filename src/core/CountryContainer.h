#pragma once
#include "core/CountryData.h"

namespace core {

// The markets by their profiles: assets/config/CountryContainer.json.
class CountryContainer {
 public:
  static const CountryContainer& Instance();
  static const CountryData& Current();  // of the market that this build is for

  const CountryData* GetCountryData(Country country) const;

  // The template of a page: the current market's own, or lying down the page's usual one. Upright there is no usual
  // one.
  std::string GetPrefabName(PageId page, bool horizontal) const;

 private:
  std::vector<CountryData> countryData = field("countryData");
};

}  // namespace core
