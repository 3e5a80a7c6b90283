#include "standin/Gateway.h"

#include <fmt/format.h>

#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace standin {
namespace {

constexpr std::string_view api = "/api/v";  // other paths, like the event collector's, ask for no token

std::string QueryValue(const std::string& query, std::string_view name) {
  for (const std::string& part : engine::Split(query, "&"))
    if (part.starts_with(name) && part.size() > name.size() && part[name.size()] == '=')
      return part.substr(name.size() + 1);
  return {};
}

}  // namespace

Reply Refuse(const Refusal& refusal) {
  Json error = Json::Object({{"message", refusal.what()}});
  return {refusal.status, Json::Object({{"errors", Json::List({error})}}).Write()};
}

Gateway::Gateway(const Options& options)
    : games(options.games, options.seed),
      sessions(options.tokenLife, options.rotateTokens, options.seed),
      log(options.log) {
  answers.LoadFolder(options.answers);
  if (!options.scene.empty()) answers.Load(options.answers / "scenes" / (options.scene + ".json"));
  memberIsHere = !answers.Player()["demo"].Bool(options.demo);
  current = memberIsHere ? &member : &guest;
  guest.balance = member.balance = ReadCents(Json(answers.Player()["balance"].Text(options.balance)));
  guest.kept = member.kept = answers.Start();
}

Reply Gateway::Answer(const Call& call) {
  try {
    return Say(call);
  } catch (const Refusal& refusal) {
    return Refuse(refusal);
  }
}

// The pictures that messages show: the client's own drawings, as the build made them.
std::optional<Reply> Gateway::Picture(const Call& call) const {
  if (!call.path.starts_with("/pictures/") || call.path.find("..") != std::string::npos) return {};
  auto bytes = engine::ReadFile(engine::BuildFolder() / call.path.substr(1));
  return bytes ? Reply{200, *bytes} : Reply{404, ""};
}

Reply Gateway::Say(const Call& call) {
  if (auto picture = Picture(call)) return *picture;
  auto body = call.body.empty() ? Json::Object() : Json::Parse(call.body);
  if (!body && call.Header("Content-Type").starts_with("application/json")) throw Refusal(400, "MALFORMED_JSON");
  auto [answer, stars] = answers.Find(call.Route());
  std::string enter = answer ? (*answer)["$enter"].Text() : "";
  bool open = enter == "anonymous" || enter == "renewed" || !call.path.starts_with(api);
  if (!open) current = &sessions.Find(call.Token());
  if (current == &member && !open) memberIsHere = false;

  Request request{call, body.value_or(Json()), current, std::move(stars)};
  if (answer) return FromFile(*answer, request);
  if (auto played = FromGame(request)) return {200, played->Write()};
  return {};
}

Reply Gateway::FromFile(const Json& answer, Request& request) {
  auto value = [&](std::string_view name) { return Value(name, request); };
  if (answer.Has("$check")) sessions.CheckCode(Answers::Fill(answer["$check"], value).Text());
  Cents sum = ReadCents(Answers::Fill(answer["$pay"], value));
  if (request.player->balance + sum < 0) throw Refusal(400, "MONEY_NOT_ENOUGH");
  request.player->balance += sum;
  Answers::Keep(answer, value, request.player->kept);
  if (answer["$send"].Bool()) Log("The code sent to the phone is " + sessions.SendCode());

  Json tokens = answer.Has("$enter") ? Enter(answer["$enter"].Text(), request) : Json();
  Json text = Answers::Fill(answer, value);
  for (const auto& [key, token] : tokens.Entries())
    if (!text.Has(key)) text.Set(key, token);
  return {int(answer["$status"].Int(200)), text.Write()};
}

Json Gateway::Enter(const std::string& who, Request& request) {
  if (who == "renewed") return sessions.Refresh(request.call.Token());
  current = request.player = who == "member" || memberIsHere ? &member : &guest;
  return sessions.Open(*current);
}

Json Gateway::Value(std::string_view name, const Request& request) const {
  const Player& player = *request.player;
  if (name.starts_with("body.")) return request.body[name.substr(5)];
  if (name.starts_with("query.")) return QueryValue(request.call.query, name.substr(6));
  if (const Json* kept = player.kept.Find(name))
    return Answers::Fill(*kept, [&](std::string_view inner) { return Value(inner, request); });
  if (name == "balance") return MoneyNumber(player.balance);
  if (name == "userId") return player.userId;
  if (name == "demo") return player.demo;
  if (name == "port") return port;
  if (name == "baseUrl") return fmt::format("http://127.0.0.1:{}", port);
  if (name == "games") return games.LobbyList(player);
  if (name == "tiles") return games.Tiles();
  size_t star = size_t(engine::ParseWhole(name).value_or(0));
  if (star >= 1 && star <= request.stars.size()) return request.stars[star - 1];
  Log(fmt::format("{} asks for {{{{{}}}}}, which nobody set", request.call.Route(), name));
  return {};
}

// /api/v2/lobby/ID and /api/v2/ID/play, recover, finish, each also for the game's text mode.
std::optional<Json> Gateway::FromGame(const Request& request) {
  std::vector<std::string> part;
  if (!Fits("/api/v2/*/*", request.call.path, &part)) return {};
  Player& player = *request.player;
  if (part[0] == "lobby" && games.Has(part[1])) return games.LobbyRecord(part[1], player);
  if (!games.Has(part[0])) return {};
  bool textGame = part[1] == "playTextGame";
  if (part[1] == "play" || textGame) return games.Start(part[0], player, request.body, textGame);
  if (part[1] == "recover" || part[1] == "recoverTextGame") return games.Recover(part[0], player);
  if (part[1] == "finish" || part[1] == "finishTextGame") return games.Finish(part[0], player);
  return {};
}

}  // namespace standin
