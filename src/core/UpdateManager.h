#pragma once
#include <functional>

#include "core/Manager.h"

namespace core {

// Lends the frame to those who are no components: models, proxies, managers.
class UpdateManager : public Manager {
 public:
  Event<> Updated;
  Event<> LateUpdated;
  Event<> SecondUpdated;  // at least a second of game time apart; late at times, never early

  Routine Delay(float time, std::function<void()> callback);  // seconds of game time

  void OnFrame() override;
  void OnLateFrame() override { LateUpdated.Raise(); }

 private:
  float timer = 0;
};

}  // namespace core
