/*
 * Answers from a market's profile whether an element shows, whether the device is restricted, and
 * which address content comes from.
 */
#include "core/CountryData.h"

#include <unistd.h>

#include "core/InfoMQContainer.h"
#include "engine/base/Log.h"

namespace core {

bool CountryDependingUIElements::IsActive(ElemetsUI type) const {
  auto found = std::ranges::find(hidableUiElemet, type, &HidableUiElemet::type);
  if (found != hidableUiElemet.end()) return found->isActive;
  LogError("does't have ElemetsUI." + NameOf(type) + " ths Country in CountryContainer");
  return false;
}

bool CountryData::HasDeviceRestrictions() const {
  // The cast keeps the product from overflowing where long has 32 bits: 524288 pages of 4096 bytes
  // are 2147483648 bytes, which the shift below turns into 2048.
  long long bytes = static_cast<long long>(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE);
  return (deviceRestrictions.useFor2GbRam && bytes / (1 << 20) <= twoGB) || deviceRestrictions.useForAndroid;
}

std::string CountryData::ContentUrl() const {
  return InfoMQContainer::Instance().IsProdServer() ? assetsUrl.prod : assetsUrl.dev;
}

}  // namespace core
