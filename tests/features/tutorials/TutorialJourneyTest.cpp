#include "engine/files/Preferences.h"
#include "features/tutorials/TutorialHint.h"
#include "features/tutorials/TutorialManager.h"
#include "support/Journey.h"

using namespace features::tutorials;

namespace {

// A newcomer who wants hints.
struct TutorialJourney : Journey {
  static void Forget() {
    for (const char* key : {"Tutorial", "TutorialIsEnded_ui01", "TutorialIsEnded_ui02"}) Preferences::Shared().Delete(key);
  }
  TutorialJourney() {
    Forget();
    Preferences::Shared().Set("Tutorial", 1);
  }
  ~TutorialJourney() override { Forget(); }
  bool Hints() const { return Popup() && dynamic_cast<TutorialHint*>(Popup()); }
};

}  // namespace

TEST_F(TutorialJourney, HintsLeadIntoAGameAndLeaveNobodyWaiting) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return Hints(); }));
  world->Run(0.5f);
  Tap("Bubble/Buttons/Close", 1);
  ASSERT_TRUE(Until([&] { return Hints() && At("Tutorial/Frame"); }));  // it points at the first game now
  Object* tile = At("LobbyTile/Hit");
  Area framed = At("Tutorial/Frame")->LocalArea();
  EXPECT_GE(framed.size.x, tile->Size().x);
  Tap(tile, 1);
  ASSERT_TRUE(Until([&] { return PageIs(PageId::Brellow) && Hints(); }));  // the next one explains the bet
  std::string bet = Words("Bubble/Text");
  OpenPage(PageId::GameSelector);
  EXPECT_TRUE(Until([&] { return Words("Bubble/Text") != bet; }));  // which is gone
}
