#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/Layers.h"

namespace play {

// The album of pictures that some games hold on their root.
class ISlotAlbumController {
 public:
  virtual ~ISlotAlbumController() = default;
  // The pictures that the player has at the present bet; no value while no collection runs.
  virtual std::optional<std::vector<int>> GetCurrentIds() const { return {}; }
  virtual void ShowNewPicture(std::function<void()> done) { done(); }
};

}  // namespace play
