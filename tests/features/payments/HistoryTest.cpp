#include "features/payments/deposit/PayInTransactionProxy.h"
#include "features/payments/history/PaymentHistory.h"
#include "features/payments/withdraw/PayOutTransactionProxy.h"
#include "support/Line.h"

using namespace features::payments;

// He reads on while the head of the list changes: nothing stands twice, in the wrong place, or after it is gone.
TEST(HistoryTest, TakesWhatHasChangedAtItsHead) {
  struct Case {
    std::vector<long long> held, newest;
    bool hasMore;
    std::vector<long long> shown;
  };
  auto entries = [](const std::vector<long long>& ids) {
    std::vector<PayInTransactionData> all(ids.size(), engine::Default<PayInTransactionData>());
    for (size_t i = 0; i < ids.size(); ++i) all[i].id = ids[i];
    return all;
  };
  for (const Case& one : {Case{{3, 2, 1}, {4, 3}, true, {4, 3, 2, 1}},
                          Case{{5, 4, 3, 2, 1}, {5, 3}, true, {5, 3, 2, 1}},  // 4 was called off
                          Case{{5, 4, 3}, {5, 3, 2}, true, {5, 3, 2}},        // and an older one moves up
                          Case{{1}, {}, false, {}}, Case{{1}, {}, true, {1}}}) {
    shell::PagedList<PayInTransactionData> list;
    list.entries = entries(one.held);
    TakeNewest(list, entries(one.newest), one.hasMore);
    std::vector<long long> shown;
    for (const auto& entry : list.entries) shown.push_back(entry.id);
    EXPECT_EQ(shown, one.shown);
  }
}

// What became of it stands in his books, on whatever page; what the casino said counts only for what isn't there.
TEST_F(Line, AWithdrawalIsCancelledWhereverItStands) {
  Enter();
  const char* cancel = "DELETE /api/v2/payments/withdraw/transactions/5";
  auto page = [](int id, int status, bool hasNext) {
    Json one = Json::Object({{"id", id}, {"amount", 40}, {"type", "card"}, {"status", status}});
    return Json::Object({{"transactions", Json::List({one})}, {"hasNext", hasNext}});
  };
  Json first = page(9, 0, true);
  casino.Answer("POST /api/v2/payments/withdraw/transactions",
                Json::Object({{"$next", Json::List({first, page(5, 1, false), first, page(5, 3, false), first,
                                                    page(4, 0, false), first, page(4, 0, false)})}}));
  casino.Answer(cancel, Json::Object());
  PayOutTransactionProxy proxy;
  std::string told;
  proxy.Removed.Subscribe(&proxy, [&](const PayOutTransactionData& one) { told += NameOf(one.status) + " "; });
  for (auto [word, expected] : {std::pair("WITHDRAW_TRANSACTION_NOT_FOUND", "REQUESTED refused "),
                                {"", "CANCELLED gone "},
                                {"WITHDRAW_TRANSACTION_NOT_FOUND", "refused "},
                                {"", "gone "}}) {
    if (*word) casino.Break({.route = cancel, .word = word});
    proxy.RemoveTransactions({5}, [&, word = word](const std::set<long long>& gone, const api::ReqEvtArgs& refusal) {
      bool isGone = !gone.empty();
      told += isGone ? "gone " : "refused ";
      EXPECT_EQ(refusal.Says("WITHDRAW_TRANSACTION_NOT_FOUND"), !isGone) << word;
    });
    UntilIdle();
    EXPECT_EQ(std::exchange(told, ""), expected);
  }

  // His books don't come just then: what was cancelled doesn't stand there as if it still waited.
  casino.Answer("POST /api/v2/payments/withdraw/transactions", page(5, 1, false));
  proxy.LoadTransactions(0);
  UntilIdle();
  casino.Break({.route = "POST /api/v2/payments/withdraw/transactions", .word = "MAINTENANCE"});
  proxy.RemoveTransactions({5}, [](const std::set<long long>&, const api::ReqEvtArgs&) {});
  UntilIdle();
  EXPECT_TRUE(proxy.Newest().transactions.front().IsCalledOff());
}

// Whether it is cancelled was never answered. It stands far down in his books and still waits there: only their end
// would say that it is gone.
TEST_F(Line, AWithdrawalIsLookedForInAllHisBooks) {
  Enter();
  Json pages = Json::List();
  for (int page = 0; page < 6; ++page) {
    Json one = Json::Object({{"id", 20 - page}, {"amount", 40}, {"type", "card"}, {"status", page == 5 ? 1 : 0}});
    pages.Add(Json::Object({{"transactions", Json::List({one})}, {"hasNext", page < 5}}));
  }
  casino.Answer("POST /api/v2/payments/withdraw/transactions", Json::Object({{"$next", pages}}));
  PayOutTransactionProxy proxy;
  std::string told;
  proxy.Find({15}, [&](const std::vector<PayOutTransactionData>& found, bool isRead) {
    told = (found.empty() ? "gone" : NameOf(found.front().status)) + (isRead ? " surely" : "");
  });
  UntilIdle();
  EXPECT_EQ(told, "REQUESTED surely");
}

// It is accepted once his books show it, and sent until then. When nobody answers, they say it, in 32-bit numbers.
TEST_F(Line, AWithdrawalIsAcceptedWhenItsBooksSayIt) {
  Enter();
  const char* order = "POST /api/v2/payments/withdraw/transactions/start";
  const char* books = "POST /api/v2/payments/withdraw/transactions";
  PayOutTransactionProxy proxy;
  std::string told;
  auto withdraw = [&](const char* amount) {
    Json body = Json::Object({{"type", "card"}, {"amount", *engine::Decimal::Parse(amount)}});
    proxy.WithdrawTransactionStart(body, [&](const PayOutOrder& order) { told += NameOf(order.stage) + " "; });
  };
  auto show = [&](std::initializer_list<std::pair<int, const char*>> entries) {
    Json list = Json::List();
    for (auto [id, amount] : entries)
      list.Add(Json::Object({{"id", id}, {"amount", Json::Number(amount)}, {"type", "card"}, {"status", 1}}));
    casino.Answer(books, Json::Object({{"transactions", list}}));
  };
  casino.Answer(order, Json::Object());
  show({{5, "49.99"}});
  casino.Hold(books);
  withdraw("49.99");
  ASSERT_TRUE(Until([&] { return casino.Seen(books).size() == 1; }));
  EXPECT_EQ(told, "");
  world.Step(2.1f);
  EXPECT_EQ(std::exchange(told, ""), "Taken ");
  casino.Release();
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Accepted ");

  int id = 6;
  for (auto [amount, booked] : {std::pair("49.99", "49.990001678466797"), {"300000.49", "300000.5"}}) {
    show({{id++, booked}, {5, "49.99"}});
    casino.Break({.route = order, .line = standin::Reply::Sent::Dropped});
    withdraw(amount);
    UntilIdle();
    EXPECT_EQ(std::exchange(told, ""), "Accepted ") << amount;
  }

  // One of the same amount that only moves up in them is an old one.
  show({{7, "300000.5"}, {3, "20"}});
  casino.Break({.route = order, .line = standin::Reply::Sent::Dropped});
  withdraw("20");
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Unanswered ");
  casino.Break({.route = order, .word = "WITHDRAW_AMOUNT_OUTSIDE_LIMITS", .status = 200});
  withdraw("20");
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Refused ");

  // It got lost, and he orders it once more: what the books show then is the second one.
  show({{7, "300000.5"}, {3, "20"}});
  casino.Break({.route = order, .line = standin::Reply::Sent::Dropped});
  withdraw("70");
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Unanswered ");
  casino.Hold(order);
  withdraw("70");
  show({{8, "70"}, {7, "300000.5"}, {3, "20"}});
  ASSERT_TRUE(casino.Await(order));
  for (int frames = 0; frames < 100; ++frames) {
    world.Step(0.03f);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_EQ(told, "");
  casino.Release();
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Accepted ");
  for (int looks = 0; looks < 8; ++looks) {
    world.Step(31);
    UntilIdle();
  }
  EXPECT_EQ(told, "");

  // It reaches them late, and he takes it back there: nobody has refused it.
  casino.Break({.route = order, .line = standin::Reply::Sent::Dropped});
  withdraw("80");
  UntilIdle();
  EXPECT_EQ(std::exchange(told, ""), "Unanswered ");
  show({{9, "80"}, {8, "70"}, {7, "300000.5"}, {3, "20"}});
  proxy.LoadTransactions(0);
  UntilIdle();
  casino.Answer("DELETE /api/v2/payments/withdraw/transactions/9", Json::Object());
  Json cancelled = Json::Object({{"id", 9}, {"amount", 80}, {"type", "card"}, {"status", 3}});
  casino.Answer(books, Json::Object({{"transactions", Json::List({cancelled})}}));
  proxy.RemoveTransactions({9}, [](const std::set<long long>&, const api::ReqEvtArgs&) {});
  for (int looks = 0; looks < 8; ++looks) {
    UntilIdle();
    world.Step(31);
  }
  EXPECT_EQ(told, "");

  // Whoever plays by then hears nothing of it.
  const size_t seen = casino.Seen(books).size();
  SignIn([&] {
    casino.Hold(books);
    withdraw("20");
    EXPECT_TRUE(Until([&] { return casino.Seen(books).size() > seen; }));
  });
  world.Step(2.1f);
  EXPECT_EQ(told, "");
}

// The casino returns a withdrawal while he is in the client: he has that money again at once.
TEST_F(Line, WhatTheCasinoReturnsIsOnHisBalance) {
  Enter();
  PayOutTransactionProxy proxy;
  auto asksForBalance = [&](int status) {
    Json one = Json::Object({{"id", 5}, {"amount", 25}, {"type", "card"}, {"status", status}});
    casino.Answer("POST /api/v2/payments/withdraw/transactions", Json::Object({{"transactions", Json::List({one})}}));
    const size_t asked = casino.Seen("GET /api/v2/lobby").size();
    proxy.LoadTransactions(0);
    UntilIdle();
    return casino.Seen("GET /api/v2/lobby").size() > asked;
  };
  EXPECT_FALSE(asksForBalance(1));
  EXPECT_TRUE(asksForBalance(7));
  EXPECT_FALSE(asksForBalance(7));
}

// Nobody answered when he ordered it, and now he is back. His books are slow to come, or have grown past that time.
TEST_F(Line, AWithdrawalIsCalledLostOnlyByBooksThatWouldShowIt) {
  Enter();
  const char* books = "POST /api/v2/payments/withdraw/transactions";
  PayOutTransactionProxy proxy;
  std::string told;
  auto look = [&](int times) {
    for (; times > 0; --times) {
      world.Step(31);
      UntilIdle();
    }
    return std::exchange(told, "");
  };
  for (auto [id, hasNext, expected] :
       {std::tuple(3, true, "Missing "), {30, false, "Missing "}, {30, true, "Unfound "}}) {
    Json one = Json::Object({{"id", id}, {"amount", 10}, {"type", "card"}, {"status", 0}});
    casino.Answer(books, Json::Object({{"transactions", Json::List({one})}, {"hasNext", hasNext}}));
    casino.Break({.route = books, .times = -1, .status = 502});
    auto order = engine::Default<PayOutOrder>();
    order.amount = 20;
    order.known = {3};
    proxy.Resume(order, [&](const PayOutOrder& now) { told += NameOf(now.stage) + " "; });
    EXPECT_EQ(look(6), "");
    casino.Heal();
    EXPECT_EQ(look(1), "") << "the casino may still carry it out";
    EXPECT_EQ(look(5), expected) << id;
  }
}
