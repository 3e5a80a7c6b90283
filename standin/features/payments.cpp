/*
 * Moves money into and out of a player's balance: deposits, withdrawals and a small round of
 * double or nothing. A deposit begins as IN_PROGRESS, either when the client starts it or when it
 * asks for a bank link or a wallet page, and it ends once, through the pay page or by running out.
 * A withdrawal takes the money at once and then advances by timers, unless the player takes it
 * back in time. Payments itself holds only the house; the lists, the code and the open round stand
 * in what the player keeps.
 */
#include <tuple>

#include "engine/base/Home.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/House.h"

// The cashiers: deposits that a card page, a bank or a wallet ends, withdrawals that are looked at and paid out within
// minutes, what a player keeps for both, and the two chests before a withdrawal. In his kept "deposits" and
// "withdrawals" the newest come first.
namespace standin {
namespace {

// In cents and before the market's conversion: offered is 100.00, the two limits are 10,000.00.
// Each has to go through house.market.Sum before it is compared with a player's amount.
constexpr Cents largestDeposit = 1'000'000, largestWithdrawal = 1'000'000, offered = 100'00;
constexpr size_t pageSize = 12;

// The numbers themselves are kept in the records and sent to clients, from Completed = 0 to
// Refunded = 7, so the order must not change. A withdrawal goes from Requested to InProgress to
// Completed. Cancelled is one that the player took back, Refunded one with a wrong code.
enum Payout { Completed, Requested, Authorized, Cancelled, InProgress, Rejected, Processed, Refunded };

constexpr const char* walletNumber = "0000000000000000000012345678";  // of the wallet app that everybody pays with

constexpr long long minute = 60'000, hour = 60 * minute, day = 24 * hour;

// Keeps only the first digit and the last four of the number: 4242424242424242 becomes visa with
// "4" and "4242". It needs at least four characters, since size() - 4 would wrap around below
// that; End sees to this before it calls.
Json Card(long long id, const std::string& number) {
  const char* brand = number[0] == '4' ? "visa" : number[0] == '5' ? "mastercard" : "belkart";
  return Json::Object({{"id", id},
                       {"brand", brand},
                       {"expMonth", 9},
                       {"expYear", 2029},
                       {"firstOne", number.substr(0, 1)},
                       {"lastFour", number.substr(number.size() - 4)}});
}

// Compares ids as text, so that a number in a record matches an id from a path or a body. The
// pointer leads into the list itself: changes through it last, but it must not be used once the
// list has grown or shrunk.
Json* WithId(Json& list, const std::string& id) {
  auto found = std::ranges::find(list.Items(), id, [](const Json& one) { return one["id"].Text(); });
  return found == list.Items().end() ? nullptr : &*found;
}

// As the cashier calls a way to pay, or one of its banks: {"ru": "Ваш банк", "en": "Your bank"}.
Json NameOf(std::string_view type, const std::string& bank = {}) {
  // The result is more than a label: it is kept as the "payer" of a deposit, and a null there
  // means a card. So type has to be one that the file lists. An unknown bank gives the name of the
  // way itself.
  const Json answers = ReadJsonFile(engine::ProjectHome() / "standin/answers/payments.json");
  for (const Json& way : answers["$config"]["purchase"]["systems"].Items()) {
    if (way["type"].Text() != type) continue;
    for (const Json& one : way["view"]["banks"].Items())
      if (one["id"].Text() == bank) return one["name"];
    return way["name"];
  }
  return {};
}

// A negative index would turn into a huge size_t, so it counts as 0.
size_t From(const Json& body) { return size_t(std::max(0LL, body["intervalFirstIndex"].Int())); }

// Of 31 records, from = 24 gives the last 7: end is the smaller of 31 and 36, and hasNext is
// false. lastRecordIndex lies one past the last record, so the next page can begin there. A from
// beyond the end gives an empty page and no error.
Json Paged(const Json& list, size_t from) {
  Json part = Json::List();
  size_t end = std::min(list.Size(), from + pageSize);
  for (size_t i = from; i < end; ++i) part.Add(list[i]);
  return Json::Object({{"transactions", std::move(part)},
                       {"paginationEnabled", true},
                       {"intervalFirstIndex", from},
                       {"lastRecordIndex", end},
                       {"hasNext", end < list.Size()}});
}

class Payments {
 public:
  explicit Payments(House& house) : house(house) {}
  void Join(Player& player) const;

  Json Limits(Visit&) {
    return Json::Object({{"useWebView", true}, {"max", MoneyNumber(house.market.Sum(largestDeposit))}});
  }
  Json Offer(Visit& visit);
  void GiveOffered(Player& player, Cents amount) const;
  // Each call begins a new deposit, with no payer, which marks it as one by card. BankLink and
  // WalletPage go through Ask instead and may find one that is already waiting.
  Json Start(Visit& visit) {
    return Json::Object({{"id", std::to_string(Begin(*visit.player, ReadCents(visit.body["amount"]), {}))}});
  }
  Json ListDeposits(Visit& visit) { return Paged(visit.player->kept["deposits"], From(visit.body)); }
  Json MarkDisplayed(Visit& visit);
  Json BankLink(Visit& visit);
  std::string PayPage(const std::string& id) const;
  std::string WalletPage(const Call& call);
  std::string End(const std::string& id, const std::string& form);
  void RunOut(Player& player, const Json& id) const;

  Json Withdraw(Visit& visit);
  Json ListWithdrawals(Visit& visit);
  Json Cancel(Visit& visit);
  Json SendCode(Visit& visit);
  void PayOut(Player& player, const Json& id) const;
  Json ListCards(Visit& visit) { return Book(visit, "cards"); }
  Json ListWallets(Visit& visit) { return Book(visit, "wallets"); }

  Json TellChests(Visit& visit);
  Json PlayChests(Visit& visit);
  Json FinishChests(Visit& visit);
  Json RecoverChests(Visit& visit);

 private:
  long long Begin(Player& player, Cents amount, const Json& payer);  // none: a card
  std::string Ask(Player& player, Cents amount, const Json& payer);
  void Remember(Player& player) const;
  static Json Book(Visit& visit, const char* name);
  Json* Waiting(const std::string& id, Player** whose = nullptr) const;
  Json Balance(const Player& player) const { return Json::Object({{"playerBalance", house.games.Balance(player)}}); }

  House& house;
};

// One player has been here before.
void Payments::Join(Player& player) const {
  // Set for new players as well, so that the list routes have an empty list to answer with.
  for (const char* list : {"deposits", "withdrawals", "cards", "wallets"}) player.kept.Set(list, Json::List());
  // Offer counts seven days back from this for its startDate, so the offer seems to have begun
  // four days and 19 hours before he joined.
  player.kept.Set("offerEnds", house.Now() + 2 * day + 5 * hour);
  if (player.userId == 2001) Remember(player);
}

void Payments::Remember(Player& player) const {
  // The lists have 7 and 5 entries, so the same two places meet again only after 35 deposits, more
  // than the 31 made here.
  constexpr Cents sums[] = {5000, 2000, 1250, 10000, 500, 7500, 2000};
  constexpr const char* ends[] = {"COMPLETED", "COMPLETED", "FAILED", "COMPLETED", "EXPIRED"};
  // i goes back in time, so appending keeps the newest first. i = 0 lies two days back with id
  // 900; i = 30 lies 62 days and 18.5 hours back with id 870.
  for (int i = 0; i < 31; ++i) {
    long long then = house.Now() - (i + 1) * 2 * day - i * 37 * minute;
    player.kept.At("deposits")
        .Add(Json::Object({{"id", 900 - i},
                           {"amount", MoneyNumber(house.market.Sum(sums[i % 7]))},
                           {"displayed", true},
                           {"status", ends[i % 5]},
                           {"startTime", std::to_string(then)},
                           {"finishTime", std::to_string(then + 3 * minute)}}));
  }
  const Json ways[] = {
      Json::Object({{"type", "card"}, {"creditCard", Card(1, "4242424242424242")}}),
      Json::Object({{"type", "wallet"}, {"wallet", walletNumber}}),
      Json::Object({{"type", "phone"}, {"phoneNumber", "375291234567"}, {"phoneProvider", "mts"}}),
      Json::Object({{"type", "erip"},
                    {"data", R"({"eripBankId":"bank-oak","serviceId":"101","eripData":[{"name":"IBAN",)"
                             R"("value":"BY20OAKB30140000000000000001"}]})"}}),
      Json::Object({{"type", "cash"}, {"code", "48203911"}}),
  };
  constexpr int states[] = {Completed, Completed, Rejected, Completed, Cancelled, Processed, Refunded};
  const int known = house.market.Lacks("/api/v2/payments/erip/checkCustomerData") ? 1 : 5;  // cards are everywhere
  // The newest of these lies 32 days back, outside the 30 days that ListWithdrawals adds up, so
  // the month begins at zero.
  for (int i = 0; i < 15; ++i) {
    Json one = ways[i % known];
    long long then = house.Now() - (i + 32) * day - i * 53 * minute;
    // Half of a deposit's sum, but at least 20.00 before the conversion: i = 0 takes sums[3] and
    // gives 50.00, while i = 1 takes sums[4], whose half is only 2.50, and gives 20.00.
    one.Set("id", 500 - i)
        .Set("amount", MoneyNumber(house.market.Sum(std::max<Cents>(sums[(i + 3) % 7] / 2, 2000))))
        .Set("status", states[i % 7])
        .Set("startTime", std::to_string(then))
        .Set("autoWithdrawTime", std::to_string(then + 2 * hour));
    player.kept.At("withdrawals").Add(one);
  }
  player.kept.Set("cards", Json::List({Card(1, "4242424242424242"), Card(2, "5454545454545454")}));
  player.kept.Set("wallets", Json::List({walletNumber, "0000000000000000000087654321"}));
}

// ---- in

// It counts once, until its time is over.
Json Payments::Offer(Visit& visit) {
  // Meant for whoever is about to pay at least half of the offered sum but not all of it: before
  // conversion, 50.00 and 99.99 see the offer, 49.99 and 100.00 don't. Nothing is noted here;
  // GiveOffered decides for itself later.
  const Json& kept = visit.player->kept;
  Cents amount = ReadCents(visit.body["amount"]);
  if (amount < house.market.Sum(offered / 2) || amount >= house.market.Sum(offered) || kept["offerTaken"].Bool() ||
      kept["offerEnds"].Int() <= house.Now())
    return Json::Object({{"upsell", Json::List()}});
  const std::string sum = house.market.Write(house.market.Sum(offered));
  Json offer = Json::Object({{"id", 1},
                             {"header", "Больше за " + sum},
                             {"headerEng", "More for " + sum},
                             {"description",
                              "Подарок приходит, как только платёж прошёл: вращения ждут на странице колёс. "
                              "Предложение можно использовать один раз."},
                             {"descriptionEng",
                              "The present comes as soon as the payment has gone through: the spins wait on the page "
                              "of the wheels. The offer counts once."},
                             {"startDate", std::to_string(kept["offerEnds"].Int() - 7 * day)},
                             {"finishDate", kept["offerEnds"].Text()},
                             {"depositAmount", MoneyNumber(house.market.Sum(offered))},
                             {"prizeDescription", "10 вращений колеса"},
                             {"prizeDescriptionEng", "10 wheel spins"}});
  return Json::Object({{"upsell", Json::List({offer})}});
}

void Payments::GiveOffered(Player& player, Cents amount) const {
  // Whether the offer was ever shown doesn't matter: a deposit of the full sum within the time is
  // enough. A smaller one returns before the mark is set and so doesn't use the offer up.
  if (amount < house.market.Sum(offered) || player.kept["offerEnds"].Int() <= house.Now()) return;
  // exchange sets the mark and hands back what stood there, so only the first call finds something
  // other than true. The mark is in place before the present is given.
  if (std::exchange(player.kept.At("offerTaken"), true) != Json(true)) house.Give(player, {"WHEEL_OF_FORTUNE", 10});
}

// The largest sum itself still passes; zero, less or more is refused before anything is written.
// The deposit only waits from here on, and End is what hands the money to the house.
long long Payments::Begin(Player& player, Cents amount, const Json& payer) {
  if (amount <= 0 || amount > house.market.Sum(largestDeposit)) throw Refusal(400, "PURCHASE_ERROR");
  const long long id = house.NextId();
  auto& list = player.kept.At("deposits").Items();
  // Goes to the front, because Paged cuts the list as it stands and clients expect the newest
  // first.
  list.insert(list.begin(), Json::Object({{"id", id},
                                          {"amount", MoneyNumber(amount)},
                                          {"displayed", false},
                                          {"status", "IN_PROGRESS"},
                                          {"startTime", std::to_string(house.Now())}}));
  // Without a payer the field is left out, and End takes its absence for a card.
  if (!payer.IsNull()) list.front().Set("payer", payer);
  // Nothing calls this timer off when the deposit ends sooner; RunOut sees from the status that
  // there is nothing left to do.
  house.At(house.Now() + 10 * minute, player, "deposit runs out", id);
  return id;
}

// Whoever asks the same payer for the same sum again still pays once.
std::string Payments::Ask(Player& player, Cents amount, const Json& payer) {
  // Both payer and sum have to match, so 20.00 through another bank begins a second deposit. The
  // one that is found again keeps its first deadline: the ten minutes are not extended.
  for (const Json& one : player.kept["deposits"].Items())
    if (one["status"].Text() == "IN_PROGRESS" && one["payer"] == payer && ReadCents(one["amount"]) == amount)
      return one["id"].Text();
  return std::to_string(Begin(player, amount, payer));
}

// Only a waiting deposit expires; COMPLETED and FAILED stay as they are. Afterwards Waiting no
// longer finds it, so a page that is still open can't pay it late.
void Payments::RunOut(Player& player, const Json& id) const {
  Json* one = WithId(player.kept.At("deposits"), id.Text());
  if (one && (*one)["status"].Text() == "IN_PROGRESS")
    one->Set("status", "EXPIRED").Set("finishTime", std::to_string(house.Now()));
}

Json Payments::MarkDisplayed(Visit& visit) {
  // An unknown transaction changes nothing and gets the same empty answer.
  if (Json* one = WithId(visit.player->kept.At("deposits"), visit.body["transactionId"].Text()))
    one->Set("displayed", true);
  return Json::Object();
}

// The deposit begins when the player asks for the way to his bank.
Json Payments::BankLink(Visit& visit) {
  // The bank's name becomes the payer, so asking again for the same bank and sum gives the same
  // link while the deposit waits. The link leads to PayPage.
  const std::string id =
      Ask(*visit.player, ReadCents(visit.body["amount"]), NameOf("ERIP", visit.body["bankId"].Text()));
  return Json::Object({{"url", house.home + "/api/v2/payments/purchase?transactionId=" + id}});
}

// The pay page knows the transaction but not the player, so all accounts are searched. Only
// deposits IN_PROGRESS are found, and that is what lets each be ended just once. whose is left
// untouched when nothing is found, so look at the result first.
Json* Payments::Waiting(const std::string& id, Player** whose) const {
  Json* found = nullptr;
  house.accounts.ForEach([&](Player& player) {
    Json* one = WithId(player.kept.At("deposits"), id);
    if (!one || (*one)["status"].Text() != "IN_PROGRESS") return;
    found = one;
    if (whose) *whose = &player;
  });
  return found;
}

// A bank and a wallet know who pays: only a card has to be told.
std::string Payments::PayPage(const std::string& id) const {
  const Json* one = Waiting(id);
  if (!one) throw Refusal(404, "PURCHASE_TRANSACTION_NOT_FOUND");
  // The page asks for its values by name: the sum and the id come from the deposit, other names
  // from the payer's name, such as "ru" and "en". A card has no payer to take them from.
  return ReadPage("Pay.html", [&](std::string_view name) {
    if (name == "amount") return Json(house.market.Write(ReadCents((*one)["amount"])));
    return name == "id" ? Json(id) : (*one)["payer"][name];
  });
}

// Whoever scans the code pays with his phone, and the player's client hears of it. A terminal takes money there, too.
std::string Payments::WalletPage(const Call& call) {
  // Opening the page is what begins the deposit, so a reload has to go through Ask to find the
  // same one again. An address without "way" means OPLATI.
  Player* player = house.accounts.WithId(int(engine::ParseWhole(QueryValue(call.query, "player")).value_or(0)));
  if (!player) throw Refusal(404, "PLAYER_UNKNOWN");
  const std::string way = QueryValue(call.query, "way");
  return PayPage(Ask(*player, ReadCents(Json(QueryValue(call.query, "amount"))), NameOf(way.empty() ? "OPLATI" : way)));
}

// What the bank says to a card. Two are there to try it: all others are good.
const std::pair<const char*, std::pair<const char*, const char*>> badCards[] = {
    {"0002", {"FAILED", "Банк отклонил карту. Деньги не списаны.<br>The bank declined the card. Nothing was taken."}},
    {"0069", {"EXPIRED", "Время на оплату вышло.<br>The time to pay is over."}}};

std::string Payments::End(const std::string& id, const std::string& form) {
  // said stays null unless the card is one of badCards, and it decides at the end which page is
  // shown. form is the query and the body joined, so a field may come in either.
  const char *status = QueryValue(form, "paid") == "no" ? "FAILED" : "COMPLETED", *said = nullptr;
  std::string card = QueryValue(form, "card");
  // Spaces go first, so that the endings match: "4000 0000 0000 0002" becomes plain digits that
  // end in 0002.
  std::erase_if(card, [](char letter) { return letter < '0' || letter > '9'; });
  // A match replaces status and text together and so overrules what "paid" says.
  for (const auto& [end, answer] : badCards)
    if (card.ends_with(end)) std::tie(status, said) = answer;
  Player* player = nullptr;
  // Nothing is found when the form comes a second time or after the deposit has run out. Then no
  // money moves, and only a page is shown.
  if (Json* one = Waiting(id, &player)) {
    // The status changes before the money is handed on, so that nothing further down finds this
    // deposit still waiting.
    one->Set("status", status).Set("finishTime", std::to_string(house.Now()));
    const Cents amount = ReadCents((*one)["amount"]);
    const bool isPaid = std::string_view(status) == "COMPLETED", isCard = (*one)["payer"].IsNull();
    // Stands after the look at badCards, which is for what was really typed, and before Card,
    // which needs four digits.
    if (card.size() < 4) card = "4242424242424242";  // as the page suggests
    Json& cards = player->kept.At("cards");
    // A kept card has only its first digit and last four, so these are all that can be compared.
    // Without this check each payment would add the same card again.
    const bool isKnown = std::ranges::any_of(cards.Items(), [&](const Json& known) {
      return card.starts_with(known["firstOne"].Text()) && card.ends_with(known["lastFour"].Text());
    });
    if (isPaid && isCard && !isKnown) cards.Add(Card(house.NextId(), card));
    // Compares whole names, since the name is what Begin kept as payer. AddUnique keeps a second
    // payment from listing the wallet twice.
    if (isPaid && !isCard && (*one)["payer"] == NameOf("OPLATI"))
      AddUnique(player->kept.At("wallets").Items(), walletNumber);
    if (isPaid) house.Deposit(*player, amount);
  }
  if (said) return ReadPage("Ended.html", [&](std::string_view) { return Json(said); });
  return R"(<meta http-equiv="refresh" content="0; url=/api/v2/payments/purchase/Close.html">)";
}

// ---- out

Json Payments::Withdraw(Visit& visit) {
  Player& player = *visit.player;
  const Json& body = visit.body;
  Cents amount = ReadCents(body["amount"]);
  std::string type = body["type"].Text();
  Json& all = player.kept.At("withdrawals");
  // Only a withdrawal that is still Requested blocks the next one; once PayOut has made it
  // InProgress, another may begin.
  for (const Json& one : all.Items())
    if (one["status"].Int() == Requested) throw Refusal(400, "ONGOING_WITHDRAW_EXISTS");
  // This and the search for the card below come before the balance changes, so a refused
  // withdrawal leaves no record and takes nothing.
  if (amount <= 0 || amount > house.market.Sum(largestWithdrawal) || amount > player.balance)
    throw Refusal(400, "WITHDRAW_AMOUNT_OUTSIDE_LIMITS");
  const long long id = house.NextId();
  Json what = Json::Object({{"type", type}});
  if (type == "card") {
    const Json* card = WithId(player.kept.At("cards"), body["creditCardId"].Text());
    if (!card) throw Refusal(400, "CREDIT_CARD_NOT_FOUND");
    what.Set("creditCard", *card);
  }
  if (body.Has("wallet")) what.Set("wallet", body["wallet"]);
  if (body.Has("phone")) {
    what.Set("phoneNumber", body["phone"]);
    what.Set("phoneProvider", body["phoneProvider"]);
  }
  // The id makes the code differ from one withdrawal to the next: id 912 gives 48200912.
  if (type == "cash") what.Set("code", std::to_string(48200000 + id));
  // data is JSON written into a string and not a nested object, the same form that Remember uses.
  if (type == "erip")
    what.Set("data", Json::Object({{"eripData", body["eripData"]},
                                   {"serviceId", body["eripServiceId"]},
                                   {"eripBankId", body["eripBankId"]}})
                         .Write());
  const std::string sent = player.kept["withdrawCode"].Text();
  // The code is looked at only when the client sends a winId. If none is kept then, because none
  // was sent or it has been used, the answer is wrong whatever the body says.
  bool wrongCode = body.Has("winId") && (sent.empty() || body["verificationCode"].Text() != sent);
  // A wrong code still leaves a record, Refunded and with its reason, but it takes no money,
  // starts no timer and keeps the code for another try. In the other case the sum leaves the
  // balance now and not when it is paid out.
  if (wrongCode) what.Set("statusReason", "INCORRECT_VERIFICATION_CODE");
  else player.balance -= amount;
  // The three minutes of autoWithdrawTime are the two timers together: one minute until PayOut
  // first runs, two more until it completes.
  what.Set("id", id)
      .Set("amount", MoneyNumber(amount))
      .Set("status", int(wrongCode ? Refunded : Requested))
      .Set("startTime", std::to_string(house.Now()))
      .Set("autoWithdrawTime", std::to_string(house.Now() + 3 * minute));
  all.Items().insert(all.Items().begin(), what);
  if (!wrongCode) {
    player.kept.Remove("withdrawCode");  // it serves once
    house.At(house.Now() + minute, player, "withdrawal", id);
  }
  return Balance(player);
}

// It is looked at, then sent, then it has arrived. Until somebody has looked at it the player can take it back.
void Payments::PayOut(Player& player, const Json& id) const {
  // Runs twice for each withdrawal and tells the step by the status: Requested becomes InProgress
  // and makes the second run due, InProgress becomes Completed. Cancel doesn't stop the timer, so
  // a Cancelled one has to end here, or its money would be both given back and paid out.
  Json* one = WithId(player.kept.At("withdrawals"), id.Text());
  if (!one || (*one)["status"].Int() == Cancelled) return;
  const bool isSent = (*one)["status"].Int() == InProgress;
  one->Set("status", int(isSent ? Completed : InProgress));
  // The balance went down when the withdrawal was asked for; the house hears of the sum only now
  // that it has arrived.
  if (isSent) house.Withdraw(player, ReadCents((*one)["amount"]));
  else house.At(house.Now() + 2 * minute, player, "withdrawal", id);
}

Json Payments::ListWithdrawals(Visit& visit) {
  // Adds up the whole list and not just the page that is returned. Cancelled and Refunded don't
  // count, as that money came back to the player or never left him.
  Cents month = 0;
  const Json& all = visit.player->kept["withdrawals"];
  for (const Json& one : all.Items())
    if (one["startTime"].Int() > house.Now() - 30 * day && one["status"].Int() != Cancelled &&
        one["status"].Int() != Refunded)
      month += ReadCents(one["amount"]);
  return Paged(all, From(visit.body)).Set("monthSumAmount", MoneyNumber(month)).Set("autoWithdrawEnabled", true);
}

Json Payments::Cancel(Visit& visit) {
  Json* one = WithId(visit.player->kept.At("withdrawals"), visit.stars[0]);
  // Only Requested can be taken back, which lasts about a minute. The new status also stops a
  // second call, which would otherwise add the sum to the balance again.
  if (!one || (*one)["status"].Int() != Requested) throw Refusal(404, "WITHDRAW_TRANSACTION_NOT_FOUND");
  one->Set("status", int(Cancelled));
  visit.player->balance += ReadCents((*one)["amount"]);
  return Balance(*visit.player);
}

Json Payments::SendCode(Visit& visit) {
  // Adding 10000 gives five digits with no zero in front, as the two symbol counts in the answer
  // promise. A new code replaces the one before.
  const std::string code = std::to_string(10000 + house.dice.Next(90000));
  visit.player->kept.Set("withdrawCode", code);
  house.Text("Your code for the withdrawal is {0}", code);
  return Json::Object({{"winId", std::to_string(house.NextId())}, {"minSymbolsCount", 5}, {"maxSymbolsCount", 5}});
}

// His cards or wallets, without the one that he deletes.
Json Payments::Book(Visit& visit, const char* name) {
  // The routes that list and those that delete both end here. Without a * in the route stars is
  // empty and nothing is removed. items is a reference, so a removal lasts. Cards are objects with
  // an id, wallets are plain text, hence the two ways to compare.
  Json& items = visit.player->kept.At(name);
  if (!visit.stars.empty())
    std::erase_if(items.Items(),
                  [&](const Json& one) { return (one.IsObject() ? one["id"] : one).Text() == visit.stars[0]; });
  return Json::Object({{name, items}});
}

// ---- two chests

Json Payments::PlayChests(Visit& visit) {
  // The outcome is settled here, before a chest is opened: a bet of 5.00 leaves the balance at
  // once, and playPrize is 10.00 or 0. The round is kept, so a client that went away can fetch it
  // again, and no second one begins until FinishChests has paid this one.
  Player& player = *visit.player;
  Cents bet = ReadCents(visit.body["bet"]);
  if (player.kept["chests"].IsObject()) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
  if (bet <= 0 || bet > player.balance) throw Refusal(400, "MONEY_NOT_ENOUGH");
  player.balance -= bet;
  Json round =
      Json::Object({{"betAmount", MoneyNumber(bet)}, {"playPrize", MoneyNumber(house.dice.Chance(0.5) ? 2 * bet : 0)}});
  player.kept.Set("chests", round);
  return round.Set("playerBalance", house.games.Balance(player));
}

Json Payments::RecoverChests(Visit& visit) {
  if (!visit.player->kept["chests"].IsObject()) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  return visit.player->kept["chests"];
}

Json Payments::FinishChests(Visit& visit) {
  // RecoverChests throws when there is no round, before the balance changes. The prize has to be
  // read before the round is removed; a second call then finds none, so it is paid once.
  visit.player->balance += ReadCents(RecoverChests(visit)["playPrize"]);
  visit.player->kept.Remove("chests");
  return Balance(*visit.player);
}

Json Payments::TellChests(Visit& visit) {
  Json bets = Json::List();
  // id keeps the number from before the market's conversion, amount is what comes out of it.
  for (int bet : {1, 5, 10, 25, 50, 100, 250}) bets.Add(Json::Object({{"id", bet}, {"amount", house.market.Sum(bet)}}));
  return Json::Object({{"bets", bets}, {"locked", false}, {"started", visit.player->kept["chests"].IsObject()}});
}

// ---- the routes, of both markets

// Who has six zeros in his number is known to the bank.
Json CheckCustomer(Visit& visit) {
  // Only the first field of the form counts. Without a match the client gets an ordinary answer
  // that says "deny", not a Refusal.
  if (visit.body["eripData"][0]["value"].Text().find("000000") == std::string::npos)
    return Json::Object({{"responseCode", "deny"}});
  return Json::Object(
      {{"responseCode", "allow"}, {"fio", "Петров Иван Сергеевич"}, {"address", "Минск"}, {"addInfo", ""}});
}

const bool isOpen = House::Open([](House& house) {
  // The handlers below each hold this pointer, so the one desk lives as long as they do.
  auto desk = std::make_shared<Payments>(house);
  const std::string in = "/api/v2/payments/purchase/", other = "/api/v2/payments/nig/purchase/",
                    out = "/api/v2/payments/withdraw/transactions", all = "/api/v2/payments/";
  // The two markets use different paths for the same work, so several handlers stand here twice.
  // What fills a * arrives as stars[0]: Cancel needs it, and Book tells deleting from listing by
  // it.
  house.Answer<Payments>(desk, {{"GET " + in + "configuration", &Payments::Limits},
                                {"GET " + other + "paystack/configuration", &Payments::Limits},
                                {"POST " + in + "transactions", &Payments::ListDeposits},
                                {"POST " + other + "transactions", &Payments::ListDeposits},
                                {"POST " + in + "transaction/start", &Payments::Start},
                                {"POST " + other + "coralpay/transactions/start", &Payments::Start},
                                {"POST " + in + "transaction/displayed", &Payments::MarkDisplayed},
                                {"POST " + other + "transactions/displayed", &Payments::MarkDisplayed},
                                {"POST " + all + "url/full", &Payments::BankLink},
                                {"POST " + all + "url/short", &Payments::BankLink},
                                {"POST " + out, &Payments::ListWithdrawals},
                                {"POST " + out + "/start", &Payments::Withdraw},
                                {"DELETE " + out + "/*", &Payments::Cancel},
                                {"GET " + all + "cards", &Payments::ListCards},
                                {"POST " + all + "cards/*/delete", &Payments::ListCards},
                                {"GET " + all + "wallets", &Payments::ListWallets},
                                {"POST " + all + "wallets/*/delete", &Payments::ListWallets},
                                {"POST " + all + "ipay/sendVerificationCode", &Payments::SendCode},
                                {"POST /api/v2/upsell/check", &Payments::Offer},
                                {"GET /api/v2/lobby/withdrawal_game", &Payments::TellChests},
                                {"POST /api/v2/withdrawalGame/play", &Payments::PlayChests},
                                {"POST /api/v2/withdrawalGame/finish", &Payments::FinishChests},
                                {"GET /api/v2/withdrawalGame/recover", &Payments::RecoverChests}});
  house.Answer("POST " + all + "erip/checkCustomerData", CheckCustomer);
  // Both send the link from the request through house.Text, the way SendCode sends its code.
  for (const char* route : {"url/sendSms", "url/sendPush"})
    house.Answer("POST " + all + route, [&house](Visit& visit) {
      house.Text("Tap to pay: {0}", visit.body["url"].Text());
      return Json::Object();
    });

  auto page = [desk](const Call& call) { return desk->PayPage(QueryValue(call.query, "transactionId")); };
  house.Page("GET /api/v2/payments/purchase", page);
  house.Page("GET " + other + "paystack/transactions/", page);
  house.Page("GET /wallet/pay", [desk](const Call& call) { return desk->WalletPage(call); });
  house.Page("GET " + in + "Close.html", [](const Call&) { return ReadPage("Close.html"); });
  // Query and body are joined so that End finds a field in either; the transaction itself is read
  // from the query alone.
  house.Page("POST " + in + "pay", [desk](const Call& call) {
    return desk->End(QueryValue(call.query, "transactionId"), call.query + "&" + call.body);
  });

  house.Add("POST /api/v2/config", [](Visit& visit, Json& config) {  // a bank account has only who was here before
    if (visit.player->userId == 2001 || !config["withdraw"]["systems"].IsArray()) return;
    std::erase_if(config.At("withdraw").At("systems").Items(),
                  [](const Json& way) { return way["type"].Text() == "accountTransfer"; });
  });
  house.Joined([desk](Player& player) { desk->Join(player); });
  // The present hangs on the house's word that a deposit was made, whichever way it came, which is
  // why GiveOffered checks sum and time itself.
  house.Deposited([desk](Player& player, Cents amount) { desk->GiveOffered(player, amount); });
  // These names must be the ones that Begin, Withdraw and PayOut give to house.At. A name changed
  // in one place only would leave deposits waiting and withdrawals unpaid.
  house.Due("deposit runs out", [desk](Player& player, const Json& id) { desk->RunOut(player, id); });
  house.Due("withdrawal", [desk](Player& player, const Json& id) { desk->PayOut(player, id); });
  house.Add("GET /api/v2/lobby", [](Visit&, Json& lobby) {
    if (lobby["games"].IsArray())
      lobby.At("games").Add(Json::Object({{"name", "WITHDRAWAL_GAME"}, {"locked", false}, {"statuses", Json::List()}}));
  });
  // Whoever is new here has named no account to which money could be transferred.
  house.Add("POST /api/v2/config", [](Visit& visit, Json& config) {
    if (!config["withdraw"]["systems"].IsArray() || (visit.player && visit.player->userId == 2001)) return;
    std::erase_if(config.At("withdraw").At("systems").Items(),
                  [](const Json& way) { return way["type"].Text() == "accountTransfer"; });
  });
  house.AddToBalance([](const Player& player, Json& balance) { balance.Set("prize", MoneyNumber(player.balance)); });
});

}  // namespace
}  // namespace standin
