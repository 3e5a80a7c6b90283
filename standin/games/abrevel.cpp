// Abrevel: five trains begin respins. Each pays every disc that stood there before it, and one that fills the board
// pays all.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

using Board = HoldAndWin::Board;
using Prize = HoldAndWin::Prize;

constexpr int train = 10, disc = 11, silver = 12, gold = 13, width = 5;
const std::vector<int> fillers = {1, 2, 3, 4, 5, 6, 7, 8, 9};

bool IsTrain(int symbol) { return symbol == train || symbol == silver || symbol == gold; }

struct Feature {
  Deal& deal;
  const HoldAndWin& rules = HoldAndWin::Of("abrevel");
  int kind = train;  // of all trains
  Cents sum = deal.spin.Win();

  int Times() const { return kind == gold ? 3 : kind == silver ? 2 : 1; }  // jackpots stay what they are
  Cents Worth(const Prize& prize) const { return prize.pays * (prize.IsMoney() ? Times() : 1); }
  std::string Write(const Prize& prize) const {
    return prize.IsMoney() ? std::to_string(std::stoll(prize.Hundredths()) * Times()) : prize.name;
  }
  Json Texts(const Board& board) const {
    return rules.Texts(board, [this](const Prize& prize) { return Write(prize); });
  }
  Json Pay(int cell, const std::string& type, Cents pays) {
    sum += pays;
    return Json::Object({{"prize", Json::Object({{"type", type}, {"value", MoneyText(pays)}})},
                         {"pos", cell},
                         {"cumul_win", MoneyText(sum)}});
  }
  Json PayAll(const Board& board, const std::vector<int>& but) {
    Json paid = Json::List();
    for (int reel = 0; reel < width; ++reel)
      for (int cell = reel; cell < rules.Cells(); cell += width)
        if (auto prize = board.find(cell); prize != board.end() && std::ranges::find(but, cell) == but.end())
          paid.Add(Pay(cell, "Prize", Worth(prize->second)));
    return paid;
  }

  Json Respins(const Board& start) {
    Json respins = Json::List();
    HoldAndWin::Round round = rules.Play(deal.dice, start, deal.bet);
    for (const auto& one : round.respins) {
      bool isFull = int(one.board.size()) == rules.Cells();
      Json respin = rules.Answer(deal.dice, one, fillers, [this](const Prize& prize) { return Write(prize); });
      Json window = Json::List(), fresh = Json::List(), special = Json::List();
      for (const Json& symbol : respin["window"].Items()) window.Add(symbol.Int() == disc ? Json(kind) : symbol);
      for (int cell : one.turning)
        if (one.board.contains(cell)) fresh.Add(cell);
      respin.Set("window", std::move(window));
      respin.Set("pos_new_prizes", std::move(fresh));
      special.Add(Json::Object({{"symb", kind}, {"deg", one.board.size()}}));
      respin.Set("special", std::move(special));
      respin.Set("pay_prizes", PayAll(one.board, isFull ? std::vector<int>() : one.turning));
      bool isGrand = isFull && deal.dice.Next(3) == 0;
      respin.Set("isGrand", isGrand);
      if (isGrand) {
        Json more = PayAll(one.board, {});
        more.Add(Pay(-1, "Grand", round.grand));
        respin.Set("pay_prizes_after_Grand", std::move(more));
      }
      respins.Add(std::move(respin));
    }
    return respins;
  }
};

void Pay(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.Win();
  Feature feature{deal};
  std::vector<int> trains = spin.window, places;
  for (int cell = 0; cell < int(trains.size()); ++cell) {
    int& symbol = trains[size_t(cell)];
    if (!IsTrain(symbol)) continue;
    if (cell % width == width - 1) feature.kind = std::max(feature.kind, symbol);
    symbol = disc;
    places.push_back(cell);
  }
  Board board = feature.rules.Label(deal.dice, trains, deal.bet);
  Json special = Json::List();
  if (feature.rules.Begins(board)) {
    special.Add(Json::Object({{"symb", feature.kind}, {"deg", board.size()}, {"win", "0.00"}, {"pos", places}}));
    deal.output.Set("respins_left", feature.rules.Spins());
    deal.output.Set("respins", feature.Respins(board));
    spin.bonusWin += feature.sum - lines;
  }
  deal.output.Set("windowmisc", feature.Texts(board));
  deal.output.Set("special", std::move(special));
  deal.output.Set("prize_count_initial", board.size());
  deal.output.Set("base_spin_line_win", MoneyText(lines));
  deal.output.Set("cumul_win", MoneyText(lines));  // the respins count on from here
}

const bool dealt = Dealer::Add("abrevel", {.wins = Pay});

}  // namespace
}  // namespace standin
