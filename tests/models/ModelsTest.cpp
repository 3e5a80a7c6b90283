/*
 * Feeds answers into GameData and checks what the models then hold and which events they raise.
 * Answer makes its request at the moment of delivery, while the balance test makes requests
 * beforehand and delivers them in another order, since the order of asking matters there. Listener
 * notes event names as they come, and reading them empties the notes, so an expectation covers
 * what has happened since the last reading. State builds up within a test: later answers are
 * partial and rely on what earlier ones left behind.
 */
#include <gtest/gtest.h>

#include "api/requests/ServiceRequests.h"
#include "core/Analytic.h"
#include "engine/scene/World.h"
#include "models/AchievementsModel.h"
#include "models/GameData.h"
#include "models/LobbyModel.h"
#include "models/PlayerBalanceModel.h"
#include "models/PlayerModel.h"
#include "models/ProfileModel.h"
#include "models/PromoCampaignsModel.h"
#include "models/jackpot/CollectableJackpotData.h"

using namespace models;

namespace {

// Notes what models announce, in the order in which they do.
struct Listener : Owner {
  std::string heard;
  // Takes events of any signature, as the generic lambda ignores its arguments. The pointer to the
  // name is kept, not the text, so the name must outlive the subscription, as literals do.
  template <class E> void To(E& event, const char* name) {
    event.Subscribe(this, [this, name](auto&&...) { heard += (heard.empty() ? "" : " ") + std::string(name); });
  }
  std::string Heard() { return std::exchange(heard, ""); }
};

// The default route does for session and balance data, which the models pick out of an answer by
// its content.
void Answer(const char* body, const Route& route = {"Test", "/path"}, int status = 200) {
  GameData::Instance().OnResponseReceived(ReqEvtArgs(route.name, status, body), Make(GET, route));
}

struct Models : testing::Test {
  World world;
  Listener listener;
};

}  // namespace

TEST_F(Models, ThePlayerIsAnnouncedOnceForEachChange) {
  auto* player = GetModel<PlayerModel>();
  listener.To(player->ModelUpdated, "updated");
  listener.To(player->DemoUpdated, "demo");
  Answer(R"({"accessToken":"A1","refreshToken":"R1","demo":true,"userId":5})");
  EXPECT_EQ(listener.Heard(), "demo updated");  // the first answer after a reset says it in any case
  EXPECT_EQ(player->RemoteService(), "default");
  // A renewed access token is stored without an announcement, because the player is still the
  // same.
  Answer(R"({"accessToken":"A2","refreshToken":"R1","demo":true,"userId":5})");
  EXPECT_EQ(listener.Heard(), "");
  EXPECT_EQ(player->AccessToken(), "A2");
  // The user id may come as text, and a missing access token is no obstacle.
  Answer(R"({"refreshToken":"R2","userId":"6","demo":false})");
  EXPECT_EQ(listener.Heard(), "demo updated");
  // Damaged: no guest because of it, nor somebody else, nor one who is signed out later.
  Answer(R"({"accessToken":"A2","refreshToken":7,"userId":-1,"demo":-1})");
  EXPECT_EQ(listener.Heard(), "");
  // The number 7 is refused as a token, and -1 both as an id and as a flag, so the values from the
  // answer before stand.
  EXPECT_FALSE(player->Demo());
  EXPECT_EQ(player->UserId(), 6);

  player->ResetModel();
  player->LoadTokens();  // as the next start does: the renewed one, not the first
  EXPECT_EQ(player->RefreshToken(), "R2");
  EXPECT_EQ(listener.Heard(), "");
  // The values are those from before the reset, but the model has forgotten them, so this counts
  // as a first answer and is announced.
  Answer(R"({"refreshToken":"R2","userId":6,"demo":false})");  // he is still signed in
  EXPECT_EQ(listener.Heard(), "demo updated");
}

TEST_F(Models, AnAnswerWithoutContentReachesNobody) {
  std::string events;
  Analytic::Sent.Subscribe(&listener, [&](const AnalyticEvent& event) { events += event.name; });
  auto request = Make(GET, ServiceRequests::promo);
  listener.To(GetModel<LobbyModel>()->ModelUpdated, "lobby");
  // Status 200 without a body is treated as a failure: one event goes to the analytics and the
  // lobby hears nothing.
  GameData::Instance().OnResponseReceived(ReqEvtArgs(request->route, 200), request);
  EXPECT_EQ(events, "mq_request_fail");
  EXPECT_EQ(listener.Heard(), "");
}

TEST_F(Models, ABalanceTellsWhatChanged) {
  auto* balance = GetModel<PlayerBalanceModel>();
  // The state that the answers below build on. The listener subscribes afterwards, so this one
  // isn't heard.
  Answer(R"({"playerBalance":{"balance":12,"bonusBalances":[
    {"currency":"WHEEL_OF_FORTUNE","balance":1,"unconfirmedBalance":0,"unconfirmedCampaignsBalance":4},
    {"currency":"SECRET_WHEEL_2","balance":3}],"metaMoney":{"enabled":true,"balances":[
    {"balance":5,"type":"TYPE_10"},{"balance":2,"type":"TYPE_20"}]}}})");
  balance->ClientBalance = 12;
  listener.To(balance->ModelUpdated, "balance");
  listener.To(balance->BonusBalanceUpdated, "bonus");
  listener.To(balance->PiggyModelUpdated, "piggy");

  // Each answer changes what it names and leaves the rest alone. A step from 1 to 1.005 is too
  // small to be announced, the piggy bank has an event of its own, and repeating it is silent. In
  // the last one the balance comes as text, and the odd entry in contests doesn't spoil it.
  const std::tuple<const char*, const char*> answers[] = {
      {R"({"playerBalance":null})", ""},
      {R"({"playerBalance":{"balance":12}})", ""},
      {R"({"playerBalance":{"bonusBalances":[{"currency":"WHEEL_OF_FORTUNE","balance":1.005}]}})", ""},
      {R"({"playerBalance":{"bonusBalances":[{"currency":"CRYSTAL","balance":7}]}})", "balance bonus"},
      {R"({"playerBalance":{"bonusBalances":[{"currency":"SECRET_WHEEL_1","balance":1}]}})", "balance bonus"},
      {R"({"playerBalance":{"metaMoney":{"balances":[{"balance":6,"type":"TYPE_10"}]}}})", "balance"},
      {R"({"playerBalance":{"piggyBank":{"enabled":true,"balance":1}}})", "piggy"},
      {R"({"playerBalance":{"piggyBank":{"enabled":true,"balance":1}}})", ""},
      {R"({"playerBalance":{"balance":"11.5","contests":[9]}})", "balance"},
  };
  for (auto [body, heard] : answers) {
    Answer(body);
    EXPECT_EQ(listener.Heard(), heard) << body;
  }
  const PlayerBalanceData& now = balance->PlayerBalance;
  EXPECT_EQ(now.Balance, *Decimal::Parse("11.5"));
  // Still the 4 from the start: the later entry for this currency left the field out.
  EXPECT_EQ(now.GetBalanceByCurrency(BonusBalanceType::WHEEL_OF_FORTUNE)->UnconfirmedCampaignsBalance(), 4);
  // The numbered secret wheels add up under one currency: 3 from wheel 2 and 1 from wheel 1.
  EXPECT_EQ(now.GetBalanceByCurrency(BonusBalanceType::SECRET_WHEEL)->Balance(), 4);
  // Wheel 1 has a balance by now as well, so the lowest number isn't what decides.
  EXPECT_EQ(now.GetBalanceByCurrency(BonusBalanceType::SECRET_WHEEL)->GetFirstSecretWheelWithBalance(), 2);
  // 6 of TYPE_10, which has replaced the 5, and the untouched 2 of TYPE_20.
  EXPECT_EQ(now.MetaMoneyBalanceData->GetAmountAllTypes(), 8);

  // He asks what he has, wins meanwhile, and hears of it late.
  auto ask = [](TypeRequest type) { return Make(type, {"Test", "/path"}); };
  auto arrive = [&](const Request& request, const char* body) {
    GameData::Instance().OnResponseReceived(ReqEvtArgs("Test", 200, body), request);
    return balance->PlayerBalance.Balance;
  };
  // Requests are ranked by when they were made, not by when they are answered, so the order in
  // this line matters: the question is older than the bet.
  Request question = ask(TypeRequest::GET), bet = ask(TypeRequest::POST);
  EXPECT_EQ(arrive(bet, R"({"playerBalance":{"balance":20}})"), 20);
  // The balance of 10 is older than the 20 already known and is dropped. The meta money in the
  // same answer is taken, as no newer request has told about it.
  EXPECT_EQ(
      arrive(question, R"({"playerBalance":{"balance":10,"metaMoney":{"balances":[{"balance":7,"type":"TYPE_10"}]}}})"),
      20);
  EXPECT_EQ(balance->PlayerBalance.MetaMoneyBalanceData->GetAmountByType(Crystals), 7) << "a gift";
  EXPECT_EQ(arrive(ask(TypeRequest::GET), R"({"playerBalance":{"balance":21}})"), 21);
  Request finish = ask(TypeRequest::POST), play = ask(TypeRequest::POST);
  EXPECT_EQ(arrive(play, R"({"playerBalance":{"balance":26}})"), 26);
  // Two posts follow the same rule: finish was made before play, so its 22 loses to 26, but its
  // prize is news and stays.
  EXPECT_EQ(arrive(finish, R"({"playerBalance":{"balance":22,"prize":5}})"), 26);
  EXPECT_EQ(balance->PlayerBalance.Prize, 5);

  // Of two questions the first is answered last: it still tells what the other didn't.
  Request first = ask(TypeRequest::GET), second = ask(TypeRequest::GET);
  EXPECT_EQ(
      arrive(second, R"({"playerBalance":{"balance":31,"metaMoney":{"balances":[{"balance":9,"type":"TYPE_10"}]}}})"),
      31);
  // Staleness is judged for each type of meta money: the 8 loses to the newer 9, while the 3 of
  // TYPE_20 replaces the old 2. That makes 9 + 3 = 12.
  EXPECT_EQ(arrive(first, R"({"playerBalance":{"balance":30,"prize":4,"metaMoney":{"balances":[
    {"balance":8,"type":"TYPE_10"},{"balance":3,"type":"TYPE_20"}]}}})"),
            31);
  EXPECT_EQ(balance->PlayerBalance.Prize, 4);
  EXPECT_EQ(balance->PlayerBalance.MetaMoneyBalanceData->GetAmountAllTypes(), 12);
}

TEST_F(Models, TheLobbyKeepsItsGamesThroughRefusals) {
  auto* lobby = GetModel<LobbyModel>();
  listener.To(lobby->ModelUpdated, "lobby");
  listener.To(lobby->TilesUpdated, "tiles");
  Answer("", ServiceRequests::promo, 400);  // whoever waits for the promotion learns that there is none
  EXPECT_EQ(listener.Heard(), "lobby");
  // Tiles are sorted by order, and equals keep the sequence in which they came: C and A share 1,
  // then B with 2.
  Answer(R"({"list":[{"type":"B","order":2},{"type":"C","order":1},{"type":"A","order":1}],"skin":"regular_v2"})",
         ServiceRequests::tiles);
  Answer(R"({"currentIDLobby":3,"games":[{"name":"B","maxWin":5,"statuses":[null,"GOLD","?"]}]})",
         ServiceRequests::lobby);
  EXPECT_EQ(listener.Heard(), "tiles lobby lobby");
  std::string order;
  for (const auto& tile : lobby->Tiles()) order += tile->Type;
  EXPECT_EQ(order, "CAB");
  EXPECT_FALSE(lobby->IsSpecialSkin());

  Ref<LobbyGameInfo> game = lobby->GetGameLobbyGameInfo("B");
  // null counts as a status of its own, None, while the unknown "?" is left out.
  EXPECT_EQ(game->EnableStatuses, (std::vector{VipStatus::None, VipStatus::GOLD}));
  // Unlike the refused promotion above, refused tiles and games are not announced, and what was
  // known stays.
  Answer(R"({"errors":[]})", ServiceRequests::tiles, 400);
  Answer(R"({"errors":[]})", ServiceRequests::lobby, 400);
  EXPECT_EQ(listener.Heard(), "");
  EXPECT_EQ(lobby->Tiles().size(), 3u);
  EXPECT_EQ(lobby->CurrentIDLobby(), 3);
  Answer(R"({"games":[{"name":"B","maxWin":6},{"name":"b"}]})", ServiceRequests::lobby);
  // The reference was taken before this answer, so the entry must be updated in place and not
  // replaced. The "b" behind it must not overwrite it either.
  EXPECT_EQ(game->MaxWin, 6);
  lobby->ResetModel();
  // The reference doesn't keep the game alive: once the model lets go of it, it turns false.
  EXPECT_FALSE(game);
}

TEST_F(Models, PagesOfAchievementsJoin) {
  auto* model = GetModel<AchievementsModel>();
  auto page = [](int number, int count, bool hasNext) {
    std::string items;
    // Ids tell the pages apart: item i of page n has the id n * 100 + i.
    for (int i = 0; i < count; ++i)
      items += std::string(i ? "," : "") + "{\"id\":" + std::to_string(number * 100 + i) + "}";
    Answer(("{\"achievements\":[" + items + "],\"page\":" + std::to_string(number) +
            ",\"hasNext\":" + (hasNext ? "true}" : "false}"))
               .c_str(),
           AchievementsModel::pageRoute);
  };
  page(0, 20, true);
  page(3, 20, true);  // whatever lies between never came
  EXPECT_EQ(model->Achievements.size(), 40u);
  // Page 1 belongs at index 1 x 20 = 20, where page 3 had moved up. It replaces everything from
  // there on, so there are still 40 and the first of them has the id 100.
  page(1, 20, false);
  EXPECT_EQ(model->Achievements.size(), 40u);
  EXPECT_EQ(model->Achievements[20].ID, 100);
  // The first page starts the list over, even when it is shorter than before or empty.
  page(0, 15, false);
  EXPECT_EQ(model->Achievements.size(), 15u);
  page(0, 0, false);
  EXPECT_TRUE(model->Achievements.empty());

  // A new one among the received moves all others on.
  auto received = [](int number, const std::string& first, const std::string& second) {
    std::string items = R"([{"id":)" + first + R"(},{"id":)" + second + "}]";
    // The route is the same as for the pages above. These bodies also carry countByYears, and
    // their items land in ReceivedAchievements.
    Answer(
        (R"({"hasNext":true,"countByYears":[],"page":)" + std::to_string(number) + R"(,"achievements":)" + items + "}")
            .c_str(),
        AchievementsModel::pageRoute);
  };
  model->PageItemsCount = 2;
  received(0, "4", "3");
  received(1, "2", "1");
  // The same first page again changes nothing, so the second page may stay.
  received(0, "4", "3");
  EXPECT_EQ(model->ReceivedAchievements.size(), 4u);
  // Now 5 stands in front, and the old second page no longer fits behind it. The list begins again
  // with these two.
  received(0, "5", "4");
  EXPECT_EQ(model->ReceivedAchievements.size(), 2u);

  // Sets the page number and the flag, so that the zeros after the reset prove something.
  page(2, 5, true);
  model->ResetModel();  // the next player's begin anew
  EXPECT_EQ(model->LoadedPageId, 0);
  EXPECT_FALSE(model->HasNextPage);
}

TEST_F(Models, CampaignsBecomeCards) {
  auto* model = GetModel<PromoCampaignsModel>();
  listener.To(model->ModelUpdated, "campaigns");
  // Flags come as text in several spellings, and min is the id times 100, which shows later from
  // which level a counter was made.
  auto level = [](int id, const char* completed, const char* confirmed) {
    return Json::Object({{"id", id},
                         {"title", "L" + std::to_string(id)},
                         {"min", id * 100},
                         {"completed", completed},
                         {"confirmed", confirmed},
                         {"count", 3},
                         {"bonuses", Json::List({Json::Object({{"type", "crystal"}, {"count", 1}})})}});
  };
  auto campaign = [&](int id, const char* type, std::vector<Json> levels) {
    return Json::Object(
        {{"id", id}, {"title", "T"}, {"type", type}, {"finish", "1700000000000"}, {"typeConditions", levels}});
  };
  Json done = level(1, "true", "true"), open = level(4, "", " NULL ");
  std::string answer =
      Json::Object({{"bonusCampaigns",
                     Json::List({
                         campaign(1, "DEPOSIT_ORDERED", {done, level(2, "yes", "null"), level(3, "", ""), open}),
                         campaign(2, "DEPOSIT_ORDERED", {done}),
                         campaign(3, "CASHBACK_LEVEL", {done, level(2, "1", "1"), open}),
                         campaign(4, "CASHBACK_BET", {open}),
                         campaign(0, "CASHBACK_BET", {open}),   // no id: refused alone
                         campaign(5, "DEPOSIT_LEVEL", {done}),  // nothing left of it
                         campaign(6, "DEPOSIT_LEVEL", {done, level(2, "", ""), open}),
                     })}})
          .Write();
  // While the bonuses are being updated, an arriving list is not announced. After the update has
  // finished, the same list is, and just once.
  model->SetBonusesUpdateStarted(true);
  Answer(answer.c_str(), PromoCampaignsModel::listRoute);
  EXPECT_EQ(listener.Heard(), "");
  model->FinishBonusesUpdate();
  Answer(answer.c_str(), PromoCampaignsModel::listRoute);
  EXPECT_EQ(listener.Heard(), "campaigns");

  auto cards = [&] {
    std::string cards;
    for (const CampaignData& card : model->Campaigns()) {
      cards += std::to_string(card.Id) + ":" + std::to_string(static_cast<int>(card.Type()));
      for (const auto& one : card.PrizeLevels) cards += "/" + std::to_string(one.Id);
      cards += " ";
    }
    return cards;
  };
  // Read as id, number of the type and levels. Campaign 1 gives one card for level 2 and one for
  // level 3, with level 4 held back, while 3 and 6 keep their levels on one card. Campaigns 2 and
  // 5 have nothing but the finished level 1 and give none.
  EXPECT_EQ(cards(), "1:8/2 1:8/3 3:7/2/4 4:5/4 6:3/2/4 ");
  EXPECT_EQ(model->Campaigns().back().LocalCounter(0)->Initial, 200);  // the next level, not the one after it
  for (const char* own : {"1600000000000", "1800000000000", ""}) {     // a level ends with its campaign, or before
    PromoCampaignLevel step = model->Campaigns().front().PrizeLevels.front();
    step.Finish = own;
    // Times are compared as text, which works because they have the same number of digits. An
    // empty end becomes "2", which sorts after "1700000000000", so that the campaign's end wins.
    EXPECT_EQ(model->Campaigns().front().EndOf(step), std::min<std::string>(*own ? own : "2", "1700000000000"));
  }

  // The player has seen their prizes: with its last level a campaign is gone.
  for (int seen : {2, 4}) model->DeletePrizeLevel(3, {.Id = seen});
  EXPECT_EQ(cards(), "1:8/2 1:8/3 4:5/4 6:3/2/4 ");

  // That there are none is an answer too, and the first one counts. The next player doesn't wait for the last one's
  // bonuses.
  model->SetBonusesUpdateStarted(true);
  model->ResetModel();
  EXPECT_FALSE(model->HasAnswer());
  // The first empty list is news after the reset, the second changes nothing and stays silent.
  for (const char* heard : {"campaigns", ""}) {
    Answer(R"({"bonusCampaigns":[]})", PromoCampaignsModel::listRoute);
    EXPECT_EQ(listener.Heard(), heard);
  }
}

TEST_F(Models, JackpotsFillInWhatIsLeftOut) {
  auto jackpot = ReadRecord<CollectableJackpotData>(
      *Json::Parse(R"({"jackpotId":7,"publicNumber":0,"progress":{"periodStart":0}})"));
  // A public number of 0 counts as none, and the jackpot's own id is shown instead. The progress
  // inherits that id as well.
  EXPECT_EQ(jackpot.DisplayNumber(), 7);
  EXPECT_EQ(jackpot.progress.jackpotId, 7);
  // Zero is a valid time, the start of 1970, and differs from a time left out, which stays at its
  // default.
  EXPECT_EQ(jackpot.progress.periodStart.Year(), 1970);
  EXPECT_TRUE(jackpot.progress.nextUpdateTime.IsDefault());
  auto history = ReadRecord<CollectableJackpotsHistory>(*Json::Parse(R"({"jackpots":[{"id":1},{},{},{},{}]})"));
  // Of the five entries sent, three are kept.
  EXPECT_EQ(history.jackpots.size(), 3u);
  EXPECT_EQ(history.jackpots[0].winTicket, -1);
  auto config = ReadRecord<CollectableJackpotRemoteConfig>(*Json::Parse(R"({"customTotalSum":1500.9})"));
  // The fraction is cut off, not rounded: 1500.9 gives 1500.
  EXPECT_EQ(config.customTotalSum, 1500);
}
