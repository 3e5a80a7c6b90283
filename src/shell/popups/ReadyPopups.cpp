#include "shell/popups/ReadyPopups.h"

#include "core/ControllersManager.h"
#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

IPopup* ShowErrorPopup(const char* textTerm, std::function<void()> closed) {
  return ShowPopup(PopupData::Universal, "Error", textTerm, {"Close", std::move(closed)});
}

IPopup* ShowVipPopup(VipStatus needed) {
  IPopup* popup =
      ShowPopup(PopupData::Universal, "VipPopupTitle", "VipPopupDescription",
                {"MarketPlaceUpgradeButton", [] { OpenPage(PageId::VipPrivilege, SubPageId::VipGetStatusInfo); }},
                PopupButton{"Close"});
  if (popup) popup->UpdateMainText(Format(Term("VipPopupDescription"), NameOf(needed)));
  return popup;
}

IPopup* ShowSignInPopup() {
  return ShowPopup(PopupData::Universal, "SignInPopupTitle", "SignInPopupText",
                   {"SignIn", [] { OpenPage(PageId::Login, {}, true); }}, PopupButton{"Close"});
}

IPopup* ShowNotEnoughPopup(MetaCurrency currency) {
  const PopupButton close{"MarketplaceSales_text_21"};
  switch (currency) {
    case Crystals:
      return ShowPopup(PopupData::Universal, "title_popup_not_enough_Crystal", "description_popup_not_enough_Crystals",
                       close);
    case Rubies:
      return ShowPopup(PopupData::Universal, "title_popup_not_enough_Rubins", "description_popup_not_enough_Rubins",
                       close);
    case Sparks:
      return ShowPopup(PopupData::Universal, "NotEnoughSparks", "NotEnoughSparksText", close);
    default:
      return ShowPopup(PopupData::Universal, "NotEnough", "NotEnoughText", close);
  }
}

bool HasAccountOrTell() {
  if (!IsDemo()) return true;
  ShowSignInPopup();
  return false;
}

}  // namespace shell
