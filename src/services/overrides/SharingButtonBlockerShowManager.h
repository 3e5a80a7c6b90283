#pragma once
#include "core/Manager.h"

namespace services {

// Hides the buttons that share a win, while a feature forbids them.
class SharingButtonBlockerShowManager : public Manager {
 public:
  void RegisterBlocker();
  void StopBlocker();
  bool CanShowSharingButton() const { return canShowSharingButton; }

 private:
  bool canShowSharingButton = true;
};

}  // namespace services
