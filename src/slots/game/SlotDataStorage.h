#pragma once
#include "engine/base/Event.h"
#include "slots/game/PlaySlotStyleGameResponse.h"

namespace slots {

// The state of the current spin, shared by the game, its services and its view.
class SlotDataStorage {
 public:
  // Nothing changes and false comes back when the answer can't be read or holds no result.
  bool SetPlayResponse(const std::string& response);

  void SetBet(float value);
  void SetWin(float value);
  void IncreaseWin(float value) { SetWin(win + value); }
  void SetCumulativeWin(float value) { cumulativeWin = value; }
  void SetFsAmount(int value);
  void SetInput(const Json& value);  // what the next play sends; null keeps the present one
  void SetJackpotId(int id) { jackpotId = id; }

  const std::shared_ptr<const PlaySlotStyleGameResponse>& PlayResponse() const { return playResponse; }
  float Win() const { return win; }
  float CumulativeWin() const { return cumulativeWin; }
  int FsAmount() const { return fsAmount; }  // free spins left; -1 after a spin of the text mode was recovered
  float Bet() const { return bet; }
  const Json& Input() const { return input; }
  int JackpotId() const { return jackpotId; }

  static bool IsEmptyInput(const Json& value);
  static int ToIntOrDefault(const Json& value);

  Event<float> WinChanged;
  Event<float> BetChanged;
  Event<int> FsAmountChanged;

 private:
  std::shared_ptr<const PlaySlotStyleGameResponse> playResponse;
  float win = 0, cumulativeWin = 0, bet = 0;
  int fsAmount = 0, jackpotId = -1;
  Json input;
};

}  // namespace slots
