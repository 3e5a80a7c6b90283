#pragma once
#include <functional>
#include <optional>

#include "services/popups/IPopupManager.h"

namespace services {

struct PopupButton {
  const char* term;
  std::function<void()> action = {};
};

// Shows a popup with the texts of these terms; without `second` it has one button. Null without a popup manager.
IPopup* ShowPopup(PopupData popup, const char* title, const char* text, PopupButton first,
                  std::optional<PopupButton> second = {});

// The same for a question that something waits for: it comes even while a feature holds other popups back. One for
// `Anybody` stays open when another player signs in.
enum class PopupFor { Player, Anybody };
IPopup* ShowPopupAnyway(PopupData popup, const char* title, const char* text, PopupButton first,
                        std::optional<PopupButton> second = {}, PopupFor whom = PopupFor::Player);

// Calls `run` once the popup has closed, whether it was answered or not; without a popup, on a later frame.
void WhenPopupGone(IPopup* popup, std::function<void()> run);

}  // namespace services
