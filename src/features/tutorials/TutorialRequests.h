#pragma once
#include "api/requests/Make.h"
#include "core/names/RequestKey.h"
#include "features/tutorials/Tutorials.h"

namespace features::tutorials {

// Which hints the player has seen.
struct TutorialRequests : Builders {
  static Request GetTutorials() { return Make(GET, Key::Tutorial); }
  static Request SetTutorial(const std::string& tutorialId);
};

}  // namespace features::tutorials
