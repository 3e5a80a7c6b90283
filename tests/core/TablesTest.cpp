#include <gtest/gtest.h>

#include "core/ControllersManager.h"
#include "core/CountryContainer.h"
#include "core/GameNameMapping.h"
#include "core/HostData.h"
#include "core/InfoMQContainer.h"
#include "core/PageNameMapping.h"
#include "core/Secrets.h"
#include "core/SeverActionPageMapping.h"
#include "core/names/GameName.h"
#include "core/names/PageId.h"
#include "core/names/RequestKey.h"
#include "core/names/SubPageId.h"

namespace core {
namespace {

TEST(Games, AreKnownByNumberPageAndServerId) {
  using Map = GameNameMapping;
  EXPECT_EQ(Map::GetPageIdByGameNameId(GameName::Brellow), PageId::Brellow);
  EXPECT_EQ(Map::GetGameNameByIdPageId(PageId::Ostravin), GameName::Ostravin);
  // Fennick is played on the page of Cazzorin.
  EXPECT_EQ(Map::GetPageIdByGameNameId(GameName::Fennick), PageId::Cazzorin);
  EXPECT_EQ(Map::GetGameNameByIdPageId(PageId::Cazzorin), GameName::Fennick);
  for (GameName pageless : {GameName::Cazzorin, GameName::SecretWheel, GameName::Tulmac, GameName::Undefined})
    EXPECT_EQ(Map::GetPageIdByGameNameId(pageless), PageId::None) << NameOf(pageless);
  EXPECT_EQ(Map::GetGameNameByIdPageId(PageId::Profile), GameName::Undefined);

  Map::RegisterGame(GameName::Nalbric, "nalbric_old");
  Map::RegisterGame(GameName::Nalbric, RequestKey::Nalbric, "nalbric");
  EXPECT_EQ(Map::GetGameNameIdByName("NALBRIC"), GameName::Nalbric);
  EXPECT_EQ(Map::GetGameNameIdByName("nalbric_old"), GameName::Undefined);
  EXPECT_EQ(Map::GetRequestKey(GameName::Nalbric), RequestKey::Nalbric);
  EXPECT_EQ(Map::GetRequestKey(GameName::Undefined), RequestKey::None);
}

TEST(Games, HaveTitlesThatFitOnTiles) {
  using Map = GameNameMapping;
  EXPECT_EQ(Map::GetPrettyGameName2linesNew("Lucky Stone Age", 0), "Lucky\nStone Age");
  EXPECT_EQ(Map::GetPrettyGameName2linesNew("The Stone Age", 10), "The Stone\nAge\n");
  EXPECT_EQ(Map::GetPrettyGameName2lines("Extraordinary", 5), "\nExtraordinary\n");
}

TEST(Pages, AreOpenedByTheWordsOfTheServers) {
  EXPECT_EQ(SeverActionPageMapping::GetPageData("deposit").pageId, PageId::Purchase);
  EXPECT_EQ(SeverActionPageMapping::GetPageData("VIP_BENEFITS").subPageId, SubPageId::VipBenefits);
  EXPECT_EQ(SeverActionPageMapping::GetPageData("nonsense").pageId, PageId::GameSelector);
  EXPECT_TRUE(SeverActionPageMapping::CanShowPageWithoutAuthorization("support"));
  EXPECT_FALSE(SeverActionPageMapping::CanShowPageWithoutAuthorization("withdrawal"));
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
  build(R"({"typeServer": "Custom", "customPort": "test.ng.invalid"})");
  EXPECT_EQ(InfoMQContainer::Instance().GetCurrentCountry(), Country::Nigeria);
  EXPECT_EQ(InfoMQContainer::Instance().ReachableServer(), ServerType::Custom);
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
  EXPECT_EQ(name(PageId::Brellow), "Brellow");
  PageNameMapping::RegisterTemplate(PageId::Ulvarest, "Mirravel");  // as its module does
  EXPECT_EQ(name(PageId::Ulvarest), "Mirravel");
  EXPECT_EQ(name(PageId::Purchase), "PayInPagePro");
  EXPECT_EQ(name(PageId::Brellow, false), "");
  EXPECT_EQ(name(PageId::SuperWheel), "");
  EXPECT_EQ(name(PageId::Profile), "");

  const CountryData& market = CountryContainer::Current();
  ASSERT_TRUE(market.dayModeTheme && market.nightModeTheme);
  EXPECT_EQ(market.nightModeTheme->GetColors(ThemeElementColor::TextGrey_495057toF1F1F1).at(0),
            Color::Parse("#F1F1F1"));
  EXPECT_EQ(market.dayModeTheme->GetSprite(ThemeElementSprite::ItemErrorDownloadMarketPlace), "");
}

TEST(MaskedTexts, KeepNoSecrets) {
  // A text in a text, a number, a cut end, a list and an object: only the secrets go.
  EXPECT_EQ(
      MaskSecrets(
          R"({"accessToken":"A:\"1","demo":true,"code" : 1234,"deviceInfo":{"fingerPrint":"F","browser":"none"}})"),
      R"({"accessToken":"***","demo":true,"code" : ***,"deviceInfo":{"fingerPrint":"***","browser":"none"}})");
  EXPECT_EQ(MaskSecrets(R"({"jsonData":"{\"newPassword\":\"p\\\"w\",\"n\":1}","promoCode":"SUMMER","verificationCode":"48"})"),
            R"({"jsonData":"{\"newPassword\":\"***\",\"n\":1}","promoCode":"SUMMER","verificationCode":"***"})");
  EXPECT_EQ(MaskSecrets(R"({"eripData":[{"name":"Card","value":"4255 01"},{"name":"IBAN"}],"eripBankId":"7"})"),
            R"({"eripData":[***],"eripBankId":"7"})");
  EXPECT_EQ(MaskSecrets(R"({"refreshToken":"abcd)"), R"({"refreshToken":"***)");
  EXPECT_EQ(MaskSecrets("at 10:30, token: none"), "at 10:30, token: none");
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
  EXPECT_EQ(registry.GetController<Walker>(), &first);
  EXPECT_EQ(registry.GetController<Runner>(), second.get());
  registry.RemoveController(&first);
  EXPECT_EQ(registry.GetController<Walker>(), second.get());
  second.reset();
  EXPECT_EQ(registry.GetController<Walker>(), nullptr);
}

}  // namespace
}  // namespace core
