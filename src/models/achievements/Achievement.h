#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/data/Field.h"

namespace models {

struct Achievement {
  int ID = field("id");
  std::string Name = field("name"), Description = field("description");
  std::string Icon = field("icon"), ShareIcon = field("iconShare");   // addresses of pictures
  std::optional<std::string> ReceivingDate = maybe("receivingDate");  // milliseconds since 1970 or a date; also below
  std::optional<std::string> ExpiringDate = maybe("expiringDate");
  int Percentages = field("percentages");  // the progress, where there is no target
  Decimal Current = field("current"), Target = field("target");
  std::string Prize = field("prize");
  int PrizeCount = field("prizeCount");
  std::optional<std::string> PrizeReceivingDate = maybe("prizeReceivingDate");  // absent: it waits to be collected
  std::vector<Achievement> Series = field("series");
  std::shared_ptr<Achievement> Parent = field("parent");
  int ReceivedByUsers = field("receivedByUsers");

  bool ShowTimer() const { return ExpiringDate.has_value(); }
};

struct CountByYears {
  int Year = field("year"), Count = field("count");
};

// One page of a list. Only the list of received ones tells the counts.
struct AchievementsData {
  std::vector<Achievement> Achievements = field("achievements");
  int PageId = field("page");
  bool HasNext = field("hasNext");
  std::optional<std::vector<models::CountByYears>> CountByYears = maybe("countByYears");
};

}  // namespace models
