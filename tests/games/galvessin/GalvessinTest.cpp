#include "engine/ui/CanvasGroup.h"
#include "slots/cascade/ICascadeModule.h"
#include "slots/symbols/FrameAnimation.h"
#include "support/DealtTable.h"

namespace {

// Writes down what a board tells those who add to its cascades.
struct CascadeDiary : Component, slots::ICascadeModule {
  void OnSpin(slots::CascadeOutputPtr) override { told = "spin"; }
  void OnReelStopped(int reel) override { told += " " + std::to_string(reel); }
  void OnAllReelsStopped() override { told += " all"; }
  void OnRemoved(const slots::CascadeStep&) override { told += " gone"; }
  void OnStepSettled(slots::CascadeStep) override { told += " settled"; }
  void OnSpinOver(slots::CascadeOutputPtr) override { told += " over"; }
  std::string told;
};
const Component::Known<CascadeDiary> diary;

}  // namespace

INSTANTIATE_TEST_SUITE_P(Galvessin, EverySlot, testing::Values("Galvessin"));
INSTANTIATE_TEST_SUITE_P(Galvessin, FeatureAnswers,
                         testing::Values(Answers{"Galvessin",
                                                 {{"multiplier-without-win", "Stop Reset "},
                                                  {"many-multipliers", "Stop ShowResult Reset "},
                                                  {"scatters-with-refill", "Stop ShowResult Reset "},
                                                  {"free-spins", "Stop ShowResult PlayBonusGame Reset "}}}));
INSTANTIATE_TEST_SUITE_P(Galvessin, FeatureLeaving,
                         testing::Values(Feature{"Galvessin", "free-spins", 16},
                                         Feature{"Galvessin", "many-multipliers", 12}),
                         NameOfFeature);

// What orbs have given in a series counts on when the player stops the spin, and doesn't wait for the next visit.
TEST(Galvessin, KeepsMultipliersAsLongAsTheSeries) {
  SlotTable table("Galvessin");
  Object* kept = table.game->Host()->Child("Features/Global");
  auto global = [&] {
    const auto& answer = table.game->DataStorage().PlayResponse();
    return answer ? answer->Output["global_multiplier"].Int() : 0;
  };
  table.casino->games->Force("galvessin", "kept-multiplier");
  table.game->Play(1);
  for (int i = 0; i < 4'000 && global() < 4; ++i) table.world.Step(0.05f);
  table.world.Run(0.2f, 0.05f);
  table.game->Stop();
  table.world.Run(1, 0.05f);
  EXPECT_EQ(kept->Child("Text")->Get<Text>()->GetText(), "x4");
  EXPECT_EQ(kept->Get<CanvasGroup>()->GetAlpha(), 1);
  table.Leave();
  EXPECT_EQ(kept->Get<CanvasGroup>()->GetAlpha(), 0);
}

// An orb moves as large as it is. What it held stands behind the win until that counts up.
TEST(Galvessin, MultipliesByItsOrbs) {
  DealtTable table("Galvessin");
  table.casino->change = [](Json& output) {
    std::string text = output.Write();
    for (size_t at = 0; (at = text.find("|3", at)) != text.npos;) text.replace(at, 2, "|25");
    output = Json::Parse(text).value();
    output.Set("cumul_win", "2.50");
    output.Set("spin_multiplier", Json());
  };
  table.casino->games->Force("galvessin", "one-multiplier");
  auto [reel, row] = table.view->Board().ReelAndRow(6);
  auto* moving = reel->GetTwinSymbol(row)->GetBelow<slots::FrameAnimation>()->Get<Image>();
  ASSERT_TRUE(
      table.PlayUntil([&] { return moving->GetPicture() == Picture::Find("games/galvessin/symbols/orb_3_win_2"); }));
  Text* won = table.game->Host()->Child("Features/Won/Amount")->Get<Text>();
  EXPECT_TRUE(table.RunUntil([&] { return won->GetText() == "0.10 x 25"; }));
  ASSERT_TRUE(table.Rest());
  EXPECT_EQ(table.game->DataStorage().Win(), Decimal(2.5));

  // Orbs of lost free spins count in the next that wins.
  table.casino->change = [](Json& output) {
    if (output["current_win"].Text() == "0.48") output.Set("global_multiplier", 9);  // 4 of them in its own orbs
  };
  table.casino->games->Force("galvessin", "kept-multiplier");
  Text* kept = table.game->Host()->Child("Features/Global/Text")->Get<Text>();
  EXPECT_TRUE(table.PlayUntil([&] { return kept->GetText() == "x5"; }));
  EXPECT_TRUE(table.RunUntil([&] { return kept->GetText() == "x9"; }));
}

// What a game adds to its cascades hears of each moment, in order.
TEST(Galvessin, TellsItsModulesOfEachMoment) {
  SlotTable table("Galvessin");
  auto* notes = Template::FromJson(*Json::Parse(R"({"name": "Diary", "components": [{"is": "CascadeDiary"}]})"))
                    .Build<CascadeDiary>(table.view->Host());
  table.casino->games->Force("galvessin", "two-wins");
  table.game->Play(1);
  for (int i = 0; i < 2'000 && !notes->told.ends_with("over"); ++i) table.world.Step(0.05f);
  EXPECT_TRUE(notes->told.starts_with("spin 0 1 2 3 4 5 all gone ")) << notes->told;
  EXPECT_TRUE(notes->told.ends_with(" settled all over")) << notes->told;
}

// No sum rises from the wild in the middle of a win, and what has won bursts once it is gone. Of two multipliers only
// the one that has just come moves again, and the next win waits for it.
TEST(Cascades, FollowTheirSettings) {
  DealtTable table("Cliff");
  table.Deal(
      {{2, R"({"window": [6, 0, 6, 5, 7, 8, 8, 7, 7], "initial_windowmisc": ["", "", "", "2", "", "", "", "", ""],
                      "cumul_win": "2.00", "fs_left": 0, "cascades": [
      {"win_amount": "1.00", "win_combinations": [{"symbol_id": 6, "win_amount": "1.00", "positions": [0, 1, 2]}],
       "window_after": [7, 5, 8, 5, 7, 8, 8, 7, 7], "windowmisc_after": ["", "3", "", "2", "", "", "", "", ""]},
      {"win_amount": "1.00", "win_combinations": [{"symbol_id": 7, "win_amount": "1.00", "positions": [4, 7, 8]}],
       "window_after": [7, 6, 6, 5, 8, 8, 8, 5, 8], "windowmisc_after": ["", "", "", "2", "", "", "", "3", ""]}]})"}});
  auto twin = [&](int cell) {
    auto [reel, row] = table.view->Board().ReelAndRow(cell);
    return reel->GetTwinSymbol(row);
  };
  Object *sums = table.game->Host()->Child("Sky"), *board = table.game->Host()->Child("Reels/Board");
  ASSERT_TRUE(table.PlayUntil([&] { return sums->ChildCount() > 0; }));
  EXPECT_NE(sums->ChildAt(0)->WorldCenter().x, twin(1)->Host()->WorldCenter().x);

  float whole = 0, moved = 0, old = 0;  // seconds
  ASSERT_TRUE(table.RunUntil([&] { return board->Child("Burst"); }));
  EXPECT_TRUE(table.RunUntil([&] {
    whole += 0.05f;
    return board->Child("Burst")->IsActive();
  }));
  EXPECT_GT(whole, 0.4f);
  EXPECT_TRUE(table.RunUntil([&] {
    moved += twin(1)->Group()->GetAlpha() > 0 ? 0.05f : 0;
    old += twin(3)->Group()->GetAlpha() > 0 ? 0.05f : 0;
    return sums->ChildCount() > 0;
  }));
  EXPECT_GT(moved, 2);
  EXPECT_EQ(old, 0);
}
