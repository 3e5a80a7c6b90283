#include <gtest/gtest.h>

#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "slots/spare/LineTableLog.h"
#include "slots/view/SlotWinLines.h"
#include "support/BuildObject.h"
#include "support/LogEar.h"
#include "support/SlotTable.h"

using namespace slots;

TEST(SlotLines, AreDrawnAsTheDataSay) {
  World world;
  auto* lines = BuildObject(R"([{"is": "SlotWinLines", "linesConfig": ":SlotLines", "line": "slots/WinLine"},
    {"is": "SlotLines", "winLines": [{"color": "#FF0000", "points": [[-400, 0], [400, 0]]},
                                     {"color": "#00FF00", "points": [[-400, 160], [0, 0], [400, 160]]}]}])")
                    ->Get<SlotWinLines>();
  ASSERT_TRUE(lines->GetLine(1));
  EXPECT_FALSE(lines->GetLine(2));
  EXPECT_EQ(lines->GetLine(1)->GetPoints(), (std::vector<Vec2>{{-400, 160}, {0, 0}, {400, 160}}));
  EXPECT_EQ(lines->GetLine(1)->Renderer()->GetColor(), (Color{0, 1, 0, 1}));
  lines->ShowLine(1, true, false);
  world.Run(0.5f);
  EXPECT_TRUE(lines->IsLineShown(1));
  world.Run(2);
  EXPECT_FALSE(lines->IsLineShown(1));  // it hides by itself
  // What has won is lit, until the line shows anew.
  SlotLine* line = lines->GetLine(1);
  line->SetPoints({{-500, 0}, {-200, 0}, {0, 100}, {200, 0}, {500, 0}});  // three reels
  auto lit = [line] { return line->Renderer()->Points(); };
  line->Light(0, 1);
  EXPECT_EQ(lit(), (std::vector<Vec2>{{-500, 0}, {-200, 0}, {0, 100}}));
  line->Light(1, 2);  // where lines pay from both sides
  EXPECT_EQ(lit(), (std::vector<Vec2>{{0, 100}, {200, 0}, {500, 0}}));
  lines->ShowLine(1, false, true);
  EXPECT_EQ(lit(), line->GetPoints());
}

// Beside what a round wins its number would be taken for one of the winning lines.
TEST(SlotLines, AreChosenBetweenRounds) {
  SlotTable table("Hollivar");
  auto* chooser = table.game->Host()->Child("Features/LineChooser")->Get<CanvasGroup>();
  float most = 0;
  table.casino->games->Force("hollivar", "free-spins");
  table.game->Play(1);
  for (table.world.Run(0.4f, 0.05f); !table.canPlay; table.world.Step(0.05f))
    if (chooser->IsActive()) most = std::max(most, chooser->GetAlpha());
  EXPECT_EQ(most, 0);
  table.world.Run(1, 0.05f);
  EXPECT_EQ(chooser->GetAlpha(), 1);
}

// Whoever has moved a game's cells reads in the log how its lines run now, and which cells they have.
TEST(SlotLines, AreWrittenIntoTheLog) {
  SlotTable table("Brastow");
  std::vector<std::string> told;
  LogEar ear([&](const std::string& line) { told.push_back(line); });
  Object* tools = Template::FromJson(*Json::Parse(R"({"name": "Tools", "components": [
      {"is": "LinesPointsGenerator"}, {"is": "WinLineConverterToArray", "lineCount": 2}]})"))
                      .Build(table.view->Host());
  told.clear();
  tools->Get<LinesPointsGenerator>()->Generate();
  tools->Get<WinLineConverterToArray>()->Generate();
  ASSERT_EQ(told.size(), 2u);
  const Json lines = Json::Parse(told[0]).value();
  EXPECT_EQ(lines.Size(), 50u);
  EXPECT_EQ(lines[0]["points"].Size(), 7u);  // from one side of the reels to the other
  EXPECT_EQ(lines[0]["points"][0][1].Int(), lines[0]["points"][6][1].Int());
  EXPECT_EQ(told[1], "5, 6, 7, 8, 9, 0, 1, 2, 3, 4, ");
}
