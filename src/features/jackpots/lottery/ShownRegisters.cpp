#include "features/jackpots/lottery/ShownRegisters.h"

#include "engine/base/Lists.h"
#include "engine/base/Log.h"
#include "engine/data/Json.h"

namespace features::jackpots {

int RegistersEnd(const std::string& code) { return static_cast<int>(code.size()) + firstRegister; }

int DigitAt(const std::string& code, int reg) {
  int place = reg - firstRegister;
  if (place < 0 || place >= static_cast<int>(code.size())) return 0;
  char c = code[place];
  return c >= '0' && c <= '9' ? c - '0' : 0;
}

void JackpotShownRegistersDistributor::Update(const std::string& containerJson) {
  auto json = containerJson.empty() ? std::optional(Json()) : Json::Parse(containerJson);
  if (!json) MQLogger::LogError("Cannot deserialize JackpotShownRegistersContainer : " + containerJson);
  tours.clear();
  if (!json) return;
  for (const Json& tour : (*json)["datas"].Items())
    for (const Json& reg : tour["data"]["shownRegisters"].Items())
      tours[ReadValue<int>(tour["tourId"])].push_back(ReadValue<int>(reg));
}

bool JackpotShownRegistersDistributor::HasRegisterShown(int tourId, int reg) const {
  auto tour = tours.find(tourId);
  return tour != tours.end() && Contains(tour->second, reg);
}

bool JackpotShownRegistersDistributor::IsFull(int tourId, const std::string& code) const {
  for (int reg = firstRegister; reg < RegistersEnd(code); ++reg)
    if (!HasRegisterShown(tourId, reg)) return false;
  return true;
}

void JackpotShownRegistersDistributor::AddRegister(int tourId, int reg) {
  AddUnique(tours[tourId], reg);
  while (tours.size() > 3) tours.erase(tours.begin());
  Json datas = Json::List();
  for (const auto& [id, registers] : tours) {
    Json list = Json::List();
    for (int one : registers) list.Add(one);
    datas.Add(Json::Object({{"tourId", id}, {"data", Json::Object({{"shownRegisters", list}})}}));
  }
  ContainerChanged.Raise(Json::Object({{"datas", datas}}).Write());
}

std::string RomanText(int number) {
  if (number < 1 || number > 3999) return std::to_string(number);
  constexpr std::pair<int, const char*> signs[] = {{1000, "M"}, {900, "CM"}, {500, "D"}, {400, "CD"}, {100, "C"},
                                                   {90, "XC"},  {50, "L"},   {40, "XL"}, {10, "X"},   {9, "IX"},
                                                   {5, "V"},    {4, "IV"},   {1, "I"}};
  std::string text;
  for (const auto& [value, sign] : signs)
    for (; number >= value; number -= value) text += sign;
  return text;
}

}  // namespace features::jackpots
