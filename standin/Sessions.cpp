/*
 * Hands out tokens and finds the player behind them. Open makes a refresh token, remembers it by
 * its hash and lets Pair add an access token with an end; Find accepts that one until then, and
 * Refresh trades the other for a new pair. Players are held by pointer, so they must outlive their
 * sessions.
 */
#include "standin/Sessions.h"

#include <fmt/format.h>

#include "engine/files/Files.h"

namespace standin {

std::string Sessions::NewToken() {
  std::string token;
  for (int i = 0; i < 4; ++i) token += fmt::format("{:08x}", dice.Next(INT_MAX));
  return token;
}

Json Sessions::Pair(Player& player, const std::string& refreshToken) {
  // Tokens that ran out are swept here, whenever a new one is made, so the map doesn't grow with
  // them.
  std::erase_if(access, [](const auto& entry) { return entry.second.end < Clock::now(); });
  std::string token = NewToken();
  access[token] = {&player, Clock::now() + life};
  return Json::Object(
      {{"accessToken", token}, {"refreshToken", refreshToken}, {"demo", player.demo}, {"userId", player.userId}});
}

Json Sessions::Open(Player& player) {
  std::string token = NewToken();
  refresh[engine::HashText(token)] = &player;
  return Pair(player, token);
}

Json Sessions::SignIn(Player& player) {
  Json answer = Open(player);
  answer.Remove("demo");
  return answer.Set("hasEmail", false).Set("hasPhone", true);
}

Json Sessions::Refresh(const std::string& refreshToken) {
  auto known = refresh.find(engine::HashText(refreshToken));
  if (known == refresh.end()) throw Refusal(403, "SESSION_EXPIRED");
  Player& player = *known->second;
  if (!rotate) return Pair(player, refreshToken);
  // The reference leads to the player and not into the map, so it still holds after the erase.
  refresh.erase(known);
  return Open(player);
}

Player& Sessions::Find(const std::string& accessToken) const {
  auto pass = access.find(accessToken);
  if (pass == access.end() || pass->second.end < Clock::now()) throw Refusal(403, "SESSION_EXPIRED");
  return *pass->second.player;
}

std::string Sessions::SendCode() { return sentCode = fmt::format("{:05}", dice.Next(100'000)); }

void Sessions::CheckCode(const std::string& code) {
  if (sentCode.empty() || code != sentCode) throw Refusal(400, "INVALID_CODE");
  sentCode.clear();
}

Json Sessions::Write() const {
  Json all = Json::Object();
  for (const auto& [token, player] : refresh) all.Set(token, player->userId);
  return all;
}

void Sessions::Read(const Json& written, const Accounts& accounts) {
  // The keys are hashes already and mustn't be hashed again. Ids without an account are skipped.
  for (const auto& [token, userId] : written.Entries())
    if (Player* player = accounts.WithId(int(userId.Int()))) refresh[token] = player;
}

}  // namespace standin
