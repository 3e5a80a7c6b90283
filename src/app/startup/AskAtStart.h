#pragma once
#include <optional>

#include "services/popups/ShowPopup.h"

namespace app {

// A question of the start waits for its answer whoever the casino takes the player for meanwhile: without one the
// client would never open.
inline services::IPopup* AskAtStart(const char* title, const char* text, services::PopupButton first,
                                    std::optional<services::PopupButton> second = {}) {
  return services::ShowPopupAnyway(core::PopupData::Universal, title, text, std::move(first), std::move(second),
                                   services::PopupFor::Anybody);
}

}  // namespace app
