#include "slots/kit/prizes/Prizes.h"

#include "engine/base/Decimal.h"
#include "engine/base/Text.h"
#include "engine/draw/Picture.h"

namespace slots {
namespace {

// Bets come as floats: 0.4 and nothing behind it.
Decimal Exactly(double bet) { return Decimal(static_cast<float>(bet)); }

}  // namespace

double Prizes::Worth(const std::string& prize, double bet) const {
  if (auto jackpot = jackpots.find(prize); jackpot != jackpots.end())
    return (Decimal(jackpot->second) * Exactly(bet)).ToDouble();
  auto amount = Decimal::Parse(prize);
  return amount ? amount->ToDouble() : 0;
}

std::string Prizes::Read(const std::string& sent, double unit) const {
  std::string name = Upper(Trim(sent));
  auto number = Decimal::Parse(name);
  return number ? (*number * Exactly(unit)).Trimmed().Text() : name;
}

std::string Prizes::Draw(double bet) const {
  WeightedTable<const std::string*> table;
  for (const auto& [prize, chance] : chances) table.Add(&prize, chance);
  const std::string* const* drawn = table.Draw();
  return drawn ? Read(**drawn, bet) : "";
}

const SlotIcon* Prizes::IconOf(const SlotIcon& symbol, const std::string& prize) {
  if (!IsJackpot(prize)) return &symbol;
  auto [icon, isNew] = icons.try_emplace({symbol.Id, prize}, symbol);
  std::string own = symbol.Icon + "_" + Lower(prize);
  if (isNew && Picture::Exists(own)) icon->second.Icon = own;
  return &icon->second;
}

}  // namespace slots
