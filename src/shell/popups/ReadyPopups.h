#pragma once
#include "core/names/MetaCurrency.h"
#include "core/names/VipStatus.h"
#include "services/popups/ShowPopup.h"

// Why something can't be done, and the way on. Everything else is `ShowPopup` (services/popups).
namespace shell {

IPopup* ShowErrorPopup(const char* textTerm, std::function<void()> closed = {});
IPopup* ShowVipPopup(VipStatus needed);  // leads to how to get that status
IPopup* ShowSignInPopup();               // for who plays without an account
IPopup* ShowNotEnoughPopup(MetaCurrency currency);

// Leads out of a game: at once, or in the middle of a play once the player has agreed to leave it.
void LeaveGameFor(std::function<void()> open);

// Whether the player may do what needs an account; if not, he is told.
bool HasAccountOrTell();

}  // namespace shell
