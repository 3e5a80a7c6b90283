#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Decimal.h"
#include "engine/data/Field.h"

namespace engine {

// How a language writes numbers and dates. The table is data: assets/config/cultures.json.
struct Culture {
  std::string tag = field("tag");
  std::string decimalSeparator = field("decimal", ".");
  std::string groupSeparator = field("group", ",");
  std::vector<int> groupSizes = field("groupSizes");  // from the point outwards, the last one repeats; none: threes
  std::string negativeSign = field("negative", "-");
  std::string shortDate = field("shortDate", "MM/dd/yyyy");

  static const Culture& Invariant();  // for files and servers
  static const Culture& Device();     // of the player's phone
  // "ru-RU"; a tag without a row takes its language's, else the invariant.
  static const Culture& Find(std::string_view tag);

  // With this culture's sign, grouping and point; an exponent is allowed.
  std::optional<Decimal> ParseNumber(std::string_view text) const;
};

// A number through one of these patterns, rounded half away from zero:
//   "N2"  grouped, two decimals      "F2"  the same without grouping      "D4"  at least four digits
//   "#,##0.00##", "0.#K", "000 000"  zeros are digits always shown, hashes digits shown when they count,
//                                    a comma between them groups, everything else stands as written
//   ""    all its digits
std::string NumberText(const Decimal& value, std::string_view pattern, const Culture& culture = Culture::Invariant());

}  // namespace engine
