#pragma once
#include "engine/scene/Component.h"

namespace services {

// Hides the buttons that share a win, while a feature forbids them.
class SharingButtonBlockerShowManager : public Component {
 public:
  void OnCreate() override;
  void RegisterBlocker();
  void StopBlocker();
  bool CanShowSharingButton() const { return canShowSharingButton; }

 private:
  bool canShowSharingButton = true;
};

}  // namespace services
