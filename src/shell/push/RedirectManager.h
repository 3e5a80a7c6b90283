#pragma once
#include "engine/scene/Component.h"

namespace shell {

// Opens the payment pages that pushes link to, and tells the player when that didn't work.
class RedirectManager : public Component {
 public:
  void OnCreate() override;
  void OnStart() override;

 private:
  void OnPush();
  void OnFocusChanged(bool focus);
  Routine CheckOpened();
  void ShowError();

  Routine checking;
};

}  // namespace shell
