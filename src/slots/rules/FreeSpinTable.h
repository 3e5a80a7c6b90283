#pragma once
#include "engine/scene/Template.h"

namespace slots {

// How many free spins so many scatters bring: a card for each number that the game's file names.
class FreeSpinTable : public Component {
 public:
  void OnCreate() override;

 private:
  struct Game {  // what it reads of game.json
    std::string id = field("id");
    Json scatter = raw("scatter");
  };
  Asset<Game> game = field("game");
  std::string card = field("card");  // a template with the texts "Count" and "Spins", which is told the game
};

}  // namespace slots
