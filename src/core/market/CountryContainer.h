#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/market/CountryData.h"

namespace core {

// The markets by their profiles: assets/config/CountryContainer.json.
class CountryContainer {
 public:
  static const CountryContainer& Instance();
  static const CountryData& Current();  // of the market that this build is for

  const CountryData* GetCountryData(Country country) const;
  // By remote key: what the current market goes by until its casino says otherwise.
  static const Json& RemoteDefaults();
  static bool OffersAnimations();  // the player there chooses whether games show all of theirs

  // The template of a page: the current market's own, or lying down the page's usual one. Upright there is no usual
  // one.
  std::string GetPrefabName(PageId page, bool horizontal) const;

 private:
  CountryData Describe(const Json& own) const;  // it lies above what is so everywhere
  std::vector<CountryData> DescribeAll(const Json& markets) const;
  Json everywhere = raw("everywhere");
  std::vector<CountryData> countryData = DescribeAll(raw("countryData"));
  std::map<Country, Json> remoteDefaults = field("remoteDefaults");
};

}  // namespace core
