#include "slots/popups/BuyButtonController.h"

#include "core/ControllersManager.h"
#include "core/names/SubPageId.h"
#include "shell/pages/IPageNavigator.h"

namespace slots {

Routine BuyButtonController::CoAfterRules(std::function<void()> open) {
  auto* pages = GetController<IPageNavigator>();
  if (!pages) co_return;
  PageId page = pages->CurrentPageId();
  co_await Until([=] { return pages->CurrentSubPageId() == SubPageId::Rules; });
  co_await Until([=] { return pages->CurrentSubPageId() != SubPageId::Rules; });
  if (pages->CurrentPageId() == page && Sells()) open();
}

}  // namespace slots
