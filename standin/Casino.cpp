#include "standin/Casino.h"

#include <fmt/format.h>

#include "engine/base/Text.h"
#include "standin/Answers.h"
#include "standin/Sessions.h"

namespace standin {
namespace {

constexpr size_t callsKept = 5000;
constexpr std::string_view api = "/api/v2";

Reply Refuse(const Refusal& refusal) {
  Json error = Json::Object({{"message", refusal.what()}});
  return {refusal.status, Json::Object({{"errors", Json::List({error})}}).Write()};
}

std::string QueryValue(const std::string& query, std::string_view name) {
  for (const std::string& part : engine::Split(query, "&"))
    if (part.starts_with(name) && part.size() > name.size() && part[name.size()] == '=')
      return part.substr(name.size() + 1);
  return {};
}

}  // namespace

struct Casino::House {
  Options options;
  mutable std::mutex lock;
  mutable std::condition_variable arrived;
  Answers answers;
  Games games;
  Sessions sessions;
  Player guest{1001, true}, member{2001, false};
  Json kept = Json::Object();  // what answers have "$set"
  std::vector<Fault> faults;
  std::deque<Call> calls;
  std::optional<HttpServer> server;  // last: it calls into all of the above

  explicit House(Options given)
      : options(std::move(given)),
        games(options.games, options.seed),
        sessions(options.tokenLife, options.rotateTokens, options.seed) {
    answers.LoadFolder(options.answers);
    if (!options.scene.empty()) answers.Load(options.answers / "scenes" / (options.scene + ".json"));
    guest.balance = member.balance = ReadCents(Json(options.balance));
    server.emplace(options.port, [this](const Call& call) { return Handle(call); });
  }

  Player& First() { return options.demo ? guest : member; }

  Reply Handle(const Call& call) {
    std::lock_guard guard(lock);
    if (call.path.starts_with("/casino/")) return Control(call);
    calls.push_back(call);
    if (calls.size() > callsKept) calls.pop_front();
    arrived.notify_all();
    Reply reply = WithFaults(call);
    // The path alone: bodies, headers and queries carry tokens and fingerprints.
    Log(fmt::format("{} {} {}", call.Route(), reply.status, reply.body.size()));
    return reply;
  }

  void Log(const std::string& line) const {
    if (options.log) options.log(line);
  }

  Reply WithFaults(const Call& call) {
    auto fault = std::ranges::find_if(faults, [&](const Fault& f) { return Fits(f.route, call.Route()); });
    if (fault == faults.end()) return Serve(call);
    Fault now = *fault;
    if (fault->times > 0 && --fault->times == 0) faults.erase(fault);
    Reply reply;
    if (now.Acts()) reply = Serve(call);
    if (!now.word.empty()) reply = Refuse(Refusal(now.status ? now.status : 400, now.word));
    if (!now.body.empty()) reply.body = now.body;
    if (now.status) reply.status = now.status;
    if (now.bytes > reply.body.size()) reply.body.append(now.bytes - reply.body.size(), ' ');
    reply.delay = now.delay;
    reply.sent = static_cast<Reply::Sent>(now.line);
    return reply;
  }

  Reply Serve(const Call& call) {
    try {
      auto body = call.body.empty() ? Json::Object() : Json::Parse(call.body);
      if (!body && call.Header("Content-Type").starts_with("application/json")) throw Refusal(400, "MALFORMED_JSON");
      return Say(call, body.value_or(Json()));
    } catch (const Refusal& refusal) {
      return Refuse(refusal);
    }
  }

  Reply Say(const Call& call, const Json& body) {
    std::string route = call.Route();
    if (route == "POST /api/v2/auth") return {200, sessions.Open(First()).Write()};
    if (route == "POST /api/v2/auth/refresh") return {200, sessions.Refresh(call.Token()).Write()};
    bool open = !call.path.starts_with(api);  // the event collector and plain files ask for no token
    Player& player = open ? First() : sessions.Find(call.Token());
    auto found = answers.Find(route);
    if (found.answer) return FromFile(call, body, player, found);
    if (auto answer = FromGame(call, body, player)) return {200, answer->Write()};
    return {};
  }

  Reply FromFile(const Call& call, const Json& body, Player& player, const Answers::Found& found) {
    const Json& answer = *found.answer;
    auto value = [&](std::string_view name) { return Value(name, call, body, player, found.stars); };
    for (const auto& [name, text] : answer["$set"].Entries()) kept.Set(name, Answers::Fill(text, value));
    if (answer.Has("$pay")) {
      Cents sum = ReadCents(Answers::Fill(answer["$pay"], value));
      if (player.balance + sum < 0) throw Refusal(400, "MONEY_NOT_ENOUGH");
      player.balance += sum;
    }
    return {int(answer["$status"].Int(200)), Answers::Fill(answer, value).Write()};
  }

  Json Value(std::string_view name, const Call& call, const Json& body, const Player& player,
             const std::vector<std::string>& stars) const {
    if (name.starts_with("body.")) return body[name.substr(5)];
    if (name.starts_with("query.")) return QueryValue(call.query, name.substr(6));
    if (const Json* set = kept.Find(name)) return *set;
    if (name == "balance") return MoneyNumber(player.balance);
    if (name == "userId") return player.userId;
    if (name == "demo") return player.demo;
    if (name == "port") return server->Port();
    if (name == "baseUrl") return fmt::format("http://127.0.0.1:{}", server->Port());
    if (name == "games") return games.LobbyList(player);
    if (name == "tiles") return games.Tiles();
    if (name == "favourites") return player.favourites;
    size_t star = size_t(std::atoi(std::string(name).c_str()));
    if (star >= 1 && star <= stars.size()) return stars[star - 1];
    Log(fmt::format("no value for {{{{{}}}}}", name));
    return {};
  }

  // /api/v2/lobby/ID and /api/v2/ID/play, recover, finish, each also for the game's text mode.
  std::optional<Json> FromGame(const Call& call, const Json& body, Player& player) {
    std::vector<std::string> part;
    if (!Fits("/api/v2/*/*", call.path, &part)) return {};
    if (part[0] == "lobby" && games.Has(part[1])) return games.LobbyRecord(part[1], player);
    if (!games.Has(part[0])) return {};
    if (part[1].starts_with("play")) return games.Start(part[0], player, body);
    if (part[1].starts_with("recover")) return games.Recover(part[0], player);
    if (part[1].starts_with("finish")) return games.Finish(part[0], player);
    return {};
  }

  // What a person or a script on this machine may ask for while the casino runs.
  Reply Control(const Call& call) {
    auto body = Json::Parse(call.body.empty() ? "{}" : call.body);
    if (!body) return Refuse(Refusal(400, "MALFORMED_JSON"));
    try {
      if (call.Route() == "POST /casino/next" && body->Has("game"))
        games.Force((*body)["game"].Text(), (*body)["answer"].Text());
      else if (call.Route() == "POST /casino/next")
        faults.push_back(Fault::Read(*body));
      else if (call.Route() == "POST /casino/heal")
        faults.clear();
      else if (call.Route() == "POST /casino/expire")
        sessions.Expire();
      else
        return Refuse(Refusal(404, "UNKNOWN"));
    } catch (const Refusal& refusal) {
      return Refuse(refusal);
    }
    return {};
  }

  std::vector<Call> Seen(const std::string& route) const {
    std::vector<Call> seen;
    std::ranges::copy_if(calls, std::back_inserter(seen), [&](const Call& call) { return Fits(route, call.Route()); });
    return seen;
  }
};

Casino::Casino(Options options) : house(std::make_unique<House>(std::move(options))) {}
Casino::~Casino() = default;

int Casino::Port() const { return house->server->Port(); }
std::string Casino::BaseUrl() const { return fmt::format("http://127.0.0.1:{}", Port()); }

void Casino::Break(Fault fault) {
  std::lock_guard guard(house->lock);
  house->faults.push_back(std::move(fault));
}

void Casino::Heal() {
  std::lock_guard guard(house->lock);
  house->faults.clear();
}

void Casino::Force(const std::string& game, const std::string& answer) {
  std::lock_guard guard(house->lock);
  house->games.Force(game, answer);
}

void Casino::ForceAnswer(const std::string& game, Json answer) {
  std::lock_guard guard(house->lock);
  house->games.ForceAnswer(game, std::move(answer));
}

void Casino::Answer(const std::string& route, Json answer) {
  std::lock_guard guard(house->lock);
  house->answers.Add(route, std::move(answer));
}

void Casino::ExpireTokens() {
  std::lock_guard guard(house->lock);
  house->sessions.Expire();
}

std::string Casino::Balance() const {
  std::lock_guard guard(house->lock);
  return MoneyText(house->First().balance);
}

std::vector<Call> Casino::Seen(const std::string& route) const {
  std::lock_guard guard(house->lock);
  return house->Seen(route);
}

bool Casino::Await(const std::string& route, size_t count, std::chrono::milliseconds atMost) const {
  std::unique_lock guard(house->lock);
  return house->arrived.wait_for(guard, atMost, [&] { return house->Seen(route).size() >= count; });
}

}  // namespace standin
