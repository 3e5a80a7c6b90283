#include "engine/data/Localization.h"
#include "games/zandorin/ChoosePopup.h"

namespace games::zandorin {
namespace {
const Component::Known<ZandorinSlotGamePage> known;
}

void ZandorinSlotGamePage::Activate(const Param& param) {
  if (ZandorinChoosePopup::OfferedGames().empty()) return BetGame::ShowErrorPopUp(Term("Zandorin_Closed"), true);
  ChoicePage::Activate(param);
}

}  // namespace games::zandorin
