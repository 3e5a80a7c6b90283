#include "services/theme/BlurController.h"

#include "core/CountryContainer.h"

namespace services {
namespace {

const Component::Known<BlurController> known("BlurController");

}  // namespace

void BlurController::OnStart() {
  const CountryData& market = CountryContainer::Current();
  isBlurAvailableInCountry = market.isBlurAvailable && !market.HasDeviceRestrictions();
}

}  // namespace services
