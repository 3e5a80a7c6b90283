#include "core/FocusManager.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/device/AppLifecycle.h"
#include "features/bonuses/BonusesController.h"
#include "features/turbo/TurboGameManager.h"
#include "play/page/GamePage.h"
#include "services/text/MoneyText.h"
#include "standin/Visitor.h"
#include "support/GameJourney.h"

// He plays here, and goes on with the same account on his tablet.
namespace {

using namespace core;

const char *playing = "POST /api/v2/estravoy/play", *finish = "POST /api/v2/estravoy/finish";
const std::string ordinary = R"({"bet":1,"input":1})", bonus = R"({"bet":60,"input":2})";

struct OtherDevice : GameJourney {
  static inline double now = 1000;  // on the clock that goes on while the phone lies there
  double (*usual)() = std::exchange(FocusManager::Clock, [] { return now; });
  Visitor tablet{casino};
  size_t there = 0;  // plays that the tablet has sent

  explicit OtherDevice(const char* balance = "1000.00")
      : GameJourney({.demo = false, .balance = balance, .tokenLife = std::chrono::hours(1)}) {}
  ~OtherDevice() override { FocusManager::Clock = usual; }

  void PlayThere(const std::string& body, bool ends = true) {
    ASSERT_EQ(tablet.Post("/api/v2/estravoy/play", body).status, 200);
    const double patience = std::exchange(tablet.timeout, 1);  // the casino may hold this answer back
    if (ends) tablet.Post("/api/v2/estravoy/finish");
    tablet.timeout = patience;
    ++there;
    now += 5;
  }
  void PayInThere(int amount) {  // and reads there that it has come in
    const Json order = Json::Object({{"amount", amount}});
    const auto deposit = tablet.Post("/api/v2/payments/purchase/transaction/start", order.Write());
    tablet.Pay(deposit["id"].Int());
    tablet.Post("/api/v2/payments/purchase/transaction/displayed",
                Json::Object({{"transactionId", deposit["id"]}}).Write());
  }
  void ComeBack() {  // to the phone that lay there
    now += 301;
    GetController<FocusManager>()->OnAction();
  }
  size_t Here() const { return casino.Seen(playing).size() - there; }
  void OpenGame() {
    shell::OpenPageAnyway(GameOf("estravoy").page);
    ASSERT_TRUE(Until([&] { return Opened() && On("HUD"); }));
  }
};

struct EmptyPurse : OtherDevice {
  EmptyPurse() : OtherDevice("0.50") {}
};

}  // namespace

// Five free spins and the one that won them pay 22.80. He plays some of them here and some there, or the rest, and
// perhaps another round there. What goes out from here was won, and costs nothing.
TEST_F(OtherDevice, AFreeSpinIsNeverABetThatHeDidNotChoose) {
  ASSERT_TRUE(ArrivesInLobby());
  tablet.accessToken = CurrentToken();
  const struct {
    const char* what;
    std::string bet;
    bool beginsThere, isLate;  // late: the phone has ended its first spin by then
    int there;                 // free spins that he plays on the tablet
    bool goesOn;               // another round is under way there when the phone asks
    size_t here;               // plays that the phone sends
    double win;                // that it shows at last
  } cases[] = {
      {"two there", ordinary, false, true, 2, false, 4, 22.8},
      {"two of a bought series there", bonus, false, false, 2, false, 4, 22.8},
      {"begun there", ordinary, true, true, 1, false, 4, 22.8},
      {"bought there", bonus, true, true, 1, false, 4, 22.8},
      {"all there", ordinary, false, true, 5, false, 1, 0},
      {"all of a bought series there", bonus, false, true, 5, false, 1, 0},
      {"all there, before the phone has ended its spin", bonus, false, false, 5, false, 1, 0},
      {"and another round", bonus, false, true, 5, true, 1, 0.14},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    const size_t before = Here();
    casino.Force("estravoy", "free-spins");
    if (one.beginsThere) PlayThere(one.bet);
    else OpenGame();
    if (!one.beginsThere) {
      ASSERT_TRUE(Until([&] { return CanPlay(); }));
      const size_t ended = casino.Seen(finish).size();
      if (one.isLate) casino.Hold(finish);
      if (one.bet == ordinary) Tap(Play());
      else Tap(On("BuyBonus/Offer")), Tap(On("BuyBonus/Screen/Window/Buy"));
      ASSERT_TRUE(Until([&] { return Here() == before + 1 && Game()->DataStorage().FsAmount() == 5; }));
      if (one.isLate) ASSERT_TRUE(Until([&] { return casino.Seen(finish).size() > ended; }));
      else tablet.Post("/api/v2/estravoy/finish");
    }
    for (int i = 0; i < one.there; ++i) PlayThere(one.bet);
    if (one.goesOn) {
      casino.Force("estravoy", "line-win");
      PlayThere(ordinary, false);
    }
    casino.Release();
    if (one.beginsThere) OpenGame();
    if (one.win == 0) {
      ASSERT_TRUE(Hears(Term("FreeSpinsPlayedElsewhere")));
      AnswerPopup("Ok");
    }
    ASSERT_TRUE(Until([&] { return CanPlay(); }));
    EXPECT_EQ(Here() - before, one.here);
    EXPECT_EQ(Game()->DataStorage().Win(), Decimal(one.win));
    EXPECT_TRUE(Until([&] { return MoneyAgrees(); }));
    casino.Force("estravoy", "lose");
    Tap(Play());
    ASSERT_TRUE(Until([&] { return Here() == before + one.here + 1 && CanPlay(); }));
    EXPECT_EQ(casino.Seen(playing).back().body, ordinary);
    shell::OpenPageAnyway(PageId::GameSelector);
    world->Run(1);
  }
}

// His money and his bonuses have changed there. Before he is refused anything here, or a bonus is lost, the casino is
// asked.
TEST_F(EmptyPurse, NothingIsRefusedOrLostByWhatIsOld) {
  ASSERT_TRUE(ArrivesInLobby());
  tablet.accessToken = CurrentToken();
  OpenGame();
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  Tap(Play());
  ASSERT_TRUE(Hears(Term("GamePagePU4")));
  AnswerPopup("Close");
  EXPECT_EQ(Here(), 0u);
  PayInThere(20);
  casino.Force("estravoy", "lose");
  Tap(Play());
  ASSERT_TRUE(Until([&] { return Here() == 1 && CanPlay(); }));
  EXPECT_TRUE(Until([&] { return MoneyAgrees(); }));
  PayInThere(60);
  casino.Force("estravoy", "lose");
  Tap(On("BuyBonus/Offer"));
  Tap(On("BuyBonus/Screen/Window/Buy"));
  ASSERT_TRUE(Until([&] { return Here() == 2 && CanPlay(); }));
  EXPECT_EQ(casino.Seen(playing).back().body, bonus);
  auto* turbo = GetController<features::turbo::TurboGameManager>();
  turbo->ApplyGameModeSelection(play::TurboGameMode::Text);
  ASSERT_EQ(turbo->GameMode(), play::TurboGameMode::Text);
  Opened()->GetInParents<play::GamePage>()->Play().Panel()->SetBet(50);
  PayInThere(50);
  world->Run(1);
  Tap(Play());
  ASSERT_TRUE(Until([&] { return casino.Seen("POST /api/v2/estravoy/playTextGame").size() == 1 && CanPlay(); }));

  shell::OpenPageAnyway(PageId::Purchase);
  auto* bonuses = GetController<features::bonuses::BonusesController>();
  ASSERT_TRUE(Until([&] { return bonuses->IsLoaded() && At("Content/Method"); }));
  world->Run(1);
  tablet.Post("/api/v2/bonus-money/create/1002");
  now += 61;
  bonuses->TryActivateBonus(bonuses->Rules()[1]);
  ASSERT_TRUE(Hears(Term("BonusesPopupAlreadyActiveBonusText")));
  AnswerPopup("Close");
  EXPECT_EQ(casino.Seen("POST /api/v2/bonus-money/create/*").size(), 1u);
}

// As text, too, nothing is played twice or behind his back while the casino says what he has.
TEST_F(EmptyPurse, WhoWaitsForHisMoneyCanStillStop) {
  ASSERT_TRUE(ArrivesInLobby());
  tablet.accessToken = CurrentToken();
  OpenGame();
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  GetController<features::turbo::TurboGameManager>()->ApplyGameModeSelection(play::TurboGameMode::Text);
  auto tapTwice = [&] {
    Tap(Play());
    Touch::Current().Tap(Play()->WorldCenter());
  };
  auto playByThemselves = [&] {
    Tap(On("HUD/Plate/Auto"));
    Tap(On("HUD/Plate/Auto/Options/Row/Few"));
  };
  const struct {
    const char* what;
    std::function<void()> does;
    size_t plays, refusals;
  } cases[] = {{"he has none, and taps twice", tapTwice, 0, 1},
               {"he has paid in, and taps twice", tapTwice, 1, 0},
               {"he stops automatic plays",
                [&] {
                  playByThemselves();
                  Tap(On("HUD/Plate/Spin/StopAuto"));
                },
                0, 0},
               {"he locks his phone",
                [&] {
                  playByThemselves();
                  AppLifecycle::Shared().SetFocus(false);
                  AppLifecycle::Shared().SetFocus(true);
                },
                0, 0}};
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    if (one.plays) PayInThere(20);
    models::GetModel<models::PlayerBalanceModel>()->PlayerBalance.Balance = 0;
    casino.Force("estravoy", "lose");
    const size_t before = casino.Seen("POST /api/v2/estravoy/playTextGame").size();
    casino.Hold("GET /api/v2/profile");
    one.does();
    casino.Release();
    size_t refusals = 0;
    world->Run(3);
    for (; Popup(); ++refusals) AnswerPopup("Close");
    EXPECT_EQ(refusals, one.refusals);
    ASSERT_TRUE(Until([&] { return CanPlay(); }));
    EXPECT_EQ(casino.Seen("POST /api/v2/estravoy/playTextGame").size(), before + one.plays);
  }
}

// A bonus that begins there is news for ten minutes, and a deposit of which he has read there is none.
TEST_F(OtherDevice, OnlyWhatIsNewIsTold) {
  ASSERT_TRUE(ArrivesInLobby());
  tablet.accessToken = CurrentToken();
  for (bool isLate : {false, true}) {
    SCOPED_TRACE(isLate);
    tablet.Post("/api/v2/bonus-money/create/1002");
    ComeBack();
    ASSERT_TRUE(Hears("Winter warmth"));
    AnswerPopup("Close");
    PayInThere(50);
    if (isLate) casino.Turn(std::chrono::minutes(11));
    ComeBack();
    if (!isLate) {
      ASSERT_TRUE(Hears("a bonus of 57.50"));
      EXPECT_TRUE(Hears(services::MoneyText(*Decimal::Parse("1437.5")))) << "has to be bet before it is his";
      AnswerPopup("Ok");
    }
    world->Run(3);
    EXPECT_FALSE(Popup());
    EXPECT_TRUE(MoneyAgrees());
    const Json his = tablet.Get("/api/v2/bonus-money").json;
    for (const Json& one : his["items"].Items())
      if (one["status"].Text() == "IN_PROGRESS") tablet.Post("/api/v2/bonus-money/" + one["id"].Text() + "/cancel");
  }
}
