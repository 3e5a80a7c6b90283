/*
 * Makes the callbacks with which a search for an order's outcome speaks to the player. `look` and
 * `tell` outlive this call, so they share the reference to their popup through a shared pointer.
 */
#include "shell/network/Patiently.h"

#include "core/ControllersManager.h"
#include "services/popups/ShowPopup.h"
#include "shell/network/TellRefusal.h"

namespace shell {

api::Patience Patiently(std::function<std::optional<bool>(const ReqEvtArgs& now)> isDone, const char* term) {
  auto standing = std::make_shared<Ref<IPopup>>();  // the popup
  auto tell = [standing, term] {
    // Repeated calls show nothing new while the popup stands; after it has gone, the next call
    // shows it again.
    if (*standing) return;
    *standing = ShowPopup(PopupData::Universal, "Attention", term, {"Close"});
    WhenPopupGone(*standing, [standing] { *standing = nullptr; });
  };
  auto look = [standing, isDone = std::move(isDone)](const ReqEvtArgs& now) {
    const auto done = isDone(now);
    auto* popups = GetController<IPopupManager>();
    // Only a clear yes hides it. False and no result leave it standing, and both are passed on
    // unchanged.
    if (done.value_or(false) && *standing && popups) popups->HidePopup(*standing);
    return done;
  };
  return {look, tell};
}

api::AnswerHandler EndOfSearch(std::function<std::optional<bool>(const ReqEvtArgs& now)> isDone,
                               std::function<void()> did) {
  return [isDone = std::move(isDone), did = std::move(did)](const ReqEvtArgs& now) {
    // At the end, no result counts as a no.
    if (isDone(now).value_or(false)) did();
    else TellRefusal(now);
  };
}

}  // namespace shell
