#include "features/payments/history/PaymentHistory.h"

#include "core/names/PageId.h"
#include "engine/base/Format.h"
#include "engine/data/Localization.h"
#include "services/popups/ShowPopup.h"
#include "services/text/MoneyText.h"
#include "services/theme/Themed.h"
#include "shell/pages/IPageNavigator.h"

namespace features::payments {

void StatusInfo::Show(Text* word, Image* picture) const {
  word->SetTerm(term);
  picture->SetPictureName(sign);
  for (Object* one : {word->Host(), picture->Host()}) one->Need<Themed>()->SetLook(look);
}

void TellNotPaid(const char* title, const char* term, const Decimal& amount) {
  IPopup* popup = ShowPopup(PopupData::Universal, title, term, {"Close"},
                            PopupButton{"PageSupport", [] { OpenPage(PageId::Support); }});
  if (popup) popup->UpdateMainText(Format(Term(term), MoneyText(amount)));
}

}  // namespace features::payments
