#include "engine/base/Lists.h"
#include "games/parvessin/Board.h"
#include "games/parvessin/Parvessin.h"
#include "services/overrides/StopperFreeSpinsManager.h"
#include "services/text/NumberFormatHelper.h"
#include "shell/widgets/PrizeWheel.h"
#include "support/DealtTable.h"
#include "support/FakePlayer.h"
#include "support/FakeRemoteConfig.h"
#include "support/WheelAtRest.h"

using namespace games::parvessin;

INSTANTIATE_TEST_SUITE_P(Parvessin, EverySlot, testing::Values("Parvessin"));

namespace {

// A board from its rows: letters are sweets, the others power-ups.
Kinds Read(const std::vector<std::string>& rows) {
  const std::string letters = ".ABCDEW*|-o";
  Kinds kinds;
  for (int j = 0; j < kinds.rows; ++j)
    for (int i = 0; i < kinds.columns; ++i) {
      size_t letter = letters.find(rows[j][i]);
      constexpr ChipType types[] = {ChipType::None,  ChipType::PicA,  ChipType::PicB,     ChipType::PicC,
                                    ChipType::PicD,  ChipType::PicE,  ChipType::Wild,     ChipType::Bomb,
                                    ChipType::VLine, ChipType::HLine, ChipType::MagicBall};
      kinds.Set({i, j}, types[letter]);
    }
  return kinds;
}

std::string Made(const Matches& found) {
  std::string text = std::to_string(found.toRemove.size());
  for (const auto& [at, type] : found.powerUps)
    text += " " + std::string(engine::EnumIndex::Of<ChipType>().Name(static_cast<int>(type))) + std::to_string(at.i) +
            std::to_string(at.j);
  return text;
}

}  // namespace

TEST(ParvessinBoard, MakesPowerUpsOfItsMatches) {
  struct {
    std::vector<std::string> rows;
    std::pair<Cell, Cell> swiped;
    const char* made;
  } cases[] = {
      {{"AAAAAB", "BCBCBC", "CBCBCB", "BCBCBC", "CBCBCB", "BCBCBC"}, {}, "5 MagicBall20"},
      {{"AAABCB", "ACBCBC", "ABCBCB", "BCBCBC", "CBCBCB", "BCBCBC"}, {}, "5 Bomb00"},
      {{"AAAABC", "BCBCCB", "CBCBBC", "BCBCCB", "CBCBBC", "BCBCCB"}, {{3, 0}, {3, 1}}, "4 VLine30"},
      {{"ACBCBC", "ABCBCB", "ACBCBC", "ABCBCB", "BCBCBC", "CBCBCB"}, {}, "4 HLine01"},
      {{"ADADAC", "ABABAB", "AAABCB", "BCBCAC", "CBCBCB", "BCBCBC"}, {}, "7 Bomb02 Bomb22"},
      {{"AAWAAC", "BCBCBC", "CBCBCB", "BCBCBC", "CBCBCB", "BCBCBC"}, {}, "0"},
  };
  for (const auto& one : cases) EXPECT_EQ(Made(CheckForMatches(Read(one.rows), one.swiped)), one.made) << one.rows[0];
}

TEST(ParvessinBoard, KnowsItsMovesAndWhatPowerUpsClear) {
  Kinds kinds = Read({"ABCDAB", "CDABCD", "ABCDAB", "CDABCD", "ABCDAB", "CDABCD"});
  EXPECT_TRUE(GetPossibleMoves(kinds).empty());
  kinds.Set({1, 0}, ChipType::PicA);
  kinds.Set({2, 1}, ChipType::PicA);  // from below it makes three
  auto moves = GetPossibleMoves(kinds);
  ASSERT_FALSE(moves.empty());
  EXPECT_TRUE(std::ranges::any_of(
      moves, [](const auto& move) { return move.Position1 == Cell{2, 0} && move.Position2 == Cell{2, 1}; }));

  engine::Random random(1);
  auto cleared = [&](const std::vector<std::string>& rows) {
    return CalculatePowerUpEffects(Read(rows), 4, random).toRemove.size();
  };
  // The corner has three neighbours.
  EXPECT_EQ(cleared({"*BCDAB", "CDABCD", "ABCDAB", "CDABCD", "ABCDAB", "CDABCD"}), 4);
  EXPECT_EQ(cleared({"ABCDAB", "CD|BCD", "ABCDAB", "CDAB-D", "ABCDAB", "CDABCD"}), 11);  // a column and a row
  EXPECT_EQ(cleared({"ABCDAB", "CDABCD", "ABCDAB", "CDABCD", "ABCDAB", "CDABCD"}), 0);
  for (int i = 0; i < 20; ++i) {
    Kinds fresh = GenerateField({}, 4, random);
    EXPECT_TRUE(CheckForMatches(fresh).runs.empty());
    EXPECT_FALSE(GetPossibleMoves(fresh).empty());
  }
}

// The casino's bonus is shown whole, pays what it says, and leaves a board that can be played on.
TEST(Parvessin, PlaysABonusToItsEnd) {
  SlotTable table("Parvessin");
  auto* grid = table.game->GetBelow<ParvessinGrid>();
  for (const char* answer : {"three", "bonus", "fifty", "bought", "lose"}) {
    table.casino->games->Force("parvessin", answer);
    ASSERT_TRUE(table.Round()) << answer << ": " << table.road;
    EXPECT_EQ(table.game->DataStorage().Win(), table.game->DataStorage().PlayResponse()->PlayPrize) << answer;
    table.world.Run(6, 0.05f);
    EXPECT_TRUE(grid->HasMoves()) << answer;
    EXPECT_EQ(grid->Field().types.size(), 36) << answer;
    EXPECT_FALSE(Contains(grid->Field().types, ChipType::None)) << answer;
  }
}

// Whatever power-ups clear, they have won what the sum has grown by; and what multiplies all of it stands on the wheel.
TEST(Parvessin, SaysWhatABonusHasWon) {
  DealtTable table("Parvessin");
  table.Deal(
      {{20,
        R"({"dimension": 3, "mult": 10, "cumul_win": 20, "window": [1, 2, 1, 2, 1, 2, 3, 33, 3, 4, 3, 4, 1, 2, 1, 2, 1, 2, 3, 4, 3, 4, 3, 4, 1, 2, 1, 2, 1, 2, 3, 4, 3, 4, 3, 4],
                       "cascades": [{"cumul_win": 2, "boosted_win": 2, "boosted_count": 1, "boost_info": [{"coord": 7, "boost": 33, "win": 0}, {"coord": 35, "boost": 44, "win": 0}],
                                     "coords__boosted_coords": {"7": [0, 1, 2, 6, 7, 8, 12, 13, 14], "35": [35]}}]})"}});
  auto* grid = table.game->GetBelow<ParvessinGrid>();
  std::string landed;
  auto* wheel = table.game->GetBelow<shell::PrizeWheel>();
  wheel->Landed.Subscribe(&table.world, [&] { landed += TextAtTop(*wheel) + "|"; });
  table.game->Play(1);
  Decimal most;
  while (!(table.canPlay && !table.game->IsBusy())) {
    table.world.Step(0.05f);
    Decimal sum;
    for (Text* one : grid->GetAllBelow<Text>())
      if (auto amount = Decimal::Parse(one->GetText())) sum += *amount;
    most = std::max(most, sum);
  }
  EXPECT_EQ(most, 2);
  EXPECT_EQ(landed, "BONUS|x10|");
  EXPECT_EQ(table.game->DataStorage().Win(), 20);
}

// A bonus has as many rows of six as the casino sends, and says what each sweet pays. Afterwards the player has his own
// board again.
TEST(Parvessin, PlaysABonusOfSevenRows) {
  DealtTable table("Parvessin");
  table.Deal({{3,
               R"({"dimension": 4, "base_bet": 1, "cumul_win": 3,
            "window": [1, 2, 1, 2, 1, 2, 3, 4, 3, 4, 3, 4, 1, 2, 1, 2, 1, 2, 3, 4, 3, 4, 3, 4, 1, 2, 1, 2, 1, 2, 3, 4, 3, 4, 3, 4, 1, 1, 1, 2, 1, 2],
            "cascades": [{"cumul_win": 3, "cascade_tours": [{"match_win": [{"win": 3, "poses": [36, 37, 38]}], "cumul_win": 3,
                                                             "spawned_symbols_after_matches": [[3], [3], [4], [], [], []]}]}]})"}});
  auto* grid = table.game->GetBelow<ParvessinGrid>();
  table.game->Play(1);
  size_t most = 0;
  bool isTold = false;
  for (int i = 0; i < 2'000 && !(table.canPlay && !table.game->IsBusy()); ++i) {
    table.world.Step(0.05f);
    most = std::max(most, grid->Field().types.size());
    for (Text* one : grid->GetAllBelow<Text>()) isTold |= one->GetText() == "3 × " + services::AmountText(1);
  }
  EXPECT_EQ(most, 42u);
  EXPECT_TRUE(isTold);
  EXPECT_EQ(table.game->DataStorage().Win(), 3);
  table.world.Run(6, 0.05f);
  EXPECT_EQ(grid->Field().types.size(), 36u);
}

// When the casino changes the mode in an open game, what falls belongs to it from then on.
TEST(Parvessin, FollowsTheModeOfTheCasino) {
  SlotTable table("Parvessin");
  FakePlayer player;
  FakeRemoteConfig* remote = FakeRemoteConfig::Build();
  table.world.Step(0.05f);
  player.ModelUpdated.Raise();
  table.Open();
  auto* grid = table.game->GetBelow<ParvessinGrid>();
  for (bool isHard : {true, false}) {
    remote->Send({{"parvessin_is_hard_mode_default", isHard ? "true" : "false"}});
    table.game->Get<SlotView>()->ApplyRemoteConfigValues();
    grid->RefreshField({}, false);
    table.world.Run(5, 0.05f);
    EXPECT_EQ(Contains(grid->Field().types, ChipType::PicE), isHard);
  }
}

// In a battle the opponent's result is there when his play is shown. A move that was made for it first would bet the
// watcher's money, and so would one that ends after his own turn.
TEST(Parvessin, MovesNothingForAnOpponent) {
  SlotTable table("Parvessin");
  auto* battle = table.casino->Host()->Add<services::StopperFreeSpinsManager>();
  battle->RegisterStopper();
  table.casino->games->Force("parvessin", "three");
  table.game->Play(1);
  EXPECT_EQ(table.casino->plays, 1);
  ASSERT_TRUE(table.Rest());

  battle->StopStopper();
  table.game->Play(1);
  table.world.Run(0.2f, 0.05f);
  EXPECT_EQ(table.casino->plays, 1);
  battle->RegisterStopper();
  ASSERT_TRUE(table.Rest());
  table.world.Run(5, 0.05f);
  EXPECT_EQ(table.casino->plays, 1);
}

// A battle puts its panel before the game's own: a move by finger is played there.
TEST(Parvessin, AMoveIsPlayedOnThePanelThatCounts) {
  SlotTable table("Parvessin");
  auto* battle = Template("play/BetPanel").Build<play::BetView>(table.game->Host());
  battle->Host()->SetSiblingIndex(0);
  table.Open();
  std::vector<play::BetView*> played;
  for (play::BetView* panel : {table.panel, battle})
    panel->PlayGame.Subscribe(&table.world, [&, panel](Decimal) { played.push_back(panel); });
  table.game->Get<ParvessinSlotView>()->MoveMade.Raise();
  EXPECT_EQ(played, std::vector{battle});
}
