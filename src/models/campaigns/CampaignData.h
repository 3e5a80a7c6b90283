#pragma once
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "models/campaigns/PromoCampaignLevel.h"

namespace models {

enum class PromoCampaignType {
  None = 0,
  FixedDeposit = 1,
  RangeDeposit = 2,
  LevelDeposit = 3,
  CashbackBet = 4,
  CashbackBetCount = 5,
  CashbackBetSum = 6,
  LevelCashback = 7,
  OrderedDeposit = 8
};
constexpr EnumName<PromoCampaignType> campaignTypeNames[] = {
    {PromoCampaignType::FixedDeposit, "DEPOSIT_FIXED"},
    {PromoCampaignType::RangeDeposit, "DEPOSIT_RANGE"},
    {PromoCampaignType::LevelDeposit, "DEPOSIT_LEVEL"},
    {PromoCampaignType::CashbackBet, "CASHBACK_BET"},
    {PromoCampaignType::CashbackBetCount, "CASHBACK_BET_AMOUNT"},
    {PromoCampaignType::CashbackBetSum, "CASHBACK_SUM"},
    {PromoCampaignType::LevelCashback, "CASHBACK_LEVEL"},
    {PromoCampaignType::OrderedDeposit, "DEPOSIT_ORDERED"}};
constexpr std::span<const EnumName<PromoCampaignType>> NamesOf(PromoCampaignType) { return campaignTypeNames; }

enum class PromoCampaignStatus { None = 0, Available = 2, Active = 3, Completed = 4 };

// The amounts that a campaign's counter offers.
struct PromoCampaignsCounter {
  Decimal Initial;
  int Step = 1;
  Decimal Max, Min;
};

// A promotion that the player can take part in.
struct CampaignData {
  int Id = field("id");
  std::string Title = field("title");
  std::string TypeString = field("type");
  std::string Finish = field("finish");  // milliseconds since 1970
  std::string ImageUrlDay = field("imageUrlDay"), ImageUrlNight = field("imageUrlNight");
  std::string Rules = field("description");
  std::vector<PromoCampaignLevel> PrizeLevels = field("typeConditions");
  // What its counter begins with, by all the levels that there were: those that are done leave the list.
  Decimal ProposedAmount = NextAmount(PrizeLevels);
  std::optional<std::vector<std::string>> Games = maybe("games");  // an empty list: all; nothing: nobody says which
  bool activated = HasMarker(field("activated")), completed = HasMarker(field("completed"));
  bool Confirmed = HasMarker(field("confirmed"));

  PromoCampaignType Type() const { return ParseEnum<PromoCampaignType>(TypeString).value_or(PromoCampaignType::None); }
  PromoCampaignStatus Status() const;
  bool IsCashback() const {
    return Type() >= PromoCampaignType::CashbackBet && Type() <= PromoCampaignType::LevelCashback;
  }
  const std::string& EndOf(const PromoCampaignLevel& level) const;  // a level may end before the campaign
  bool IsDeposit() const { return Type() != PromoCampaignType::None && !IsCashback(); }
  bool HasJoined(const PromoCampaignLevel& level) const;  // the campaign may say it in place of its only level
  // Nothing without levels. `maxDeposit` is what the payment systems allow; 0: nobody knows, and nothing bounds it.
  std::optional<PromoCampaignsCounter> LocalCounter(Decimal maxDeposit) const;

  void SetCurrentLevel();  // marks the level that an active cash-back campaign works on
  bool IsValid() const;    // the first fault is an error line
  bool Equals(const CampaignData& other) const;

 private:
  static Decimal NextAmount(std::vector<PromoCampaignLevel> levels);
};

}  // namespace models
