#include "slots/kit/prizes/PrizeCollector.h"

#include "engine/base/Decimal.h"
#include "engine/base/Lists.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "slots/kit/cells/Flight.h"
#include "slots/kit/prizes/PrizeBanner.h"
#include "slots/kit/round/LineSlotView.h"

namespace slots {
using enum SlotWinLineAnimationType;

// An exact amount may follow a jackpot's name: "Jackpot|Mini|10.00".
Decimal PrizeCollector::Pays(const LineOutput& result, int cell) const {
  if (static_cast<size_t>(cell) >= result.WindowMisc.size()) return 0;
  const std::string& sent = result.WindowMisc[cell];
  size_t last = sent.rfind('|');
  if (auto exact = sent.find('|') == last ? std::nullopt : Decimal::Parse(Trim(sent.substr(last + 1)))) return *exact;
  Decimal bet = View()->PlayedBet();
  return game->prizes.Worth(game->prizes.Read(sent, bet), bet);
}

std::vector<PrizeCollector::Haul> PrizeCollector::Filled(const LineOutput& result) const {
  std::vector<Haul> hauls = HaulsOf(result);
  int width = View()->Config()->reelsAmount;
  for (Haul& haul : hauls) {
    std::erase_if(haul.cells, [&](int cell) {
      bool isEmpty = static_cast<size_t>(cell) >= result.WindowMisc.size() || Trim(result.WindowMisc[cell]).empty();
      return isEmpty || (when == When::BeforeFreeSpins) == (Pays(result, cell) > 0);
    });
    SortBy(haul.cells, [=](int cell) { return std::pair(cell % width, cell); });
  }
  std::erase_if(hauls, [](const Haul& haul) { return haul.cells.empty(); });
  return hauls;
}

Decimal PrizeCollector::WinOf(const LineOutput& result) const {
  Decimal sum;
  for (const Haul& haul : Filled(result))
    for (int cell : haul.cells) sum += Pays(result, cell);
  return sum;
}

std::vector<LineWin> PrizeCollector::AtRest(const LineOutput& result) const {
  std::vector<LineWin> wins;
  for (const Haul& haul : Filled(result))
    for (int cell : haul.cells)
      if (Decimal pays = Pays(result, cell); pays > 0) wins.push_back(LineWin::At({cell}, pays));
  return wins;
}

Routine PrizeCollector::CoPlay(LineOutputPtr result) {
  std::vector<Haul> hauls = Filled(*result);
  if (hauls.empty()) co_return;
  View()->HideTwins();
  co_await Seconds(pause);
  View()->Dim(true);
  View()->PlaySound("Feature");
  for (const Haul& haul : hauls) Begin(haul);
  gathered = 0;
  CoSend(hauls);
  co_await Seconds(flight);
  Decimal before(View()->DataStorage()->Win()), sum;
  for (const Haul& haul : hauls)
    for (int cell : haul.cells) {
      ++gathered;
      Decimal pays = Pays(*result, cell);
      Show(cell, pays > 0 ? Short : Full);
      View()->PlaySound("Prize_Hit", true, cell % View()->Config()->reelsAmount);
      const std::string& sent = result->WindowMisc[cell];
      co_await SayPrize(this, game->prizes.Read(sent, View()->PlayedBet()), pays);  // the panel lies below its banner
      sum += pays;
      if (pays > 0) View()->DataStorage()->SetWin(before + sum);
      co_await Seconds(between);
    }
  co_await Seconds(rest);
  // With the lines, unless they have had a feast of their own.
  bool areTold = View()->IsBigWin(SumOf(result->LineWins));
  Decimal won = areTold ? sum : View()->DataStorage()->Win() - View()->WonBefore();
  if (sum > 0 && View()->IsBigWin(won)) co_await CoTell(won);
  if (sum > Decimal()) co_await View()->CoBrighten();
}

Routine PrizeCollector::CoTell(Decimal win) { return SayWin(this, win, told.c_str()); }

// Whoever hurries gets all at once: what he has got by then needn't fly any more.
Routine PrizeCollector::CoSend(std::vector<Haul> hauls) {
  size_t sent = 0;
  for (const Haul& haul : hauls)
    for (int cell : haul.cells) {
      if (sent++ < gathered) continue;
      float height = Random::Shared().Range(arc / 6, arc) * (Random::Shared().Next(2) ? 1.0f : -1.0f);
      if (flying) Fly(flying, Host(), PlaceOf(haul.from), PlaceOf(cell), flight, height);
      View()->PlaySound("Activator_fly", false);
      co_await Seconds(between);
    }
}

void PrizeCollector::Stop() {
  SpinFeature::Stop();
  Flights::Below(Host()).Clear();
}

}  // namespace slots
