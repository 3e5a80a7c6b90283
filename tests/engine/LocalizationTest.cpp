#include <gtest/gtest.h>

#include "engine/data/Csv.h"
#include "engine/data/Localization.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"

using namespace engine;

TEST(Csv, ReadsWhatItWrites) {
  std::vector<std::string> cells = {"a,b", "say \"hi\"", "two\nlines", "", "ё"};
  EXPECT_EQ(ParseCsv("\xEF\xBB\xBF"
                     "x, y\r\n\r\n" +
                     CsvLine(cells)),
            (std::vector<std::vector<std::string>>{{"x", " y"}, cells}));
}

TEST(Localization, ImportedTablesStandAboveWhatShips) {
  struct Label : Owner {
    std::string text;
    void Show() { text = Localization::Instance().GetTranslation("Close"); }
  } label;
  Localization& words = Localization::Instance();
  words.Changed.Subscribe(&label, &Label::Show);
  words.SetLanguage("ru");
  EXPECT_EQ(label.text, "Закрыть");
  words.ImportCsv("term,ru\nClose,Свернуть\nNews,Новости\n", Localization::Import::Replace);
  words.ImportCsv("term,ru\nNews,\nMore,Ещё\n", Localization::Import::Merge);
  EXPECT_EQ(label.text, "Свернуть");
  EXPECT_EQ(words.GetTranslation("News"), "Новости");
  EXPECT_EQ(words.FindTranslation("Close", "en"), "Close");
  EXPECT_FALSE(words.FindTranslation("More", "en"));
  words.ImportCsv("", Localization::Import::Replace);
  EXPECT_EQ(label.text, "Закрыть");
  EXPECT_EQ(words.GetTranslation("News"), "");
  words.SetLanguage("en");
}

TEST(Localization, WordsGoWithTheNumberBesideThem) {
  Localization& words = Localization::Instance();
  words.ImportCsv(
      "term,en,ru\nSpins,{0} spins,{0} вращений\nSpins_one,{0} spin,{0} вращение\nSpins_few,,{0} вращения\n",
      Localization::Import::Replace);
  World world;
  auto* text = Object::New("Spins", nullptr)->Add<Text>();
  text->SetTerm("Spins");
  struct {
    int count;
    const char *english, *russian;
  } rows[] = {{1, "1 spin", "1 вращение"},     {2, "2 spins", "2 вращения"},    {5, "5 spins", "5 вращений"},
              {12, "12 spins", "12 вращений"}, {21, "21 spins", "21 вращение"}, {1022, "1022 spins", "1022 вращения"}};
  for (const auto& row : rows) {
    text->SetParameters({row.count});
    words.SetLanguage("ru");
    EXPECT_EQ(text->GetText(), row.russian);
    words.SetLanguage("en");
    EXPECT_EQ(text->GetText(), row.english);
  }
  words.ImportCsv("", Localization::Import::Replace);
}
