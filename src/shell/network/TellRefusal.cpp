#include "shell/network/TellRefusal.h"

#include "core/IPlayer.h"
#include "core/names/PageId.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/ErrorReaction.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {

void TellRefusal(const ReqEvtArgs& answer, const char* term) {
  if (!ErrorReaction::Find(answer)) TellQuietRefusal(answer, term);
}

void TellQuietRefusal(const ReqEvtArgs& answer, const char* term) {
  const ErrorReaction* known = ErrorReaction::Find(answer);
  if (known && known->ownPopup) return known->ownPopup();
  bool isPrecise =
      known && known->kind == ErrorReaction::Popup && known->text != std::string_view("SomethingGoesWrong");
  ShowPopup(PopupData::Universal, "Error", isPrecise ? known->text : term, {"Close"});
}

// A guest has no account that money could go to.
void TellNotEnoughMoney() {
  PopupButton deposit{"NetworkError17", [] { OpenPageAnyway(PageId::Purchase); }};  // he has just been asked
  PopupButton signIn{"SignIn", [] { OpenPage(PageId::Login, {}, true); }};
  ShowPopup(PopupData::UniversalPurple, "Attention", "NetworkError16", IsDemo() ? signIn : deposit,
            PopupButton{"Cancel", [] { OpenPageWhenFree(PageId::GameSelector); }});
}

}  // namespace shell
