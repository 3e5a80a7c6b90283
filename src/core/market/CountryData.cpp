/*
 * Answers what a profile's fields can't tell alone, by setting them against the device and the
 * build's environment.
 */
#include "core/market/CountryData.h"

#include "core/market/InfoMQContainer.h"
#include "engine/base/Log.h"
#include "engine/device/DeviceFacts.h"

namespace core {

bool CountryDependingUIElements::IsActive(ElementsUI type) const {
  auto found = std::ranges::find(hidableUiElement, type, &HidableUiElement::type);
  if (found != hidableUiElement.end()) return found->isActive;
  MQLogger::LogError("does't have ElementsUI." + NameOf(type) + " ths Country in CountryContainer");
  return false;
}

bool CountryData::HasDeviceRestrictions() const {
  // The limit itself counts as small: with twoGB at 2048, a phone that reports 2048 is restricted
  // and one with 2049 is not.
  bool isSmall = deviceRestrictions.useFor2GbRam && DeviceFacts::Instance().memoryMb <= twoGB;
  return isSmall || deviceRestrictions.useForAndroid;
}

std::string CountryData::ContentUrl() const {
  return InfoMQContainer::Instance().IsProdServer() ? assetsUrl.prod : assetsUrl.dev;
}

}  // namespace core
