#include <gtest/gtest.h>

#include "engine/data/Localization.h"
#include "services/text/TimeLib.h"

using namespace services;

TEST(TimeTexts, AreWrittenAsClocksAndDays) {
  EXPECT_EQ(ToHoursTime(90061), "25:1:1");
  EXPECT_EQ(ToHoursTime(59.9996), "0:1:0");
  EXPECT_EQ(ToDaysTime(90061).days + "|" + ToDaysTime(90061).time, "1|1 : 1 : 1");
  auto& words = engine::Localization::Instance();
  struct {
    int days;
    const char* russian;
    const char* english;
  } rows[] = {{0, "дней", "days"},  {1, "день", "day"},   {2, "дня", "days"},
              {11, "дней", "days"}, {21, "день", "days"}, {111, "дней", "days"}};
  for (const auto& row : rows) {
    SCOPED_TRACE(row.days);
    words.SetLanguage("ru");
    EXPECT_EQ(GetLocalizationDay(row.days), row.russian);
    words.SetLanguage("en");
    EXPECT_EQ(GetLocalizationDay(row.days), row.english);
  }
}

TEST(DateField, MendsADateWhileItIsTyped) {
  std::string thisYear = std::to_string(DateTime::Now().Year());
  struct {
    std::string typed, shown;
    bool isDate;
  } rows[] = {{"", "", false},
              {"3", "3", false},
              {"31", "31", false},
              {"311", "31.1", false},
              {"45.1", "45.1", false},
              {"451", "01.1", false},
              {"31.122", "31.12.2", false},
              {"31.132", "31.01.2", false},
              {"31.12.2000", "31.12.2000", true},
              {"31.02.2000", "31.02.2000", false},
              {"01.01.1890", "01.01." + thisYear, true},
              {"1a1ы", "11", false},
              {"....", "....", false}};
  for (const auto& row : rows) {
    std::string text = row.typed;
    EXPECT_EQ(ValidateDate(text, '.', 10), row.isDate) << row.typed;
    EXPECT_EQ(text, row.shown) << row.typed;
  }
}
