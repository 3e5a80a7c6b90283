#pragma once
#include <string>
#include <vector>

#include "core/Manager.h"
#include "play/page/ChoicePage.h"
#include "shell/popups/VolatilityChoosePopup.h"

// Tovarrin, a night of lanterns. Before the game opens, the player chooses its volatility and a season.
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

// Knows the seasons that can be chosen today, by the casino's clock. The first one is always among them.
class TovarrinSkinsUnlockController : public Manager, public ISkinsUnlockController {
 public:
  std::vector<GameEntry> UnlockedGames() const override;
  std::vector<int> AvailableVolatilities() const override;
  int DefaultVolatility() const override;
};

}  // namespace games::tovarrin
