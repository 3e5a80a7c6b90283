#pragma once
#include <array>
#include <functional>

#include "core/Manager.h"
#include "core/names/GameName.h"
#include "features/wheels/WheelController.h"
#include "models/lobby/LobbyGameInfo.h"
#include "services/popups/IPopup.h"
#include "shell/notifications/NotificationInterfaces.h"

namespace features::wheels {

// Tells the player in the lobby that wheels were given to him, takes them for him, and leads to them. Whatever he
// answers, he gets them. Wheels that a VIP status brings by itself aren't offered. An order that gives him spins, or
// takes some for him, names this controller among what waits for it: they have a word of their own.
class WheelPopupController : public Manager, public IBonusGameOpener, public ILoading {
 public:
  void OnStart() override;
  void OpenBonusGame(BonusBalanceType type) override;  // of a message
  void SetLoading(bool on) override { givenElsewhere += on ? 1 : -1; }

 private:
  std::array<int, 3> NewWheels() const;
  void TryShowPopup();
  void ShowPopup(const std::array<int, 3>& amounts);
  void Answer(std::function<void()> done);
  std::function<void()> OnTaken();
  std::array<WheelController, 3> wheels{{{GameName::SecretWheel, BonusBalanceType::SECRET_WHEEL},
                                         {GameName::SuperWheel, BonusBalanceType::SUPER_WHEEL},
                                         {GameName::WheelOfFortune, BonusBalanceType::WHEEL_OF_FORTUNE}}};
  bool isOffered = false;   // a popup waits, or is shown
  bool isAnswered = false;  // whoever closes it is left alone until he takes a wheel: their button tells of new ones
  int givenElsewhere = 0;   // orders under way
};

bool IsAnyWheel(bool (*holds)(const LobbyGameInfo&));  // as the lobby tells of them
void OpenWheels();                                     // or says why they are locked
void TellWheelsLocked();                               // a guest is asked to sign in: only members have wheels

}  // namespace features::wheels
