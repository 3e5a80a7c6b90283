#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/Layers.h"

namespace play {

// The album of pictures that the player collects in some games. It is on the root of the game.
class ISlotAlbumController {
 public:
  virtual ~ISlotAlbumController() = default;
  // The pictures that the player has at the present bet; no value while no collection runs.
  virtual std::optional<std::vector<int>> GetCurrentIds() const { return {}; }
  virtual void ShowNewPicture(std::function<void()> done) { done(); }
};

}  // namespace play
