#include "api/Asking.h"
#include "api/requests/AccountRequests.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "features/bonuses/BonusesController.h"
#include "features/marketplace/MarketplaceData.h"
#include "features/payments/widgets/TransactionMethodScroll.h"
#include "models/PlayerBalanceModel.h"
#include "services/popups/PopupUniversal.h"
#include "shell/fields/UniversalNumericPad.h"
#include "support/Journey.h"

using namespace lobby;
using namespace features;

namespace {

struct LostAnswer;

// Something that a player orders, whose answer never comes.
struct Wish {
  const char* name;
  const char* route;
  void (*order)(LostAnswer&);
  bool (*isTold)(const LostAnswer&);  // what his page says half a minute later
  const char* scene = "";
  int lostProfiles = 2;  // what he has now can't be asked at once; else he would be asked to repeat that himself
};
void PrintTo(const Wish& wish, std::ostream* out) { *out << wish.name; }

struct LostAnswer : Journey, testing::WithParamInterface<Wish> {
  LostAnswer() : Journey({.demo = false, .scene = GetParam().scene}) {}

  bool isHasty = false;  // he taps everything twice
  template <class Place> void Tap(const Place& place, float seconds = 0.6f) {
    if (!isHasty) return Journey::Tap(place, seconds);
    Journey::Tap(place, 0.1f);
    engine::Touch::Current().Tap(engine::Touch::Current().Place());
    world->Run(seconds, 1.0f / 30);
  }

  // Everything that he has, as the client knows it.
  static std::string Belongings() {
    const PlayerBalanceData& money = GetModel<PlayerBalanceModel>()->PlayerBalance;
    std::string all = money.Balance.Text() + " bonus " + money.BonusMoneyTotalBalance.Text();
    for (const ExchangeRate& one : money.MetaMoneyBalanceData->metaMoneyBalance)
      all += " " + NameOf(one.moneyType) + " " + one.amount.Text();
    for (const BonusBalanceData& one : *money.BonusBalances)
      all += " " + NameOf(one.Currency()) + " " + Json(one.Balance()).Text();
    return all;
  }
  bool Says(const char* text) const {
    auto* popup = dynamic_cast<PopupUniversal*>(Popup());
    return popup && popup->MainTextContent()->GetText().find(text) != std::string::npos;
  }
  void Open(PageId page, const char* until, const Param& param = {}) {
    OpenPageAnyway(page, param);
    ASSERT_TRUE(Until([&] { return Sees(until); })) << until;
    world->Run(0.7f);
  }
  void ChooseWithdrawal() {
    Open(PageId::Withdraw, "Content/Method");
    Tap(At("WithdrawPage/Column/Pay/Methods/List/Content")->GetBelow<payments::TransactionMethodScrollItem>()->Host());
  }
  void Order(standin::Fault answer, size_t sent = 1) {
    ASSERT_TRUE(ArrivesInLobby());
    world->Run(1);
    std::string before = Belongings();
    answer.route = GetParam().route;
    answer.lost = sent == 1;
    casino.Break(answer);
    if (int times = GetParam().lostProfiles)
      casino.Break({.route = "GET /api/v2/profile", .times = times, .status = 503});
    GetParam().order(*this);
    ASSERT_TRUE(Until([&] { return !casino.Seen(GetParam().route).empty(); }));
    world->Run(30, 0.05f);
    EXPECT_EQ(casino.Seen(GetParam().route).size(), sent);
    EXPECT_TRUE(GetParam().isTold(*this));

    std::string known = Belongings();
    EXPECT_NE(known, before);
    casino.Heal();
    bool isAnswered = false;
    Ask(api::AccountRequests::GetProfile(), [&](const api::ReqEvtArgs&) { isAnswered = true; });
    ASSERT_TRUE(Until([&] { return isAnswered; }));
    EXPECT_EQ(known, Belongings());
  }
  void OpenBox() {
    Open(PageId::SurpriseNotify, "Small/Open");
    ASSERT_TRUE(Until([&] { return Words("Small/Badge/Amount") == "2"; }));
    Tap("Small/Open", 0.2f);
  }
};

const Wish wishes[] = {
    {"Withdrawal", "POST /api/v2/payments/withdraw/transactions/start",
     [](LostAnswer& he) {
       he.ChooseWithdrawal();
       he.Tap("Amount/Foot/Next");
       ASSERT_TRUE(he.Until([&] { return he.Sees("Cards/List/Content/Item"); }));
       he.Tap("Cards/List/Content/Item");
       he.Tap("Cards/Foot/Next");
     },
     [](const LostAnswer& he) { return he.Says("history"); }},
    {"Chests", "POST /api/v2/withdrawalGame/finish",
     [](LostAnswer& he) {
       he.ChooseWithdrawal();
       he.Tap("Amount/View/Cards/Sum/Row/Field");
       auto* pad = UniversalNumericPad::Instance();
       pad->ClearInputValue();
       for (int digit : {1, 2}) pad->Press(static_cast<NumericPadKeyType>(digit));
       pad->Continue();
       ASSERT_TRUE(he.Until([&] { return he.PageIs(PageId::AllOrNothing); }));
       he.world->Run(0.5f);
       he.Tap("Offer/Yes", 2.5f);
       he.Tap("Chests/Left");
     },
     [](const LostAnswer& he) { return he.Sees("Result/Finish") && IsInReach(he.At("Result/Finish")); }},
    {"Box", "POST /api/v2/mysteryBox/play", [](LostAnswer& he) { he.OpenBox(); },
     [](const LostAnswer& he) { return he.Sees("OpenSurprisePage/OpenAll"); }},
    {"PrizesOfABox", "POST /api/v2/mysteryBox/finish",
     [](LostAnswer& he) {
       he.OpenBox();
       for (const char* button : {"OpenSurprisePage/OpenAll", "OpenSurprisePage/Take"}) {
         ASSERT_TRUE(he.Until([&] { return he.Sees(button); }));
         he.world->Run(1);
         he.Tap(button);
       }
     },
     [](const LostAnswer& he) { return he.Words("Small/Badge/Amount") == "1"; }},
    {"Achievement", "GET /api/v1/achievements/getPrize/8",
     [](LostAnswer& he) {
       he.Open(PageId::Achievements, "Items/1/Title");
       he.Tap("Items/1", 1);
       he.Tap("Prize/Take");
     },
     [](const LostAnswer& he) { return he.Says("3 crystals"); }},
    {"Pinata", "POST /api/v2/pinata/open",
     [](LostAnswer& he) {
       he.Open(PageId::Sparks, "Pinata/Swing/Body", std::string("pinata"));
       for (int i = 0; i < 20 && he.Sees("Pinata/Swing/Body"); ++i) he.Tap(he.At("Pinata/Swing/Body"), 0.05f);
     },
     [](const LostAnswer& he) {
       return he.Sees("Prize/Text") && he.Words("Prize/Text").find("25 ") != std::string::npos;
     },
     "", 0},
    {"Ticket", "POST /api/v2/raffles/1/tickets/purchase",
     [](LostAnswer& he) {
       he.Open(PageId::Marketplace, "Raffle/Main/State/Buy",
               marketplace::MarketplaceParamData{1, marketplace::ItemType::Raffle});
       he.Tap("Raffle/Main/State/Buy");
       he.Tap("Buying/Plate/More");
       he.Tap("Buying/Plate/Buy");
     },
     [](const LostAnswer& he) { return he.Words("Purchase/Plate/Title") == "Done!"; }},
    {"BonusGivenUp", "POST /api/v2/bonus-money/2/cancel",
     [](LostAnswer& he) {
       he.AnswerPopup("Ok");  // he is told that he has it
       GetController<bonuses::BonusesController>()->TryFinishBonusAccount(2);
       he.AnswerPopup("Close");
     },
     [](const LostAnswer&) { return GetModel<PlayerBalanceModel>()->PlayerBalance.BonusMoneyTotalBalance == 0; },
     "bonuses"},
    {"PiggyBank", "POST /api/v2/piggy-bank/withdraw",
     [](LostAnswer& he) {
       ASSERT_TRUE(he.Until([&] { return he.Sees("Widgets/PiggyBank"); }));
       he.Tap("Widgets/PiggyBank", 1);
       he.Tap("Whole/Break");
     },
     [](const LostAnswer& he) { return he.Words("Broken/Paid") == "12.40\u00A0BYN"; }},
    {"PromoCode", "POST /api/v2/promocode/apply",
     [](LostAnswer& he) {
       he.Open(PageId::BonusPage, "Entry/Code/Line", std::string("PROMOCODE"));
       he.At("Entry/Code/Line")->Get<InputField>()->SetText("lion");
       he.Tap("Entry/Apply");
     },
     [](const LostAnswer& he) { return he.Sees("Won/Take"); }},
    {"Wheel", "POST /api/v2/secretWheel1/play",
     [](LostAnswer& he) {
       he.AnswerPopup("Ok");  // which leads there
       he.Tap("Centre/Secret/Hub");
     },
     [](const LostAnswer& he) { return he.Sees("Prize/Card/Take"); }, "wheels"},
};

}  // namespace

// The casino has done what he asked, and nobody heard it say so, or heard no more than that: his balance is right all
// the same, and his page.
TEST_P(LostAnswer, ChangesNothingAboutWhatHeHas) { Order({.line = standin::Reply::Sent::Dropped}); }
TEST_P(LostAnswer, OrABareWord) { Order({.body = "OK"}); }
// His session ended before: nothing was done, and it is ordered again in the next one.
TEST_P(LostAnswer, OrASessionThatIsOver) { Order({.word = "SESSION_EXPIRED", .status = 403}, 2); }
TEST_P(LostAnswer, OrASecondTap) {
  isHasty = true;
  Order({});
}

INSTANTIATE_TEST_SUITE_P(Orders, LostAnswer, testing::ValuesIn(wishes),
                         [](const auto& one) { return std::string(one.param.name); });
