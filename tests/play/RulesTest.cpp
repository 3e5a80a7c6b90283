/*
 * Checks how bet records are read, how the rules pages turn them into text for the chosen bet, and
 * how crowded particles are moved apart. The first test feeds one record through the whole path,
 * from JSON to LobbyGameData to RulesPages, then changes the bet by button and by call. The
 * particle test needs no scene and works on a plain vector.
 */
#include <gtest/gtest.h>

#include "core/games/Game.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "play/records/LobbyGameData.h"
#include "play/rules/RulesPages.h"
#include "play/spare/ParticlesRePos.h"

using namespace play;

TEST(Rules, ShowWhatEachBetPays) {
  World world;
  auto* rules =
      Template::FromJson(
          *Json::Parse(R"({"components": [{"is": "RulesPages", "rulesBetPagePresenter": "Pages"}], "children": [
    {"name": "Pages", "components": [{"is": "RulesBetPagePresenter"}], "children": [
      {"name": "Next", "components": [{"is": "Button"}]}, {"name": "Prev", "components": [{"is": "Button"}]},
      {"name": "Bet", "components": [{"is": "Text"}, {"is": "RulesBetCounter", "nextButton": "Pages/Next", "prevButton": "Pages/Prev", "counter": "Pages/Bet"}]},
      {"name": "Three", "components": [{"is": "Text"}, {"is": "RulesWinTextField", "column": 10, "row": 3, "textField": "Pages/Three"}]},
      {"name": "Six", "components": [{"is": "Text"}, {"is": "RulesWinTextField", "column": 10, "row": 6, "textField": "Pages/Six"}]},
      {"name": "Ten", "components": [{"is": "Text"}, {"is": "RulesWinExtendedTextField", "column": 10, "row": 2, "multiplier": 10, "prefix": "x", "textField": "Pages/Ten"}]}]}]})"))
          .Build<RulesPages>(nullptr);
  // The bets are deliberately out of order and mix numbers with strings. Reading keeps their
  // order, so the bonus for amount 2 lands on bets[2].
  auto data = ReadRecord<LobbyGameData>(*Json::Parse(R"({"defaultBetAmount": "3", "bets": [
    {"amount": 5, "coeffs": {"10": [0, 25, 100]}}, {"amount": 1, "coeffs": {"10": [0, 5, 20]}}, {"amount": 2, "coeffs": {"10": [0, "10", 40.5]}}],
    "bonusBets": [{"amount": 2, "price": 200}]})"));
  EXPECT_EQ(data.defaultBetAmount, 1);  // the one it names isn't offered
  EXPECT_EQ(data.bets[2].bonusBet->price, 200);
  // The long number is 0.1 after a trip through a 32-bit float. It must still match the offered
  // 0.1, both as the default and as the bonus amount.
  auto small = ReadRecord<LobbyGameData>(*Json::Parse(R"({"defaultBetAmount": 0.10000000149011612,
    "bets": [{"amount": 0.05}, {"amount": 0.1}], "bonusBets": [{"amount": 0.10000000149011612, "price": 10}]})"));
  EXPECT_EQ(small.defaultBetAmount, *Decimal::Parse("0.1"));
  EXPECT_TRUE(small.bets[1].bonusBet);

  auto* pages = rules->Host()->Child("Pages");
  // Joins the four texts, each followed by a space, then the name of each button that is on, or
  // "-" for one that is off.
  auto shows = [&] {
    std::string all;
    for (const char* name : {"Bet", "Three", "Six", "Ten"}) all += pages->Child(name)->Get<Text>()->GetText() + " ";
    for (const char* name : {"Prev", "Next"}) all += pages->Child(name)->Get<Button>()->IsSwitchedOn() ? name : "-";
    return all;
  };
  // Rows count from one within column "10": row 3 of the bet of 2 is 40.5, and row 6 lies past the
  // end and shows 0. The extended field multiplies row 2, so 10 times 10 gives x100.
  rules->Init(GameOf("brellow").number, data.bets, 2);
  EXPECT_EQ(shows(), "2\u00A0BYN 40.50\u00A0BYN 0\u00A0BYN x100\u00A0<size=80%>BYN</size> PrevNext");
  // Next goes by amount, not by place in the record: from 2 to 5, the largest, where Next switches
  // off.
  pages->Child("Next")->Get<Button>()->Click();
  EXPECT_EQ(shows(), "5\u00A0BYN 100\u00A0BYN 0\u00A0BYN x250\u00A0<size=80%>BYN</size> Prev-");
  // The lowest bet switches Prev off instead.
  rules->ChangeBet(1);
  EXPECT_EQ(shows(), "1\u00A0BYN 20\u00A0BYN 0\u00A0BYN x50\u00A0<size=80%>BYN</size> -Next");
}

TEST(ParticlesRePos, SpreadsThoseThatAreTooClose) {
  std::vector<Particles::Particle> particles(3);
  particles[0].place = {5, 5};
  particles[1].place = {50, 50};
  particles[2].place = {40, 50};
  // The second particle is exactly 45 from the first on both axes and stays. The third is only 10
  // from the second, so it moves by 45 on each axis, from 40, 50 to 85, 95.
  ParticlesRePos::Spread(particles, 45);
  EXPECT_EQ(particles[0].place, (Vec2{5, 5}));
  EXPECT_EQ(particles[1].place, (Vec2{50, 50}));
  EXPECT_EQ(particles[2].place, (Vec2{85, 95}));
}
