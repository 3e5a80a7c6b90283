#pragma once
#include <string>

#include "core/Names.h"

namespace slots {

class SlotGame;

// What a developer may play in a slot without asking the casino: the results in its folder answers/.
class SlotDebugOptions {
 public:
  virtual ~SlotDebugOptions() = default;
  virtual GameName GetGameName() const { return noGame; }
  virtual void PlayGame(const std::string& response) const;  // in the open game of that name, if there is one
  void PlayAnswer(const std::string& file) const;            // "line-win": all its spins, one after another

 private:
  SlotGame* FindGame() const;
};

}  // namespace slots
