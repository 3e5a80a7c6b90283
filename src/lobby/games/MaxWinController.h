#pragma once
#include "core/Manager.h"

namespace lobby {

NAMED_ENUM(ShowMaxWinContainer, None = 0, ShowAll = 1, HideAll = 2, ShowLastOnly = 3)

// Whether tiles tell the highest win of their game, as the casino says.
class MaxWinController : public Manager {
 public:
  lobby::ShowMaxWinContainer ShowMaxWinContainer = lobby::ShowMaxWinContainer::None;
  Event<lobby::ShowMaxWinContainer> MaxWinTypeChanged;

  void OnCreate() override;

 private:
  void ReadMode();
};

}  // namespace lobby
