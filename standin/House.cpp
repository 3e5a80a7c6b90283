#include "standin/House.h"

#include "engine/base/Text.h"

namespace standin {
namespace {

std::vector<std::function<void(House&)>>& Additions() {
  static std::vector<std::function<void(House&)>> all;
  return all;
}

}  // namespace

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
