/*
 * Deals, prices and settles the plays of the games found in a folder. The constructor loads their
 * data, reels and written answers. Start checks the bet, gets an answer through Next and Bring,
 * either a waiting one or one that Draw makes, and keeps it in the player's Play; Recover repeats
 * it and Finish pays it out. The Play carries a series from one free spin to the next, while the
 * dice, the forced answers and the turn through the files are shared by all players. Measure and
 * Record deal in the same way without a player.
 */
#include "standin/Games.h"

#include "core/games/Game.h"
#include "engine/base/Home.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/data/Assets.h"
#include "standin/Answers.h"
#include "standin/Dealer.h"
#include "standin/HoldAndWin.h"
#include "standin/House.h"

namespace standin {
namespace {

constexpr std::string_view usualBets = "[0.5, 1, 2, 5, 10, 20, 50]";

// An answer file holds one answer or a list of them.
std::vector<Json> ReadAnswers(const std::filesystem::path& file) {
  Json json = ReadJsonFile(file);
  return json.IsArray() ? json.Items() : std::vector{json};
}

// Games whose sums begin anew with the first free spin.
const std::set<std::string_view> sumAnew{"dovrenne",  "dunmarrow", "eskavel",  "farrowin",  "fellorin",
                                         "galvessin", "hollivar",  "jessomir", "keldrovin", "nalbric",
                                         "rovelline", "selvarin",  "sorbelle", "tirrowen"};

void TakeFromSums(Json& in, Cents less) {
  for (Json& one : in.Items()) TakeFromSums(one, less);
  for (auto& [key, value] : in.Entries())
    if (!key.starts_with("cumul_win")) TakeFromSums(value, less);
    else if (Cents sum = ReadCents(value); sum > 0) value = MoneyText(std::max<Cents>(0, sum - less));
}

// What a game pays, in bets, as amounts.
Json Worth(Json table, Cents bet) {
  // Numbers are scaled wherever they stand in the table: 2.5 at a bet of 200 cents becomes 5.00.
  // Texts come back unchanged.
  if (table.IsNumber()) return MoneyNumber(std::llround(table.Double() * double(bet)));
  for (Json& one : table.Items()) one = Worth(one, bet);
  for (auto& [key, one] : table.Entries()) one = Worth(one, bet);
  return table;
}

// Some games count a second kind of them apart. "$free" is what the house alone has to know, and isn't sent.
int SpinsLeft(const Json& answer) {
  return int(answer["output"]["fs_left"].Int() + answer["output"]["fs_left_fg1"].Int() +
             answer["output"]["$free"].Int());
}

const Play* Running(const Player& player, const std::string& id) {
  // Looked up with find, so that asking about a game never played doesn't add an entry. A play
  // still runs between two free spins, when it is finished but more are to come.
  auto play = player.plays.find(id);
  bool running = play != player.plays.end() && (play->second.unfinished || play->second.freeSpins > 0);
  return running ? &play->second : nullptr;
}

}  // namespace

void Follow(Json& value, double bets) {
  std::string text = value.IsText() || value.IsNumber() ? value.Text() : "";
  // Without a '|' rfind gives npos, and npos + 1 is 0, so `kind` is empty and the whole text is
  // the amount.
  std::string kind = text.substr(0, text.rfind('|') + 1), amount = text.substr(kind.size());  // "Credits|2.50"
  size_t point = amount.find('.');
  // Amounts are known by their form alone: digits with exactly two behind the point. For 2 bets
  // "Credits|2.50" becomes "Credits|5.00", while the texts "12" and "2.5" stay.
  if (point != amount.npos && point + 3 == amount.size() && engine::ParseWhole(engine::Replace(amount, ".", "")))
    value = Json(kind + MoneyText(std::llround(double(ReadCents(Json(amount))) * bets)));
  for (Json& item : value.Items()) Follow(item, bets);
  for (auto& [key, item] : value.Entries()) Follow(item, bets);
}

// `turn` and `forced` belong to the game and not to a player: whoever plays it next moves them on.
struct Games::Game {
  std::filesystem::path folder;
  std::string id, serverId;
  Json data = Json::Object();
  std::vector<Cents> bets;
  Cents usualBet = 0;
  std::optional<LineSlot> slot;
  const Dealer* dealer = nullptr;
  std::map<std::string, std::vector<Json>> series;  // the answer files, by name
  size_t turn = 0;
  std::deque<Json> forced;
  std::set<std::string> keys;  // of its answers (standin/records.json); none: any

  bool Knows(std::string_view key) const { return keys.empty() || keys.contains(std::string(key)); }
  // Chooses between two names for the same thing by what the game's answers know; with no keys on
  // record it is the first.
  std::string Either(std::string key, std::string other) const { return Knows(key) ? key : other; }

  // Leaves out what has a name that no answer of this game knows, or throws.
  Json Spell(const Json& told, bool strictly) const {
    if (told.IsArray()) {
      Json all = Json::List();
      for (const Json& one : told.Items()) all.Add(Spell(one, strictly));
      return all;
    }
    if (!told.IsObject()) return told;
    Json all = Json::Object();
    for (const auto& [key, one] : told.Entries()) {
      // Whole numbers and names with a '$' pass whatever the records say: "$free" has to last
      // until SpinsLeft has read it.
      if (Knows(key) || engine::ParseWhole(key) || key.starts_with('$')) all.Set(key, Spell(one, strictly));
      else if (strictly) throw std::runtime_error(id + ": no answer of it has \"" + key + "\" (standin/records.json)");
    }
    return all;
  }
  const std::vector<Json>& Series(const std::string& name) const {
    auto found = series.find(name);
    // Reached when a test, a script or game.json names an answer file that the game doesn't have.
    if (found == series.end()) throw Refusal(404, "ANSWER_UNKNOWN");
    return found->second;
  }
};

Games::Games(const std::filesystem::path& folder, uint64_t seed, const std::string& only) : dice(seed) {
  std::filesystem::path lines = folder.parent_path() / "slots/lines.json";
  // A lines.json beside the games' folder goes before the one among the assets.
  const Json tables = ReadJsonFile(exists(lines) ? lines : engine::AssetRoot() / "slots/lines.json");
  std::vector<std::filesystem::path> folders;
  std::error_code none;  // a folder that isn't there is empty
  const auto data = folder / only / "game.json";
  // A game in another's dress can't be played without that other one, so asking for `only` this
  // one loads both.
  const std::string dressed = !only.empty() && exists(data) ? ReadJsonFile(data)["reskinOf"].Text() : "";
  // If no folder has the name `only`, all of them are loaded.
  for (const auto& entry : std::filesystem::directory_iterator(folder, none))
    if (std::string id = entry.path().filename();
        entry.is_directory() && (only.empty() || id == only || id == dressed || !exists(folder / only)))
      folders.push_back(entry.path());
  // The order in which a directory is read isn't fixed. Sorting gives the lobby the same order
  // everywhere.
  std::ranges::sort(folders);
  // The others play on without a broken one.
  for (const auto& each : folders) engine::Guarded(each.string(), [&] { Load(each, tables); });
  // After the loop, because a dress may be loaded before the game that it points to.
  for (const auto& [id, game] : dresses) names[id] = &Find(game);
  // Last of all, when `names` is complete: a folder of pictures without a playable game is only
  // announced, and LobbyList shows it locked.
  for (const auto& entry : std::filesystem::directory_iterator(folder.parent_path() / "pictures/games", none))
    if (std::string id = entry.path().filename(); entry.is_directory() && !names.contains(id)) announced.push_back(id);
}

// Defined here, where Game is complete, because the owning pointers in `games` have to delete it.
Games::~Games() = default;

void House::Revalue(int worth) {
  for (auto& game : games.games) {
    // Works in place, so a second call multiplies what the first one left.
    for (Cents& bet : game->bets) bet *= worth;
    game->usualBet *= worth;
  }
}

void Games::Load(const std::filesystem::path& folder, const Json& tables) {
  static const Json records = ReadJsonFile(engine::ProjectHome() / "standin/records.json");
  // Entered into `names` and `games` only at the very end: if a file throws on the way, no
  // half-loaded game can be found.
  auto game = std::make_unique<Game>();
  game->folder = folder;
  game->id = folder.filename();
  if (exists(folder / "game.json")) game->data = ReadJsonFile(folder / "game.json");
  game->serverId = game->data["serverId"].Text(game->id);
  const Json bets = game->data.Has("bets") ? game->data["bets"] : *Json::Parse(usualBets);
  for (const Json& bet : bets.Items()) game->bets.push_back(ReadCents(bet));
  game->usualBet = ReadCents(Json(game->data["defaultBet"].Text("1.0")));
  std::string strips = game->data["strips"]["of"].Text(game->id) + "/strips.json";  // some have those of another game
  if (game->data.Has("pays")) game->slot.emplace(game->data, ReadJsonFile(folder.parent_path() / strips), tables);
  game->dealer = &Dealer::Of(game->id);
  for (const Json& key : records[game->id].Items()) game->keys.insert(key.Text());
  // Written answers are checked strictly: a key that the game's records don't know throws, which
  // keeps the whole game out instead of sending the client something it can't read.
  for (const auto& file : JsonFilesIn(folder / "answers"))
    for (const Json& answer : game->series[file.stem()] = ReadAnswers(file)) game->Spell(answer["output"], true);
  if (game->data.Has("reskinOf")) dresses[game->id] = game->data["reskinOf"].Text();
  // Without reels, a dealer's answer or answer files there is nothing to play. A mere dress ends
  // here too, and was noted just before.
  if (!game->slot && !game->dealer->answer && game->series.empty()) return;
  // Clients may use either name; plays are kept under `id` alone.
  for (const std::string& name : {game->id, game->serverId}) names[name] = game.get();
  games.push_back(std::move(game));
}

Games::Game& Games::Find(const std::string& id) const {
  auto game = names.find(id);
  if (game == names.end()) throw Refusal(404, "GAME_UNKNOWN");
  return *game->second;
}

// In hundredths of a bet.
static Cents PriceOf(const Json& bought) { return std::max(1ll, std::llround(100 * bought["price"].Double(1))); }

// A bonus that is bought comes with its price as the bet, and plays at the bet that has this price. One that "lasts" is
// no single spin: the player's bet is dearer from now on, and free spins count as played for it.
Json Games::Start(const std::string& id, Player& player, const Json& body, bool textGame) {
  Game& game = Find(id);
  Play& before = player.plays[game.id];
  // The last prize must be collected through Finish first, as the next play would overwrite it.
  if (before.unfinished) throw Refusal(400, "NOT_FINISHED_PLAY_EXISTS");
  Bet bet{player, game.id, body};
  bool isPaid = before.freeSpins == 0;
  Play play = isPaid ? Play() : before;  // one that can't be dealt has cost nothing and changed nothing
  if (isPaid) {
    bet.price = ReadCents(body["bet"]);
    const Json& ordinary = game.data["input"];  // where each spin says what it is
    // Where the game wants an input, it must be a number or the name of something on sale. Games
    // of text are let off.
    if (!textGame && !ordinary.IsNull() && !body["input"].IsNumber() && !game.data["bought"].Has(body["input"].Text()))
      throw Refusal(400, "INVALID_INPUT");
    Cents times = PriceOf(game.data["bought"][body["input"].Text()]);
    // A bonus at 100 bets has `times` 10000, so a price of 5000 cents means a bet of 50. Without a
    // bonus `times` is 100 and the bet is the price.
    bet.amount = bet.price * 100 / times;
    // Multiplying back catches what the division dropped: 5001 cents would also give 50, but 50 *
    // 10000 isn't 500100. What passes must still be one of the game's bets.
    if (bet.amount * times != bet.price * 100 || std::ranges::find(game.bets, bet.amount) == game.bets.end())
      throw Refusal(400, "INVALID_BET");
    for (const auto& check : betting) check(bet);
    // Read only after the checks, which may have changed it. Bonus money covers the price at most:
    // 5.00 of it on a price of 2.00 counts as 2.00 and leaves the balance alone.
    bet.bonus = std::min(bet.bonus, bet.price);
    if (bet.price - bet.bonus > player.balance) throw Refusal(400, "MONEY_NOT_ENOUGH");
    play.bet = bet.amount;
    play.price = bet.price;
  }

  Json answer = Next(game, play, body["input"], isPaid);
  if (textGame) PlayOut(game, play, answer);
  // The prize is only owed from here on: Finish pays it, and until then Start refuses another
  // play.
  play.unfinished = true;
  play.textGame = textGame;
  play.prize = ReadCents(answer["playPrize"]);
  play.series += play.prize;
  // In a game of text PlayOut has used up the free spins already, so none may remain for later.
  play.freeSpins = textGame ? 0 : SpinsLeft(answer);
  bet.amount = play.bet;
  player.balance -= bet.price - bet.bonus;
  bet.answer = std::move(answer);
  // Not earlier, because SpinsLeft has just counted it.
  if (bet.answer["output"].Has("$free")) bet.answer.At("output").Remove("$free");
  bool lasts = game.data["bought"][body["input"].Text()]["lasts"].Bool();
  // A paid play tells the client's own amount back. A free spin tells the plain bet, or the dearer
  // price if what was bought lasts.
  bet.answer.Set("betAmount", isPaid ? body["bet"] : MoneyNumber(lasts ? play.price : play.bet));
  bet.answer.Set("textGame", textGame);
  if (bet.answer["input"].IsNull() && !body["input"].IsNull()) bet.answer.Set("input", body["input"]);
  // Stored before the `played` hooks run, so that one looking up the player's play finds the new
  // one. The balance is written after them and includes what they changed.
  before = std::move(play);
  for (const auto& follow : played) follow(bet);
  bet.answer.Set("playerBalance", Balance(player));
  // The finished answer stays with the play, for Recover to repeat.
  return before.answer = std::move(bet.answer);
}

// Nobody waits for free spins in a game of text: they are played at once, and recorded with the spin that won them.
void Games::PlayOut(Game& game, Play& play, Json& answer) {
  Cents prize = ReadCents(answer["playPrize"]);
  play.freeSpins = SpinsLeft(answer);
  if (play.freeSpins < 1) return;
  Json more = Json::List();
  // The number left comes from each answer and isn't counted down here, since a free spin may win
  // more of them.
  while (play.freeSpins > 0) {
    // The next sum builds on all that was won so far: after 3.00, spins of 1.00 and 2.00 tell 4.00
    // and 6.00, in games whose sums run on.
    play.series = prize;
    Json spin = Next(game, play, {}, false);
    prize += ReadCents(spin["playPrize"]);
    play.freeSpins = SpinsLeft(spin);
    more.Add(spin["output"]);
  }
  // Start adds the whole prize to the series afterwards; without this reset most of it would count
  // twice.
  play.series = 0;
  answer.Set("playPrize", MoneyNumber(prize));
  answer.At("output").Set("fs", std::move(more));
}

Json Games::Next(Game& game, Play& play, const Json& input, bool isPaid) {
  Json answer = Bring(game, play, input, isPaid);
  // Kept for the free spins that follow: games in `sumAnew` leave this win out of their later
  // sums.
  if (isPaid) play.opening = ReadCents(answer["playPrize"]);
  return answer;
}

Json Games::Bring(Game& game, Play& play, const Json& input, bool isPaid) {
  auto prepare = [&](const std::string& name) {
    // The whole series is queued in the play, so the free spins that follow take their answers
    // from it one by one.
    for (const Json& answer : game.Series(name)) play.prepared.push_back(answer);
  };
  if (const Json& bought = game.data["bought"][input.Text()]; isPaid && bought.Has("answer"))
    prepare(bought["answer"].Text());
  // A "prepared" entry of 200 comes up in one of 200 paid plays on average. The entries are tried
  // in order, and once one has filled the queue the others are passed over.
  for (const auto& [name, rounds] : game.data["prepared"].Entries())
    if (isPaid && play.prepared.empty() && dice.Next(std::max(1, int(rounds.Int()))) == 0) prepare(name);
  bool isDrawn = game.slot || game.dealer->answer;
  // Games that can't draw go through their files in turn: with three files the fourth series is
  // the first file again. Load keeps out games that have nothing at all, so the division is never
  // by 0.
  if (!isDrawn && play.prepared.empty() && game.forced.empty())
    prepare(std::next(game.series.begin(), long(game.turn++ % game.series.size()))->first);

  // Forced answers go first. A prepared series keeps its place in the play meanwhile and goes on
  // afterwards.
  auto& ready = game.forced.empty() ? play.prepared : game.forced;
  if (ready.empty()) {
    Json drawn = Draw(game, play, input);
    // Draw sums from the paid spin on, so what that one won is taken off again for these games.
    if (!isPaid && sumAnew.contains(game.id)) TakeFromSums(drawn.At("output"), play.opening);
    return drawn;
  }
  Json answer = std::move(ready.front());
  ready.pop_front();
  Cents written = ReadCents(answer["betAmount"]);
  // An answer without a bet of its own, or written for this very bet, goes out as it stands.
  if (written <= 0 || written == play.bet) return answer;
  // A prize of 250 cents written for a bet of 100 becomes 125 at a bet of 50.
  Cents prize = ReadCents(answer["playPrize"]) * play.bet / written;
  Follow(answer, double(play.bet) / double(written));
  // Each amount is rounded by itself: what a series pays must add up to the sum that it tells.
  const Cents sum = ReadCents(answer["output"]["cumul_win"]);
  // What the sum held before this answer: nothing for a paid spin, else the series, less the
  // opening win where sums begin anew.
  const Cents before = isPaid ? 0 : play.series - (sumAnew.contains(game.id) ? play.opening : 0);
  // With 713 told, 500 before and a prize of 212, the prize becomes 213. A gap of 5 cents or more
  // isn't taken for rounding, and the prize stands.
  if (sum > 0 && std::abs(sum - before - prize) < 5) prize = sum - before;
  if (answer["output"].Has("base_bet")) answer.At("output").Set("base_bet", MoneyNumber(play.bet));
  return answer.Set("playPrize", MoneyNumber(prize));
}

Json Games::Draw(const Game& game, Play& play, const Json& input) {
  bool free = play.freeSpins > 0;
  Deal deal{{}, dice, play.bet, free, input, play.kept, game.data};
  // Such an answer skips all that follows, so the dealer itself has to tell the prize and the free
  // spins left.
  if (game.dealer->answer) return game.dealer->answer(deal);
  // `spin` is a reference into `deal`: what the dealer's steps change there is what gets counted
  // and told below.
  LineSlot::Spin& spin = deal.spin =
      game.dealer->strips ? game.slot->Draw(dice, game.dealer->strips(deal)) : game.slot->Draw(dice, free);
  if (game.dealer->window) game.dealer->window(deal);
  game.slot->Count(spin, play.bet);
  // A dealer with its own step for wins takes the place of the usual respins; it doesn't get both.
  if (game.dealer->wins) game.dealer->wins(deal);
  else DealRespins(deal);
  const Json& wheel = game.data["wheel"][free ? "free" : "base"];  // no code of the game's own draws from it
  // The wheel only says how many free spins there are. Whether there are any was settled by the
  // count before.
  if (!game.dealer->wins && spin.freeSpins > 0 && wheel.Size() > 0) spin.freeSpins = DrawNumber(dice, wheel);
  // This spin is used up and new ones are added: 5 left and 3 won make 7. A paid spin starts from
  // 0, where the max keeps out a -1.
  int left = std::max(0, play.freeSpins - 1) + spin.freeSpins;
  bool byWays = game.slot->PaysByWays();
  Json wins = Json::List();
  for (const auto& win : spin.lines) {
    Json one = Json::Object({{"symb", win.symbol}, {"deg", win.cells}, {"win", MoneyText(win.win)}});
    bool isNumbered = !byWays && game.Knows("line");  // else its cells tell which
    if (isNumbered) one.Set("line", win.line);
    else one.Set(game.Either("way_pos", "pos"), win.places);
    // Only one game means the length of a line by it.
    if (!byWays && game.Knows("pc")) one.Set("pc", game.data["lines"].Has("length") ? win.cells : 1);
    wins.Add(std::move(one));
  }

  Json output = Json::Object();
  // Leaves out a key that the game's answers don't have.
  auto tell = [&](const std::string& key, Json value) {
    if (game.Knows(key)) output.Set(key, std::move(value));
  };
  tell("window", spin.window);
  tell("windowcr", spin.strips);
  tell(byWays ? game.Either("way_wins", "line_wins") : "line_wins", std::move(wins));
  if (!spin.scatters.empty())
    tell("special", Json::Object({{"symb", spin.window[size_t(spin.scatters[0])]},
                                  {"deg", spin.scatters.size()},
                                  {"win", MoneyText(spin.scatterWin)},
                                  {game.Either("fs_win", "fs_triggered"), spin.freeSpins},
                                  {"pos", spin.scatters}}));
  for (const auto& [key, value] : spin.told.Entries()) tell(key, value);
  tell("spec_exp_symb", 0);
  // `series` doesn't hold this spin's win yet; the caller adds it once the answer is back.
  tell("cumul_win", MoneyText(play.series + spin.Win()));
  // Goes past `tell` on purpose: "$free" is in no record, yet SpinsLeft needs it to keep the
  // series going.
  output.Set(game.Either("fs_left", "$free"), left);
  // The dealer has the last word: its fields replace the usual ones, and a null takes one away.
  for (const auto& [key, value] : deal.output.Entries())
    if (value.IsNull()) output.Remove(key);
    else output.Set(key, value);
  output = game.Spell(output, false);  // what dealers share says more than some games do
  // Start fills in the bet, the input and the balance, which aren't known here.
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
  // Put into a copy: the balance may have changed since the answer was stored.
  answer.Set("playerBalance", Balance(player));
  return answer;
}

// A client that comes back between two free spins finishes the last one again: that is fine, and pays nothing.
Json Games::Finish(const std::string& id, Player& player) {
  const std::string& key = Find(id).id;
  if (!Running(player, key)) throw Refusal(400, "CURRENT_PLAY_NOT_EXISTS");
  Play& play = player.plays[key];
  // exchange clears the mark and tells whether it was set, so a prize is paid once however often
  // Finish is called.
  if (std::exchange(play.unfinished, false)) player.balance += play.prize;
  return Json::Object({{"playerBalance", Balance(player)}});
}

Json Games::Balance(const Player& player) const {
  Json balance = Json::Object({{"balance", MoneyNumber(player.balance)}});
  // Hooks may add fields of their own beside the balance.
  for (const auto& add : addsToBalance) add(player, balance);
  return balance;
}

Games::Figures Games::Measure(const std::string& id, int rounds) {
  // At a bet of 1.00 a prize is at once the number of bets won, so nothing has to be divided by
  // the bet.
  constexpr Cents bet = 100;
  Game& game = Find(id);
  Figures sum;
  for (int round = 0; round < rounds; ++round) {
    Play play{.bet = bet};
    double won = 0, wonFree = 0;
    // One round is a paid spin with all its free spins, played the way Start would but without a
    // balance.
    do {
      bool free = play.freeSpins > 0;
      Json answer = Next(game, play, {}, !free);
      (free ? wonFree : won) += answer["playPrize"].Double();
      play.series += ReadCents(answer["playPrize"]);
      play.freeSpins = SpinsLeft(answer);
      if (!free) {
        // Counted after the paid spin alone: a round in which only free spins win isn't a hit, but
        // it does count as a series.
        sum.hits += won > 0;
        sum.series += play.freeSpins > 0;
      }
    } while (play.freeSpins > 0);
    sum.returned += won + wonFree;
    sum.returnedFree += wonFree;
    sum.best = std::max(sum.best, won + wonFree);
  }
  // All but the best round are averages, so `rounds` must be above 0.
  return {sum.returned / rounds, sum.returnedFree / rounds, sum.hits / rounds, sum.series / rounds, sum.best};
}

std::vector<Json> Games::Record(const std::string& id, const std::string& text, int rounds) {
  Game& game = Find(id);
  for (int round = 0; round < rounds; ++round) {
    Play play{.bet = 100};
    std::vector<Json> answers;
    do {
      Json answer = Bring(game, play, {}, answers.empty());
      // The text is looked for in the written output of the paid spin only. Leaving here keeps
      // `answers` empty, which starts the next round; otherwise the series is followed to its end.
      if (answers.empty() && answer["output"].Write().find(text) == std::string::npos) break;
      play.series += ReadCents(answer["playPrize"]);
      play.freeSpins = SpinsLeft(answer);
      answers.push_back(Json::Object({{"betAmount", MoneyNumber(play.bet)},
                                      {"input", answer["input"]},
                                      {"playPrize", answer["playPrize"]},
                                      {"textGame", false},
                                      {"output", answer["output"]}}));
    } while (play.freeSpins > 0);
    if (!answers.empty()) return answers;
  }
  // No round had the text.
  return {};
}

void Games::Force(const std::string& id, const std::string& name) {
  Game& game = Find(id);
  // The file's whole series is queued: a paid spin with five free ones serves the next six plays.
  // An unknown name throws before anything is added.
  for (const Json& answer : game.Series(name)) game.forced.push_back(answer);
}

// Taken as it is, without the check of keys that answer files go through.
void Games::ForceAnswer(const std::string& id, Json answer) { Find(id).forced.push_back(std::move(answer)); }
void Games::Forget(const std::string& id) { Find(id).forced.clear(); }

Json Games::LobbyRecord(const std::string& id, const Player& player) const {
  const Game& game = Find(id);
  const Play* play = Running(player, game.id);
  Json bets = Json::List(), bonusBets = Json::List();
  for (Cents bet : game.bets) {
    Json prices = Json::Object(), enabled = Json::Object();
    for (const auto& [input, bonus] : game.data["bought"].Entries()) {
      // A bonus at 75 bets is 7500 hundredths: at a bet of 20 cents it costs 1500.
      prices.Set(input, MoneyNumber(PriceOf(bonus) * bet / 100));
      enabled.Set(input, true);
    }
    if (prices.Size() > 0) {
      bool isOne = game.data["onePrice"].Bool();  // of all that it sells
      bonusBets.Add(Json::Object({{"amount", MoneyNumber(bet)},
                                  {isOne ? "price" : "prices", isOne ? prices.Entries().front().second : prices},
                                  {"enabled", enabled}}));
    }
    // The size is read before the entry is added, so the ids start at 1. Pay tables are in
    // amounts, which is why each bet carries its own.
    bets.Add(Json::Object({{"id", bets.Size() + 1},
                           {"amount", MoneyNumber(bet)},
                           {"coeffs", game.slot                 ? game.slot->PayTable(bet)
                                      : game.data.Has("coeffs") ? Worth(game.data["coeffs"], bet)
                                                                : Json::Object()}}));
  }
  return Json::Object({{"bets", std::move(bets)},
                       {"bonusBets", std::move(bonusBets)},
                       {"defaultBetAmount", MoneyText(game.usualBet)},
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
    Json record = Json::Object({{"name", engine::Upper(game->serverId)},
                                {"description", ""},
                                {"locked", false},
                                {"maxWin", game->data["maxWin"].Int(1000)},
                                {"started", Running(player, game->id) != nullptr},
                                {"statuses", player.demo ? Json::List({nullptr}) : Json::List()}});
    if (!player.demo) record.Set("openTimeForStatuslessPlayers", 1);
    list.Add(std::move(record));
  }
  // A dress is a copy of its game's record under another name, so the games have to be listed
  // first. The search finds one, since `names` leads only to games in that list.
  for (const auto& [id, game] : dresses) {
    Json same = *std::ranges::find(list.Items(), engine::Upper(Find(game).serverId),
                                   [](const Json& one) { return one["name"].Text(); });
    list.Add(same.Set("name", engine::Upper(id)));
  }
  // These have pictures but can't be played, so they are shown locked.
  for (const std::string& id : announced)
    list.Add(Json::Object({{"name", engine::Upper(id)}, {"locked", true}, {"statuses", Json::List({nullptr})}}));
  return list;
}

std::vector<std::string> Games::Newcomers() const {
  std::set<std::string> known;
  // Compares with the tiles of the recorded lobby: a game that has a "number" and no tile there is
  // new. Tiles use upper case, the result the plain server name.
  const Json lobby = ReadJsonFile(engine::ProjectHome() / "standin/answers/lobby.json");
  for (const Json& tile : lobby["GET /api/v2/lobby/tiles"]["list"].Items()) known.insert(tile["type"].Text());
  std::vector<std::string> ids;
  for (const auto& game : games)
    if (game->data.Has("number") && !known.contains(engine::Upper(game->serverId))) ids.push_back(game->serverId);
  return ids;
}

Json Games::Tiles() const {
  Json list = Json::List();
  for (const auto& game : games)
    list.Add(Json::Object({{"type", engine::Upper(game->serverId)},
                           {"size", "SINGLE"},
                           {"order", list.Size() + 1},
                           {"fixed", false},
                           {"betSumAmount", 0},
                           {"stickers", Json::List()}}));
  return list;
}

}  // namespace standin
