#pragma once
#include "core/Manager.h"

namespace shell {

// Opens the payment pages that pushes link to, and tells the player when that didn't work.
class RedirectManager : public Manager {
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
