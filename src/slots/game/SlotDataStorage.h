#pragma once
#include <memory>
#include <string>

#include "engine/base/Event.h"
#include "play/records/PlayResult.h"

namespace slots {

// The state of the current spin, shared by the game, its round and its view.
class SlotDataStorage {
 public:
  // Returns false and changes nothing if the answer can't be read or has no result. Pass false for `isOwn` if it
  // belongs to another player's round: then its input isn't used for the next play.
  bool SetPlayResponse(const Json& response, bool isOwn = true);

  // `isOwn`: false if another player's round is shown.
  void SetPrice(Decimal value, bool isOwn = true) {
    price = value;
    isOwnPlay = isOwn;
  }
  void SetCumulativeWin(Decimal value) { cumulativeWin = value; }
  void SetFsAmount(int value);
  void SetInput(const Json& value);  // the input for the next play; null changes nothing
  void RestoreInput(Json value) { input = std::move(value); }
  void SetJackpotId(int id) { jackpotId = id; }

  const std::shared_ptr<const PlayResult>& PlayResponse() const { return playResponse; }
  Decimal Win() const { return win; }                      // what stands in WIN
  bool IsWinSeen() const { return isWinSeen; }             // see `SetWin`
  Decimal CumulativeWin() const { return cumulativeWin; }  // what the paid spin and its free spins have won so far
  int FsAmount() const { return fsAmount; }  // free spins left; -1 after a spin of the text mode was recovered
  // What the play has cost. Prizes depend on `SlotView::PlayedBet`, which differs if a bonus was bought.
  Decimal Price() const { return price; }
  bool IsOwnPlay() const { return isOwnPlay; }
  const Json& Input() const { return input; }  // what is sent with the next play
  int JackpotId() const { return jackpotId; }

  static bool IsEmptyInput(const Json& value);
  static int ToIntOrDefault(const Json& value);

  Event<Decimal> WinChanged;
  Event<int> FsAmountChanged;

 private:
  friend class WinTracker;
  void SetWin(Decimal value, bool isSeen);  // `isSeen`: the player has seen this amount, so WIN needn't count up to it

  std::shared_ptr<const PlayResult> playResponse;
  Decimal win, cumulativeWin, price;
  bool isWinSeen = false, isOwnPlay = true;
  int fsAmount = 0, jackpotId = -1;
  Json input;
};

}  // namespace slots
