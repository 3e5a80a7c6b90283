#include "services/theme/BlurController.h"

#include "core/ControllersManager.h"
#include "core/CountryContainer.h"

namespace services {
namespace {

const Component::Known<BlurController> known("BlurController");

}  // namespace

void BlurController::OnCreate() { ControllersManager::Instance().AddController(this); }

void BlurController::OnStart() {
  const CountryData& market = CountryContainer::Current();
  isBlurAvailableInCountry = market.isBlurAvailable && !market.HasDeviceRestrictions();
}

}  // namespace services
