#include <gtest/gtest.h>

#include "core/LoadingAwaiter.h"
#include "core/market/InfoMQContainer.h"
#include "engine/data/Assets.h"
#include "engine/data/Csv.h"
#include "engine/data/Localization.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "services/languages/LanguageManager.h"
#include "services/languages/LocalizeManager.h"
#include "support/BuildObject.h"

using namespace services;

struct Languages : testing::Test {
  World world;
  std::filesystem::path folder = UserFolder() / "words";
  Localization& words = Localization::Instance();
  void SetUp() override { AddAssetFolder(folder); }
  void TearDown() override {
    RemoveAssetFolder(folder);
    words.ImportCsv("", Localization::Import::Replace);
    words.SetLanguage("en");
  }
};

TEST_F(Languages, StartUpAlwaysGetsItsTexts) {
  ASSERT_TRUE(
      WriteFile(
          folder / "Localizations/all.json",
          R"({"properties": [{"localizationFile": "a.csv", "secondaryFiles": ["b.csv", "none.csv", "c.csv"]}]})") &&
      WriteFile(folder / "Localizations/a.csv", "term,en\nClose,Shut\nNews,Old\n") &&
      WriteFile(folder / "Localizations/b.csv", "term,en\nNews,Newer\n") &&
      WriteFile(folder / "Localizations/c.csv", "term,en\nNews,Newest\n") &&
      WriteFile(folder / "Localizations/empty.json", R"({"properties": [{"localizationFile": "gone.csv"}]})"));
  struct {
    const char* file;
    const char* close;
    const char* news;
  } rows[] = {{"all.json", "Shut", "Newest"},
              {"empty.json", "Close", ""},
              {"missing.json", "Close", ""},
              {"", "Close", ""},
              {"../../x", "Close", ""}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.file);
    Object* start = BuildObject(R"([{"is": "LoadingAwaiter"}, {"is": "VersionsManager"}, {"is": "LocalizeManager"}])");
    world.Step(0.1f);
    EXPECT_FALSE(start->Get<LoadingAwaiter>()->IsComplete());
    start->Get<LocalizeManager>()->LoadJson(row.file);
    world.Run(1, 0.1f);
    EXPECT_TRUE(start->Get<LoadingAwaiter>()->IsComplete());
    EXPECT_EQ(words.GetTranslation("Close"), row.close);
    EXPECT_EQ(words.GetTranslation("News"), row.news);
    start->Destroy();
    words.ImportCsv("", Localization::Import::Replace);
  }
}

TEST_F(Languages, SwitchOnTheSpotAndLastUntilTheNextStart) {
  auto* manager = BuildObject(R"([{"is": "LanguageManager"}])")->Get<LanguageManager>();
  EXPECT_EQ(words.GetTranslation("Cancel"), "Cancel");
  manager->ChangeLanguage();
  EXPECT_EQ(words.GetTranslation("Cancel"), "Отмена");
  EXPECT_EQ(manager->LangButtonText(), "RU");
  words.SetLanguage("en");
  BuildObject(R"([{"is": "LanguageManager"}])");
  EXPECT_EQ(words.GetTranslation("Cancel"), "Отмена");
  words.SetLanguage("be");  // one that was downloaded, and not all of it
  words.ImportCsv("term,be\nClose,Закрыць\n", Localization::Import::Replace);
  EXPECT_EQ(words.GetTranslation("Close") + words.GetTranslation("Cancel"), "ЗакрыцьCancel");
}

// What the templates show and the tables hold has a text in each language that ships, with the same places to fill.
TEST(Terms, HaveATextInEveryLanguage) {
  std::map<std::string, std::string> terms;  // and where each stands
  std::function<void(const Json&, const std::string&)> collect = [&](const Json& json, const std::string& file) {
    for (const Json& item : json.Items()) collect(item, file);
    for (const auto& [key, value] : json.Entries()) {
      bool isFilledIn = value.Text().find('{') != std::string::npos;  // by whoever grows from the template
      if ((key == "term" || key.ends_with(".term")) && !value.Text().empty() && !isFilledIn)
        terms.emplace(value.Text(), file);
      collect(value, file);
    }
  };
  for (const std::string& file : ListAssets(".", ".json")) collect(ReadDataFile(file).value_or(Json()), file);
  for (const std::string& file : ListAssets("Localizations", ".csv")) {
    const auto rows = ParseCsv(*ReadAssetText(file));
    for (const auto& row : rows) {
      EXPECT_LE(row.size(), rows[0].size()) << row[0] << " in " << file << ": a comma outside of quotes ends a text";
      if (row[0] != "term") terms.emplace(row[0], file);
    }
  }

  auto places = [](const std::string& text) {
    std::multiset<std::string> found;
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
      found.insert(text.substr(at, text.find('}', at) - at));
    return found;
  };
  for (const auto& [term, file] : terms) {
    auto english = Localization::Instance().FindTranslation(term, "en"),
         russian = Localization::Instance().FindTranslation(term, "ru");
    EXPECT_TRUE(english && russian) << term << " in " << file;
    EXPECT_EQ(places(english.value_or("")), places(russian.value_or(""))) << term << " in " << file;
  }
}
