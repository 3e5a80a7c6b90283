/*
 * Holds a player's agreements as pairs of field name and value, and translates between these names
 * and TypeAgreement. The table requestFields drives it: it fills the default list, decides which
 * names are recognised and which kinds UpdateAgreement accepts. ToJson then writes the whole
 * record, including the parts that were only read.
 */
#include "models/agreements/PersonalData.h"

#include "engine/base/Log.h"

namespace models {
namespace {

// Those that the casino has a field for; each field bears the name of its kind.
constexpr TypeAgreement requestFields[] = {TypeAgreement::PUBLIC_CONTRACT,
                                           TypeAgreement::SMS,
                                           TypeAgreement::PUSH,
                                           TypeAgreement::EMAIL,
                                           TypeAgreement::INVITE,
                                           TypeAgreement::INTERVIEW_VIDEO,
                                           TypeAgreement::INTERVIEW_PHONE,
                                           TypeAgreement::VIP_USER_REGISTRATION,
                                           TypeAgreement::MARKETING_RESEARCH};

Json Whole(const PersonalBonuses& bonus) { return Json::Object({{"name", bonus.BonusName}, {"count", bonus.Count}}); }
Json Whole(const PersonalAgreement& one) { return Json::Object({{"type", one.type}, {"value", one.value}}); }
Json Whole(const std::string& text) { return text; }
template <class T> Json List(const std::vector<T>& values) {
  Json list = Json::List();
  for (const T& value : values) list.Add(Whole(value));
  return list;
}

}  // namespace

PersonalData::PersonalData() {
  // Member initialisers run before this body, so the list already holds what the answer brought
  // and must not get defaults on top.
  if (!agreements.empty()) return;
  for (TypeAgreement type : requestFields) agreements.push_back({NameOf(type), false});
}

std::string PersonalData::GetFieldNameFromTypeAgreement(TypeAgreement type) {
  return std::ranges::count(requestFields, type) ? NameOf(type) : "";
}

// The name may stand anywhere in the text, so INTERVIEW_VIDEO_SHARE gives INTERVIEW_VIDEO. If
// several names fit, the first in requestFields wins.
std::optional<TypeAgreement> PersonalData::GetTypeAgreementFromRequestField(std::string_view text) {
  for (TypeAgreement type : requestFields)
    if (text.find(NameOf(type)) != std::string_view::npos) return type;
  return {};
}

std::span<const TypeAgreement> PersonalData::GetRequestsTypeAgreements() { return requestFields; }

bool PersonalData::GetAgreementValue(TypeAgreement type) const {
  auto found = std::ranges::find(agreements, NameOf(type), &PersonalAgreement::type);
  return found != agreements.end() && found->value;
}

bool PersonalData::CheckAgreements(std::span<const TypeAgreement> types) const {
  // An empty list of types passes.
  return std::ranges::all_of(types, [this](TypeAgreement type) { return GetAgreementValue(type); });
}

// No value means that the record has no such list, while an empty vector means that no name in it
// was recognised. Repeated kinds are taken once, in the order of the names.
std::optional<std::vector<TypeAgreement>> PersonalData::RequiredAgreements() const {
  if (!requiredAgreements) return {};
  std::vector<TypeAgreement> types;
  for (const std::string& name : *requiredAgreements)
    if (auto type = GetTypeAgreementFromRequestField(name); type && !std::ranges::count(types, *type))
      types.push_back(*type);
  return types;
}

std::span<const PersonalBonuses> PersonalData::BonusesForRequiredAgreements() const {
  if (!bonusesForRequiredAgreements) return {};
  // The span looks into this object, so it must not outlive it.
  return *bonusesForRequiredAgreements;
}

void PersonalData::UpdateAgreement(TypeAgreement type, bool value) {
  std::string name = GetFieldNameFromTypeAgreement(type);
  // An unsupported kind is logged and changes nothing, so no entry with an empty name can get into
  // the list.
  if (name.empty()) return MQLogger::LogError("the casino has no agreement " + NameOf(type));
  auto found = std::ranges::find(agreements, name, &PersonalAgreement::type);
  if (found == agreements.end()) agreements.push_back({name, value});
  else found->value = value;
}

// An absent optional is written as a default Json() under its key, which keeps it apart from an
// empty list.
Json PersonalData::ToJson() const {
  return Json::Object(
      {{"agreements", List(agreements)},
       {"bonusesForRequiredAgreements", bonusesForRequiredAgreements ? List(*bonusesForRequiredAgreements) : Json()},
       {"requiredAgreements", requiredAgreements ? List(*requiredAgreements) : Json()},
       {"data", data ? Json(*data) : Json()}});
}

}  // namespace models
