/*
 * Lets features hook into the casino and runs what they leave for later. Open collects their
 * functions without needing a house; Furnish registers the house's own hooks and then calls those
 * functions, which fill the lists of followers, finders and due actions. Deposit, Withdraw, Join
 * and UseOfCode walk these lists in the order of registration. At stores future events in a
 * player's `kept`, and CatchUp performs them in order of time, with the clock set to the moment of
 * the event.
 */
#include "standin/House.h"

#include <charconv>

#include "engine/base/DateTime.h"
#include "engine/base/Home.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "standin/Answers.h"

namespace standin {
namespace {

// Static inside a function, so the list exists as soon as an initializer in another file calls
// Open, whatever order the files are initialized in.
std::vector<std::function<void(House&)>>& Additions() {
  static std::vector<std::function<void(House&)>> all;
  return all;
}

// Decodes '%' only before two hex digits: "a%20b" becomes "a b", while "5%" and "%zz" stay as they
// are. A '+' isn't turned into a space.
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

// The first match counts, and a missing name gives the same empty text as an empty value. The name
// has to reach up to the '=': "code" doesn't match "codes=1".
std::string QueryValue(const std::string& query, std::string_view name) {
  for (const std::string& part : engine::Split(query, "&"))
    if (part.starts_with(name) && part.size() > name.size() && part[name.size()] == '=')
      return Unescape(part.substr(name.size() + 1));
  return {};
}

std::string ReadPage(const char* name, const std::function<Json(std::string_view name)>& values) {
  const Json text = engine::ReadFile(engine::ProjectHome() / "standin/pages" / name).value_or("");
  return Answers::Fill(text, values).Text();
}

std::string WritePage(const std::string& title, const std::string& text, bool goesOn) {
  return ReadPage("Note.html", [&](std::string_view name) {
    if (name == "refresh") return Json(goesOn ? R"(<meta http-equiv="refresh" content="3">)" : "");
    return Json(name == "title" ? title : text);
  });
}

bool House::Open(std::function<void(House&)> add) {
  Additions().push_back(std::move(add));
  return true;
}

void House::Tile(std::string type, size_t place) {
  Add("GET /api/v2/lobby/tiles", [=](Visit&, Json& tiles) {
    auto& list = tiles.At("list").Items();
    // A shorter list stays as it is: place 3 needs at least four tiles.
    if (list.size() <= place) return;
    list.insert(list.begin() + std::ptrdiff_t(place),
                Json::Object({{"type", type}, {"size", "SINGLE"}, {"order", place}}));
  });
}

void House::Page(std::string route, std::function<std::string(const Call&)> write) {
  Serve(route, [write](const Call& call) { return Reply{.body = write(call), .type = "text/html; charset=utf-8"}; });
}

void House::Deposit(Player& player, Cents amount) {
  // Comes first, so that the followers see the new balance.
  player.balance += amount;
  for (const auto& follow : deposited) follow(player, amount);
}

std::string House::SendCode() {
  std::string code = sessions.SendCode();
  Text("Your code is {0}", code);
  return code;
}

long long House::NextId() {
  // The first id is 7001. Storing it before it is handed out makes the next call go on from there.
  const long long id = kept["lastId"].Int(7000) + 1;
  kept.Set("lastId", id);
  return id;
}

void House::Mail(Player& player, Json letter) {
  letter.Set("inBoxId", NextId())
      .Set("templateId", 20)
      .Set("created", std::to_string(Now()))
      .Set("audienceRange", "ALL")
      .Set("opened", false)
      .Set("pinned", false)
      .Set("action", "PAGE")
      .Set("buttonHidden", !letter.Has("target"));
  auto& all = player.kept.At("inbox").Items();
  all.insert(all.begin(), std::move(letter));
}

House::Use House::UseOfCode(const std::string& code) const {
  // The first finder that returns a function wins. Without one the result is empty, so callers
  // have to test it before calling it.
  for (const auto& find : codes)
    if (Use use = find(code)) return use;
  return {};
}

void House::Join(Player& player) const {
  for (const auto& follow : joined) follow(player);
}

void House::Withdraw(Player& player, Cents amount) const {
  for (const auto& follow : withdrawn) follow(player, amount);
}

void House::At(long long moment, Player& player, const std::string& what, const Json& about) const {
  // What a due action adds lands at least a millisecond after it: at 5000, a wish for 4000 becomes
  // 5001. So an action that keeps renewing itself still moves on in time, and CatchUp comes to an
  // end.
  player.kept.At("due").Add(Json::Object({{"at", std::max(moment, doing + 1)}, {"what", what}, {"about", about}}));
}

// Does one event per pass, the earliest of all players, and then searches anew, because an action
// may have added another that comes before the rest.
void House::CatchUp() {
  for (;;) {
    Player* whose = nullptr;
    size_t which = 0;
    // One more than the present, as the comparison below is strict: what is due exactly now still
    // counts.
    long long first = standin::Now() + ahead + 1;
    accounts.ForEach([&](Player& player) {
      const Json& due = player.kept["due"];
      for (size_t i = 0; i < due.Size(); ++i) {
        if (due[i]["at"].Int() >= first) continue;
        first = due[i]["at"].Int();
        whose = &player;
        which = i;
      }
    });
    if (!whose) return;
    auto& list = whose->kept.At("due").Items();
    const Json now = std::move(list[which]);
    // Taken out before the action runs, since that may add to the same list.
    list.erase(list.begin() + std::ptrdiff_t(which));
    doing = first;
    if (auto act = dues.find(now["what"].Text()); act != dues.end())
      engine::Guarded(act->first, [&] { act->second(*whose, now["about"]); });
    doing = 0;
  }
}

House::Bets House::BetsOf(const Player& player) const {
  const Json& kept = player.kept["bets"];
  auto bets = engine::ReadRecord<Bets>(kept);
  const auto date = engine::DateTime::FromUnixMs(Now()), last = engine::DateTime::FromUnixMs(kept["at"].Int());
  // Stored sums hold for the moment in "at". Outdated ones are zeroed in the copy; the stored
  // record changes with the next bet.
  if (date.Date() != last.Date()) bets.today = 0;
  if (date.Month() != last.Month() || date.Year() != last.Year()) bets.month = bets.days = 0;
  return bets;
}

void House::Furnish() {
  Played([this](Bet& bet) {
    if (bet.player.demo || bet.price == 0) return;
    // Read before the record is replaced. A day is counted with its first paid bet, while the sum
    // of today is still 0; later bets find it above 0 and add no day.
    const Bets before = BetsOf(bet.player);
    bet.player.kept.At("bets") = Json::Object({{"at", Now()},
                                               {"today", before.today + bet.price},
                                               {"month", before.month + bet.price},
                                               {"days", before.days + (before.today == 0)}});
  });
  Add("GET /api/v2/lobby/tiles", [newcomers = games.Newcomers()](Visit&, Json& tiles) {
    for (const std::string& id : newcomers)
      tiles.At("list").Add(
          Json::Object({{"type", engine::Upper(id)}, {"size", "SINGLE"}, {"order", tiles["list"].Size() + 1}}));
  });
  AddToBalance([](const Player& player, Json& balance) {
    if (!player.demo) WritePurse(player, balance);
  });
  // Last, so features' hooks stand behind the house's own. A second call of Furnish would register
  // everything twice.
  for (const auto& add : Additions()) add(*this);
}

}  // namespace standin
