/*
 * Brings amounts to this market's size by its worth, writes them its way, and tells which
 * addresses it lacks.
 */
#include "standin/Market.h"

#include "engine/base/Text.h"
#include "standin/Answers.h"

namespace standin {

// Without decimals that say nothing.
static std::string Short(Cents amount) {
  std::string sum = MoneyText(amount);
  return sum.ends_with(".00") ? sum.substr(0, sum.size() - 3) : sum;
}

Json Market::Sum(std::string_view amount) const { return Json::Number(Short(Sum(ReadCents(Json(amount))))); }
std::string Market::Text(std::string_view amount) const { return Write(Sum(ReadCents(Json(amount)))); }

std::string Market::Write(Cents amount) const {
  std::string sum = Short(amount);
  // Goes leftwards from the point, or from the end without one, so that places still to come don't
  // shift: 1234567 becomes 1234,567 and then 1,234,567.
  for (size_t at = std::min(sum.find('.'), sum.size()); at > 3; at -= 3) sum.insert(at - 3, group);
  return engine::Replace(money, "{0}", sum);
}

bool Market::Lacks(const std::string& path) const {
  return std::ranges::any_of(
      lacks, [&](const std::string& one) { return one.ends_with('/') ? path.starts_with(one) : Fits(one, path); });
}

}  // namespace standin
