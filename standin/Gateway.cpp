/*
 * Turns one call into one reply. Answer is the way in and makes a thrown Refusal a reply; Say
 * inside it tries pictures, sockets and pages, then an answer file, a feature's code and a game,
 * and lets additions and the translation work on what came out. Names in answer files are looked
 * up by the two Value methods, first in the request, then with the player. The steps share
 * current, the player who called last: Open sets it, so Open has to run before the first call.
 */
#include "standin/Gateway.h"

#include <fmt/format.h>

#include <cstdlib>

#include "engine/base/Format.h"
#include "engine/base/Home.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"

namespace standin {
namespace {

constexpr std::string_view api = "/api/v";  // other paths, like the event collector's, ask for no token

// The balance in the answer files goes before the one in the options, which is only the default.
Cents StartBalance(const Answers& answers, const Options& options, const Market& market) {
  return market.Sum(ReadCents(Json(answers.Player()["balance"].Text(options.balance))));
}

Answers ReadAnswers(const Options& options) {
  Answers answers;
  answers.LoadFolder(options.answers);
  if (!options.scene.empty()) answers.Load(options.answers / "scenes" / (options.scene + ".json"));
  return answers;
}

// Works in place and replaces whole texts only: a sentence that merely contains a known word
// stays. Keys stay too, since the client finds values by them.
void Translate(Json& said, const Json& words) {
  if (said.IsText())
    if (const Json* own = words.Find(said.Text())) said = *own;
  for (Json& one : said.Items()) Translate(one, words);
  for (auto& [key, value] : said.Entries()) Translate(value, words);
}

}  // namespace

// The table is read once, at the first call, whoever the player is; later changes to the file
// aren't seen.
Json InLanguageOf(const Player& player, Json said) {
  static const Json russian = ReadJsonFile(engine::ProjectHome() / "standin/answers/tables/russian.json");
  if (player.isRussian) Translate(said, russian);
  return said;
}

// Refusal(404, "NOT_FOUND") becomes status 404 with {"errors":[{"message":"NOT_FOUND"}]}.
Reply Refuse(const Refusal& refusal) {
  Json error = Json::Object({{"message", refusal.what()}});
  return {refusal.status, Json::Object({{"errors", Json::List({error})}}).Write()};
}

// Members are built in the order of the header, not of this list, and that order matters: market
// reads answers, accounts need both, house takes the four before it, and memberIsHere copies
// isMembers.
Gateway::Gateway(const Options& options)
    : answers(ReadAnswers(options)),
      market(engine::ReadRecord<Market>(answers.Market())),
      games(options.games, options.seed),
      accounts(StartBalance(answers, options, market)),
      sessions(options.tokenLife, options.rotateTokens, options.seed),
      house(games, sessions, accounts, market),
      requests(options.games, games),
      log(options.log),
      text(options.text),
      isMembers(!answers.Player()["demo"].Bool(options.demo)),
      memberIsHere(isMembers) {
  if (log) house.Log = log;
  // Looks at current when a message is sent, so it speaks the language of whoever called last. The
  // pattern is translated before the value goes in, because the table can only know the pattern.
  house.Text = [this](const char* words, const std::string& value) {
    const std::string message = engine::Format(InLanguageOf(*current, words).Text(), value);
    house.Log("To the phone: " + message);
    if (text) text(message);
  };
  house.content = options.content;
  // A seed of its own, since games and sessions get options.seed itself.
  house.dice = engine::Random(options.seed + 1);
  house.Revalue(market.worth);
}

// SetPort has to come first, because house.home goes into the remembered text here. The two hooks
// are set before accounts are read or asked for.
void Gateway::Open(const std::string& written) {
  accounts.Opened = [this](Player& player) { Welcome(player); };
  house.Anew = [this](const Player& player, const char* name) {
    return Answers::Fill(answers.Account()[name], [&](std::string_view inner) { return Value(inner, player); });
  };
  // Where it listens has another number each time.
  if (const auto known = Json::Parse(engine::Replace(written, "{{baseUrl}}", house.home))) {
    // Text that can't be parsed skips this block, and the casino begins with fresh accounts.
    const Json& remembered = *known;
    // Accounts go first: sessions are read against them, and current is looked up among them.
    accounts.Read(remembered["accounts"]);
    sessions.Read(remembered["sessions"], accounts);
    house.kept = remembered["house"];
    house.Turn(std::chrono::milliseconds(remembered["ahead"].Int()));
    // May find nobody; then the choice below the block decides, as in a new casino.
    current = accounts.WithId(int(remembered["current"].Int()));
    memberIsHere = current && !current->demo;
  }
  Player& known = accounts.Member("");
  if (known.name.empty()) known.name = known.kept["phone"].Text();
  // From here on current is never null, which Say, Remember and Current rely on.
  if (!current) current = isMembers ? &known : &accounts.Guest("");
  for (const auto& act : house.opened) act();
}

// The counterpart of Open. Addresses of this casino are written as {{baseUrl}}, so that they
// follow the next one to its port.
std::string Gateway::Remember() const {
  const Json all = Json::Object({{"accounts", accounts.Write()},
                                 {"sessions", sessions.Write()},
                                 {"house", house.kept},
                                 {"ahead", house.ahead},
                                 {"current", current->userId}});
  return engine::Replace(all.Write(), house.home, "{{baseUrl}}");
}

Reply Gateway::Answer(const Call& call) {
  // Compared before and after the call: if the call has used up the code, an empty text tells the
  // listener that none is waiting. A refused call skips that.
  const bool hasCode = !sessions.SentCode().empty();
  try {
    Reply reply = Say(call);
    if (hasCode && sessions.SentCode().empty() && text) text("");
    return reply;
  } catch (const Refusal& refusal) {
    return Refuse(refusal);
  }
}

// The pictures that messages show: the client's own drawings, as the build made them.
std::optional<Reply> Gateway::Picture(const Call& call) const {
  // The slash in front has to go, since joining an absolute path would drop the build folder. A
  // path with ".." counts as no picture and goes on through Say.
  if (!call.path.starts_with("/pictures/") || call.path.find("..") != std::string::npos) return {};
  auto bytes = engine::ReadFile(engine::BuildFolder() / call.path.substr(1));
  return bytes ? Reply{200, *bytes} : Reply{404, ""};
}

// Here the token comes in the query, not in a header. Listening doesn't make the player current.
std::optional<Reply> Gateway::Socket(const Call& call) {
  for (const auto& [path, listen] : house.sockets)
    if (Fits(path, call.path))
      return Reply{.socket = std::make_shared<Ear>(listen(sessions.Find(QueryValue(call.query, "token"))))};
  return {};
}

Reply Gateway::Say(const Call& call) {
  if (call.path == "/" || market.Lacks(call.path)) throw Refusal(404, "NOT_FOUND");
  if (auto picture = Picture(call)) return *picture;
  house.CatchUp();
  if (auto socket = Socket(call)) return *socket;
  // A page writes its whole reply itself, like pictures and sockets: no token is asked for, and
  // neither additions nor translation touch it.
  for (const auto& [route, write] : house.pages)
    if (Fits(route, call.Route())) return write(call);
  // No body counts as {}. One that can't be parsed is refused only if it claims to be JSON;
  // otherwise the visit gets a null body.
  auto body = call.body.empty() ? Json::Object() : Json::Parse(call.body);
  if (!body && call.Header("Content-Type").starts_with("application/json")) throw Refusal(400, "MALFORMED_JSON");
  auto [answer, stars] = answers.Find(call.Route());
  std::string enter = answer ? (*answer)["$enter"].Text() : "";
  // Who enters as "anonymous" or "renewed" is let through without a look at his token. Such calls
  // belong to whoever called before, until Enter says otherwise.
  bool open = enter == "anonymous" || enter == "renewed" || !call.path.starts_with(api);
  if (!open) current = &sessions.Find(call.Token());
  // The signed-in player has now called with a token of his own, so the next one to authenticate
  // isn't taken for him any more.
  if (!current->demo && !open) memberIsHere = false;

  bool isKnown = !call.path.starts_with("/api/") || requests.Has(call, body.value_or(Json()));
  Visit visit{call, body.value_or(Json()), current, std::move(stars)};
  // Features are asked only where no answer file fits. The match also fills visit.stars, which the
  // code then reads.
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
    // Only successful replies are added to. The reply is parsed anew for each addition, so a later
    // one sees what earlier ones wrote, and finds the stars of its own route in the visit.
    if (reply.status != 200 || !Fits(route, call.Route(), &visit.stars)) continue;
    Json whole = Json::Parse(reply.body).value_or(Json());
    add(visit, whole);
    reply.body = whole.Write();
  }
  // Stands after the answer because Enter may have put another player into the visit, and the
  // language is his. Translating last covers the additions too.
  if (const std::string language = call.Header("Accept-Language"); !language.empty())  // reports name none
    visit.player->isRussian = language.starts_with("ru");
  if (visit.player->isRussian)
    if (auto said = Json::Parse(reply.body)) reply.body = InLanguageOf(*visit.player, std::move(*said)).Write();
  return reply;
}

// The order of steps counts: the sum is refused before the balance or anything kept changes, and
// the text is filled last, so that it shows the new balance. The lambda holds the visit by
// reference, so after Enter the same names mean the player who came in.
Reply Gateway::FromFile(const Json& answer, Visit& visit) {
  auto value = [&](std::string_view name) { return Value(name, visit); };
  if (answer.Has("$check")) sessions.CheckCode(Answers::Fill(answer["$check"], value).Text());
  // A negative sum is paid by the player, a positive one to him. With 500 cents, -500 leaves 0 and
  // passes, -600 would leave -100 and is refused.
  Cents sum = ReadCents(Answers::Fill(answer["$pay"], value));
  if (visit.player->balance + sum < 0) throw Refusal(400, "MONEY_NOT_ENOUGH");
  visit.player->balance += sum;
  Answers::Keep(answer, value, visit.player->kept);
  if (answer["$send"].Bool()) house.SendCode();

  Json tokens = answer.Has("$enter") ? Enter(answer["$enter"].Text(), visit) : Json();
  Json text = Answers::Fill(answer, value);
  // A key that the file sets itself wins over the token of that name.
  for (const auto& [key, token] : tokens.Entries())
    if (!text.Has(key)) text.Set(key, token);
  return {int(answer["$status"].Int(200)), text.Write()};
}

Json Gateway::Enter(const std::string& who, Visit& visit) {
  // Only the token changes; the player stays.
  if (who == "renewed") return sessions.Refresh(visit.call.Token());
  std::string name;  // what he signs in with
  for (const char* key : {"phone", "email", "login"})
    if (name.empty()) name = visit.body[key].Text();
  bool isNewDevice = visit.body.Has("additionalData");  // who signs out has told of his installation before
  // In a member's casino the first to authenticate without a name stays the known player. Once he
  // has called, memberIsHere is false: a body with "additionalData" still leads to a member, one
  // without it to a guest, unless the file says "member".
  bool isMember = who == "member" || memberIsHere || (isMembers && isNewDevice);
  if (!isMember) current = &accounts.Guest(visit.body["fingerPrint"].Text());
  else if (!memberIsHere || !name.empty()) current = &accounts.Member(name);
  visit.player = current;
  return sessions.Open(*current);
}

// What he begins with may name this moment and this casino. Whatever is kept later came from a request, and is plain
// text. The first four are there from the beginning: a prize moves none of the others.
void Gateway::Welcome(Player& player) const {
  Json kept = Json::Object(
      {{"purse", Json::Object()}, {"statuses", Json::Object()}, {"things", Json::List()}, {"due", Json::List()}});
  // Start comes second, so its entries replace those of Account with the same key.
  for (const Json* begins : {&answers.Account(), player.userId == 2001 ? &answers.Start() : nullptr})
    if (begins)
      for (const auto& [key, value] : begins->Entries())
        kept.Set(key, Answers::Fill(value, [&](std::string_view name) { return Value(name, player); }));
  // Until this line Value has looked into the old player.kept, so an entry can't refer to another
  // one of the same files. Join comes after it and finds the new things.
  player.kept = std::move(kept);
  house.Join(player);
}

Json Gateway::Value(std::string_view name, const Visit& visit) const {
  if (name.starts_with("body.")) return visit.body[name.substr(5)];
  if (name.starts_with("query.")) return QueryValue(visit.call.query, name.substr(6));
  // Stars count from 1: with the stars "a" and "b", "2" is "b", while "3" falls through to the
  // player, as does a name that is no number.
  if (size_t star = size_t(engine::ParseWhole(name).value_or(0)); star >= 1 && star <= visit.stars.size())
    return visit.stars[star - 1];
  return Value(name, *visit.player);
}

// What is kept goes first and hides a feature's value or a built-in one of the same name; features
// in turn hide the built-in ones.
Json Gateway::Value(std::string_view name, const Player& player) const {
  if (const Json* kept = player.kept.Find(name)) return *kept;
  for (const auto& [known, value] : house.values)
    if (known == name) return value(player);
  // The names inside are filled by this same method, so the config must not name itself.
  if (name == "config")
    return Answers::Fill(answers.Config(), [&](std::string_view inner) { return Value(inner, player); });
  if (name == "balance") return MoneyNumber(player.balance);
  if (name == "playerBalance") return games.Balance(player);
  if (name == "userId") return player.userId;
  if (name == "demo") return player.demo;
  if (name == "port") return port;
  if (name == "baseUrl") return house.home;
  if (name.starts_with("sum ")) return market.Sum(name.substr(4));
  if (name.starts_with("money ")) return market.Text(name.substr(6));
  if (name == "currency") return engine::Trim(engine::Replace(market.money, "{0}", ""));
  // "now-3600" takes off 3,600,000; plain "now" leaves an empty text, which atof reads as 0.
  if (name.starts_with("now"))  // milliseconds, also "now-3600" and "now+60"
    return house.Now() + std::llround(1000 * std::atof(std::string(name.substr(3)).c_str()));
  if (name == "games") return games.LobbyList(player);
  if (name == "tiles") return games.Tiles();
  // An unknown name is no refusal: the log shows it in its double braces, and the answer gets
  // null.
  Log(fmt::format("An answer asks for {{{{{}}}}}, which nobody set", name));
  return {};
}

// /api/v2/lobby/ID and /api/v2/ID/play, recover, finish, each also for the game's text mode.
std::optional<Json> Gateway::FromGame(const Visit& visit) {
  std::vector<std::string> part;
  if (!Fits("/api/v2/*/*", visit.call.path, &part)) return {};
  Player& player = *visit.player;
  // "lobby" stands where a game's id would, so it has to be tested before the games.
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
