#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "api/Asking.h"
#include "core/Manager.h"
#include "core/names/Country.h"
#include "engine/data/Assets.h"
#include "features/jackpots/lottery/ShownRegisters.h"
#include "models/JackpotModel.h"

namespace features::jackpots {

// A prize of the lottery, by the casino's word for its kind: assets/features/jackpots/Prizes.json.
struct JackpotPrize {
  std::string type = field("type");
  // Terms; none: the casino says how much it is.
  std::string shortName = field("name"), fullName = field("fullName"), winName = field("winName");
  std::string icon = field("icon");
  std::map<Country, Decimal> sums = field("sums");  // of money, in each market: {0} of its full name
  std::string FullName() const;
};
struct JackpotPrizesContainer {
  std::vector<JackpotPrize> prizes = field("prizes");
  static const JackpotPrize* Find(const std::string& type);
};

// Asks for the lottery and remembers what the player has seen of its draws. All screens read the model; whoever wants
// news asks here. Without the remote value "jackpot" there is no lottery.
class JackpotController : public Manager {
 public:
  void OnStart() override;

  static bool IsOn();
  // Status, then progress, then the draw. `done` hears once whether all of it came.
  void RequestData(std::function<void(bool)> done = {});
  bool IsDrawing() const;  // the lottery is in a state in which the casino tells of a draw
  void RequestMarkPrizeViewed(int tourId, std::function<void()> done);

  JackpotShownRegistersDistributor Shown;

 private:
  void OnProfile();
  void OnPlayer();
  void Store(const std::string& registers);
  void End(bool came);
  std::vector<std::string> statusesToGetRuffle = field("statusesToGetRuffle");
  std::string shownDigitsKey = field("shownDigitsKey", "JackpotShownDigits");
  std::vector<std::function<void(bool)>> waiting;
  Question asking{this}, viewing{this};
};

}  // namespace features::jackpots
