#pragma once
#include "services/popups/PopupBase.h"
#include "services/popups/ShowPopup.h"

namespace app {

// A question of the start waits for its answer whoever the casino takes the player for meanwhile: without one the client
// would never open.
inline services::IPopup* AskAtStart(const char* title, const char* text, services::PopupButton first,
                                    std::optional<services::PopupButton> second = {}) {
  auto* popup = services::ShowPopupAnyway(core::PopupData::Universal, title, text, std::move(first), std::move(second));
  if (auto* own = dynamic_cast<services::PopupBase*>(popup)) own->shownTo = -1;
  return popup;
}

}  // namespace app
