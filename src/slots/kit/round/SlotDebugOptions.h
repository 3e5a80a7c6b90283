#pragma once
#include <optional>
#include <string>

#include "core/Names.h"
#include "engine/data/Json.h"

namespace slots {

class SlotGame;

// A prepared result of a game, for example "line-win". It may lie in the folder of the game that this one only dresses
// anew.
std::optional<engine::Json> PreparedAnswer(const std::string& game, const std::string& file);

// Lets developers play prepared results in a slot without asking the casino. They are in the game's folder "answers".
class SlotDebugOptions {
 public:
  virtual ~SlotDebugOptions() = default;
  virtual GameName GetGameName() const { return noGame; }
  virtual void PlayGame(const std::string& response) const;  // in the open game of that name, if there is one
  void PlayAnswer(const std::string& file) const;            // plays all spins of a file, for example "line-win"

 private:
  SlotGame* FindGame() const;
};

}  // namespace slots
