#pragma once
#include "engine/scene/Component.h"

namespace services {

// Offers the player the icon that the casino has chosen for the app. Loading goes on when he has answered, or when
// there is nothing to ask.
class AppIconModifier : public Component {
 public:
  bool IsCompleted() const { return isCompleted; }
  void GiveUp() { isCompleted = true; }  // the remote values take too long

  void OnCreate() override;
  void OnStart() override;

 private:
  void OnReceived();
  void Ask(const std::string& wanted);
  static bool Change(const std::string& icon);

  bool isCompleted = false;
};

}  // namespace services
