#include "standin/House.h"

#include <charconv>

#include "engine/base/Text.h"

namespace standin {
namespace {

std::vector<std::function<void(House&)>>& Additions() {
  static std::vector<std::function<void(House&)>> all;
  return all;
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t at = 0; at < text.size(); ++at) {
    int code = 0;
    std::string_view digits = text[at] == '%' ? text.substr(at + 1, 2) : "";
    bool isCode =
        digits.size() == 2 && std::from_chars(digits.data(), digits.data() + 2, code, 16).ptr == digits.data() + 2;
    plain += isCode ? static_cast<char>(code) : text[at];
    if (isCode) at += 2;
  }
  return plain;
}

}  // namespace

long long Now() {
  return std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::system_clock::now().time_since_epoch())
      .count();
}

std::string QueryValue(const std::string& query, std::string_view name) {
  for (const std::string& part : engine::Split(query, "&"))
    if (part.starts_with(name) && part.size() > name.size() && part[name.size()] == '=')
      return Unescape(part.substr(name.size() + 1));
  return {};
}

bool House::Open(std::function<void(House&)> add) {
  Additions().push_back(std::move(add));
  return true;
}

void House::Tile(std::string type, size_t place) {
  Add("GET /api/v2/lobby/tiles", [=](Visit&, Json& tiles) {
    auto& list = tiles.At("list").Items();
    if (list.size() <= place) return;
    list.insert(list.begin() + std::ptrdiff_t(place),
                Json::Object({{"type", type}, {"size", "SINGLE"}, {"order", place}}));
  });
}

void House::Page(std::string route, std::function<std::string(const Call&)> write) {
  Serve(route, [write](const Call& call) { return Reply{.body = write(call), .type = "text/html; charset=utf-8"}; });
}

void House::Deposit(Player& player, Cents amount) {
  player.balance += amount;
  for (const auto& follow : deposited) follow(player, amount);
}

void House::Furnish() {
  Add("GET /api/v2/lobby/tiles", [newcomers = games.Newcomers()](Visit&, Json& tiles) {
    for (const std::string& id : newcomers)
      tiles.At("list").Add(
          Json::Object({{"type", engine::Upper(id)}, {"size", "SINGLE"}, {"order", tiles["list"].Size() + 1}}));
  });
  for (const auto& add : Additions()) add(*this);
}

}  // namespace standin
