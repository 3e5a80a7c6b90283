#pragma once

namespace core {

// Asked before a jackpot's way back is taken: a handler may want the tap for itself.
struct JackpotBackButtonClickedEvent {
  void AssignUseBackLogicFunc(bool use) const { useBackLogic = use; }
  mutable bool useBackLogic = true;
};

}  // namespace core
