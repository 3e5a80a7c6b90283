#include "features/payments/records/TransactionsData.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/base/Lists.h"
#include "engine/base/Text.h"
#include "engine/data/Localization.h"
#include "services/text/MoneyText.h"
#include "services/theme/ColorThemeManager.h"

namespace features::payments {

const std::string& PayInBankIcon::Shown() const {
  auto* theme = GetController<ColorThemeManager>();
  bool isNight = theme && theme->IsNightTheme();
  return (isNight && !Night.empty()) || Day.empty() ? Night : Day;
}

const std::string& LocalizedTextData::Text() const { return GetLocalizedText(Localization::Instance().LanguageCode()); }

// "The bank keeps 1% of the amount." Any other word may limit the percentage, or add it to what is paid.
static std::optional<Decimal> PercentIn(const std::string& text) {
  static const std::set<std::string> plain = {"банк",    "банка",   "комиссия",   "сбор",     "берёт",
                                              "возьмёт", "удержит", "удерживает", "составит", "составляет",
                                              "с",       "суммы",   "вывода",     "перевода"};
  std::string words = Replace(Replace(Replace(Lower(text), "\u00A0", " "), " %", "%"), ":", "");
  if (words.ends_with('.')) words.pop_back();
  std::optional<Decimal> percent;
  for (const std::string& word : Split(words, " ")) {
    if (word.empty() || plain.contains(word) || (percent && word == "от")) continue;  // "от 3%" is only the least
    if (percent || !word.ends_with('%')) return {};
    percent = Decimal::Parse(Replace(word.substr(0, word.size() - 1), ",", "."));
    if (!percent || *percent >= 100 || percent->IsNegative()) return {};
  }
  return percent;
}

BankFee EripBankData::Fee(const Decimal& amount, const std::string& currency) const {
  BankFee fee{Trim(Commission.Text()), PercentIn(Commission.GetLocalizedText("ru"))};
  if (!fee.Percent || amount == 0) return fee;
  fee.Amount = fee.Of(amount);
  if (fee.Text.ends_with('.')) fee.Text.pop_back();
  fee.Text += ": " + MoneyText(*fee.Amount, currency);
  return fee;
}

TransactionMethod TransactionsData::Find(std::string_view type) const {
  auto found = std::ranges::find_if(Methods, [&](const TransactionMethod& method) { return method->Type == type; });
  return found == Methods.end() ? nullptr : *found;
}

void TransactionsData::Hide(const std::vector<std::string>& types) {
  std::erase_if(Methods, [&](const TransactionMethod& method) { return Contains(types, method->Type); });
}

TransactionsData ReadMethods(RemoteConfigParam methods, RemoteConfigParam hidden) {
  auto* remote = GetController<RemoteConfig>();
  if (!remote) return Default<TransactionsData>();
  auto data = remote->GetDeserializableJsonValue<TransactionsData>(methods);
  std::erase(data.Methods, nullptr);  // an entry that is none costs only itself
  data.Hide(ReadValue<std::vector<std::string>>(remote->GetJsonValue(hidden)["hiddenSystems"]));
  return data;
}

void AskForMissing(RemoteConfigParam methods) {
  auto* remote = GetController<RemoteConfig>();
  if (remote && !remote->GetJsonValue(methods)["systems"].Size()) remote->UpdateRemoteValues();
}

const PayInLocalData* TransactionMethodsConfig::GetTransactionMethodData(std::string_view serverName) const {
  auto found = std::ranges::find(methods, serverName, &PayInLocalData::serverName);
  if (found != methods.end()) return &*found;
  MQLogger::LogError("PayInMethodData with server name " + std::string(serverName) + " not found in PayInMethodConfig");
  return nullptr;
}

TransactionType TransactionMethodsConfig::TypeOf(std::string_view serverName) const {
  const PayInLocalData* known = GetTransactionMethodData(serverName);
  return known ? known->methodType : TransactionType::None;
}

}  // namespace features::payments
