#include "services/web/OfferBrowser.h"

#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/device/OpenOutside.h"
#include "services/popups/ShowPopup.h"

namespace services {

namespace {

// By a call or a letter; nothing for a page.
std::string WhomItReaches(const std::string& address) {
  const size_t whom = address.find(':') + 1;
  const std::string scheme = Lower(address.substr(0, whom));
  return scheme == "tel:" || scheme == "mailto:" ? address.substr(whom, address.find('?') - whom) : "";
}

}  // namespace

void OfferBrowser(std::function<void(bool isTaken)> then) {
  auto isTaken = std::make_shared<bool>(false);
  IPopup* popup = ShowPopupAnyway(PopupData::Universal, "WebPageFailedTitle", "WebPageFailed",
                                  {"OpenInBrowser", [isTaken] { *isTaken = true; }}, PopupButton{"Close"});
  WhenPopupGone(popup, [isTaken, then = std::move(then)] { then(*isTaken); });
}

bool OpenOrTell(const std::string& address, const std::string& instead) {
  return OpenOutside(address, [instead = instead.empty() ? WhomItReaches(address) : instead] {
    IPopup* popup = ShowPopupAnyway(PopupData::Universal, "Attention", "PayInLinkNotOpened", {"Close"});
    if (popup && !instead.empty()) popup->UpdateMainText(Term("PayInLinkNotOpened") + "\n" + instead);
  });
}

}  // namespace services
