#include "api/requests/AccountRequests.h"
#include "api/requests/SignInRequests.h"
#include "core/names/PageId.h"
#include "features/piggybank/PiggyBankController.h"
#include "features/turbo/TurboGameManager.h"
#include "models/PlayerBalanceModel.h"
#include "support/LostSession.h"

using namespace lobby;

namespace {

struct PiggyBankJourney : Journey {
  void BreaksItUnheard() {
    ASSERT_TRUE(ArrivesInLobby());
    auto* piggy = GetController<features::piggybank::PiggyBankController>();
    ASSERT_TRUE(Until([&] { return piggy->Data().Balance > 0; }));
    world->Run(1);
    casino.Hold("POST /api/v2/piggy-bank/withdraw");
    piggy->BreakPiggyTransaction([](const std::optional<Decimal>&) {});
    ASSERT_TRUE(Until([&] { return !casino.Seen("POST /api/v2/piggy-bank/withdraw").empty(); }));
  }
};

}  // namespace

TEST_F(PiggyBankJourney, ItBreaksIntoThePurse) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return At("Widgets/PiggyBank") != nullptr; }));
  world->Run(1);
  Tap("Widgets/PiggyBank", 1);
  casino.Break({.route = "POST /api/v2/piggy-bank/withdraw", .word = "COME_BACK_LATER"});
  Tap("Whole/Break");
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  EXPECT_TRUE(At("Box/Whole"));
  AnswerPopup("Ok");
  EXPECT_FALSE(Popup());

  // It is paid, but neither the payout nor the first look at the bank is answered.
  casino.Break({.route = "POST /api/v2/piggy-bank/withdraw", .status = 502, .lost = true});
  casino.Break({.route = "GET /api/v2/piggy-bank/balance-info", .status = 404});
  Tap("Whole/Break");
  ASSERT_TRUE(Hears("isn't known yet"));
  EXPECT_TRUE(At("Box/Whole"));
  ASSERT_TRUE(Until([&] { return At("Broken/Take") != nullptr; }));
  EXPECT_EQ(Words("Broken/Paid"), "12.40\u00A0BYN");
  world->Run(1);
  Tap("Broken/Take", 1);
  EXPECT_TRUE(PageIs(PageId::GameSelector));
  EXPECT_TRUE(Until([&] { return Balance() == *Decimal::Parse("1012.4"); }));

  // Over a fast game it is no faster than ever.
  GetController<features::turbo::TurboGameManager>()->ApplyTimeScaleSelection(2);
  OpenPage(PageId::PiggyBank, {}, true);
  EXPECT_EQ(Time().scale, 1);
  GetController<IPageNavigator>()->ReturnPreviousPage();
  EXPECT_EQ(Time().scale, 2);
}

// Not yet what the next one begins with.
TEST_F(PiggyBankJourney, TheHammerFallsOnWhatIsPaid) {
  ASSERT_TRUE(ArrivesInLobby());
  ASSERT_TRUE(Until([&] { return At("Widgets/PiggyBank") != nullptr; }));
  world->Run(1);
  Tap("Widgets/PiggyBank", 1);
  Tap("Whole/Break", 0);
  std::set<std::string> sums;
  ASSERT_TRUE(Until([&] {
    if (At("Whole/Sum")) sums.insert(Words("Whole/Sum"));
    return At("Broken/Take") != nullptr;
  }));
  EXPECT_EQ(sums, std::set<std::string>{"12.40\u00A0BYN"});
}

TEST_F(PiggyBankJourney, WhoWasSignedOutHearsWhatItPaidOnceHeIsBack) {
  BreaksItUnheard();
  LoseSession(*this);
  EXPECT_TRUE(Hears("12.40\u00A0BYN from your piggy bank"));
}

TEST_F(PiggyBankJourney, WhoClosedTheClientHearsWhatItPaidOnceHeIsBack) {
  BreaksItUnheard();
  BeginAnew(*this);
  EXPECT_TRUE(Hears("12.40\u00A0BYN from your piggy bank"));
}
