#include "core/names/PageId.h"
#include "engine/ui/Button.h"
#include "models/PlayerBalanceModel.h"
#include "shell/notifications/NotificationController.h"
#include "shell/session/LogoutManager.h"
#include "standin/Visitor.h"
#include "support/Journey.h"

using namespace lobby;

namespace {

struct BoxJourney : Journey {
  // With this seed the first box holds 15 crystals, and sparks.
  explicit BoxJourney(const char* scene = "") : Journey({.demo = false, .seed = 2, .scene = scene}) {}

  bool IsOpening() const { return GetController<IPageNavigator>()->VisiblePageId() == PageId::OpenSurprise; }
  void OpenBoxes() {
    ASSERT_TRUE(ArrivesInLobby());
    OpenPage(PageId::SurpriseNotify);
    ASSERT_TRUE(Until([&] { return Words("Small/Badge/Amount") == "2"; }));  // the one that was given is his already
    Tap("Small/Open", 0.2f);
  }
  void TakeAll() {
    ASSERT_TRUE(Until([&] { return Sees("OpenSurprisePage/OpenAll"); }));
    Tap("OpenSurprisePage/OpenAll");
    ASSERT_TRUE(Until([&] { return Sees("OpenSurprisePage/Take"); }));
    world->Run(1);
    Tap("OpenSurprisePage/Take", 1);
  }
};

}  // namespace

// Its prizes are given once, also when the answers get lost or the casino refuses at first.
TEST_F(BoxJourney, FromTheBoxToThePurse) {
  casino.Break({.route = "POST /api/v2/mysteryBox/play", .status = 502, .lost = true});
  casino.Break({.route = "POST /api/v2/mysteryBox/finish", .status = 500});
  OpenBoxes();
  Decimal before = Crystals();
  TakeAll();
  AnswerPopup("Ok");
  Tap("OpenSurprisePage/Take", 1);
  ASSERT_TRUE(Until([&] { return !IsOpening(); }));
  EXPECT_EQ(Crystals(), before + 15);
  EXPECT_EQ(Words("Small/Badge/Amount"), "1");
  EXPECT_EQ(casino.Seen("POST /api/v2/mysteryBox/play").size(), 1u);
  // He takes the next one's, and leaves before the casino has answered.
  const char* finish = "POST /api/v2/mysteryBox/finish";
  casino.Hold(finish);
  Tap("Small/Open", 0.2f);
  TakeAll();
  Tap("Row/BackButton", 1);
  EXPECT_EQ(Words("Small/Open/Label"), "Go on");
  casino.Release(finish);
  EXPECT_TRUE(Until([&] { return Words("Small/Badge/Amount") == "0"; }));
}

// Whoever leaves a box half open finds it where he opens them. It doesn't open once more on his way back.
TEST_F(BoxJourney, LeftHalfOpen) {
  OpenBoxes();
  ASSERT_TRUE(casino.Await("POST /api/v2/mysteryBox/play"));
  world->Run(0.5f);
  Tap("Row/BackButton", 1);
  EXPECT_FALSE(IsOpening());
  EXPECT_EQ(Words("Small/Badge/Amount") + " " + Words("Small/Open/Label"), "2 Go on");
  casino.Break({.route = "GET /api/v2/mysteryBox/recover", .status = 502});
  Tap("Small/Open", 0.2f);
  ASSERT_TRUE(Until([&] { return !IsOpening() && Popup(); }));
  AnswerPopup("Ok");
  Tap("Small/Open", 0.2f);
  ASSERT_TRUE(Until([&] { return Sees("OpenSurprisePage/OpenAll"); }));
  Tap("Row/BackButton", 1);
  Tap("Row/BackButton", 2);
  ASSERT_TRUE(PageIs(PageId::GameSelector));
  EXPECT_FALSE(IsOpening());
  OpenPage(PageId::BonusPage);
  EXPECT_TRUE(Until([&] { return Words("Icons/Boxes/Count") == "x3"; })) << Words("Icons/Boxes/Count");
  Tap("Icons/Boxes", 1);
  Tap("Small/Open", 0.2f);
  TakeAll();
  EXPECT_TRUE(Until([&] { return !IsOpening(); }));
}

// One stands open as he comes: it is shown, once. Neither a lost answer nor a busy casino says that there is none.
TEST_F(BoxJourney, OpenAsHeComes) {
  const char *check = "POST /api/v2/mysteryBox/checkUnfinishedPlay", *fetch = "GET /api/v2/mysteryBox/recover";
  casino.Answer(check, *Json::Parse(R"({"unfinished": true})"));
  casino.Answer(fetch, *Json::Parse(R"({"output": []})"));
  for (const char* question : {check, fetch}) casino.Break({.route = question, .status = 502});
  auto visitLobby = [&] {
    OpenPage(PageId::SurpriseNotify);
    world->Run(1);
    OpenPageAnyway(PageId::GameSelector);
  };
  ASSERT_TRUE(ArrivesInLobby());
  for (const char* question : {check, fetch}) {
    ASSERT_TRUE(Until([&] { return !casino.Seen(question).empty(); }));
    world->Run(1);
    EXPECT_FALSE(IsOpening());
    visitLobby();
  }
  ASSERT_TRUE(Until([&] { return IsOpening(); }));
  world->Run(0.5f);
  Tap("Row/BackButton", 1);
  visitLobby();
  world->Run(2);
  EXPECT_FALSE(IsOpening());
}

struct BoxAndConsents : BoxJourney {
  BoxAndConsents() : BoxJourney("consents") {}
};

// The casino wants to ask for consents while a box that he has left is on its way: it asks as soon as he is back from it.
TEST_F(BoxAndConsents, NothingCoversABoxThatIsFetched) {
  const char *check = "POST /api/v2/mysteryBox/checkUnfinishedPlay", *fetch = "GET /api/v2/mysteryBox/recover";
  casino.Answer(check, *Json::Parse(R"({"unfinished": true})"));
  casino.Answer(fetch, *Json::Parse(R"({"output": []})"));
  casino.Hold(fetch);
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return !casino.Seen(fetch).empty() && !casino.Seen("GET /api/v2/agreements").empty(); }));
  world->Run(2);
  EXPECT_FALSE(Popup());
  casino.Release(fetch);
  ASSERT_TRUE(Until([&] { return IsOpening(); }));
  world->Run(2);
  EXPECT_FALSE(Popup());
  Tap("Row/BackButton");
  EXPECT_TRUE(Until([&] { return Popup() && Popup()->Host()->Name() == "PersonalData"; }));
}

TEST_F(BoxJourney, RefusedLeadsBack) {
  casino.Break({.route = "POST /api/v2/mysteryBox/play", .status = 500});
  OpenBoxes();
  ASSERT_TRUE(Until([&] { return !IsOpening() && Popup(); }));
  EXPECT_EQ(Words("Small/Badge/Amount"), "2");
  AnswerPopup("Ok");
  Tap("Small/Open", 0.2f);
  EXPECT_TRUE(IsOpening());
}

// The number on his phone is old: he has opened both on his tablet, and sees so, as his tap finds none.
TEST_F(BoxJourney, OpenedOnAnotherDevice) {
  ASSERT_TRUE(ArrivesInLobby());
  OpenPage(PageId::SurpriseNotify);
  ASSERT_TRUE(Until([&] { return Words("Small/Badge/Amount") == "2"; }));
  Visitor tablet(casino);
  tablet.accessToken = core::CurrentToken();
  for (int i = 0; i < 2; ++i)
    for (const char* step : {"play", "finish"})
      ASSERT_EQ(tablet.Post(std::string("/api/v2/mysteryBox/") + step).status, 200);
  Tap("Small/Open", 0.2f);
  EXPECT_TRUE(Until([&] { return !IsOpening() && Words("Small/Badge/Amount") == "0"; }));
  EXPECT_TRUE(PageIs(PageId::SurpriseNotify));
  world->Run(1);
  EXPECT_FALSE(Popup());
}

// He has left one open, and taken its prizes on his tablet: "Go on" opens the next one.
TEST_F(BoxJourney, EmptiedOnAnotherDevice) {
  OpenBoxes();
  ASSERT_TRUE(Until([&] { return Sees("OpenSurprisePage/OpenAll"); }));
  Tap("Row/BackButton", 1);
  Visitor tablet(casino);
  tablet.accessToken = core::CurrentToken();
  ASSERT_EQ(tablet.Post("/api/v2/mysteryBox/finish").status, 200);
  Tap("Small/Open", 0.2f);
  EXPECT_TRUE(Until([&] { return Sees("OpenSurprisePage/OpenAll"); }));
  EXPECT_EQ(casino.Seen("POST /api/v2/mysteryBox/play").size(), 2u);
}

// This word sends the client to look for a half-open box. There is none, and he reads that his didn't open.
TEST_F(BoxJourney, RefusedWithoutAWordIsToldToo) {
  casino.Break({.route = "POST /api/v2/mysteryBox/play", .word = "SERVER_ERROR"});
  OpenBoxes();
  ASSERT_TRUE(Until([&] { return !IsOpening() && Popup(); }));
}

// The casino opens it while he signs out. Whoever plays next sees nothing of it.
TEST_F(BoxJourney, IsNothingToTheNextPlayer) {
  const char* play = "POST /api/v2/mysteryBox/play";
  casino.Hold(play);
  OpenBoxes();
  ASSERT_TRUE(casino.Await(play));
  auto* session = GetController<LogoutManager>();
  session->Leave();
  world->Run(1);
  casino.Release();
  ASSERT_TRUE(Until([&] { return IsDemo() && !session->IsRunning(); }));
  world->Run(1);
  EXPECT_FALSE(IsOpening());
}

// A message offers a box that he has opened already.
TEST_F(BoxJourney, AMessageWithoutItsBoxShowsWhatHeHas) {
  ASSERT_TRUE(ArrivesInLobby());
  world->Run(1);
  auto* messages = GetController<NotificationController>();
  messages->ToBonusGame("SUPER_MYSTERY_BOX");
  TakeAll();
  ASSERT_TRUE(Until([&] { return PageIs(PageId::GameSelector) && !IsOpening(); }));
  messages->ToBonusGame("SUPER_MYSTERY_BOX");
  ASSERT_TRUE(Until([&] { return PageIs(PageId::SurpriseNotify) && !IsOpening(); }));
  world->Run(1);
  EXPECT_FALSE(Popup());
  EXPECT_EQ(casino.Seen("POST /api/v2/superMysteryBox/play").size(), 1u);
  // What it confirms without a word about his boxes may be there.
  casino.Break({.route = "POST /api/v2/superMysteryBox/confirmBonusBalance", .status = 200, .body = "{}"});
  messages->ToBonusGame("SUPER_MYSTERY_BOX");
  EXPECT_TRUE(Until([&] { return casino.Seen("POST /api/v2/superMysteryBox/play").size() == 2; }));
}

TEST_F(BoxJourney, ARefusalThatWasExplainedIsToldOnce) {
  casino.Break({.route = "POST /api/v2/mysteryBox/play", .word = "DB_ERROR"});
  OpenBoxes();
  ASSERT_TRUE(Until([&] { return !IsOpening() && Popup(); }));
  AnswerPopup("Ok");
  EXPECT_FALSE(Popup());
}
