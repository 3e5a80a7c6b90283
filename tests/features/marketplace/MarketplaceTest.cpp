#include "core/Analytic.h"
#include "core/names/PageId.h"
#include "engine/data/Localization.h"
#include "engine/ui/Button.h"
#include "engine/ui/UIExtensions.h"
#include "features/marketplace/BuyMetaMoneyPage.h"
#include "features/marketplace/MarketPlaceGamePage.h"
#include "features/marketplace/MarketPlaceIndividualPage.h"
#include "features/marketplace/MarketPlaceIndividualProductPage.h"
#include "features/marketplace/MarketplaceRequests.h"
#include "features/marketplace/PurchasePopups.h"
#include "models/PlayerBalanceModel.h"
#include "standin/Visitor.h"
#include "support/LostSession.h"
#include "support/Opener.h"

using namespace features::marketplace;

namespace {

struct MarketJourney : Journey {
  const std::string buyTicket = "POST /api/v2/raffles/1/tickets/purchase",
                    buyProduct = "POST /api/v2/products/21/purchase";

  void Come(ItemType type, long long id) {
    ASSERT_TRUE(ArrivesInLobby());
    shell::OpenPage(core::PageId::Marketplace, MarketplaceParamData{id, type});
    ASSERT_TRUE(Until([&] { return Sees(type == ItemType::Raffle ? "Raffle/Main/State" : "Product/Main/State/Buy"); }));
    world->Run(0.5f);
  }
  void Choose(int tickets) {
    Tap("Raffle/Main/State/Buy");
    for (int i = 0; i < tickets; ++i) Tap("Buying/Plate/More");
  }
  // Two tickets, with an impatient finger.
  void BuyTwoTickets() {
    Come(ItemType::Raffle, 1);
    Choose(2);
    engine::Touch::Current().Tap(At("Buying/Plate/Buy"));
    engine::Touch::Current().Tap(At("Buying/Plate/Buy")->WorldCenter());
    world->Run(0.3f, 1.0f / 30);
  }
  engine::Json raffle;
  void KeepRaffle() {  // it goes on saying what it says now, whatever he buys
    api::Ask(MarketplaceRequests::GetRafflesID(1), [&](const api::ReqEvtArgs& now) { raffle = now.parsedContent; });
    ASSERT_TRUE(Until([&] { return raffle.IsObject(); }));
    casino.Answer("GET /api/v2/raffles/1", raffle);
  }
  std::string Told() const { return Sees("Purchase/Plate/Title") ? Words("Purchase/Plate/Title") : ""; }
};

}  // namespace

TEST_F(MarketJourney, TicketsAreBoughtOnceAndFollowedUntilTheCasinoHasDecided) {
  BuyTwoTickets();
  EXPECT_EQ(Told(), "Paying with your crystals");
  ASSERT_TRUE(Until([&] { return Told() == "Done!"; }, 0.1f));
  EXPECT_TRUE(Words("Purchase/Plate/Text").starts_with("2 tickets: No. 4201, 4202\nPaid: 20 "));
  EXPECT_TRUE(Until([&] { return Words("Figures/Mine/Value") == "2"; }));
  EXPECT_EQ(casino.Seen(buyTicket).size(), 1u);
  EXPECT_EQ(Crystals(), 220);
}

// He can pay 24, and types 240.
TEST_F(MarketJourney, TooManyTicketsAreNotForSale) {
  Come(ItemType::Raffle, 1);
  Tap("Raffle/Main/State/Buy");
  Tap("Buying/Plate/Count");
  for (const char* key : {"Two", "Four", "Zero"}) Tap(std::string("Panel/Keys/") + key, 0.1f);
  EXPECT_EQ(Words("Buying/Plate/Count/Number"), "240");
  EXPECT_FALSE(At("Buying/Plate/Buy")->Get<engine::Button>()->IsInteractable());
  Tap("Panel/Keys/Delete", 0.1f);
  EXPECT_TRUE(At("Buying/Plate/Buy")->Get<engine::Button>()->IsInteractable());
}

// Whoever reads the names of running programs doesn't get the link of his prize.
TEST_F(MarketJourney, APrizesLinkIsForHimAlone) {
  Come(ItemType::Product, 21);
  Opener opener;
  auto bought = engine::Default<HistoryProduct>();
  bought.productType = ProductType::DIGITAL;
  bought.link = "https://prizes.example/secret";
  At("Product/Sale")->Get<SalePopup>()->Show(bought);
  Tap("Sale/Plate/Links/Open");
  EXPECT_TRUE(opener.Seen().starts_with("1|http://127.0.0.1:")) << opener.Seen();
}

TEST_F(MarketJourney, APurchaseWhoseAnswerGotLostIsLookedUpAndNotRepeated) {
  casino.Break({.route = buyTicket, .status = 502, .lost = true});
  BuyTwoTickets();
  ASSERT_TRUE(Until([&] { return Told() == "Done!"; }, 0.1f));
  EXPECT_EQ(casino.Seen(buyTicket).size(), 1u);
}

TEST_F(MarketJourney, NothingLooksFailedWhileItMayStillSucceed) {
  casino.Answer("GET /api/v2/raffles/*/request", *engine::Json::Parse(R"({"success": null})"));
  BuyTwoTickets();
  ASSERT_TRUE(Until([&] { return Told() != "Paying with your crystals"; }, 0.2f));
  EXPECT_NE(Told(), "That didn't work");
  EXPECT_TRUE(Until([&] { return Told() == "Done!"; }));  // as the raffle tells now
  EXPECT_TRUE(Until([&] { return Words("Figures/Mine/Value") == "2"; }));
  Tap("Purchase/Plate/Ok");

  // What is refused late is told, too.
  casino.Answer(buyTicket, *engine::Json::Parse(R"({"success": null, "requestId": "77"})"));
  Choose(1);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Told() == "Still being processed"; }, 0.2f));
  casino.Answer("GET /api/v2/raffles/*/request", *engine::Json::Parse(R"({"success": false})"));
  EXPECT_TRUE(Until([&] { return Told() == "That didn't work"; }, 0.2f));
  Tap("Purchase/Plate/Ok");

  casino.Break({.route = buyTicket, .word = "TICKET_SALE_ENDED"});
  Choose(1);
  Tap("Buying/Plate/Buy");
  EXPECT_TRUE(Until([&] { return Told() == "That didn't work"; }));
  EXPECT_EQ(Words("Figures/Mine/Value"), "2");
  Tap("Purchase/Plate/Ok");

  // What every refusal of its kind says is said once.
  casino.Break({.route = buyTicket, .word = "DB_ERROR"});
  Choose(1);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Popup() != nullptr; }));
  world->Run(1);
  EXPECT_EQ(Told(), "");
}

TEST_F(MarketJourney, WhoWasSignedOutHearsOfHisPurchaseOnceHeIsBack) {
  casino.Hold(buyTicket);
  BuyTwoTickets();
  ASSERT_TRUE(casino.Await(buyTicket));
  LoseSession(*this);
  EXPECT_TRUE(Hears("Done!"));
}

// He closes the client while the casino is still deciding, and once more before he has read how it ended.
TEST_F(MarketJourney, APurchaseIsToldAfterTheClientHasBegunAnew) {
  casino.Hold(buyTicket);
  BuyTwoTickets();
  ASSERT_TRUE(Until([&] { return !casino.Seen(buyTicket).empty(); }));
  int counted = 0;
  struct : engine::Owner {
  } ear;
  core::Analytic::Sent.Subscribe(
      &ear, [&](const core::AnalyticEvent& event) { counted += event.name == "mq_marketplace_buy_raffle_tickets"; });
  for (int time : {1, 2, 3}) {
    BeginAnew(*this);
    casino.Release();
    if (time < 3) ASSERT_TRUE(Hears("Good luck!"));
    if (time == 2) AnswerPopup("Ok");
  }
  world->Run(20, 0.1f);
  EXPECT_FALSE(Popup());
  EXPECT_EQ(counted, 1);
}

// It is decided while he is elsewhere, and nobody can buy it any more.
TEST_F(MarketJourney, WhatHeHasBoughtIsOneTapAway) {
  Come(ItemType::Product, 21);
  casino.Hold(buyProduct);
  Tap("Product/Main/State/Buy");
  Tap(At("Address/Plate/List")->Get<shell::RecycledList>()->RowOf(1));
  Tap("Address/Plate/Buy");
  ASSERT_TRUE(Until([&] { return !casino.Seen(buyProduct).empty(); }));
  shell::OpenPageAnyway(core::PageId::GameSelector);
  casino.Answer("GET /api/v2/marketplace", *engine::Json::Parse(R"({"items": []})"));
  casino.Release();
  ASSERT_TRUE(Hears("among your purchases"));
  AnswerPopup("Ok");
  EXPECT_TRUE(
      Until([&] { return Sees("Bought/List") && At("Bought/List")->Get<shell::RecycledList>()->Count() == 3; }));
}

TEST_F(MarketJourney, HisPurchasesOutliveTheProductAtTheCasino) {
  ASSERT_TRUE(ArrivesInLobby());
  shell::OpenPage(core::PageId::Marketplace, MarketplaceParamData{999, ItemType::Product, true});
  EXPECT_TRUE(Until([&] { return Sees("Bought/List"); }));
  EXPECT_FALSE(Popup());
}

// The casino decides his first purchase so late that he buys again, and that order gets lost. The tickets that he has
// then are those of the first.
TEST_F(MarketJourney, WhatCameLateIsNotTakenForTheNextPurchase) {
  casino.Answer("GET /api/v2/raffles/*/request", *engine::Json::Parse(R"({"success": null})"));
  Come(ItemType::Raffle, 1);
  KeepRaffle();
  auto buy = [&] {
    Choose(2);
    Tap("Buying/Plate/Buy");
    ASSERT_TRUE(Until([&] { return Told() == "Still being processed"; }, 0.2f));
    Tap("Purchase/Plate/Ok");
  };
  buy();
  auto own = engine::Json::List({4201, 4202});
  casino.Answer("GET /api/v2/raffles/1", raffle.Set("countUserTickets", 2).Set("userTickets", own));
  casino.Break({.route = buyTicket, .status = 502});
  buy();
  EXPECT_TRUE(Until([&] { return Words("Figures/Mine/Value") == "2"; }));
  world->Run(10);
  EXPECT_NE(Told(), "Done!");

  // Both have come in the end, and he hears it.
  own = engine::Json::List({4201, 4202, 4203, 4204});
  casino.Answer("GET /api/v2/raffles/1", raffle.Set("countUserTickets", 4).Set("userTickets", own));
  EXPECT_TRUE(Until([&] { return Told() == "Done!"; }, 0.5f));
}

// Of two purchases that are alike the first went through late, and the second was refused.
TEST_F(MarketJourney, ARefusalDoesNotEndThePurchaseBefore) {
  Come(ItemType::Raffle, 1);
  KeepRaffle();
  for (const char* told : {"Still being processed", "That didn't work"}) {
    if (told[0] == 'S') casino.Break({.route = buyTicket, .status = 502});
    else casino.Break({.route = buyTicket, .word = "TICKET_SALE_ENDED"});
    Choose(1);
    Tap("Buying/Plate/Buy");
    ASSERT_TRUE(Until([&] { return Told() == told; }, 0.2f)) << told;
    Tap("Purchase/Plate/Ok");
  }
  casino.Answer("GET /api/v2/raffles/1",
                raffle.Set("countUserTickets", 1).Set("userTickets", engine::Json::List({4201})));
  BeginAnew(*this);
  EXPECT_TRUE(Hears("Good luck!"));
}

// His second order never gets to the casino, and the page hasn't heard yet what came of the first.
TEST_F(MarketJourney, WhatWasNeverBoughtIsNotToldAsBought) {
  Come(ItemType::Raffle, 1);
  casino.Hold(buyTicket);
  Choose(1);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return !casino.Seen(buyTicket).empty(); }));
  casino.Break({.route = "GET /api/v2/raffles/1", .times = 3, .status = 502});
  casino.Release();
  ASSERT_TRUE(Until([&] { return Told() == "Done!"; }, 0.1f));
  ASSERT_TRUE(Until([&] { return Told().empty(); }, 0.1f));
  ASSERT_EQ(Words("Figures/Mine/Value"), "0");
  casino.Heal();
  casino.Break({.route = buyTicket, .status = 502});
  Choose(1);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Told() != "Paying with your crystals"; }, 0.1f));
  EXPECT_EQ(Told(), "Still being processed");
  EXPECT_TRUE(Until([&] { return Told() == "That didn't work"; }, 0.2f));
  EXPECT_EQ(Words("Figures/Mine/Value"), "1");
  EXPECT_EQ(Crystals(), 230);
}

TEST_F(MarketJourney, WhoNeverHearsOfHisPurchaseIsSentToTheSupport) {
  Come(ItemType::Raffle, 1);
  KeepRaffle();
  casino.Answer("GET /api/v2/raffles/*/request", *engine::Json::Parse(R"({"success": null})"));
  Choose(1);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Told() == "Still being processed"; }, 0.2f));
  Tap("Purchase/Plate/Ok");
  world->Run(1800, 1);
  EXPECT_EQ(Told(), "");
  EXPECT_TRUE(Hears("ask our support"));
}

TEST_F(MarketJourney, AThingIsSentWhereThePlayerWantsIt) {
  Come(ItemType::Product, 21);
  auto choose = [&](int place) { Tap(At("Address/Plate/List")->Get<shell::RecycledList>()->RowOf(place)); };
  Tap("Product/Main/State/Buy");
  EXPECT_FALSE(At("Address/Plate/Buy")->Get<engine::Button>()->IsInteractable());
  choose(1);
  // He changes his mind while the price is asked for: its late answer buys nothing.
  casino.Break({.route = "GET /api/v2/products/21", .delay = std::chrono::seconds(4)});
  Tap("Address/Plate/Buy", 0.2f);
  Tap("Address/Plate/Close");
  Tap("Product/Main/State/Buy");
  choose(0);
  world->Run(4);
  EXPECT_TRUE(casino.Seen(buyProduct).empty());
  choose(1);
  Tap("Address/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Sees("Done/Plate/Next"); }, 0.1f));
  EXPECT_TRUE(Words("Done/Plate/What").starts_with("Wireless speaker"));
  EXPECT_NE(Words("Done/Plate/What").find("Paid: 90"), std::string::npos);
  EXPECT_NE(Words("Done/Plate/Text").find("Prytytskaha"), std::string::npos);
  world->Run(0.5f);
  Tap("Done/Plate/Next");
  auto* history = At("Bought/List")->Get<shell::RecycledList>();
  ASSERT_TRUE(Until([&] { return history->Count() == 3; }));
  EXPECT_EQ(history->RowOf(0)->Child("Words/Where")->Get<engine::Text>()->GetText(), "Minsk, Prytytskaha Street 29");
  const std::string bought = history->RowOf(0)->Child("Words/Info")->Get<engine::Text>()->GetText();
  EXPECT_TRUE(bought.ends_with(engine::DateTime::Now().Text("dd/MM/yyyy"))) << bought;
  EXPECT_EQ(casino.Seen(buyProduct).size(), 1u);
  EXPECT_EQ(casino.Seen(buyProduct)[0].body, R"({"pickUpPointId":2,"amount":1,"ticketPurchaseRatesIndex":0})");
}

// The page has stood open, and the price has risen.
TEST_F(MarketJourney, NobodyPaysAPriceThatHeHasNotRead) {
  Come(ItemType::Product, 21);
  engine::Json product;
  api::Ask(MarketplaceRequests::GetProductID(21), [&](const api::ReqEvtArgs& now) { product = now.parsedContent; });
  ASSERT_TRUE(Until([&] { return product.IsObject(); }));
  const auto price = engine::Json::Object({{"amount", 300}, {"type", "TYPE_10"}});
  product.Set("purchaseRates", engine::Json::List({engine::Json::List({price})}));
  casino.Answer("GET /api/v2/products/21", product);
  Tap("Product/Main/State/Buy");
  ASSERT_TRUE(Hears("The price has just changed."));
  EXPECT_FALSE(Sees("Address/Plate/Buy"));
  AnswerPopup("Ok");
  EXPECT_NE(Words("Product/Main/State/Buy/Label").find("300"), std::string::npos);
  Tap("Product/Main/State/Buy");
  ASSERT_TRUE(Hears(engine::Term("description_popup_not_enough_Crystals")));
  AnswerPopup("Ok");

  // He gets more on another device.
  Visitor tablet(casino);
  tablet.accessToken = core::CurrentToken();
  EXPECT_EQ(tablet.Post("/api/v2/promocode/apply", R"("WHALE")").status, 200);
  Tap("Product/Main/State/Buy");
  EXPECT_TRUE(Until([&] { return Sees("Address/Plate/Buy"); }));
}

// The answer about his balance, which comes at once, must not take the sentence away.
TEST_F(MarketJourney, ANewPriceOfTicketsIsSaidUntilHisNextTap) {
  Come(ItemType::Raffle, 1);
  KeepRaffle();
  Choose(1);
  const auto price = engine::Json::Object({{"amount", 15}, {"type", "TYPE_10"}});
  casino.Answer("GET /api/v2/raffles/1",
                raffle.Set("ticketPurchaseRates", engine::Json::List({engine::Json::List({price})})));
  Tap("Buying/Plate/Buy");
  auto isSaid = [&] {
    auto* text = At("Buying/Plate/Error")->Get<engine::Text>();
    return text->GetAlpha() > 0.9f && text->GetText() == engine::Term("MarketNewPrice");
  };
  ASSERT_TRUE(Until(isSaid));
  world->Run(5);
  EXPECT_TRUE(isSaid());
  EXPECT_TRUE(casino.Seen(buyTicket).empty());
  Tap("Buying/Plate/More");
  EXPECT_FALSE(isSaid());
}

// It renews itself just after his tap on a price of 60.
TEST_F(MarketJourney, ThePriceOnHisButtonIsTheOneThatCounts) {
  Come(ItemType::Product, 22);
  engine::Json product;
  api::Ask(MarketplaceRequests::GetProductID(22), [&](const api::ReqEvtArgs& now) { product = now.parsedContent; });
  ASSERT_TRUE(Until([&] { return product.IsObject(); }));
  const auto price = engine::Json::Object({{"amount", 80}, {"type", "TYPE_10"}});
  product.Set("purchaseRates", engine::Json::List({engine::Json::List({price})}));
  casino.Answer("GET /api/v2/products/22", product);
  casino.Break({.route = "GET /api/v2/products/22", .delay = std::chrono::seconds(1)});
  Tap("Product/Main/State/Buy", 0.1f);
  world->Find<MarketPlaceGamePage>()->Refresh();
  ASSERT_TRUE(Until([&] { return Words("Product/Main/State/Buy/Label").find("80") != std::string::npos; }));
  EXPECT_TRUE(Hears("The price has just changed."));
  world->Run(1);
  EXPECT_TRUE(casino.Seen("POST /api/v2/products/22/purchase").empty());
}

// The phone knows of 240 crystals, and a ticket costs 300.
TEST_F(MarketJourney, CrystalsFromAnotherDeviceBuyTickets) {
  ASSERT_TRUE(ArrivesInLobby());
  KeepRaffle();
  const auto price = engine::Json::Object({{"amount", 300}, {"type", "TYPE_10"}});
  raffle.Set("ticketPurchaseRates", engine::Json::List({engine::Json::List({price})}));
  casino.Answer("GET /api/v2/raffles/1", raffle);
  Come(ItemType::Raffle, 1);
  Visitor tablet(casino);
  tablet.accessToken = core::CurrentToken();
  EXPECT_EQ(tablet.Post("/api/v2/promocode/apply", R"("WHALE")").status, 200);
  Choose(0);
  EXPECT_TRUE(Until([&] {
    Tap("Buying/Plate/More", 0.1f);
    return At("Buying/Plate/Buy")->Get<engine::Button>()->IsInteractable();
  }));
}

// When that can't be opened, the product stays and keeps itself fresh.
TEST_F(MarketJourney, WhatIsSoldOutLeadsToSomethingElse) {
  Come(ItemType::Product, 24);
  auto comeTooLate = [&] {
    Tap("Product/Main/State/Buy");
    Tap(At("Address/Plate/List")->Get<shell::RecycledList>()->RowOf(0));
    Tap("Address/Plate/Buy");
    ASSERT_TRUE(Until([&] { return Sees("SoldOut/Plate/Next"); }));
    world->Run(0.5f);
  };
  comeTooLate();
  auto asked = [&] { return casino.Seen("GET /api/v2/products/24").size(); };
  size_t before = asked();
  casino.Break({.route = "GET /api/v2/raffles/1", .word = "ITEM_NOT_FOUND"});
  Tap("SoldOut/Plate/Next");
  AnswerPopup("Ok");
  EXPECT_GT(asked(), before);

  comeTooLate();
  Tap("SoldOut/Plate/Next");
  EXPECT_TRUE(Until([&] { return Sees("Raffle/Main/State/Buy"); }));
  EXPECT_EQ(Crystals(), 240);
}

// Tickets may end before the draw, also while he looks at their price.
// The casino's clock may be behind his when it begins.
TEST_F(MarketJourney, WhatEndsWhileHeWatchesSaysSo) {
  Come(ItemType::Raffle, 1);
  KeepRaffle();
  const auto at = [](int seconds) { return std::to_string(core::ServerNow().AddSeconds(seconds).ToUnixMs()); };
  Choose(1);
  raffle.Set("purchaseTicketEndDate", at(-1));
  raffle.Set("startRaffleDate", at(12));
  raffle.Set("pollingInterval", 3);
  casino.Answer("GET /api/v2/raffles/1", raffle);
  Tap("Buying/Plate/Buy");
  ASSERT_TRUE(Until([&] { return Words("Buying/Plate/Error") == "Tickets are no longer sold."; }));
  EXPECT_TRUE(casino.Seen(buyTicket).empty());
  Tap("Buying/Plate/Close");
  shell::OpenPageAnyway(core::PageId::GameSelector);
  shell::OpenPage(core::PageId::Marketplace, MarketplaceParamData{1, ItemType::Raffle});
  ASSERT_TRUE(Until([&] { return Sees("Raffle/Main/State/SaleOver"); }));
  EXPECT_FALSE(Sees("Raffle/Main/State/Buy"));
  ASSERT_TRUE(Until([&] { return Words("Raffle/Main/State/Status") == "The draw is on!"; }));
  raffle.Set("finished", true);
  raffle.Set("winTicket", "7");
  casino.Answer("GET /api/v2/raffles/1", raffle);
  EXPECT_TRUE(Until([&] { return Words("Raffle/Main/State/Status") == "The draw is over"; }));
}

// He has bought tickets as a diamond player, and his status has ended since.
TEST_F(MarketJourney, WhatHeHasTicketsInStaysOpen) {
  ASSERT_TRUE(ArrivesInLobby());
  engine::Json list;
  api::Ask(MarketplaceRequests::GetRaffles(), [&](const api::ReqEvtArgs& now) { list = now.parsedContent; });
  ASSERT_TRUE(Until([&] { return list.IsObject(); }));
  engine::Json raffle = list["items"][size_t(0)];
  raffle.Set("vipStatuses", engine::Json::List({"DIAMOND"})).Set("visibility", "HIDDEN");
  const engine::Json closed = raffle;
  raffle.Set("countUserTickets", 2);
  casino.Answer("GET /api/v2/marketplace",
                engine::Json::Object({{"items", engine::Json::List({closed, raffle.Set("id", 2)})}}));
  OpenPage(PageId::Marketplace);
  auto* shown = At("Body/List")->Get<shell::RecycledList>();
  ASSERT_TRUE(Until([&] { return shown->Count() == 1; }));
  world->Run(1);
  Tap(shown->RowOf(0));
  ASSERT_TRUE(Until([&] { return Sees("Raffle/Main/State/Buy"); }));
  world->Run(0.5f);
  Tap("Raffle/Main/State/Buy");
  EXPECT_TRUE(Hears("DIAMOND"));
  EXPECT_FALSE(Sees("Buying/Plate/Buy"));
}

// Also where the casino has no product for him, whose page would list them.
TEST_F(MarketJourney, TheMarketplaceLeadsToHisPurchases) {
  ASSERT_TRUE(ArrivesInLobby());
  OpenPage(PageId::Marketplace);
  ASSERT_TRUE(Until([&] { return Sees("Body/Purchases"); }));
  shell::OpenPageAnyway(PageId::GameSelector);
  casino.Answer("GET /api/v2/marketplace", *engine::Json::Parse(R"({"items": []})"));
  OpenPage(PageId::Marketplace);
  ASSERT_TRUE(Until([&] { return Sees("Body/Purchases"); }));
  world->Run(1);
  Tap("Body/Purchases");
  auto* bought = At("Bought/List")->Get<shell::RecycledList>();
  ASSERT_TRUE(Until([&] { return Sees("Bought/List") && bought->Count() == 2; }));
  EXPECT_FALSE(Sees("Product/Tabs/Product"));
  Tap(bought->RowOf(1));
  EXPECT_TRUE(Until([&] { return Sees("Sale/Plate/Links/Open"); }));
}

TEST_F(MarketJourney, WhoWonSeesHisTicketFirst) {
  Come(ItemType::Raffle, 6);
  ASSERT_TRUE(Until([&] { return Sees("Raffle/Main/State/Win"); }));
  EXPECT_FALSE(Sees("Raffle/Main/State/Buy"));
  Tap("Raffle/Tabs/Tickets");
  Object* first = At("Mine/List")->Get<shell::RecycledList>()->RowOf(0);
  EXPECT_EQ(first->Child("Number")->Get<engine::Text>()->GetText(), "42");
  EXPECT_TRUE(first->Child("Won")->IsActive());
}

TEST_F(MarketJourney, TheLobbySaysThatADrawHasBegun) {
  const std::string soon = std::to_string(core::ServerNow().ToUnixMs() + 3000);
  casino.Answer(
      "GET /api/v2/marketplace/nearestItems",
      engine::Json::Object(
          {{"items", engine::Json::List({engine::Json::Object({{"startDate", soon}, {"itemType", "RAFFLE"}})})}}));
  ASSERT_TRUE(ArrivesInLobby());
  EXPECT_TRUE(Until([&] { return Words("Begun/Text") == "The draw is on!"; }));
  EXPECT_FALSE(Sees("Time/Slider/Timer"));
}

TEST(Marketplace, KnowsHowManyTicketsAPurseBuys) {
  using enum core::MetaCurrency;
  auto money = engine::Default<models::MetaMoneyBalanceData>();
  money.metaMoneyBalance = {{95, TYPE_10}, {5, TYPE_20}};
  const std::pair<Price, long long> prices[] = {{{{10, TYPE_10}}, 9},
                                                {FirstOf({{{10, TYPE_10}, {5, TYPE_10}}}), 6},
                                                {{{10, TYPE_10}, {2, TYPE_20}}, 2},
                                                {{{0, TYPE_10}}, BuyMetaMoneyPage::most},
                                                {{{1, TYPE_30}}, 0}};
  for (const auto& [price, tickets] : prices) EXPECT_EQ(BuyMetaMoneyPage::GetMaxAmountTicket(price, money), tickets);
}

TEST(Marketplace, OpensOnlyToWhomItIsFor) {
  auto item = [](const char* text) { return engine::ReadRecord<RaffleData>(*engine::Json::Parse(text)); };
  for (const char* open : {R"({"visibility": "ALL", "vipStatuses": ["GOLD"]})", R"({"vipStatuses": []})"})
    EXPECT_TRUE(item(open).IsOpen()) << open;
  for (const char* closed : {R"({"visibility": "LOCK"})", R"({"visibility": 0})", R"({"vipStatuses": ["BRONZE"]})"})
    EXPECT_FALSE(item(closed).IsOpen() || item(closed).IsHidden()) << closed;
  EXPECT_TRUE(item(R"({"visibility": "HIDDEN"})").IsHidden());
}

TEST(Marketplace, SeesHowARaffleStands) {
  using enum PartOfIndividualPageType;
  const std::pair<const char*, PartOfIndividualPageType> raffles[] = {
      {R"({"startRaffleDate": "4000000000000", "userTickets": [42]})", WaitRaffle},
      {R"({"startRaffleDate": "1000", "winTicket": "42", "userTickets": [42]})", RafflePlayingNow},
      {R"({"finished": true, "winTicket": "0042", "userTickets": [7, 42]})", WinRaffle},
      {R"({"finished": true, "winTicket": 43, "userTickets": [42]})", FinishedRaffle},
      {R"({"finished": true, "userTickets": [0]})", FinishedRaffle}};
  for (const auto& [text, state] : raffles)
    EXPECT_EQ(MarketPlaceIndividualPage::GetTypePage(engine::ReadRecord<RaffleDetaileData>(*engine::Json::Parse(text))),
              state)
        << text;
}
