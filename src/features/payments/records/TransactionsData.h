#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/Names.h"
#include "features/payments/records/LocalizedTextData.h"

namespace features::payments {

NAMED_ENUM(TransactionType, None = 0, Card = 1, Erip = 2, Oplati = 3, Phone = 4, AccountTransfer = 5, Qiwi = 6,
           Cash = 7, PhoneWithSms = 8, BankTransfer = 9)

NAMED_ENUM(PayInAmountType, None = 0, Small = 1, Middle = 2, Big = 3, Own = 4)

// The whole part of a number: 59 for 59.5.
inline int WholePart(const Json& number) { return ReadWhole(Json(std::trunc(number.Double())), 0); }

// An amount that the player chose, or may choose.
struct TransactionAmount {
  Decimal Amount = field("amount");
  LocalizedTextData Title = field("title"), Description = field("description");
  std::string ImageLink = field("imageLink");  // its picture; of a wallet app, the link that pays it
  std::string CurrencyName;
  TransactionType MethodType = TransactionType::None;
  PayInAmountType AmountType = PayInAmountType::None;
};

// If the least amount is below 0 the limits aren't shown. A most of 0 means that there is no upper limit.
struct TransactionMethodRange {
  Decimal Min = field("minAmount", -1), Max = field("maxAmount");
  bool IsShown() const { return !Min.IsNegative(); }
  bool Has(const Decimal& amount) const { return amount > 0 && amount >= Min && (Max <= 0 || amount <= Max); }
};

struct PayInBankIcon {
  std::string Day = field("light"), Night = field("dark");
  const std::string& Shown() const;  // by the player's theme; the other where one is missing
};

// One way to tell a bank who the player is there, and the fields it takes.
struct EripBankInputField {
  std::string Type = field("type");
  LocalizedTextData Title = field("title");
};
struct EripBankInputType {
  int ServiceId = WholePart(raw("serviceId"));
  std::vector<EripBankInputField> Fields = field("fields");
};

struct EripBankData {
  std::string BankId = field("id");
  LocalizedTextData Name = field("name");
  LocalizedTextData Commission = field("commissionText");  // what it keeps: no sum is ever worked out from these words
  PayInBankIcon Icon = field("icon");
  std::vector<EripBankInputType> InputTypes = field("inputTypes");
};

struct PayInButtonData {
  LocalizedTextData Name = field("name");
  std::string Link = field("link");
};
struct PayInPopupLink {
  std::string Id = field("id"), Link = field("link");
};

// What the page or the popup of a method shows.
struct TransactionMethodDataView {
  std::string Type = field("type");
  std::vector<TransactionAmount> Amounts = field("amounts");
  LocalizedTextData Title = field("title"), Description = field("description"),
                    CommissionText = field("commissionText");
  LocalizedTextData ButtonText = field("successButtonText"), SelfPurchaseDetails = field("selfPurchaseDetails");
  std::vector<PayInButtonData> Buttons = field("buttons");
  std::vector<EripBankData> Banks = field("banks");
  std::vector<PayInPopupLink> Links = field("links");
  bool OnlyDigits = field("onlyDigits");

  bool IsPage() const { return Type == "PAGE"; }
};

// One way to pay in or out.
struct TransactionMethodData {
  std::string Type = field("type");  // the casino's name of it
  int Size = WholePart(raw("size"));
  LocalizedTextData Name = field("name");
  std::string Icon = field("icon");
  std::optional<double> Commission = maybe("commission");
  std::string CurrencyName = field("currencyName");
  bool WithCents = field("withCents");
  Decimal DefaultAmount = field("defaultAmount");
  int NotificationDelay = WholePart(raw("notificationDelay"));  // seconds
  TransactionMethodRange Range = field("range");
  TransactionMethodDataView View = field("view");

  std::optional<TransactionAmount> SelectedAmount;
  SubPageId CustomBackPageId{};
  bool PaysByLink = false;  // a wallet app: it has a link for each of its amounts, and takes no others

  // The least and the most that can be typed. `digits`: how many an amount may have in this market.
  Decimal Least() const { return Range.Min > 0 ? Range.Min : WithCents ? Decimal(1).DividedBy(100, 2) : Decimal(1); }
  Decimal Most(int digits) const;

  static constexpr int fullWidth = 3;
  bool ShowCommission() const { return Commission && *Commission >= 0; }
};
// The way that the player has chosen is handed on from page to page. The page on which he chooses the amount stores it
// in there, for the pages that follow.
using TransactionMethod = std::shared_ptr<TransactionMethodData>;

struct TransactionMethodsConfig;

struct TransactionsData {
  std::vector<TransactionMethod> Methods = field("systems");
  Decimal MonthLimit = field("monthLimit");  // of withdrawals

  TransactionMethod Find(std::string_view type) const;  // nothing when it isn't offered
  // The way that the player has chosen takes the place of its entry here: it has the new terms then, and keeps his
  // amount. Pages go on with the same record. False if it isn't offered any more.
  bool Renew(const TransactionMethod& chosen);
  void Hide(const std::vector<std::string>& types);
  // Leaves out, with a line in the log, what this client is too old for: the player would only read that it failed.
  // What takes the full width stays: it is there to be read and copied, and can't be chosen.
  void Keep(const std::function<bool(const TransactionMethodData&)>& isKnown);
  void LimitTo(const Decimal& most);  // pages offer no more than this; 0: no limit is known
  // Leaves only ways for which the casino is asked, before each payment, where the money goes.
  void HideFixedTargets();
};

// What the remote configuration offers under `methods` without what it hides under `hidden`.
TransactionsData ReadMethods(RemoteConfigParam methods, RemoteConfigParam hidden);
// Call it when a cashier opens: from then on the ways to pay are asked for each time that they are old, or if they
// never came, until `LeaveMethods`.
void FollowMethods(RemoteConfigParam methods);
void LeaveMethods();
bool AreMethodsOld();
void ListenForTerms();  // whoever listens for new values of the casino hears of them later than `AreMethodsOld`
// Asks for them now. `then` runs when they have come, if the casino can't say them, or after ten seconds.
void RenewMethods(std::function<void()> then);

// Which kind of payment a name of the casino's means, and the page of its own that follows the amount.
struct PayInLocalData {
  std::string serverName = field("serverName");
  TransactionType methodType = field("methodType", TransactionType::None);
  SubPageId subPageId = field("subPageId");
};
struct TransactionMethodsConfig {
  std::vector<PayInLocalData> methods = field("methods");
  const PayInLocalData* GetTransactionMethodData(std::string_view serverName) const;  // nothing: it is newer
  TransactionType TypeOf(std::string_view serverName) const;
};

}  // namespace features::payments
