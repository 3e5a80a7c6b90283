/*
 * Shows each error sentence in at most one popup at a time, using a map from the sentence to its
 * popup. A repeated sentence finds the standing popup and may still add the way to the lobby. The
 * entry is erased when the popup goes.
 */
#include "shell/network/TellError.h"

#include "core/ControllersManager.h"
#include "core/names/PageId.h"
#include "engine/scene/World.h"
#include "services/popups/ShowPopup.h"
#include "shell/pages/IPageNavigator.h"

namespace shell {
namespace {

struct Standing {
  Ref<Owner> popup;
  bool leads = false;  // to the lobby
};
struct ToldErrors : Owner {
  std::map<std::string, Standing> bySentence;
};

void ToLobby() { OpenPageWhenFree(PageId::GameSelector); }

}  // namespace

api::TellMore TellError(const std::string& sentence, bool toLobby) {
  auto* popups = GetController<IPopupManager>();
  if (!popups) return {};
  auto& told = World::Current().Service<ToldErrors>();
  auto tellMore = WhileAlive(&told, [&told, sentence](const std::string& more) {
    // Looked up at each call, because the popup may have gone by then. The text is built anew, so
    // a second added line replaces the first.
    auto found = told.bySentence.find(sentence);
    auto* popup = found == told.bySentence.end() ? nullptr : dynamic_cast<IPopup*>(found->second.popup.Get());
    if (popup) popup->UpdateMainText(sentence + "\n" + more);
  });
  Standing& one = told.bySentence[sentence];
  if (auto* popup = dynamic_cast<IPopup*>(one.popup.Get())) {
    // The exchange adds the callback once, however many later calls ask for the lobby.
    if (toLobby && !std::exchange(one.leads, true)) popup->AddButtonCallback(0, std::function<void()>(ToLobby));
    return tellMore;
  }
  IPopup* popup = popups->ShowErrorPopUp(sentence, toLobby ? ToLobby : std::function<void()>());
  one = {dynamic_cast<Owner*>(popup), toLobby};
  WhenPopupGone(popup, WhileAlive(&told, [&told, sentence] { told.bySentence.erase(sentence); }));
  return tellMore;
}

}  // namespace shell
