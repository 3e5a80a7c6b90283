#include "play/page/ChoicePage.h"

#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "engine/scene/World.h"
#include "services/popups/ShowPopup.h"
#include "shell/loading/IGameLoader.h"
#include "shell/pages/IPageNavigator.h"

namespace play {

void ChoicePage::Activate(const Param& param) {
  auto* popups = GetController<services::IPopupManager>();
  if (!popups) return GamePage::Activate(param);
  if (auto* loader = GetController<shell::IGameLoader>(); loader && loader->IsActive()) loader->Deactivate();
  choice = popups->Show(question);
  choice->EnableButton(0, true);
  choice->EnableButton(1, false);
  choice->UpdateButtonText(0, Term("Confirm"));
  choice->AddButtonCallback(0, std::function<void(int, int)>(WhileAlive(this, [this, param](int volatility, int which) {
                              // The player has left the page without choosing.
                              if (!std::exchange(choice, nullptr)) return;
                              OnChosen(volatility, which);
                              GamePage::Activate(param);
                            })));
  // The popup can also close without a choice, for example when somebody else signs in. Then no game opens.
  services::WhenPopupGone(choice, WhileAlive(this, [this] {
                            if (!choice) return;
                            World::Current().Later(WhileAlive(this, [this] {
                              auto* navigator = GetController<shell::IPageNavigator>();
                              if (std::exchange(choice, nullptr) && navigator) navigator->ReturnPreviousPage();
                            }));
                          }));
}

void ChoicePage::Deactivate() {
  auto* popups = GetController<services::IPopupManager>();
  if (services::IPopup* open = std::exchange(choice, nullptr); open && popups) popups->HidePopup(open);
  GamePage::Deactivate();
}

}  // namespace play
