#pragma once
#include <functional>

#include "core/names/MetaCurrency.h"
#include "core/names/VipStatus.h"
#include "services/popups/ShowPopup.h"

// Popups that say why something can't be done and offer what helps. For any other there is `ShowPopup`
// (services/popups).
namespace shell {

IPopup* ShowErrorPopup(const char* textTerm, std::function<void()> closed = {});
IPopup* ShowVipPopup(VipStatus needed);  // leads to how to get that status
IPopup* ShowSignInPopup();               // for guests
IPopup* ShowNotEnoughPopup(MetaCurrency currency);

// False for a guest, who is then asked to sign in.
bool HasAccountOrTell();

}  // namespace shell
