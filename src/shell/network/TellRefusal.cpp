#include "shell/network/TellRefusal.h"

#include "core/names/PageId.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

void TellRefusal(const ReqEvtArgs& answer, const char* term) {
  if (!ErrorReaction::Find(answer.content)) TellQuietRefusal(answer, term);
}

void TellQuietRefusal(const ReqEvtArgs& answer, const char* term) {
  const ErrorReaction* known = ErrorReaction::Find(answer.content);
  if (known && known->kind == ErrorReaction::NotEnoughMoney) return TellNotEnoughMoney();
  ShowPopup(PopupData::Universal, "Error", term, {"Close"});
}

void TellNotEnoughMoney() {
  ShowPopup(PopupData::UniversalPurple, "Attention", "NetworkError16",
            {"NetworkError17", [] { OpenPage(PageId::Purchase); }},
            PopupButton{"Cancel", [] { OpenPage(PageId::GameSelector); }});
}

}  // namespace shell
