#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "games/yssavel/Yssavel.h"

namespace games::yssavel {
namespace {
const Results::Known<PlayYssavelOutputParam> result("yssavel");
}

std::vector<int> PerksOf(const std::string& text) {
  std::vector<int> found;
  for (const std::string& part : Split(text, "|"))
    if (part.size() == 5 && part.starts_with("perk") && part[4] >= '0' && part[4] < '0' + perks)
      found.push_back(part[4] - '0');
  return found;
}

int LolliesOf(const std::string& text) { return text.empty() ? 0 : text.ends_with("single") ? 1 : 2; }

// One sticker raises a row of each board. Two raise all rows of the boards that "super_lines_upgrade" names, and on the
// others those rows whose sweets get something.
Upgrade YssavelRespins::RaisedRows() const {
  Upgrade upgrade;
  for (size_t board = 0; board < WindowmiscUpgradeLines.size(); ++board) {
    const std::vector<int> lines = At(LinesUpgrade, board);
    for (int row = 0; row < rows; ++row) {
      std::vector<Spot> places;
      std::vector<Upgrade::Raise> raised;
      for (int cell = row * reels; cell < (row + 1) * reels; ++cell) {
        const Spot spot{static_cast<int>(board), cell};
        places.push_back(spot);
        std::string extra = At(At(UpgradeLinesValues, board), cell), value = At(WindowmiscUpgradeLines[board], cell);
        if (!extra.empty() && !value.empty()) raised.push_back({spot, extra, value});
      }
      const bool isRaised =
          SuperLinesUpgrade ? At(*SuperLinesUpgrade, board) || !raised.empty() : !lines.empty() && lines.front() == row;
      if (!isRaised) continue;
      upgrade.aims.push_back({static_cast<int>(board), row * reels + reels / 2});
      upgrade.lit.insert(upgrade.lit.end(), places.begin(), places.end());
      upgrade.raised.insert(upgrade.raised.end(), raised.begin(), raised.end());
    }
  }
  return upgrade;
}

// Two stickers light the neighbours of a chosen place, too.
Upgrade YssavelRespins::RaisedPlaces() const {
  Upgrade upgrade;
  for (size_t board = 0; board < WindowmiscUpgradePositions.size(); ++board) {
    std::vector<int> chosen = At(UpgradeSymbolId, board), places = chosen;
    AddRangeUnique(places, At(SuperUpgradeSymbolId, board));
    for (int cell : places) {
      if (cell < 0 || cell >= cells) continue;
      Spot spot{static_cast<int>(board), cell};
      AddUnique(upgrade.lit, spot);
      if (Contains(chosen, cell)) {
        upgrade.aims.push_back(spot);
        for (int next = 0; IsSuperSymbols && next < cells; ++next)
          if (std::abs(next % reels - cell % reels) + std::abs(next / reels - cell / reels) == 1)
            AddUnique(upgrade.lit, {spot.board, next});
      }
      size_t at = static_cast<size_t>(cell);
      std::string extra = IsSuperSymbols ? At(At(SuperUpgradeValues, board), at) : At(UpgradeValues, board),
                  value = At(WindowmiscUpgradePositions[board], at);
      if (!value.empty()) upgrade.raised.push_back({spot, extra, value});
    }
  }
  return upgrade;
}

PlayYssavelOutputParam::PlayYssavelOutputParam() {
  Special.reset();
  WindowCr = Trim(Features) == "regular_wild_feature" ? "regular_wild_feature" : "forced_respin_feature";
  if (!RespinSpecial || RespinSpecial->RespinWin <= 0) Respins.clear();
  FsLeft = 0;  // its bonus are the respins
  for (LineWin& one : LineWins) one.Times = MultiplierConfig > 0 ? std::max(1, WildMultiplier) : 1;
}

int PlayYssavelOutputParam::Perk(int number) const {
  return std::clamp(static_cast<int>(ParseWhole(At(Split(PerkConfig, "|"), number)).value_or(0)), 0, 2);
}

std::vector<int> PlayYssavelOutputParam::Begins() const {
  const std::vector<int> left = Respins.empty() ? std::vector<int>() : Respins.front().RespinsLeft;
  const int usual = left.empty() ? std::max(1, RespinSpecial->RespinWin) : left.front();
  std::vector<int> all(static_cast<size_t>(Boards()), usual);
  std::copy_n(left.begin(), std::min(left.size(), all.size()), all.begin());
  return all;
}
}  // namespace games::yssavel
