/*
 * Writes one payment status into a row's widgets: the look goes on their host objects, through
 * Themed.
 */
#include "features/payments/history/PaymentHistory.h"

#include "services/theme/Themed.h"

namespace features::payments {

void StatusInfo::Show(Text* word, Image* picture) const {
  word->SetTerm(term);
  picture->SetPictureName(sign);
  for (Object* one : {word->Host(), picture->Host()}) one->Need<Themed>()->SetLook(look);
}

}  // namespace features::payments
