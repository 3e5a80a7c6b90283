#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"

namespace models {

struct CollectionBetFillRate {
  Decimal Bet = field("bet");
  std::vector<int> OpenedCards = field("opened_cards_ids");  // from 0
  bool IsCollectionFinished = field("is_finished");
};

// A picture cut into pieces, which are won separately at each bet.
struct CollectionData {
  int CollectionId = field("ordinal");
  std::string CollectionName = field("name");
  bool IsActive = field("is_active");  // being filled now
  bool CollectionFinished = field("is_finished");
  int PuzzlesCount = field("puzzles_count");
  std::vector<CollectionBetFillRate> BetsFillRate = field("bets_fill_rate");
};

struct AlbumData {
  std::string GameServerId = field("server_id");
  std::vector<CollectionData> Collections = field("collections");
};

}  // namespace models
