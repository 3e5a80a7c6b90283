#pragma once
#include <string>

#include "api/requests/Make.h"
#include "features/tutorials/Tutorials.h"

namespace features::tutorials {

// Which hints the player has seen.
struct TutorialRequests {
  static Request GetTutorials() { return Make(GET, {"Tutorial", "/api/v2/tutorial"}); }
  static Request SetTutorial(const std::string& tutorialId);
};

}  // namespace features::tutorials
