#include "features/battles/BattleJourney.h"
#include "support/GameJourney.h"

// What tools/behind-a-proxy plays, each in a network of its own.
namespace {

struct BehindAProxy : GameJourney {
  size_t Rounds() const { return casino.Seen("POST /api/v2/*/finish").size(); }
  // Closes what he is told, and taps "play" again.
  void TapOn() {
    Object* next = PageIs(PageId::GameSelector) ? At("LobbyTile/Hit") : CanPlay() ? Play() : nullptr;
    if (Popup()) next = Popup()->Host()->Child("Buttons/Ok");
    if (Popup() && !IsShown(next)) next = Popup()->Host()->Child("Buttons/Close");
    if (next && IsInReach(next)) Touch::Current().Tap(next);
  }
  // Time passes as on a player's phone: a line that has died is noticed by the system's clock. What a frame takes
  // longer than usual is the machine's fault, and doesn't count.
  bool Within(double seconds, const std::function<bool()>& happened) {
    using Clock = std::chrono::steady_clock;
    for (auto before = Clock::now(); !happened();) {
      std::this_thread::sleep_for(std::chrono::milliseconds(25));
      const auto now = Clock::now();
      const double passed = std::chrono::duration<double>(now - std::exchange(before, now)).count();
      if ((seconds -= std::min(passed, 0.04)) < 0) return false;
      world->World::Step(static_cast<float>(passed));
    }
    return true;
  }
};

struct BattleBehindAProxy : BattleJourney {};

}  // namespace

// His phone has changed its network, or his router has forgotten him: nothing comes through any more on what was open.
TEST_F(BehindAProxy, WhoseLineDiesPlaysOn) {
  if (!Front()) GTEST_SKIP() << "tools/behind-a-proxy plays this";
  ASSERT_TRUE(ArrivesInLobby());
  Enter();
  ASSERT_TRUE(Until([&] { return CanPlay(); }));
  Tap(Play());
  ASSERT_TRUE(Until([&] { return Rounds() == 1 && CanPlay(); }));
  ASSERT_EQ(std::system("lose-lines"), 0);
  EXPECT_TRUE(Within(40, [&] {
    TapOn();
    return Rounds() > 1 && MoneyAgrees();
  }));
}

TEST_F(BattleBehindAProxy, IsPlayedToItsEnd) {
  if (!Front()) GTEST_SKIP() << "tools/behind-a-proxy plays this";
  BeginBattle();
  PlayOn([&] { return IsOver(); });
}
