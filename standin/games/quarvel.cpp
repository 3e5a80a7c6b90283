// Quarvel: now and then a god comes to the first reel and changes the others before lines are counted.
#include "engine/data/Assets.h"
#include "standin/Dealer.h"

namespace standin {
namespace {

// Lets a god change the window before wins are worked out, and pays what he brings. Visit keeps
// two windows: one goes to the output to be shown, the other stays in the spin for counting, and
// they differ wherever the god stands or has hidden wilds. Pay learns what happened from the
// output that Visit wrote: the multiplier, the texts of the cells, the god's number and the rings.
// Visit therefore has to run before Pay, and a change to those entries touches both.
constexpr int wild = 0, pictures = 4, god = 11, ring = 12, blank = 14, open = -1, width = 6, last = width - 1;
// The numbers go out as "bonus_type" and come in from the drawn names, so they are part of the
// data format.
enum God { Nobody = -1, Freya, Loki, Odin, Thor, Heimdall };

const Json& Own() {
  static const Json game = engine::ReadDataFile("games/quarvel/game.json").value_or(Json());
  return game;
}

// Cells that change, on the reels between the first and the last.
std::vector<int> Places(engine::Random& dice, size_t count) {
  std::vector<int> cells;
  // Columns 0 and 5 both give 0 here, so 16 of the 24 cells can be taken. A count above 16 would
  // never end.
  while (cells.size() < count)
    if (int cell = dice.Next(4 * width); cell % width % last != 0 && std::ranges::find(cells, cell) == cells.end())
      cells.push_back(cell);
  return cells;
}

// Rings on the other reels, with something on each.
Json TurnRings(Deal& deal, std::vector<int>& shown, std::vector<std::string>& texts, God who) {
  const Json& chances = Own()["chances"];
  Json cells = Json::List();
  bool multiplies = false;
  for (int cell = 0; cell < int(shown.size()); ++cell) {
    int reel = cell % width;
    if (reel == 0) continue;
    shown[size_t(cell)] = open;
    bool isTimes = who == Odin && reel == 3;
    // Odin's fourth reel gets a multiplier one time in 12, and at most one in a spin. His other
    // reels get credits one time in 3; Heimdall's rings come one time in 5.
    if (isTimes ? multiplies || deal.dice.Next(12) : deal.dice.Next(who == Odin ? 3 : 5)) continue;
    std::string of = std::to_string(reel), mode = deal.free ? "FG" : "BG";
    const char* kind = isTimes ? "Multiplier" : who == Odin ? "Credits" : "FG";
    // Odin's tables are split by reel, Heimdall's by mode.
    std::string number = DrawName(deal.dice, chances[kind][who == Odin ? of : mode]);
    multiplies |= isTimes;
    if (isTimes) deal.output.Set("multiplier", std::stoi(number));
    shown[size_t(cell)] = ring;
    texts[size_t(cell)] = std::string(kind) + "|" + number;
    cells.Add(cell);
  }
  return cells;
}

void Visit(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  std::ranges::replace(window, god, 9);  // he only passed by
  const char* mode = deal.free ? "FG" : "BG";
  const Json& chances = Own()["chances"];
  // One free spin in 8 and one other spin in 20 brings a god.
  God who = deal.dice.Next(deal.free ? 8 : 20) ? Nobody : God(std::stoi(DrawName(deal.dice, chances["Bonus"][mode])));
  // A god may have his own table of promises, such as "Bonus3"; otherwise the one of the mode is
  // used.
  std::string rich = "Bonus" + std::to_string(who),
              promise = DrawName(deal.dice, chances["SixBonus"][chances["SixBonus"].Has(rich) ? rich : mode]);
  std::vector<std::string> texts(window.size());
  for (size_t cell = last; cell < texts.size(); cell += width) texts[cell] = "SixBonus|" + promise;
  // Replaces the whole output, so it has to come before the other entries are set.
  deal.output = Json::Object({{"game_mode", mode}, {"base_reels", deal.free ? "FG_Reels" : "BG_Reels"}});
  std::vector<int> shown = window;
  if (who == Freya || who == Loki) {
    int added = who == Loki ? wild : deal.dice.Next(1, pictures + 1);
    std::vector<int> cells = Places(deal.dice, size_t(who == Loki ? deal.dice.Next(3, 6) : deal.dice.Next(6, 10)));
    for (int cell : cells) shown[size_t(cell)] = window[size_t(cell)] = added;
    deal.output.Set(who == Loki ? "add_wild_poses" : "add_pic_poses", cells);
  }
  if (who == Odin || who == Heimdall) {
    // The promises on the last reel give way to the texts of the rings.
    std::ranges::fill(texts, "");
    deal.output.Set("rings", TurnRings(deal, shown, texts, who)).Set("base_reels", "Prize_Reels");
    // Blanks match no picture, so IsSix fails here and no six bonus is added to the rings.
    std::ranges::fill(window, blank);
  }
  if (who == Thor) {
    deal.output.Set("multiplier", std::stoi(DrawName(deal.dice, Own()["ladder"])));
    // The third reel turns wild just for counting; the shown window keeps its symbols.
    for (size_t cell = 2; cell < window.size(); cell += width) window[cell] = wild;
  }
  if (who != Nobody) {
    deal.output.Set("bonus_type", int(who));
    // He covers rows 0 to 2 or 1 to 3 of the first reel. For counting he is wild, except over the
    // blank window of the rings.
    for (size_t top = size_t(deal.dice.Next(2)), row = top; row < top + 3; ++row) {
      shown[row * width] = god;
      if (who != Odin && who != Heimdall) window[row * width] = wild;
    }
  }
  deal.output.Set("window", shown).Set("windowmisc", texts);
}

// A picture on all reels that stands tall on the last one.
bool IsSix(const std::vector<int>& window, int picture) {
  // Wilds help on the reels before the last. There, two of the picture itself must stand one above
  // the other, and the bottom row has no cell below to look at.
  auto fits = [&](size_t cell) { return window[cell] == picture || window[cell] == wild; };
  for (size_t reel = 0; reel < width; ++reel) {
    bool has = false;
    for (size_t cell = reel; cell < window.size(); cell += width)
      has |= reel < last ? fits(cell)
                         : window[cell] == picture && cell + width < window.size() && window[cell + width] == picture;
    if (!has) return false;
  }
  return true;
}

void Pay(Deal& deal) {
  static const Json rows = engine::ReadDataFile("slots/lines.json").value_or(Json())["north40"];
  LineSlot::Spin& spin = deal.spin;
  Json& out = deal.output;
  Json lines = Json::List();
  for (const auto& line : spin.lines) {
    Json places = Json::List();
    for (int reel = 0; reel < width; ++reel)
      places.Add((rows[line.line - 1].Text()[size_t(reel)] - '0') * width + reel);
    lines.Add(Json::Object(
        {{"pos", std::move(places)}, {"symb", line.symbol}, {"deg", line.cells}, {"win", MoneyText(line.win)}}));
  }
  out.Set("line_wins", std::move(lines)).Set("spin_line_win", MoneyText(spin.Win()));

  // At least 1, so a spin without a multiplier isn't paid as nothing.
  Cents won = spin.Win(), six = 0, times = std::max(1ll, out["multiplier"].Int());
  auto number = [&](int cell) {
    return std::stoll(out["windowmisc"][cell].Text().substr(out["windowmisc"][cell].Text().find('|') + 1));
  };
  for (int picture = 1; picture <= pictures && !six; ++picture)
    if (IsSix(spin.window, picture)) six = number(last) * deal.bet / 100;
  // Any cell of the last reel would do for the number above, since they share one promise.
  if (six > 0) out.Set("six_bonus", MoneyText(six));
  // The line wins are subtracted because they are counted apart. Lines of 200, a six bonus of 300
  // and times 3 make 1500, of which 1300 goes here.
  spin.bonusWin = out["bonus_type"].Int(-1) == Thor ? (won + six) * times - won : six;

  Cents credits = 0;
  Json rings = out["rings"];
  // The rings were just handed over from Visit; they go out again below, as places of the free
  // spins.
  out.Remove("rings");
  // A ring "Credits|200" at a bet of 100 and times 3 pays 600. The multiplier's own ring adds
  // nothing more.
  for (const Json& cell : rings.Items())
    if (out["windowmisc"][int(cell.Int())].Text().starts_with("Credits"))
      credits += number(int(cell.Int())) * times * deal.bet / 100;
    else if (out["bonus_type"].Int() == Heimdall) spin.freeSpins += int(number(int(cell.Int())));
  spin.bonusWin += credits;
  if (credits > 0) out.Set("sum_credits", MoneyText(credits));
  if (spin.freeSpins > 0)
    out.Set("special", Json::Object({{"symb", ring},
                                     {"deg", rings.Size()},
                                     {"win", "0.00"},
                                     {"fs_triggered", spin.freeSpins},
                                     {"pos", std::move(rings)}}));
}

const bool dealt = Dealer::Add("quarvel", {.window = Visit, .wins = Pay});

}  // namespace
}  // namespace standin
