#include "support/InstantTable.h"
#include "support/LogEar.h"
#include "support/Witness.h"

namespace {

// A part that a game's template lacks, and what the log says of it from now on.
class Lost {
 public:
  Lost(Object* game, const std::string& path) {
    Object* part = game->Child(path);
    EXPECT_TRUE(part) << path;
    if (part) part->Destroy();
  }
  bool IsLogged() const {
    return log.find("has no ") != std::string::npos || log.find("reference to nothing") != std::string::npos;
  }
  std::string log;

 private:
  LogEar ear{[this](const std::string& line) { log += line + "\n"; }};
};

}  // namespace

// Games come in packages of their own, which may be older or newer than the client. What it looks for in vain costs a
// line in the log, and neither the round nor a cent.
TEST(LostParts, CostNoRound) {
  struct Case {
    const char *game, *answer, *part;
    double pays;
  };
  for (auto [game, answer, part, pays] : {Case{"Wembric", "wembric/full-board", "BoardWords/Text", 142},
                                          {"Fellorin", "fellorin/credits", "Wheels/Body/Big/Wheel/Sparks", 7},
                                          {"Istrova", "istrova/money", "Clock/Body/Disc", 8.2},
                                          {"Tavrinet", "tavrinet/boost", "Boost", 30}}) {
    SCOPED_TRACE(game);
    SlotTable table(game);
    Lost lost(table.game->Host(), part);
    EXPECT_TRUE(Witness::Of(table, Changed(answer, Decimal(pays))).Won(Decimal(pays)));
    EXPECT_TRUE(lost.IsLogged()) << lost.log;
    EXPECT_EQ(table.casino->finishes, 1);
    EXPECT_TRUE(table.Round());
  }
}

TEST(LostParts, CostNoRoundWithoutReels) {
  for (auto [game, part] : {std::pair("Skivvet", "Won/Text"),
                            {"Skivvet", "Board/WinFx"},
                            {"Skivvet", "Board/Table/Count/Text"},
                            {"Zarvel", "Board/Table/Grid/2/Ball/Shape"}}) {
    SCOPED_TRACE(game);
    InstantTable table(game);
    Lost lost(table.game->Host(), part);
    for (size_t i = 0; i < table.choices.size(); ++i) {
      table.Begin();
      for (int step = 0; step < 4'000 && !table.end; ++step) table.world.Step(0.05f);
      EXPECT_TRUE(table.end) << i;
      table.Rest();
    }
    EXPECT_NO_THROW(table.Leave());  // nor does it keep him there
    EXPECT_TRUE(lost.IsLogged()) << lost.log;
  }
}
