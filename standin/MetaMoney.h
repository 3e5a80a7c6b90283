#pragma once
#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "standin/Games.h"

namespace standin {

// Crystals ("TYPE_10"), rubies ("TYPE_20") and sparks ("TYPE_30") of a player, which several features give and take.
inline const std::vector<std::pair<std::string, double>> metaMoneyAtStart = {
    {"TYPE_10", 240}, {"TYPE_20", 30}, {"TYPE_30", 0}};

// As prizes call them.
inline const std::map<std::string, std::string> metaMoneyNames = {
    {"CRYSTAL", "TYPE_10"}, {"RUBY", "TYPE_20"}, {"SPARKS", "TYPE_30"}};

inline double MetaMoney(const Player& player, const std::string& type) {
  if (const Json* own = player.kept["metaMoney"].Find(type)) return own->Double();
  auto found = std::ranges::find(metaMoneyAtStart, type, &std::pair<std::string, double>::first);
  return found == metaMoneyAtStart.end() ? 0 : found->second;
}

// Below 0 it pays, and is refused when there isn't enough.
inline void AddMetaMoney(Player& player, const std::string& type, double amount) {
  double now = MetaMoney(player, type) + amount;
  if (now < 0) throw Refusal(400, "NOT_ENOUGH_META_MONEY");
  player.kept.At("metaMoney").Set(type, now);
}

// Wheels and boxes of a player, as they stand on his balance: one record a currency, whichever features gave them.
inline void AddBonusBalance(Json& balance, const std::string& currency, long long own, long long given,
                            long long fromCampaigns = 0) {
  Json all = Json::List();
  for (const Json& one : balance["bonusBalances"].Items()) {
    if (one["currency"].Text() != currency) {
      all.Add(one);
      continue;
    }
    own += one["balance"].Int();
    given += one["unconfirmedBalance"].Int();
    fromCampaigns += one["unconfirmedCampaignsBalance"].Int();
  }
  all.Add(Json::Object({{"currency", currency},
                        {"balance", own},
                        {"unconfirmedBalance", given},
                        {"unconfirmedCampaignsBalance", fromCampaigns}}));
  balance.Set("bonusBalances", all);
}

}  // namespace standin
