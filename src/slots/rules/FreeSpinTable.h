#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace slots {

// How many free spins scatters bring, by their number. Read from "scatter" in game.json. With "toldUpTo": 3 the rules
// say it for three of them and for no more, because the casino alone knows the rest; with 0 they name no number.
struct ScatterGame {
  std::string id = field("id");
  Json scatter = raw("scatter");
  const auto& Spins() const { return scatter["spins"].Entries(); }
};

// A table in the rules that shows how many free spins scatters bring, with a card for each number of scatters.
class FreeSpinTable : public Component {
 public:
  void OnCreate() override;

 private:
  void AddCard(const std::string& count, const std::string& spins);

  Asset<ScatterGame> game = field("game");
  std::string card = field("card");  // a template with the texts "Count", "Spins" and "Label", which is told the game
};

}  // namespace slots
