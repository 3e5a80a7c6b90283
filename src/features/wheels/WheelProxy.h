#pragma once
#include <vector>

#include "api/RequestInfo.h"
#include "core/names/GameName.h"
#include "features/wheels/Wheels.h"
#include "play/records/WheelRecords.h"

namespace features::wheels {

// The requests of one wheel. Of the secret ones there are several, so they have numbers.
struct WheelProxy {
  GameName game = GameName::WheelOfFortune;
  int id = -1;

  Request ConfirmBonusBalance() const;  // the player takes the spins that he was given
  Request PlayGame() const;
  Request RecoverGame() const;  // where a wheel stops that was turned before; refused when there is none
  Request FinishGame() const;
  static Request LoadAllWheels();
  static Request AskForBalance();  // says what became of an order whose answer got lost
};

// A wheel as the lobby knows it.
struct WheelGameData {
  int id = -1;
  LobbyWheelData lobby;
  bool isUntold = false;   // turned here, but nobody has heard where it stopped
  bool stepsBack = false;  // until the wheels are loaded anew
};

struct WheelsGameData {
  std::vector<WheelGameData> fortune, super, secret;  // the first two are one, or none
  static WheelsGameData Read(const Json& answer);     // "WHEEL_OF_FORTUNE", "SUPER_WHEEL", "SECRET_WHEEL_3"
};

}  // namespace features::wheels
