#pragma once
#include <string>

#include "core/Manager.h"

namespace services {

// Offers the player the icon that the casino has chosen for the app. Loading goes on when he has answered, or when
// there is nothing to ask.
class AppIconModifier : public Manager {
 public:
  bool IsCompleted() const { return isCompleted; }
  void GiveUp() { isCompleted = true; }  // the remote values take too long

  void OnStart() override;

 private:
  void OnReceived();
  void Ask(const std::string& wanted);
  static bool Change(const std::string& icon);

  bool isCompleted = false;
};

}  // namespace services
