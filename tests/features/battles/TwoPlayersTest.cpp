#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/files/SecureStorage.h"
#include "features/battles/BattleJourney.h"
#include "models/PlayerModel.h"

// Two clients meet in one casino, each a process of its own: the second runs the same test, and is told where to go and
// who he is.
struct TwoPlayers : BattleJourney {
  TwoPlayers() {
    Meet("absent");  // nobody of the house plays
    if (IsHost()) return;
    setenv("MARQUELL_SERVER", std::getenv(house), 1);
    SecureStorage::Shared().Set(PlayerModel::refreshTokenPrefsKey, std::getenv(guest));
  }
  ~TwoPlayers() override {
    if (other > 0) {
      kill(other, SIGKILL);
      waitpid(other, nullptr, 0);
    }
  }
  static constexpr const char *house = "MARQUELL_TEST_HOUSE", *guest = "MARQUELL_TEST_GUEST";
  pid_t other = 0;

  static bool IsHost() { return !std::getenv(house); }

  void LetTheOtherCome() {
    Visitor phone(casino);
    SignIn(phone, "guest");
    const auto* test = testing::UnitTest::GetInstance()->current_test_info();
    std::vector<std::string> words = {"tests",
                                      std::string("--gtest_filter=") + test->test_suite_name() + "." + test->name()};
    std::vector<std::string> settings = {std::string(house) + "=" + casino.BaseUrl(),
                                         std::string(guest) + "=" + phone.refreshToken};
    for (char** one = environ; *one; ++one)
      if (!std::string_view(*one).starts_with("GTEST_")) settings.emplace_back(*one);
    auto pointers = [](std::vector<std::string>& texts) {
      std::vector<char*> list;
      for (std::string& text : texts) list.push_back(text.data());
      list.push_back(nullptr);
      return list;
    };
    ASSERT_EQ(
        posix_spawn(&other, "/proc/self/exe", nullptr, nullptr, pointers(words).data(), pointers(settings).data()), 0);
  }
  void ExpectTheOtherIsContent() {
    int status = -1;
    ASSERT_TRUE(Until([&] { return waitpid(other, &status, WNOHANG) == other; }));
    other = 0;
    EXPECT_EQ(status, 0) << "what the other client says stands above";
  }
};

TEST_F(TwoPlayers, MeetAndPlayToTheEnd) {
  if (IsHost()) LetTheOtherCome();
  OpenBattles();
  if (IsHost()) ASSERT_TRUE(Until([&] { return Count("GET /api/v2/bids/params") == 2; }));
  Decimal crystals = Crystals();
  Decimal money = Balance();
  Tap("Buttons/Opponent", 0);
  Object* accept = nullptr;  // one of the two is asked
  ASSERT_TRUE(Until([&] { return Battle().IsRunning() || (accept = world->At("Offer/Choosing/Accept", IsShown)); }));
  if (accept) Tap("Offer/Choosing/Accept");
  ASSERT_TRUE(Until([&] { return Battle().IsRunning(); }));
  world->Run(0.5f);
  const BattleLoadData battle = *Battle().Battle();
  std::string mine, opponents;
  // Each has its time.
  for (const char* left : {"2", "1"}) PlayOn([&] { return Words("BattleHud/Plate/SpinsLeft/Amount") == left; });
  PlayOn([&] {
    if (IsOver()) return true;
    mine = Points("Me"), opponents = Points("Opponent");
    return false;
  });

  // Both have seen what the casino counted, and each has in his balance what he should.
  world->Run(2);
  bool hasWon = At("BattleWon/Buttons/Ok"), isDraw = !hasWon && mine == opponents;
  if (!hasWon) {
    EXPECT_EQ(Words("BattleLost/Both/Me/Score/Sum"), mine);
    EXPECT_EQ(Words("BattleLost/Both/Opponent/Score/Sum"), opponents);
  }
  std::erase_if(mine, [](char c) { return c < '0' || c > '9'; });
  Decimal prize = hasWon ? 2 * battle.Config.Price.Amount : isDraw ? battle.Config.Stake() : Decimal();
  EXPECT_TRUE(Until([&] { return Crystals() == crystals - battle.Config.Stake() + prize; }))
      << crystals << " became " << Crystals();
  EXPECT_EQ(Balance(), money - battle.Bet * (battle.Spins / 2) + Decimal::Parse(mine)->DividedBy(100, 2));
  Tap(hasWon ? "BattleWon/Buttons/Ok" : "BattleLost/Buttons/Ok", 1);
  EXPECT_TRUE(PageIs(PageId::BattleRoot));
  if (IsHost()) ExpectTheOtherIsContent();
}
