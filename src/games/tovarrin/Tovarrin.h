#pragma once
#include <string>
#include <vector>

#include "core/Manager.h"
#include "play/page/ChoicePage.h"
#include "shell/popups/VolatilityChoosePopup.h"

// Tovarrin, a night of lanterns. The player chooses first how wild it plays and in which season.
namespace games::tovarrin {

using namespace play;

class TovarrinSlotGamePage : public ChoicePage {
 public:
  void Activate(const Param& param) override;
  int Input() const { return input; }  // the volatility

 protected:
  void OnChosen(int volatility, int skin) override;
  std::string RootName() const override;

 private:
  int input = 1, reskin = 0;  // none was chosen yet
};

// The looks that are open today, by the casino's clock. The first is always there.
class TovarrinSkinsUnlockController : public Manager, public ISkinsUnlockController {
 public:
  std::vector<GameEntry> UnlockedGames() const override;
  std::vector<int> AvailableVolatilities() const override;
  int DefaultVolatility() const override;
};

}  // namespace games::tovarrin
