#include "support/SlotTable.h"

// How each reel after the first stops: "+" if the player waits for it, so that it turns longer than the one before it by
// more than the usual step, "=" together with that one. `lands` puts other symbols into the answer's window.
struct Awaited {
  std::string game, answer, turns;
  std::vector<std::pair<int, int>> lands = {};  // cells, and their symbols
};
void PrintTo(const Awaited& one, std::ostream* out) { *out << one.game << " " << one.answer << " " << one.turns; }

class AwaitedReels : public testing::TestWithParam<Awaited> {};

TEST_P(AwaitedReels, TurnLonger) {
  const Awaited& wanted = GetParam();
  SlotTable table(wanted.game);
  table.casino->games->Force(table.casino->game, wanted.answer);
  table.casino->change = [&](Json& output) {
    for (auto [cell, symbol] : wanted.lands) output.At("window").Items().at(static_cast<size_t>(cell)) = symbol;
  };
  table.game->Play(1);
  table.world.Run(0.5f, 0.05f);
  const std::vector<float>& stops = table.view->ReelsSpinner()->StopTimeDelays();
  std::string turns;
  for (size_t reel = 1; reel < stops.size(); ++reel)
    turns += stops[reel] - stops[reel - 1] > 0.9f ? "+" : stops[reel] > stops[reel - 1] ? "-" : "=";
  EXPECT_EQ(turns, wanted.turns);
}

INSTANTIATE_TEST_SUITE_P(
    Games, AwaitedReels,
    testing::Values(Awaited{"Pennavor", "money", "--++"},  // only the last one may show a third
                    Awaited{"Farrowin", "grand", "--++"}, Awaited{"Xandrel", "prize", "-++"},
                    Awaited{"Keldrovin", "two-fires", "-+--"}, Awaited{"Keldrovin", "free-spins", "-++-"},
                    Awaited{"Lorbiss", "upgrade", "--++"}, Awaited{"Lorbiss", "upgrade", "-+++", {{1, 0}}},
                    Awaited{"Ulvarest", "lamps", "----"},
                    Awaited{"Ulvarest", "genies", "---+", {{0, 62}, {1, 62}, {2, 62}, {3, 62}, {5, 62}}},
                    Awaited{"Harvesk", "respins", "----"}));
