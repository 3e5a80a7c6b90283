#include "services/text/NumberFormatHelper.h"
#include "support/InstantTable.h"
#include "support/Memory.h"

// What the casino paid, what the game says and what the player reads are the same in every play, and a long evening of
// coming and going costs no memory.
TEST_P(EveryInstant, AgreesOnEveryPlayOfALongEvening) {
  InstantTable table(GetParam());
  size_t after = 0;
  for (int round = 0; round < 1000; ++round) {
    standin::Cents before = table.casino->player.balance;
    table.Begin();
    ASSERT_TRUE(table.game->IsPlaying()) << round;
    while (table.game->IsPlaying()) table.world.Step(0.25f);
    Decimal won = Decimal(table.casino->player.balance - before + 100).DividedBy(100, 2);
    ASSERT_TRUE(table.end) << round;
    EXPECT_EQ(table.end->isWin, won > 0) << round;
    ASSERT_EQ(table.end->winAmount, won) << round;
    ASSERT_EQ(table.Shown(), services::NumberFormatHelper::Instance().GetCurrencyOptionalFormat(won)) << round;
    if (round % 50 == 0) table.Leave();
    table.Open();
    if (round == 499) after = MemoryTaken();
  }
  EXPECT_EQ(table.casino->plays, table.casino->finishes);
  size_t most = after + 128 * 1024;
  EXPECT_LT(MemoryTaken(most), most);
}

// A play that is refused costs nothing and leaves what was chosen; one whose result can't be shown is booked all the
// same, and pays. Who leaves in the middle finds the game as new.
TEST_P(EveryInstant, GoesOnWhateverTheCasinoAnswers) {
  InstantTable table(GetParam());
  for (int frames : {0, 1, 7, 40}) {
    table.casino->refuses = true;
    table.Begin();
    for (int i = 0; i < frames; ++i) table.world.Step(0.05f);
    table.casino->refuse();
    table.casino->refuses = false;
    ASSERT_TRUE(table.Rest()) << frames;
    EXPECT_FALSE(table.end) << frames;
    EXPECT_TRUE(table.canPlay) << frames;
    table.game->Play(1);  // what he had chosen still stands
    ASSERT_TRUE(table.Rest()) << frames;
    ASSERT_TRUE(table.end) << frames;

    table.Begin();
    for (int i = 0; i < frames; ++i) table.world.Step(0.05f);
    table.Leave();
    if (table.casino->plays > table.casino->finishes) {  // its page settles it
      table.casino->games->Finish(table.casino->game, table.casino->player);
      ++table.casino->finishes;
    }
    table.Open();
  }
  for (const char* output : {"null", "[]", R"({"nothing": 1})", R"(["a"])"}) {
    table.casino->games->ForceAnswer(
        table.casino->game,
        *Json::Parse(std::string(R"({"betAmount": 1, "input": null, "playPrize": 3, "output": )") + output + "}"));
    ASSERT_TRUE(table.Round()) << output;
    ASSERT_TRUE(table.end) << output;
    EXPECT_EQ(table.end->winAmount, 3) << output;
  }
}

// Each of them is shown to its end, in slow games too, and pays what it says.
TEST_P(EveryInstant, ShowsTheAnswersOfItsFolder) {
  InstantTable table(GetParam());
  for (bool isFast : {true, false}) {
    if (!isFast && table.waitsForFinger) continue;
    table.game->UseFastAnimation(isFast);
    for (const Json& answer : table.choices) {
      table.casino->games->ForceAnswer(table.casino->game, answer);
      ASSERT_TRUE(table.Round()) << answer.Write();
      ASSERT_TRUE(table.end) << answer.Write();
      EXPECT_EQ(table.end->winAmount, Decimal(answer["playPrize"].Double())) << answer.Write();
      EXPECT_EQ(table.end->isWin, table.end->winAmount > 0) << answer.Write();
    }
  }
}

// Nobody knows yet what he has won: he hears of it when he opens the game again.
TEST_P(EveryInstant, ShowsNoLossWhereTheAnswerNamesNoPrize) {
  InstantTable table(GetParam());
  table.casino->games->ForceAnswer(table.casino->game, *Json::Parse(R"({"output": [1, 1, 1, 2, 3, 5]})"));
  ASSERT_TRUE(table.Round());
  EXPECT_FALSE(table.end);
}
