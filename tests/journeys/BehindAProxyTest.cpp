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
  // Time passes as on a player's phone: a line that has died is noticed by the system's clock.
  bool Within(std::chrono::duration<double> most, const std::function<bool()>& happened) {
    const auto begun = std::chrono::steady_clock::now();
    for (auto before = begun; !happened();) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      const auto now = std::chrono::steady_clock::now();
      if (now - begun > most) return false;
      world->World::Step(std::chrono::duration<float>(now - std::exchange(before, now)).count());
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
  EXPECT_TRUE(Within(std::chrono::seconds(40), [&] {
    TapOn();
    return Rounds() > 1 && MoneyAgrees();
  }));
}

TEST_F(BattleBehindAProxy, IsPlayedToItsEnd) {
  if (!Front()) GTEST_SKIP() << "tools/behind-a-proxy plays this";
  BeginBattle();
  PlayOn([&] { return IsOver(); });
}
