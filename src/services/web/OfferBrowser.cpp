#include "services/web/OfferBrowser.h"

#include "engine/device/OpenOutside.h"
#include "services/popups/ShowPopup.h"

namespace services {

void OfferBrowser(std::function<void(bool isTaken)> then) {
  auto isTaken = std::make_shared<bool>(false);
  IPopup* popup = ShowPopupAnyway(PopupData::Universal, "WebPageFailedTitle", "WebPageFailed",
                                  {"OpenInBrowser", [isTaken] { *isTaken = true; }}, PopupButton{"Close"});
  WhenPopupGone(popup, [isTaken, then = std::move(then)] { then(*isTaken); });
}

bool OpenInBrowser(const std::string& address) {
  return OpenOutside(address,
                     [] { ShowPopupAnyway(PopupData::Universal, "", "PayInLinkNotOpened", PopupButton{"Continue"}); });
}

}  // namespace services
