#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/MaskSecrets.h"
#include "core/games/Game.h"
#include "core/market/CountryContainer.h"
#include "core/market/HostData.h"
#include "core/market/InfoMQContainer.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/SubPageId.h"
#include "core/pages/PageNameMapping.h"
#include "core/pages/ServerActionPageMapping.h"
#include "engine/scene/World.h"
#include "support/LogEar.h"

namespace core {
namespace {

TEST(Games, SayWhoTheyAre) {
  const Game& brellow = GameOf("BRELLOW");
  EXPECT_EQ(static_cast<int>(brellow.number), 9);
  EXPECT_EQ(static_cast<int>(brellow.page), 21);
  EXPECT_EQ(&GameOf(brellow.page), &brellow);
  EXPECT_EQ(ParseEnum<PageId>("Brellow"), brellow.page);
  EXPECT_EQ(brellow.Urls().finishRequestUrl, "/api/v2/brellow/finish");
  EXPECT_EQ(brellow.Urls(true).finishRequestUrl, "/api/v2/brellow/finishTextGame");
  EXPECT_EQ(brellow.LobbyUrl(), "/api/v2/lobby/brellow");

  // One has two names, and one is played as another.
  EXPECT_EQ(NameOf(GameOf("cazzorin").number) + NameOf(GameOf("cazzorin").page), "FennickCazzorin");
  EXPECT_EQ(GameOf("nessarin").Played().id, "yorvalin");
  EXPECT_EQ(GameOf("nessarin").Urls().playRequestUrl, "/api/v2/yorvalin/play");

  EXPECT_EQ(GameOf(GameName::WithdrawalGame).server, "withdrawal_game");
  for (const Game& none :
       {GameOf("nobody"), GameOf(""), GameOf(PageId::None), GameOf(PageId::Profile), GameOf(GameName::Undefined)})
    EXPECT_TRUE(!none && none.page == PageId::None && none.Title().empty()) << none.name;
}

TEST(Pages, AreOpenedByTheWordsOfTheServers) {
  EXPECT_EQ(ServerActionPageMapping::GetPageData("deposit").pageId, PageId::Purchase);
  EXPECT_EQ(ServerActionPageMapping::GetPageData("VIP_BENEFITS").subPageId, SubPageId::VipBenefits);
  EXPECT_EQ(ServerActionPageMapping::GetPageData("Brellow").pageId, GameOf("brellow").page);
  for (const char* unknown : {"nonsense", "MAVRELLO", "SUPER_WHEEL"})  // a game that is only announced, too
    EXPECT_EQ(ServerActionPageMapping::GetPageData(unknown).pageId, PageId::GameSelector) << unknown;
  EXPECT_TRUE(ServerActionPageMapping::CanShowPageWithoutAuthorization("support"));
  EXPECT_FALSE(ServerActionPageMapping::CanShowPageWithoutAuthorization("withdrawal"));
  PageNameMapping::RegisterPage(PageId::Promo, "battle");
  EXPECT_EQ(PageNameMapping::GetPageId("battle"), PageId::Promo) << "the first with a name has it";
  PageNameMapping::RegisterPage(PageId::Promo, "promo_banner");
}

TEST(Market, FollowsFromTheServers) {
  auto build = [](const char* json) {
    InfoMQContainer::Use(std::make_shared<InfoMQContainer>(ReadRecord<InfoMQContainer>(*Json::Parse(json))));
  };
  EXPECT_EQ(InfoMQContainer::Instance().GetCurrentCountry(), Country::Belarus);
  EXPECT_EQ(CountryContainer::Current().languages.at(0).langCode, "en");
  build(R"({"typeServer": "Custom", "customPort": "localhost:9000"})");
  EXPECT_EQ(InfoMQContainer::Instance().GetCurrentCountry(), Country::Nigeria);
  EXPECT_EQ(InfoMQContainer::Instance().ReachableServer(), ServerType::Custom);
  build(R"({"typeServer": "Custom", "customPort": "so.invalid"})");  // nobody has described it yet
  EXPECT_EQ(CountryContainer::Current().country, Country::Sondrevo);
  EXPECT_TRUE(CountryContainer::Current().dayModeTheme);
  build(R"({"typeServer": "Custom"})");
  EXPECT_EQ(InfoMQContainer::Instance().ReachableServer(), ServerType::Marquell_Qa);

  HostData hosts = HostData::Shared();
  hosts.SetUrl(ServerType::Marquell_Dev);
  std::string before = hosts.Url();
  for (const char* refused : {"http://casino.example", "http://127.0.0.1.evil.example", "ftp://x", ""})
    EXPECT_FALSE(hosts.SetUrl(std::string(refused))) << refused;
  EXPECT_EQ(hosts.Url(), before);
  EXPECT_TRUE(hosts.SetUrl(std::string("http://127.0.0.1:9000")));
  build(R"({"typeServer": "Marquell_Prod"})");
  EXPECT_FALSE(hosts.SetUrl(std::string("http://127.0.0.1:9000"))) << "a player's client talks to no local server";
  EXPECT_TRUE(hosts.SetUrl(std::string("https://casino.example")));
  InfoMQContainer::Use(nullptr);
}

TEST(Market, NamesTheTemplatesOfItsPages) {
  auto name = [](PageId page, bool horizontal = true) {
    return CountryContainer::Instance().GetPrefabName(page, horizontal);
  };
  EXPECT_EQ(name(GameOf("brellow").page), "Brellow");
  EXPECT_EQ(name(GameOf("ulvarest").page), "Mirravel");
  EXPECT_EQ(name(PageId::Purchase), "PayInPagePro");
  EXPECT_EQ(name(GameOf("brellow").page, false), "");
  EXPECT_EQ(name(PageId::SuperWheel), "");
  EXPECT_EQ(name(PageId::Profile), "");

  const CountryData& market = CountryContainer::Current();
  ASSERT_TRUE(market.dayModeTheme && market.nightModeTheme);
  EXPECT_EQ(market.nightModeTheme->GetColors(ThemeElementColor::TextGrey_152536toF1F1F1).at(0),
            Color::Parse("#F1F1F1"));
  EXPECT_EQ(market.dayModeTheme->GetSprite(ThemeElementSprite::ItemErrorDownloadMarketPlace), "");
}

TEST(MaskedTexts, KeepNoSecrets) {
  // A text in a text, a number, a cut end, a list and an object: only the secrets go.
  EXPECT_EQ(
      MaskSecrets(
          R"({"accessToken":"A:\"1","demo":true,"code" : 1234,"deviceInfo":{"fingerPrint":"F","browser":"none"}})"),
      R"({"accessToken":"***","demo":true,"code" : ***,"deviceInfo":{"fingerPrint":"***","browser":"none"}})");
  EXPECT_EQ(MaskSecrets(
                R"({"jsonData":"{\"newPassword\":\"p\\\"w\",\"n\":1}","promoCode":"SUMMER","verificationCode":"48"})"),
            R"({"jsonData":"{\"newPassword\":\"***\",\"n\":1}","promoCode":"SUMMER","verificationCode":"***"})");
  EXPECT_EQ(MaskSecrets(R"({"eripData":[{"name":"Card","value":"4255 01"},{"name":"IBAN"}],"eripBankId":"7"})"),
            R"({"eripData":[***],"eripBankId":"7"})");
  EXPECT_EQ(MaskSecrets(R"({"responseCode":"allow","fio":"IVANOV I.","support_id":"7f","url":"https://a.b/c?d"})"),
            R"({"responseCode":"allow","fio":"***","support_id":"***","url":"***"})");
  EXPECT_EQ(MaskSecrets(R"({"wallets":["00123","00456"],"type":"wallet","wallet":"00123"})"),
            R"({"wallets":[***],"type":"wallet","wallet":"***"})");
  EXPECT_EQ(MaskSecrets(R"({"refreshToken":"abcd)"), R"({"refreshToken":"***)");
  EXPECT_EQ(MaskSecrets("at 10:30, token: none"), "at 10:30, token: none");
  EXPECT_EQ(PathForLog("/api/v2/payments/wallets/00123/delete"), "/api/v2/payments/wallets/***/delete");
  EXPECT_EQ(MaskSecrets(""), "");
}

struct Walker : Owner {};
struct Runner : Walker {};

TEST(Registry, FindsTheFirstOfAKindThatLives) {
  ControllersManager registry;
  Walker first;
  auto second = std::make_unique<Runner>();
  registry.AddController(&first);
  registry.AddController(second.get());
  registry.AddController(&first);
  EXPECT_EQ(registry.FindController<Walker>(), &first);
  EXPECT_EQ(registry.FindController<Runner>(), second.get());
  registry.RemoveController(&first);
  EXPECT_EQ(registry.FindController<Walker>(), second.get());
  second.reset();
  EXPECT_EQ(registry.FindController<Walker>(), nullptr);
}

TEST(Registry, TellsOnceOfEachManagerThatTheWholeClientLacks) {
  World world;
  std::string log;
  LogEar ear([&](const std::string& line) { log += line + "\n"; });
  GetController<Runner>();  // only a part of the client stands
  ControllersManager::Instance().ExpectAllIn(world.SceneName());
  FindController<Runner>();
  for (int i = 0; i < 2; ++i) GetController<Runner>();
  ControllersManager::Instance().RemoveAllControllers();
  EXPECT_EQ(log, "There is no Runner\n");
}

}  // namespace
}  // namespace core
