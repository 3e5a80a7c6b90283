#pragma once
#include <vector>

#include "core/Manager.h"
#include "services/keys/ISpaceManager.h"

namespace play {

// Passes the space key on to the component that subscribed last, but not faster than the speed of the game allows.
class SpaceManager : public Manager, public services::ISpaceManager {
 public:
  void AddController(services::ISpaceHandler* handler) override;
  void RemoveController(services::ISpaceHandler* handler) override;
  void RemoveAllControllers() { spaceControllers.clear(); }
  void SetActive(bool on) { isActive = on; }
  void WaitForSpace() { SetActive(true); }
  Event<bool> Pressed;  // true when the key goes down, false when it comes up; only while it has subscribers

  void OnFrame() override;

 private:
  float clickDelay = field("clickDelay", 0.3f);                // seconds at normal speed
  std::vector<Ref<services::ISpaceHandler>> spaceControllers;  // the newest first
  bool isActive = true;
  double lastClickTime = -1000;
};

}  // namespace play
