/*
 * Turns the casino's words into enums and answers what an item costs, who may have it and whether
 * a ticket won. Unknown words are logged and replaced by a fallback, not refused. IsHidden builds
 * on IsOpen and that on IsForSale, so a change to the last reaches all three.
 */
#include "features/marketplace/MarketplaceData.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "features/vip/VipDoor.h"

namespace features::marketplace {

std::string StatusTerm(StatusHistory status) {
  return status == StatusHistory::None ? "" : "MarketStatus_" + NameOf(status);
}

ItemType GetItemType(const std::string& word) {
  if (word == "PRODUCT") return ItemType::Product;
  if (word != "RAFFLE") MQLogger::LogError("Can't find type Marketplace " + word);
  return ItemType::Raffle;
}

// An empty word leaves the choice to the statuses in IsForSale; an unknown one becomes SECRET,
// which is a value and so isn't for all.
std::optional<Visibility> GetVisibility(const std::string& word) {
  if (word.empty()) return {};
  auto known = ParseEnum<Visibility>(word);
  if (!known) MQLogger::LogError("Can't parse Visibility, value - " + word);
  return known.value_or(Visibility::SECRET);
}

const std::string& InLanguage(const std::string& russian, const std::string& english) {
  return Localization::Instance().LanguageCode() == "ru" || english.empty() ? russian : english;
}

bool IsFree(const Price& price) {
  // all_of is true for an empty list, so without the first check an item without a price would
  // pass as free.
  return !price.empty() && std::ranges::all_of(price, [](const ExchangeRate& one) { return one.amount <= 0; });
}

Price FirstOf(const std::vector<Price>& prices) {
  Price price;
  // Entries of 5 crystals, 3 rubies and 2 crystals become 7 crystals and 3 rubies, in the order in
  // which each currency first came.
  for (const ExchangeRate& one : prices.empty() ? Price() : prices.front()) {
    auto same = std::ranges::find(price, one.moneyType, &ExchangeRate::moneyType);
    if (same == price.end()) price.push_back(one);
    else same->amount = same->amount + one.amount;
  }
  return price;
}

bool RaffleData::IsForSale() const {
  bool isForAll = visibility ? visibility == Visibility::ALL : vipStatuses.empty();
  return isForAll || IsAmong(vipStatuses, VipStatus::None);
}
bool RaffleData::IsOpen() const { return countUserTickets > 0 || countPurchased > 0 || IsForSale(); }
bool RaffleData::IsHidden() const { return visibility == Visibility::HIDDEN && !IsOpen(); }

std::optional<int> RaffleDetaileData::WinTicket() const {
  auto number = ParseWhole(winCode);
  return number ? std::optional(static_cast<int>(*number)) : std::nullopt;
}

bool RaffleDetaileData::IsWon() const { return finished && WinTicket() && Contains(userTickets, *WinTicket()); }

}  // namespace features::marketplace
