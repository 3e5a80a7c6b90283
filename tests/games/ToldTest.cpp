#include "support/Told.h"

#include "support/Witness.h"

TEST_P(ToldByAnswers, SaysWhatTheyMean) {
  SlotTable table(GetParam().game);
  const std::optional<Json> outputs = Json::Parse(GetParam().outputs);
  ASSERT_TRUE(outputs && outputs->Size() > 0);
  Decimal before;
  for (const Json& output : outputs->Items()) {
    const Decimal won = ReadValue<Decimal>(output["cumul_win"]);
    const Json paid = output.Has("playPrize") ? output["playPrize"] : Json(std::max<Decimal>(0, won - before));
    table.casino->games->ForceAnswer(table.casino->game,
                                     Json::Object({{"betAmount", 1}, {"playPrize", paid}, {"output", output}}));
    before = won;
  }
  const Witness& seen = Witness::OfNext(table);
  auto isRead = [&](const std::string& text) {
    return std::ranges::any_of(seen.texts, [&](const std::string& one) {
      return one == text || (text.size() > 3 && one.find(text) != one.npos);
    });
  };
  std::string all;
  for (const std::string& one : seen.texts) all += one + " | ";
  for (const std::string& text : GetParam().expected.said) EXPECT_TRUE(isRead(text)) << text << "\nbut: " << all;
  for (const std::string& text : GetParam().expected.unsaid) EXPECT_FALSE(isRead(text)) << text;
  auto at = seen.wins.begin();
  for (double sum : GetParam().expected.counts) {
    at = std::find(at, seen.wins.end(), Decimal(sum));
    EXPECT_TRUE(at != seen.wins.end()) << "WIN never stood at " << sum << ": " << testing::PrintToString(seen.wins);
  }
  for (auto [cell, symbol] : GetParam().expected.shows) {
    auto [reel, row] = table.view->Board().ReelAndRow(cell);
    ASSERT_TRUE(reel && reel->GetSymbolInfo(row)) << cell;
    EXPECT_EQ(reel->GetSymbolInfo(row)->Id, symbol) << cell;
  }
  if (Decimal won = ReadValue<Decimal>((*outputs)[outputs->Size() - 1]["cumul_win"]); won > 0)
    EXPECT_EQ(table.game->DataStorage().Win(), won);
}
