#include "features/tutorials/TutorialRequests.h"

namespace features::tutorials {

Request TutorialRequests::SetTutorial(const std::string& tutorialId) {
  return Make(POST, {"Tutorial", "/api/v2/tutorial"}, Json::Object({{"tipKey", tutorialId}}));
}

}  // namespace features::tutorials
