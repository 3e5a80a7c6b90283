/*
 * Tells subscribers by its id which tutorial has finished.
 */
#pragma once
#include <string>

namespace core {

struct FinishTutorialEvent {
  std::string TutorialId;
};

}  // namespace core
