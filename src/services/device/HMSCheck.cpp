#include "services/device/HMSCheck.h"

#include "core/Analytic.h"
#include "core/IPlayer.h"
#include "core/phone/Phone.h"
#include "services/popups/ShowPopup.h"

namespace services {

const Component::Known<HMSCheck> known;

Routine HMSCheck::Check() {
  co_await Until([] { return !CurrentToken().empty(); });
  if (Phone::Current().IsPlayServicesAvailable()) co_return;
  ShowPopupAnyway(PopupData::UniversalPurple, "Error", "HOSError", {"Close"});
  Analytic::Send({"mq_install_without_gapps"});
}

}  // namespace services
