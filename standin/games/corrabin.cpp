// Corrabin: wilds that bring money, letters, further spins and neighbours, by the kind of free spins that others began.
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"

namespace standin {
namespace {

constexpr int width = 5, wild = 0, taken = 12;
constexpr std::string_view words[] = {"GRAND", "MAJOR", "MINOR", "MINI"};

// Money, letters, neighbours: bits 1, 2 and 4.
int KindOf(int perks) {
  constexpr int kinds[] = {0, 0, 1, 3, 2, 4, 5, 6};
  return kinds[perks];
}

void Base(Deal& deal, const std::vector<int>& cells) {
  const Json& brings = deal.data["wilds_bring"];
  std::vector<std::string> texts(deal.spin.window.size());
  Json wilds = Json::List();
  int perks = 0, spins = int(brings["spins"].Int()), bought = int(deal.input.Int());
  bool isStar = false;
  for (size_t i = 0; i < cells.size(); ++i) {
    std::string text = bought == 3 ? "perk" + std::to_string(i % 3) : DrawName(deal.dice, brings["base"]);
    if (bought == 2) text = i == 0 ? "perk" + std::to_string(deal.dice.Next(3)) : texts[size_t(cells[0])];
    texts[size_t(cells[i])] = text;
    if (text.starts_with("perk")) perks |= 1 << (text[4] - '0');
    if (text == "5FS") spins += 5;
    isStar |= text == "Auto Win";
    wilds.Add(Json::Object({{"pos", cells[i]},
                            {"collection", " "},
                            {"collection_full", false},
                            {"credits", "0"},
                            {"FS", ""},
                            {"expand", false}}));
  }
  bool begins = isStar || cells.size() >= 3;
  int kind = KindOf(isStar ? 7 : perks == 0 ? 1 << deal.dice.Next(3) : perks);
  deal.output.Set("windowmisc", texts)
      .Set("wilds_list_info", std::move(wilds))
      .Set("is_bonus", begins)
      .Set("bg_fg_type_value", begins ? kind : 0);
  if (!begins) return;
  deal.kept =
      Json::Object({{"kind", kind}, {"letters", Json::List({Json::List(), Json::List(), Json::List(), Json::List()})}});
  deal.output.Set("special",
                  Json::Object({{"symb", wild}, {"deg", cells.size()}, {"pos", cells}, {"fs_triggered", spins}}));
}

void Free(Deal& deal, const std::vector<int>& cells) {
  const Json& brings = deal.data["wilds_bring"];
  std::vector<int>& window = deal.spin.window;
  int kind = int(deal.kept["kind"].Int()), more = 0;
  bool money = kind == 0 || kind == 3 || kind == 4 || kind == 6, letters = kind == 1 || kind == 3 || kind >= 5,
       neighbours = kind == 2 || kind >= 4;
  std::vector<std::set<std::string>> known;
  for (const Json& word : deal.kept["letters"].Items()) {
    known.emplace_back();
    for (const Json& id : word.Items()) known.back().insert(id.Text());
  }
  Json wilds = Json::List();
  for (int cell : cells) {
    Json one = Json::Object({{"pos", cell},
                             {"collection", " "},
                             {"collection_full", false},
                             {"credits", "0"},
                             {"FS", ""},
                             {"expand", false}});
    if (money && deal.dice.Chance(brings["money"].Double())) {
      Cents pays = HoldAndWin::Of("corrabin").Draw(deal.dice, deal.bet).pays;
      deal.spin.bonusWin += pays;
      one.Set("credits", MoneyText(pays));
    }
    if (letters && deal.dice.Chance(brings["letter"].Double())) {
      size_t word = DrawPlace(deal.dice, brings["words"]);
      std::string id;
      do id = std::to_string(word) + std::to_string(deal.dice.Next(int(words[word].size())));
      while (known[word].contains(id));  // one that is still missing
      known[word].insert(id);
      one.Set("collection", id);
      if (known[word].size() == words[word].size()) {
        known[word].clear();
        one.Set("collection_full", true);
        deal.spin.bonusWin += JackpotPays(deal, std::string(words[word]));
      }
    }
    if (deal.dice.Chance(brings["more"].Double())) {
      int spins = deal.dice.Next(1, 4);
      more += spins;
      one.Set("FS", std::to_string(spins));
    }
    if (neighbours && deal.dice.Chance(brings["neighbours"].Double())) {
      one.Set("expand", true);
      for (int side : {-width, width, -1, 1})
        if (int next = cell + side; next >= 0 && next < int(window.size()) &&
                                    (std::abs(side) == width || next / width == cell / width) &&
                                    window[size_t(next)] != wild)
          window[size_t(next)] = taken;
    }
    wilds.Add(std::move(one));
  }
  Json lists = Json::List();
  for (const auto& word : known) lists.Add(std::vector<std::string>(word.begin(), word.end()));
  deal.kept.Set("letters", lists).Set("more", more);
  deal.output.Set("wilds_list_info", std::move(wilds))
      .Set("bg_fg_type_value", kind)
      .Set("is_bonus", false)
      .Set("all_spins_jackpots_collections_list", lists);
}

void Window(Deal& deal) {
  std::vector<int>& window = deal.spin.window;
  if (!deal.free && deal.input.Int() > 1) {  // bought
    for (int& symbol : window)
      if (symbol == wild) symbol = 5;
    for (int reel : {0, 2, 4}) window[size_t(deal.dice.Next(3) * width + reel)] = wild;
  }
  std::vector<int> cells = CellsOf(window, wild), before = window;
  if (deal.free) Free(deal, cells);
  else Base(deal, cells);
  deal.output.Set("game_mode", deal.free ? "FG" : "BG")
      .Set("window", before)
      .Set("final_window", window)
      .Set("wild_count", cells.size())
      .Set("base_bet", MoneyNumber(deal.bet));
}

void Wins(Deal& deal) {
  LineSlot::Spin& spin = deal.spin;
  Cents lines = spin.LineSum();
  spin.scatters.clear();
  spin.freeSpins = int(deal.free ? deal.kept["more"].Int() : deal.output["special"]["fs_triggered"].Int());
  deal.output.Set("spin_line_win", MoneyText(lines)).Set("win_for_wilds", MoneyText(spin.bonusWin));
}

const bool dealt = Dealer::Add(
    "corrabin", {.strips = [](const Deal& deal) { return std::string(deal.free ? "FG_Reels" : "BG_Reels"); },
                 .window = Window,
                 .wins = Wins});

}  // namespace
}  // namespace standin
