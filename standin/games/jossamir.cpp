// Jossamir: a window on a sixth reel, whose colour makes wilds, free spins or dearer fireflies; and fireflies that
// respin. Each row of what it sends has six cells, the last of them the window's.
#include <array>

#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, cells = 15, wild = 0, firefly = 9, blank = 11, glass = 12, colours = 4;
constexpr std::array panes{1, 3, 0, 2};  // of the cats 1 to 4, and of the letters 5 to 8
using Board = HoldAndWin::Board;

// Symbols four apart share a colour: 2 and 6 both lead to place 1 and so to colour 3. Wilds,
// fireflies and anything above have -1, which matches no drawn colour.
int ColourOf(int symbol) { return symbol > wild && symbol < firefly ? panes[size_t(symbol - 1) % panes.size()] : -1; }
// Each full row before a cell adds one for its window cell: cell 7 is sent as 8, cell 14 as 16.
int Sent(int cell) { return cell + cell / width; }
Json Sent(const std::vector<int>& chosen) {
  Json all = Json::List();
  for (int cell : chosen) all.Add(Sent(cell));
  return all;
}

// Puts the window's cell after the fifth of each row, so 15 cells and a column of 3 become 18, in
// the numbering that Sent gives.
Json Wide(const std::vector<int>& window, const std::vector<int>& column) {
  Json all = Json::List();
  for (size_t cell = 0; cell < window.size(); ++cell) {
    all.Add(window[cell]);
    if (cell % width == width - 1) all.Add(column[cell / width]);
  }
  return all;
}

// The same layout for texts, with an empty one in the window's place.
template <class Text> Json Texts(Text text) {
  Json all = Json::List();
  for (int cell = 0; cell < cells; ++cell) {
    all.Add(text(cell));
    if (cell % width == width - 1) all.Add("");
  }
  return all;
}

// The window is three cells tall: all of it, two thirds or one.
std::vector<int> Column(engine::Random& dice) {
  static const std::vector<int> all[] = {{glass, glass, glass},
                                         {glass, glass, blank},
                                         {blank, glass, glass},
                                         {glass, blank, blank},
                                         {blank, blank, glass}};
  return all[dice.Next(5)];
}

std::string Draw(engine::Random& dice, const Json& chances) {  // of a thousand; mostly nothing
  // Each chance is taken off in turn until the number falls below zero. With chances of 30 and 20,
  // a drawn 45 leaves 15 and then -5, so the second wins; 50 and above win nothing.
  int drawn = dice.Next(1000);
  for (const auto& [name, chance] : chances.Entries())
    if ((drawn -= int(chance.Int())) < 0) return name;
  return "";
}

void Fill(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  // The column stays blank unless a window really opens below.
  std::vector<int> column(3, blank), chosen;
  // Copied before any symbol turns wild, since both states are sent.
  std::vector<int> landed = window;
  if (std::string kind = Draw(deal.dice, deal.data["window"][deal.free ? "FG" : "BG"]); !kind.empty()) {
    int colour = deal.dice.Next(colours);
    for (int cell = 0; cell < cells; ++cell)
      if (ColourOf(window[size_t(cell)]) == colour) chosen.push_back(cell);
    // If no symbol has the drawn colour, the kind that was drawn is dropped: no wheel is sent and
    // the column stays blank.
    if (!chosen.empty()) {
      column = Column(deal.dice);
      deal.output.Set("wheel", Json::Object({{"reel", column},
                                             {"wheel_type", kind},
                                             {"active_symbols", Sent(chosen)},
                                             {"color_group", std::to_string(colour)},
                                             {"value", kind == "FG" ? std::to_string(2 * chosen.size()) : ""}}));
      // Only this kind changes the cells. For free spins Pay reads the wheel again later.
      for (int cell : chosen)
        if (kind == "Wild") window[size_t(cell)] = wild;
    }
  }
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("window", Wide(landed, column))
      .Set("window_aft", Wide(window, column))
      .Set("base_bet", MoneyText(deal.bet));
}

// One step of the respins, as it is sent.
struct Step {
  // before holds the prizes as they lay when the respin stopped, after what the window made of
  // them. Both have the same cells and differ only in pays.
  Board before, after;
  // Drawn when a firefly lands and kept until the round ends.
  std::map<int, int> colours;
  std::vector<int> fresh;
  // Respins that remain once this step is over.
  int left;
  // filled and filled_mult are written as for a board that is not full; Respin overwrites them
  // when it is.
  Json Write(const std::string& type) const {
    auto worth = [](const Board& board) {
      return Texts([&](int cell) { return board.contains(cell) ? MoneyText(board.at(cell).pays) : ""; });
    };
    return Json::Object({{"type", type},
                         {"respins_left", left},
                         {"new_prize_poses", Sent(fresh)},
                         {"windowmisc", worth(before)},
                         {"windowmisc_aft", worth(after)},
                         {"color_windowmisc", Texts([&](int cell) {
                            return colours.contains(cell) ? std::to_string(colours.at(cell)) : " ";
                          })},
                         {"filled", false},
                         {"filled_mult", 1}});
  }
};

// Those of one colour get so much more, or are worth so many times as much.
Json Raise(Deal& deal, Step& step) {
  const Json& data = deal.data["respins"];
  // Picks a firefly and takes its colour, so at least one cell matches. There must be a firefly on
  // the board, which Respin sees to by colouring the first ones.
  int colour = deal.dice.Pick(step.colours).second;
  bool multiplies = deal.dice.Next(2) == 0;
  // The raise is given for a bet of 100 cents: 250 at a bet of 40 adds 100 to each.
  Cents more = ReadCents(data["raise"]) * deal.bet / 100;
  std::vector<int> chosen;
  for (const auto& [cell, own] : step.colours)
    if (own == colour) {
      chosen.push_back(cell);
      // Changes after alone, so the step can still show the worth from before.
      Cents& pays = step.after[cell].pays;
      pays = multiplies ? pays * 2 : pays + more;
    }
  return Json::Object({{"reel", Column(deal.dice)},
                       {"wheel_type", multiplies ? "Multiplier" : "Credits"},
                       {"active_symbols", Sent(chosen)},
                       {"color_group", std::to_string(colour)},
                       {"value", multiplies ? "x2" : MoneyText(more)}});
}

Cents Respin(Deal& deal, const Board& begins) {
  const HoldAndWin& rules = HoldAndWin::Of("jossamir");
  const Json& data = deal.data["respins"];
  // Both boards begin alike and all the first fireflies count as new.
  Step step{begins, begins, {}, {}, rules.Spins()};
  for (const auto& [cell, prize] : begins) {
    step.fresh.push_back(cell);
    step.colours[cell] = deal.dice.Next(colours);
  }
  Json all = Json::List({step.Write("Initial")});
  while (step.left > 0) {
    step.fresh.clear();
    // The next respin starts from the raised prizes, so raises add up over the round.
    step.before = step.after;
    for (int cell = 0; cell < cells; ++cell) {
      // Taken cells are passed over before the dice are thrown; fireflies stay where they are.
      if (step.before.contains(cell) || deal.dice.NextDouble() >= data["chance"].Double()) continue;
      step.before[cell] = rules.Draw(deal.dice, deal.bet);
      step.colours[cell] = deal.dice.Next(colours);
      step.fresh.push_back(cell);
    }
    step.after = step.before;
    bool isFull = int(step.after.size()) == cells;
    // A full board ends the round at once, a new firefly gives all respins back, and an empty
    // respin costs one.
    step.left = isFull ? 0 : step.fresh.empty() ? step.left - 1 : rules.Spins();
    // Must come before Write, since Raise changes step.after, which Write sends. Without a window
    // the value is no object, and the wheel is left out.
    Json wheel = deal.dice.Next(100) < int(data["window"].Int()) ? Raise(deal, step) : Json();
    Json one = step.Write("Respin");
    if (wheel.IsObject()) one.Set("window_wheel", wheel["reel"]).Set("wheel", wheel);
    if (isFull) {
      // The step was written before this, so windowmisc_aft shows the prizes without the factor
      // and filled_windowmisc shows them with it. The factor stays in step.after and so reaches
      // the final step and the sum.
      int by = int(data["full"].Int());
      for (auto& [cell, prize] : step.after) prize.pays *= by;
      one.Set("filled", true).Set("filled_mult", by).Set("filled_windowmisc", Texts([&](int cell) {
                                                           return MoneyText(step.after.at(cell).pays);
                                                         }));
    }
    all.Add(std::move(one));
  }
  // The closing step has nothing new, and its two boards are alike.
  step.fresh.clear();
  step.before = step.after;
  all.Add(step.Write("Final"));
  deal.output.Set("respin_data", std::move(all));
  Cents won = 0;
  for (const auto& [cell, prize] : step.after) won += prize.pays;
  return won;
}

void Pay(Deal& deal) {
  const HoldAndWin& rules = HoldAndWin::Of("jossamir");
  LineSlot::Spin& spin = deal.spin;
  // Fill has run by now. It turns no firefly wild, as they have no colour, so those that were
  // dealt are all here.
  Board board = rules.Label(deal.dice, spin.window, deal.bet);
  deal.output
      .Set("windowmisc", Texts([&](int cell) { return board.contains(cell) ? MoneyText(board.at(cell).pays) : " "; }))
      .Set("spin_line_win", MoneyText(spin.Win()));
  // Two free spins for each symbol that lit up, the same number that Fill sent as the value.
  if (const Json& wheel = deal.output["wheel"]; wheel["wheel_type"].Text() == "FG") {
    spin.freeSpins = 2 * int(wheel["active_symbols"].Size());
    deal.output.Set("special", Json::Object({{"fs_triggered", spin.freeSpins}, {"pos", wheel["active_symbols"]}}));
  }
  if (rules.Begins(board)) spin.bonusWin += Respin(deal, board);
  // After the respins, so that what they added to bonusWin is already there.
  if (deal.free) deal.output.Set("current_win", MoneyText(spin.Win()));
}

const bool dealt = Dealer::Add("jossamir", {.window = Fill, .wins = Pay});

}  // namespace
}  // namespace standin
