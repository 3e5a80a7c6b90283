#pragma once
#include "services/popups/IPopupManager.h"

namespace services {

struct PopupButton {
  const char* term;
  std::function<void()> action = {};
};

// A popup by its terms; without a second button that one is hidden. Nothing while nobody shows popups.
IPopup* ShowPopup(PopupData popup, const char* title, const char* text, PopupButton first,
                  std::optional<PopupButton> second = {});

// Also while a feature holds popups back: what waits for the answer can't go on without it. What is for anybody stays
// when somebody else plays.
enum class PopupFor { Player, Anybody };
IPopup* ShowPopupAnyway(PopupData popup, const char* title, const char* text, PopupButton first,
                        std::optional<PopupButton> second = {}, PopupFor whom = PopupFor::Player);

// For whoever can't go on before: runs once the popup is gone, answered or not, on a later frame for one that nobody
// will see.
void WhenPopupGone(IPopup* popup, std::function<void()> run);

}  // namespace services
