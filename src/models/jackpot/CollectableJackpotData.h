/*
 * Reads draws, their progress, the player's chances, past draws and the remote settings from JSON.
 * Each member's initializer fetches its own value while the object is made, so no separate parsing
 * step exists. Initializers run in the order of declaration, and one that uses another member must
 * stand below it. Small private helpers correct a value on its way in, by filling a missing id,
 * cutting a list or limiting a number.
 */
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/data/Field.h"

namespace models {

DateTime ReadUnixTime(const Json& milliseconds);  // UTC; no date when absent

struct CollectableJackpotProgress {
  // -1 says that the answer gave no id, and WithId looks for just this value.
  int jackpotId = field("jackpotId", -1);
  // Takes the raw JSON because ReadUnixTime has to see a null, which a plain number would hide.
  DateTime periodStart = ReadUnixTime(raw("periodStart"));
  float periodProgress = field("periodProgress");
  float totalProgress = field("totalProgress");
  int periodDurationMinutes = field("periodDurationMinutes");
  DateTime nextUpdateTime = ReadUnixTime(raw("nextUpdateTime"));
};

// A draw in which bets earn numbered chances.
struct CollectableJackpotData {
  int jackpotId = field("jackpotId");
  bool active = field("active"), finished = field("finished");
  Decimal chancePrice = field("chancePrice");  // bets worth one chance
  int totalAmount = field("totalAmount");
  int chancesCount = field("userChancesQuantity");
  // Anything but an object under "progress" means that the draw isn't running, so ask this before
  // trusting the values in progress.
  bool isRunning = raw("progress").IsObject();
  // Must stay below jackpotId, which has to be read before it is passed on here.
  CollectableJackpotProgress progress = WithId(field("progress"), jackpotId);
  float deductionPercent = field("deductionPercent");
  int publicNumber = field("publicNumber");
  std::string gameType = field("gameType");

  // A publicNumber below 1 is no number to show: 0 with a jackpotId of 42 shows 42, while 5 shows
  // 5.
  int DisplayNumber() const { return publicNumber >= 1 ? publicNumber : jackpotId; }

 private:
  static CollectableJackpotProgress WithId(CollectableJackpotProgress progress, int id) {
    // An id that the progress brought itself is kept; only a missing one is filled in.
    if (progress.jackpotId == -1) progress.jackpotId = id;
    return progress;
  }
};

// A page of the player's chances.
struct CollectableJackpotChances {
  int jackpotId = field("jackpotId");
  std::vector<int> chances = field("chances");
  int lastRecordIndex = field("lastRecordIndex");
  bool hasNext = field("hasNext");
  int chancesCount = field("totalQuantity");
};

struct CollectableJackpotsHistoryItem {
  int id = field("id");
  bool active = field("active"), finished = field("finished");
  DateTime startDate = ReadUnixTime(raw("startDate")), endDate = ReadUnixTime(raw("endDate"));
  // Absent values become -1 here and for winUserId, so neither can be taken for a ticket or user
  // numbered 0.
  int winTicket = field("winTicket", -1);
  long long winUserId = field("winUserId", -1);
  std::string streamUrl = field("streamUrl");
  DateTime drawDate = ReadUnixTime(raw("drawDate"));
  int amount = field("amount");
  int publicNumber = field("publicNumber");
  std::string gameType = field("gameType");

  int DisplayNumber() const { return publicNumber >= 1 ? publicNumber : id; }
};

struct CollectableJackpotsHistory {
  std::vector<CollectableJackpotsHistoryItem> jackpots = FirstThree(field("jackpots"));

 private:
  static std::vector<CollectableJackpotsHistoryItem> FirstThree(std::vector<CollectableJackpotsHistoryItem> all) {
    // Keeps the first three as the answer orders them. The size is checked because resize would
    // pad a shorter list with default items.
    if (all.size() > 3) all.resize(3);
    return all;
  }
};

// How one jackpot is shown here, from the remote configuration.
struct CollectableJackpotRemoteConfig {
  // Read as a double and cut by Whole, so a setting written as 2.9 becomes 2.
  int jackpotId = Whole(field("jackpotId"));
  int delayBeforeProgressRequest = Whole(field("delayBeforeProgressRequest"));
  int keepWaitingProgressPeriod = Whole(field("keepWaitingProgressPeriod"));
  int chancesNextPageSize = Whole(field("chancesNextPageSize"));
  bool useServerTotalSum = field("useServerTotalSum");
  bool customTotalSumEnabled = field("customTotalSumEnabled");
  int customTotalSum = Whole(field("customTotalSum"));

 private:
  // Limits before the cast, as converting a double beyond the range of int is undefined. 3e9
  // becomes 2000000000, which still fits a 32-bit int.
  static int Whole(double number) { return static_cast<int>(std::clamp(number, -2e9, 2e9)); }
};

struct CollectableJackpotRemoteConfigs {
  std::vector<CollectableJackpotRemoteConfig> configs = field("configs");
};

}  // namespace models
