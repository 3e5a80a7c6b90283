#pragma once

namespace core {

struct FinishTutorialEvent {
  std::string TutorialId;
};

}  // namespace core
