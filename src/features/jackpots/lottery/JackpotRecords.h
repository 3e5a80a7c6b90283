/*
 * Holds the lottery's answers as plain records, each member read from the field of the same name.
 * The page and the rules panels parse them with ReadRecord and keep what they need themselves.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "features/jackpots/Jackpots.h"

// Answers of the lottery that no model keeps.
namespace features::jackpots {

struct JackpotTotalCodeData {
  int totalActiveCount = field("totalActiveCount"), totalCount = field("totalCount");
  int userActiveCount = field("userActiveCount"), userCount = field("userCount");
  friend bool operator==(const JackpotTotalCodeData&, const JackpotTotalCodeData&) = default;
};

struct JackpotUserCodeData {
  bool active = field("active");
  int code = field("code");
};
struct JackpotUserCodesList {
  // One portion of the player's codes, whereas totalCount covers them all. The list compares the
  // two to know whether to ask for more.
  std::vector<JackpotUserCodeData> codes = field("codes");
  int totalCount = field("totalCount");
};

struct JackpotTourPrizeData {
  int id = field("id");
  std::string winCode = field("winCode"), prizeName = field("prizeName"), prizeType = field("prizeType");
  bool primary = field("primary");  // a main prize: it stands first
  friend bool operator==(const JackpotTourPrizeData&, const JackpotTourPrizeData&) = default;
};
struct JackpotTourPrizesData {
  int tourNumber = field("tourNumber");
  std::vector<JackpotTourPrizeData> prizes = field("prizes");
  friend bool operator==(const JackpotTourPrizesData&, const JackpotTourPrizesData&) = default;
};
// Equality reaches down through the tours to each prize, so one changed field makes the whole
// answer differ.
struct JackpotWinnersData {
  std::vector<JackpotTourPrizesData> list = field("list");
  friend bool operator==(const JackpotWinnersData&, const JackpotWinnersData&) = default;
};

}  // namespace features::jackpots
