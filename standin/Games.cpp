#include "standin/Games.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "standin/Answers.h"

namespace standin {
namespace {

constexpr std::string_view usualBets = "[0.5, 1, 2, 5, 10, 20, 50]";

// An answer file holds one answer or a list of them.
std::vector<Json> ReadAnswers(const std::filesystem::path& file) {
  Json json = ReadJsonFile(file);
  return json.IsArray() ? json.Items() : std::vector{json};
}

Json Balance(const Player& player) { return Json::Object({{"balance", MoneyNumber(player.balance)}}); }

const Play* Running(const Player& player, const std::string& id) {
  auto play = player.plays.find(id);
  bool running = play != player.plays.end() && (play->second.unfinished || play->second.freeSpins > 0);
  return running ? &play->second : nullptr;
}

}  // namespace

struct Games::Game {
  std::filesystem::path folder;
  std::string id, serverId;
  Json data = Json::Object();
  std::vector<Cents> bets;
  std::optional<LineSlot> slot;
  std::vector<Json> answers;
  size_t turn = 0;
  std::deque<Json> forced;
};

Games::Games(const std::filesystem::path& folder, uint64_t seed) : dice(seed) {
  std::filesystem::path lines = folder.parent_path() / "slots/lines.json";
  const Json tables = ReadJsonFile(exists(lines) ? lines : engine::AssetRoot() / "slots/lines.json");
  std::vector<std::filesystem::path> folders;
  std::error_code none;  // a folder that isn't there is empty
  for (const auto& entry : std::filesystem::directory_iterator(folder, none))
    if (entry.is_directory()) folders.push_back(entry.path());
  std::ranges::sort(folders);
  for (const auto& each : folders)
    engine::Guarded(each.string(), [&] { Load(each, tables); });  // the others play on without a broken one
  for (const auto& entry : std::filesystem::directory_iterator(folder.parent_path() / "pictures/games", none))
    if (std::string id = entry.path().filename(); entry.is_directory() && !exists(folder / id / "game.json"))
      announced.push_back(id);
}

Games::~Games() = default;

void Games::Load(const std::filesystem::path& folder, const Json& tables) {
  auto game = std::make_unique<Game>();
  game->folder = folder;
  game->id = folder.filename();
  if (exists(folder / "game.json")) game->data = ReadJsonFile(folder / "game.json");
  game->serverId = game->data["serverId"].Text(game->id);
  const Json bets = game->data.Has("bets") ? game->data["bets"] : *Json::Parse(usualBets);
  for (const Json& bet : bets.Items()) game->bets.push_back(ReadCents(bet));
  if (game->data.Has("pays")) game->slot.emplace(game->data, ReadJsonFile(folder / "strips.json"), tables);
  for (const auto& file : JsonFilesIn(folder / "answers"))
    for (Json& answer : ReadAnswers(file)) game->answers.push_back(std::move(answer));
  if (!game->slot && game->answers.empty()) return;
  for (const std::string& name :
       {game->id, game->serverId, engine::Replace(game->data["urlPrefix"].Text(game->id), "/", "")})
    names[name] = game.get();
  games.push_back(std::move(game));
}

Games::Game& Games::Find(const std::string& id) const {
  auto game = names.find(id);
  if (game == names.end()) throw Refusal(404, "GAME_UNKNOWN");
  return *game->second;
}

Json Games::Start(const std::string& id, Player& player, const Json& body, bool textGame) {
  Game& game = Find(id);
  Play& play = player.plays[game.id];
  if (play.unfinished) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
  if (play.freeSpins == 0) {
    Cents bet = ReadCents(body["bet"]);
    if (std::ranges::find(game.bets, bet) == game.bets.end()) throw Refusal(400, "INVALID_BET");
    if (bet > player.balance) throw Refusal(400, "MONEY_NOT_ENOUGH");
    player.balance -= bet;
    play = {.bet = bet};
  }

  Json answer;
  if (!game.forced.empty()) {
    answer = std::move(game.forced.front());
    game.forced.pop_front();
  } else {
    answer = game.slot ? Draw(game, play) : game.answers[game.turn++ % game.answers.size()];
  }
  play.unfinished = true;
  play.textGame = textGame;
  play.prize = ReadCents(answer["playPrize"]);
  play.series += play.prize;
  play.freeSpins = int(answer["output"]["fs_left"].Int());
  answer.Set("betAmount", MoneyNumber(play.bet));
  answer.Set("textGame", textGame);
  answer.Set("playerBalance", Balance(player));
  return play.answer = std::move(answer);
}

Json Games::Draw(const Game& game, Play& play) {
  LineSlot::Spin spin = game.slot->Draw(dice, play.bet, play.freeSpins > 0);
  int left = std::max(0, play.freeSpins - 1) + spin.freeSpins;
  Json lines = Json::List();
  for (const auto& win : spin.lines)
    lines.Add(Json::Object({{"symb", win.symbol},
                            {"line", win.line},
                            {"deg", win.cells},
                            {"win", MoneyText(win.win)},
                            {"pc", win.cells}}));

  Json output = Json::Object({{"window", spin.window}, {"windowcr", spin.strips}, {"line_wins", std::move(lines)}});
  if (!spin.scatters.empty())
    output.Set("special", Json::Object({{"symb", spin.window[size_t(spin.scatters[0])]},
                                        {"deg", spin.scatters.size()},
                                        {"win", MoneyText(spin.scatterWin)},
                                        {"fs_win", spin.freeSpins},
                                        {"pos", spin.scatters}}));
  output.Set("spec_exp_symb", 0);
  output.Set("cumul_win", MoneyText(play.series + spin.Win()));
  output.Set("fs_left", left);
  return Json::Object({{"betAmount", 0},
                       {"input", nullptr},
                       {"playPrize", MoneyNumber(spin.Win())},
                       {"textGame", false},
                       {"playerBalance", nullptr},
                       {"output", std::move(output)}});
}

Json Games::Recover(const std::string& id, Player& player) const {
  const Play* play = Running(player, Find(id).id);
  if (!play) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  Json answer = play->answer;
  answer.Set("playerBalance", Balance(player));
  return answer;
}

// A client that comes back between two free spins finishes the last one again: that is fine, and pays nothing.
Json Games::Finish(const std::string& id, Player& player) {
  const std::string& key = Find(id).id;
  if (!Running(player, key)) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  Play& play = player.plays[key];
  if (std::exchange(play.unfinished, false)) player.balance += play.prize;
  return Json::Object({{"playerBalance", Balance(player)}});
}

const LineSlot* Games::Slot(const std::string& id) const {
  const auto& slot = Find(id).slot;
  return slot ? &*slot : nullptr;
}

void Games::Force(const std::string& id, const std::string& name) {
  Game& game = Find(id);
  auto files = JsonFilesIn(game.folder / "answers");
  auto file = std::ranges::find(files, name, [](const auto& path) { return path.stem().string(); });
  if (file == files.end()) throw Refusal(404, "ANSWER_UNKNOWN");
  for (Json& answer : ReadAnswers(*file)) game.forced.push_back(std::move(answer));
}

void Games::ForceAnswer(const std::string& id, Json answer) { Find(id).forced.push_back(std::move(answer)); }

Json Games::LobbyRecord(const std::string& id, const Player& player) const {
  const Game& game = Find(id);
  const Play* play = Running(player, game.id);
  Json bets = Json::List();
  for (Cents bet : game.bets)
    bets.Add(Json::Object({{"id", bets.Size() + 1},
                           {"amount", MoneyNumber(bet)},
                           {"coeffs", game.slot ? game.slot->PayTable(bet) : Json::Object()}}));
  return Json::Object({{"bets", std::move(bets)},
                       {"defaultBetAmount", game.data["defaultBet"].Text("1.0")},
                       {"description", ""},
                       {"locked", false},
                       {"started", play != nullptr},
                       {"textGame", play && play->textGame},
                       {"statuses", Json::List({nullptr})},
                       {"numberOfGameTrialBets", 0}});
}

// A demo player may play what is open to "no status"; for a signed-in one a game is open since its date.
Json Games::LobbyList(const Player& player) const {
  Json list = Json::List();
  for (const auto& game : games) {
    if (std::ranges::find(announced, game->id) != announced.end()) continue;
    Json record = Json::Object({{"name", engine::Upper(game->serverId)},
                                {"description", ""},
                                {"locked", false},
                                {"maxWin", game->data["maxWin"].Int(1000)},
                                {"started", Running(player, game->id) != nullptr},
                                {"statuses", player.demo ? Json::List({nullptr}) : Json::List()}});
    if (!player.demo) record.Set("openTimeForStatuslessPlayers", 1);
    list.Add(std::move(record));
  }
  for (const std::string& id : announced)
    list.Add(Json::Object({{"name", engine::Upper(id)}, {"locked", true}, {"statuses", Json::List({nullptr})}}));
  return list;
}

Json Games::Tiles() const {
  Json list = Json::List();
  for (const auto& game : games)
    list.Add(Json::Object({{"type", engine::Upper(game->id)},
                           {"size", "SINGLE"},
                           {"order", list.Size() + 1},
                           {"fixed", false},
                           {"betSumAmount", 0},
                           {"stickers", Json::List()}}));
  return list;
}

}  // namespace standin
