#include "core/games/Game.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "support/GameJourney.h"

using namespace play;

namespace {

struct RulesJourney : GameJourney {
  std::string Shows(std::string_view path) const {
    Object* object = At(path);
    auto* text = object ? object->GetBelow<Text>() : nullptr;
    return text ? text->GetText() : "nothing";
  }
  size_t Plays() const { return casino.Seen("POST /api/v2/brellow/play").size(); }
  void Press(const char* key) {
    Touch::Current().KeyDown({key});
    world->Step(0.1f);
    Touch::Current().KeyUp(key);
    world->Run(0.5f);
  }
};

}  // namespace

// What five lions pay at his bet, at another, and the way back to the reels.
TEST_F(RulesJourney, APlayerReadsWhatHisBetPaysAndPlaysOn) {
  ASSERT_TRUE(ArrivesInLobby());
  Enter();
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  world->Run(0.5f);
  const char *fiveLions = "Pays/Cards/Grid/3/Wins/5/Amount", *rulesBet = "Pays/Bet/Amount";

  Tap("Plate/Rules");
  EXPECT_EQ(Shows(rulesBet), "1\u00A0BYN");
  EXPECT_EQ(Shows(fiveLions), "500\u00A0<size=80%>BYN</size>");
  Touch::Current().Select(At("Rules/Window"));
  Press("Space");  // the button that it taps otherwise lies out of reach
  EXPECT_EQ(Plays(), 0u);
  EXPECT_EQ(Touch::Current().Selected(), At("Rules/Window")) << "whoever writes there goes on";
  Tap("Pays/Bet/Plus");
  EXPECT_EQ(Shows(fiveLions), "1\u202F000\u00A0<size=80%>BYN</size>");
  Touch::Current().Drag(At("Rules/Window"), {-200, 0});
  world->Run(1);
  EXPECT_TRUE(At("Window/Prev")->Get<Button>()->IsInteractable());
  Tap("Window/Next");
  Tap("Window/Close");

  Tap("Plate/Minus");
  Tap("Plate/Rules");
  EXPECT_FALSE(At("Window/Prev")->Get<Button>()->IsInteractable());  // on the first page again
  EXPECT_EQ(Shows(rulesBet), "0.50\u00A0BYN");                       // and at his own bet
  EXPECT_EQ(Shows(fiveLions), "250\u00A0<size=80%>BYN</size>");
  Tap("Row/GameScreenButton");
  Press("Space");
  ASSERT_TRUE(Until([&] { return Plays() == 1; }));
  EXPECT_EQ(casino.Seen("POST /api/v2/brellow/play").front().body, R"({"bet":0.5})");
  EXPECT_TRUE(Until([&] { return CanPlay(); }, 0.05f));

  Tap("Plate/Rules");
  shell::OpenPageAnyway(GameOf("brellow").page);  // a link, a push
  EXPECT_TRUE(Until([&] { return CanPlay() && At("Row/GameBackButton") && !At("Row/GameScreenButton"); }));
}
