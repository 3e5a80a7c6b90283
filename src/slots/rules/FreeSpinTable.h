#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Template.h"

namespace slots {

// What game.json says of the scatters: how many free spins they bring, by their number; nothing where they bring none.
struct ScatterGame {
  std::string id = field("id");
  Json scatter = raw("scatter");
  const auto& Spins() const { return scatter["spins"].Entries(); }
};

// How many free spins so many scatters bring: a card for each number that the game's file names.
class FreeSpinTable : public Component {
 public:
  void OnCreate() override;

 private:
  Asset<ScatterGame> game = field("game");
  std::string card = field("card");  // a template with the texts "Count" and "Spins", which is told the game
};

}  // namespace slots
