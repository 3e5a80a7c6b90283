#include "engine/ui/CanvasGroup.h"
#include "slots/cascade/ICascadeModule.h"
#include "slots/symbols/FrameAnimation.h"
#include "support/DealtTable.h"

namespace {

// Writes down what a board tells those who add to its cascades.
struct CascadeDiary : Component, slots::ICascadeModule {
  void OnSpin(slots::CascadeOutputPtr) override { told = "spin"; }
  void OnReelStopped(int reel) override { told += " " + std::to_string(reel); }
  void OnRemoved(const slots::CascadeStep&) override { told += " gone"; }
  void OnStepSettled(slots::CascadeStep) override { told += " settled"; }
  void OnSpinOver(slots::CascadeOutputPtr) override { told += " over"; }
  std::string told;
};
const Component::Known<CascadeDiary> diary;

}  // namespace

INSTANTIATE_TEST_SUITE_P(Galvessin, EverySlot, testing::Values("Galvessin"));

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
  auto [reel, row] = table.view->ReelAndRow(6);
  auto* moving = reel->GetTwinSymbol(row)->GetBelow<slots::FrameAnimation>()->Get<Image>();
  ASSERT_TRUE(
      table.PlayUntil([&] { return moving->GetPicture() == Picture::Find("games/galvessin/symbols/orb_3_win_2"); }));
  Text* won = table.game->Host()->Child("Features/Won/Amount")->Get<Text>();
  EXPECT_TRUE(table.RunUntil([&] { return won->GetText() == "0.10 ×25"; }));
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
  EXPECT_TRUE(notes->told.starts_with("spin 0 1 2 3 4 5 gone ")) << notes->told;
  EXPECT_TRUE(notes->told.ends_with(" settled over")) << notes->told;
}
