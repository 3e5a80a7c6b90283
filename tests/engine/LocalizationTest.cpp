#include <gtest/gtest.h>

#include "engine/data/Csv.h"
#include "engine/data/Localization.h"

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
