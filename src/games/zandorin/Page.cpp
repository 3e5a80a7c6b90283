#include "engine/data/Localization.h"
#include "games/zandorin/ChoosePopup.h"
#include "shell/network/TellError.h"

namespace games::zandorin {
namespace {
const Component::Known<ZandorinSlotGamePage> known;
}

void ZandorinSlotGamePage::Activate(const Param& param) {
  if (ZandorinChoosePopup::OfferedGames().empty()) return void(shell::TellError(Term("Zandorin_Closed"), true));
  ChoicePage::Activate(param);
}

}  // namespace games::zandorin
