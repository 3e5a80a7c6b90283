#pragma once
#include <string>
#include <vector>

#include "engine/data/Field.h"
#include "standin/Money.h"

namespace standin {

using engine::field;

// What the casino of another market does its own way. A scene says it under "$market"; without one it is the first
// market.
struct Market {
  std::string host = field("host", "127.0.0.1");  // a name of this machine: clients know their market by it
  std::string money = field("money", "{0} BYN"), group = field("group", "\u00A0");  // how amounts are written
  int worth = field("worth", 1);                    // of one in answer files and in the games' bets
  std::vector<std::string> shops = field("shops");  // where things are fetched; without any, in the first market
  // Addresses that aren't there: patterns with stars, or with a slash at the end all below.
  std::vector<std::string> lacks = field("lacks");

  Cents Sum(Cents amount) const { return amount * worth; }
  engine::Json Sum(std::string_view amount) const;  // {{sum 12.70}}: 12.70, or 1270
  std::string Text(std::string_view amount) const;  // {{money 12.70}}: "12.70 BYN", or "₦1,270"
  std::string Write(Cents amount) const;            // of the market's own size
  bool Lacks(const std::string& path) const;
  bool HasSparks() const { return !Lacks("/api/v2/spark/configuration"); }  // else crystals take their place
};

}  // namespace standin
