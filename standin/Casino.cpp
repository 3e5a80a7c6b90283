/*
 * Runs a local HTTP server in front of a Gateway and lets its owner steer what it answers. A
 * request enters through Handle under one mutex: /casino/ paths go to Control, the others are
 * noted, pass the first fault that fits, get a date, and wait if a held route fits. Web sockets
 * get a wrapped listener, so that text arriving on them lands in the same list of calls. The
 * public methods that change something take the same mutex and work on the same State; Await and
 * Tell sleep on its condition variable until a call or a socket arrives.
 */
#include "standin/Casino.h"

#include <fmt/format.h>

#include <condition_variable>
#include <mutex>

#include "engine/files/Files.h"
#include "standin/Gateway.h"

namespace standin {
namespace {

// Beyond this the oldest call goes for each new one. Seen and Await count only what is still kept,
// so waiting for 5001 calls would run out its time.
constexpr size_t callsKept = 5000;

}  // namespace

struct Casino::State {
  std::function<void(const std::string&)> log;
  const std::filesystem::path memory;
  std::string remembered;  // what stands there
  mutable std::mutex lock;
  mutable std::condition_variable arrived;
  Gateway gateway;
  std::vector<Fault> faults;
  std::vector<std::string> held;  // routes
  std::deque<Call> calls;
  std::vector<std::pair<std::string, Wire>> wires;  // open web sockets, by path
  HttpServer server;                                // last: it calls into all of the above

  explicit State(const Options& options)
      : log(options.log),
        memory(options.memory),
        gateway(options),
        server(options.port, [this](const Call& call) { return Handle(call); }) {
    // Held for the whole setup: a request that comes in meanwhile waits in Handle until the port,
    // the timer hook and the remembered state are in place.
    std::lock_guard guard(lock);
    gateway.SetPort(server.Port());
    // A delayed action takes the mutex when it runs, not when it is scheduled. The hook is set
    // before Furnish and Open, so that either may already use it.
    gateway.house.Later = [this](std::chrono::milliseconds time, std::function<void()> action) {
      server.After(time, Locked(std::move(action)));
    };
    gateway.house.Furnish();
    // No path means that nothing is kept between runs. A file that can't be read leaves the text
    // empty, and Open gets that.
    if (!memory.empty())
      if (auto written = engine::ReadFile(memory)) remembered = *written;
    gateway.Open(remembered);
  }

  // Before he hears of it: what a player was told is true after a crash, too.
  void Remember() {
    if (memory.empty()) return;
    std::string now = gateway.Remember();
    // Writes only when the text differs from the last one saved. `remembered` changes only after a
    // successful write, so a failed one is tried again at the next request.
    if (now != remembered && engine::WriteFile(memory, now)) remembered = std::move(now);
  }

  // Wraps an action so that it runs under the mutex; an empty one does nothing. The mutex isn't
  // recursive: code that already holds it must not call the wrapped action, and the action must
  // not call a public method that locks.
  template <class... Args> std::function<void(Args...)> Locked(std::function<void(Args...)> action) {
    return [this, action = std::move(action)](Args... args) {
      std::lock_guard guard(lock);
      if (action) action(args...);
    };
  }

  // A web socket is heard by whoever listens to it, and by tests.
  std::shared_ptr<const Ear> Listen(const std::string& path, const Ear& ear) {
    // The lambdas copy the path and the original ear because they outlive the request that made
    // them. Each does its own bookkeeping first and then passes the event on, if the original
    // listens for it.
    return std::make_shared<Ear>(
        Ear{.opened = Locked(std::function([=, this](const Wire& wire) {
              wires.emplace_back(path, wire);
              arrived.notify_all();
              if (ear.opened) ear.opened(wire);
            })),
            .closed = Locked(std::function([=, this](const Wire& wire) {
              // Found by the wire itself, since several may be open on one path.
              std::erase_if(wires, [&](const auto& entry) { return entry.second == wire; });
              if (ear.closed) ear.closed(wire);
            })),
            .heard = Locked(std::function([=, this](const Wire& wire, const std::string& text) {
              Note({.method = "SOCKET", .path = path, .body = text});
              if (ear.heard) ear.heard(wire, text);
            }))});
  }

  // The caller holds the mutex. One call is added at a time, so dropping one from the front keeps
  // the limit; then everybody in Await counts again.
  void Note(Call call) {
    calls.push_back(std::move(call));
    if (calls.size() > callsKept) calls.pop_front();
    arrived.notify_all();
  }

  Reply Handle(const Call& call) {
    std::lock_guard guard(lock);
    // Steering requests leave here: they aren't noted and meet neither faults nor holds, so a
    // fault can't block the request that heals it.
    if (call.path.starts_with("/casino/")) return Control(call);
    Note(call);
    Reply reply = WithFaults(call);
    reply.date = gateway.house.Now() / 1000;
    if (!call.path.starts_with("/pictures/")) Remember();
    // The request has been carried out by now, only its answer waits. The reply carries the held
    // pattern, not its own route, because Release later names the pattern.
    auto holds = std::ranges::find_if(held, [&](const std::string& route) { return Fits(route, call.Route()); });
    if (holds != held.end()) reply.held = *holds;
    if (reply.socket) reply.socket = Listen(call.path, *reply.socket);
    // The path alone: bodies, headers and queries carry tokens and fingerprints.
    if (log) log(fmt::format("{} {} {}", call.Route(), reply.status, reply.body.size()));
    return reply;
  }

  Reply WithFaults(const Call& call) {
    auto fault = std::ranges::find_if(faults, [&](const Fault& f) { return Fits(f.route, call.Route()); });
    if (fault == faults.end()) return gateway.Answer(call);
    // A copy, since the erase below ends the life of the original. With `times` at 2 the first
    // request leaves 1 and the second removes it; 0 and below are never counted down and stay
    // until Heal.
    Fault now = *fault;
    if (fault->times > 0 && --fault->times == 0) faults.erase(fault);
    // When the fault doesn't act, the gateway isn't asked at all and an empty reply is spoiled
    // instead, so nothing changes in the casino.
    return now.Spoil(now.Acts() ? gateway.Answer(call) : Reply());
  }

  // What a person or a script on this machine may ask for while the casino runs.
  Reply Control(const Call& call) {
    auto body = Json::Parse(call.body.empty() ? "{}" : call.body);
    if (!body) return Refuse(Refusal(400, "MALFORMED_JSON"));
    try {
      // The order of these tests decides: an "answer" that is an object is played itself, any
      // other request with a "game" names an answer file, and what is left is read as a fault.
      if (call.Route() == "POST /casino/next" && (*body)["answer"].IsObject())
        gateway.games.ForceAnswer((*body)["game"].Text(), (*body)["answer"]);
      else if (call.Route() == "POST /casino/next" && body->Has("game"))
        gateway.games.Force((*body)["game"].Text(), (*body)["answer"].Text());
      else if (call.Route() == "POST /casino/next") faults.push_back(Fault::Read(*body));
      else if (call.Route() == "POST /casino/heal") faults.clear();
      else if (call.Route() == "POST /casino/expire") gateway.sessions.Expire();
      else if (call.Route() == "POST /casino/turn") gateway.house.Turn(std::chrono::seconds((*body)["seconds"].Int()));
      else throw Refusal(404, "UNKNOWN");
    } catch (const Refusal& refusal) {
      // Refusals thrown deeper down, such as GAME_UNKNOWN from Games::Find, end here as ordinary
      // replies too.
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

Casino::Casino(Options options) : state(std::make_unique<State>(options)) {}
Casino::~Casino() {
  // The guard ends with this body, before `state` is destroyed, so the mutex still exists when it
  // is unlocked.
  std::lock_guard guard(state->lock);
  state->Remember();
}

int Casino::Port() const { return state->server.Port(); }
std::string Casino::BaseUrl() const { return state->gateway.house.home; }

void Casino::Break(Fault fault) {
  std::lock_guard guard(state->lock);
  state->faults.push_back(std::move(fault));
}

void Casino::Heal() {
  std::lock_guard guard(state->lock);
  state->faults.clear();
}

void Casino::Hold(const std::string& route) {
  std::lock_guard guard(state->lock);
  state->held.push_back(route);
}

void Casino::Release(const std::string& route) {
  std::lock_guard guard(state->lock);
  // Erasing the pattern lets later answers through; the server has to be told besides, for those
  // that are waiting already.
  std::erase_if(state->held, [&](const std::string& one) { return route.empty() || one == route; });
  state->server.Release(route);
}

void Casino::Force(const std::string& game, const std::string& answer) {
  std::lock_guard guard(state->lock);
  state->gateway.games.Force(game, answer);
}

void Casino::ForceAnswer(const std::string& game, Json answer) {
  std::lock_guard guard(state->lock);
  state->gateway.games.ForceAnswer(game, std::move(answer));
}

void Casino::Answer(const std::string& route, Json answer) {
  std::lock_guard guard(state->lock);
  state->gateway.answers.Add(route, std::move(answer));
}

void Casino::ExpireTokens() {
  std::lock_guard guard(state->lock);
  state->gateway.sessions.Expire();
}

void Casino::Turn(std::chrono::seconds time) {
  std::lock_guard guard(state->lock);
  state->gateway.house.Turn(time);
}

void Casino::Tell(const std::string& path, const std::string& text) {
  std::unique_lock guard(state->lock);
  auto isOpen = [&] {
    return std::ranges::any_of(state->wires, [&](const auto& one) { return Fits(path, one.first); });
  };
  // The wait gives up the mutex, so that `opened` can add the socket meanwhile. If none comes in
  // time, the loop finds nobody and Tell returns without a sign.
  state->arrived.wait_for(guard, std::chrono::seconds(2), isOpen);  // the client's question for it may just have come
  for (const auto& [open, wire] : state->wires)
    if (Fits(path, open)) wire.Send(text);
}

void Casino::HangUp(const std::string& path, int code, const std::string& reason) {
  std::lock_guard guard(state->lock);
  // The entries stay in the list here: the `closed` callback removes them, and it needs this same
  // mutex.
  for (const auto& [open, wire] : state->wires)
    if (Fits(path, open)) wire.Close(code, reason);
}

std::string Casino::Balance() const {
  std::lock_guard guard(state->lock);
  return MoneyText(state->gateway.Current().balance);
}

std::string Casino::SentCode() const {
  std::lock_guard guard(state->lock);
  return state->gateway.sessions.SentCode();
}

std::vector<Call> Casino::Seen(const std::string& route) const {
  std::lock_guard guard(state->lock);
  return state->Seen(route);
}

bool Casino::Await(const std::string& route, size_t count, std::chrono::milliseconds atMost) const {
  std::unique_lock guard(state->lock);
  // Calls that came before Await count as well, so it returns at once when enough are there. The
  // mutex is free while it sleeps, else no request could be handled.
  return state->arrived.wait_for(guard, atMost, [&] { return state->Seen(route).size() >= count; });
}

}  // namespace standin
