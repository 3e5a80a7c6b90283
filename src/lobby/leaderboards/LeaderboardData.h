#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "core/games/Game.h"
#include "engine/base/DateTime.h"
#include "engine/base/Decimal.h"
#include "engine/data/Field.h"

namespace lobby {

// Amounts as the casino wrote them, to the last digit.
Decimal ReadAmount(const Json& amount);

// One win. What the casino can't say of it costs that entry alone.
struct LeaderboardsDto {
  std::string Game = field("game");
  Decimal Amount = ReadAmount(raw("amount"));
  std::optional<DateTime> Recorded = ReadRecorded(raw("recorded"));  // UTC

  core::GameName GameId() const { return GameOf(Game).number; }
  core::PageId Page() const { return GameOf(Game).page; }
  std::string AmountText() const;  // whole, and never more than was won
  std::string Title() const;       // of the game, or of the look it wears
  std::string Picture() const;     // of its tile

 private:
  static std::optional<DateTime> ReadRecorded(const Json& recorded);
};

struct ShortResponse {
  std::vector<LeaderboardsDto> TopEntries = field("topEntries"), Ticker = field("ticker");
};
struct LeaderboardsTopGame {
  std::string Game = field("game");
  Decimal TotalWins = ReadAmount(raw("totalWins"));
};
struct FullResponse {
  std::vector<LeaderboardsDto> MonthlyTop = field("monthlyTop"), WeeklyTop = field("weeklyTop"),
                               Ticker = field("ticker");
  std::optional<LeaderboardsTopGame> TopGame = maybe("topGame");
};

std::string WholeAmount(const Decimal& amount);

// Opens a game from a list of wins, or leads to what would open it.
void OpenWonGame(PageId page);

}  // namespace lobby
