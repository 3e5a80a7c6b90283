/*
 * Draws 20 of 80 balls against ten chosen numbers and pays by how many of them match.
 */
#include <numeric>

#include "engine/data/Field.h"
#include "standin/Dealer.h"
#include "standin/Games.h"

namespace standin {
namespace {

constexpr int picks = 10, balls = 80, drawn = 20;

Json Draw(Deal& deal) {
  std::vector<int> all(balls);
  std::iota(all.begin(), all.end(), 1);
  auto chosen = engine::ReadValue<std::vector<int>>(deal.input);
  if (deal.input.IsNull()) chosen.assign(all.begin(), all.begin() + picks);  // nobody plays: only the figures count
  std::set<int> numbers(chosen.begin(), chosen.end());
  // The set's size is tested first, because an empty set has no first or last number to look at.
  // Ten entries that make a set of ten hold no duplicate.
  if (numbers.size() != picks || chosen.size() != picks || *numbers.begin() < 1 || *numbers.rbegin() > balls)
    throw Refusal(400, "INVALID_INPUT");
  // Cutting a shuffled row of all the balls to its first 20 means that no ball is drawn twice.
  deal.dice.Shuffle(all);
  all.resize(drawn);
  int matches = 0;
  for (int ball : all) matches += int(numbers.count(ball));
  // Rows go by matches, from 0 to 10, and columns by the count of picks less one, so ten picks
  // read column 9.
  double pays = deal.data["coeffs"][matches][picks - 1].Double();
  return Json::Object(
      {{"input", chosen}, {"output", all}, {"playPrize", MoneyNumber(std::llround(pays * double(deal.bet)))}});
}

const bool dealt = Dealer::Add("zarvel", {.answer = Draw});

}  // namespace
}  // namespace standin
