#include "core/ControllersManager.h"
#include "engine/data/Localization.h"
#include "games/zandorin/ChoosePopup.h"
#include "services/popups/IPopupManager.h"
#include "shell/loader/IGameLoader.h"

namespace games::zandorin {
namespace {
const Component::Known<ZandorinSlotGamePage> known("ZandorinSlotGamePage");
}

void ZandorinSlotGamePage::Activate(const Param& param) {
  auto* popups = GetController<services::IPopupManager>();
  if (!popups) return GamePage::Activate(param);
  if (ZandorinChoosePopup::OfferedGames().empty())
    return BetGame::ShowErrorPopUp(Localization::Instance().GetTranslation("Zandorin_Closed"), true);
  if (auto* loader = GetController<shell::IGameLoader>(); loader && loader->IsActive()) loader->Deactivate();
  choice = popups->Show(PopupData::ZandorinChoose);
  choice->EnableButton(0, true);
  choice->EnableButton(1, false);
  choice->UpdateButtonText(0, Localization::Instance().GetTranslation("Confirm"));
  choice->AddButtonCallback(0, std::function<void(int, int)>(WhileAlive(this, [this, param](int volatility, int game) {
                              if (!std::exchange(choice, nullptr)) return;  // he left without an answer
                              selectedVolatility = volatility;
                              selectedGameIndex = game;
                              GamePage::Activate(param);
                            })));
}

void ZandorinSlotGamePage::Deactivate() {
  auto* popups = GetController<services::IPopupManager>();
  if (services::IPopup* open = std::exchange(choice, nullptr); open && popups) popups->HidePopup(open);
  GamePage::Deactivate();
}

}  // namespace games::zandorin
