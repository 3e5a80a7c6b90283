#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace services {

// Passes on where an installation came from: once that is known, and again each time a player begins to play for money.
class AttributionController : public Component {
 public:
  void OnStart() override;

 private:
  void Forward(std::string conversionData);
  void OnDemoUpdated(bool isDemo);
};

}  // namespace services
