#include "standin/Answers.h"
#include "support/SlotTable.h"

// What each feature of these games shows: the road of its first spin, and in the end the win and the window of the
// last. Haste changes neither. While the player is asked to choose, something comes within his reach.
void PrintTo(const Answers& answers, std::ostream* out) { *out << answers.game; }

namespace {

// Looks what a player who is asked to choose can reach.
struct Choosing : Component {
  std::vector<IPickGameImplementing*> asking;  // and nothing of it was in reach yet
  void Begin(SlotTable& table) {
    for (auto* choice : table.game->GetAllBelow<IPickGameImplementing>(Inactive::Include))
      choice->Activated.Subscribe(this, [this](IPickGameImplementing* asks) { asking.push_back(asks); });
  }
  void OnLateFrame() override {
    std::erase_if(asking, [](IPickGameImplementing* asks) {
      return std::ranges::any_of(dynamic_cast<Component*>(asks)->GetAllBelow<Button>(),
                                 [](const Button* one) { return one->IsInteractable() && IsInReach(one->Host()); });
    });
  }
};

}  // namespace

TEST_P(FeatureAnswers, EndWithWhatTheyTell) {
  for (bool isHasty : {false, true}) {
    SlotTable table(GetParam().game);
    if (isHasty) table.Hurry();
    auto* choosing = Object::New("Choosing", nullptr)->Add<Choosing>();
    choosing->Begin(table);
    for (const auto& [answer, road] : GetParam().roads) {
      SCOPED_TRACE(std::string(answer) + (isHasty ? " in haste" : ""));
      table.casino->games->Force(table.casino->game, answer);
      ASSERT_TRUE(table.Round()) << table.road;
      EXPECT_TRUE(choosing->asking.empty()) << "nothing that he could tap";
      if (!isHasty)
        EXPECT_EQ(table.road.substr(0, table.road.find("Reset ") + 6), "Play ReceiveData ShowStopAnimation " + road);
      LineOutputPtr last = table.view->Output();
      EXPECT_EQ(last->FsLeft, 0);
      EXPECT_EQ(table.game->DataStorage().Win(), last->CumulWin);
      const std::vector<int> blank = table.view->Config()->GetSymbolsIdByType(SlotSymbolType::Blank);
      for (int cell = 0; cell < static_cast<int>(last->LastWindow().size()); ++cell) {
        int wanted = last->LastWindow()[cell];  // below 0: a shorter reel has no such cell
        auto [reel, row] = table.view->ReelsSpinner()->PlaceOf(cell);
        const SlotIcon* shown = table.view->ReelsSpinner()->ReelAt(reel)->GetSymbolInfo(row);
        if (std::ranges::count(blank, wanted)) continue;                 // there stays what the spin itself has brought
        if (wanted >= 0 && shown) EXPECT_EQ(shown->Id, wanted) << cell;  // none shown: a tall one covers it
      }
    }
  }
}

// What is bought is there at once, and asks for no more than its price.
TEST(BoughtFeatures, BringWhatWasPaidFor) {
  for (const char* id : {"lunvarro", "galvessin"}) {
    standin::Games games(AssetRoot() / "games", 5);
    for (int i = 0; i < 50; ++i) {
      standin::Player player{.balance = 80'00};
      Json output = games.Start(id, player, Json::Object({{"bet", 80}, {"input", 2}}))["output"];
      EXPECT_GT(output["fs_left"].Int(), 0) << id;
      EXPECT_EQ(output["base_bet"].Double(), 1) << id;
      EXPECT_EQ(player.balance, 0) << id;
    }
  }
}

// Its price is no bet: what it wins is large or small beside the bet that it plays at.
TEST(BoughtFeatures, AreJudgedByTheirBet) {
  for (bool isBought : {false, true}) {
    SlotTable table("Brellow");
    Json answer = standin::ReadJsonFile(AssetRoot() / "games/brellow/answers/line-win.json")[0];
    if (isBought) answer.At("output").Set("base_bet", 0.02);
    table.casino->games->ForceAnswer("brellow", answer);
    ASSERT_TRUE(table.Round());
    EXPECT_EQ(table.view->Won().HasCelebrated(), isBought) << table.Shown();
    EXPECT_EQ(table.view->PlayedBet(), Decimal(isBought ? 0.02 : 1));
  }
}

// The casino sends a cell too few, or a number below 0 where there is none. The round goes on, and pays what it says.
TEST(BrokenAnswers, LackCellsAndNoMoney) {
  auto addNone = [](Json& cells) {
    for (int none : {-5, -1}) cells.Add(none);
  };
  struct {
    const char *game, *answer;
    std::function<void(Json& output)> change;
  } const cases[] = {
      {"Ilvarin", "copy",
       [](Json& output) {
         for (const char* window : {"initial_window", "final_window"}) output.At(window).Items().pop_back();
       }},
      {"Cindrel", "four-wilds",
       [&](Json& output) {
         for (Json& way : output.At("way_wins").Items()) addNone(way.At("way_pos"));
       }},
      {"Rovelline", "rockets", [&](Json& output) { addNone(output.At("wild_positions")); }},
  };
  for (const auto& [game, answer, change] : cases) {
    SCOPED_TRACE(game);
    SlotTable table(game);
    table.casino->change = change;
    table.casino->games->Force(table.casino->game, answer);
    ASSERT_TRUE(table.Round()) << table.road;
    EXPECT_GT(table.view->Output()->CumulWin, 0);
    EXPECT_EQ(table.game->DataStorage().Win(), table.view->Output()->CumulWin);
  }
}
