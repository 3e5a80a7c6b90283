#include <fmt/format.h>

#include <tuple>

#include "engine/base/Home.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "standin/Answers.h"
#include "standin/House.h"

namespace standin {
namespace {

constexpr Cents largestDeposit = 1'000'000, largestWithdrawal = 1'000'000;
constexpr size_t pageSize = 12;

enum Payout { Completed, Requested, Authorized, Cancelled, InProgress, Rejected, Processed, Refunded };

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;

struct Deposit {
  int id;
  Cents amount;
  std::string status;
  bool displayed = false;
  long long started = Now(), finished = 0;
};

struct Withdrawal {
  int id;
  Cents amount;
  int status;
  Json what;  // the request's own words, as the history shows them
  long long started = Now();
};

struct Account {
  Player* player;
  std::vector<Deposit> deposits;  // the newest first, as what follows
  std::vector<Withdrawal> withdrawals;
  Json cards = Json::List(), wallets = Json::List();
  std::string code;  // sent to the phone for a withdrawal
  Json round;        // of the game before a withdrawal, while it isn't finished
};

Json Card(int id, const char* brand, const char* first, const char* last) {
  return Json::Object(
      {{"id", id}, {"brand", brand}, {"expMonth", 9}, {"expYear", 2029}, {"firstOne", first}, {"lastFour", last}});
}

// The cashiers: deposits that a card page or a bank ends, withdrawals that wait until they are paid or cancelled, what
// a player keeps for both, and the two chests before a withdrawal.
class Payments {
 public:
  explicit Payments(House& house) : house(house) {}
  Account& Of(Player& player);

  Json Limits() const {
    return Json::Object({{"useWebView", true}, {"max", MoneyNumber(house.market.Sum(largestDeposit))}});
  }
  Json Upsell(const Json& body) const;
  Json StartDeposit(Account& account, const Json& body);
  Json ListDeposits(const Account& account, const Json& body) const;
  Json BankLink(Account& account, const Visit& visit);
  std::string CardPage(const std::string& id) const;
  std::string End(const std::string& id, const std::string& form);

  Json StartWithdrawal(Account& account, const Json& body);
  Json ListWithdrawals(const Account& account, const Json& body) const;
  Json Cancel(Account& account, const std::string& id);
  Json SendCode(Account& account);

  Json PlayChests(Account& account, const Json& body);
  Json FinishChests(Account& account);

 private:
  void Remember(Account& account) const;
  Json Balance(const Account& account) const {
    return Json::Object({{"playerBalance", house.games.Balance(*account.player)}});
  }

  House& house;
  int ids = 7000, rounds = 0;
  std::deque<Account> accounts;
};

size_t From(const Json& body) { return size_t(std::max(0LL, body["intervalFirstIndex"].Int())); }

std::string ReadPage(const char* name, const Answers::Values& values = {}) {
  Json text = engine::ReadFile(engine::ProjectHome() / "standin/pages" / name).value_or("");
  return Answers::Fill(text, values).Text();
}

template <class List, class Write> Json Paged(const List& list, size_t from, Write write) {
  Json part = Json::List();
  size_t end = std::min(list.size(), from + pageSize);
  for (size_t i = from; i < end; ++i) part.Add(write(list[i]));
  return Json::Object({{"transactions", std::move(part)},
                       {"paginationEnabled", true},
                       {"intervalFirstIndex", from},
                       {"lastRecordIndex", end},
                       {"hasNext", end < list.size()}});
}

Account& Payments::Of(Player& player) {
  auto found = std::ranges::find(accounts, &player, &Account::player);
  if (found != accounts.end()) return *found;
  accounts.push_back({.player = &player});
  if (!player.demo) Remember(accounts.back());
  return accounts.back();
}

// A member has been here before.
void Payments::Remember(Account& account) const {
  constexpr Cents sums[] = {5000, 2000, 1250, 10000, 500, 7500, 2000};
  constexpr const char* ends[] = {"COMPLETED", "COMPLETED", "FAILED", "COMPLETED", "EXPIRED"};
  for (int i = 0; i < 31; ++i) {
    long long then = Now() - (i + 1) * 2 * day - i * 37 * minute;
    account.deposits.push_back({900 - i, house.market.Sum(sums[i % 7]), ends[i % 5], true, then, then + 3 * minute});
  }
  const Json ways[] = {
      Json::Object({{"type", "card"}, {"creditCard", Card(1, "visa", "4", "4242")}}),
      Json::Object({{"type", "wallet"}, {"wallet", "0000000000000000000012345678"}}),
      Json::Object({{"type", "phone"}, {"phoneNumber", "375291234567"}, {"phoneProvider", "mts"}}),
      Json::Object({{"type", "erip"},
                    {"data", R"({"eripBankId":"bank-oak","serviceId":"101","eripData":[{"name":"IBAN",)"
                             R"("value":"BY20OAKB30140000000000000001"}]})"}}),
      Json::Object({{"type", "cash"}, {"code", "48203911"}}),
  };
  constexpr int states[] = {Completed, Completed, Rejected, Completed, Cancelled, Processed, Refunded};
  const int known = house.market.Lacks("/api/v2/payments/erip/checkCustomerData") ? 1 : 5;  // cards are everywhere
  for (int i = 0; i < 15; ++i)
    account.withdrawals.push_back({500 - i, house.market.Sum(std::max<Cents>(sums[(i + 3) % 7] / 2, 2000)),
                                   states[i % 7], ways[i % known], Now() - (i + 32) * day - i * 53 * minute});
  account.cards = Json::List({Card(1, "visa", "4", "4242"), Card(2, "mastercard", "5", "5454")});
  account.wallets = Json::List({"0000000000000000000012345678", "0000000000000000000087654321"});
}

// ---- in

Json Payments::Upsell(const Json& body) const {
  Cents amount = ReadCents(body["amount"]);
  if (amount < house.market.Sum(5000) || amount >= house.market.Sum(10000))
    return Json::Object({{"upsell", Json::List()}});
  Json offer = Json::Object({{"id", 1},
                             {"header", "Больше за " + house.market.Text("100")},
                             {"headerEng", "More for " + house.market.Text("100")},
                             {"description",
                              "Подарок приходит, как только платёж прошёл. Фриспины действуют три дня в игре Brellow. "
                              "Предложение можно использовать один раз."},
                             {"descriptionEng",
                              "The present comes as soon as the payment has gone through. The free spins stay for "
                              "three days, in Brellow. The offer counts once."},
                             {"startDate", std::to_string(Now() - 5 * day)},
                             {"finishDate", std::to_string(Now() + 2 * day + 5 * hour)},
                             {"depositAmount", house.market.Sum("100")},
                             {"prizeDescription", "50 фриспинов"},
                             {"prizeDescriptionEng", "50 free spins"}});
  return Json::Object({{"upsell", Json::List({offer})}});
}

Json Payments::StartDeposit(Account& account, const Json& body) {
  Cents amount = ReadCents(body["amount"]);
  if (amount <= 0 || amount > house.market.Sum(largestDeposit)) throw Refusal(400, "PURCHASE_ERROR");
  account.deposits.insert(account.deposits.begin(), {++ids, amount, "IN_PROGRESS"});
  return Json::Object({{"id", std::to_string(ids)}});
}

Json Payments::ListDeposits(const Account& account, const Json& body) const {
  return Paged(account.deposits, From(body), [](const Deposit& one) {
    Json json = Json::Object({{"id", one.id},
                              {"amount", MoneyNumber(one.amount)},
                              {"displayed", one.displayed},
                              {"status", one.status},
                              {"startTime", std::to_string(one.started)}});
    if (one.finished) json.Set("finishTime", std::to_string(one.finished));
    return json;
  });
}

// A bank shows the same kind of page; the deposit begins when the player asks for the way there.
Json Payments::BankLink(Account& account, const Visit& visit) {
  std::string id = StartDeposit(account, visit.body)["id"].Text();
  return Json::Object({{"url", house.home + "/api/v2/payments/purchase?transactionId=" + id}});
}

std::string Payments::CardPage(const std::string& id) const {
  for (const Account& account : accounts)
    for (const Deposit& one : account.deposits)
      if (std::to_string(one.id) == id && one.status == "IN_PROGRESS")
        return ReadPage("Pay.html", [&](std::string_view name) {
          return Json(name == "amount" ? house.market.Write(one.amount) : id);
        });
  throw Refusal(404, "PURCHASE_TRANSACTION_NOT_FOUND");
}

// What the bank says to a card. Two are there to try it: all others are good.
const std::pair<const char*, std::pair<const char*, const char*>> badCards[] = {
    {"0002", {"FAILED", "Банк отклонил карту. Деньги не списаны.<br>The bank declined the card. Nothing was taken."}},
    {"0069", {"EXPIRED", "Время на оплату вышло.<br>The time to pay is over."}}};

std::string Payments::End(const std::string& id, const std::string& form) {
  const char *status = QueryValue(form, "paid") == "no" ? "FAILED" : "COMPLETED", *said = nullptr;
  for (const auto& [end, answer] : badCards)
    if (QueryValue(form, "card").ends_with(end)) std::tie(status, said) = answer;
  for (Account& account : accounts)
    for (Deposit& one : account.deposits) {
      if (std::to_string(one.id) != id || one.status != "IN_PROGRESS") continue;
      one.status = status;
      one.finished = Now();
      if (one.status != "COMPLETED") break;
      house.Deposit(*account.player, one.amount);
      int cards = int(account.cards.Size());
      if (cards < 3) account.cards.Add(Card(ids, cards % 2 ? "belkart" : "visa", cards % 2 ? "9" : "4", id.c_str()));
      house.Log("A deposit of " + MoneyText(one.amount) + " has come in");
    }
  if (said) return ReadPage("Ended.html", [&](std::string_view) { return Json(said); });
  return R"(<meta http-equiv="refresh" content="0; url=/api/v2/payments/purchase/Close.html">)";
}

// ---- out

Json Payments::StartWithdrawal(Account& account, const Json& body) {
  Cents amount = ReadCents(body["amount"]);
  std::string type = body["type"].Text();
  if (std::ranges::find(account.withdrawals, int(Requested), &Withdrawal::status) != account.withdrawals.end())
    throw Refusal(400, "ONGOING_WITHDRAW_EXISTS");
  if (amount <= 0 || amount > house.market.Sum(largestWithdrawal) || amount > account.player->balance)
    throw Refusal(400, "WITHDRAW_AMOUNT_OUTSIDE_LIMITS");
  Json what = Json::Object({{"type", type}});
  if (type == "card") {
    auto card = std::ranges::find_if(account.cards.Items(),
                                     [&](const Json& one) { return one["id"].Text() == body["creditCardId"].Text(); });
    if (card == account.cards.Items().end()) throw Refusal(400, "CREDIT_CARD_NOT_FOUND");
    what.Set("creditCard", *card);
  }
  if (body.Has("wallet")) what.Set("wallet", body["wallet"]);
  if (body.Has("phone")) {
    what.Set("phoneNumber", body["phone"]);
    what.Set("phoneProvider", body["phoneProvider"]);
  }
  if (type == "cash") what.Set("code", std::to_string(48200000 + ids));
  if (type == "erip")
    what.Set("data", Json::Object({{"eripData", body["eripData"]},
                                   {"serviceId", body["eripServiceId"]},
                                   {"eripBankId", body["eripBankId"]}})
                         .Write());
  bool wrongCode = body.Has("winId") && (account.code.empty() || body["verificationCode"].Text() != account.code);
  if (!wrongCode) account.code.clear();  // it serves once
  if (wrongCode) what.Set("statusReason", "INCORRECT_VERIFICATION_CODE");
  else account.player->balance -= amount;
  account.withdrawals.insert(account.withdrawals.begin(), {++ids, amount, wrongCode ? Refunded : Requested, what});
  return Balance(account);
}

Json Payments::ListWithdrawals(const Account& account, const Json& body) const {
  Cents month = 0;
  for (const Withdrawal& one : account.withdrawals)
    if (one.started > Now() - 30 * day && one.status != Cancelled && one.status != Refunded) month += one.amount;
  Json page = Paged(account.withdrawals, From(body), [](const Withdrawal& one) {
    Json json = one.what;
    json.Set("id", one.id);
    json.Set("amount", MoneyNumber(one.amount));
    json.Set("status", one.status);
    json.Set("startTime", std::to_string(one.started));
    json.Set("autoWithdrawTime", std::to_string(one.started + 2 * hour));
    return json;
  });
  page.Set("monthSumAmount", MoneyNumber(month));
  page.Set("autoWithdrawEnabled", true);
  return page;
}

Json Payments::Cancel(Account& account, const std::string& id) {
  for (Withdrawal& one : account.withdrawals) {
    if (std::to_string(one.id) != id || one.status != Requested) continue;
    one.status = Cancelled;
    account.player->balance += one.amount;
    return Balance(account);
  }
  throw Refusal(404, "WITHDRAW_TRANSACTION_NOT_FOUND");
}

Json Payments::SendCode(Account& account) {
  account.code = std::to_string(10000 + ++ids % 90000);
  house.Log("The code sent to the phone is " + account.code);
  return Json::Object({{"winId", std::to_string(ids)}, {"minSymbolsCount", 5}, {"maxSymbolsCount", 5}});
}

// ---- two chests

// One wins, the next one doesn't.
Json Payments::PlayChests(Account& account, const Json& body) {
  Cents bet = ReadCents(body["bet"]);
  if (!account.round.IsNull()) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
  if (bet <= 0 || bet > account.player->balance) throw Refusal(400, "MONEY_NOT_ENOUGH");
  account.player->balance -= bet;
  Cents prize = rounds++ % 2 == 0 ? 2 * bet : 0;
  account.round = Json::Object({{"betAmount", MoneyNumber(bet)}, {"playPrize", MoneyNumber(prize)}});
  Json answer = account.round;
  answer.Set("playerBalance", house.games.Balance(*account.player));
  return answer;
}

Json Payments::FinishChests(Account& account) {
  if (account.round.IsNull()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  account.player->balance += ReadCents(std::exchange(account.round, Json())["playPrize"]);
  return Balance(account);
}

Json Chests(const Account& account, const Market& market) {
  Json bets = Json::List();
  for (int bet : {1, 5, 10, 25, 50, 100, 250}) bets.Add(Json::Object({{"id", bet}, {"amount", market.Sum(bet)}}));
  return Json::Object({{"bets", bets}, {"locked", false}, {"started", !account.round.IsNull()}});
}

// ---- the routes, of both markets

using Say = std::function<Json(Payments& desk, Account& account, Visit& visit)>;

Json SayLimits(Payments& desk, Account&, Visit&) { return desk.Limits(); }

Json SayDeposits(Payments& desk, Account& account, Visit& visit) { return desk.ListDeposits(account, visit.body); }

Json Start(Payments& desk, Account& account, Visit& visit) { return desk.StartDeposit(account, visit.body); }

Json MarkDisplayed(Payments&, Account& account, Visit& visit) {
  for (Deposit& one : account.deposits) one.displayed |= std::to_string(one.id) == visit.body["transactionId"].Text();
  return Json::Object();
}

Json SayBooks(Account& account, const char* name, const std::string& gone = {}) {
  Json& items = std::string_view(name) == "cards" ? account.cards : account.wallets;
  std::erase_if(items.Items(),
                [&](const Json& one) { return !gone.empty() && (one.IsObject() ? one["id"] : one).Text() == gone; });
  return Json::Object({{name, items}});
}

const std::vector<std::pair<const char*, Say>>& Routes() {
  static const std::vector<std::pair<const char*, Say>> routes = {
      {"GET purchase/configuration", SayLimits},
      {"GET nig/purchase/paystack/configuration", SayLimits},
      {"POST purchase/transactions", SayDeposits},
      {"POST nig/purchase/transactions", SayDeposits},
      {"POST purchase/transaction/start", Start},
      {"POST nig/purchase/coralpay/transactions/start", Start},
      {"POST purchase/transaction/displayed", MarkDisplayed},
      {"POST nig/purchase/transactions/displayed", MarkDisplayed},
      {"POST url/full", [](auto& desk, auto& account, auto& visit) { return desk.BankLink(account, visit); }},
      {"POST url/short", [](auto& desk, auto& account, auto& visit) { return desk.BankLink(account, visit); }},
      {"POST withdraw/transactions",
       [](auto& desk, auto& account, auto& visit) { return desk.ListWithdrawals(account, visit.body); }},
      {"POST withdraw/transactions/start",
       [](auto& desk, auto& account, auto& visit) { return desk.StartWithdrawal(account, visit.body); }},
      {"DELETE withdraw/transactions/*",
       [](auto& desk, auto& account, auto& visit) { return desk.Cancel(account, visit.stars[0]); }},
      {"GET cards", [](auto&, auto& account, auto&) { return SayBooks(account, "cards"); }},
      {"POST cards/*/delete",
       [](auto&, auto& account, auto& visit) { return SayBooks(account, "cards", visit.stars[0]); }},
      {"GET wallets", [](auto&, auto& account, auto&) { return SayBooks(account, "wallets"); }},
      {"POST wallets/*/delete",
       [](auto&, auto& account, auto& visit) { return SayBooks(account, "wallets", visit.stars[0]); }},
      {"POST ipay/sendVerificationCode", [](auto& desk, auto& account, auto&) { return desk.SendCode(account); }},
      {"POST erip/checkCustomerData", [](auto&, auto&, auto& visit) {  // who has six zeros in his number is known
         bool known = visit.body["eripData"][0]["value"].Text().find("000000") != std::string::npos;
         if (!known) return Json::Object({{"responseCode", "deny"}});
         return Json::Object(
             {{"responseCode", "allow"}, {"fio", "Петров Иван Сергеевич"}, {"address", "Минск"}, {"addInfo", ""}});
       }}};
  return routes;
}

const bool isOpen = House::Open([](House& house) {
  auto desk = std::make_shared<Payments>(house);
  auto answer = [&](std::string route, Say say) {
    house.Answer(route, [desk, say](Visit& visit) { return say(*desk, desk->Of(*visit.player), visit); });
  };
  for (const auto& [route, say] : Routes()) answer(engine::Replace(route, " ", " /api/v2/payments/"), say);
  answer("POST /api/v2/upsell/check", [](Payments& desk, Account&, Visit& visit) { return desk.Upsell(visit.body); });
  for (const char* route : {"POST /api/v2/payments/url/sendSms", "POST /api/v2/payments/url/sendPush"})
    house.Answer(route, [&house](Visit& visit) {
      house.Log("The link sent to the phone is " + visit.body["url"].Text());
      return Json::Object();
    });

  auto cardPage = [desk](const Call& call) { return desk->CardPage(QueryValue(call.query, "transactionId")); };
  house.Page("GET /api/v2/payments/purchase", cardPage);
  house.Page("GET /api/v2/payments/nig/purchase/paystack/transactions/", cardPage);
  house.Page("GET /api/v2/payments/purchase/Close.html", [](const Call&) { return ReadPage("Close.html"); });
  house.Page("POST /api/v2/payments/purchase/pay", [desk](const Call& call) {
    return desk->End(QueryValue(call.query, "transactionId"), call.query + "&" + call.body);
  });

  answer("GET /api/v2/lobby/withdrawal_game",
         [&house](Payments&, Account& account, Visit&) { return Chests(account, house.market); });
  answer("POST /api/v2/withdrawalGame/play",
         [](Payments& desk, Account& account, Visit& visit) { return desk.PlayChests(account, visit.body); });
  answer("POST /api/v2/withdrawalGame/finish",
         [](Payments& desk, Account& account, Visit&) { return desk.FinishChests(account); });
  answer("GET /api/v2/withdrawalGame/recover", [](Payments&, Account& account, Visit&) {
    if (account.round.IsNull()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
    return account.round;
  });
  house.Add("GET /api/v2/lobby", [](Visit&, Json& lobby) {
    if (lobby["games"].IsArray())
      lobby.At("games").Add(Json::Object({{"name", "WITHDRAWAL_GAME"}, {"locked", false}, {"statuses", Json::List()}}));
  });
  house.AddToBalance([](const Player& player, Json& balance) { balance.Set("prize", MoneyNumber(player.balance)); });
});

}  // namespace
}  // namespace standin
