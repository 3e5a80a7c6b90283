#pragma once
#include <functional>
#include <string>

#include "api/Asking.h"
#include "features/sparks/SparksData.h"

namespace features::sparks {

// What the player won in the last raffle. It is told once, wherever he is first: in the lobby, or on the sparks' page.
// Whoever tells it calls `SetTold` when the player sees it.
class LastRaffle {
 public:
  explicit LastRaffle(Owner* owner) : question(owner) {}
  // Asked quietly: without an answer it is told another time. "since": an earlier raffle ("2026-12-29") isn't told.
  // `nothingToTell` hears whether the casino has said so.
  void Ask(std::function<void(const WinPopupSparksData&)> tell, const std::string& since = {},
           std::function<void(bool)> nothingToTell = {});
  void LetGo() { question.LetGo(); }
  static void SetTold(const WinPopupSparksData& data);

  static std::string WhichOne(const WinPopupSparksData& data);  // "The raffle on 29.12.2026 is over, …"
  static std::string ForWhat(const WinPopupSparksData& data);   // "crystals for 25 sparks"

 private:
  Question question;
};

}  // namespace features::sparks
