#include <sstream>

#include "support/SlotTable.h"

// Cells beside the window, or more than anybody could win: the round ends all the same, and the player may go on.
struct Senseless {
  const char *game, *answer, *path, *value;
};
class SenselessAnswers : public testing::TestWithParam<Senseless> {};

TEST_P(SenselessAnswers, LeaveTheGameStanding) {
  const auto& [game, answer, path, value] = GetParam();
  SlotTable table(game);
  int changed = 0;
  table.casino->change = [&](Json& output) {
    Json* place = &output;
    std::stringstream names(path);
    for (std::string name; std::getline(names, name, '/'); place = &place->At(name)) {
      while (place->IsArray()) place = &place->Items().front();
      if ((*place)[name].IsNull()) return;
    }
    *place = *Json::Parse(value);
    ++changed;
  };
  table.casino->games->Force(table.casino->game, answer);
  EXPECT_TRUE(table.Round()) << table.road;
  EXPECT_GT(changed, 0);
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
}

INSTANTIATE_TEST_SUITE_P(Games, SenselessAnswers,
                         testing::Values(Senseless{"Istrelle", "lilies", "activating_wilds_positions", "[2000000000]"},
                                         Senseless{"Fornavel", "respins", "special_respins/pos", "[-3, 12, 14]"},
                                         Senseless{"Kelvaro", "gold", "new_gold", "100000000"},
                                         Senseless{"Wistrel", "drum", "win_poses", "[-1, 99]"},
                                         Senseless{"Istrova", "wilds", "extra_wilds/pos", "[-3, 99]"},
                                         Senseless{"Quennel", "slip", "nudges/nudges_by_reels", "[2000000000]"},
                                         Senseless{"Selvarin", "super-free-spins", "window", "[]"},
                                         Senseless{"Ulvarest", "free-spins", "bonus_spins/line_win/deg", "2000000000"},
                                         Senseless{"Ubrallo", "vault-game", "window", "[]"}),
                         [](const auto& info) { return std::string(info.param.game); });
