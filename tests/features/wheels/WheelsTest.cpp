#include "core/names/GameName.h"
#include "features/wheels/GetWheelPopup.h"
#include "features/wheels/SuperWheelRules.h"
#include "features/wheels/WheelController.h"
#include "features/wheels/spare/FortuneWheel.h"
#include "models/PlayerBalanceModel.h"
#include "support/Line.h"

using namespace features::wheels;

namespace {

std::vector<WheelConfig> Sectors(std::initializer_list<std::pair<double, const char*>> prizes) {
  std::vector<WheelConfig> sectors;
  for (const auto& [amount, type] : prizes)
    sectors.push_back(
        ReadRecord<WheelConfig>(Json::Object({{"id", sectors.size() + 1}, {"amount", amount}, {"prize_type", type}})));
  return sectors;
}

// Somebody with a fortune wheel, and what his wheels say.
struct Player : Line {
  WheelController fortune{GameName::WheelOfFortune, BonusBalanceType::WHEEL_OF_FORTUNE};
  WheelController secret{GameName::SecretWheel, BonusBalanceType::SECRET_WHEEL};
  explicit Player(const char* scene = "wheels") : Line({.scene = scene}) {
    Enter();
    Load();
  }
  void TestBody() override {}
  void Load() {
    Request request = WheelProxy::LoadAllWheels();
    request->callback = [this](const ReqEvtArgs& answer) {
      auto data = WheelsGameData::Read(answer.parsedContent);
      fortune.Take(data.fortune);
      secret.Take(data.secret);
    };
    transport->SendRequest(request);
    UntilIdle();
  }
  Decimal Balance() const { return GetModel<PlayerBalanceModel>()->PlayerBalance.Balance; }
};

}  // namespace

// Whatever is refused or lost on the way: the prize is paid once, and a wheel that didn't turn is still his.
TEST(Wheels, EndAsTheCasinoHasThem) {
  struct Case {
    const char* name;
    standin::Fault play, finish;
    bool turns, pays;
    bool isBusy = false;  // nor does the casino say what became of it
  };
  const Case cases[] = {
      {"as it should be", {}, {}, true, true},
      {"refused", {.word = "SERVER_ERROR"}, {}, false, false},
      {"turned, but never told", {.status = 502, .lost = true}, {}, true, true},
      {"never reached the casino", {.status = 502}, {}, false, false},
      {"paid, but never told", {}, {.status = 502, .lost = true}, true, true},
      {"not paid yet", {}, {.status = 502}, true, false},
      {"not paid, and nobody says so", {}, {.status = 502}, true, false, true},
  };
  for (Case each : cases) {
    SCOPED_TRACE(each.name);
    Player player;
    const Decimal before = player.Balance();
    const int wheels = player.fortune.Balance();
    ASSERT_EQ(wheels, 2);
    if (each.play.status || !each.play.word.empty()) {
      each.play.route = "POST /api/v2/wheelOfFortune/play";
      player.casino.Break(each.play);
    }
    if (each.finish.status) {
      each.finish.route = "POST /api/v2/wheelOfFortune/finish";
      player.casino.Break(each.finish);
    }
    int told = 0;
    std::optional<WheelConfig> stop;
    player.fortune.TryPlay([&](const auto& sector) {
      ++told;
      stop = sector;
    });
    player.UntilIdle();
    EXPECT_EQ(told, 1);
    ASSERT_EQ(stop.has_value(), each.turns);
    EXPECT_EQ(player.fortune.Started(), each.turns);
    EXPECT_EQ(player.fortune.Balance(), wheels - each.turns);
    if (!each.turns) continue;
    EXPECT_EQ(stop->id, 8);
    EXPECT_EQ(stop->amount, 100) << "as its sector says";
    bool isPaid = false;
    if (each.isBusy) player.casino.Break({.route = "GET /api/v2/wheelOfFortune/recover", .times = -1, .status = 502});
    player.fortune.TryFinish([&](bool paid) { isPaid = paid; });
    player.UntilIdle();
    player.casino.Heal();
    EXPECT_EQ(isPaid, each.pays);
    EXPECT_EQ(player.fortune.Started(), !each.pays);
    EXPECT_EQ(player.Balance(), before + (each.pays ? 100 : 0));
    if (each.pays) continue;
    // The next visit finds it where it stopped.
    player.Load();
    ASSERT_TRUE(player.fortune.Started());
    player.fortune.TryRecover([&](const auto& sector) { stop = sector; });
    player.UntilIdle();
    player.fortune.TryFinish([&](bool paid) { isPaid = paid; });
    player.UntilIdle();
    EXPECT_TRUE(isPaid);
    EXPECT_EQ(player.Balance(), before + 100);
  }
}

// Only CURRENT_PLAY_NOT_EXISTS says that no turn is open. After any other refusal it is asked again.
TEST(Wheels, ARefusedQuestionSaysNothingOfATurn) {
  Player player;
  const Decimal before = player.Balance();
  const standin::Fault refused{.route = "GET /api/v2/wheelOfFortune/recover", .word = "SERVER_ERROR"};
  player.casino.Break({.route = "POST /api/v2/wheelOfFortune/play", .status = 502, .lost = true});
  player.casino.Break(refused);
  std::optional<WheelConfig> stop;
  auto told = [&](const auto& sector) { stop = sector; };
  player.fortune.TryPlay(told);
  player.UntilIdle();
  EXPECT_FALSE(stop);
  ASSERT_TRUE(player.fortune.Started());
  player.casino.Break(refused);
  player.fortune.TryRecover(told);
  player.UntilIdle();
  EXPECT_TRUE(player.fortune.Started());
  player.fortune.TryRecover(told);
  player.UntilIdle();
  ASSERT_TRUE(stop);

  player.casino.Break({.route = "POST /api/v2/wheelOfFortune/finish", .status = 502});
  player.casino.Break(refused);
  bool isPaid = true;
  player.fortune.TryFinish([&](bool paid) { isPaid = paid; });
  player.UntilIdle();
  EXPECT_FALSE(isPaid);
  EXPECT_EQ(player.Balance(), before);
}

// It was paid, and every answer that says so got lost. The next try hears that nothing waits, and the balance follows.
TEST(Wheels, APrizeThatWasPaidUnheardStandsInThePurse) {
  Player player;
  const Decimal before = player.Balance();
  player.fortune.TryPlay([](const auto&) {});
  player.UntilIdle();
  player.casino.Break({.route = "POST /api/v2/wheelOfFortune/finish", .status = 502, .lost = true});
  player.casino.Break({.route = "GET /api/v2/wheelOfFortune/recover", .status = 502});
  bool isPaid = true;
  player.fortune.TryFinish([&](bool paid) { isPaid = paid; });
  player.UntilIdle();
  EXPECT_FALSE(isPaid);
  player.fortune.TryFinish([&](bool paid) { isPaid = paid; });
  player.UntilIdle();
  EXPECT_TRUE(isPaid);
  EXPECT_EQ(player.Balance(), before + 100);
}

TEST(Wheels, EachSecretOneIsTakenAndPlayedByItsNumber) {
  Player player;
  EXPECT_EQ(player.secret.Balance(), 0);
  EXPECT_TRUE(player.secret.Locked());
  int done = 0;
  player.secret.TryConfirmBalance([&] { ++done; });
  player.UntilIdle();
  EXPECT_EQ(done, 1);
  EXPECT_EQ(player.secret.Balance(), 2);
  for (int id : {1, 2}) {
    ASSERT_TRUE(player.secret.CanPlay());
    player.secret.TryPlay([](const auto&) {});
    player.UntilIdle();
    player.secret.TryFinish([](bool) {});
    player.UntilIdle();
    EXPECT_EQ(player.casino.Seen("POST /api/v2/secretWheel" + std::to_string(id) + "/finish").size(), 1u);
  }
  EXPECT_FALSE(player.secret.CanPlay());
}

TEST(Wheels, LongListsLieOnTwoRings) {
  std::vector<WheelConfig> sectors;
  for (int id = 1; id <= 19; ++id) sectors.push_back(ReadRecord<WheelConfig>(Json::Object({{"id", id}})));
  WheelRings super(sectors, true);
  EXPECT_EQ(super.main.size(), 10u);
  EXPECT_TRUE(Describe(super.main.front()).IsUpgrade());
  EXPECT_EQ(WheelRings::Find(super.main, 9), 9);
  EXPECT_EQ(WheelRings::Find(super.mega, 10), 0);
  EXPECT_EQ(WheelRings::Find(super.mega, 20), -1);
  EXPECT_TRUE(WheelRings({sectors.begin(), sectors.begin() + 10}, true).mega.empty());
  EXPECT_TRUE(WheelRings({}, true).main.empty());
}

TEST(Wheels, ShuttersLookAsTheirSectorsSay) {
  World world;
  auto looks = ReadRecord<SecretWheelSectorsConfig>(*Json::Parse(
      R"({"configs": [{"number": 2, "maskImage": "wheels/disc", "leftBlade": "icons/up", "rightBlade": "icons/down"}]})"));
  Image* images[3];
  for (Image*& image : images)
    image = Template::FromJson(*Json::Parse(R"({"components": [{"is": "Image"}]})")).Build<Image>(nullptr);
  looks.SetImage(1, images[0], images[1], images[2]);
  EXPECT_FALSE(images[0]->GetPicture());
  looks.SetImage(2, images[0], images[1], images[2]);
  EXPECT_EQ(images[0]->GetPicture(), Picture::Find("wheels/disc"));
  EXPECT_EQ(images[2]->GetPicture(), Picture::Find("icons/down"));
}

TEST(Wheels, RulesNameEachPrizeOnce) {
  auto sums = [](const std::vector<WheelPrizeData>& list) {
    std::string text;
    for (const auto& prize : list) text += prize.type + prize.amount.Text() + " ";
    return text;
  };
  auto few =
      RulePrizeTable::Arrange(
          Sectors({{100, "money"}, {50, "money"}, {100, "money"}, {500, "money"}, {10, "spins"}, {10, "spins"}}), 2, 5)
          .lists;
  EXPECT_EQ(sums(few[0]), "money500 money100 money50 ");
  EXPECT_EQ(sums(few[1]), "spins10 ");
  auto many = RulePrizeTable::Arrange(
                  Sectors({{1, "money"}, {2, "money"}, {3, "money"}, {4, "money"}, {5, "money"}, {6, "money"}}), 2, 5)
                  .lists;
  EXPECT_EQ(sums(many[0]), "money6 money5 money4 ");
  EXPECT_EQ(PackPages({100, 100, 100, 50}, 250), (std::vector{2, 2}));
  EXPECT_EQ(PackPages({300, 100}, 250), (std::vector{1, 1}));
}
