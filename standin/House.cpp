#include "standin/House.h"

#include "engine/base/Text.h"

namespace standin {
namespace {

std::vector<std::function<void(House&)>>& Additions() {
  static std::vector<std::function<void(House&)>> all;
  return all;
}

}  // namespace

long long Now() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string QueryValue(const std::string& query, std::string_view name) {
  for (const std::string& part : engine::Split(query, "&"))
    if (part.starts_with(name) && part.size() > name.size() && part[name.size()] == '=')
      return part.substr(name.size() + 1);
  return {};
}

bool House::Open(std::function<void(House&)> add) {
  Additions().push_back(std::move(add));
  return true;
}

void House::Deposit(Player& player, Cents amount) {
  player.balance += amount;
  for (const auto& follow : deposited) follow(player, amount);
}

void House::Furnish() {
  for (const auto& add : Additions()) add(*this);
}

}  // namespace standin
