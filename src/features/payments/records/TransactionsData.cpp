#include "features/payments/records/TransactionsData.h"

#include "core/ControllersManager.h"
#include "core/RemoteConfig.h"
#include "engine/base/Lists.h"
#include "engine/data/Localization.h"

namespace features::payments {

const std::string& LocalizedTextData::Text() const { return GetLocalizedText(Localization::Instance().LanguageCode()); }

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
