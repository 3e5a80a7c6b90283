#include "standin/Gateway.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/base/DateTime.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace standin {
namespace {

constexpr std::string_view api = "/api/v";  // other paths, like the event collector's, ask for no token

// What a player has when the casino opens: his balance, and what answers remember for him.
Accounts OpenAccounts(const Answers& answers, const Options& options, const Market& market) {
  return {market.Sum(ReadCents(Json(answers.Player()["balance"].Text(options.balance)))), answers.Start()};
}

Answers ReadAnswers(const Options& options) {
  Answers answers;
  answers.LoadFolder(options.answers);
  if (!options.scene.empty()) answers.Load(options.answers / "scenes" / (options.scene + ".json"));
  return answers;
}

void Translate(Json& said, const Json& words) {
  if (said.IsText())
    if (const Json* own = words.Find(said.Text())) said = *own;
  for (Json& one : said.Items()) Translate(one, words);
  for (auto& [key, value] : said.Entries()) Translate(value, words);
}

}  // namespace

Json InLanguageOf(const Player& player, Json said) {
  static const Json russian = ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/russian.json");
  if (player.isRussian) Translate(said, russian);
  return said;
}

Reply Refuse(const Refusal& refusal) {
  Json error = Json::Object({{"message", refusal.what()}});
  return {refusal.status, Json::Object({{"errors", Json::List({error})}}).Write()};
}

Gateway::Gateway(const Options& options)
    : answers(ReadAnswers(options)),
      market(engine::ReadRecord<Market>(answers.Market())),
      games(options.games, options.seed),
      accounts(OpenAccounts(answers, options, market)),
      sessions(options.tokenLife, options.rotateTokens, options.seed),
      house(games, sessions, accounts, market),
      requests(options.games, games),
      log(options.log),
      isMembers(!answers.Player()["demo"].Bool(options.demo)),
      memberIsHere(isMembers),
      current(memberIsHere ? &accounts.Member("") : &accounts.Guest("")) {
  if (log) house.Log = log;
  house.content = options.content;
  house.Revalue(market.worth);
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

std::optional<Reply> Gateway::Socket(const Call& call) {
  for (const auto& [path, listen] : house.sockets)
    if (Fits(path, call.path))
      return Reply{.socket = std::make_shared<Ear>(listen(sessions.Find(QueryValue(call.query, "token"))))};
  return {};
}

Reply Gateway::Say(const Call& call) {
  if (call.path == "/" || market.Lacks(call.path)) throw Refusal(404, "NOT_FOUND");
  if (auto picture = Picture(call)) return *picture;
  if (auto socket = Socket(call)) return *socket;
  for (const auto& [route, write] : house.pages)
    if (Fits(route, call.Route())) return write(call);
  auto body = call.body.empty() ? Json::Object() : Json::Parse(call.body);
  if (!body && call.Header("Content-Type").starts_with("application/json")) throw Refusal(400, "MALFORMED_JSON");
  auto [answer, stars] = answers.Find(call.Route());
  std::string enter = answer ? (*answer)["$enter"].Text() : "";
  bool open = enter == "anonymous" || enter == "renewed" || !call.path.starts_with(api);
  if (!open) current = &sessions.Find(call.Token());
  if (!current->demo && !open) memberIsHere = false;

  bool isKnown = !call.path.starts_with("/api/") || requests.Has(call, body.value_or(Json()));
  Visit visit{call, body.value_or(Json()), current, std::move(stars)};
  Welcome(visit);
  auto code = answer ? house.answers.end() : std::ranges::find_if(house.answers, [&](const auto& one) {
    return Fits(one.first, call.Route(), &visit.stars);
  });
  // Whoever wants to answer an address that no casino has names it to the letter.
  if (!isKnown && (!visit.stars.empty() || (!answer && code == house.answers.end()))) throw Refusal(404, "NOT_FOUND");
  Reply reply;
  if (answer) reply = FromFile(*answer, visit);
  else if (code != house.answers.end()) reply.body = code->second(visit).Write();
  else if (auto played = FromGame(visit)) reply.body = played->Write();
  for (const auto& [route, add] : house.additions) {
    if (reply.status != 200 || !Fits(route, call.Route(), &visit.stars)) continue;
    Json whole = Json::Parse(reply.body).value_or(Json());
    add(visit, whole);
    reply.body = whole.Write();
  }
  visit.player->isRussian = call.Header("Accept-Language").starts_with("ru");
  if (visit.player->isRussian)
    if (auto said = Json::Parse(reply.body)) reply.body = InLanguageOf(*visit.player, std::move(*said)).Write();
  return reply;
}

Reply Gateway::FromFile(const Json& answer, Visit& visit) {
  auto value = [&](std::string_view name) { return Value(name, visit); };
  if (answer.Has("$check")) sessions.CheckCode(Answers::Fill(answer["$check"], value).Text());
  Cents sum = ReadCents(Answers::Fill(answer["$pay"], value));
  if (visit.player->balance + sum < 0) throw Refusal(400, "MONEY_NOT_ENOUGH");
  visit.player->balance += sum;
  Answers::Keep(answer, value, visit.player->kept);
  if (answer["$send"].Bool()) Log("The code sent to the phone is " + sessions.SendCode());

  Json tokens = answer.Has("$enter") ? Enter(answer["$enter"].Text(), visit) : Json();
  Json text = Answers::Fill(answer, value);
  for (const auto& [key, token] : tokens.Entries())
    if (!text.Has(key)) text.Set(key, token);
  return {int(answer["$status"].Int(200)), text.Write()};
}

Json Gateway::Enter(const std::string& who, Visit& visit) {
  if (who == "renewed") return sessions.Refresh(visit.call.Token());
  std::string name;  // what he signs in with
  for (const char* key : {"phone", "email", "login"})
    if (name.empty()) name = visit.body[key].Text();
  bool isNewDevice = visit.body.Has("additionalData");  // who signs out has told of his installation before
  bool isMember = who == "member" || memberIsHere || (isMembers && isNewDevice);
  current = visit.player = isMember ? &accounts.Member(name) : &accounts.Guest(visit.body["fingerPrint"].Text());
  Welcome(visit);
  return sessions.Open(*current);
}

// What he has from the beginning may name this moment and this casino. Whatever is kept later came from a request, and
// is plain text.
void Gateway::Welcome(const Visit& visit) const {
  if (std::exchange(visit.player->hasCalled, true)) return;
  const Json atStart = std::exchange(visit.player->kept, Json::Object());
  visit.player->kept = Answers::Fill(atStart, [&](std::string_view name) { return Value(name, visit); });
}

Json Gateway::Value(std::string_view name, const Visit& visit) const {
  const Player& player = *visit.player;
  if (name.starts_with("body.")) return visit.body[name.substr(5)];
  if (name.starts_with("query.")) return QueryValue(visit.call.query, name.substr(6));
  if (const Json* kept = player.kept.Find(name)) return *kept;
  for (const auto& [known, value] : house.values)
    if (known == name) return value(player);
  if (name == "config")
    return Answers::Fill(answers.Config(), [&](std::string_view inner) { return Value(inner, visit); });
  if (name == "balance") return MoneyNumber(player.balance);
  if (name == "playerBalance") return games.Balance(player);
  if (name == "userId") return player.userId;
  if (name == "demo") return player.demo;
  if (name == "port") return port;
  if (name == "baseUrl") return house.home;
  if (name.starts_with("sum ")) return market.Sum(name.substr(4));
  if (name.starts_with("money ")) return market.Text(name.substr(6));
  if (name == "currency") return engine::Trim(engine::Replace(market.money, "{0}", ""));
  if (name.starts_with("now"))  // milliseconds, also "now-3600" and "now+60"
    return engine::DateTime::UtcNow().AddSeconds(std::atof(std::string(name.substr(3)).c_str())).ToUnixMs();
  if (name == "games") return games.LobbyList(player);
  if (name == "tiles") return games.Tiles();
  size_t star = size_t(engine::ParseWhole(name).value_or(0));
  if (star >= 1 && star <= visit.stars.size()) return visit.stars[star - 1];
  Log(fmt::format("{} asks for {{{{{}}}}}, which nobody set", visit.call.Route(), name));
  return {};
}

// /api/v2/lobby/ID and /api/v2/ID/play, recover, finish, each also for the game's text mode.
std::optional<Json> Gateway::FromGame(const Visit& visit) {
  std::vector<std::string> part;
  if (!Fits("/api/v2/*/*", visit.call.path, &part)) return {};
  Player& player = *visit.player;
  if (part[0] == "lobby") {
    std::string game = requests.GameOf("lobby", part[1]);
    return game.empty() ? std::nullopt : std::optional(games.LobbyRecord(game, player));
  }
  std::string game = requests.GameOf("played", part[0]);
  if (game.empty()) return {};
  bool textGame = part[1] == "playTextGame";
  if (part[1] == "play" || textGame) return games.Start(game, player, visit.body, textGame);
  if (part[1] == "recover" || part[1] == "recoverTextGame") return games.Recover(game, player);
  if (part[1] == "finish" || part[1] == "finishTextGame") return games.Finish(game, player);
  return {};
}

}  // namespace standin
