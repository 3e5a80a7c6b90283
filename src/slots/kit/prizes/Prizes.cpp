#include "slots/kit/prizes/Prizes.h"

#include "engine/base/Decimal.h"
#include "engine/base/Format.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/draw/Picture.h"
#include "services/text/CutAmounts.h"
#include "services/text/NumberFormatHelper.h"

namespace slots {
namespace {

Decimal Count(const Decimal& number, Decimal bet, PrizeUnit unit) {
  if (unit == PrizeUnit::Bets) return (number * bet).Trimmed();
  return unit == PrizeUnit::Hundredths ? (number * bet).DividedBy(100, 4).Trimmed() : number.Trimmed();
}

// Splits a prize into its kind and its value: "Credits|300" into "Credits" and "300", "x3" into "x" and "3". Any other
// text has no kind.
std::pair<std::string, std::string> Split(const std::string& text) {
  size_t bar = text.find('|');
  if (bar != std::string::npos) return {text.substr(0, bar), text.substr(bar + 1)};
  if (text.size() > 1 && Lower(text.substr(0, 1)) == "x" && Decimal::Parse(text.substr(1)))
    return {"x", text.substr(1)};
  return {"", text};
}

bool Allows(const auto& list, const auto& value) { return list.empty() || Contains(list, value); }

}  // namespace

bool PrizeTable::Fits(int symbol, bool isPrize, const PrizePlace& place) const {
  return (symbols.empty() ? isPrize : Contains(symbols, symbol)) && Allows(reels, place.reel) &&
         Allows(rows, place.row) &&
         (freeSpinKinds.empty() || (place.freeSpinKind && Contains(freeSpinKinds, *place.freeSpinKind))) &&
         free.value_or(place.freeSpinKind.has_value()) == place.freeSpinKind.has_value() &&
         board.value_or(place.isOnBoard) == place.isOnBoard && (when.empty() || when == place.when);
}

bool Prizes::IsDrawn(int symbol) const {
  return passing.contains(symbol) ||
         std::ranges::any_of(tables, [=](const PrizeTable& one) { return Contains(one.symbols, symbol); });
}

Decimal Prizes::Worth(const std::string& prize, Decimal bet) const {
  if (auto jackpot = jackpots.find(prize); jackpot != jackpots.end()) return jackpot->second * bet;
  auto [name, value] = Split(prize);
  auto kind = kinds.find(name);
  if (kind != kinds.end() && IsJackpot(kind->second.as)) return Worth(kind->second.as, bet);
  bool isMoney = kind == kinds.end() ? name.empty() : kind->second.unit != PrizeUnit::Count;
  auto amount = isMoney ? Decimal::Parse(value) : std::nullopt;
  // "MINI+|2" is a jackpot that has collected money: it pays both.
  if (amount && name.ends_with('+')) amount = *amount + Worth(name.substr(0, name.size() - 1), bet);
  return amount.value_or(0);
}

std::string Prizes::Read(const std::string& sent, Decimal bet, PrizeUnit of) const {
  if (sent == none) return none;
  auto [name, value] = Split(Trim(sent));
  auto kind = kinds.find(name);
  if (kind != kinds.end()) of = kind->second.unit;
  if (std::string jackpot = Upper(value.substr(0, value.find('|'))); IsJackpot(jackpot)) return jackpot;
  auto number = Decimal::Parse(value);
  if (name == "x") return "x" + value;
  std::string read = number && (name.empty() || kind != kinds.end()) ? Count(*number, bet, of).Text() : value;
  return name.empty() ? read : name + "|" + read;
}

std::vector<std::string> Prizes::Read(const std::vector<std::string>& sent, Decimal bet) const {
  std::vector<std::string> read;
  for (const std::string& one : sent) read.push_back(Read(one, bet));
  if (!passing.empty()) std::ranges::replace(read, "", none);
  return read;
}

std::string Prizes::Draw(int symbol, Decimal bet, const PrizePlace& place) const {
  auto table =
      std::ranges::find_if(tables, [&](const PrizeTable& one) { return one.Fits(symbol, Has(symbol), place); });
  auto own = passing.find(symbol);
  if (table == tables.end() && own == passing.end() && !Has(symbol)) return "";
  WeightedTable<const std::string*> all;
  for (const auto& [prize, chance] : table != tables.end()  ? table->chances
                                     : own != passing.end() ? own->second
                                                            : chances)
    all.Add(&prize, chance);
  const std::string* const* drawn = all.Draw();
  return drawn ? Read(**drawn, bet, PrizeUnit::Bets) : "";
}

const PrizeKind* Prizes::KindOf(const std::string& name, const std::string& value, PrizeUnit of) const {
  const auto number = Decimal::Parse(value);
  if (!name.empty() || !number) {
    auto kind = kinds.find(name.empty() ? value : name);
    return kind == kinds.end() ? nullptr : &kind->second;
  }
  for (const auto& [range, kind] : kinds) {
    const size_t dots = of == PrizeUnit::Count ? range.find("..") : range.npos;
    if (dots == range.npos) continue;
    const auto from = Decimal::Parse(range.substr(0, dots)), to = Decimal::Parse(range.substr(dots + 2));
    if ((!from || *number >= *from) && (!to || *number <= *to)) return &kind;
  }
  return nullptr;
}

PrizeLook Prizes::LookOf(const std::string& prize, Decimal bet, PrizeUnit of) const {
  PrizeLook look{
      .text = prize, .label = label, .isJackpot = IsJackpot(prize), .isBig = Worth(prize, bet) >= Decimal(big) * bet};
  auto [name, value] = Split(prize);
  const PrizeKind* kind = KindOf(name, value, of);
  const auto number = Decimal::Parse(value);
  bool isMoney = name != "x" && (kind ? kind->unit != PrizeUnit::Count : name.empty());
  if (auto amount = isMoney ? Decimal::Parse(value) : std::nullopt)
    value = decimals ? services::SymbolWinText(*amount) : services::SymbolAmountText(*amount, thousandsFrom);
  if (name != "x") look.text = value;
  if (auto own = written.find(prize); own != written.end()) look.text = own->second;
  if (!kind && !look.isJackpot) return look;
  const PrizeKind& own = kind ? *kind : jackpot;
  if (own.big > 0 && number) look.isBig = *number >= own.big;
  if (!own.label.empty()) look.label = own.label;
  look.style = own.style;
  look.picture = Format(own.picture, Lower(value));
  if (!look.picture.empty() && !Picture::Exists(look.picture)) look.picture.clear();  // then the text is shown
  if (!look.picture.empty()) look.text.clear();
  else if (!look.isJackpot)
    // The text may be a term, or plain words with a place for the value.
    look.text = Format(Localization::Instance().FindTranslation(own.text).value_or(own.text), look.text);
  return look;
}

std::string Prizes::JackpotOf(const std::string& prize) const {
  if (IsJackpot(prize)) return prize;
  std::string name = Split(prize).first;
  if (auto kind = kinds.find(name); kind != kinds.end() && IsJackpot(kind->second.as)) return kind->second.as;
  if (name.ends_with('+')) name.pop_back();
  return IsJackpot(name) ? name : "";
}

const SlotIcon* Prizes::IconOf(const SlotIcon& symbol, const std::string& prize) {
  std::string jackpot = JackpotOf(prize);
  if (jackpot.empty()) return &symbol;
  auto [icon, isNew] = icons.try_emplace({symbol.Id, jackpot}, symbol);
  std::string own = symbol.Icon + "_" + Lower(jackpot);
  if (isNew && Picture::Exists(own)) icon->second.Icon = own;
  return &icon->second;
}

}  // namespace slots
