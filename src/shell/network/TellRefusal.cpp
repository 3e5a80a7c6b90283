#include "shell/network/TellRefusal.h"

#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"

namespace shell {

void TellRefusal(const ReqEvtArgs& answer, const char* term) {
  if (!ErrorReaction::Find(answer.content)) ShowPopup(PopupData::Universal, "Error", term, {"Close"});
}

}  // namespace shell
