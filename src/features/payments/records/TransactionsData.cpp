#include "features/payments/records/TransactionsData.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "core/time/FreshTerms.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "engine/motion/Tween.h"
#include "engine/scene/World.h"
#include "services/theme/ColorThemeManager.h"

namespace features::payments {

const std::string& PayInBankIcon::Shown() const {
  auto* theme = GetController<ColorThemeManager>();
  bool isNight = theme && theme->IsNightTheme();
  return (isNight && !Night.empty()) || Day.empty() ? Night : Day;
}

const std::string& LocalizedTextData::Text() const { return GetLocalizedText(Localization::Instance().LanguageCode()); }

Decimal TransactionMethodData::Most(int digits) const {
  Decimal most = Decimal::Parse("1e" + std::to_string(digits > 0 ? digits : 9)).value_or(0) - 1;
  return Range.Max > 0 ? std::min(Range.Max, most) : most;
}

TransactionMethod TransactionsData::Find(std::string_view type) const {
  auto found = std::ranges::find_if(Methods, [&](const TransactionMethod& method) { return method->Type == type; });
  return found == Methods.end() ? nullptr : *found;
}

bool TransactionsData::Renew(const TransactionMethod& chosen) {
  const TransactionMethod now = chosen ? Find(chosen->Type) : nullptr;
  if (!now) return false;
  now->SelectedAmount = chosen->SelectedAmount;
  now->CustomBackPageId = chosen->CustomBackPageId;
  *chosen = *now;
  std::ranges::replace(Methods, now, chosen);
  return true;
}

void TransactionsData::Hide(const std::vector<std::string>& types) {
  std::erase_if(Methods, [&](const TransactionMethod& method) { return Contains(types, method->Type); });
}

void TransactionsData::Keep(const std::function<bool(const TransactionMethodData&)>& isKnown) {
  std::erase_if(Methods, [&](const TransactionMethod& method) {
    if (method->Size == TransactionMethodData::fullWidth || isKnown(*method)) return false;
    MQLogger::LogWarning("This client knows no way to pay " + method->Type + " (" + method->View.Type + ")");
    return true;
  });
}

void TransactionsData::LimitTo(const Decimal& most) {
  if (most <= 0) return;
  for (const TransactionMethod& method : Methods) {
    if (!method->View.IsPage()) continue;
    method->Range.Max = method->Range.Max > 0 ? std::min(method->Range.Max, most) : most;
    std::erase_if(method->View.Amounts, [&](const TransactionAmount& one) { return one.Amount > most; });
  }
}

// The other ways name a payee themselves, or hold a payment link for each amount, as the wallet does. The player would
// pay there without the casino being asked, though either may have changed since these terms came.
void TransactionsData::HideFixedTargets() {
  std::erase_if(Methods, [](const TransactionMethod& method) { return !method->View.IsPage() || method->PaysByLink; });
}

TransactionsData ReadMethods(RemoteConfigParam methods, RemoteConfigParam hidden) {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return Default<TransactionsData>();
  auto data = remote->GetDeserializableJsonValue<TransactionsData>(methods);
  std::erase(data.Methods, nullptr);  // an entry that is none costs only itself
  data.Hide(ReadValue<std::vector<std::string>>(remote->GetJsonValue(hidden)["hiddenSystems"]));
  return data;
}

namespace {

constexpr float longestWait = 10;  // seconds: whoever can't get the newest terms is kept from his money no longer

// The ways to pay are among the remote values. These are usually fetched once, when the client starts; while a cashier
// is open they are fetched again as soon as they are old.
struct CashierTerms : Owner {
  Ref<RemoteConfig> remote;
  FreshTerms terms{[this] { remote->UpdateRemoteValues(); }, 600};
  std::vector<std::function<void()>> waiting;
  Tween patience;

  static CashierTerms& Now() {
    auto& now = World::Current().Service<CashierTerms>();
    auto* remote = GetController<RemoteConfig>();
    if (now.remote == remote) return now;
    now.remote = remote;  // another one since the client has begun anew
    if (!remote) return now;
    remote->RemoteValuesReceived.Subscribe(&now, &CashierTerms::OnValues);
    remote->RemoteValuesErrorReceived.Subscribe(&now, &CashierTerms::Tell);
    if (remote->IsRemoteValuesReceivedOrError()) now.OnValues();
    return now;
  }
  void OnValues() {
    terms.Heard();
    Tell();
  }
  void Tell() {
    patience.Kill();
    for (const auto& then : std::exchange(waiting, {})) then();
  }
};

}  // namespace

void FollowMethods(RemoteConfigParam methods) {
  auto& now = CashierTerms::Now();
  if (!now.remote) return;
  const bool areMissing = now.remote->GetJsonValue(methods)["systems"].Size() == 0;
  if (areMissing && now.terms.AreFresh()) now.remote->UpdateRemoteValues();
  now.terms.Follow();
}

void LeaveMethods() { CashierTerms::Now().terms.Leave(); }

void ListenForTerms() { CashierTerms::Now(); }

bool AreMethodsOld() { return CashierTerms::Now().terms.AreOld(); }

void RenewMethods(std::function<void()> then) {
  auto& now = CashierTerms::Now();
  if (!now.remote) return then();
  now.waiting.push_back(std::move(then));
  now.patience.Kill();
  now.patience = CallLater(&now, longestWait, [&now] { now.Tell(); }, TweenClock::Real);
  now.remote->UpdateRemoteValues();
}

const PayInLocalData* TransactionMethodsConfig::GetTransactionMethodData(std::string_view serverName) const {
  auto found = std::ranges::find(methods, serverName, &PayInLocalData::serverName);
  return found == methods.end() ? nullptr : &*found;
}

TransactionType TransactionMethodsConfig::TypeOf(std::string_view serverName) const {
  const PayInLocalData* known = GetTransactionMethodData(serverName);
  return known ? known->methodType : TransactionType::None;
}

}  // namespace features::payments
