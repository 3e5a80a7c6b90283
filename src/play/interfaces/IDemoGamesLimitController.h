#pragma once

namespace play {

// How long a guest may play. Without such a controller there is no limit.
class IDemoGamesLimitController {
 public:
  virtual ~IDemoGamesLimitController() = default;
  virtual bool IsDemoGameAvailable() const = 0;
  virtual void IncreasePlayedSpins() = 0;
  virtual void ShowRegistrationPopup() = 0;
  virtual bool IsDemoPopupAvailable() const = 0;
};

}  // namespace play
