/*
 * Opens whole casinos on this machine and talks to them as clients do, and plays a made-up game
 * through Games without a server. Two registrations at namespace scope run before the tests: one
 * brings a feature with routes, a socket and additions to answers, the other a game's own way of
 * dealing. The garden's handlers share maps by user id, so a pick shows in later balances and a
 * play reaches the player's socket. The battle test opens two casinos in turn on one memory file.
 */
#include "standin/House.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <boost/asio.hpp>
#include <boost/beast.hpp>
#include <thread>

#include "engine/base/Home.h"
#include "engine/files/Files.h"
#include "standin/Answers.h"
#include "standin/Dealer.h"
#include "standin/Visitor.h"

using namespace standin;

namespace {

bool isOpen = false;  // other tests' casinos have no garden

// The test raises isOpen only while its casino is constructed, so this function has to run within
// the constructor.
const bool garden = House::Open([](House& house) {
  if (!isOpen) return;
  // The handlers outlive this function. Each copies the pointers, so they all work on the same two
  // maps, which belong to this one casino.
  auto picked = std::make_shared<std::map<int, int>>();
  auto wires = std::make_shared<std::map<int, Wire>>();
  house.Answer("POST /api/v2/garden/rose/pick", [=](Visit& visit) {
    return Json::Object({{"picked", ++(*picked)[visit.player->userId]}, {"playerBalance", Json::Object()}});
  });
  house.Answer("POST /api/v2/garden/nettle/pick", [](Visit&) -> Json { throw Refusal(400, "OUCH"); });
  house.Add("GET /api/v2/lobby", [=](Visit& visit, Json& answer) { answer.Set("garden", visit.player->userId); });
  house.AddToBalance([=](const Player& player, Json& balance) { balance.Set("flowers", (*picked)[player.userId]); });
  // Runs before the stake is taken, so a price of 0 leaves the balance alone while the bet's
  // amount stays as it was.
  house.Betting([](Bet& bet) {
    if (bet.body.Has("battleId")) bet.price = 0;
  });
  house.Played([=, &house](Bet& bet) {
    bet.answer.Set("spark", Json::Object({{"bet", MoneyNumber(bet.amount)}}));
    // The id is copied because the bet is only lent to this handler and may be gone 20 ms later.
    house.Later(std::chrono::milliseconds(20), [=, id = bet.player.userId] { (*wires)[id].Send("blossom"); });
  });
  house.Socket("/garden/ws", [=](Player& player) {
    // Keeps the wire for the blossom that a later play sends. A second socket of the same player
    // would take the place of the first.
    return Ear{.opened = [=, id = player.userId](const Wire& wire) { (*wires)[id] = wire; },
               .heard = [](const Wire& wire, const std::string& text) { wire.Send("echo " + text); }};
  });
});

// A game of the garden: the middle reel is wild in free spins, every win brings one more coin.
const bool grove = Dealer::Add("grove", {.window =
                                             [](Deal& deal) {
                                               // Cells 2, 7 and 12 are the middle reel of a window
                                               // five cells wide. In a paid round the condition
                                               // fails at once and nothing changes.
                                               for (size_t cell = 2; deal.free && cell < 15; cell += 5)
                                                 deal.spin.window[cell] = 0;
                                             },
                                         .wins =
                                             [](Deal& deal) {
                                               if (deal.spin.Win() > 0) deal.spin.bonusWin = deal.bet;
                                               deal.output.Set("coin", MoneyText(deal.spin.bonusWin));
                                               // What is kept lasts through a series and starts
                                               // empty with a paid round, so spins is 1 there and 2
                                               // or more in its free spins. The test below tells
                                               // them apart by this.
                                               deal.kept.Set("spins", deal.kept["spins"].Int() + 1);
                                               deal.output.Set("spins", deal.kept["spins"]);
                                             }});

// Meadow's numbers with bonuses of its own.
std::filesystem::path GroveFolder() {
  auto folder = engine::BuildFolder() / "test-data" / ("grove" + std::to_string(getpid())) / "games";
  std::filesystem::create_directories(folder / "grove/answers");
  auto from = engine::ProjectHome() / "tests/assets/games/meadow";
  std::filesystem::copy_file(from / "strips.json", folder / "grove/strips.json",
                             std::filesystem::copy_options::overwrite_existing);
  Json game = ReadJsonFile(from / "game.json");
  game.Set("prepared", *Json::Parse(R"({"harvest": 20})"));
  game.Set("bought", *Json::Parse(R"({"2": {"price": 60, "answer": "harvest"}})"));
  // The answers below are written for a bet of 2 and scaled to the player's: a win of 3.00 becomes
  // 1.50 at a bet of 1.
  engine::WriteFile(folder / "grove/game.json", game.Write());
  engine::WriteFile(folder / "grove/answers/harvest.json", R"([
    {"betAmount": 2, "playPrize": 3.0, "output": {"harvest": [{"win": "3.00"}], "mult": 1.5, "fs_left": 1}},
    {"betAmount": 2, "playPrize": 0, "output": {"harvest": [], "cumul_win": "3.00", "fs_left": 0}}])");
  return folder;
}

// A web socket, as any client would open one.
struct Listener {
  // Must stand before the stream, which is built from it: members are made in the order of their
  // declaration.
  boost::asio::io_context io;
  boost::beast::websocket::stream<boost::asio::ip::tcp::socket> stream{io};
  Listener(const Casino& casino, const std::string& token) {
    stream.next_layer().connect({boost::asio::ip::address_v4::loopback(), static_cast<unsigned short>(casino.Port())});
    stream.handshake("127.0.0.1", "/garden/ws?token=" + token);
  }
  std::string Hear() {
    boost::beast::flat_buffer buffer;
    // With an error code, a closed socket doesn't throw, and the reason for closing can be
    // returned as text. The read waits until something comes.
    boost::beast::error_code fault;
    stream.read(buffer, fault);
    return fault ? "closed: " + std::string(stream.reason().reason.c_str())
                 : boost::beast::buffers_to_string(buffer.data());
  }
};

}  // namespace

TEST(House, AFeatureBringsRoutesSocketsAndWhatLiesOnAnswers) {
  isOpen = true;
  Casino casino({.balance = "100.00"});
  isOpen = false;
  Visitor anna(casino), boris(casino);
  for (auto* visitor : {&anna, &boris}) {
    visitor->Enter();
    // The code has to be sent before SentCode can be read, and used before the other visitor asks
    // for one.
    visitor->Post("/api/v2/login/sendCode");
    Json login = Json::Object({{"code", casino.SentCode()}, {"phone", visitor == &anna ? "1" : "2"}});
    visitor->accessToken = visitor->Post("/api/v2/login", login.Write())["accessToken"].Text();
  }
  EXPECT_EQ(anna.Get("/api/v2/lobby")["garden"].Int(), 2002);  // the first is the casino's own
  EXPECT_EQ(boris.Get("/api/v2/lobby")["garden"].Int(), 2003);
  EXPECT_EQ(anna.Post("/api/v2/garden/rose/pick")["picked"].Int(), 1);
  EXPECT_EQ(anna.Post("/api/v2/garden/nettle/pick")["errors"][0]["message"].Text(), "OUCH");

  // The socket must be open before the play, or the blossom would have no wire to go to.
  Listener feed(casino, anna.accessToken);
  feed.stream.write(boost::asio::buffer(std::string("hello")));
  EXPECT_EQ(feed.Hear(), "echo hello");
  auto play = anna.Post("/api/v2/brellow/play", R"({"bet":5})");
  EXPECT_EQ(play["spark"]["bet"].Text(), "5.00");
  EXPECT_EQ(play["playerBalance"]["balance"].Text(), "95.00");
  EXPECT_EQ(play["playerBalance"]["flowers"].Int(), 1);
  EXPECT_EQ(feed.Hear(), "blossom");
  EXPECT_EQ(boris.Post("/api/v2/brellow/play", R"({"bet":5,"battleId":7})")["playerBalance"]["balance"].Text(),
            "100.00");
  // Both messages wait in the socket, and must be heard in the order they were sent.
  casino.Tell("/garden/ws", "rain");
  casino.HangUp("/garden/ws", 1001, "night");
  EXPECT_EQ(feed.Hear(), "rain");
  EXPECT_EQ(feed.Hear(), "closed: night");
  EXPECT_EQ(casino.Seen("SOCKET /garden/ws").size(), 1u);
  EXPECT_THROW(Listener(casino, "nobody"), std::exception);
}

TEST(House, AGameIsDealtItsOwnWayAndBringsItsBonusesAtThePlayersBet) {
  Games games(GroveFolder(), 5);
  Player player{.balance = 100'000'00};
  EXPECT_EQ(games.LobbyRecord("grove", player)["bonusBets"][1].Write(),
            R"({"amount":1.00,"prices":{"2":60.00},"enabled":{"2":true}})");
  auto play = [&](const char* body) {
    Json answer = games.Start("grove", player, *Json::Parse(body));
    games.Finish("grove", player);
    return answer;
  };
  // 60 is the price of the bonus at a bet of 1 and no bet by itself; 61 is not the price at any
  // bet.
  for (const char* odd : {R"({"bet":60})", R"({"bet":61,"input":2})"}) EXPECT_THROW(play(odd), Refusal);
  EXPECT_EQ(player.balance, 100'000'00);
  Json bought = play(R"({"bet":60,"input":2})");
  EXPECT_EQ(bought["output"].Write(), R"({"harvest":[{"win":"1.50"}],"mult":1.5,"fs_left":1})");
  EXPECT_EQ(bought["betAmount"].Double(), 60);
  // The second round of the bonus needs no bet. It pays nothing, so both together cost 60.00 -
  // 1.50 = 58.50.
  EXPECT_EQ(play("{}")["output"]["cumul_win"].Text(), "1.50");
  EXPECT_EQ(player.balance, 100'000'00 - 58'50);

  int harvests = 0, wild = 0;
  for (int round = 0; round < 8'000; ++round) {
    Cents before = player.balance;
    Json answer = play(R"({"bet":10,"input":1})");
    const Json& output = answer["output"];
    // The stake is added back only where one was taken: in the first spin of a series and the
    // first round of a harvest. Free spins and the second round of a harvest cost nothing, though
    // the same bet is sent.
    Cents won = player.balance - before +
                10'00 * (output["spins"].Int() == 1 || (output.Has("harvest") && output["fs_left"].Int() == 1));
    EXPECT_EQ(won, ReadCents(answer["playPrize"]));
    if (output.Has("harvest")) {
      harvests += output["fs_left"].Int() == 1;
      // 3.00 at a bet of 2 is 15.00 at a bet of 10.
      EXPECT_EQ(won, output["fs_left"].Int() == 1 ? 15'00 : 0);
      continue;
    }
    if (won > 0) EXPECT_EQ(output["coin"].Text(), "10.00");
    if (output["spins"].Int() == 1) continue;
    EXPECT_EQ(output["window"][7].Int(), 0);
    ++wild;
  }
  // One in 20, as "prepared" has it, makes 8'000 / 20 = 400; the margin leaves room for chance.
  EXPECT_NEAR(harvests, 400, 100);
  EXPECT_GT(wild, 10);
}

// Battles end with the casino: whoever closes it in the middle of one has his stake when it opens again.
TEST(House, GivesBackWhatWasStakedInABattleThatItWasClosedIn) {
  const auto memory = engine::BuildFolder() / "test-data" / (std::to_string(getpid()) + "-battle.json");
  auto crystals = [](Visitor& he) {
    return he.Get("/api/v2/profile")["playerBalance"]["metaMoney"]["balances"][0]["balance"].Int();
  };
  long long before = 0;
  {
    Casino casino({.demo = false, .memory = memory});
    const Json quick = Json::Object({{"opponent", "quick"}});
    casino.Answer("GET /api/v2/news", Json::Object({{"list", Json::List()}, {"$set", quick}}));
    Visitor he(casino);
    he.Enter();
    he.Get("/api/v2/news");
    before = crystals(he);
    he.Post("/api/v2/bids", R"({"gameType":"BRELLOW","bet":1,"spins":6,"pairType":"SEARCH_OPPONENT"})");
    // Waits at least ten seconds for the battle to begin before giving up, since only a stake
    // already taken can be given back.
    for (int i = 0; i < 500 && he.Get("/api/v2/bids/current")["status"].Text() != "BATTLING"; ++i)
      std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // Six spins at a bet of 1 are staked at once. The end of this block then closes the casino in
    // the middle of the battle.
    EXPECT_EQ(crystals(he), before - 6);
  }
  Casino casino({.demo = false, .memory = memory});
  Visitor he(casino);
  // The new visitor has no tokens, but Enter sends the same fingerprint, which must lead back to
  // the same player.
  he.Enter();
  EXPECT_EQ(crystals(he), before);
  const Json past = he.Get("/api/v2/battles/finished")["items"];
  EXPECT_EQ(past.Size(), 1u);
  EXPECT_TRUE(past[0]["winUserId"].IsNull());
}

// Clients of the other market have no settings that would let them ask later, and know no sparks.
TEST(House, SellsAtOnceAndGivesCrystalsForSparksWhereClientsHaveNoSettings) {
  Casino casino({.demo = false, .scene = "nigeria"});
  Visitor he(casino);
  he.Enter();
  EXPECT_TRUE(he.Post("/api/v2/products/21/purchase", R"({"pickUpPointId": 1})")["success"].Bool());
  const Visitor::Answer code = he.Post("/api/v2/promocode/apply", R"("WHALE")");
  EXPECT_EQ(code["userPromoCode"]["bonuses"].Size(), 6u) << code.body;  // his crystals are one prize
  // Searches the whole text of the answer, so that a spark under any key would be found.
  EXPECT_EQ(code.body.find("SPARK"), std::string::npos);
}
